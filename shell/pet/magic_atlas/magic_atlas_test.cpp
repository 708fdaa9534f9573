#include "shell/pet/magic_atlas/exchange_atlas.h"
#include "shell/pet/test_rewards.h"

namespace pet::magic_atlas {

class MagicAtlasTest : public RewardsTest {
protected:
    // "." for each tile that is lit, "#" for one that covers.
    static std::string tiles() {
        pass(1);
        std::string signs;
        for (auto& tile : findAll<ExchangeAtlasPuzzle>().at(0)->LightImgParent->getAllBelow<OpacityGroup>())
            signs += tile->alpha == 0 ? '.' : '#';
        return signs;
    }
};

TEST_F(MagicAtlasTest, FragmentsAreLitUntilTheStarsRunOut) {
    server.giveStars(phone, 17 - stars());
    enter("魔法图鉴");
    press("0/9");
    refuseOnce("/appUser/taskReceive");
    press("点亮碎片");
    EXPECT_FALSE(findControl("点亮碎片")) << "until the picture is chosen again";
    press("0/9");
    press("点亮碎片");
    EXPECT_EQ(tiles(), ".########");

    press("0/4");
    for (int i = 0; i < 4; i++) {
        press("点亮碎片");
        if (i == 0) press("点亮碎片");  // a double tap pays once
        pass(0.5);
    }
    EXPECT_EQ(tiles(), "....");
    EXPECT_FALSE(canRead("点亮碎片"));
    EXPECT_EQ(stars(), 0);

    press("1/9");
    press("点亮碎片");
    EXPECT_TRUE(canRead("您的星星数量不足！\n无法点亮下一个碎片"));
    EXPECT_EQ(claims().size(), 6u);

    press("礼物卡片");
    EXPECT_FALSE(canRead("点亮碎片"));
    press("Gift(Clone)");
    EXPECT_TRUE(findObject("Atlas/SuccessLight/Panel/Picture/Shown")->shown());
}

TEST(MagicAtlasTiles, AnyNumberCoversThePictureWithoutOverlap) {
    for (int tiles = 1; tiles <= 40; tiles++)
        for (float x = 0.013f; x < 1; x += 0.047f)
            for (float y = 0.013f; y < 1; y += 0.047f) {
                int over = 0;
                for (int tile = 0; tile < tiles; tile++) {
                    Bounds2D area = tileArea(tile, tiles);
                    over += x >= area.min.x && x < area.max.x && y >= area.min.y && y < area.max.y;
                }
                ASSERT_EQ(over, 1) << tiles << " tiles at " << x << ", " << y;
            }
}

}  // namespace pet::magic_atlas
