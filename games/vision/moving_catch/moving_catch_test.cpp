#include "games/vision/moving_catch/moving_catch.h"

#include "engine/device/window.h"
#include "engine/draw/camera.h"
#include "engine/ui/test_hand.h"
#include "games/kit/game_test.h"
#include "games/kit/on_screen.h"
#include "games/kit/test_play.h"

namespace vision::moving_catch {
namespace {

class MovingCatchTest : public GameTest {
protected:
    MovingCatchTest() { resizeWindow(1920, 1080); }
    Ref<DT_Manager> game() { return findOne<DT_Manager>(); }

    static std::vector<Ref<DT_Movement>> fish(bool wanted) {
        auto all = findAll<DT_Movement>();
        std::erase_if(all, [&](auto& one) { return one->IsCooldown != wanted; });
        return all;
    }
    static void touch(DT_Movement& one) {
        const Vec2 place = placeOnScreen(one.object());
        input.feed(FingerDown{1, {960, 540}}, FingerMoved{1, place});
        runSeconds(0.05);
        input.feed(FingerUp{1, place});
        runSeconds(0.04);
    }
    // Only this one is where the catcher comes.
    static void touchAlone(DT_Movement& one) {
        for (auto& other : findAll<DT_Movement>()) other->object().setPosition(Vec2(-6, -3));
        one.object().setPosition(Vec2(4, 0));
        touch(one);
    }
    static void press(const std::string& name) {
        Ref<Control> control = findControl(name);
        ASSERT_TRUE(control) << name;
        holdAt(fingerPlace(*control), 0, 0.5);
    }
};

TEST_F(MovingCatchTest, WavesFollowTheLevel) {
    struct Case {
        const char* scene;
        int level;
        size_t wanted, others;
        const char *counter, *afterOne;
    };
    for (const Case& one : {Case{"DynamicTrapping", 0, 2, 6, "地图:6只\n捕捉:2只", "地图:6只\n捕捉:1只"},
                            {"BubbleDynamicTrap", 1, 3, 9, "3/3", "2/3"},
                            {"DynamicTrapping", 2, 3, 10, "地图:10只\n捕捉:3只", "地图:10只\n捕捉:2只"}}) {
        open(one.scene, one.level);
        runSeconds(0.4);  // a tap is no second one then
        for (int wave = 0; wave < 12; wave++) {
            ASSERT_EQ(fish(true).size(), one.wanted);
            ASSERT_EQ(fish(false).size(), one.others);
            for (auto& any : findAll<DT_Movement>())
                EXPECT_EQ(any->ImageLeft->picture == game()->ImageWeiYI->picture, any->IsCooldown);
            touchAlone(*fish(false)[0]);
            EXPECT_EQ(game()->TextWeiYICount->text, one.counter);
            touchAlone(*fish(true)[0]);
            EXPECT_EQ(game()->TextWeiYICount->text, one.afterOne);
            for (size_t i = 1; i < one.wanted; i++) touchAlone(*fish(true)[0]);
        }
        EXPECT_EQ(shell()->score->text, toText(12 * int(one.wanted) * (one.level + 1)));
        EXPECT_TRUE(eyesApart());
    }
}

TEST_F(MovingCatchTest, FishStayInSightAndTimePaysOnce) {
    LocalPrefs::SetInt("BDTShopSkinsPrice", 4);
    open("BubbleDynamicTrap", 2);
    for (int i = 0; i < 13; i++) touchAlone(*fish(true)[0]);

    // Under the open settings a resting catcher catches nothing, and the clock stands.
    input.feed(FingerDown{1, {960, 540}});
    shell()->openSettings();
    const std::string clock = shell()->time->text;
    runSeconds(60);
    EXPECT_EQ(shell()->time->text, clock);
    input.feed(FingerUp{1, {960, 540}});
    shell()->settings->setOn(false);

    const Bounds2D view = Bounds2D::around({0, 0}, mainCamera()->halfSize() * 2.0f);
    for (int second = 0; second < 297; second++) {
        runSeconds(1);
        for (auto& any : findAll<DT_Movement>()) ASSERT_TRUE(view.contains(flat(any->object().position())));
    }
    EXPECT_TRUE(game()->running());
    runSeconds(3);
    touchAlone(*fish(true)[0]);
    EXPECT_EQ(shell()->time->text, "00:00");
    EXPECT_EQ(LocalPrefs::GetInt("BubbleDynamicTrapHistory"), 39);
    EXPECT_EQ(LocalPrefs::GetInt("BDTShopSkinsPrice"), 5);
    EXPECT_EQ(GameStatic::GameTrainScore, "0");
}

TEST_F(MovingCatchTest, CoinsBuyTheCatcherOfTheNextGame) {
    LocalPrefs::SetInt("DTShopSkinsPrice", 7);
    open("DynamicTrapping", 0, true);
    runSeconds(0.5);
    press("BtnShop");
    press("BtnBefore");  // round to the dearest
    press("金币不足");
    EXPECT_FALSE(findControl("使用"));
    press("BtnAfter");
    press("BtnAfter");
    press("购买");
    EXPECT_EQ(LocalPrefs::GetInt("DTShopSkinsPrice"), 2);
    EXPECT_EQ(LocalPrefs::GetInt("DTCatcherHook"), 1);
    press("使用");
    EXPECT_EQ(LocalPrefs::GetInt("DTSkinsIndex"), 1);
    press("BtnStart");
    EXPECT_EQ(game()->ImageLeft->picture, game()->Shop->skins[1].Sprite);
    EXPECT_EQ(game()->TextGameCoin->text, "2");
}

}  // namespace
}  // namespace vision::moving_catch
