#include "games/puzzle/one_stroke/one_stroke.h"

#include "engine/base/text.h"
#include "engine/draw/camera.h"
#include "engine/world/content.h"
#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace puzzle::one_stroke {
namespace {

// A triangle that must begin at 5: its first edge is one-way, and its last is drawn twice.
const std::string triangle =
    R"( {"startingGridPosition":5,"endGridPositon":109,"solutionPosition":1,"direction":2}=)"
    R"({"startingGridPosition":109,"endGridPositon":101,"solutionPosition":2}=)"
    R"({"startingGridPosition":5,"endGridPositon":101,"pathTag":2,"solutions":"3_e,4_s"} )";

TEST(OneStrokeRules, GridNumbers) {
    for (auto [dot, place] :
         {std::pair{10, Vec2(-2.666667f, 3.7f)}, {11, {-2, 3.233333f}}, {59, {3.333333f, 1.366667f}}})
        EXPECT_LT(glm::distance(OneLine_GridManager::placeOf(dot), place), 1e-4f) << dot;
}

TEST(OneStrokeRules, OneWayAndRepeatedEdges) {
    Stroke stroke(ReadJson(triangle));
    EXPECT_EQ(solutionOf(stroke.figure()),
              (std::vector<Pass>{{0, 5, 109}, {1, 109, 101}, {2, 101, 5}, {2, 5, 101}}));
    EXPECT_EQ(stroke.offers(109), (std::vector<Pass>{{1, 109, 101}}));

    stroke.draw({2, 5, 101});
    EXPECT_TRUE(stroke.offers(5).empty());
    EXPECT_EQ(stroke.offers(101).size(), 2u);
    stroke.draw({2, 101, 5});
    EXPECT_EQ(stroke.offers(5), (std::vector<Pass>{{0, 5, 109}}));

    while (stroke.undo()) {
    }
    EXPECT_EQ(stroke.offers(109).size(), 1u);  // anywhere again
}

class OneStroke : public GameTest {
protected:
    ~OneStroke() override { OneLine_LevelData::worldSelected = OneLine_LevelData::levelSelected = 1; }

