#include "games/kit/level_proof.h"

#include "engine/device/window.h"
#include "games/kit/draggable.h"
#include "games/kit/game_test.h"

namespace {
class LevelProofTest : public GameTest {};

// A falling ball is to be caught where it was seen.
TEST_F(LevelProofTest, LateHandsMissWhatMovesAndTremblingOnesWhatIsSmall) {
    resizeWindow(1920, 1080);
    bool caught = false;
    float radius = 0;
    LevelToProve level{.open =
                           [&] {
                               runSeconds(0.5);  // or the tap would be the second one of a double tap
                               caught = false;
                               openScene(R"(
  - Camera: {at: [0, 0, -10], Camera: {}}
  - Ball: {at: [0, 4], Body: {gravity: 0.2}, CircleCollider: {radius: )" +
                                         toText(radius) + "}, Draggable: {}}\n");
                               Ref<Draggable> ball = findOne<Draggable>();
                               ball->onLift.add(*ball, [&] { caught = true; });
                           },
                       .play = [](PlayingHand& hand) { hand.tap(placeOnScreen(*findObject("Ball"))); },
                       .stars = [&] { return caught ? std::optional(3) : std::nullopt; },
                       .atMost = 2,
                       .hands = {{"exact"}, {"trembling", 0, 80}, {"late", 1}, {"late", 1.2f}}};

    radius = 0.8f;
    const LevelProof large = prove(level);
    EXPECT_EQ(large.won(), 0.5f) << large;
    EXPECT_EQ(large.stars(), 1.5f);
    EXPECT_NEAR(large.effort(), 1, 0.1f);

    radius = 0.1f;
    level.mayLose = 0;
    const LevelProof small = prove(level);
    EXPECT_EQ(small.won(), 0.25f) << small;
    EXPECT_GT(small.games[1].seconds, 1.9f);
    EXPECT_EQ(small.games[2].seconds, 0) << "it needn't play any more";
}
}  // namespace
