#include "core/packages/native_scene_config.h"
#include "engine/world/newcomers.h"
#include "host/hot_update_controller.h"
#include "host/overlays/hu_system_set.h"
#include "host/training/hu_game_type_controller.h"
#include "shell/courses/test_course.h"

namespace courses {

class DoubleTapTest : public CourseTest {
protected:
    static void tapFor(Vec2 place, double seconds) {
        input.feed(FingerDown{0, place});
        runFrame(seconds, false);
    }
    static void letGo(Vec2 place, double seconds) {
        input.feed(FingerUp{0, place});
        runFrame(seconds, false);
    }
    // What the second of two taps presses at a place, 0.2 s after the first; nothing if that was there
    // before.
    static std::string takenBySecondTap(Vec2 place) {
        std::vector<Ref<Control>> before = reachable();
        tapFor(place, 0.05);
        letGo(place, 0.01);
        settle();  // the answer of the server may open it
        if (!NativeSceneManager::GetInstance().isScreen(sceneName())) return "";  // a game is quicker
        runFrame(0.14, false);
        tapFor(place, 0.05);
        std::string taken;
        for (auto& control : findAll<Control>())  // an answer may have let the game's time run on
            if (control->held() && std::ranges::find(before, control) == before.end() &&
                inViewFor(control->object()) < 0.5)
                taken += control->object().path() + " ";
        letGo(place, 0.01);
        return taken;
    }
};

// What opens under the finger was not meant by it.
TEST_F(DoubleTapTest, NothingThatOpensTakesTheSecondTap) {
    setLogPrinted(LogLevel(9));
    serveMadeFiles();
    GameStatic::IsMyUserStatement = true;
    logIn();
    server.giveStars(phone, 1000);
    int openers = 0;
    for (const auto& config : std::vector(NativeSceneManager::GetInstance().Configs)) {
        if (!config.IsScreen) continue;
        SCOPED_TRACE(config.SceneName);
        for (size_t number = 0;; number++) {
            // The page before a game, opened by the last tap, would cover this screen.
            if (auto page = findOne<HUGameTypeController>(true)) destroy(page->object());
            open(config.SceneName);
            runFrame(0.3, false);
            runFrame(0.3, false);
            std::vector<Ref<Control>> buttons = reachable();
            if (number >= buttons.size()) break;
            std::string name = buttons[number]->object().path();
            EXPECT_EQ(takenBySecondTap(fingerPlace(*buttons[number])), "") << "after " << name;
            openers++;
        }
    }
    EXPECT_GT(openers, 200);
}

TEST_F(DoubleTapTest, WhatAPanelCoveredTakesNoSecondTap) {
    ASSERT_NO_FATAL_FAILURE(enterMode("13800000006", "CustomMode"));
    press("TagDescription");
    pass(1);
    const Vec2 close = fingerPlace(*findControl("知道了"));
    for (bool taken : {false, true}) {
        if (!taken) tapFor(close, 0.05), letGo(close, 0.15);
        tapFor(close, 0.05);
        const Ref<Control> below = findControl("开始", 2);
        ASSERT_TRUE(below && containsScreenPoint(below->object(), close));
        EXPECT_EQ(below->held(), taken);
        letGo(close + Vec2(0, 400), 0.05);
        runSeconds(0.6);
    }

    HUSystemSet::Instance->OpenQuitSoftware();
    pass(1);
    const Vec2 stay = fingerPlace(*findControl("再玩一会"));
    tapFor(stay, 0.05), letGo(stay, 0.15);
    EXPECT_FALSE(canRead("再玩一会"));
    EXPECT_EQ(ownerOfPress(stay), PressOwner::nobody);
}

// A child who still taps in the game doesn't end the rest that lies over it all of a sudden.
TEST_F(DoubleTapTest, TheRestWaitsLonger) {
    ASSERT_NO_FATAL_FAILURE(enterMode("13800000002", "FullyOpenMode"));
    HotUpdateController::Instance->ResetGameTypeView();
    HUGameTypeController::Instance->TrainEnd->object().setOn(true);
    Ref<Control> close = findControl("结束休息");
    ASSERT_TRUE(close);
    runFrame(0.3, false);
    for (int i = 0; i < 4; i++) {
        tapFor(fingerPlace(*close), 0.05);
        EXPECT_FALSE(close->held());
        letGo(fingerPlace(*close), 0.2);
    }
    runFrame(0.3, false);
    tapFor(fingerPlace(*close), 0.05);
    EXPECT_TRUE(close->held());
}

}  // namespace courses
