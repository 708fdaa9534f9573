/*
 * Opens the game's scenes in test runs and checks that mazes are fair and that scoring, lives,
 * steering and endings work. Except for the headset test, each test goes through play, which
 * stores the maze and the level before it opens the scene. The tests then move objects, press
 * buttons or feed keys, let time run and look at the result. The fairness test needs no time, as
 * it works on positions and rays alone.
 */
#include "games/reaction/maze_eater/maze_eater.h"

#include "engine/device/input.h"
#include "engine/physics/search.h"
#include "games/kit/game_test.h"
#include "games/kit/on_screen.h"
#include "games/kit/test_play.h"

namespace reaction::maze_eater {

class MazeEaterTest : public GameTest {
protected:
    void play(int maze, int level = 0) {
        LocalPrefs::SetInt("ChomplerEatingManDropdownSkin", maze);
        LocalPrefs::SetInt("ChomplerEatingManDiffent", level);
        open("MazeEater");
    }
    Ref<ScrGameManager> game() { return findOne<ScrGameManager>(); }
    Ref<ScrChompler> eater() { return findOne<ScrChompler>(); }
    // Little dots come before the power ones, so low indexes mean little dots while there are
    // enough of them.
    std::vector<Ref<Object>> dots() {
        std::vector<Ref<Object>> all = eater()->LittleDot->children(),
                                 powers = eater()->PowerUpDot->children();
        all.insert(all.end(), powers.begin(), powers.end());
        return all;
    }
    static bool free(Vec2 from, Vec2 to) {
        return !castRay(from, to - from, glm::length(to - from), {.triggers = false});
    }
};

TEST_F(MazeEaterTest, EveryMazeIsFair) {
    for (int maze = 0; maze < 3; maze++) {
        play(maze);
        for (auto& ghost : findAll<ScrGhost>())
            for (size_t i = 0; i < ghost->navArr.size(); i++) {
                Vec2 from = flat(ghost->navArr[i]->position());
                // The remainder closes the round: with 4 points, the leg from index 3 leads back
                // to index 0.
                Vec2 to = flat(ghost->navArr[(i + 1) % ghost->navArr.size()]->position());
                EXPECT_TRUE(free(from, to)) << "a ghost swims through a wall of maze " << maze;
                // Routes must stay over 1.5 units from the centre, where the eater starts. The end
                // of a leg is the start of the next, so it isn't sampled here.
                for (float part : {0.0f, 0.25f, 0.5f, 0.75f})
                    EXPECT_GT(glm::length(mix(from, to, part)), 1.5f);
            }
        std::vector<Ref<Object>> left = dots();
        std::vector<Vec2> reached = {Vec2(0)};
        // A flood fill from the centre: each dot reached becomes a place to search from. The list
        // grows meanwhile, so the loop goes by index and not by iterators, which push_back could
        // invalidate.
        for (size_t i = 0; i < reached.size(); i++)
            std::erase_if(left, [&](auto& dot) {
                Vec2 place = flat(dot->position());
                if (glm::length(place - reached[i]) > 1.1f || !free(reached[i], place)) return false;
                reached.push_back(place);
                return true;
            });
        EXPECT_TRUE(left.empty()) << "dots out of reach in maze " << maze;
    }
}

TEST_F(MazeEaterTest, IsWonByTheLastDotsAndLostWithTheLastLife) {
    play(0, 2);
    EXPECT_EQ(findOne<ScrGhost>()->Speed, 2);
    auto all = dots();
    // Just two dots remain, and both are laid on the eater, so one step has to count both and
    // still win once.
    for (size_t i = 2; i < all.size(); i++) destroy(all[i]);
    for (int i = 0; i < 2; i++) all[i]->setPosition(Vec3(0.1f));
    runSeconds(0.1);  // both in one step
    EXPECT_TRUE(shell()->wonSign->on());
    EXPECT_EQ(GameStatic::GameTrainScore, "2");

    play(0);
    for (int lives = 2; lives >= 0; lives--) {
        eater()->object().setPosition(findOne<ScrGhost>()->object().position());
        runSeconds(0.1);
        EXPECT_EQ(game()->TextGameMing->text, std::to_string(lives));
        // A hit puts the eater back in the centre, except for the last one, which ends the game.
        if (lives > 0) EXPECT_NEAR(glm::length(eater()->object().position()), 0, 0.01f);
    }
    EXPECT_TRUE(shell()->lostSign->on());
}

TEST_F(MazeEaterTest, SteersByButtonsAndKeysAndStopsAtWalls) {
    play(0);
    game()->LeftArrow();
    runSeconds(4);
    EXPECT_NEAR(eater()->object().position().x, -5.23f, 0.1f);
    EXPECT_NEAR(eater()->object().localAngles().z, 180, 0.01f);
    game()->DownLeftRightArrow();
    input.feed(KeyPressed{Key::left}, KeyPressed{Key::right});  // right wins
    runSeconds(1);
    // One second to the right covers 2.5 units, from -5.23 to -2.73.
    EXPECT_NEAR(eater()->object().position().x, -2.73f, 0.1f);
    EXPECT_NEAR(eater()->object().localAngles().z, 0, 0.01f);
    input.feed(KeyReleased{Key::left}, KeyReleased{Key::right});
    runSeconds(0.1);
}

TEST_F(MazeEaterTest, InAHeadsetTheHostsLevelIsPlayed) {
    LocalPrefs::SetInt("ChomplerEatingManDiffent", 2);
    open("MazeEaterVR", 3);
    EXPECT_EQ(findAll<ScrChompler>().size(), 1u);
    EXPECT_EQ(findOne<ScrGhost>()->Speed, 1);
    // The stored 2 must have given way to the 3 that the scene was opened with.
    EXPECT_EQ(LocalPrefs::GetInt("ChomplerEatingManDiffent"), 3);
}

TEST_F(MazeEaterTest, WithAGamepadTheEndLeadsToTheStartPage) {
    GameStatic::InputModel = InputModel::Gamepad;
    play(0);
    game()->GameOver(false);
    runSeconds(2.2);
    EXPECT_TRUE(shell()->startPage->on());
    EXPECT_FALSE(shell()->running());
}

}  // namespace reaction::maze_eater
