// Runs until it is stopped. In a checkout, start it in the project's folder.
#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <exception>
#include <filesystem>
#include <string_view>

#include "engine/base/files.h"
#include "engine/base/folders.h"
#include "server/local_server.h"

namespace {

constexpr char help[] = R"(local-server [--port 9999] [--data FOLDER] [--day 2025-06-02] [--quiet]

  --port    0 takes a free one; without it each user of the machine has one, the first 9999
  --data    keeps other accounts there; EYES_SERVERS=FOLDER/servers.json leads the app to this server
  --day     on which a new data folder's clock starts
  --quiet   prints SMS codes and errors only
)";

void writeAddresses(const LocalServer& server, const ServerOptions& options) {
    const std::string& address = server.address();
    nlohmann::json servers = {
        {"OnlineFormalUrl", address},
        {"LocalFormalUrl", address},
        {"ComFormalUrl", address},
        {"ResourceUrl", server.content()},
        {"FallbackUrl", server.content()},
        {"FormClientLog", address + "/logstores/zov-qex-client-log/track?APIVersion=0.6.0&"},
        {"TokenGetUidUrl", address + "/parents?appUid="},
        {"OfficialWebsiteUrl", address + "/about"},
        {"OffOpenDouYInUrl", address + "/live"},
        {"certificate", std::filesystem::absolute(options.identityFolder + "/certificate.pem").string()},
    };
    writeFile(options.dataFolder + "/servers.json", servers.dump(4));
}

void useInstalledFolders(ServerOptions& options) {
    const std::string& home = programFolder();
    options.filesFolder = home + "/server/data";
    options.contentFolders = {home + "/packages", home + "/media"};
}

// Without them the app would blame the network.
void tellWhatIsMissing(const ServerOptions& options) {
    std::vector<std::string> folders = options.contentFolders;
    folders.push_back(options.filesFolder);
    for (const std::string& folder : folders)
        if (!std::filesystem::is_directory(folder))
            std::fprintf(stderr,
                         "local-server: %s is missing. In a checkout, start it in the project's folder.\n",
                         std::filesystem::absolute(folder).c_str());
}

}  // namespace

int main(int count, char** words) {
    ServerOptions options;
    options.port = localServerPort();
    options.dataFolder = localServerFolder();
    options.talkative = true;
    if (installed()) useInstalledFolders(options);
    for (int i = 1; i < count; ++i) {
        std::string_view word = words[i];
        if (word == "--quiet") options.talkative = false;
        else if (word == "--port" && i + 1 < count) options.port = std::atoi(words[++i]);
        else if (word == "--data" && i + 1 < count) options.dataFolder = words[++i];
        else if (word == "--day" && i + 1 < count) options.startDay = words[++i];
        else return std::fputs(help, stderr), 2;
    }
    options.identityFolder = options.dataFolder;

    sigset_t stops;
    sigemptyset(&stops);
    sigaddset(&stops, SIGINT);
    sigaddset(&stops, SIGTERM);
    pthread_sigmask(SIG_BLOCK, &stops, nullptr);
    try {
        LocalServer server(options);
        writeAddresses(server, options);
        tellWhatIsMissing(options);
        std::printf("%s, certificate %s/certificate.pem\n", server.address().c_str(),
                    options.identityFolder.c_str());
        std::fflush(stdout);
        int signal = 0;
        sigwait(&stops, &signal);
    } catch (const std::exception& error) {
        return std::fprintf(stderr, "local-server: %s\n", error.what()), 1;
    }
}
