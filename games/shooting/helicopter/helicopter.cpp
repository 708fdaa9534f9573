#include "games/shooting/helicopter/helicopter.h"

#include "core/state/game_static.h"
#include "core/state/local_prefs.h"
#include "core/tools/input_tool.h"
#include "core/tools/utility_tool.h"
#include "engine/base/format.h"
#include "engine/world/time.h"
#include "games/kit/game_shell.h"
#include "games/kit/holding_hand.h"
#include "games/kit/played_with.h"
#include "games/kit/purse.h"

namespace shooting::helicopter {

namespace {
constexpr int armorPrice = 1000;  // for each level that it has
constexpr float nextLevelAfter = 3.5f;
constexpr Color wonColor = Color::hex(0xE2421B), lostColor = Color::hex(0x2A82E4);
constexpr int knowsHow = 400;                   // points: more than the hand alone brings
constexpr int helpsFirst = 12, helpsAgain = 4;  // thieves
constexpr float returnAfter = 9;                // seconds without a success
constexpr float reaction = 0.3f;                // seconds, until a child does the same
constexpr float besideGoal = 0.3f;              // units
constexpr float lowestGoal = -3.6f, highestGoal = 4;
constexpr float thistleAhead = 5, besideThistle = 2;  // units
Helicopter_HGameController& game() { return *Helicopter_HGameController::Instance; }
Helicopter_PlayerController& player() { return *Helicopter_PlayerController::Instance; }

Purse bank() { return Purse::withDecimals(Helicopter_Const::COIN); }

// One level more, if the bank allows. The first drone costs nothing.
bool upgrade(const char* key, int first, int most) {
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
    helpUpTo = shell().best() < knowsHow ? helpsFirst : 0;
}

void Helicopter_UIManager::buyUpgrades() {
    bool stronger = false;
    auto buy = [&](const char* key, int first, int most, const Ref<Object>& sign) {
        if (!upgrade(key, first, most)) return;
        sign->setOn(true);
        stronger = true;
    };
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

void Helicopter_UIManager::frame() {
    game().sounds->chopGoingLoop->mute = !running();
    if (running()) showSteering();
    upwards->setOn(inHeadset() && running() && hand->pressedFor() > 0);
}

// ---- Its end

void Helicopter_UIManager::finish() {
    player().lock();
    bank().add(game().Coin);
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
    co_await until([] { return !GameStatic::IsGameVRPause; });
    shell().nextStage({game().mapLevel + 1, game().GetDataScore});
}

// ---- The hand

// It leads a child who is new to whatever is worth meeting, and comes back to one who beats nobody any more.
void Helicopter_UIManager::showSteering() {
    if (game().KilledEnemy > beaten) {
        beaten = game().KilledEnemy;
        idle = 0;
    } else if (game().StartFire) {
        idle += frameTime();
    }
    if (idle > returnAfter) helpUpTo = std::max(helpUpTo, beaten + helpsAgain);
    if (game().GameOver || game().Win || (game().StartFire && beaten >= helpUpTo)) return hand->hide();
    const bool holds = hand->pressedFor() > 0;
    const float soon =
        player().object().position().y + reaction * (holds ? player().flyForce : player().speed());
    const float goal = goalHeight();
    showHolding(*hand, !game().StartFire || (holds ? soon < goal + besideGoal : soon < goal - besideGoal));
}

// Of what comes next: a friend, coins, or else the nearest thief; but past thistles.
float Helicopter_UIManager::goalHeight() const {
    const Vec3 place = player().object().position();
    float goal = 0, nearest = 100;
    auto consider = [&](const Ref<Object>& thing, float reach) {
        const Vec3 at = thing->position();
        if (!thing->shown() || at.x < place.x - 0.5f || at.x - place.x > std::min(nearest, reach)) return;
        nearest = at.x - place.x;
        goal = at.y;
    };
    consider(game().parachutist, 3);
    const auto& things = game().levels[size_t(game().mapLevel - 1)];
    for (auto& group : things.bonusCoin)
        for (auto& coin : group->children()) consider(coin, 4);
    for (auto& enemy : game().enemyHolder->children()) consider(enemy, 100);
    for (auto& boss : {game().normalBoss, game().normalBoss2}) consider(boss->child(0), 100);
    consider(game().bigBoss, 100);
    for (auto& thistle : things.obstacles) {
        const Vec2 way = flat(thistle->position() - place);
        if (!thistle->shown() || way.x < -1 || way.x > thistleAhead) continue;
        const float y = thistle->position().y;
        const bool below = y + besideThistle > highestGoal || (way.y > 0 && y - besideThistle > lowestGoal);
        if (std::abs(goal - y) < besideThistle) goal = y + (below ? -besideThistle : besideThistle);
    }
    return std::clamp(goal, lowestGoal, highestGoal);
}

}  // namespace shooting::helicopter
