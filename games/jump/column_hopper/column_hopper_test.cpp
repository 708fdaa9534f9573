#include "games/jump/column_hopper/column_hopper.h"

#include "games/jump/column_hopper/menu.h"
#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace jump::column_hopper {

class ColumnHopperTest : public GameTest {
protected:
    Ref<VAGameController> game() { return findOne<VAGameController>(); }
    VAPlayer& hopper() { return game()->player(); }

    void begin(const std::string& scene = "VAGame") {
        open(scene);
        waitUntil([&] { return hopper().isLanded; });
    }
    // Holds on until the hopper will come down on the next column, so many seconds too long or too short.
    void leap(float off = 0) {
        Ref<VAColumn> next = game()->nextColumn();
        const Vec2 from = hopper().object().position();
        const float distance = next->object().position().x - from.x;
        const auto charge = [&] {
            const float now = float(sceneTime());
            const float arrives = now + distance / leapSpeed;
            return launchTo(distance, next->topAt(arrives) - hopper().object().position().y) / fullCharge;
        };
        for (int frame = 0; frame < 600 && (charge() > 0.9f || charge() < 0.3f); frame++) runFrame(1.0 / 60, false);
        input.feed(KeyPressed{Key::space});
        runFrame(1.0 / 60, false);
        while (hopper().startJump && hopper().jumpPower / fullCharge + off * chargeSpeed / fullCharge < charge())
            runFrame(1.0 / 60, false);
        input.feed(KeyReleased{Key::space});
        runFrame(1.0 / 60, false);
        waitUntil([&] { return hopper().isLanded || hopper().isDead; });
    }
};

TEST_F(ColumnHopperTest, Tries) {
    for (int seed = 1; seed <= 6; seed++) {
        seedRandom(uint32_t(seed));
        begin(seed % 2 ? "VAGame" : "IPHGame");
        const double t = sceneTime();
        while (!hopper().isDead && game()->currentDistance < 150) leap(randomFloat(-0.05f, 0.05f));
        printf("seed %d: %d columns, %d points, %.0f s, moving %.2f continues\n", seed, game()->currentDistance, game()->score, sceneTime()-t,
               game()->movingColumnChance);
    }
}

}  // namespace jump::column_hopper
