#include "games/kit/level_recipes.h"
#include "games/kit/list_text.h"
#include "games/physics_drawing/line_rescue/level_maker.h"
#include "games/physics_drawing/line_rescue/rescue_test.h"

namespace physics_drawing::line_rescue {
namespace {
using LineRescue = RescueTest;

std::string textOf(const Level& level) {
    constexpr const char* kinds[] = {"paper", "thorns", "rock",
                                     "bomb",  "crow",   "cloud"};  // water lies in pits
    auto point = [](Vec2 at) { return formatText("[{0}, {1}]", rounded(at.x, 2), rounded(at.y, 2)); };
    auto pit = [&](const Pit& it) {
        return formatText("{at: {0}, width: {1}{2}}", rounded(it.at, 2), rounded(it.width, 2),
                          it.wet ? ", wet: true" : "");
    };
    auto thing = [&](const Thing& it) {
        return std::string("{kind: ") + kinds[size_t(it.kind)] + ", at: " + point(it.at) +
               (it.size != Vec2(1) ? ", size: " + point(it.size) : "") +
               (it.turn != 0 ? ", turn: " + toText(it.turn) : "") +
               (it.push != Vec2(0) ? ", push: " + point(it.push) : "") + "}";
    };
    const Hero& hero = level.hero;
    std::string text = "- {question: \"" + level.question + "\", hero: {at: " + point(hero.at) +
                       (hero.goat ? ", goat: true" : "") + (hero.hangs ? ", hangs: true" : "") +
                       (hero.walk != Vec2(0) ? ", walk: " + point(hero.walk) : "") + "}";
    if (!level.pits.empty()) text += ", pits: " + listText(level.pits, pit);
    if (!level.things.empty()) text += ", things: " + listText(level.things, thing);
    if (level.zone)
        text += ", zone: {at: " + point(level.zone->at) + ", size: " + point(level.zone->size) +
                (level.zone->home ? ", home: true}" : "}");
    return text + ", solution: " + listText(level.solution, point) + "}\n";
}
}  // namespace

TEST_F(LineRescue, LevelsAreWonByTheirLinesAndSoonByNoPlainRing) {
    const auto levels = loadData<std::vector<Level>>("line_rescue/levels.data");
    ASSERT_EQ(int(levels->size()), levelCount);
    for (int number = 1; number <= levelCount; number += 3) {
        const Level& level = (*levels)[size_t(number - 1)];
        const LevelProof proof =
            proofOf(level, level.solution, {{"exact"}, {"slow", 0.8f, 10}, {"trembling", 0.15f, 25}});
        EXPECT_GT(proof.won(), 0.6f) << "level " << number << "\n" << proof;
        if (number > lastForRings) EXPECT_FALSE(wonByRing(level)) << "level " << number;
    }
}

TEST_F(LineRescue, AWinPaysGemsAndLeadsOn) {
    open("LineRescue", 3, true);
    tapButton("开始");
    EXPECT_TRUE(game().undecided());
    runSeconds(20);  // all waits for the line
    EXPECT_FALSE(game().startTimer);
    PlayingHand hand({}, [] { return game().undecided(); });
    hand.draw((*game().Levels)[0].solution);
    hand.wait(4.8f);
    EXPECT_EQ(game().timerText->text, "1");
    EXPECT_TRUE(game().undecided());
    hand.wait(1);
    EXPECT_TRUE(game().winTick->on());
    EXPECT_EQ(LocalPrefs::GetInt(currentLevelKey), 1);
    runSeconds(3);

    Ref<LineRescueUIWin> page = findOne<LineRescueUIWin>();
    waitUntil([&] { return page->bonusCoin == 15; });
    tapButton("收下");
    EXPECT_EQ(LocalPrefs::GetInt(gemsKey), page->bonusCoin);  // also if the course ends now
    const int earned = page->bonusCoin;
    tapOn(*page->nextBtn);
    runSeconds(5);
    EXPECT_EQ(LocalPrefs::GetInt(gemsKey), earned);
    EXPECT_EQ(textAt("Game/Play/Page/Level"), "第2关");
    EXPECT_EQ(textAt("Game/Play/Page/Score"), toText(earned));
    EXPECT_FALSE(isShown("Game/Start"));

    tapButton("BtnSetting");
    goOn("BtnHome");
    EXPECT_TRUE(isShown("Game/Start"));
    LocalPrefs::SetInt(currentLevelKey, levelCount);
    open("LineRescue", 3, true);
    EXPECT_EQ(game().levelIndex, 0);
    EXPECT_EQ(LocalPrefs::GetInt(currentLevelKey), 0);

    tapButton("开始");
    game().CheckResult();
    EXPECT_EQ(LocalPrefs::GetInt(gemsKey), earned + 10);  // at once: the course may end now
}

TEST_F(LineRescue, AfterALossTheSameLevelBeginsAnew) {
    openLevel(2);
    tapAt(pointOnScreen(Vec2(5, 1)));
    EXPECT_TRUE(findObject("Dot(Clone)"));
    tapButton("BtnContinue");
    EXPECT_FALSE(findObject("Dot(Clone)"));
    PlayingHand hand({}, [] { return game().undecided(); });
    hand.draw({{6, 1}, {7, 1}});
    runSeconds(2);
    tapButton("BtnContinue");  // too late
    EXPECT_TRUE(game().mLevel->mainPlayer->isDie);
    hand.wait(10);
    EXPECT_TRUE(game().failTick->on());
    runSeconds(2);
    EXPECT_EQ(game().levelIndex, 2);
    EXPECT_FALSE(game().mLevel->mainPlayer->isDie);
    EXPECT_TRUE(shell()->running());
    EXPECT_FALSE(game().startTimer);
}

TEST_F(LineRescue, AHintCostsAHundredGems) {
    for (int gems : {99, 100}) {
        LocalPrefs::SetInt(gemsKey, gems);
        openLevel(2);
        tapButton("BtnHint");
        tapButton("BtnHint");
        EXPECT_EQ(isShown("Hint"), gems == 100);
        EXPECT_EQ(LocalPrefs::GetInt(gemsKey), gems % 100);
    }
}

TEST_F(LineRescue, WhoeverComesLastDecidesAZone) {
    struct Fall {
        float hero, bomb;  // heights
        bool won;
    };
    // The hero is hurt as well, which doesn't count here.
    for (auto [hero, bomb, won] : {Fall{3, 0, true}, Fall{0, 3, false}}) {
        const Level level{.hero = {{-0.7f, hero}},
                          .things = {{Kind::bomb, {0.7f, bomb}}, {Kind::thorns, {-0.7f, -2.9f}, {1, 0.5f}}},
                          .zone = Zone{{0, -2}, {3, 2}}};
        EXPECT_EQ(proofOf(level, {{6, 4}, {7, 4}}, {{"exact"}}).won(), won ? 1 : 0);
        EXPECT_TRUE(game().mLevel->mainPlayer->isDie);
    }
}

TEST_F(LineRescue, TheBarPaysByThePlaceOfTheMark) {
    struct Place {
        float x, ratio;
    };
    for (auto [x, ratio] : {Place{-227, 1},
                            {-226, 1.5f},
                            {-126, 1.5f},
                            {-40, 2},
                            {0, 3},
                            {38.5f, 3},
                            {125.5f, 2},
                            {226.5f, 1.5f},
                            {227, 1}})
        EXPECT_EQ(LineRescueUIWin::ratioAt(x), ratio) << x;
}

TEST_F(LineRescue, DISABLED_WriteLevels) {
    Random chance(1);
    std::string file = "# Made by level_maker.cpp.\n";
    const Recipe* recipe = nullptr;
    for (int number = 1; number <= levelCount; number++) {
        recipe = &recipeAfter(recipe, number, chance);
        std::cout << number << " " << int(recipe->place) << " " << int(recipe->danger) << ": ";
        // Where the line has two things to do, a mere bridge isn't enough.
        const auto wonByBridge = [&](const Level& level) {
            if (recipe->place != Place::chase) return false;
            const Pit& pit = level.pits[0];
            const float side = level.zone->at.x < pit.at ? -1.0f : 1.0f;
            const Vec2 from = level.solution[0], to{pit.at + side * (pit.width / 2 + 0.8f), from.y};
            return proofOf(level, {from, to}, {{"exact"}}).won() > 0;
        };
        const auto isFair = [&](const Level& level) {
            return !wonByAnyLine(level) && !wonByBridge(level) &&
                   (number <= lastForRings || !wonByRing(level)) &&
                   proofOf(level, level.solution).won() >= 0.8f;
        };
        file += textOf(drawnLevel([&](int) { return drawLevel(number, *recipe, chance); }, isFair));
    }
    writeFile("games/physics_drawing/line_rescue/levels.data", file);
}

}  // namespace physics_drawing::line_rescue
