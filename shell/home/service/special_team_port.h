#pragma once
// What the service page asks and is told.
#include "core/state/singletons.h"
#include "core/web/callback.h"
#include "engine/base/json.h"

namespace home::service {

namespace SpecialTeamConfig {
struct GetGzhQrcodeUrlPlugin {
    std::string type = "QEX";  // this edition of the product
    RECORD(type)
};
struct GetGzhQrcodeUrlData {
    bool success = false;
    std::string message;
    int code = 0;
    std::string result;  // the address of the code's picture
    int timestamp = 0;
    RECORD(success, message, code, result, timestamp)
};

struct VideoTreasuryPlugin {
    std::string videoCategory;
    RECORD(videoCategory)
};
struct VideoTreasury {
    std::string id, coverUrl, videoUrl, videoIntro, videoCategory;
    RECORD(id, coverUrl, videoUrl, videoIntro, videoCategory)
};

struct FromSubmitInfoPlugin {
    FromSubmitInfoPlugin();  // knows the user's own phone and the app's name
    std::string registerPhone, phone, wx, age, source;
    RECORD(registerPhone, phone, wx, age, source)
};
}  // namespace SpecialTeamConfig

class SpecialTeamManager : public Singleton<SpecialTeamManager> {
public:
    SpecialTeamConfig::GetGzhQrcodeUrlData GetGzhQrcodeUrl;
    std::vector<SpecialTeamConfig::VideoTreasury> VideoTreasury;
};

// `callback` runs after a good answer only.
class SpecialTeamPort : public ComponentSingleton<SpecialTeamPort> {
public:
    void PostGetGzhQrcodeUrl(Callback<> callback);
    void PostVideoTreasury(const std::string& videoCategory, Callback<> callback);
    FIELDS()
};

}  // namespace home::service
