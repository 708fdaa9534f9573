#pragma once
// What both clients are made of.
#include "core/web/http_from_config.h"
#include "engine/net/http.h"
#include "engine/world/routine.h"

// How long a server may take for an answer; tests are less patient.
struct Patience {
    std::chrono::milliseconds pooled{10'000};
    std::chrono::milliseconds waiting{0};  // for those who wait: as long as anything still arrives
    std::string onlyWith;                  // a path; other addresses get the usual time

    Patience with(const std::string& url) const {
        return url.find(onlyWith) == std::string::npos ? Patience() : *this;
    }
};
inline Patience patience;

// A post with the user's token, if there is one.
HttpRequest appPost(const HttpFromConfig& request);

// For the log: tokens and phone numbers are blotted out.
std::string withoutSecrets(std::string_view text);

// Reads what every answer begins with; throws when it is something else.
BackendDataCode readEnvelope(const std::string& answer);

// A sign-in or error page that came with status 200 in place of a text, and must not stay on the device.
bool isWebPage(const std::string& text);

// Into request.file, once for all who ask for the same file at the same time.
Task<HttpAnswer> download(HttpRequest request);

// While there is one, the wait overlay covers the screen: a second tap can't pay or send a second time.
class UserWaits {
public:
    explicit UserWaits(bool waits = true);
    explicit UserWaits(const HttpFromConfig& request) : UserWaits(request.IsPopup && !request.inBackground) {}
    UserWaits(const UserWaits&) = delete;
    ~UserWaits();

    static bool now() { return count > 0; }

private:
    static inline int count = 0;
    bool counts;
};
