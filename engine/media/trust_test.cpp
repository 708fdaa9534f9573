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
class TrustTest : public testing::TestWithParam<bool> {};
INSTANTIATE_TEST_SUITE_P(, TrustTest, testing::Bool());

TEST_P(TrustTest, decidesWhatOpens) {
    std::string folder = newFolder("trust_test");
    writeFile(folder + "/content/VistaCoachPlus/page.html", "<p>Hello</p>");
    writeFile(folder + "/content/VistaCoachPlus/blue.y4m",
              "YUV4MPEG2 W16 H16 F10:1 C420jpeg\nFRAME\n" + std::string(16 * 16 * 3 / 2, 'b'));
    setDataFolder(folder + "/data");
    ServerOptions options;
    options.identityFolder = folder + "/identity";
    options.contentFolders = {folder + "/content"};
    LocalServer server(options);
    if (GetParam()) trustForMedia(http().trust(server.certificate()));

    openScene("  - Page: {WebView: {}}\n  - Film: {VideoPlayer: {}}");
    auto view = findOne<WebView>();
    auto player = findOne<VideoPlayer>();
    std::string page, film;
    view->finished.add(*view, [&] { page = "open"; });
    view->failed.add(*view, [&](int, std::string) { page = "refused"; });
    player->ready.add(*player, [&] { film = "open"; });
    player->failed.add(*player, [&](std::string) { film = "refused"; });
    view->open(server.content() + "/page.html");
    player->open(server.content() + "/blue.y4m");
    for (double end = steadySeconds() + 30; steadySeconds() < end && (page.empty() || film.empty());) {
        runFrame(1 / 60.0, false);
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
    }
    EXPECT_EQ(page, GetParam() ? "open" : "refused");
    EXPECT_EQ(film, GetParam() ? "open" : "refused");
    deleteFile(folder);
}
