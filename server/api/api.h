#pragma once
// Finds a request's handler and runs it as one transaction. One request at a time: the caller sees to that.
#include <functional>
#include <optional>

#include "server/api/call.h"
#include "server/api/sms.h"
#include "server/api/store.h"
#include "server/local_server.h"

namespace server {

constexpr const char* contentRoot = "/VistaCoachPlus";

// What lasts from request to request.
struct Site {
    ServerOptions options;
    std::string address;
    std::string key;  // seals the login tokens
    Store store;
    Sms sms;
    Time now();
};

class Api {
public:
    Api(ServerOptions options, std::string address, std::string key);

    Json answer(const std::string& path, const Json& body, const std::string& token);

    struct PageAnswer {
        int status = 200;
        std::string type, content;
    };
    bool isPage(const std::string& path) const;
    PageAnswer page(const std::string& path, const Json& query);

    void change(const std::function<void(Call&)>& work, const Json& body = Json::object(),
                const std::string& token = "");
    void moveClock(Time seconds);
    const Sms& sms() const { return site_.sms; }

private:
    struct Outcome {
        int code;
        std::string message;
    };
    Outcome attempt(const std::string& path, const Json& body, const std::string& token,
                    const std::function<void(Call&)>& work);

    Site site_;
};

}  // namespace server
