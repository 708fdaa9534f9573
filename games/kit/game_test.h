#pragma once
// For games' tests: opens a real scene as the host would, on the virtual clock and with settings of its own.
#include <gtest/gtest.h>

#include "core/state/game_static.h"
#include "core/state/local_prefs.h"
#include "engine/base/files.h"
#include "engine/world/project_files.h"
#include "engine/world/test_world.h"
#include "games/kit/game_shell.h"

class GameTest : public testing::Test {
protected:
    GameTest() {
        setDataFolder(testing::TempDir() + "game_test_" + std::to_string(getpid()));
        seedRandom(1);
    }
    ~GameTest() override {
        endWorld();
        deleteFile(dataFolder());
        GameStatic::GameTrainScore = "0";
        GameStatic::IsGameMain = true;
        GameStatic::IsGameVRPause = false;
        GameStatic::GameTrainDifficulty = 0;
        GameStatic::InputModel = InputModel::Keyboard;
    }

    // With the start page, or playing at once.
    void open(const std::string& scene, int hostLevel = 3, bool startPage = false) {
        GameStatic::IsGameMain = startPage;
        GameStatic::GameTrainDifficulty = hostLevel;
        loadScene(scene);
        runFrame(0, false);
        runFrame(0.01, false);
    }
    Ref<GameShell> shell() { return findOne<GameShell>(); }

private:
    std::shared_ptr<void> files = addContentSource(std::make_shared<ProjectFiles>("."));
};
