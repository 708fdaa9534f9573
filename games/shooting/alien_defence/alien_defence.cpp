/*
 * Runs one level of the defence: sends the aliens in phases, keeps wall, coins, score and medals,
 * and decides who wins. Aliens, bullets and coins report through the event manager, whose
 * listeners are attached in created; what appears in the world comes from pools made there too.
 * GenerateLevel and win run as routines of the round. CheckTotalEnemies starts the win after the
 * last alien, while DecreaseWallHP ends the level at once. Progress is saved on a win; after a
 * loss only leaving for the menu may add a few coins.
 */
#include "games/shooting/alien_defence/alien_defence.h"

#include "core/state/local_prefs.h"
#include "games/kit/game_shell.h"
#include "games/kit/in_world.h"
#include "games/kit/on_screen.h"

namespace shooting::alien_defence {

namespace {
constexpr int damagedBelow = 66, badlyBelow = 31;          // points of the wall
constexpr float coinsKept = 10, coinsKeptAbove = 30;       // of a lost level
constexpr float insideBubble = 0.75f, aroundAlien = 1.1f;  // of an alien's size
constexpr float gathering = 1;                             // seconds for the last coins
constexpr int levelsInPlace = 6;
constexpr int smallRain = 3, largeRain = 5, rainMedal = 30;
constexpr int largeRainFrom = 3;  // upgrade levels
}  // namespace

// A saved value outside the range counts as the nearest valid level.
int upgradeLevel(const char* key) { return std::clamp(LocalPrefs::GetInt(key), 0, topUpgrade); }

// ---- A level begins

void AD_GameController::created() {
    enter(*this);
    AD_EventManager& events = AD_EventManager::Instance();
    events.OnSpawnEffect.add(*this, [this](AD_Events kind, Vec2 place) {
        // Relies on EXPLODE and the two kinds after it being declared in the order in which
        // InitSomeObject fills effects.
        effects[int(kind) - int(AD_Events::EXPLODE)].take(deep(place));
    });
    events.OnSpawnCoin.add(*this, [this](int count, Vec2 place) {
        for (; count > 0; count--) coins.take(deep(place));
    });
    events.OnGetCoin.add(*this, [this] { IncreaseCoin(); });
    events.OnGetScore.add(*this, [this](float bonus) { IncreaseScore(bonus); });
    events.OnHumanWallIsAttack.add(*this, [this](int damage) { DecreaseWallHP(damage); });

    CurrentCoin = std::max(LocalPrefs::GetFloat(AD_Constants::COIN), 0.0f);
    CoinsReached = LocalPrefs::GetFloat(AD_Constants::COINS_REACHED);
    EnemiesDead = LocalPrefs::GetInt(AD_Constants::ENEMIES_DEAD);
    MissilesUsed = LocalPrefs::GetInt(AD_Constants::MISSILES_USED);
    score = std::max(LocalPrefs::GetFloat(AD_Constants::SCORE), 0.0f);
    // The pools have to exist before begin, because the first phase already takes from them.
    InitSomeObject();
}

void AD_GameController::InitSomeObject() {
    auto pool = [](const Ref<Object>& source, const char* name) { return Pool(source, makeObject(name)); };
    effects[0] = pool(explosion, "Explosion Pool");
    effects[1] = pool(enemyHit, "Enemy Bullet Collide Effect Pool");
    effects[2] = pool(humanHit, "Human Bullet Collide Effect Pool");
    coins = pool(coin, "Coin pack pool");
    bubbles = pool(caught, "Bubbles");
    enemies[int(AD_EnemyType::NORMAL_ON_GROUND)] = pool(normalOnGround, "Normal On Ground Pool");
    enemies[int(AD_EnemyType::BIG_ON_GROUND)] = pool(bigOnGround, "Big On Ground Pool");
    enemies[int(AD_EnemyType::MELEE_ON_GROUND)] = pool(meleeOnGround, "Melee On Ground Pool");
    enemies[int(AD_EnemyType::BOOM)] = pool(boom, "Boom Pool");
    enemies[int(AD_EnemyType::NORMAL_ON_AIR)] = pool(normalOnAir, "Normal On Air Pool");
    enemies[int(AD_EnemyType::BIG_ON_AIR)] = pool(bigOnAir, "Big On Air Pool");
    enemies[int(AD_EnemyType::SHIP)] = pool(ship, "Ship Pool");
}

Task<> AD_GameController::intro() {
    currentLevel = std::clamp(shell().level(), 1, int(levels->size()));
    // Levels 1 to 6 get the first place and 7 to 12 the second. With three places, level 19 gives
    // 18 / 6 = 3, and 3 % 3 = 0 begins again with the first.
    hills->picture = places[size_t(currentLevel - 1) / levelsInPlace % places.size()];
    if (!uiManager->ShowTutorials(currentLevel)) co_return;
    co_await until([this] { return !uiManager->teaches(); });
}

void AD_GameController::begin(int) {
    uiManager->UpdateCoin(CurrentCoin);
    uiManager->UpdateWallHP(wallHP);
    showScore(int(score));
    uiManager->StageNotify(currentLevel);
    round.add(GenerateLevel());
}

// The first alien of a phase comes after timeDelay, the others spawnRate apart: with a delay of 1,
// a rate of 2 and three aliens, at 1, 3 and 5 seconds. The flag stays set through the pauses, so
// that killing all the aliens sent so far doesn't win the level too early.
Routine AD_GameController::GenerateLevel() {
    isSpawningEnemies = true;
    for (const Phase& phase : (*levels)[size_t(currentLevel - 1)].phases) {
        co_await seconds(phase.timeDelay);
        for (int i = 0; i < phase.enemyAmount; i++) {
            if (i > 0) co_await seconds(phase.spawnRate);
            enemies[int(phase.type)].take();
            TotalEnemies++;
        }
    }
    isSpawningEnemies = false;
}

// ---- What happens in it

Vec2 AD_GameController::PointPullCoin() const { return pointInWorld(placeOnScreen(*pointPullCoin)); }

void AD_GameController::EarnMedal(int index) const {
    if (LocalPrefs::GetInt(AD_Constants::MEDALS[index]) == 1) return;
    LocalPrefs::SetInt(AD_Constants::MEDALS[index], 1);
    uiManager->GetMedal(index);
}

void AD_GameController::IncreaseCoin() {
    if (!running()) return;
    CurrentCoin += float(coinFactor);
    CoinsReached += float(coinFactor);
    uiManager->UpdateCoin(CurrentCoin);
    // win has already saved by then, so a coin picked up in the last second has to be saved again.
    if (winGame) storeProgress();
    if (CoinsReached >= 200) EarnMedal(coins200);
    if (CoinsReached >= 500) EarnMedal(coins500);
}

void AD_GameController::IncreaseScore(float bonus) {
    score += bonus;
    showScore(int(score));
}

void AD_GameController::SpawnMissileRain() {
    const int level = upgradeLevel(AD_Constants::MISSILE_UPGRADE);
    const bool isLarge = level >= largeRainFrom;
    // A small rain adds 3 for each of its rockets and a large one 5, so three small rockets count
    // 9. Once the medal is earned the count stands still, even in the middle of a rain.
    for (const Ref<AD_Bullet>& rocket : isLarge ? humanRocketGroup5 : humanRocketGroup3) {
        if (level == topUpgrade) rocket->IncreaseDamage();
        rocket->object().setOn(true);
        if (LocalPrefs::GetInt(AD_Constants::MEDALS[missiles30]) == 1) continue;
        MissilesUsed += isLarge ? largeRain : smallRain;
        if (MissilesUsed >= rainMedal) EarnMedal(missiles30);
    }
}

void AD_GameController::floatAway(const Sprite& alien) {
    // The alien is drawn at three quarters of its size in a square bubble 1.1 times its longer
    // side. A 2 by 1 alien becomes 1.5 by 0.75 in foam of 2.2 by 2.2.
    bubbles.take([&](Object& bubble) {
        bubble.setPosition(alien.object().position());
        Sprite& inside = *bubble.find("Ball/Alien")->get<Sprite>();
        inside.picture = alien.picture;
        inside.size = alien.size * insideBubble;
        bubble.find("Ball/Foam")->get<Sprite>()->size =
            Vec2(std::max(alien.size.x, alien.size.y) * aroundAlien);
    });
}

void AD_GameController::CheckTotalEnemies() {
    if (!running()) return;  // it took the wall along
    // This count is for the level and decides the win; EnemiesDead goes on over all levels, for
    // the medals.
    totalEnemiesDead++;
    EnemiesDead++;
    EarnMedal(firstBlood);
    if (EnemiesDead >= 100) EarnMedal(aliens100);
    if (EnemiesDead >= 300) EarnMedal(aliens300);
    if (EnemiesDead >= 600) EarnMedal(aliens600);
    if (totalEnemiesDead >= TotalEnemies && !isSpawningEnemies) round.add(win());
}

void AD_GameController::DecreaseWallHP(int damage) {
    // Once the win has begun, late shots can't turn it into a loss.
    if (wallHP <= 0 || winGame || !running()) return;
    wallHP = std::max(wallHP - damage, 0);
    uiManager->UpdateWallHP(wallHP);
    // 66 points still show the whole wall, 65 to 31 the first damage, 30 and less the second.
    if (wallHP < damagedBelow) wallSprite->picture = wallBreakSpr[wallHP < badlyBelow ? 1 : 0];
    if (wallHP > 0) return;
    wallAnim->play("");
    playOnce(wallFalls);
    AD_EventManager::Instance().OnLoseLevel();
    end(score, false);
}

// ---- It ends

Routine AD_GameController::win() {
    // Comes before the pause, since it protects the wall and makes IncreaseCoin save from now on.
    winGame = true;
    const bool isLast = currentLevel >= int(levels->size());
    if (currentLevel == 7) EarnMedal(won7);
    if (isLast) EarnMedal(wonAll);
    storeProgress();
    if (!isLast) {
        // The last level stores neither a next level nor its score, so both stay as they were
        // before it.
        LocalPrefs::SetInt(AD_Constants::LEVEL, currentLevel + 1);
        LocalPrefs::SetFloat(AD_Constants::SCORE, score);
    } else {
        shell().overPage = winAllLevels;
    }
    co_await seconds(gathering);
    // Coins still on their way count as caught. This has to happen before end, after which
    // IncreaseCoin ignores them.
    for (const Ref<Object>& one : coins.inUse())
        if (one->get<AD_SingleCoin>()->isMoving) IncreaseCoin();
    shell().overAfter = 0;  // only a wall that falls is looked at for a while
    end(score, true);
}

void AD_GameController::storeProgress() const {
    LocalPrefs::SetFloat(AD_Constants::COIN, CurrentCoin);
    LocalPrefs::SetFloat(AD_Constants::COINS_REACHED, CoinsReached);
    LocalPrefs::SetInt(AD_Constants::ENEMIES_DEAD, EnemiesDead);
    LocalPrefs::SetInt(AD_Constants::MISSILES_USED, MissilesUsed);
    LocalPrefs::SetInt(AD_Constants::GRENADES_USED, uiManager->grenadeUsed);
}

void AD_GameController::ended(bool won) { uiManager->ended(won); }

void AD_GameController::BackToMenu(int goToShop) {
    goesToShop = goToShop;
    shell().leave(true);
}

// The saved coins are still those from before the level unless it was won. With 100 saved, 32
// earned in an unfinished or lost level bring 110, but 30 bring nothing, as the gain has to exceed
// 30.
void AD_GameController::leaving(bool toMenu) {
    if (!toMenu) return;
    LocalPrefs::SetInt(AD_Constants::GO_TO_SHOP, goesToShop);
    const float before = LocalPrefs::GetFloat(AD_Constants::COIN);
    if (!winGame && CurrentCoin - before > coinsKeptAbove)
        LocalPrefs::SetFloat(AD_Constants::COIN, before + coinsKept);
}

}  // namespace shooting::alien_defence
