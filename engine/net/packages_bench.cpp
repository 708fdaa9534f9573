/*
 * Measures how long a package of 50 MB takes from a local HTTPS server to an empty device folder,
 * once through ContentPackage and once with curl as a yardstick. Shop makes the files, their list
 * and the server; both benchmarks then fetch the same files by their hashes. The curl run only
 * downloads, without a list or hash checks.
 */
#include "engine/net/packages.h"

#include <benchmark/benchmark.h>

#include <cstdlib>
#include <random>
#include <thread>

#include "engine/base/files.h"
#include "engine/base/folders.h"
#include "engine/base/hash.h"
#include "engine/net/http.h"
#include "server/local_server.h"

namespace {

// 50,000,000 / 200 gives 250,000 bytes for each file.
constexpr int fileCount = 200, fileBytes = 50'000'000 / fileCount;

// A package on a server of its own, and an empty device folder.
struct Shop {
    Shop() {
        // The fixed seed gives the same files in each run, and random bytes leave nothing for
        // compression to gain.
        std::mt19937 random(1);
        for (int i = 0; i < fileCount; ++i) {
            std::string content(fileBytes, ' ');
            for (char& c : content) c = char(random());
            std::string hash = digestText(Digest::sha256, content);
            writeFile(served + hash, content);
            list.files.push_back({"file" + std::to_string(i), hash, fileBytes});
        }
        std::string text = toJson(list);
        version = packageVersion(text);
        writeFile(served + version + ".json", text);
    }
    ~Shop() { deleteFile(folder); }

    ServerOptions options() const {
        ServerOptions chosen;
        chosen.identityFolder = folder + "/identity";
        chosen.contentFolders = {folder + "/content"};
        return chosen;
    }

    std::string folder = newFolder("packages_bench");
    std::string served = folder + "/content/VistaCoachPlus/Large/", device = folder + "/device";
    PackageList list;
    std::string version;
    // Stays last, as options() reads folder, which has to be made before it.
    LocalServer server{options()};
};

std::string finish(const Task<std::string>& task) {
    while (task.running()) {
        runFrame(0.001, false);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return task.result();
}

void package_50mb(benchmark::State& state) {
    Shop shop;
    http().trust(shop.server.certificate());
    for (auto _ : state) {
        state.PauseTiming();
        // Not timed. Without it the second round would find the version stored and fetch nothing.
        deleteFile(shop.device);
        state.ResumeTiming();
        // Made anew in each round, so no hash counts as checked from the round before.
        ContentPackage package({shop.server.content() + "/Large", "", shop.device, "100"});
        std::string error = finish(package.openVersion(shop.version));
        if (error.empty()) error = finish(package.download());
        if (!error.empty()) state.SkipWithError(error.c_str());
    }
}

void package_50mb_curl(benchmark::State& state) {
    Shop shop;
    std::string config;
    for (const PackageFile& file : shop.list.files)
        config += "url = " + shop.server.content() + "/Large/" + file.hash + "\noutput = " + shop.device +
                  "/" + file.hash + "\n";
    writeFile(shop.folder + "/curl.txt", config);
    std::string command = "curl -s --parallel --parallel-max 10 --create-dirs --cacert " + shop.folder +
                          "/identity/certificate.pem -K " + shop.folder + "/curl.txt";
    for (auto _ : state) {
        state.PauseTiming();
        deleteFile(shop.device);
        state.ResumeTiming();
        if (std::system(command.c_str()) != 0) state.SkipWithError("curl failed");
    }
}

// Wall time is what counts: much of the work is waiting or happens outside this thread, which CPU
// time would miss.
BENCHMARK(package_50mb)->UseRealTime()->Unit(benchmark::kMillisecond);
BENCHMARK(package_50mb_curl)->UseRealTime()->Unit(benchmark::kMillisecond);

}  // namespace
