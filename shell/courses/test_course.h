#pragma once
// For tests of the training modes.
#include "core/session/module_manager.h"
#include "host/training/hu_game_type_controller.h"
#include "shell/test_shell.h"

namespace courses {

class CourseTest : public ShellTest {
protected:
    // As a child does it: from the home page.
    void enterMode(const std::string& as, const std::string& scene) {
        GameStatic::IsMyUserStatement = true;
        logIn(as);
        press("开始训练");
        ASSERT_EQ(sceneName(), scene);
    }

    // From the preparation through the game and the rest back to the mode. Only the clock is hurried.
    void trainThrough() {
        std::string mode = sceneName();
        press("Start");
        ASSERT_EQ(sceneName(), ModuleManager::GetInstance().BeginTrainResult.gameClientName);
        input.feed(MousePressed{});  // a game that nobody touches pays no stars
        pass(1);
        input.feed(MouseReleased{});
        HUGameTypeController::Instance->PlayType->CourseTimeEnd();
        settle();
        ASSERT_TRUE(canRead("休息一下"));
        pass(21);
        settle();
        ASSERT_EQ(sceneName(), mode);
    }

    static std::string shown(const Ref<Object>& group) {
        std::string names;
        for (auto& child : group->children())
            if (child->on()) names += (names.empty() ? "" : " ") + child->name;
        return names;
    }
};

}  // namespace courses
