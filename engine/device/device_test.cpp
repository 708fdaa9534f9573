#include "engine/device/device.h"

#include <gmock/gmock.h>

#include "engine/base/clock.h"
#include "engine/device/app.h"
#include "engine/device/input.h"
#include "engine/device/protected_store.h"
#include "engine/world/test_world.h"

TEST(Device, BrowserOpensWebAddressesOnly) {
    useVirtualClock(0);
    for (const char* good : {"https://a.example/b?c=d&e=f", "HTTP://a.example"})
        EXPECT_TRUE(openInBrowser(good)) << good;
    for (const char* bad : {"", "file:///etc/passwd", "--help", "https:/a", "javascript:alert(1)",
                            "https://a b", "http://a\n-x"})
        EXPECT_FALSE(openInBrowser(bad)) << bad;
}

TEST(Device, SecretsLastForTheRunWithoutAKeyStore) {
    useVirtualClock(0);
    EXPECT_FALSE(readSecret("token"));
    keepSecret("token", "abc");
    EXPECT_EQ(readSecret("token"), "abc");
    forgetSecret("token");
    EXPECT_FALSE(readSecret("token"));
}

class Watcher : public Component {
public:
    std::string heard;
    void appPaused(bool paused) override { heard += paused ? "paused " : "back "; }
    void appFocused(bool focused) override { heard += focused ? "focused " : "unfocused "; }
    void appQuitting() override { heard += "quits "; }
    FIELDS(heard)
};

TEST(App, TellsComponentsAndLetsKeysGo) {
    openScene("  - A: {Watcher: {}}\n  - B: {off: true, Watcher: {}}");
    input.feed(KeyPressed{Key::a});
    runFrame(0.01, false);
    setAppFocused(false);
    setAppPaused(true);
    setAppPaused(true);
    runFrame(0.01, false);
    EXPECT_TRUE(input.key(Key::a).up);
    setAppPaused(false);
    setAppFocused(true);
    quitApp();
    EXPECT_TRUE(appQuits());
    EXPECT_EQ(findOne<Watcher>()->heard, "unfocused paused back focused quits ");
    EXPECT_EQ(findAll<Watcher>(true)[1]->heard, "");
    endWorld();
}
