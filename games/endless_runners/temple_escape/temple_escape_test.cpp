#include <regex>
#include <set>

#include "engine/physics/search3d.h"
#include "games/endless_runners/temple_escape/temple_escape.h"
#include "games/kit/game_test.h"
#include "games/kit/level_proof.h"
#include "games/kit/name_has.h"

namespace endless_runners::temple_escape {

class TempleEscapeTest : public GameTest {
protected:
    Ref<TES_GameManager> game() { return findOne<TES_GameManager>(); }
    TES_PlayerController& runner() { return *game()->playerController; }
    bool over() { return game()->GameState() == TES_GameState::GameOver; }

    // Whoever runs there falls or is hurt.
    bool ahead(float way) {
        static const std::regex dangers("Saw|Bullet|(SpeedDown|Thorn|Fire|Ice)Trap|Obstacle_.");
        auto harms = [](const Object& thing) { return std::regex_match(thing.name, dangers); };
        const Vec3 place = runner().object().position() + runner().movingDirection * way + Vec3(0, 2, 0);
        auto ground = castRay({place, {0, -1, 0}}, 20, {.triggers = false, .skip = runner().object()});
        return !ground || harms(ground->object()) ||
               std::ranges::any_of(collidersInSphere(ground->point + Vec3(0, 0.6f, 0), 0.4f),
                                   [&](auto& found) { return harms(found->object()); });
    }

