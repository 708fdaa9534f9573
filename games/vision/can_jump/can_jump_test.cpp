#include "games/vision/can_jump/can_jump.h"

#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace vision::can_jump {
namespace {

class CanJumpTest : public GameTest {
protected:
    Ref<GTCansManager> game() { return findOne<GTCansManager>(); }
    float here() { return game()->object().position().x; }
    void play() {
        open("CanJump");
        tapButton("开始");
    }
    void hold(double seconds) { holdAt({1200, 600}, seconds, 0.05); }
    void jump(float range) {
        hold(std::sqrt(range / fullRange) / 3);
        runSeconds(1.6);
    }
    Bounds2D pieceAhead(const std::string& name) {
        Bounds2D nearest{Vec2(1e9f), Vec2(1e9f)};
        for (auto& sprite : findAll<Sprite>()) {
            const Bounds area = sprite->bounds();
            if (sprite->object().name == name && area.min.x > here() && area.min.x < nearest.min.x)
                nearest = {flat(area.min), flat(area.max)};
        }
        return nearest;
    }
    // To the middle of the next grass, or first a step nearer to the edge.
    void advance() {
        const Bounds2D grass = pieceAhead("Grass");
        if (grass.min.x + 0.4f - here() > fullRange) jump(0.5f);
        else jump(std::min(grass.center().x - here(), fullRange + 1));
    }
    static constexpr float fullRange = 4.55f;
};

TEST_F(CanJumpTest, TheHoldSetsTheRangeAndTheAirGivesNoSecondJump) {
    play();
    hold(0.05);
    runSeconds(1);
    EXPECT_NEAR(here(), 0.41, 0.06);
    const float start = here();
    hold(2);
    hold(0.5);
    runSeconds(2);
    EXPECT_NEAR(here() - start, 4.59, 0.12);
    EXPECT_EQ(game()->PlayerSpr->localScale(), Vec3(1));

    feed(FingerDown{2, {300, 200}}, 0.5);  // a hand that rests
    const float before = here();
    hold(0.05);
    runSeconds(1);
    EXPECT_NEAR(here() - before, 0.41, 0.06);
}

TEST_F(CanJumpTest, GrassLeadsOnForEverAndThreeTrapsPayOut) {
    LocalPrefs::SetInt("Coin", 5);
    play();
    jump(fullRange);
    for (int i = 0; i < 400 && game()->Score() < 60; i++) advance();
    EXPECT_EQ(game()->Score(), 60);
    EXPECT_EQ(game()->Blood(), 3);
    EXPECT_LT(findAll<Sprite>(true).size(), 50);
    EXPECT_TRUE(eyesApart());

    for (int i = 0; i < 30 && shell()->running(); i++) jump(0.5f);
    EXPECT_TRUE(shell()->overPage->shown());
    EXPECT_EQ(LocalPrefs::GetInt("CanJumpHistory"), game()->Score());
    EXPECT_EQ(LocalPrefs::GetInt("Coin"), 5 + game()->Score());
}

TEST_F(CanJumpTest, TheShopOpensOnTheCharacterInPlayAndLookingCostsNothing) {
    LocalPrefs::SetInt("Coin", 250);
    LocalPrefs::SetString("_isHave", "11");
    LocalPrefs::SetInt("_nowGame", 1);
    open("CanJump");
    tapButton("BtnShop");
    EXPECT_EQ(findOne<ShopPage>()->ware(), 1);
    for (const char* button : {"BtnAfter", "BtnAfter", "购买", "使用", "BtnHome", "开始"}) tapButton(button);
    EXPECT_EQ(LocalPrefs::GetInt("Coin"), 150);
    EXPECT_EQ(LocalPrefs::GetString("_isHave"), "11010");
    EXPECT_EQ(game()->PlayerSpr->getBelow<Sprite>()->picture, findPicture("can_jump/bear"));
}

}  // namespace
}  // namespace vision::can_jump
