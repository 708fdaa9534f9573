/*
 * Plays the game through its controls and checks scores, stars, driving, shooting, items, bases
 * and the lesson. Most tests open a stage or an empty field, set up one situation, let some
 * seconds run and then look at the state. The steps within a test build on each other, so their
 * order and their waiting times matter. The last test is disabled because it checks nothing: it
 * draws the stages, keeps the fair ones and writes the data files.
 */
#include "games/kit/level_recipes.h"
#include "games/kit/list_text.h"
#include "games/shooting/tank_battle/stage_maker.h"
#include "games/shooting/tank_battle/tank_test.h"

namespace shooting::tank_battle {
namespace {
class TankBattle : public TankTest {
protected:
    // A child who does nothing keeps its star for a while, and hands that are late or tremble win nearly
    // always.
    bool isFair(const DrawnStage& drawn, int mayLose) {
        // Each game opens the stage anew, so nothing is left over from the hand before.
        auto wins = [&](const HandKind& hand) {
            openStage(drawn.stage, drawn.layout());
            return play(hand, 170).won;
        };
        openStage(drawn.stage, drawn.layout());
        runSeconds(15);
        // The idle check comes first, as it is one short run and spares a stage that fails it the
        // nine games below.
        if (!game().running()) return false;
        for (int i = 0; i < 4; i++)
            for (const HandKind& hand : {HandKind{"late", 0.3f}, {"trembling", 0.15f, 25}})
                if (!wins(hand) && mayLose-- == 0) return false;
        // The exact hand gets no such allowance and must win its one game.
        return wins({"exact"});
    }
};

// Writes one entry of stages.data by hand. The keys must match the field names of the records that
// read it, and tutorial is left out when false, which is its default.
std::string textOf(const Stage& stage) {
    auto point = [](Vec2 at) { return formatText("[{0}, {1}]", at.x, at.y); };
    auto base = [&](const BaseSettings& it) {
        return formatText(
            "{at: {0}, spawnPoints: {1}, weights: {2}, NumberEnemyEachTurn: {3}, MaxEnemy: {4}, "
            "percentageToShieldEnemy: {5}}",
            point(it.at), listText(it.spawnPoints, point),
            listText(it.weights, [](float weight) { return toText(weight); }), it.NumberEnemyEachTurn,
            it.MaxEnemy, it.percentageToShieldEnemy);
    };
    return std::string("- {") + (stage.tutorial ? "tutorial: true, " : "") +
           "ground: " + toText(stage.ground) + ", bases: " + listText(stage.bases, base) + "}\n";
}
}  // namespace

TEST_F(TankBattle, AWonStageLeadsToTheNextOne) {
    openStage(1);
    const Result result = play();
    EXPECT_TRUE(result.won);
    const int score = game().persistentData->CurrentScore();
    EXPECT_GE(score, 30);
    EXPECT_EQ(GameStatic::GameTrainScore, toText(score));
    EXPECT_EQ(LocalPrefs::GetInt("BlockTankBattleHistory"), score);
    // A quick win gives the first stage 3 stars, and the 0 behind it shows that the second is open
    // but not yet won.
    EXPECT_EQ(storedStars(), std::vector({3, 0}));
    runSeconds(1.5);
    EXPECT_EQ(game().overStars->won, 3);
    EXPECT_EQ(textAt("Over/Best"), "历史最佳：" + toText(score));

    tapButton("下一关");
    runSeconds(2);
    EXPECT_EQ(textAt("Play/Page/Stage"), "第2关");
    EXPECT_EQ(LocalPrefs::GetInt("BlockTankBattleLevel"), 2);
    // The next stage goes on with the score, while playing the same one again would begin at 0.
    EXPECT_EQ(game().persistentData->CurrentScore(), score);
    // The second stage is lost on purpose, to see that a loss shows neither stars nor the button
    // for the next stage.
    home().DestroyBase();
    runSeconds(1.5);
    EXPECT_FALSE(isShown("Over/Stars"));
    EXPECT_FALSE(game().BtnOverNext->on());
    EXPECT_EQ(home().Current_base_health(), 3);

    // The next day.
    open("BlockTankBattle", 3, true);
    // The tiles come from the stored stars, so the lost second stage is still open.
    EXPECT_EQ(openTiles(), 2);
    tapButton("2");
    runSeconds(0.5);
    EXPECT_EQ(game().CurrentLevel, 2);
}

TEST_F(TankBattle, TheMapsMarkerStaysOnTheStagePointedAtLast) {
    // The comparison is stored as a number: stages 1 to 13 get one star, and 14 gets 0, which
    // leaves it open and unwon.
    for (int stage = 1; stage <= 14; stage++) LocalPrefs::SetInt(starsKey(stage), stage < 14);
    open("BlockTankBattle", 3, true);
    tapButton("BtnBefore");
    auto marked = [] {
        std::string stages;
        for (auto& tile : findAll<LevelTile>())
            if (tile->object().find("Pointed")->on()) stages += tile->number->text;
        // The numbers of all marked tiles are joined, so a second marker would show as a text like
        // 16 and fail the test.
        return stages;
    };
    EXPECT_EQ(marked(), "1");
    input.feed(MouseMoved{middleOnScreen(findControl("6")->object())});
    runSeconds(0.1);
    // The pointer leaves the tile for a corner of the screen, and the marker has to stay behind.
    input.feed(MouseMoved{{10, 10}});
    runSeconds(0.1);
    EXPECT_EQ(marked(), "6");
    // Down moves by a row of four, from 7 to 11. The second press would lead to 15, which isn't
    // open, so the marker stays; from 10 it can reach 14.
    for (auto [key, stage] : {std::pair(Key::right, "7"),
                              {Key::down, "11"},
                              {Key::down, "11"},
                              {Key::left, "10"},
                              {Key::down, "14"}}) {
        tapKey(key);
        runSeconds(0.1);
        EXPECT_EQ(marked(), stage);
    }
    tapPad(PadButton::south);
    runSeconds(0.5);
    EXPECT_EQ(game().CurrentLevel, 14);
}

// Chance steers the others, so that some are lost.
TEST_F(TankBattle, LateAndTremblingHandsWinMostStages) {
    int won = 0;
    for (int stage : {7, 21, 40, 59, 80})
        for (const HandKind& hand : {HandKind{"late", 0.3f}, {"trembling", 0.15f, 25}}) {
            openStage(stage);
            won += play(hand).won;
        }
    // Five stages with two hands make ten games, of which half must be won. A stricter bound would
    // fail now and then by chance.
    EXPECT_GE(won, 5);
}

TEST_F(TankBattle, WhoDoesNothingKeepsTheStarForAWhileAndWinsNone) {
    for (int stage : {1, 14, 27, 40, 60, 80}) {
        openStage(stage);
        runSeconds(15);
        EXPECT_TRUE(game().running()) << stage;
        // A score of 0 shows that an idle tank gets no points from what the others do.
        EXPECT_EQ(game().persistentData->CurrentScore(), 0);
    }
}

TEST_F(TankBattle, StarsFollowTheTimeAndNeverGoDown) {
    openStage(3);
    BTB_PersistentData& kept = *game().persistentData;
    auto win = [&](double time, int stage = 2) {
        // The clock is set by hand and saved in the same frame, so the time that is judged is
        // exactly this one.
        kept.timeUI->currentTimer = time;
        kept.SaveStageStatus(stage, false);
        return LocalPrefs::GetInt(starsKey(stage));
    };
    // The times go from slow to fast, because a stored result never falls and a better one first
    // would hide the others.
    EXPECT_EQ(win(180), 1);
    EXPECT_EQ(win(120), 2);
    EXPECT_EQ(win(119), 3);
    EXPECT_EQ(win(500), 3);
    // CurrentStar is the latest result, one star for 500 seconds, though the stored best is still
    // 3.
    EXPECT_EQ(kept.CurrentStar, 1);
    kept.SaveStageStatus(2, true);
    // The key is spelled out here instead of built by starsKey, so a changed key, which would lose
    // the players' stars, fails the test.
    EXPECT_EQ(LocalPrefs::GetInt("BlockTankBattleStars2"), 3);
    // The last stage itself can still be saved; only the one after it is beyond the limit.
    EXPECT_EQ(win(100, kept.LimitStage), 3);
    kept.SaveStageStatus(kept.LimitStage + 1, true);
    EXPECT_FALSE(LocalPrefs::HasKey(starsKey(kept.LimitStage + 1)));
}

TEST_F(TankBattle, LayoutsAreReadLineByLine) {
    // The text mixes both kinds of line end, an empty line, spaces around an object, and fields
    // that are missing or in another order.
    const auto blocks =
        readLayout("{\"typeBlock\":5,\"postionX\":1.5}\r\n\n {\"postionY\":-2,\"typeBlock\":4} \n");
    // ASSERT ends the test here on a wrong count, before the lines below reach for blocks that
    // don't exist.
    ASSERT_EQ(blocks.size(), 2u);
    EXPECT_EQ(blocks[0].typeBlock, 5);
    EXPECT_EQ(blocks[0].postionX, 1.5f);
    EXPECT_EQ(blocks[1].postionY, -2);
    // A line that can't be read must throw, not be dropped, or a stage would silently lack a
    // block.
    EXPECT_ANY_THROW(readLayout("{\"typeBlock\":5}\noops"));
}

TEST_F(TankBattle, TheTankStopsAtWallsAndGlidesRoundCorners) {
    openEmpty();
    Thumb thumb;
    // Puts the tank at a place, pushes for some time and returns where it ended. The thumb stays
    // down between calls, so each push replaces the one before.
    auto drive = [&](Vec2 from, Vec2 push, float time) {
        tank().object().setPosition(from);
        thumb.push(push);
        runSeconds(time);
        return flat(tank().object().position());
    };
    const float wall = fieldSide * laneWidth / 2, half = 0.385f;
    // The tank's centre ends half its width and a small gap of 0.03 before the wall.
    EXPECT_NEAR(drive({0, 0}, {1, 0}, 3).x, wall - half - 0.03f, 0.005f);

    battle().Spawn(findObject("Stock")->get<BTB_MapDataController>()->objectTemplatesMap[1]->object(),
                   {0, 0});
    // At this distance between the centres the tank and the block would just touch. An overlap of
    // 0.2 is still glided round, and one of 0.4 stops the tank.
    const float edge = laneWidth / 2 + half;
    EXPECT_GT(drive({-2, edge - 0.2f}, {1, 0}, 2).x, 1) << "only its lowest corner touched";
    EXPECT_NEAR(drive({-2, edge - 0.4f}, {1, 0}, 2).x, -edge - 0.03f, 0.005f);

    // One axis at a time, and only for a real push.
    const Vec2 steep = drive({-3, -1}, {0.5f, 0.6f}, 0.5f);
    // The push is a little stronger upwards, so only y may change and x has to stay exactly as it
    // was.
    EXPECT_EQ(steep.x, -3);
    EXPECT_NEAR(steep.y, 0, 0.1f);
    thumb.lift();
    input.feed(KeyPressed{Key::right});
    // A push of 0.01 is too small to count, and the key held with it turns the tank without moving
    // it.
    EXPECT_EQ(drive({-3, -1}, {0.01f, 0}, 0.5f), Vec2(-3, -1));
    EXPECT_NEAR(tank().get<BTB_ControllerInput>()->facing().x, 1, 0.01f) << "keys alone turn it";

    // The car with the present turns away from it; the others push on.
    for (const Ref<Object>& kind : {rival().listEnemys.back(), rival().listEnemys[1]}) {
        tank().object().setPosition({0, -1});
        Ref<Object> other = battle().Spawn(kind, {-1.2f, -1});
        BTB_TankAIController& driver = *other->get<BTB_TankAIController>();
        driver.ContinueMove();
        runSeconds(1);
        const bool turned = driver.currentDirectMove != BTB_TankAIController::TypeMove::Right;
        EXPECT_EQ(turned, kind == rival().listEnemys.back());
        Battle::Despawn(*other);
    }
}

TEST_F(TankBattle, DropsTakeArmourThenHealthAndFlyOverTheirOwnSide) {
    openEmpty();
    Ref<Object> rover = battle().Spawn(rival().listEnemys[1], {0, 1.5f});
    // The rival has to stand still, or it would leave the line of fire between the shots.
    rover->get<BTB_TankAIController>()->StopMove();
    BTB_TankEnemy& enemy = *rover->get<BTB_TankEnemy>();
    enemy.ActiveShield(2);
    auto shoot = [&](Vec2 from) {
        tank().object().setPosition(from);
        tapOn(*findObject("Play/Page/Attack"));
        runSeconds(1);
    };
    // A shield of 2 takes two hits while the health stays at 1, and the third shot then finishes
    // the tank and brings 10 points.
    for (int armor : {1, 0}) {
        shoot({0, 0});
        EXPECT_EQ(enemy.CurrentArmor(), armor);
        EXPECT_EQ(enemy.CurrentHealth(), 1);
    }
    shoot({0, 0});
    EXPECT_FALSE(rover->on());
    EXPECT_EQ(game().persistentData->CurrentScore(), 10);

    // Between two boxes a drop breaks both.
    const Ref<Object> brick =
        findObject("Stock")->get<BTB_MapDataController>()->objectTemplatesMap[0]->object();
    Ref<Object> left = battle().Spawn(brick, {1.75f, 0}), right = battle().Spawn(brick, {2.625f, 0});
    // The place is halfway between the two boxes, so the one drop meets both of them.
    shoot({2.1875f, -1.5f});
    EXPECT_FALSE(left->on() || right->on());

    // The others' walls hold until their key is taken; the child's own star is safe from it.
    shoot({0, 1});
    EXPECT_TRUE(rival().brickWalls->child(9).on());
    // The tank turns round to face its own star, since the shot goes where it looks.
    tank().get<BTB_ControllerInput>()->MoveDown();
    shoot({0, -1});
    EXPECT_TRUE(game().running());
    EXPECT_TRUE(home().brickWalls->child(9).on());
}

TEST_F(TankBattle, ItsLevelsGoUpByItemsAndDownByHits) {
    openEmpty();
    BTB_TankCannonController& cannon = *tank().get<BTB_TankCannonController>();
    BTB_ItemsManager& items = *BTB_ItemsManager::now;
    items.ActiveSkill(TypeItems::Shield);
    // The tank starts at level 1 and 3 is the highest, so the third item changes nothing. Health
    // follows the level each time.
    for (int level : {2, 3, 3}) {
        items.ActiveSkill(TypeItems::LevelUp);
        EXPECT_EQ(tank().CurrentLevel(), level);
        EXPECT_EQ(tank().CurrentHealth(), level);
    }
    EXPECT_NEAR(cannon.fireRate, 0.3f, 0.001f);
    EXPECT_EQ(tank().get<BTB_ControllerInput>()->Speed(), 2);
    runSeconds(5);
    EXPECT_EQ(tank().object().tag, "Marked") << "the shorter shield of a new level doesn't end the long one";
    runSeconds(6);
    EXPECT_EQ(tank().object().tag, "Player");

    tank().setCurrentHealth(0);
    // Losing all health costs one level and not the tank, and the health is filled up again to the
    // new level.
    EXPECT_EQ(tank().CurrentLevel(), 2);
    EXPECT_EQ(tank().CurrentHealth(), 2);
    EXPECT_NEAR(tank().get<BTB_ControllerInput>()->Speed(), 2.6f, 0.001f);
    tank().setCurrentHealth(0);
    // The first of these two calls takes level 2 to 1. The second takes the tank itself and one of
    // the base's three lives, and the tank is back a moment later.
    tank().setCurrentHealth(0);
    EXPECT_FALSE(tank().object().on());
    EXPECT_EQ(home().Current_base_health(), 2);
    runSeconds(1.2);
    EXPECT_TRUE(tank().object().on());
}

TEST_F(TankBattle, BasesSendTanksAndTheOneWithTheKeyOpensThem) {
    openEmpty({.spawnPoints = {{-3.5f, 3.5f}, {3.5f, 3.5f}},
               .weights = {1},
               .NumberEnemyEachTurn = 3,
               .MaxEnemy = 2});
    BTB_BaseEnemy& base = rival();
    // Opening the field has already used up some time, so the wait is counted from the stage's
    // start.
    runSeconds(4.4 - sinceStart);
    EXPECT_EQ(base.enemySpawneds.size(), 2u);
    runSeconds(0.3);
    EXPECT_EQ(base.enemySpawneds.size(), 3u);
    // The second tank that is sent carries the sign, and it brings 20 points where the plain one
    // above brought 10.
    BTB_TankEnemy& special = *base.enemySpawneds[1]->get<BTB_TankEnemy>();
    EXPECT_TRUE(special.specialSign->shown());
    special.setCurrentHealth(0);
    EXPECT_EQ(game().persistentData->CurrentScore(), 20);
    runSeconds(1.7);
    // The walls need a moment after the special tank's end before they turn into the kind that can
    // be shot away.
    EXPECT_EQ(base.brickWalls->child(0).get<BTB_Block>()->typeBlock, BTB_TypeBlock::BrickWallBase);

    BTB_ItemsManager& items = *BTB_ItemsManager::now;
    items.ActiveSkill(TypeItems::Freezing);
    // The freeze has to hold for 7.5 seconds and be over after 8.5.
    runSeconds(7.5);
    for (const Ref<Object>& frozen : base.enemySpawneds)
        EXPECT_TRUE(frozen->get<BTB_TankAIController>()->stopped());
    runSeconds(1);
    EXPECT_FALSE(base.enemySpawneds[0]->get<BTB_TankAIController>()->stopped());

    items.ActiveSkill(TypeItems::Nucle);
    runSeconds(0.3);
    EXPECT_LT(timeScale(), 1);
    // The star falls while the nuke still slows time. The end of the stage has to set the speed
    // back, or the page after it would run slowly too.
    base.star->CallDestroyBase();  // the stage ends in slow motion
    EXPECT_EQ(timeScale(), 1);
    EXPECT_FALSE(game().running());
    EXPECT_EQ(battle().gameState, BTB_GAME_STATE::GameEnd);
    const int score = game().persistentData->CurrentScore();
    // These seconds let anything still under way run out, and none of it may add points once the
    // stage is over.
    runSeconds(3);
    EXPECT_EQ(game().persistentData->CurrentScore(), score);
}

TEST_F(TankBattle, LivesAndWallsOfTheOwnBase) {
    openEmpty();
    BTB_ItemsManager& items = *BTB_ItemsManager::now;
    // The base starts with 3 lives, and a third item can't raise it above 5.
    for (int lives : {4, 5, 5}) {
        items.ActiveSkill(TypeItems::Hearth);
        EXPECT_EQ(home().Current_base_health(), lives);
    }
    auto firstWall = [&] { return home().brickWalls->child(0).get<BTB_Block>()->typeBlock; };
    // The walls are blown away first, so that the repair has to bring them back as well as harden
    // them.
    home().ExplosionBase();
    items.ActiveSkill(TypeItems::Repair);
    // The second repair comes 10 seconds after the first. Another 10 seconds later the walls must
    // still be hard, and 17 seconds after the second they are plain again.
    runSeconds(10);
    items.ActiveSkill(TypeItems::Repair);
    runSeconds(10);
    EXPECT_TRUE(home().brickWalls->child(0).shown());
    EXPECT_EQ(firstWall(), BTB_TypeBlock::BrickStableWallBase) << "the later end counts";
    runSeconds(7);
    EXPECT_EQ(firstWall(), BTB_TypeBlock::BrickWallBase);

    // Base and tank are lost in the same moment. The stage ends once, and the tank's loss takes no
    // further life from the base.
    home().setCurrent_base_health(0);
    tank().setCurrentHealth(0);
    EXPECT_EQ(battle().gameState, BTB_GAME_STATE::GameOver);
    EXPECT_EQ(home().Current_base_health(), 3);
}

TEST_F(TankBattle, TheLessonHoldsTimeAndEndsWithItsStage) {
    openStage(1);
    runSeconds(4);
    EXPECT_EQ(timeScale(), 0);
    EXPECT_TRUE(isShown("Play/Board/Lesson"));
    EXPECT_LT(mainCamera()->size, 2);
    // The stage is lost in the middle of the lesson, while time stands still. Time, camera and
    // lesson all have to come back from that.
    home().DestroyBase();
    EXPECT_EQ(timeScale(), 1);
    runSeconds(0.1);
    EXPECT_EQ(mainCamera()->size, 4);
    EXPECT_FALSE(isShown("Play/Board/Lesson"));
    // A step of the lesson that was still waiting could stop time again later, so the test runs on
    // well past it.
    runSeconds(20);
    EXPECT_EQ(timeScale(), 1);

    tapButton("再玩一次");
    runSeconds(4);
    EXPECT_TRUE(game().running());
    EXPECT_TRUE(tank().object().on());
    EXPECT_FALSE(isShown("Play/Board/Lesson")) << "it is known by now";
}

TEST_F(TankBattle, DISABLED_WriteStages) {
    // The fixed seed makes each run draw from the same row of numbers.
    Random chance(1);
    std::string stages = "# Made by stage_maker.cpp.\n",
                layouts = "# Made by stage_maker.cpp, a line for each block.\n";
    const Recipe* recipe = nullptr;
    std::optional<DrawnStage> drawn;
    for (int number = 1; number <= stageCount; number++) {
        recipe = &recipeAfter(recipe, number, chance);
        std::cout << number << ": ";
        // The number of draws is passed on as milder, so each further try has easier rivals and
        // the search doesn't stay with a stage that is too hard. While it runs, drawn still holds
        // the stage before, which the new one is compared with.
        drawn = drawnLevel(
            [&](int draws) { return drawStage(number, *recipe, drawn ? &*drawn : nullptr, chance, draws); },
            [&](const DrawnStage& stage) { return isFair(stage, number <= 20 ? 1 : 2); });
        stages += textOf(drawn->stage);
        // Each layout is a text block in the list, so its lines must be indented below this mark.
        layouts += "- |\n";
        for (const BlockRecord& block : drawn->blocks) layouts += "  " + toJson(block) + "\n";
        // Both files are written anew after each stage, so a run that is broken off leaves all the
        // stages found until then.
        writeFile("games/shooting/tank_battle/stages.data", stages);
        writeFile("games/shooting/tank_battle/layouts.data", layouts);
    }
}

}  // namespace shooting::tank_battle