    void play(int world, int level) {
        OneLine_LevelData::worldSelected = world;
        OneLine_LevelData::levelSelected = level;
        open("OneLineGame");
        runSeconds(0.1);
    }
    Ref<OneLine_PathReader> board() { return findOne<OneLine_PathReader>(); }
    std::vector<Pass> solution() { return solutionOf(board()->stroke().figure()); }
    void solve() {
        std::vector<Vec2> way;
        for (const Pass& pass : solution()) way.push_back(placeOnScreen(board()->dot(pass.to)));
        dragOver(board()->dot(solution().front().from), way);
        runSeconds(1.5);
    }
    static std::string textOf(const std::string& path) {
        return findOne<Canvas>()->object().find(path)->get<Text>()->text;
    }
    static void cross(int world, int levels) {
        OneLine_PlayerData progress;
        for (int level = 1; level <= levels; level++) progress.SetLevelCrossed(world, level);
    }
};

TEST_F(OneStroke, EveryLevelIsWonByItsSolution) {
    play(1, 1);
    std::set<std::string> texts;
    for (const std::string& file : findOne<OneLine_UIControllerForGame>()->Levels)
        for (const std::string& text : loadData<LevelConfig>(file)->TextList) {
            texts.insert(text);
            Stroke stroke(ReadJson(text));
            for (const Pass& pass : solutionOf(stroke.figure())) {
                const std::vector<Pass> offered = stroke.offers(pass.from);
                ASSERT_EQ(std::count(offered.begin(), offered.end(), pass), 1) << text;
                stroke.draw(pass);
            }
            EXPECT_TRUE(stroke.complete()) << text;
        }
    EXPECT_EQ(texts.size(), 600u);
}

TEST_F(OneStroke, FromTheListToAWinAndOn) {
    open("OneLineSelection");
    EXPECT_EQ(textOf("Packages/Title"), "0/600");
    tapButton("初出茅庐");
    EXPECT_FALSE(findControl("5"));
    tapButton("4");
    ASSERT_EQ(sceneName(), "OneLineGame");
    solve();
    EXPECT_EQ(GameStatic::GameTrainScore, "1");
    EXPECT_EQ(LocalPrefs::GetInt("OneLineGameHistory"), 1);
    EXPECT_EQ(shell()->overBest->text, "历史最佳：1");

    tapButton("下一关");
    EXPECT_EQ(findOne<OneLine_UIControllerForGame>()->stageText->text, "第 5 关");
    EXPECT_TRUE(OneLine_PlayerData().isOpen(1, 7));
    EXPECT_FALSE(OneLine_PlayerData().isOpen(1, 8));
}

TEST_F(OneStroke, TheLastLevelLeadsBackToTheList) {
    play(12, 50);
    solve();
    tapButton("下一关");
    EXPECT_EQ(sceneName(), "OneLineSelection");
}

TEST_F(OneStroke, TapsDrawAndUndoTakesBack) {
    play(1, 2);
    const std::vector<Pass> steps = solution();
    tapOn(board()->dot(steps[0].from));
    tapOn(board()->dot(steps[0].to));
    tapOn(board()->dot(steps[2].to));  // no neighbour
    EXPECT_EQ(board()->stroke().length(), 1);
    tapOn(board()->dot(steps[1].to));
    tapButton("BtnUndo");
    EXPECT_EQ(board()->stroke().end(), steps[0].to);
    tapOn(board()->dot(steps[1].to));
    EXPECT_EQ(board()->stroke().length(), 2);

    tapButton("BtnReset");
    EXPECT_FALSE(board()->stroke().isStarted());
}

TEST_F(OneStroke, AHintIsPaidOnlyWhileItShowsSomething) {
    play(1, 1);
    tapButton("BtnHint");
    runSeconds(3.2);
    EXPECT_EQ(findAll<OneLine_TextM>().size(), 3u);
    tapButton("BtnHint");
    EXPECT_EQ(OneLine_PlayerData().NumberOfHints(), 11);
    EXPECT_EQ(findOne<OneLine_UIControllerForGame>()->hintText->text, "×11");

    for (OneLine_PlayerData progress; progress.NumberOfHints() > 0;) progress.useHint();
    play(1, 1);
    tapButton("BtnHint");
    EXPECT_TRUE(findAll<OneLine_TextM>().empty());
}

TEST_F(OneStroke, AHintLevelGivesOnceButAlwaysScores) {
    for (const char* score : {"1", "2"}) {
        play(2, 16);
        solve();
        EXPECT_EQ(OneLine_PlayerData().NumberOfHints(), 17);
        EXPECT_EQ(GameStatic::GameTrainScore, score);
    }
}

TEST_F(OneStroke, APackageLooksOpenOneLevelBeforeItOpens) {
    for (int crossed : {29, 30, 31}) {
        cross(1, crossed);
        open("OneLineSelection");
        const auto screen = findOne<OneLine_UIController>();
        Object& card = screen->packagesContent->child(1);
        EXPECT_EQ(card.get<Button>()->usable, crossed >= 30);
        runSeconds(0.4);  // or it would be a second tap
        tapOn(card);
        EXPECT_EQ(screen->levelScreen->object().on(), crossed == 31);
    }
}

TEST_F(OneStroke, OldFilesAreTakenOverAndDamagedOnesPutAside) {
    std::string crossed = R"("1":"0,1,2,5")", flags = R"("1":0)";
    for (int world = 2; world <= 10; world++) {
        crossed += formatText(",\"{0}\":\"0\"", world);
        flags += formatText(",\"{0}\":0", world);
    }
    const std::string old =
        "{\"levelcross\":{" + crossed + "},\"currentLevel\":{" + flags + "},\"totalhints\":3}";
    const std::string path = OneLine_PlayerData::path();
    writeFile(path, old);
    OneLine_PlayerData().UnLockedLevelForWorld(12);
    EXPECT_EQ(OneLine_PlayerData().NumberOfHints(), 12);
    EXPECT_EQ(OneLine_PlayerData().GetLargestLevel(1), 5);
    EXPECT_TRUE(OneLine_PlayerData().looksOpen(12));

    for (const std::string& damaged :
         {old.substr(0, 40), std::string("{}"), replaced(old, "\"9\":\"0\"", "\"9\":\"0,x\"")}) {
        writeFile(path, damaged);
        EXPECT_EQ(OneLine_PlayerData().GetTotalLevelCrossed(), 0);
        EXPECT_EQ(readText(path + ".damaged"), damaged);
    }
}

}  // namespace
}  // namespace puzzle::one_stroke
