#pragma once
// The looks of the buses and of the scenery. skins.template lists them for both scenes.
#include "engine/draw/picture.h"
#include "games/tile_templates/bus_stop/tile_map.h"
#include "games/tile_templates/tile_kit/skin_controller.h"

namespace tile_templates::bus_stop {

// Where the number of the chosen one is stored.
constexpr const char* BUS_SKIN_KEY = "BusStopBusSkin";
constexpr const char* ENV_SKIN_KEY = "BusStopEnvSkin";

struct BusStopBusBusStopISkinData : BusStopAbstractBusStopISkinData {
    Picture preview;
    std::string bus;  // a template, painted in each colour
    RECORD(id, preview, bus)
};

struct BusStopEnvironmentBusStopISkinData : BusStopAbstractBusStopISkinData {
    Picture preview;
    std::string environment;  // a template
    BusStopTileData tiles;
    RECORD(id, preview, environment, tiles)
};

class BusStopBusSkinsDatabase : public BusStopGenericSkinDatabase<BusStopBusBusStopISkinData> {
public:
    FIELDS_OF(BusStopAbstractSkinDatabase, skins)
};

class BusStopEnvironmentSkinsDatabase
    : public BusStopGenericSkinDatabase<BusStopEnvironmentBusStopISkinData> {
public:
    FIELDS_OF(BusStopAbstractSkinDatabase, skins)
};

}  // namespace tile_templates::bus_stop
