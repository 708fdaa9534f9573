#include "games/sorting/car_parking/car_parking.h"
#include "engine/draw/camera.h"
#include "engine/world/content.h"
#include "games/kit/game_test.h"
#include "games/kit/test_play.h"
#include "games/kit/way.h"
#include "games/sorting/car_parking/effects.h"
#include "games/sorting/car_parking/level_maker.h"
#include "games/sorting/car_parking/screens.h"
#include "games/sorting/car_parking/sound_manager.h"

namespace sorting::car_parking {
namespace {
using Way = std::vector<Vec2>;
using State = CarParkingGameManager::GameState;

const std::string folder = "games/sorting/car_parking/";
const Way straight = {{-9, -1}, {9, -1}};  // wins the first level

class CarParking : public GameTest {
protected:
    void goHome() {
        open("CarParking");
        runSeconds(2.1);
    }
    void play(int level) {
        goHome();
        findOne<CarParkingHomeMenu>()->LoadLevel(level);
        runSeconds(0.05);
    }

    // `step` is the finger's way in a frame.
    void draw(const Way& way, float step = 0.25f) {
        traceInWorld(way, step);
        letGo(0.05);
    }

    State drive(double frame = 1.0 / 60) {
        tapButton("出发");
        for (int i = 0; i < 100 && game().State == State::Playing; i++) runSeconds(0.2, frame);
        runSeconds(1.2);
        return game().State;
    }

    CarParkingGameManager& game() { return *CarParkingGameManager::Instance; }
    CarParkingMenuManager& menu() { return *CarParkingMenuManager::Instance; }
    CarParkingController& car(int number = 0) { return *game().listOfCars.at(size_t(number)); }
    const std::vector<Way>& waysOf(int level) { return ways->at(size_t(level) - 1); }

