#pragma once
// For games' tests: a finger, and a content server with the common skins.
#include <gtest/gtest.h>

#include "core/media/asset_bundle.h"
#include "core/web/https_config.h"
#include "engine/base/clock.h"
#include "engine/base/files.h"
#include "engine/ui/layout.h"
#include "engine/ui/test_hand.h"
#include "engine/world/test_world.h"
#include "games/kit/on_screen.h"

// On its middle, and so on whatever covers it. Takes three frames.
inline void tapOn(Object& object) {
    layOutNow(object.root());
    const Vec2 place = areaOnScreen(object).center();
    input.feed(FingerDown{1, place});
    runFrame(1.0 / 60, false);
    input.feed(FingerUp{1, place});
    runSeconds(2.0 / 60);
}

// Picks it up by its middle and takes it over these points of the screen, a few frames to each.
inline void dragOver(Object& object, const std::vector<Vec2>& points) {
    layOutNow(object.root());
    input.feed(FingerDown{1, areaOnScreen(object).center()});
    runSeconds(2.0 / 60);
    for (Vec2 point : points) {
        input.feed(FingerMoved{1, point});
        runSeconds(2.0 / 60);
    }
    input.feed(FingerUp{1, points.back()});
    runSeconds(2.0 / 60);
}

// A button by its text or name, when its page has come to rest.
inline void tapButton(const std::string& wanted) {
    runSeconds(0.3);
    for (auto& canvas : findAll<Canvas>()) layOutNow(canvas->object());
    Ref<Control> control = findControl(wanted);
    ASSERT_TRUE(control) << "no finger reaches " << wanted;
    tapOn(control->object());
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
