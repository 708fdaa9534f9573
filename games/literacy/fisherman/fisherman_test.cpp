#include "games/literacy/fisherman/fisherman.h"

#include <set>

#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace literacy::fisherman {
namespace {

class FishermanTest : public GameTest {
protected:
    void SetUp() override {
        open("Fisherman");
        tapButton("开始");
    }
    Ref<FishermanGameManager> game() { return findOne<FishermanGameManager>(); }
    FishermanDrag& fish(bool right) { return *game()->DragFishs[(game()->CurrentAnswer + !right) % 4]; }
    void drop(bool right) {
        dragOver(fish(right).object(), {Vec2(960, 540), placeOnScreen(*game()->Nets[0])});
    }
    void answer(bool right) {
        drop(right);
        runSeconds(1.6);
    }
};

TEST_F(FishermanTest, AMistakeCostsPointsAndEndsTheGameAtNone) {
    const Vec3 home = fish(true).object().position();
    dragOver(fish(true).object(), {Vec2(960, 540), Vec2(200, 900)});
    EXPECT_TRUE(game()->asking() && same(fish(true).object().position(), home));

    drop(true);
    const float left = game()->clock.left;
    drop(false);  // the net is taken
    EXPECT_TRUE(game()->Nets[1]->on() && fish(false).object().on());
    tapButton("BtnSetting");
    tapButton("继续");
    EXPECT_EQ(game()->clock.left, left);
    runSeconds(1.5);
    EXPECT_EQ(game()->score(), 3);

    answer(false);
    EXPECT_TRUE(game()->asking() && game()->score() == 0);
    answer(false);
    EXPECT_TRUE(shell()->overPage->shown());
    tapButton("再玩一次");
    EXPECT_TRUE(game()->asking());
}

TEST_F(FishermanTest, EachWordIsHeardOnceAndOneFishCarriesIt) {
    std::set<std::string> asked;
    for (int i = 0; i < 40; i++) {
        std::set<std::string> readings;
        for (auto& one : game()->DragFishs) {
            readings.insert(one->word.pinyin);
            EXPECT_TRUE(one->object().shown() && findPicture(one->word.picture));
        }
        EXPECT_EQ(readings.size(), 4u);
        EXPECT_EQ(game()->AudioSource->clip.name(), findWord(fish(true).wordText->text)->voice);
        EXPECT_TRUE(asked.insert(fish(true).wordText->text).second);
        answer(true);
    }
    runSeconds(4);
    EXPECT_FALSE(game()->AudioSource->playing());
    tapButton("Listen");
    EXPECT_TRUE(game()->AudioSource->playing());

    runSeconds(game()->clock.left + 0.1);
    EXPECT_EQ(shell()->overScore->text + " " + shell()->overBest->text, "120 历史最佳：120");
    EXPECT_EQ(LocalPrefs::GetInt("FishermanHistory"), 120);
    EXPECT_EQ(GameStatic::GameTrainScore, "0");
}

}  // namespace
}  // namespace literacy::fisherman
