#include "games/match/water_sort/screens.h"

#include "core/state/game_static.h"
#include "games/kit/host_level.h"

namespace match::water_sort {

namespace {
constexpr float effectAfter = 0.2f, panelAfter = 0.5f;
constexpr float effectCameraSize = 5;  // that the confetti is made for
}  // namespace

// ---- The menu

void WSPMainUIManager::started() { showHostLevel(*levelTag); }

void WSPMainUIManager::OnClickPlay() {
    if (hostGivesLevel()) OnClickButton(GameStatic::GameTrainDifficulty);
    else gameModePanel->open();
}

void WSPMainUIManager::OnClickButton(int mode) {
    GameMode = WSPGameMode(mode);
    levelsPanel->get<LevelGrid>()->show(
        int(WSPResourceManager::GetLevels(GameMode).size()), [this](int level) {
            const bool solved = WSPResourceManager::GetCompletedLevel(GameMode, level - 1) == 1;
            return LevelState{.open = true, .stars = solved ? 1 : -1};
        });
    levelsPanel->open();
}

void WSPMainUIManager::LevelTileUIOnClicked(int level) {
    WSPGameManager::LoadGame({GameMode, WSPResourceManager::GetLevel(GameMode, level)});
}

// ---- Play

void WSPGameUIManager::started() {
    lvlTxt->text = formatText(" 关卡\n {0}", board->Level.no);
    txtTutorial->setOn(board->Level.no == 1);
    board->LevelCompleted.add(*this, [this] { LevelCompletedEnumerator(); });
}

Routine WSPGameUIManager::LevelCompletedEnumerator() {
    txtTutorial->setOn(false);
    co_await seconds(effectAfter);
    const Ref<Camera> camera = board->camera;
    copy(winEffect, deep(flat(camera->object().position())))->setLocalScale(camera->size / effectCameraSize);
    co_await seconds(panelAfter);
    settings->close();
    levelCompletePanel->open();
}

void WSPGameUIManager::OnClickRestart() { WSPGameManager::LoadGame({board->GameMode, board->Level}); }

void WSPGameUIManager::LoadNextLevel() {
    const int next = board->Level.no + 1;
    if (!WSPResourceManager::HasLevel(board->GameMode, next)) return WSPGameManager::LoadMenu();
    WSPGameManager::LoadGame({board->GameMode, WSPResourceManager::GetLevel(board->GameMode, next)});
}

}  // namespace match::water_sort
