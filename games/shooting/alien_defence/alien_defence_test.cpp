/*
 * Plays levels from opening to end page, with real ones and with tiny ones made for a single rule,
 * and tests the menu and its shop. Events sent straight to the event manager stand in for hits and
 * coins where aiming doesn't matter. Progress is read back from LocalPrefs, which carries it from
 * one scene to the next within a test. The same fixture also judges and writes the level data, in
 * a test that is normally skipped.
 */
#include "games/kit/level_recipes.h"
#include "games/shooting/alien_defence/battle_test.h"
#include "games/shooting/alien_defence/menu.h"

namespace shooting::alien_defence {
namespace {
using enum AD_EnemyType;

class AlienDefence : public BattleTest {
protected:
    static AD_EventManager& events() { return AD_EventManager::Instance(); }
    static void unlockAll() {
        for (const char* key : {AD_Constants::HELPER_UPGRADE_UNLOCK, AD_Constants::MISSILE_UPGRADE_UNLOCK,
                                AD_Constants::GRENADE_UPGRADE_UNLOCK})
            LocalPrefs::SetInt(key, 1);
    }
    // A level in which nobody comes for a while.
    void openQuiet(int number = 4) {
        // The first alien would come after 1000 seconds, far beyond the time these tests run.
        const Level quiet{{{NORMAL_ON_GROUND, 1000}}};
        openLevel(number, &quiet);
    }
    // A small child wins nearly always with what it may have bought, and the first levels without it. Who
    // does nothing never wins, but isn't beaten soon.
    bool isFair(int number, const Level& level) {
        constexpr int games = 6;
        for (bool bought : {true, false}) {
            if (!bought && number > 14) break;
            int lost = 0, left = 0;
            for (int seed = 1; seed <= games; seed++) {
                storeUpgrades(bought ? number : 0);
                seedRandom(uint64_t(seed));
                openLevel(number, &level);
                const int wall = playLikeAChild(seed, bought && number >= 3);
                left += wall;
                // A single loss is forgiven, though its 0 still pulls down the sum of the wall
                // points.
                if (wall == 0 && ++lost > 1) return false;
            }
            if (bought && left < games * mix(98, 60, float(number) / levelCount)) return false;
        }
        // Stored again, because the last round above may have played without upgrades.
        storeUpgrades(number);
        openLevel(number, &level);
        runSeconds(15);
        if (!game().running()) return false;
        for (int i = 0; i < 200 && game().running(); i++) runSeconds(1);
        return game().wallHP == 0;
    }
};
}  // namespace

// The whole way of a child who plays well, over two days.
TEST_F(AlienDefence, AWonLevelIsKeptAndTheNextOneFollows) {
    LocalPrefs::SetFloat(AD_Constants::SCORE, 500);
    ASSERT_EQ(proofOf(1, nullptr, {{"late", 0.4f}}).won(), 1);
    // The score goes on from the saved 500, with 100 for each alien: five of them make 1000.
    const int score = 500 + 100 * game().EnemiesDead;
    EXPECT_GE(game().EnemiesDead, 5);
    EXPECT_EQ(GameStatic::GameTrainScore, toText(score));
    EXPECT_EQ(LocalPrefs::GetInt("AlienDefenseHistory"), score);
    EXPECT_EQ(LocalPrefs::GetFloat(AD_Constants::SCORE), score);
    EXPECT_EQ(LocalPrefs::GetInt(AD_Constants::LEVEL), 2);
    EXPECT_EQ(LocalPrefs::GetInt(AD_Constants::ENEMIES_DEAD), game().EnemiesDead);
    EXPECT_GT(game().CurrentCoin, 0);
    EXPECT_EQ(LocalPrefs::GetInt("AD_First Blood"), 1);
    runSeconds(1.2);
    EXPECT_TRUE(isShown("Over/Stars"));
    EXPECT_EQ(textAt("Over/Best"), "历史最佳：" + toText(score));
    tapButton("下一关");
    runSeconds(0.5);
    EXPECT_EQ(game().currentLevel, 2);

    // Opening the menu anew stands for the second day; only what was saved can lead to level 2
    // now.
    open(AD_Constants::MENU, 3, true);
    tapButton("开始");
    runSeconds(0.5);
    EXPECT_EQ(game().currentLevel, 2);
    EXPECT_EQ(game().CurrentCoin, LocalPrefs::GetFloat(AD_Constants::COIN));
}

TEST_F(AlienDefence, ASmallChildWinsWithWhatItMayHaveBought) {
    for (auto [level, bought] :
         {std::pair(2, false), {9, false}, {14, false}, {18, true}, {41, true}, {72, true}}) {
        storeUpgrades(bought ? level : 0);
        openLevel(level);
        EXPECT_GT(playLikeAChild(1, bought), 0) << level;
    }
}

TEST_F(AlienDefence, WhoDoesNothingLosesLateAndPlaysTheSameLevelAgain) {
    unlockAll();
    for (int level : {1, 12, 72}) {
        openLevel(level);
        runSeconds(15);
        EXPECT_TRUE(game().running()) << level;
        // Stops at the end of the game, or after 200 seconds so that a level that never ends can't
        // hang the test.
        for (int i = 0; i < 200 && game().running(); i++) runSeconds(1);
        EXPECT_EQ(game().wallHP, 0) << level;
        EXPECT_FALSE(findOne<AD_Player>());
        runSeconds(1.2);
        EXPECT_TRUE(isShown("Over/Lost"));
        tapButton("再玩一次");
        runSeconds(0.5);
        // A loss doesn't move on, so playing again opens the same level.
        EXPECT_EQ(game().currentLevel, level);
    }
}

TEST_F(AlienDefence, ALostLevelKeepsTenCoinsAtMost) {
    for (auto [earned, kept] : {std::pair(30, 100), {32, 110}}) {
        LocalPrefs::SetFloat(AD_Constants::COIN, 100);
        openQuiet();
        // Each event brings 2 coins, hence the step: 15 events for 30 and 16 for 32, just on
        // either side of the limit.
        for (int i = 0; i < earned; i += 2) events().OnGetCoin();
        events().OnHumanWallIsAttack(100);
        events().OnGetCoin();  // nothing counts any more
        game().BackToMenu(1);
        EXPECT_EQ(LocalPrefs::GetFloat(AD_Constants::COIN), kept);
        runSeconds(0.3);
        EXPECT_EQ(sceneName(), AD_Constants::MENU);
        EXPECT_TRUE(isShown("Menu/Shop"));
        // The wish to see the shop is used up when the menu opens, or later visits would land
        // there too.
        EXPECT_EQ(LocalPrefs::GetInt(AD_Constants::GO_TO_SHOP), 0);
    }
}

// The last ones can be picked up for one more second.
TEST_F(AlienDefence, CoinsThatNobodyTouchesAreLost) {
    const Level bomber{{{BOOM, 0.5f}}};
    openLevel(8, &bomber);
    waitUntil([] { return bool(findOne<AD_EnemyBoom>()); });
    // The only alien goes with its attack, which starts the win and its last second.
    findOne<AD_EnemyBoom>()->AttackHuman();
    events().OnSpawnCoin(3, Vec2(0));
    // Picks one coin after 0.4 seconds and another after 0.8, and leaves the third. The 0.3
    // seconds below lead past the end of that second, and two coins of 2 each make 4.
    for (int picked : {1, 2}) {
        runSeconds(0.4);
        EXPECT_TRUE(game().running()) << picked;
        for (auto& coin : findAll<AD_SingleCoin>())
            if (!coin->isMoving) {
                coin->PrepareToMove();
                break;
            }
    }
    events().OnHumanWallIsAttack(100);  // a late shot
    runSeconds(0.3);
    EXPECT_FALSE(game().running());
    EXPECT_EQ(LocalPrefs::GetFloat(AD_Constants::COIN), 4);
}

TEST_F(AlienDefence, TheWallShowsHowItStands) {
    openQuiet();
    // The wall stands at 66, 65, 31 and 30 after the four hits, the values on both sides of each
    // change of picture.
    auto pictureAfter = [](int damage) {
        events().OnHumanWallIsAttack(damage);
        return game().wallSprite->picture.name();
    };
    EXPECT_EQ(pictureAfter(34), "alien_defence/wall");
    EXPECT_EQ(pictureAfter(1), "alien_defence/wall-1");
    EXPECT_EQ(pictureAfter(34), "alien_defence/wall-1");
    EXPECT_EQ(pictureAfter(1), "alien_defence/wall-2");
    // More than the 30 points left, so the wall has to stop at 0 and not go below.
    events().OnHumanWallIsAttack(50);
    EXPECT_EQ(textAt("Play/Page/Wall"), "0");
    EXPECT_FALSE(game().running());
}

// The first outcome stands.
TEST_F(AlienDefence, TheLastBomberThatFellsTheWallLosesTheLevel) {
    const Level bomber{{{BOOM, 0.5f}}};
    // An untouched wall outlives the bomber and level 9 is opened. With 95 points gone the same
    // attack fells it, and the alien's end must not win the level afterwards.
    for (int damage : {0, 95}) {
        openLevel(8, &bomber);
        events().OnHumanWallIsAttack(damage);
        runSeconds(20);
        EXPECT_FALSE(game().running());
        EXPECT_EQ(LocalPrefs::GetInt(AD_Constants::LEVEL), damage ? 8 : 9);
    }
}

TEST_F(AlienDefence, TheLastLevelStaysOpenAndItsScoreCounts) {
    const Level bomber{{{BOOM, 0.5f}}};
    openLevel(levelCount, &bomber);
    events().OnGetScore(300);
    events().OnGetCoin();
    runSeconds(20);
    EXPECT_TRUE(isShown("AllWon"));
    // The page for the last level takes the place of the usual end page.
    EXPECT_FALSE(isShown("Over"));
    EXPECT_EQ(GameStatic::GameTrainScore, "300");
    EXPECT_EQ(LocalPrefs::GetInt("AlienDefenseHistory"), 300);
    EXPECT_EQ(LocalPrefs::GetFloat(AD_Constants::COIN), 2);
    // The 300 points reach the best score but aren't carried over, so another try at the last
    // level doesn't begin with them.
    EXPECT_EQ(LocalPrefs::GetFloat(AD_Constants::SCORE), 0);
    EXPECT_EQ(LocalPrefs::GetInt(AD_Constants::LEVEL), levelCount);
    EXPECT_EQ(LocalPrefs::GetInt("AD_Win all levels"), 1);
}

// One at its arrival, then every 6 s. Each has to go, too.
TEST_F(AlienDefence, AShipReleasesSmallOnesThatCount) {
    const Level ship{{{SHIP, 0.5f}}};
    openLevel(18, &ship);
    waitUntil([] { return bool(findOne<AD_MiniEnemy>()); });
    // The ship itself and the first small one, which was added to the total after the level began.
    EXPECT_EQ(game().TotalEnemies, 2);
    runSeconds(5.8);
    EXPECT_EQ(game().TotalEnemies, 2);
    runSeconds(0.5);
    EXPECT_EQ(game().TotalEnemies, 3);
}

TEST_F(AlienDefence, AFanSpreadsEvenly) {
    openQuiet();
    // Angles run from 0 to 360, so 355 is 5 to the other side. At 10 degrees apart, two bullets
    // leave at 5 on each side, while three have one in the middle. The order in the lists matters
    // as well.
    const std::vector<std::vector<float>> fans{{0}, {5, 355}, {0, 10, 350}, {5, 355, 15, 345}};
    AD_Player& player = *findOne<AD_Player>();
    player.bulletAngleOffset = 10;
    for (const std::vector<float>& fan : fans) {
        // Switches off the bullets of the round before, so that only the new fan is measured.
        for (auto& bullet : findAll<AD_Bullet>()) bullet->object().setOn(false);
        player.bulletNumberPerShoot = int(fan.size());
        player.Shoot();
        std::vector<float> angles;
        for (auto& bullet : findAll<AD_Bullet>()) angles.push_back(rounded(bullet->object().angles().z, 2));
        EXPECT_EQ(angles, fan);
    }
}

TEST_F(AlienDefence, WeaponsNeedTheirUnlockAndTime) {
    openQuiet();
    game().uiManager->MissileAttack();
    EXPECT_EQ(game().MissilesUsed, 0);
    unlockAll();
    // One short of the medal for ten grenades.
    LocalPrefs::SetInt(AD_Constants::GRENADES_USED, 9);
    openQuiet();
    // The second tap comes while the weapon isn't ready yet and must do nothing: one small rain
    // counts 9, and the grenades go from 9 to 10.
    for (const char* button : {"Missile", "Grenade"}) tapButton(button), tapButton(button);
    EXPECT_EQ(game().MissilesUsed, 9);
    EXPECT_EQ(game().uiManager->grenadeUsed, 10);
    EXPECT_EQ(LocalPrefs::GetInt("AD_Launch 10 grenades"), 1);
    EXPECT_TRUE(isShown("Medals/M8"));
    // Long enough for the grenade to be gone and the missiles to be ready again.
    runSeconds(6.5);
    EXPECT_FALSE(game().grenade->on());
    tapButton("Missile");
    EXPECT_EQ(game().MissilesUsed, 18);

    // The strongest rain, each time anew.
    LocalPrefs::SetInt(AD_Constants::MISSILE_UPGRADE, topUpgrade);
    openQuiet();
    for (int rain : {1, 2}) {
        game().uiManager->MissileAttack();
        // The rockets are used again, so a strengthening that added up would show a higher value
        // in the second rain.
        EXPECT_EQ(game().humanRocketGroup5.back()->bonus, 200) << rain;
        runSeconds(3);
    }
    EXPECT_EQ(LocalPrefs::GetInt("AD_Launch 30 missiles"), 1);
    // The first rain counts 25. The first rocket of the second makes it 30 and earns the medal,
    // after which the other four no longer count.
    EXPECT_EQ(game().MissilesUsed, 30);
}

// One finger goes on shooting while another presses a button.
TEST_F(AlienDefence, ASecondFingerDoesNotLeadTheGun) {
    unlockAll();
    openQuiet();
    const Object& arm = *findOne<AD_Player>()->armTransform;
    feed(FingerDown{2, {1500, 700}});
    const float angle = arm.angles().z;
    tapOn(*findObject("Play/Page/Missile"));
    // The arm keeps pointing at the finger that came first, although the button was pressed
    // elsewhere.
    EXPECT_EQ(arm.angles().z, angle);
    EXPECT_TRUE(isShown("Aim"));
    EXPECT_GT(game().MissilesUsed, 0);
    feed(FingerUp{2, {1500, 700}});
    EXPECT_FALSE(isShown("Aim"));
}

TEST_F(AlienDefence, ASecondTapSkipsNoLesson) {
    open(AD_Constants::GamePlay);
    tapButton("继续");
    runSeconds(0.15);
    // Presses again 0.15 seconds later at the place of the next button. The lesson that has just
    // appeared must stay; after another 0.6 seconds a tap is accepted.
    tapAt(middleOnScreen(*findControl("继续")->object().parent()->find("BtnNext")));
    EXPECT_TRUE(isShown("Lessons/Guard"));
    runSeconds(0.6);
    tapOn(*findObject("Lessons/Guard/Field/Alien"));
    EXPECT_TRUE(game().running()) << "the picture leads on as well";
}

// ---- The menu

TEST_F(AlienDefence, UpgradesAreBoughtAndRefunded) {
    // With coins and a score saved the shop opens, whereas a new child's tap leads into play, as
    // the next test shows.
    LocalPrefs::SetFloat(AD_Constants::COIN, 1100);
    LocalPrefs::SetFloat(AD_Constants::SCORE, 100);
    open(AD_Constants::MENU, 3, true);
    tapButton("商店");
    // Has to have no effect, or the purchases below wouldn't add up.
    tapButton("HelperUpgrade");  // locked
    AD_Menu& menu = *AD_Menu::Instance;
    tapButton("PlayerUpgrade");
    EXPECT_EQ(menu.nextPower->text, "攻击的速度增加");
    for (int i = 0; i < 2; i++) tapButton("BtnBuy");
    EXPECT_EQ(menu.nextPower->text, "两发子弹");
    // Six purchases are tried in all. 1100 - 90 = 1010 were spent, and the reset gives back all of
    // it.
    for (int i = 0; i < 4; i++) tapButton("BtnBuy");
    EXPECT_EQ(LocalPrefs::GetInt(AD_Constants::PLAYER_UPGRADE), topUpgrade);
    EXPECT_EQ(menu.coinTxt->text, "90");
    EXPECT_EQ(menu.costTxt->text, "-");
    EXPECT_FALSE(menu.buyButton->on());
    tapButton("BtnReset");
    EXPECT_EQ(LocalPrefs::GetFloat(AD_Constants::COIN), 1100);
    EXPECT_EQ(LocalPrefs::GetInt(AD_Constants::PLAYER_UPGRADE), 0);
}

TEST_F(AlienDefence, ANewChildsWayToTheShopLeadsIntoPlay) {
    open(AD_Constants::MENU, 3, true);
    tapButton("商店");
    runSeconds(0.3);
    EXPECT_EQ(sceneName(), AD_Constants::GamePlay);
}

TEST_F(AlienDefence, ClearingTakesAllButTheBestScore) {
    auto store = [](int level) {
        LocalPrefs::SetInt(AD_Constants::LEVEL, level);
        LocalPrefs::SetInt(AD_Constants::MEDALS[firstBlood], 1);
        LocalPrefs::SetInt("AlienDefenseHistory", 700);
    };
    auto isCleared = [] {
        return !LocalPrefs::HasKey(AD_Constants::LEVEL) && !LocalPrefs::HasKey("AD_First Blood") &&
               LocalPrefs::GetInt("AlienDefenseHistory") == 700;
    };
    store(12);
    open(AD_Constants::MENU, 3, true);
    // Declines the first time and stops before the answer the second time, so neither may have
    // cleared anything.
    for (const char* button : {"BtnSetting", "BtnClear", "不要", "BtnSetting", "BtnClear"}) tapButton(button);
    EXPECT_FALSE(isCleared());
    tapButton("清空");
    EXPECT_TRUE(isCleared());
    // With level 100 saved, just opening the menu clears the progress; with level 12 it didn't.
    store(100);
    open(AD_Constants::MENU, 3, true);
    EXPECT_TRUE(isCleared());
}

// GoogleTest skips tests with this prefix unless told otherwise, which matters as this one
// overwrites the level data. It draws each level at a chosen pressure until isFair accepts it. The
// fixed seed makes the draws repeatable.
TEST_F(AlienDefence, DISABLED_WriteLevels) {
    Random chance(1);
    std::string levels = "# Made by level_maker.cpp.\n";
    const Recipe* recipe = nullptr;
    constexpr float mostPressure = 3.2f;  // beyond it nobody sees who is who
    float reached = 0.4f;                 // in the level before
    for (int number = 1; number <= levelCount; number++) {
        recipe = &recipeAfter(recipe, number, chance);
        const bool isRest = number % 5 == 0;
        float pressure = 0;
        std::cout << number << ": ";
        levels += textOf(drawnLevel(
            [&](int draws) {
                // Aims 12 percent above the level before, or at 70 percent of it for every fifth
                // level, and gives way by 7 percent with each further draw. From 0.4 that is 0.448
                // at draws 0 and about 0.417 at 1. Kept outside the lambda, the value is that of
                // the latest draw when the loop goes on.
                pressure = reached * (isRest ? 0.7f : 1.12f) * std::pow(0.93f, float(draws));
                return std::optional(drawLevel(number, *recipe, pressure, chance));
            },
            [&](const Level& level) { return isFair(number, level); }));
        std::cout << "  pressure " << pressure << "\n";
        // Rests are left out, so the level after one climbs on from the harder level before it.
        // The limit applies to this base, not to the 12 percent on top.
        if (!isRest) reached = std::min(pressure, mostPressure);
        // Writes everything so far after each level, so a run that is broken off keeps its
        // finished levels.
        writeFile("games/shooting/alien_defence/levels.data", levels);
    }
}

}  // namespace shooting::alien_defence
