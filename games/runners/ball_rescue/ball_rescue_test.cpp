#include "games/runners/ball_rescue/ball_rescue.h"

#include "games/kit/game_test.h"
#include "engine/physics/search3d.h"
#include "games/kit/level_proof.h"

namespace runners::ball_rescue {

class BallRescueTest : public GameTest {
protected:
    Ref<BallRescueGamePlay> tower() { return findOne<BallRescueGamePlay>(); }
    Ref<BallRescueBallController> ball() { return tower()->ballController; }
    int points() { return std::stoi(shell()->score->text); }

    void openLevel(int level) {
        LocalPrefs::SetInt("BallRescue_CURRENT_LEVEL", level);
        BallRescueGameView::m_Reward = false;
        open("BallRescue", 3, true);
        shell()->play();
        runSeconds(0.1);
    }

    // With each hop it brings what lies there under the ball.
    void play(PlayingHand& hand) {
        const float pace = hand.kind.name == "slow" || hand.kind.name == "clumsy" ? 500 : 900;
        const auto turn = [&](float angle) {
            const float way = angle / tower()->touch->speed;
            hand.stroke({{960 - way / 2, 300}, {960 + way / 2, 300}}, pace);
        };
        const float seen = 9.81f * hand.kind.late - 5;  // so fast it is as long before it lands
        while (hand.plays()) {
            hand.waitFor([&] { return std::abs(ball()->get<Body3D>()->velocity.y - seen) < 0.3f; });
            const std::optional<float> goal = tower()->goal();
            if (!goal || std::abs(*goal) < 4) {
                hand.wait(0.1f);
                continue;
            }
            turn(*goal);
        }
    }
    LevelProof proofOf(int level, std::vector<HandKind> hands = severalHands) {
        return prove({.open = [&] { openLevel(level); },
                      .play = [&](PlayingHand& hand) { play(hand); },
                      .stars = [&]() -> std::optional<int> {
                          if (LocalPrefs::GetInt("BallRescue_CURRENT_LEVEL") > level) return 1;
                          return shell()->running() ? std::nullopt : std::optional(0);
                      },
                      .atMost = 180,
                      .hands = std::move(hands)});
    }
};

TEST_F(BallRescueTest, Stats) {
    for (int level : {0, 4, 9, 14, 19, 24, 29, 39, 59, 99}) {
        std::map<std::string, int> ends;
        float time = 0;
        int won = 0;
        for (int seed = 1; seed <= 40; seed++) {
            seedRandom(seed);
            openLevel(level);
            const HandKind kind = severalHands[size_t(seed) % 5];
            std::string end;
            ball()->hit.add(*shell(), [&] {
                for (auto& one : collidersInSphere(ball()->object().position(), 0.6f))
                    if (one->object().name.find("ZhangAi") != std::string::npos) end = one->object().name + " " + kind.name;
            });
            const double start = realTime();
            const auto plays = [&] {
                return shell()->running() && LocalPrefs::GetInt("BallRescue_CURRENT_LEVEL") == level && realTime() - start < 180;
            };
            PlayingHand hand(kind, plays, seed);
            play(hand);
            if (realTime() - start > 179) {
                std::cerr << "stuck, seed " << seed << " " << kind.name << " goal " << tower()->goal().value_or(999) << " locked "
                          << tower()->m_tierList.back()->locked << " ball " << ball()->object().position().y << " "
                          << ball()->get<Body3D>()->velocity.y;
                for (auto& one : tower()->m_tierList.back()->object().children())
                    if (one->name.find("Wall") != std::string::npos) std::cerr << " wall " << one->angles().y;
                std::cerr << "\n";
            }
            time += float(realTime() - start) / 40;
            if (LocalPrefs::GetInt("BallRescue_CURRENT_LEVEL") > level) won++;
            else ends[end + (tower()->standing() < 0.5 ? " late" : " early")]++;
        }
        std::cerr << "level " << level << ": won " << won << " of 40, " << time << " s";
        for (auto& [name, count] : ends) std::cerr << "; " << name << " " << count;
        std::cerr << "\n";
    }
}

TEST_F(BallRescueTest, DISABLED_TableOfLevels) {
    for (int level : {0, 3, 7, 9, 12, 14, 17, 22, 27, 35, 50, 80, 120}) {
        std::cerr << "level " << level << "\n" << proofOf(level);
    }
}

}  // namespace runners::ball_rescue