    Data<std::vector<std::vector<Way>>> ways = loadData<std::vector<std::vector<Way>>>(folder + "ways.data");
};
}  // namespace

TEST_F(CarParking, DISABLED_WriteLevels) {
    std::string text = "# Written by level_maker.cpp: for each level, ways that win it.\n";
    for (int number = 1; number <= CarParkingGlobalValue::MaxLevelCount; number++) {
        const MadeLevel level = makeLevel(number);
        writeFile(formatText("{}Level/Level {}.template", folder, number), level.file);
        for (const Way& way : level.ways) {
            text += &way == level.ways.data() ? "- - [" : "  - [";
            for (Vec2 point : evenly(way, 0.9f))
                text += formatText("[{}, {}], ", rounded(point.x, 2), rounded(point.y, 2));
            text.replace(text.size() - 2, 2, "]\n");
        }
    }
    writeFile(folder + "ways.data", text);
}

TEST_F(CarParking, AllLevelsAreWonInARowWithASlowFingerAndAQuickOne) {
    for (float step : {0.08f, 0.45f}) {
        play(1);
        for (int level = 1; level <= 31; level++) {
            SCOPED_TRACE(formatText("level {}, step {}", level, step));
            ASSERT_EQ(menu().levelTxt->text, formatText("第{}关", level));
            for (const Way& way : waysOf(level)) {
                EXPECT_FALSE(menu().Startmenu->shown());
                draw(way, step);
            }
            EXPECT_EQ(drive(), State::Finish);
            for (auto& one : game().listOfCars) {
                ASSERT_TRUE(one->object().shown() && one->_carParkingParkingTarget);
                EXPECT_LT(glm::distance(one->object().position(),
                                        one->_carParkingParkingTarget->object().position()),
                          0.6f);
            }
            tapButton("下一关");
        }
        EXPECT_EQ(menu().levelTxt->text, "第31关");
        EXPECT_EQ(LocalPrefs::GetInt("LevelHighest"), 31);
    }
}

TEST_F(CarParking, ASlowMachineTakesTheBendsAsWell) {
    for (int level : {5, 12, 20, 31}) {
        play(level);
        for (const Way& way : waysOf(level)) draw(way);
        EXPECT_EQ(drive(1.0 / 15), State::Finish) << level;
    }
}

TEST_F(CarParking, AfterAHitchTheCarStillFindsItsSpot) {
    for (int level : {3, 24, 31})
        for (double hitch = 2.2; hitch < 3.2; hitch += 0.1) {
            play(level);
            for (const Way& way : waysOf(level)) draw(way);
            tapButton("出发");
            runSeconds(hitch);
            runFrame(0.3, false);
            for (int i = 0; i < 100 && game().State == State::Playing; i++) runSeconds(0.2);
            EXPECT_EQ(game().State, State::Finish) << level << " " << hitch;
        }
}

TEST_F(CarParking, TheLineMayEndAnywhereOnTheSpotAndNowhereElse) {
    for (auto [end, accepted] :
         {std::pair{-9.0f, false}, {7.2f, false}, {7.7f, true}, {9, true}, {10.5f, true}}) {
        SCOPED_TRACE(end);
        play(1);
        EXPECT_TRUE(isShown("Sheet/Hand"));
        draw({{-9, -1}, {-8.5f, -1}, {end, -1}});
        EXPECT_FALSE(isShown("Sheet/Hand"));
        EXPECT_EQ(car().isReadyToGo, accepted);
        EXPECT_EQ(car().lineRenderer->points.empty(), !accepted);
        if (accepted) EXPECT_EQ(drive(), State::Finish);
    }
}

TEST_F(CarParking, ATapOnTheSpotBesideTheFingerOnTheCarDrawsNothing) {
    play(1);
    feed(FingerDown{2, pointOnScreen(straight[0])});
    tapAt(pointOnScreen(straight[1]));
    EXPECT_FALSE(car().isReadyToGo);
    feed(FingerMoved{2, pointOnScreen(straight[1])});  // it still draws
    feed(FingerUp{2, pointOnScreen(straight[1])});
    EXPECT_TRUE(car().isReadyToGo);
}

TEST_F(CarParking, ColourAndAngleDecideAtTheEnd) {
    struct Case {
        ParkingColor color;
        float turn;
        State result;
    };
    for (Case one : {Case{ParkingColor::Red, 12, State::Finish}, Case{ParkingColor::Red, -13, State::Dead},
                     Case{ParkingColor::Blue, 0, State::Dead}}) {
        play(1);
        Ref<CarParkingParkingTarget> spot = findOne<CarParkingParkingTarget>();
        spot->parkingColor = one.color;
        spot->object().rotate({0, 0, one.turn});
        draw(straight);
        EXPECT_EQ(drive(), one.result);
        EXPECT_EQ(menu().Victory->object().shown(), one.result == State::Finish);
        EXPECT_EQ(menu().Fail->object().shown(), one.result == State::Dead);
    }
}

TEST_F(CarParking, QuickDrawingScoresAndTheBestOnlyGrows) {
    for (auto [wait, score, best] : {std::tuple{3.0f, "9", "0"}, {0, "10", "9"}, {61, "0", "10"}}) {
        play(1);
        runSeconds(wait);
        draw(straight, 0.6f);
        drive();
        EXPECT_EQ(menu().Victory->get<CarParingVOrFText>()->text->text, score);
        EXPECT_EQ(menu().Victory->get<CarParingVOrFText>()->historyText->text, best);
    }
    EXPECT_EQ(LocalPrefs::GetInt("1"), 10);
    EXPECT_EQ(LocalPrefs::GetInt("LevelHighest"), 2);

    LocalPrefs::SetInt("32", 5);
    menu().ResetGame();
    EXPECT_FALSE(LocalPrefs::HasKey("1") || LocalPrefs::HasKey("LevelHighest"));
    EXPECT_TRUE(LocalPrefs::HasKey("32"));
}

TEST_F(CarParking, TwoCarsThatMeetBothCrashAndTheMusicReturnsWithTheNextTry) {
    play(1);
    copy(Ref<Object>(car().object()), Vec3(0, -1, 0), turnAbout({0, 0, 1}, 90), car().object().parent());
    runSeconds(0.05);
    draw(straight);
    draw({{0, -1}, {-6, -1}, {-6, -5}, {9, -5}, {9, -1}});
    EXPECT_EQ(drive(), State::Dead);
    EXPECT_FALSE(car(0).object().on() || car(1).object().on());
    EXPECT_FALSE(LocalPrefs::HasKey("1"));
    EXPECT_TRUE(CarParkingSoundManager::Instance->musicAudio->mute);

    tapButton("再玩一次");
    EXPECT_EQ(findAll<CarParkingController>(true).size(), 1u);
    EXPECT_FALSE(CarParkingSoundManager::Instance->musicAudio->mute);
}

TEST_F(CarParking, ABumpWhileBrakingTakesNoWinAway) {
    play(1);
    draw(straight);
    copy(loadTemplate("car_parking/round"), Vec3(10.3f, -1, 0));
    EXPECT_EQ(drive(), State::Finish);
    EXPECT_FALSE(car().object().on());
    EXPECT_TRUE(menu().Victory->object().shown());
    EXPECT_FALSE(menu().Fail->object().shown());
}

TEST_F(CarParking, APauseHoldsACarInMidTurn) {
    play(3);
    draw(waysOf(3)[0]);
    tapButton("出发");
    tapButton("BtnSetting");
    car().object().rotate({0, 0, 20});
    const Mat4 pose = car().object().matrix();
    runSeconds(1);
    EXPECT_EQ(car().object().matrix(), pose);
    tapButton("继续");
    runSeconds(8);
    EXPECT_EQ(game().State, State::Finish);
}

TEST_F(CarParking, TwoLevelsAreOpenAtFirst) {
    goHome();
    tapButton("开始");
    Ref<Object> tiles = findOne<LevelGrid>()->tiles;
    tapOn(tiles->child(2));
    ASSERT_TRUE(tiles);
    tapOn(tiles->child(1));
    EXPECT_EQ(menu().levelTxt->text, "第2关");
    EXPECT_FALSE(findOne<CarParkingHomeMenu>());
}

TEST_F(CarParking, AMissingLevelLeadsHome) {
    play(32);
    EXPECT_TRUE(findOne<CarParkingHomeMenu>());
    EXPECT_FALSE(findOne<CarParkingMenuManager>());
}

}  // namespace sorting::car_parking
