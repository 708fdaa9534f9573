#include "games/theme/fusion_find/fusion_find.h"

#include <set>

#include "games/theme/framework/theme_game_test.h"

namespace theme::fusion_find {

class FusionFindTest : public ThemeGameTest {
protected:
    Ref<FusionFindGame> game() { return findOne<FusionFindGame>(); }
    void play(const std::string& scene, int level, int layout = 0) {
        LocalPrefs::SetInt(scene + "Level", layout);
        open(scene, level);
        runSeconds(0.3);
    }
    // By what is seen.
    void tap(bool wanted) {
        for (auto& piece : game()->pieces)
            if ((piece->b->picture.name() == game()->wanted->r->picture.name()) == wanted)
                return tapOn(piece->object());
        ADD_FAILURE() << "no such piece";
    }
    size_t differentPictures() {
        std::set<std::string> names;
        for (auto& piece : game()->pieces) names.insert(piece->r->picture.name());
        return names.size();
    }
};

TEST_F(FusionFindTest, EndsWhenTheTimeIsUpOrWithTheLastPoint) {
    for (std::string scene : {"FusionFind", "HappyFind"}) {
        for (int level : {0, 2}) {
            play(scene, level, level + 1);
            EXPECT_TRUE(eyesApart({"Sign"}));
            for (int i = 0; i < 20; i++) {
                EXPECT_EQ(differentPictures(), game()->pieces.size());
                tap(true);
                runSeconds(0.37);
            }
            runSeconds(90);
            EXPECT_TRUE(shell()->overPage->shown());
            EXPECT_EQ(GameStatic::GameTrainScore, "300");
        }
        EXPECT_EQ(LocalPrefs::GetInt(scene + "BEstScore"), 300);

        play(scene, 1);
        for (int i = 0; i < 10; i++) tap(false);
        game()->pieces[0]->OnClickT();
        EXPECT_TRUE(shell()->overPage->shown());
        EXPECT_EQ(game()->cuurScore, 0);
        EXPECT_EQ(shell()->score->text, "10");
        EXPECT_EQ(shell()->overBest->text, "历史最佳：：300");
    }
}

TEST_F(FusionFindTest, RingsKeepTheirShapeAndNoPieceHidesAnother) {
    for (int layout = 0; layout < 4; layout++) {
        play("FusionFind", 2, layout);
        auto pieces = game()->pieces;
        ASSERT_GE(pieces.size(), 8u);
        float nearest = 1000;
        for (int step = 0; step < 2000; step++) {
            runFrame(randomFloat(0.01f, 0.05f), false);
            for (size_t a = 0; a < pieces.size(); a++)
                for (size_t b = 0; b < a; b++)
                    nearest = std::min(nearest, glm::distance(pieces[a]->object().localPosition(),
                                                              pieces[b]->object().localPosition()));
        }
        EXPECT_GT(nearest, 180) << "layout " << layout;
    }
}

TEST_F(FusionFindTest, TheFourthLevelFadesAgainAndAgain) {
    open("HappyFind", 3, true);
    tapButton("开始");
    tapButton("大师");
    EXPECT_EQ(LocalPrefs::GetInt("HappyFindDifficulty"), 3);
    Ref<FF_Pre> piece = game()->pieces[0];
    EXPECT_EQ(piece->timer, 1);
    runSeconds(1.35);
    EXPECT_LT(piece->b->color.a, 0.15f);
    runSeconds(0.25);
    EXPECT_GT(piece->r->color.a, 0.85f);
}

TEST_F(FusionFindTest, EveryThemeFillsTheLargestLayout) {
    LocalPrefs::SetInt("ThemeFusionFindPullDown", 3);
    LocalPrefs::SetInt("FusionFindDifficulty", 2);
    for (int theme = 0; theme < themes; theme++) {
        playInTheme("ThemeFusionFind", theme);
        EXPECT_EQ(differentPictures(), 16u);
        EXPECT_EQ(game()->pieces[0]->timer, 2);
        tap(true);
        EXPECT_EQ(game()->cuurScore, 110);
    }
    runSeconds(91);
    EXPECT_TRUE(findObject("Win"));
    EXPECT_EQ(GameStatic::GameTrainScore, "110");

    playInTheme("ThemeFusionFind");
    EXPECT_TRUE(eyesApart({"Sign"}));
    for (int i = 0; i < 10; i++) tap(false);
    EXPECT_TRUE(findObject("Fail"));
}

}  // namespace theme::fusion_find
