#pragma once
// Stands in for the app server, the content server and the log endpoint while the app is developed and
// tested. It answers on this machine only.
#include <functional>
#include <memory>
#include <nlohmann/json.hpp>
#include <string>
#include <vector>

#include "engine/base/files.h"

namespace server {
class Call;
}

struct ServerOptions {
    int port = 0;                // 0: a free one
    std::string identityFolder;  // certificate.pem, which the app must trust, and its key
    std::string dataFolder;      // where the accounts are kept; none: in memory
    std::string startDay;        // "2025-06-02": a new data folder's clock starts on that morning, not now
    std::string filesFolder = "server/data";  // the features' settings and pages
    std::vector<std::string> contentFolders = {"build/packages", "build/media"};
    std::string sceneTable = contentFolder() + "/DataAssets/NativeSceneConfig.json";
    bool talkative = false;  // prints each request
};

// What goes wrong with a path, or with every path that begins so. After `silent`, `expired` and `error`
// nothing has changed; after the others the request was carried out and only its answer suffered.
struct ServerFault {
    enum Kind {
        slow,      // the right answer, `seconds` late
        silent,    // none at all; the connection ends when the faults are set anew
        broken,    // half of the right answer, then the connection ends
        expired,   // the login has run out
        nonsense,  // something else, of the right length
        error,     // an error page with `status`
    };
    std::string path;
    Kind kind = error;
    double seconds = 3;
    int status = 500;
    int times = -1;         // -1: until the faults are set anew
    std::string body = {};  // in place of the error page
};

struct ServerReport {  // what the app sent; secrets are left out
    std::string path;
    nlohmann::json body;  // of a GET: its query
    bool loggedIn = false;
};

// Other programs have the same under /control/; see README.md.
class LocalServer {
public:
    explicit LocalServer(ServerOptions options = {});
    ~LocalServer();

    const std::string& address() const;      // https://127.0.0.1:<port>
    const std::string& certificate() const;  // PEM
    std::string content() const { return address() + "/VistaCoachPlus"; }

    void setFaults(std::vector<ServerFault> faults);
    std::vector<ServerReport> reports(
        const std::string& path = "") const;  // of the paths that begin so, oldest first
    std::string smsCode(const std::string& phone, int type) const;

    // The rest goes past network, faults and reports. A phone without an account gets one.
    nlohmann::json ask(const std::string& phone, const std::string& path,
                       const nlohmann::json& body = nlohmann::json::object());  // the whole answer
    std::string page(const std::string& path, const nlohmann::json& query);     // as a browser gets it
    void change(const std::string& phone, const std::function<void(server::Call&)>& work);
    int stars(const std::string& phone);
    void giveStars(const std::string& phone, int count);     // takes them when below 0
    void train(const std::string& phone, int courses = 99);  // ends so many of today's
    void passDays(double days);
    void restart();  // at the same address, with only what the data folder holds

private:
    struct Parts;
    std::unique_ptr<Parts> parts_;
};
