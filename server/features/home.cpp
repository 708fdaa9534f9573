// The home answer. What belongs to other features, they add.
#include "server/api/feature.h"

namespace server {
namespace {

Json home(Call& call) {
    Json result = call.data("home");
    if (!call.loggedIn()) return result;
    Account& account = call.account();
    result.update(
        {{"uid", account.uid}, {"phone", account.phone}, {"nickName", account.state<Profile>().nickName}});
    return result;
}

Json takeVisionReport(Call&) { return nullptr; }

const Path paths[] = {
    {"/appUser/homeNew", home, Path::guestsToo},
    {"/appUser/visionQwSend", takeVisionReport},
};

}  // namespace
}  // namespace server
