#pragma once
// Stands in for the app server, the content server and the log endpoint while the app is developed and
// tested. It answers on this machine only.
#include <memory>
#include <nlohmann/json.hpp>
#include <string>
#include <vector>

struct ServerOptions {
    int port = 0;                                 // 0: a free one
    std::string identityFolder = "build/server";  // certificate.pem, which the app must trust, and its key
    std::string dataFolder = "server/data";       // answers: <path>.json holds the "result" of that path
    std::vector<std::string> contentFolders = {"build/packages", "build/media", "server/media"};
    std::string sceneTable = "build/content/DataAssets/NativeSceneConfig.json";
    bool talkative = false;  // prints each request
};

// What goes wrong with a path, or with every path that begins so.
struct ServerFault {
    enum Kind {
        slow,      // the right answer, `seconds` late
        silent,    // none at all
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

// The same three are open to other programs under /control/: POST /control/faults with a list like
// [{"path": "/appUser/beginTrain", "fault": "slow", "seconds": 5}], GET /control/reports?path=...,
// GET /control/code?phone=...&type=3.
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

private:
    struct Parts;
    std::unique_ptr<Parts> parts_;
};