    // At the last moment, or before where that leads onto firm ground.
    bool jumpIsDue() {
        const float leap = 2 * runner().maxJumpForce / runner().gravity * runner().movingSpeed;
        return ahead(0.9f) || ((ahead(2) || ahead(3)) && !ahead(leap - 0.6f) && !ahead(leap + 0.8f));
    }
    // Turns and jumps as they are due, and once more in the air where it would land badly.
    void escape(PlayingHand& hand) {
        const CharacterMover& feet = *runner().get<CharacterMover>();
        float ground = 0, height = 0;
        while (hand.looks(0.02f)) {
            const float before = std::exchange(height, runner().object().position().y);
            const float fall = before - height;
            if (feet.onGround()) ground = height;
            const float seconds = (height - ground) / std::max(fall / PlayingHand::frame, 1.0f);
            const float landing = seconds * runner().movingSpeed;
            const bool late = !feet.onGround() && fall > 0 && seconds < 0.3f;
            if (runner().touchDisable || (feet.onGround() && jumpIsDue()) ||
                (late && (ahead(landing) || ahead(landing + 0.4f))))
                hand.tap({960, 400});
        }
    }
    LevelProof proof(int score, float atMost, std::vector<HandKind> hands,
                     const std::function<void(PlayingHand&)>& play) {
        return prove({.open = [&] { open("TempleEscape", 0), runSeconds(0.6f), temple().score = score; },
                      .play = play,
                      .stars = [&]() -> std::optional<int> {
                          if (over() || temple().score >= score + 10) return temple().score - score;
                          return std::nullopt;
                      },
                      .atMost = atMost,
                      .hands = std::move(hands)});
    }
};

TEST_F(TempleEscapeTest, IsFairToBeginnersAndLongForGoodRunners) {
    for (int score : {0, 30}) {
        const LevelProof good =
            proof(score, 120, std::vector<HandKind>(5), [&](PlayingHand& hand) { escape(hand); });
        EXPECT_GE(std::ranges::count(good.games, 10, &LevelProof::Game::stars), 4) << good;
    }
}

TEST_F(TempleEscapeTest, ATapOnTheCornerTurnsAndTheNextOneJumps) {
    seedRandom(3);  // nothing in the way
    open("TempleEscape", 0);
    waitUntil([&] { return runner().touchDisable; });
    const float ground = runner().object().position().y;
    tapAt({960, 400});
    EXPECT_EQ(temple().score, 1);
    EXPECT_NEAR(runner().object().position().y, ground, 0.1f);
    tapAt({960, 400});
    runSeconds(0.1);
    EXPECT_GT(runner().object().position().y, ground + 0.5f);
}

TEST_F(TempleEscapeTest, WhoDoesNothingIsNotBeatenAtOnceAndGetsNoStar) {
    for (int seed = 1; seed <= 10; seed++) {
        seedRandom(seed);
        open("TempleEscape", 0);
        runSeconds(5);
        EXPECT_FALSE(over()) << seed;
    }
    waitUntil([&] { return shell()->overPage->on(); });
    EXPECT_FALSE(shell()->wonSign->on());
}

TEST_F(TempleEscapeTest, RunsBeginAndEndSafelyWithNeverThreeDangersInARow) {
    open("TempleEscape", 0);
    runSeconds(1);
    temple().score = 14;
    runner().setOn(false);
    std::map<int, char> slots;
    std::set<std::string> traps;
    for (int i = 0; i < 400; i++) {
        runner().object().move({2, 0, 2});
        runSeconds(0.02);
        for (auto& thing : findAll<Collider3D>()) {
            const Object& piece = thing->object();
            const int slot = rounded((piece.position().x + piece.position().z) / 3);
            char& known = slots[slot];
            if (nameHas(piece, "Obstacle")) known = 'o';
            else if (nameHas(piece, "Trap")) known = 't', traps.insert(piece.name);
            else if (nameHas(piece, "LastGround")) known = 'C';
            else if (known != 'o' && (piece.name == "Ground" || piece.name == "Stair")) known = 'g';
        }
    }
    EXPECT_EQ(traps, (std::set<std::string>{"FireTrap", "SpeedDownTrap", "ThornTrap"}));
    std::string path;
    for (int slot = 30; slot < 500; slot++) path += slots.contains(slot) ? slots[slot] : '-';
    const size_t first = path.find('C'), last = path.rfind('C');
    int runs = 0;
    for (size_t from = first; from < last; runs++) {
        const size_t to = path.find('C', from + 1);
        const std::string run = path.substr(from + 1, to - from - 1);
        EXPECT_TRUE(run.size() >= 4 && run.size() <= 7 && run.front() == 'g' && run.back() == 'g') << run;
        EXPECT_FALSE(std::regex_search(run, std::regex("[to-]{3}"))) << run;
        from = to;
    }
    EXPECT_GT(runs, 50);
}

TEST_F(TempleEscapeTest, EachDangerEndsTheRunOnce) {
    for (int danger = 0; danger < 7; danger++) {
        open("TempleEscape", 0);
        runSeconds(1);
        const int rounds = temple().rounds;
        temple().score = 3;
        TES_GameManager& all = *game();
        const std::vector<Ref<Object>> tiles{all.thornTrapTemplate, all.fireTrapTemplate, all.iceTrapTemplate,
                                             all.sawTrapTemplate};
        const std::vector<Ref<Object>> onTiles{all.listObstacleTemplate[0], all.torusTrapTemplate};
        Vec3 ahead = runner().object().position() + Vec3(0, 0, 9);
        if (danger < 4) {
            all.take(tiles[danger], ahead - Vec3(0, 0.95f, 0), turnAbout({0, 1, 0}, danger == 3 ? 270 : 0));
        } else if (danger < 6) {
            all.take(onTiles[danger - 4], ahead);
        } else {  // the fireball catches whoever is held up
            runSeconds(4);
            const Vec3 place = runner().object().position();
            for (int i = 0; i < 200; i++) runner().object().setPosition(place), runSeconds(0.02);
        }
        runSeconds(6);
        EXPECT_TRUE(over()) << danger;
        EXPECT_EQ(temple().rounds, rounds + 1) << danger;
        EXPECT_EQ(GameStatic::GameTrainScore, "3") << danger;
    }
}

TEST_F(TempleEscapeTest, WhoeverIsBoughtInTheOtherSceneRunsInThisOne) {
    open("TempleEscape", 3, true);
    runSeconds(0.5);
    tapButton("换伙伴");
    runSeconds(0.5);
    ASSERT_EQ(sceneName(), "TempleEscapeShop");
    tapOn(*findObject("Screen/BtnNext"));
    runSeconds(0.6);
    tapButton("购买");
    EXPECT_EQ(temple().coins(), 0);
    EXPECT_EQ(LocalPrefs::GetInt("TESCAT"), 1);
    runSeconds(0.5);
    tapButton("选择");
    runSeconds(0.5);
    ASSERT_EQ(sceneName(), "TempleEscape");
    EXPECT_TRUE(shell()->startPage->on());
    EXPECT_EQ(runner().object().child(0).get<Figure>()->animal, "cat");
}

}  // namespace endless_runners::temple_escape
