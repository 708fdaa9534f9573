#pragma once
// For tests of games under the host: one course of any game, from the list and back to it.
#include "engine/base/random.h"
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
        seedRandom(1);  // the same board in every run
        press("Start");
        ASSERT_EQ(sceneName(), scene);
        pass(1);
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
        EXPECT_TRUE(input.manyFingers);
    }

    // One after the other, with time for each page to come.
    void pressThrough(const std::vector<std::string>& buttons) {
        for (const std::string& button : buttons) {
            press(button);
            pass(1);
        }
    }

    struct Game {
        std::string scene;
        std::vector<std::string> buttons{"开始"};  // from its first page into play
        std::string playScene = scene;
        int difficulty = 1;
    };

    // Each is begun, led into play, left to `play`, and ended by the host: in play or, every other one, in
    // its settings.
    void playEach(const std::vector<Game>& games, const std::function<void(const Game&)>& play) {
        enterMode(child, "FullyOpenMode");
        for (bool paused = false; const Game& game : games) {
            SCOPED_TRACE(game.scene);
            ASSERT_NO_FATAL_FAILURE(beginCourse(game.scene, game.difficulty));
            EXPECT_FALSE(running());  // a restart in the course before skips no start page
            pressThrough(game.buttons);
            EXPECT_EQ(sceneName(), game.playScene);
            play(game);
            EXPECT_EQ(sceneName(), game.playScene);
            EXPECT_EQ(timeScale(), 1);
            if (std::exchange(paused, !paused)) press("BtnSetting");
            ASSERT_NO_FATAL_FAILURE(endCourse());
        }
        EXPECT_EQ(sent("/appUser/endTrain").size(), games.size());
    }

    // From play into the settings, which stop it, and out by this button.
    void pauseAnd(const std::string& button) {
        EXPECT_TRUE(running());
        pressThrough({"BtnSetting"});
        EXPECT_FALSE(running());
        pressThrough({button});
    }

    static bool running() {
        Ref<GameShell> shell = findOne<GameShell>();
        return shell && shell->running();
    }

    static constexpr const char* child = "13800000002";
};

}  // namespace courses::catalogue
