#include "games/road_runners/road_kit/ingame.h"

#include "games/kit/host_level.h"
#include "games/road_runners/road_kit/characters.h"
#include "games/road_runners/road_kit/items.h"

namespace road_runners {

namespace {
constexpr float startAfter = 0.15f, continueAfter = 0.05f;
constexpr float farBehind = 25;
}  // namespace

void IngameManager::created() {
    any = *this;
    CurrentLevel = testingLevel > 0 ? testingLevel : road().level();
    GameShell& around = shell();
    around.startsAtOnce = GameShell::Start::always;
    around.restart = Restart::byName;
    around.homeScene = road().scene("Home");
    around.bestKey = road().own.bestKey;
    around.settingsHoldTime = true;
    // Winning and losing are heard at the end itself, before the page.
    around.wonSound = around.lostSound = around.overSound =
        road().own.overClicks ? findSound("fx/tap") : Sound();
}

void IngameManager::begin(int) {
    road().CollectedCoins = 0;
    IsRevived = false;
    levelPlayed = CurrentLevel;
    if (levelText) levelText->text = formatText(levelForm, CurrentLevel);
    round.add(after(startAfter, [this] { PlayingGame(); }));
}

void IngameManager::frame() {
    if (coinText) coinText->text = std::to_string(road().CollectedCoins);
}

void IngameManager::enter(IngameState state) {
    if (state == ingameState) return;
    ingameState = state;
    IngameStateChanged(state);
}

// ---- The end

int IngameManager::score() const { return road().level(); }

void IngameManager::GameOver() { finish(IngameState::GameOver, levelFailed, road().own.lostAfter); }

void IngameManager::CompletedLevel() {
    if (ingameState != IngameState::Playing) return;
    for (auto& effect : confettiEffects) effect->play();
    if (testingLevel == 0 && !road().own.levelKey.empty()) road().setLevel(CurrentLevel + 1);
    finish(IngameState::CompleteLevel, levelCompleted, road().own.wonAfter);
}

void IngameManager::finish(IngameState state, const Sound& sound, float pageAfter) {
    if (ingameState != IngameState::Playing) return;
    enter(state);
    playOnce(sound);
    shell().overAfter = pageAfter;
    const bool won = state == IngameState::CompleteLevel;
    shell().scoreText = won ? "{0}" : road().own.lostText;
    if (road().own.levelKey.empty()) end(score());
    else end(score(), won);
    shell().overPage->find("Ways/BtnAgain/Face/Text")->get<Text>()->text = won ? "下一关" : "再玩一次";
}

void IngameManager::SetContinueGame() {
    if (ingameState == IngameState::Playing) return;
    IsRevived = true;
    shell().resume();
    round.add(after(continueAfter, [this] { PlayingGame(); }));
}

void IngameManager::leaving(bool toStartPage) { openThrough(toStartPage ? "Home" : "Ingame"); }

// ---- Pick-ups

void IngameManager::pickedUp(ItemController&) {
    road().collect(1);
    RunnerSounds::any->PlaySound(RunnerSounds::any->coin);
}

bool IngameManager::leftBehind(const Object& thing) const {
    const Vec3 way = thing.position() - player->position();
    return glm::length(way) >= farBehind && dot(way, player->forward()) <= 0;
}

}  // namespace road_runners
