#include "games/runners/flying_witch/flying_witch.h"

#include "engine/physics/collider.h"
#include "games/kit/game_test.h"
#include "games/kit/glasses.h"
#include "games/kit/played_with.h"
#include "games/kit/test_play.h"

namespace runners::flying_witch {
namespace {

class FlyingWitchTest : public GameTest {
protected:
    Ref<FlyingWitchGameManager> game() { return findOne<FlyingWitchGameManager>(); }
    Ref<FlyingWitchPlayerControl> figure() { return game()->Player; }
    float height() { return figure()->object().position().y; }
    int stars() { return figure()->moneyAmout; }
    std::vector<Ref<Object>> obstacles() {
        std::vector<Ref<Object>> found;
        for (auto& one : findAll<FlyingWitchMovement>())
            if (one->object().tag == "Finish") found.push_back(one->object());
        return found;
    }

    void open(const std::string& scene) {
        GameTest::open(scene);
        runSeconds(0.4);  // no tap is left from the last one
    }
    void tap() {
        if (withPad()) tapPad(PadButton::south);
        else tapAt({900, 300});
    }

    // The middle of the gap that it flies through or towards, already a bit nearer to the one after it.
    float goal() {
        std::vector<std::pair<float, float>> gaps;
        for (auto& obstacle : obstacles()) {
            const float ahead = obstacle->position().x - figure()->object().position().x;
            if (ahead < -2.2f) continue;
            float& middle = middles[&*obstacle];
            if (Ref<Object> star = obstacle->find("Star")) middle = star->position().y;
            gaps.emplace_back(ahead, middle);
        }
        std::ranges::sort(gaps);
        if (gaps.empty()) return 0;
        const auto [ahead, middle] = gaps[0];
        if (ahead > 0.5f || gaps.size() < 2) return middle;
        return std::clamp(gaps[1].second, middle - 0.7f, middle + 0.7f);
    }
    // As a child can: four taps a second at most, each up to `late` seconds after it was due.
    void play(int wanted, float late) {
        tap();
        while (game()->running() && stars() < wanted) {
            if (height() > goal() - 1.1f) {
                runSeconds(1.0 / 60);
                continue;
            }
            runSeconds(randomFloat(0, late));
            tap();
            runSeconds(0.2);
        }
    }
    void crash() {
        waitUntil([&] { return !game()->running(); });
    }

private:
    std::map<const Object*, float> middles;  // known until their star is taken
};

TEST_F(FlyingWitchTest, WhoFliesWellGetsManyStarsInEverySetAndBestIsKeptAtTheStarThatBeatsIt) {
    for (const std::string scene : {"FlyingWitch", "MagicCarpet", "TravelingUniverse"})
        for (int best : {0, 300}) {
            LocalPrefs::SetInt(scene + "BestScore", best);
            int reached = 0;
            for (int seed = 0; seed < 5; seed++) {  // the best of a few games, as children count
                seedRandom(seed);
                open(scene + "Game");
                play(30, 0.15f);
                reached = std::max(reached, stars());
                EXPECT_EQ(LocalPrefs::GetInt(scene + "BestScore"), std::max(reached, best));
                if (reached == 30) break;
            }
            ASSERT_EQ(reached, 30) << scene << " " << best;
            if (behindGlasses()) {
                // The figure is the only thing for one eye, so a twin for the other one joins it.
                Ref<Object> twin = makeObject("Twin");
                twin->add<Sprite>().picture = figure()->looks->picture;
                twin->setPosition(figure()->object().position() + Vec3(5, 0, 0));
                giveToEye(*twin, eyeColor(figure()->object().get<OneEye>()->color == Color::red ? 1 : 0));
                EXPECT_TRUE(eyesApart());
                destroy(twin);
            }

            crash();
            const int last = stars();
            runSeconds(0.8);
            EXPECT_FALSE(shell()->overPage->on());
            runSeconds(0.4);
            EXPECT_TRUE(shell()->overPage->on());
            EXPECT_EQ(shell()->overScore->text, std::to_string(last));
            EXPECT_EQ(shell()->overBest->text, "历史最佳：" + std::to_string(std::max(last, best)));
            EXPECT_EQ(GameStatic::GameTrainScore, "0");
            runSeconds(5);
            EXPECT_EQ(stars(), last);
            tapButton("再玩一次");
            runSeconds(0.3);
            EXPECT_TRUE(game()->running());
            EXPECT_EQ(stars(), 0);
        }
}

TEST_F(FlyingWitchTest, ItSetsOutByItselfAndOnlyObstaclesHarmIt) {
    for (bool up : {true, false}) {
        open("TravelingUniverseGame");
        EXPECT_GT(height(), 1);
        for (int i = 0; i < 40; i++) up ? tap() : runSeconds(0.1), runSeconds(0.05);
        EXPECT_TRUE(game()->running() && std::abs(height()) > 4 && std::abs(height()) < 7);
        waitUntil([&] { return !game()->running(); });
        EXPECT_FALSE(obstacles().empty());
    }
}

TEST_F(FlyingWitchTest, SettingsHoldTheFigureAndTheNextObstacleComesASecondAndAHalfAfterThem) {
    open("MagicCarpetGame");
    play(2, 0);
    const size_t before = obstacles().size();
    shell()->openSettings();
    runSeconds(0.1);
    const float held = height();
    runSeconds(4);
    tap();
    EXPECT_EQ(height(), held);
    EXPECT_EQ(obstacles().size(), before);

    tapButton("继续");
    std::vector<Ref<Object>> known = obstacles();
    double since = sceneTime();
    figure()->get<Collider>()->setOn(false);  // nobody steers it
    waitUntil([&] { return obstacles().back() != known.back(); });
    EXPECT_NEAR(sceneTime() - since, 1.5, 0.2);
}

TEST_F(FlyingWitchTest, HeadsetPlaysByGamepadSharesOneBestAndBeginsAgainByItself) {
    GameStatic::InputModel = InputModel::Gamepad;
    input.feed(PadPlugged{true});
    int best = 0;
    for (const std::string scene : {"FlyingWitch", "MagicCarpet", "TravelingUniverse"}) {
        GameTest::open(scene + "GameVR", 3, true);
        play(4 + best, 0);
        EXPECT_EQ(stars(), 4 + best) << scene;
        crash();
        best = stars();
        EXPECT_EQ(LocalPrefs::GetInt("FlyingWitchBestScoreVR"), best);
        EXPECT_FALSE(LocalPrefs::HasKey(scene + "BestScore"));
        runSeconds(2.8);
        EXPECT_TRUE(shell()->overPage->on());
        runSeconds(0.4);
        EXPECT_TRUE(game()->running());
    }
}

TEST_F(FlyingWitchTest, TheMenuLeadsToItsGameAndBackAndBothShareTheSoundSwitch) {
    for (const std::string theme : {"FlyingWitch", "MagicCarpet", "TravelingUniverse"}) {
        LocalPrefs::SetInt(theme + "Music", 0);
        GameTest::open(theme + "Menu", 3, true);
        EXPECT_EQ(appVolume(), 0);
        tapButton("开始");
        runSeconds(0.5);
        EXPECT_EQ(sceneName(), theme + "Game");
        tapButton("BtnSetting");
        EXPECT_FALSE(shell()->sound->checked);
        tapOn(shell()->sound->object());
        EXPECT_EQ(appVolume(), 1);
        EXPECT_EQ(LocalPrefs::GetInt(theme + "Music"), 1);
        tapButton("BtnHome");
        runSeconds(0.5);
        EXPECT_EQ(sceneName(), theme + "Menu");
    }
}

}  // namespace
}  // namespace runners::flying_witch
