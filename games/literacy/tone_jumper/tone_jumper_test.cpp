/*
 * Plays the game through simulated touches and simulated seconds, and checks when a swipe jumps,
 * how score and lives change, and when items move. playWithoutItems opens the scene and holds off
 * the game's own items; meet then brings one chosen item and can jump at a given distance. Score,
 * lives and the player's place carry over from one meet to the next, so the expected numbers
 * depend on the order of calls.
 */
#include "games/literacy/tone_jumper/tone_jumper.h"

#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace literacy::tone_jumper {
namespace {
using enum ALItem::ItemType;

class ToneJumperTest : public GameTest {
protected:
    ALGameManager& game() { return *ALGameManager::Instance; }
    ALPlayerController& player() { return *game().alPlayer; }
    Vec2 playerAt() { return flat(player().object().localPosition()); }
    float ahead(ALItem& item) { return item.object().localPosition().x - playerAt().x; }

    void playWithoutItems() {
        open("ToneJumper");
        // Set before the button starts the game, and far longer than a test plays, so that the
        // only items are those that meet spawns.
        game().minSpawnInterval = game().maxSpawnInterval = 1000;
        tapButton("出发");
        runSeconds(0.5);
    }
    void swipe(Vec2 way) { swipeFrom({1200, 400}, way); }
    // Lets an item come, and jumps when it is so far ahead.
    void meet(ALItem::ItemType type, bool upper, std::optional<float> jumpAt = {}) {
        // The reference may turn empty while waiting, which also ends the loop. Without jumpAt it
        // waits until the item is level with the player.
        Ref<ALItem> item = game().spawn(type, upper);
        while (item && ahead(*item) > jumpAt.value_or(0)) runSeconds(0.01);
        if (jumpAt) swipe({0, 200});
        runSeconds(1.5);
    }
};

TEST_F(ToneJumperTest, OnlyASwipeUpOfMoreThanFiftyJumps) {
    playWithoutItems();
    for (Vec2 way : {Vec2(0, 50), Vec2(0, -200), Vec2(300, 0)}) {
        swipe(way);
        EXPECT_FALSE(player().isJumping);
    }
    const float ground = playerAt().y;
    // One unit above the limit is enough, and the 300 sideways don't matter. The second swipe
    // comes in mid-air and must not start the jump again: the landing still follows within 0.45
    // seconds.
    swipe({300, 51});
    runSeconds(0.1);
    swipe({0, 200});
    EXPECT_NEAR(playerAt().y, ground + 150, 4);
    runSeconds(0.45);
    EXPECT_FALSE(player().isJumping);
    EXPECT_NEAR(playerAt().y, ground, 2);
}

TEST_F(ToneJumperTest, EveryToneCanBeReachedAndEveryBombAvoided) {
    playWithoutItems();
    meet(Tone, false);
    meet(Tone, true);
    // The upper tone passes over a player who doesn't jump, so only the lower one scores its 10.
    EXPECT_EQ(game().score(), 10);
    meet(Bomb, true);
    for (float distance : {35.f, 65.f, 100.f}) {
        meet(Tone, true, distance);
        meet(Bomb, false, distance);
    }
    // Three more tones, reached by early, middle and late jumps, make 10 + 30.
    EXPECT_EQ(game().score(), 40);
    EXPECT_EQ(game().lives(), 3);
}

TEST_F(ToneJumperTest, BombsKnockBackAndTheThirdEndsTheGameForGood) {
    playWithoutItems();
    const Vec2 start = playerAt();
    meet(Tone, false);
    meet(Bomb, true, 50);  // in mid-jump: it falls, and can jump again
    EXPECT_NEAR(playerAt().x, start.x - 100, 1);
    EXPECT_NEAR(playerAt().y, start.y, 2);
    EXPECT_FALSE(player().isJumping);

    player().Jump();
    player().PlayerHit();  // before it has left the ground
    runSeconds(1);
    EXPECT_FALSE(player().isJumping);
    EXPECT_EQ(game().hearts->text->text, "1");

    meet(Bomb, false);
    EXPECT_TRUE(player().animator->is("Fallen"));
    // After the third hit nothing counts any more: the score keeps its first 10, and the place is
    // 3 * 100 back, not 400.
    meet(Tone, false);
    meet(Bomb, false);
    EXPECT_EQ(game().score(), 10);
    EXPECT_NEAR(playerAt().x, start.x - 300, 1);
    EXPECT_EQ(shell()->overBest->text, "历史最佳：10");
    EXPECT_EQ(LocalPrefs::GetInt("ALHistoryScore"), 10);
}

TEST_F(ToneJumperTest, NothingFliesDuringTheGuidanceOrTheSettings) {
    open("ToneJumper");
    runSeconds(5);
    EXPECT_FALSE(findOne<ALItem>());
    tapButton("出发");
    while (!findOne<ALItem>()) runSeconds(0.1);
    shell()->openSettings();
    const float before = ahead(*findOne<ALItem>());
    runSeconds(10);
    EXPECT_EQ(findAll<ALItem>().size(), 1u);
    EXPECT_EQ(ahead(*findOne<ALItem>()), before);
    shell()->settings->setOn(false);
    runSeconds(60);
    EXPECT_TRUE(shell()->overPage->shown());
}

}  // namespace
}  // namespace literacy::tone_jumper
