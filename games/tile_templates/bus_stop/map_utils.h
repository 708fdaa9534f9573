#pragma once
// Who can leave the map, and by which way.
#include "games/tile_templates/bus_stop/level_data.h"

namespace tile_templates::bus_stop {
namespace BusStopMapUtils {

// Those of the front row from the left, then those beside free cells that lead to it, the nearer ones first.
std::vector<ElementPosition> GetAvailableElementsNew(const BusStopElementTypeMap& map);
// A rougher guess, which doesn't ask where the free cells lead.
std::vector<ElementPosition> GetAvailableElements(const BusStopElementTypeMap& map);

// The cells to walk to, the last one in row -1. Empty when there is no way out.
std::vector<ElementPosition> CalculatePath(ElementPosition start, const BusStopElementTypeMap& map);

}  // namespace BusStopMapUtils
}  // namespace tile_templates::bus_stop
