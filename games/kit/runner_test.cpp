/*
 * Tests the runner components through subclasses that supply the same static Runner, and a camera
 * that can be told to stop following. The runner's keys tie both sides together: a test stores
 * coins with LocalPrefs, lets the shop spend them and asks the runner for the rest. Most steps
 * open a scene from text, let it run for a moment and compare what the objects look like or where
 * they are.
 */
#include "engine/base/clock.h"
#include "engine/draw/model.h"
#include "engine/draw/sprite.h"
#include "games/kit/game_test.h"
#include "games/kit/runner_camera.h"
#include "games/kit/runner_gift.h"
#include "games/kit/runner_shop.h"
#include "games/kit/runner_sounds.h"

namespace {
Runner& hopper() {
    // Made at the first call and then shared by the tests in this program, so nothing in it starts
    // afresh with a new scene.
    static Runner runner({.coinsKey = "HopperCoins",
                          .characterKey = "HopperNow",
                          .giftKey = "HopperGift",
                          .tintLocked = true});
    return runner;
}
class HopperCharacter : public RunnerCharacter {
public:
    Runner& runner() const override { return hopper(); }
    // Replaces the default name in capitals; the shop test looks for the purchase under
    // Hopper_blue.
    std::string key() const override { return "Hopper_" + characterName; }
    FIELDS_OF(RunnerCharacter)
};
class HopperCharacters : public RunnerCharacters {
public:
    Runner& runner() const override { return hopper(); }
    FIELDS_OF(RunnerCharacters)
};
class HopperCarousel : public RunnerCarousel {
public:
    Runner& runner() const override { return hopper(); }
    FIELDS_OF(RunnerCarousel)
};
class HopperSounds : public RunnerSounds {
public:
    Runner& runner() const override { return hopper(); }
    FIELDS_OF(RunnerSounds)
};
class HopperGift : public RunnerGift {
public:
    Runner& runner() const override { return hopper(); }
    FIELDS_OF(RunnerGift)
};
class HopperCamera : public RunnerCamera {
public:
    bool following = true;
    bool follows() override { return following; }
    FIELDS_OF(RunnerCamera)
};

class RunnerTest : public GameTest {};
}  // namespace

TEST_F(RunnerTest, ArrowsLeadToADarkShapeThatIsBought) {
    // Exactly the price of blue, so the purchase succeeds and leaves 0.
    LocalPrefs::SetInt("HopperCoins", 30);
    openScene(
        R"(  - Red: {template: true, HopperCharacter: {characterName: red, isFree: true}, Sprite: {color: FF0000}}
  - Blue:
      template: true
      HopperCharacter: {characterName: blue, price: 30}
      Sprite: {color: 0000FF}
      Model: {mesh: [{sphere: 1}, {sphere: 1, at: [1, 0], color: FFFFFF}], material: {color: 0000FF}}
  - Shop:
      HopperCharacters: {characters: [Red, Blue]}
      HopperSounds: {}
      HopperCarousel: {characterScrollerCamera: Shop, totalCoins: Coins, priceText: Price, selectButon: Select, unlockButton: Buy, lockColor: 202020}
      Camera: {}
  - Coins: {Text: {}}
  - Price: {Text: {}}
  - Select: {}
  - Buy: {})");
    runSeconds(0.1);
    auto shop = findOne<HopperCarousel>();
    shop->ShowPrevious();  // there is none
    // Longer than the default snapTime of 0.3 seconds, so a snap would be over by now.
    runSeconds(0.5);
    EXPECT_EQ(shop->currentCharacter->characterName, "red");
    shop->ShowNext();
    runSeconds(0.5);
    Ref<RunnerCharacter> blue = shop->currentCharacter;
    ASSERT_EQ(blue->characterName, "blue");
    EXPECT_NEAR(blue->object().localPosition().x, 0, 0.001f);
    // Reads the parts anew at each call, because covering and lifting replace the material and the
    // mesh. The last value tells whether the mesh has lost its own colours; the white second
    // sphere gives it some to lose.
    auto looks = [&] {
        return std::tuple(blue->get<Sprite>()->color, blue->get<Model>()->material->color,
                          blue->get<Model>()->mesh.shape().colors.empty());
    };
    Color dark = Color::hex(0x202020), own = Color::hex(0x0000FF);
    EXPECT_EQ(looks(), std::tuple(dark, dark, true));
    shop->UnlockCharacter();
    // Checked without another frame: the cover must be lifted within UnlockCharacter itself.
    EXPECT_EQ(looks(), std::tuple(own, own, false));
    EXPECT_EQ(LocalPrefs::GetInt("Hopper_blue"), 1);
    EXPECT_EQ(hopper().coins(), 0);
}

TEST_F(RunnerTest, TheCameraShakesWithoutLosingItsPlace) {
    openScene(R"(  - Player: {}
  - Eye: {at: [0, 3, -5], HopperCamera: {playerTransform: Player, smoothTime: 0, keepsHeight: true, turnTime: 0}})");
    auto eye = findOne<HopperCamera>();
    Object& player = *findObject("Player");
    runSeconds(0.1);
    // The eye began at 0, 3, -5 from the player. It follows to x = 2 and z = 10 - 5 = 5, while
    // keepsHeight holds y at 3 although the player rises to 4.
    player.setPosition({2, 4, 10});
    player.setAngles({0, 90, 0});
    eye->Shake();
    runSeconds(0.1);
    // Still shaking after 0.1 seconds, so it must be off its place; half a second later it must be
    // back.
    EXPECT_GT(distance(eye->object().position(), Vec3(2, 3, 5)), 0.001f);
    runSeconds(0.5);
    // Compared exactly, so a remainder left by the shake would fail the test.
    EXPECT_EQ(eye->object().position(), Vec3(2, 3, 5));
    // The eye takes on the player's turn of 90 degrees and looks along x, yet its offset does not
    // swing round with it.
    EXPECT_NEAR(eye->object().forward().x, 1, 0.001f);
    eye->following = false;
    player.setPosition({0, 0, 0});
    runSeconds(0.1);
    EXPECT_EQ(eye->object().position(), Vec3(2, 3, 5));
}

TEST(RunnerGift, CountsDown) {
    // One second short of six hours: 21599 is 5 hours, 59 minutes and 59 seconds.
    EXPECT_EQ(countdownText(6 * 3600 - 1), "05:59:59");
    EXPECT_EQ(countdownText(24 * 3600 + 65, "{0}:{1}:{2}"), "24:1:5");
}

TEST_F(RunnerTest, AClockThatRanAheadHoldsNoGiftBack) {
    openScene("  - Gift: {HopperGift: {}}\n");
    auto gift = findOne<HopperGift>();
    const int64_t now = utcNow();
    // The wait is restarted with the clock a year ahead. Once the clock is back, the gift must be
    // due at once instead of after that year, and a restart at the right time must hold it back
    // again.
    useVirtualClock(now + int64_t(365) * 24 * 3600 * 1000);
    gift->ResetNextRewardTime();
    EXPECT_FALSE(gift->CanRewardNow());
    useVirtualClock(now);
    EXPECT_TRUE(gift->CanRewardNow());
    gift->ResetNextRewardTime();
    EXPECT_FALSE(gift->CanRewardNow());
}
