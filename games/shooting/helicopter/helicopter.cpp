/*
 * Ties a level to the screen: it sets the level up, spends coins on upgrades, shows the numbers
 * and leads on to the next level. begin() takes level and score from what the shell carried over,
 * or starts at level 1 with a score of 0. From then on signals of the game controller drive it:
 * changes of score and coins redraw the numbers, and the level's end calls finish(). After a win
 * with a level left, goOn() hands the shell the next level and the score so far.
 */
#include "games/shooting/helicopter/helicopter.h"

#include "core/state/game_static.h"
#include "core/state/local_prefs.h"
#include "core/tools/utility_tool.h"
#include "engine/base/format.h"
#include "games/kit/game_shell.h"

namespace shooting::helicopter {

namespace {
constexpr int armorPrice = 1000;  // for each level that it has
constexpr float nextLevelAfter = 3.5f;
constexpr Color wonColor = Color::hex(0xE2421B), lostColor = Color::hex(0x2A82E4);

Helicopter_HGameController& game() { return *Helicopter_HGameController::Instance; }
Helicopter_PlayerController& player() { return *Helicopter_PlayerController::Instance; }

// One level more, if the bank allows. The first drone costs nothing.
bool upgrade(const char* key, int first, int most) {
    // A step costs 1000 times the present level, so going from 2 to 3 takes 2000. The top level is
    // tested before the bank is asked, so nothing is spent there.
    const int level = std::clamp(LocalPrefs::GetInt(key, first), first, most);
    if (level >= most || !bank().spend(level * armorPrice)) return false;
    LocalPrefs::SetInt(key, level + 1);
    return true;
}
}  // namespace

void Helicopter_UIManager::choosePilot(bool boy) {
    boyFlies.here() = boy;
    for (auto& one : Helicopterboy3D) one->setOn(boy);
    for (auto& one : Helicoptergirl3D) one->setOn(!boy);
}

void Helicopter_UIManager::started() {
    ToggleBoy->setSilently(boyFlies.here());
    choosePilot(boyFlies.here());
    game().onScore.add(*this, [this] { showNumbers(); });
    game().onCoin.add(*this, [this] { showNumbers(); });
    game().onLevelEnd.add(*this, [this] { finish(); });
}

// ---- A level

void Helicopter_UIManager::begin(int) {
    const auto& carried = shell().carried();
    const int level = carried ? carried->stage : 1;
    game().SetUp(level, carried ? carried->score : 0);
    game().sounds->chopGoingLoop->restart();
    playOnce(game().sounds->readygo);
    player().SetUp();
    buyUpgrades();
    game().helicopteCanTouch = true;
    Text_Level->text = toText(level);
    showSight(sights[size_t(level - 1)]);
    showNumbers();
}

// Again means this level.
void Helicopter_UIManager::leaving(bool toStartPage) {
    if (!toStartPage) shell().nextStage({game().mapLevel, game().GetDataScore});
}

void Helicopter_UIManager::buyUpgrades() {
    bool stronger = false;
    auto buy = [&](const char* key, int first, int most, const Ref<Object>& sign) {
        if (!upgrade(key, first, most)) return;
        sign->setOn(true);
        stronger = true;
    };
    // The order decides who gets scarce coins. With 1500 in the bank and armor and gun both at 1,
    // armor takes 1000, the gun is refused with 500 left, and a first drone still comes free.
    buy(Helicopter_Const::ARMOR_LEVEL, 1, player().maxUpgradedArmorLvl, newArmor);
    buy(Helicopter_Const::PLAYER_GUN_LEVEL, 1, player().maxUpgradedGunLvl, newGun);
    buy(Helicopter_Const::DRONES_LEVEL, 0, player().maxUpgradedDronesLvl, newDrone);
    if (stronger) playOnce(strongerSound);
}

void Helicopter_UIManager::showSight(const Sight& sight) {
    shell().place->picture = sight.sky;
    sight.landmark->setOn(true);
    for (auto& sprite : ground) sprite->color = sight.light;
}

void Helicopter_UIManager::showNumbers() {
    showScore(game().GetDataScore);
    shell().score->text = UtilityTool::StringUtility::ToKMB(game().GetDataScore);
    Text_Coin->text = UtilityTool::StringUtility::ToKMB(game().Coin);
}

void Helicopter_UIManager::frame() { game().sounds->chopGoingLoop->mute = !running(); }

// ---- Its end

void Helicopter_UIManager::finish() {
    player().lock();
    // After a loss or the last level nothing leads on by itself.
    const bool hasNext = game().Win && game().mapLevel < lastLevel;
    if (hasNext) shell().again = GameShell::Again::byButton;
    end(game().GetDataScore, game().Win);
    if (hasNext) goOn();
}

void Helicopter_UIManager::ended(bool) {
    const bool won = game().Win;
    playOnce(pick(won ? game().sounds->wonLines : game().sounds->lostLines));
    for (auto& text : {shell().overScore, shell().overBest}) text->color = won ? wonColor : lostColor;
}

Routine Helicopter_UIManager::goOn() {
    co_await seconds(nextLevelAfter);
    // Tested after the wait, so a pause begun in those 3.5 seconds holds the next level back until
    // it ends.
    co_await until([] { return !GameStatic::IsGameVRPause; });
    shell().nextStage({game().mapLevel + 1, game().GetDataScore});
}

}  // namespace shooting::helicopter
