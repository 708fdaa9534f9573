/*
 * Plays the game by taps, swipes and simulated seconds, and calls its managers directly where a
 * case must be set up exactly. The fixture marks the game as played, so that opening it does not
 * lead into the tutorial. Most tests of the duel then start with fight(), which opens the game,
 * waits for the running duel and silences events and powers. Chance and the other fighter are shut
 * out where they would disturb a result, and random draws are repeated instead.
 */
#include "engine/base/heading.h"
#include "engine/physics/body.h"
#include "games/kit/game_test.h"
#include "games/kit/test_play.h"
#include "games/shooting/superior_trial/duel.h"
#include "games/shooting/superior_trial/selection.h"
#include "games/shooting/superior_trial/tutorial.h"

namespace shooting::superior_trial {
namespace {

class SuperiorTrial : public GameTest {
protected:
    // Tests that want the tutorial delete this key again before they open the game.
    SuperiorTrial() { LocalPrefs::SetInt("SuperiorTrialHasPlayed", 1); }

    // Looked up afresh on each call, because a change of level destroys the old manager. For the
    // same reason child() and computer() need a duel that stands.
    static Ref<SuperiorTrialPlayerGameManager> duel() { return findOne<SuperiorTrialPlayerGameManager>(); }
    static SuperiorTrialPlayerPlayer& child() { return *duel()->player; }
    static SuperiorTrialPlayerEnemy& computer() { return *duel()->enemy; }

