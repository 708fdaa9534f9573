/*
 * Ends the rounds of an endless runner and keeps its screens up to date. GameOver() plays the
 * sound and leaves the rest to finish(). The screens read coins and score from the Runner in each
 * frame, so nobody has to tell them of a change.
 */
#include "games/kit/runner_game.h"

#include "engine/draw/camera.h"
#include "games/kit/game_shell.h"
#include "games/kit/runner_sounds.h"

namespace {
constexpr float sway = 3, swayTime = 0.5f;  // degrees, and seconds from one side to the other
}  // namespace

void RunnerGame::GameOver() {
    // A second crash in the same round does nothing, so the round is counted once.
    if (!playing()) return;
    RunnerSounds::any->PlaySound(RunnerSounds::any->gameOver);
    finish();
}

void RunnerGame::finish() {
    runner().enter(RunnerState::GameOver);
    runner().rounds++;
    end(runner().score);  // such games are neither won nor lost
}

void RunnerScreens::started() {
    // The count lasts as long as the app, so the offer is gone when the scene opens after a round.
    if (firstGift) firstGift->setOn(runner().rounds == 0);
}

void RunnerScreens::frame() {
    if (Ref<GameShell> shell = get<GameShell>()) shell->showScore(runner().score);
    for (auto& text : coinText) text->text = std::to_string(runner().coins());
    if (!gift || gift->disable) return;
    for (auto& text : dailyRewardBtnText) text->text = gift->label();
    if (!dailyRewardBtn) return;
    // Half a sine wave takes 0.5 seconds, from 3 degrees to -3; with no gift due, 0 sets the
    // button upright.
    const float angle = gift->CanRewardNow() ? sway * std::sin(gameTime() / swayTime * pi) : 0;
    dailyRewardBtn->setLocalAngles({0, 0, angle});
}

void RunnerScreens::ShowCharacterSelectionScene() {
    if (!otherScene.empty()) return loadScene(otherScene);
    get<GameShell>()->startPage->setOn(false);
    mainCamera()->blind = true;  // the shop has a camera of its own
    characterSelectionUI->setOn(true);
}

void RunnerScreens::CloseCharacterSelectionScene() {
    if (!otherScene.empty()) return loadScene(otherScene);
    characterSelectionUI->setOn(false);
    mainCamera()->blind = false;
    get<GameShell>()->startPage->setOn(true);
}

void RunnerScreens::GrabDailyReward() {
    // A press before the gift is due does nothing.
    if (!gift->CanRewardNow()) return;
    rewardUI->object().setOn(true);
    rewardUI->Reward(gift->GetRandomReward());
    gift->ResetNextRewardTime();
}

void RunnerScreens::HideRewardUI() { rewardUI->Close(); }
void RunnerScreens::ButtonClickSound() { RunnerSounds::any->PlaySound(RunnerSounds::any->button); }

FIELDS_HERE(RunnerGame)
FIELDS_HERE(RunnerScreens)
