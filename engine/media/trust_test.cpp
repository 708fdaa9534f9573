#include "engine/media/trust.h"

#include <gtest/gtest.h>

#include <thread>

#include "engine/base/clock.h"
#include "engine/base/files.h"
#include "engine/base/folders.h"
#include "engine/media/video_player.h"
#include "engine/media/web_view.h"
#include "engine/net/http.h"
#include "engine/world/test_world.h"
#include "server/local_server.h"

// Videos and pages come from servers that have proved who they are, or not at all.
struct Proof {
    std::string name;
    bool opens;
    std::string trusted = {};  // a file
    std::string host = {};     // for whom a school's authority vouches; else the server does so itself
};
void PrintTo(const Proof& one, std::ostream* out) { *out << one.name; }
class TrustTest : public testing::TestWithParam<Proof> {};
INSTANTIATE_TEST_SUITE_P(, TrustTest,
                         testing::Values(Proof{"Unknown", false},
                                         Proof{"Known", true, "/identity/certificate.pem"},
                                         Proof{"School", true, "/school.pem", "127.0.0.1"},
                                         Proof{"OtherHost", false, "/school.pem", "127.0.0.2"}),
                         testing::PrintToStringParamName());

TEST_P(TrustTest, decidesWhatOpens) {
    const auto& [name, opens, trusted, host] = GetParam();
    std::string folder = newFolder("trust_test");
    if (!host.empty()) {
        createFolder(folder + "/identity");
        const std::string make = "openssl req -x509 -newkey rsa:2048 -nodes -days 99 ";
        const std::string commands =
            "cd " + folder + "; exec 2> /dev/null; " + make +
            "-subj /CN=School -keyout school.key -out school.pem; " + make +
            "-subj /CN=Server -addext subjectAltName=IP:" + host +
            " -CA school.pem -CAkey school.key -keyout identity/key.pem -out identity/certificate.pem";
        ASSERT_EQ(std::system(commands.c_str()), 0);
    }
    writeFile(folder + "/content/VistaCoachPlus/blue.y4m",
              "YUV4MPEG2 W16 H16 F10:1 C420jpeg\nFRAME\n" + std::string(16 * 16 * 3 / 2, 'b'));
    setDataFolder(folder + "/data");
    ServerOptions options;
    options.identityFolder = folder + "/identity";
    options.contentFolders = {folder + "/content"};
    LocalServer server(options);
    if (!trusted.empty()) trustForMedia(http().trust(readText(folder + trusted)));

    openScene("  - Page: {WebView: {}}\n  - Film: {VideoPlayer: {}}");
    auto view = findOne<WebView>();
    auto player = findOne<VideoPlayer>();
    std::string page, film;
    view->finished.add(*view, [&] { page = "open"; });
    view->failed.add(*view, [&](int, std::string) { page = "refused"; });
    player->ready.add(*player, [&] { film = "open"; });
    player->failed.add(*player, [&](std::string) { film = "refused"; });
    view->open(server.address() + "/about");
    player->open(server.content() + "/blue.y4m");
    for (double end = steadySeconds() + 30; steadySeconds() < end && (page.empty() || film.empty());) {
        runFrame(1 / 60.0, false);
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
    }
    EXPECT_EQ(page, opens ? "open" : "refused");
    EXPECT_EQ(film, opens ? "open" : "refused");
    deleteFile(folder);
}
