// What the app tells a real server and this one has no use for. /control/reports shows it.
#include "server/api/feature.h"

namespace server {
namespace {

Json take(Call&) { return nullptr; }
Json underMaintenance(Call&) { return false; }

const Path paths[] = {
    {"/statistics/systemMaintenance", underMaintenance, Path::guestsToo},
    {"/app/generalClickLog", take, Path::guestsToo},
    {"/appUser/addDevicesInfo", take},
};

}  // namespace
}  // namespace server
