#pragma once
// For games' tests: opens a real scene as the host would, on the virtual clock and with settings of its own.
#include <gtest/gtest.h>

#include "core/state/game_static.h"
#include "core/state/local_prefs.h"
#include "engine/base/files.h"
#include "engine/base/folders.h"
#include "engine/base/settings.h"
#include "engine/world/project_files.h"
#include "engine/world/test_world.h"
#include "games/kit/eye_views.h"
#include "games/kit/game_shell.h"
#include "games/kit/host_level.h"

class GameTest : public testing::Test {
protected:
    GameTest() {
        setDataFolder(newFolder("game_test"));
        reopenSettings();
        seedRandom(1);
        watchEyes();
    }
    ~GameTest() override {
        endWorld();
        deleteFile(dataFolder());
        reopenSettings();
        GameStatic::GameTrainScore = "0";
        GameStatic::IsGameMain = true;
        GameStatic::IsGameVRPause = false;
        GameStatic::GameTrainDifficulty = 0;
        GameStatic::InputModel = InputModel::Keyboard;
        levelAsked = levelPlayed = std::nullopt;
    }

    // With the start page, or playing at once: at the host's level, or with 3 at the stored one.
    void open(const std::string& scene, int hostLevel = 3, bool startPage = false) {
        levelAsked = hostLevel < 3 && !startPage ? std::optional(hostLevel) : std::nullopt;
        load(scene, hostLevel, startPage);
    }
    // As after a restart in a course: the game's own rule says which level is played.
    void openAgain(const std::string& scene, int hostLevel) {
        levelAsked.reset();
        load(scene, hostLevel, false);
    }
    Ref<GameShell> shell() { return findOne<GameShell>(); }

    // Behind glasses, with things of both eyes on the screen: EXPECT_TRUE(eyesApart()). See eyeFaults().
    static testing::AssertionResult eyesApart(const std::vector<std::string>& forBoth = {}) {
        std::string faults = eyeFaults(forBoth);
        return faults.empty() ? testing::AssertionSuccess() : testing::AssertionFailure() << faults;
    }

private:
    static void load(const std::string& scene, int hostLevel, bool startPage) {
        GameStatic::IsGameMain = startPage;
        GameStatic::GameTrainDifficulty = hostLevel;
        loadScene(scene);
        runFrame(0, false);
        runFrame(0.01, false);
    }

    std::shared_ptr<void> files = addContentSource(std::make_shared<ProjectFiles>("."));
};