    // In the midst of a fight at this difficulty, without events and powers.
    void fight(int difficulty = 0, bool calm = true) {
        open("SuperiorTrial", difficulty);
        // The manager is tested first, since none exists until the level has been made behind the
        // curtain.
        waitUntil([] { return duel() && !duel()->gameEnded; });
        if (!calm) return;
        // Otherwise a random event or an open zone could change speed, damage or walls in the
        // middle of a test.
        findOne<SuperiorTrialPlayerRandomEvents>()->StopEventsForTutorial();
        findOne<SuperiorTrialPlayerPowerUpManager>()->StopPowerUps();
    }
    static void tapOther() { tapAt(pointOnScreen(computer().object().position())); }
    static void playOn(const std::function<void()>& turn) {
        // At most 1000 turns of 0.3 seconds, so a duel that never ends fails at the assertion
        // after 300 seconds of play instead of hanging.
        for (int i = 0; i < 1000 && !duel()->gameEnded; i++) {
            turn();
            runSeconds(0.3);
        }
        ASSERT_TRUE(duel()->gameEnded);
        waitUntil([] { return isShown("Pages/Over"); });
    }
};

// ---- The way through it

TEST_F(SuperiorTrial, IsWonByShootingAtTheOther) {
    open("SuperiorTrial", 1, true);
    waitUntil([] { return isShown("Start/BtnStart"); });
    tapButton("开始");
    waitUntil([] { return isShown("Choice/BtnStart"); });
    // The button appears as the spin finishes. Six steps through six animals end at the first one
    // again.
    EXPECT_EQ(findOne<SuperiorTrialPlayerSelectCharacter>()->CharacterID, 0);  // once around
    tapButton("开始");
    waitUntil([] { return duel() && !duel()->gameEnded; });
    EXPECT_EQ(settings().difficulty, "Medium");
    // Shortens the fight; the computer still has to be hit.
    computer().health = 30;
    playOn(tapOther);
    EXPECT_TRUE(isShown("Over/Win"));
    EXPECT_GT(std::stoi(GameStatic::GameTrainScore), 50000);
    EXPECT_EQ(textAt("Over/Best"), "历史最佳：" + GameStatic::GameTrainScore);

    // Playing again leads straight into a new duel, and the difficulty has to survive that change
    // of level.
    goOn("再玩一次");
    waitUntil([] { return duel() && !duel()->gameEnded; });
    EXPECT_EQ(settings().difficulty, "Medium");
}

TEST_F(SuperiorTrial, IsLostByDoingNothingButNotAtOnce) {
    fight(2);
    const double start = gameTime();
    // The turn is empty, so the time that passes is all the computer's. More than ten seconds must
    // go by even at this difficulty.
    playOn([] {});
    EXPECT_GT(gameTime() - start, 10);
    EXPECT_TRUE(isShown("Over/Lose"));
    EXPECT_FALSE(isShown("Over/Win"));
}

TEST_F(SuperiorTrial, WhoNeverPlayedSeesTheTutorialFirst) {
    // Without the key the tutorial comes, whatever startPage says. With it, startPage decides
    // between the menu and the duel.
    const struct {
        bool played, startPage;
        const char* level;
    } cases[] = {{false, true, "Tutorial"},
                 {false, false, "Tutorial"},
                 {true, true, "Menu"},
                 {true, false, "Gameplay"}};
    for (const auto& [played, startPage, level] : cases) {
        if (played) LocalPrefs::SetInt("SuperiorTrialHasPlayed", 1);
        else LocalPrefs::DeleteKey("SuperiorTrialHasPlayed");
        open("SuperiorTrial", 3, startPage);
        // A load puts up its level after 0.4 seconds. The menu may lead on to another level at
        // once, and 1.2 seconds leave room for both loads.
        runSeconds(1.2);
        EXPECT_TRUE(isShown(level)) << played << startPage;
        // Holds for the rows without the key too: it is written early on, not when the tutorial
        // has been finished.
        EXPECT_TRUE(LocalPrefs::HasKey("SuperiorTrialHasPlayed"));
        EXPECT_EQ(settings().difficulty, "Easy");
    }
}

TEST_F(SuperiorTrial, TheSettingsHoldTheFightAndLeadHome) {
    fight();
    // The child is set moving, so that a standstill during the next five seconds can only come
    // from the open settings.
    child().rb2D->velocity = {0, 2};
    tapOn(*findObject("Play/BtnSetting"));
    const Vec3 place = child().object().position();
    const float health = child().health;
    runSeconds(5);
    EXPECT_EQ(child().object().position(), place);
    // The computer's shots must be held as well, not just the movement.
    EXPECT_EQ(child().health, health);
    goOn("继续");
    runSeconds(0.5);
    EXPECT_NE(child().object().position(), place);
    tapOn(*findObject("Play/BtnSetting"));
    goOn("BtnHome");
    // Leaving from the open settings works only if Load sets time running again, since its own
    // steps are timers.
    runSeconds(1);
    EXPECT_TRUE(isShown("Menu"));
    goOn("开始");
    waitUntil([] { return isShown("CharacterSelect"); });
}

TEST_F(SuperiorTrial, WithoutAHostLevelTheChildChooses) {
    open("SuperiorTrial", 3, true);
    waitUntil([] { return isShown("Start/BtnStart"); });
    // Without a level from the host no badge is lit, and the start button leads to the
    // difficulties before the characters.
    EXPECT_FALSE(isShown("Start/Level/First"));
    tapButton("开始");
    goOn("困难");
    runSeconds(0.5);
    EXPECT_EQ(settings().difficulty, "Hard");
    EXPECT_TRUE(isShown("CharacterSelect"));
}

TEST_F(SuperiorTrial, TheLastLevelAskedForStands) {
    open("SuperiorTrial", 3, true);
    // The two pauses lie on either side of the moment when the old level is destroyed, 0.2 seconds
    // after Load. At 0.1 it still stands; at 0.3 it is gone, but the new one, due at 0.4, is not
    // there yet. Either way the second Load must cancel the timers of the first.
    for (double pause : {0.1, 0.3}) {
        auto& loading = *findOne<SuperiorTrialPlayerLoadingManager>();
        loading.Load("CharacterSelect");
        runSeconds(pause);
        loading.Load("Gameplay");
        runSeconds(1);
        EXPECT_TRUE(isShown("Gameplay")) << pause;
        EXPECT_FALSE(findObject("CharacterSelect")) << pause;
    }
}

// ---- The score

TEST_F(SuperiorTrial, ScoresTimeDamageAndTheZone) {
    fight();
    auto& counter = *duel()->scoreCounter;
    // The rows also go past the limits: 150 damage against a health of 100, and 20 seconds inside
    // a zone that was open for 10. The first row has no zone time at all, so a share of it cannot
    // simply be divided out.
    const struct {
        bool won;
        float timer, dealt, taken, inZone, zone;
        int score;
    } cases[] = {{true, 0, 100, 0, 0, 0, 87500},        // no zone was open
                 {true, 60, 150, 50, 5, 10, 62500},     // dealt more than there was
                 {false, 60, 50, 150, 20, 10, 25000}};  // half of it
    for (const auto& one : cases) {
        // The same counter serves for all rows, so each one sets every value that it needs.
        counter.health = counter.enemyHealth = 100;
        counter.won = one.won;
        counter.timer = one.timer;
        counter.damageDealt = one.dealt;
        counter.damageTaken = one.taken;
        counter.timeInZone = one.inZone;
        counter.totalZoneTime = one.zone;
        counter.GameEnded();
        EXPECT_EQ(GameStatic::GameTrainScore, std::to_string(one.score));
        // The first row scores highest, so the best result must stay at 87500 while the later rows
        // bring less.
        EXPECT_EQ(counter.TextOverHistory->text, "历史最佳：87500");
    }
}

TEST_F(SuperiorTrial, WhenBothAreBeatenTheChildHasWon) {
    fight();
    // Both are at zero before Stop() is called, so it cannot matter who fell first.
    computer().health = child().health = 0;
    child().Stop();
    EXPECT_TRUE(duel()->scoreCounter->won);
}

// ---- Shots

TEST_F(SuperiorTrial, AShotGoesWhereTheChildTapsAndPushesItBack) {
    fight();
    // The computer must not fire here, or findOne could pick up its ball and a hit could move the
    // child.
    computer().isEnabled = false;
    // Seen from (-6.5, 0) these lie up to the right, almost straight down, and behind the child to
    // the left.
    for (Vec2 target : {Vec2(-2, 3), Vec2(-6.2f, -4), Vec2(-9.8f, 1)}) {
        child().object().setPosition(Vec2(-6.5f, 0));
        child().rb2D->velocity = {0, 0};
        // Gives the cooldown of the last shot time to run out before the next tap.
        runSeconds(1);
        tapAt(pointOnScreen(target));
        waitUntil([] { return bool(findOne<SuperiorTrialPlayerBullet>()); });
        const auto bullet = findOne<SuperiorTrialPlayerBullet>();
        const Vec2 way = normalized(bullet->get<Body>()->velocity);
        const Vec2 left = target - flat(bullet->object().position());
        // way has length one, so this cross product is the distance of the target from the ball's
        // line. With way (1, 0) and left (4, 0.05) it is 0.05, which passes.
        EXPECT_LT(std::abs(way.x * left.y - way.y * left.x), 0.1f);  // passes through it
        runFrame(0.02, false);
        // A negative product means that the child moves against its shot; it has to be faster than
        // 2.5 units that way.
        EXPECT_LT(glm::dot(child().rb2D->velocity, way), -2.5f);
        // Otherwise findOne could return this ball again for the next target.
        bullet->Destroy();
    }
}

TEST_F(SuperiorTrial, ThreeBallsPushOnlyOnce) {
    fight();
    computer().isEnabled = false;
    child().isTripleShooting = true;
    child().shootingDirection = {1, 0};
    child().rb2D->velocity = {0, 0};
    child().TripleShotCallback({1, 0}, {0, 0});
    std::vector<float> angles;
    for (auto& bullet : findAll<SuperiorTrialPlayerBullet>()) {
        const Vec2 way = bullet->get<Body>()->velocity;
        // Rounded to whole degrees, so that small errors in the direction do not break the exact
        // comparison below.
        angles.push_back(std::round(angleOf(way)));
    }
    // The order counts too: the middle ball comes first, then the two that are turned by 30
    // degrees to either side.
    EXPECT_EQ(angles, (std::vector<float>{0, 30, -30}));
}

TEST_F(SuperiorTrial, WhatABallDoesDependsOnWhomItMeets) {
    fight();
    child().isEnabled = computer().isEnabled = true;
    // Keeps the computer from firing shots of its own, while it stays enabled and can be hit.
    computer().fireRate = 1000;
    auto shoot = [](Duellist& who, Vec2 from, Vec2 way) { return who.ShootCallback(way, from); };
    const Vec2 place = flat(computer().object().position());
    auto damageBy = [&](Duellist& who) {
        const float before = computer().health;
        // The ball starts two units above the computer and flies straight down at it.
        auto bullet = shoot(who, place + Vec2(0, 2), {0, -1});
        runSeconds(0.3);
        // The reference is empty if the ball burst on the way. One that passed through is removed,
        // so it cannot meet the next one.
        if (bullet) bullet->Destroy();
        // A hit or a pass may have moved the computer, and each measurement has to start from the
        // same place.
        computer().object().setPosition(place);
        computer().rb2D->velocity = {0, 0};
        return before - computer().health;
    };
    EXPECT_EQ(damageBy(child()), child().bulletDamage);
    EXPECT_EQ(damageBy(computer()), 0);  // through its own

    computer().GetShield();
    // Noted before the shot, because a ball stopped by the shield must not count as damage dealt
    // in the score either.
    const float dealt = duel()->scoreCounter->damageDealt;
    EXPECT_EQ(damageBy(child()), 0);
    EXPECT_FALSE(computer().hasShield);
    EXPECT_EQ(duel()->scoreCounter->damageDealt, dealt);

    // Two that meet both burst.
    auto mine = shoot(child(), {-2, 3}, {1, 0}), other = shoot(computer(), {2, 3}, {-1, 0});
    runSeconds(1);
    EXPECT_FALSE(mine);
    EXPECT_FALSE(other);

    // Off the border it can hit its own shooter.
    findOne<SuperiorTrialPlayerRandomEvents>()->BouncyBullets();
    // Fired upwards just below the upper border. After 0.4 seconds its speed must point down, and
    // its tag must have changed to "Finish".
    mine = shoot(child(), {0, 4}, {0, 1});
    runSeconds(0.4);
    ASSERT_TRUE(mine);
    EXPECT_LT(mine->get<Body>()->velocity.y, 0);
    EXPECT_EQ(mine->object().tag, "Finish");
}

// ---- Powers and events

TEST_F(SuperiorTrial, TheZoneLendsItsPowerToWhoIsInside) {
    fight();
    computer().isEnabled = false;
    auto& zone = *findOne<SuperiorTrialPlayerPowerUpManager>();
    auto& one = child();
    auto power = [&] {
        // Compares with the plain values of RefreshStats, not with exact amounts, so the zone's
        // rates can be tuned without touching this test.
        return std::tuple(one.healthRegenRate > 0, one.bulletDamageAmplifier > 1, one.cooldownReductor < 1,
                          one.isTripleShooting, one.isGettingShield);
    };
    const std::tuple none(false, false, false, false, false);
    const std::map<std::string, decltype(power())> cases = {
        {"HealthRegen", {true, false, false, false, false}},
        {"IncreasedDamage", {false, true, false, false, false}},
        {"CooldownReduction", {false, false, true, false, false}},
        {"TripleBullet", {false, false, false, true, false}},
        {"Shield", {false, false, false, false, true}}};
    for (const auto& [name, given] : cases) {
        one.object().setPosition(Vec2(0));
        // One step lets physics take in the new position before GeneratePowerUp searches the
        // circle.
        runFrame(0.02, false);
        // With a single name in the list the draw has only one possible result.
        zone.PowerUpNames = {name};
        zone.GeneratePowerUp();
        // The child already stands inside, so this is the work of CheckIfInTheZone. Further down
        // it comes back from outside and gets the power through overlapEnter.
        EXPECT_EQ(power(), given) << name;
        // Seven units from the middle, well outside the default radius of 2, so overlapExit takes
        // the power away.
        one.object().setPosition(Vec2(-7, 0));
        runSeconds(0.1);
        EXPECT_EQ(power(), none) << name;
        one.object().setPosition(Vec2(0));
        runSeconds(0.1);
        EXPECT_EQ(power(), given) << name;
        zone.EndPowerUp();
        EXPECT_EQ(power(), none) << name;
        // GeneratePowerUp and EndPowerUp each leave a timer behind, which would otherwise open or
        // close the zone during a later round.
        zone.StopPowerUps();
    }
}

TEST_F(SuperiorTrial, OptionsKeepPowersAndEventsAway) {
    open("SuperiorTrial", 3, true);
    runSeconds(1);
    // Changed between the menu and the duel: the settings outlast the change of level, and the
    // duel builds its list of powers from them in StartGame.
    settings().noWalls = settings().volcano = settings().shield = false;
    findOne<SuperiorTrialPlayerLoadingManager>()->Load("Gameplay");
    runSeconds(1);
    EXPECT_EQ(findOne<SuperiorTrialPlayerRandomEvents>()->RandomEventsNames,
              (std::vector<std::string>{"SpawnWalls", "BouncyBullets", "RandomExplosions"}));
    EXPECT_EQ(
        findOne<SuperiorTrialPlayerPowerUpManager>()->PowerUpNames,
        (std::vector<std::string>{"IncreasedDamage", "CooldownReduction", "HealthRegen", "TripleBullet"}));
}

TEST_F(SuperiorTrial, EventsEndWithTheirTimeAndTheDuel) {
    fight();
    auto& events = *findOne<SuperiorTrialPlayerRandomEvents>();
    // The event is drawn at random, so many rounds are played to let the different ones have their
    // turn.
    for (int i = 0; i < 20; i++) {
        events.GenerateRandomEvent();
        runSeconds(0.1);
        EXPECT_NE(events.randomEventText->text, "");
        // The event is ended by hand here, so its own timers must not end it as well or start
        // another.
        events.cancelTimers();
        events.Stop();
        EXPECT_EQ(events.randomEventText->text, "");
        // Whatever the event was, nothing of it may remain: no bouncing, no teleporting, no
        // borders taken away and no objects with the tag "Respawn".
        EXPECT_TRUE(!events.IsBouncy && !events.CanTeleport && isShown("BorderWalls") &&
                    !findTagged("Respawn"));
        events.cancelTimers();
    }
    events.Volcano();
    // More than any remaining health, so the duel ends while the volcano is still at work. After
    // that, asking for an event must not set a timer.
    computer().TakeDamage(1000);
    EXPECT_FALSE(findOne<SuperiorTrialPlayerVolcano>()->isVolcanoing);
    events.GenerateRandomEvent();
    EXPECT_FALSE(events.pending());
}

TEST_F(SuperiorTrial, WithoutWallsTheEdgesLeadAcross) {
    fight();
    computer().isEnabled = false;
    auto& events = *findOne<SuperiorTrialPlayerRandomEvents>();
    for (Vec2 edge : {Vec2(10.6f, 2), Vec2(-10.6f, 2), Vec2(3, 5.6f), Vec2(3, -5.6f)}) {
        events.TeleportWalls();
        child().rb2D->velocity = {0, 0};
        child().object().setPosition(edge);
        runSeconds(0.3);
        const Vec2 place = flat(child().object().position());
        // Picks the coordinate in which the edge lies outside: x for 10.6, y for 5.6.
        const int axis = std::abs(edge.x) > 10 ? 0 : 1;
        // Opposite signs mean opposite sides: pushed out at x = 10.6, the child must come back
        // with a negative x, and the next line wants its speed positive then.
        EXPECT_LT(place[axis] * edge[axis], 0) << edge.x << " " << edge.y;  // on the other side
        EXPECT_LT(child().rb2D->velocity[axis] * place[axis], 0);           // and off to the middle
        events.DestroyTeleportWalls();
        // Once the walls are back, two seconds of drifting must not carry the child out of the
        // arena.
        runSeconds(2);
        EXPECT_LT(std::abs(child().object().position().x), 10);
        EXPECT_LT(std::abs(child().object().position().y), 5);
    }
}

// ---- The computer

TEST_F(SuperiorTrial, TheComputerSeesBallsThatComeAtIt) {
    fight(2);
    child().isEnabled = false;
    computer().fireRate = 1000;
    const Vec2 place = flat(computer().object().position());
    // No time passes from here on, so the balls stay at distances 3 and 4 from the computer for
    // all the checks below.
    child().ShootCallback({0, 1}, place + Vec2(-3, 0));  // flies past
    EXPECT_FALSE(computer().GetClosestIncomingBullet(12));
    child().ShootCallback({1, 0}, place + Vec2(-4, 0));
    // The ball comes straight at the computer, but from 4 units away, beyond the given 3. As long
    // as nothing is found, hasToRefreshCooldown stays false.
    EXPECT_FALSE(computer().GetClosestIncomingBullet(3));
    EXPECT_FALSE(computer().hasToRefreshCooldown);
    EXPECT_FALSE(computer().GetClosestIncomingBullet(12));  // the first one is nearer
    // Only the nearest ball is judged, so the harmless one has to go before the one behind it is
    // found.
    computer().playerBullets.erase(computer().playerBullets.begin());
    EXPECT_TRUE(computer().GetClosestIncomingBullet(12));
    EXPECT_TRUE(computer().hasToRefreshCooldown);
}

TEST_F(SuperiorTrial, TheComputerDodgesAcrossAndOffTheWalls) {
    fight();
    const struct {
        Vec2 place, ball, way;
    } cases[] = {{{0, 0}, {2, 1}, {-0.5f, 1}},
                 {{8, 3}, {2, 1}, {-0.5f, 1}},
                 {{0, -3}, {2, 1}, {0.5f, -1}},  // near the bottom
                 {{-8, 0}, {2, 1}, {0.5f, -1}},  // near the left side
                 {{0, 0}, {0, 2}, {-1, 0}}};     // straight from above
    for (const auto& [place, ball, way] : cases) {
        computer().object().setPosition(place);
        EXPECT_EQ(computer().FindPerpendicularDirection(ball), way) << place.x << " " << place.y;
    }
    findOne<SuperiorTrialPlayerRandomEvents>()->BouncyBullets();
    computer().object().setPosition(Vec2(-8, 0));
    // The same place near the left side gave (0.5, -1) above; with bouncing balls the answer is
    // the one for the middle.
    EXPECT_EQ(computer().FindPerpendicularDirection({2, 1}), Vec2(-0.5f, 1));
}

// ---- The other levels

TEST_F(SuperiorTrial, AnAnimalIsChosenBySwipesAndKeptByTheButton) {
    LocalPrefs::SetInt("SuperiorTrialCharacterID", 4);
    open("SuperiorTrial", 0, true);
    runSeconds(1);
    findOne<SuperiorTrialPlayerLoadingManager>()->Load("CharacterSelect");
    waitUntil([] { return isShown("Choice/BtnStart"); });
    auto& choice = *findOne<SuperiorTrialPlayerSelectCharacter>();
    // The page begins at the first animal, not at the stored one.
    EXPECT_EQ(choice.CharacterID, 0);
    const struct {
        float way;
        // The row shows both wraps, from 0 back to 5 and from 5 on to 0. The short way of 60 stays
        // below the threshold and changes nothing.
        int now;
    } swipes[] = {{-400, 5}, {-400, 4}, {400, 5}, {400, 0}, {60, 0}, {-400, 5}};
    for (const auto& [way, now] : swipes) {
        swipeFrom({700, 420}, {way, 0});
        EXPECT_EQ(choice.CharacterID, now);
        EXPECT_EQ(textAt("Stats/Health/Number"), toText(settings().scriptableCharacters[now].maxHealth));
    }
    // Swiping must not write the choice; only the button does.
    EXPECT_EQ(LocalPrefs::GetInt("SuperiorTrialCharacterID"), 4);
    tapButton("开始");
    EXPECT_EQ(LocalPrefs::GetInt("SuperiorTrialCharacterID"), 5);
    // The opponent is drawn anew in each duel, so one load would prove little. It must never be
    // the child's own animal.
    for (int i = 0; i < 10; i++) {
        findOne<SuperiorTrialPlayerLoadingManager>()->Load("Gameplay");
        runSeconds(0.6);
        EXPECT_NE(settings().enemyIndex, 5);
    }
}

TEST_F(SuperiorTrial, TheTutorialShowsAllAndLeadsToTheMenu) {
    LocalPrefs::DeleteKey("SuperiorTrialHasPlayed");
    open("SuperiorTrial", 0, true);
    waitUntil([] { return bool(findOne<SuperiorTrialPlayerTutorialManager>()); });
    auto lesson = [] { return findOne<SuperiorTrialPlayerTutorialManager>(); };
    std::set<std::string> told;
    auto press = [&] {
        waitUntil([&] { return lesson()->proceedButton->object().on(); });
        // The second tap comes 0.1 seconds after the first and must not skip a text, or the count
        // of different texts below would fall short.
        runSeconds(0.4);
        tapOn(lesson()->proceedButton->object());
        runSeconds(0.1);
        tapOn(lesson()->proceedButton->object());  // twice, as many do
        told.insert(lesson()->instructionText->text);
    };
    told.insert(lesson()->instructionText->text);
    press();
    runSeconds(1);
    // Presses of the button must not pass for the shot that the lesson waits for.
    EXPECT_FALSE(lesson()->alreadyShot);
    tapAt(pointOnScreen(findOne<SuperiorTrialPlayerEnemy>()->object().position()));
    EXPECT_TRUE(lesson()->alreadyShot);
    runSeconds(2.1);
    told.insert(lesson()->instructionText->text);
    for (int i = 0; i < 11; i++) press();
    // One text at the start, one after the first press, one after the shot and eleven from the
    // loop make 14, all of them different.
    EXPECT_EQ(told.size(), 14u);
    findOne<SuperiorTrialPlayerPlayer>()->TakeDamage(1000);  // nobody loses here
    // The last press leads on to the menu. The old level stands for another 0.2 seconds after
    // Load, so press() can still tap twice and read the text.
    press();
    runSeconds(1);
    EXPECT_TRUE(isShown("Menu"));
}

}  // namespace
}  // namespace shooting::superior_trial
