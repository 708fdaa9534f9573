#include "games/action/restaurant/customers.h"
#include "games/action/restaurant/kitchen.h"
#include "games/action/restaurant/menus.h"
#include "games/action/restaurant/side_items.h"
#include "games/action/restaurant/way.h"
#include "games/kit/game_test.h"
#include "games/kit/level_proof.h"

namespace action::restaurant {
namespace {

class Restaurant : public GameTest {
protected:
    static void openLevel(int level) {
        const auto levels = loadData<std::vector<RK_CareerLevelSetup>>("restaurant/levels.data");
        storeLevel(level, (*levels)[size_t(level - 1)]);
        loadScene("RestaurantKitGame");
        runFrame(0, false);
        runFrame(0.01, false);
    }

    // Does what the hint hand shows, and nothing else.
    static void follow(PlayingHand& hand, float speed = 900) {
        while (hand.plays()) {
            if (const std::optional<Move> move = nextMove())
                hand.stroke({pointOnScreen(move->from->position()), pointOnScreen(move->to->position())},
                            speed);
            else hand.wait(0.2f);
        }
    }
    static LevelProof proofOf(int level) {
        return prove({.open = [&] { openLevel(level); },
                      .play = [](PlayingHand& hand) { follow(hand, hand.kind.late > 0.3f ? 500 : 900); },
                      .stars = [] { return game().stars; },
                      .atMost = 200});
    }
};

TEST_F(Restaurant, DISABLED_Tune) {
    const std::vector<HandKind> hands{
        {"quick", 0.3f}, {"school", 1, 10}, {"child", 1.8f, 20}, {"small", 2.6f, 30}, {"slowest", 3.5f, 40}};
    for (int level = 1; level <= 24; level++) {
        std::string line = "level " + std::to_string(level);
        for (const HandKind& kind : hands) {
            int stars = 0, won = 0;
            float time = 0;
            const int runs = 10;
            for (int run = 0; run < runs; run++) {
                seedRandom(uint64_t(run * 100 + level));
                openLevel(level);
                const double start = sceneTime();
                auto plays = [] { return !game().stars; };
                PlayingHand hand(kind, plays, run + 1);
                follow(hand, kind.late > 1.5f ? 450 : 800);
                stars += *game().stars;
                won += *game().stars > 0;
                time += float(sceneTime() - start) / float(runs);
            }
            line += formatText("  {0}: {1}/{2} {3}* {4}s", kind.name, won, runs, float(stars) / float(runs),
                               int(time));
        }
        std::cout << line << std::endl;
    }
}

TEST_F(Restaurant, EachLevelIsWon) {
    for (int level = 1; level <= 24; level++) {
        const LevelProof proof = proofOf(level);
        std::cout << "level " << level << "\n" << proof;
        EXPECT_GE(proof.won(), 0.8f) << "level " << level << "\n" << proof;
    }
}

}  // namespace
}  // namespace action::restaurant
