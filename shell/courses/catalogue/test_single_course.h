#pragma once
// For tests of games under the host: one course of any game, from the list and back to it.
#include "engine/device/input.h"
#include "engine/draw/eyes.h"
#include "games/kit/game_shell.h"
#include "shell/courses/course_item.h"
#include "shell/courses/test_course.h"

namespace courses::catalogue {

class SingleCourseTest : public CourseTest {
protected:
    SingleCourseTest() {
        serveMadeFiles();
        server.ask(child, "/appUser/choose/TopicGame", {{"id", "0"}});
    }

    // From a list with this course alone, to the game's start page. Each difficulty is a course of its own.
    void beginCourse(const std::string& scene, int difficulty = 1) {
        const std::string id = scene + "@" + std::to_string(difficulty);
        answerWith("/appUser/course", {{"course",
                                        {{{"id", id},
                                          {"whetherItCanBeTrained", true},
                                          {"trainModelConfigCourseId", id},
                                          {"status", courseNotStarted},
                                          {"cover", server.content() + "/missing.png"}}}}});
        if (findControl("BtnBack")) press("BtnBack");
        press("去训练");
        press("ButtonPlay");
        press("Start");
        ASSERT_EQ(sceneName(), scene);
        pass(1);
    }

    void pressInTurn(const std::vector<std::string>& buttons) {
        for (const std::string& button : buttons) {
            press(button);
            pass(1);
        }
    }

    // Each game is begun by its buttons, paused, brought back into play by `goOn`, and ended by the host: in
    // play or, every other one, paused.
    using WaysIn = std::vector<std::pair<std::string, std::vector<std::string>>>;
    void playWithAPause(const WaysIn& games, const std::function<void()>& goOn) {
        auto running = [] { return findOne<GameShell>()->running(); };
        enterMode(child, "FullyOpenMode");
        size_t played = 0;
        for (const auto& [scene, buttons] : games) {
            SCOPED_TRACE(scene);
            ASSERT_NO_FATAL_FAILURE(beginCourse(scene));
            EXPECT_FALSE(running());  // a restart in the course before skips no start page
            pressInTurn(buttons);
            EXPECT_TRUE(running());
            pressInTurn({"BtnSetting"});
            EXPECT_FALSE(running());
            goOn();
            EXPECT_TRUE(running());
            if (played++ % 2) press("BtnSetting");
            ASSERT_NO_FATAL_FAILURE(endCourse());
            EXPECT_TRUE(input.manyFingers);
        }
        EXPECT_EQ(sent("/appUser/endTrain").size(), played);
    }

    // Through the rest, back to the list.
    void endCourse() {
        HUGameTypeController::Instance->PlayType->CourseTimeEnd();
        settle();
        ASSERT_TRUE(canRead("休息一下"));
        pass(21);
        settle();
        ASSERT_EQ(sceneName(), "FullyOpenMode");
        EXPECT_EQ(timeScale(), 1);
        EXPECT_FALSE(eyesKeptApart());
    }

    static constexpr const char* child = "13800000002";
};

}  // namespace courses::catalogue
