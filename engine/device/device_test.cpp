#include "engine/device/device.h"

#include <SDL.h>
#include <gio/gio.h>
#include <gmock/gmock.h>

#include <thread>

#include "engine/base/clock.h"
#include "engine/device/app.h"
#include "engine/device/input.h"
#include "engine/device/lock_screen.h"
#include "engine/device/protected_store.h"
#include "engine/device/window.h"
#include "engine/world/test_world.h"

using namespace std::chrono_literals;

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

// Most leave the window the keyboard, and other windows may come and go behind them.
TEST(App, StandsStillBehindALockScreen) {
    static GTestDBus* desktop = g_test_dbus_new(G_TEST_DBUS_NONE);
    g_test_dbus_up(desktop);
    openWindow({.offscreen = true});
    hearLockScreen();
    auto lock = [bus = g_bus_get_sync(G_BUS_TYPE_SESSION, nullptr, nullptr)](gboolean locked) {
        g_dbus_connection_emit_signal(bus, nullptr, "/", "org.gnome.ScreenSaver", "ActiveChanged",
                                      g_variant_new("(b)", locked), nullptr);
        for (int i = 0; i < 1000 && screenLocked() != locked; i++) std::this_thread::sleep_for(10ms);
        readDevices();
    };
    auto happens = [](SDL_Event event) {
        SDL_PushEvent(&event);
        readDevices();
    };
    const SDL_Event lost{.window = {.type = SDL_WINDOWEVENT, .event = SDL_WINDOWEVENT_FOCUS_LOST}};
    const SDL_Event gained{.window = {.type = SDL_WINDOWEVENT, .event = SDL_WINDOWEVENT_FOCUS_GAINED}};
    lock(true);
    EXPECT_TRUE(appPaused());
    happens(gained);
    EXPECT_TRUE(appPaused());
    lock(false);
    EXPECT_FALSE(appPaused());
    lock(true);
    happens(lost);
    lock(false);
    EXPECT_TRUE(appPaused());
    happens(gained);
    EXPECT_FALSE(appPaused());
    lock(true);
    happens({.button = {.type = SDL_MOUSEBUTTONDOWN}});
    EXPECT_FALSE(appPaused()) << "the lock screen broke down";
    closeWindow();
    g_test_dbus_stop(desktop);
}
