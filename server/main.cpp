// local-server [--port 9999] [--quiet]: runs until it is stopped. Start it in the project's folder.
#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <exception>
#include <string_view>

#include "server/local_server.h"

int main(int count, char** words) {
    ServerOptions options;
    options.port = 9999;
    options.talkative = true;
    for (int i = 1; i < count; ++i) {
        std::string_view word = words[i];
        if (word == "--quiet") options.talkative = false;
        else if (word == "--port" && i + 1 < count) options.port = std::atoi(words[++i]);
        else return std::fprintf(stderr, "usage: local-server [--port 9999] [--quiet]\n"), 2;
    }

    sigset_t stops;
    sigemptyset(&stops);
    sigaddset(&stops, SIGINT);
    sigaddset(&stops, SIGTERM);
    pthread_sigmask(SIG_BLOCK, &stops, nullptr);
    try {
        LocalServer server(options);
        std::printf("%s, certificate %s/certificate.pem\n", server.address().c_str(),
                    options.identityFolder.c_str());
        std::fflush(stdout);
        int signal = 0;
        sigwait(&stops, &signal);
    } catch (const std::exception& error) {
        return std::fprintf(stderr, "local-server: %s\n", error.what()), 1;
    }
}
