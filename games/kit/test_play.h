#pragma once
// For games' tests: a finger, keys, a look at the screen, and a content server with the common skins.
#include <gtest/gtest.h>

#include "core/media/asset_bundle.h"
#include "core/web/https_config.h"
#include "engine/base/clock.h"
#include "engine/base/files.h"
#include "engine/ui/layout.h"
#include "engine/ui/parts/level_grid.h"
#include "engine/ui/test_hand.h"
#include "engine/world/test_world.h"
#include "games/kit/game_shell.h"
#include "games/kit/in_world.h"
#include "games/kit/on_screen.h"
#include "games/kit/way.h"

constexpr double twoFrames = 2.0 / 60;  // in which a game has seen an event and answered it

inline void feed(InputEvent event, double after = twoFrames) {
    input.feed(std::move(event));
    runSeconds(after);
}

// ---- A finger. Places are on the screen; pointOnScreen() gives those of the world.

inline void holdAt(Vec2 place, double seconds, double after = twoFrames) {
    feed(FingerDown{1, place}, seconds);
    feed(FingerUp{1, place}, after);
}

// Takes three frames.
inline void tapAt(Vec2 place) { holdAt(place, 1.0 / 60); }

// Its frames take no time, so that the game's clock shows exactly what the tap won or cost.
inline void tapInNoTime(Vec2 place) {
    input.feed(FingerDown{1, place});
    runFrame(0, false);
    input.feed(FingerUp{1, place});
    runFrame(0, false);
}

inline Vec2 middleOnScreen(Object& object) {
    layOutNow(object.root());
    return areaOnScreen(object).center();
}

// On its middle, and so on whatever covers it, once its page takes presses.
inline void tapOn(Object& object) {
    while (!takesPress(object)) runFrame(1.0 / 60, false);
    tapAt(middleOnScreen(object));
}

// Comes down, goes over these points with a few frames to each, and stays down until letGo().
inline void carry(Vec2 from, const std::vector<Vec2>& points) {
    feed(FingerDown{1, from});
    for (Vec2 point : points) feed(FingerMoved{1, point});
}
inline void letGo(double after = twoFrames) { feed(FingerUp{1, input.real().pointer.position}, after); }

// Picks it up by its middle and puts it down at the last point.
inline void dragOver(Object& object, const std::vector<Vec2>& points) {
    carry(middleOnScreen(object), points);
    letGo();
}

inline void swipeFrom(Vec2 from, Vec2 way) {
    carry(from, {from + way});
    letGo();
}

// As a pen does it, one frame to each point, and stays down until letGo().
inline void trace(const std::vector<Vec2>& points, double frame = 1.0 / 60) {
    input.feed(FingerDown{1, points.front()});
    for (Vec2 point : points) {
        runFrame(frame, false);
        input.feed(FingerMoved{1, point});
    }
    runFrame(frame, false);
}
// The same along a way in a flat world, so far in each frame.
inline void traceInWorld(const std::vector<Vec2>& way, float step, double frame = 1.0 / 60) {
    std::vector<Vec2> points = evenly(way, step);
    for (Vec2& point : points) point = pointOnScreen(point);
    trace(points, frame);
}

// A button by its text or name, when its page has come to rest and this is no second tap.
inline void tapButton(const std::string& wanted) {
    runSeconds(0.4);
    for (auto& canvas : findAll<Canvas>()) layOutNow(canvas->object());
    Ref<Control> control = findControl(wanted);
    ASSERT_TRUE(control) << "no finger reaches " << wanted;
    tapOn(control->object());
}

// The same on a page that takes longer to come, and to go.
inline void goOn(const std::string& button) {
    runSeconds(0.5);
    tapButton(button);
    runSeconds(0.3);
}

// ---- Keys and the gamepad: down and up again.

inline void tapKey(Key key, double after = twoFrames) {
    input.feed(KeyPressed{key});
    feed(KeyReleased{key}, after);
}
inline void tapPad(PadButton button, double after = twoFrames) {
    input.feed(PadPressed{button});
    feed(PadReleased{button}, after);
}

// ---- What can be seen

inline bool isShown(const std::string& path) { return findObject(path) && findObject(path)->shown(); }
inline std::string textAt(const std::string& path) { return findObject(path)->get<Text>()->text; }

// On the page of levels.
inline int openTiles() {
    return int(std::ranges::count_if(findAll<LevelTile>(), [](auto& tile) { return !tile->lock->on(); }));
}

// Fails when it hasn't come in a minute.
inline void waitUntil(const std::function<bool()>& done) {
    for (int frame = 0; frame < 60 * 60 && !done(); frame++) runFrame(1.0 / 60, false);
    ASSERT_TRUE(done());
}
// For a game that fetches or shows something first.
inline void waitForPlay() {
    waitUntil([] { return findOne<GameShell>()->running(); });
}

// While it lives, skins are fetched from the build's own files.
class ServedSkins {
public:
    ServedSkins() {
        useVirtualClock(0);  // on which a download takes frames, not real time
        AssetBundleManager::GetInstance().UnloadAssetBundle();
    }
    ~ServedSkins() {
        AssetBundleManager::GetInstance().UnloadAssetBundle();
        HttpsConfig::ResourceUrl = before;
    }

private:
    std::string before =
        std::exchange(HttpsConfig::ResourceUrl, "file://" + contentFolder() + "/../media/VistaCoachPlus");
};
