/*
 * Plays whole rounds of the slingshot game through simulated pulls and taps, and checks flights,
 * breakage, stars, scores and stored progress after given stretches of game time. The levels
 * themselves come from levels.data: one test reads them and has trembling hands play a sample,
 * while the disabled one at the end draws them anew and writes that same file. Progress goes
 * through LocalPrefs under a mode's key name followed by a level number, so a test that depends on
 * it stores the values before it opens the game.
 */
#include "games/kit/level_recipes.h"
#include "games/kit/list_text.h"
#include "games/physics_drawing/slingshot_birds/level_maker.h"
#include "games/physics_drawing/slingshot_birds/sling_test.h"

namespace physics_drawing::slingshot_birds {
namespace {
class Slingfowl : public SlingTest {};

// Writes a level as one list item of the data file. The names are looked up by the enum's number,
// so both lists have to keep the order of Kind and Bird; a kind added in between would shift the
// names after it.
std::string textOf(const Level& level) {
    constexpr const char* kinds[] = {"clock", "book", "pillow", "stool", "shelf", "screen"};
    constexpr const char* birds[] = {"plain", "yellow", "green", "black"};
    auto point = [](Vec2 at) { return formatText("[{0}, {1}]", rounded(at.x, 2), rounded(at.y, 2)); };
    auto thing = [&](const Thing& it) {
        // A size of zero is left out of the text, as with clocks, which are given by kind and
        // place alone.
        return std::string("{kind: ") + kinds[size_t(it.kind)] + ", at: " + point(it.at) +
               (it.size != Vec2(0) ? ", size: " + point(it.size) + "}" : "}");
    };
    auto bird = [&](Bird it) { return std::string(birds[size_t(it)]); };
    return "    - {birds: " + listText(level.birds, bird) + ", things: " + listText(level.things, thing) +
           "}\n";
}
}  // namespace

TEST_F(Slingfowl, LevelsStandByThemselvesAndAreWonByHandsThatTremble) {
    const auto modes = loadData<std::vector<LevelConfig>>("slingshot_birds/levels.data");
    ASSERT_EQ(int(modes->size()), modeCount);
    for (const LevelConfig& mode : *modes) {
        ASSERT_EQ(int(mode.ModeLevels.size()), levelsInMode);
        // A sample of every seventh level, beginning with index 0; the numbers in the messages are
        // therefore indexes, one less than on the buttons.
        for (int number = 0; number < levelsInMode; number += 7) {
            const Level& level = mode.ModeLevels[number];
            EXPECT_TRUE(standsByItself(level)) << mode.SaveKeyName << number;
            const LevelProof proof = proofOf(level);
            // The same share that isFair below asks of the harder modes; for the first mode it
            // asks for 1.
            EXPECT_GE(proof.won(), 0.8f) << mode.SaveKeyName << number << "\n" << proof;
        }
    }
}

TEST_F(Slingfowl, FromTheStartPageThroughLevelsAndBack) {
    LocalPrefs::SetInt("SlingfowlMiddle3", 2);
    // A stored -1 isn't counted as stars: the sum expected below is 2 and not 1.
    LocalPrefs::SetInt("SlingfowlMiddle4", -1);
    open("Slingfowl", 3, true);
    EXPECT_EQ(game().StarTexts[0]->text, "135/0");
    EXPECT_EQ(game().StarTexts[1]->text, "135/2");
    runSeconds(0.5);
    const Vec2 middle = middleOnScreen(game().StarTexts[1]->object());
    tapAt(middle);
    runSeconds(0.15);
    tapAt(middle);  // the second tap of a double tap chooses no level
    EXPECT_FALSE(game().running());
    EXPECT_EQ(openTiles(), 15);
    // Buttons count from one and keys from zero, so button 4 opens the level stored under 3.
    tapButton("4");
    EXPECT_EQ(game().CurrentSceneLevel, "SlingfowlMiddle3");
    EXPECT_FALSE(isShown("Game/Start"));

    // Ends the level as won with so many birds left. The second loop comes to an end because Dead
    // takes a clock out of the target list at once. The list has to be empty before NextBird, or
    // the round would go on or count as lost.
    auto win = [&](int birdsLeft) {
        while (int(level().birds.size()) > birdsLeft) level().birds.pop_back();
        while (!level().target.empty()) level().target[0]->Dead();
        level().NextBird();
        runSeconds(1);
    };
    win(0);
    EXPECT_EQ(LocalPrefs::GetInt("SlingfowlMiddle3"), 2) << "fewer stars don't replace more";
    EXPECT_EQ(GameStatic::GameTrainScore, toText(game()._score));
    EXPECT_EQ(LocalPrefs::GetInt("SlingfowlHistory"), game()._score);
    tapButton("下一关");
    EXPECT_EQ(game().CurrentSceneLevel, "SlingfowlMiddle4");
    EXPECT_EQ(game()._score, 0);
    win(2);
    // Two birds left earn three stars, and these do replace the stored -1.
    EXPECT_EQ(LocalPrefs::GetInt("SlingfowlMiddle4"), 3);
    tapButton("下一关");
    // Going on to a level nobody has played marks it with -1, which opens it without giving it
    // stars.
    EXPECT_EQ(LocalPrefs::GetInt("SlingfowlMiddle5"), -1);

    open("Slingfowl", 134);
    // From stored level 44 NetLevel leads back to the start page, and the stored number isn't
    // raised.
    LocalPrefs::SetInt("SlingfowlLevel", 44);
    game().NetLevel();
    runSeconds(0.1);
    EXPECT_TRUE(isShown("Game/Start"));
    EXPECT_EQ(LocalPrefs::GetInt("SlingfowlLevel"), 44);
}

TEST_F(Slingfowl, ABirdIsPulledLetGoAndDoneAfterFiveSeconds) {
    openLevel({.birds = {Bird::plain, Bird::plain},
               .things = {{Kind::clock, {8, 8}}, {Kind::shelf, {8, 7}, {3, 0.4f}}}});
    // Held in a Ref of its own, since bird() gives the next one later on. The Ref turns false once
    // its object is destroyed, which is how the end of the five seconds is seen below.
    Ref<SlingfowlBird> first = bird();
    carry(pointOnScreen(slingPlace), {pointOnScreen(slingPlace + Vec2(-4, -3))});
    // The finger goes 5 units away from the sling, but the bird stays on the line from the right
    // post to the finger, 3 units from the post.
    const Vec2 end = flat(first->sling->rightPos->position()), way = slingPlace + Vec2(-4, -3) - end;
    EXPECT_LT(glm::distance(flat(first->object().position()), end + way * (3 / glm::length(way))), 0.01f);
    letGo();
    runSeconds(1);
    EXPECT_TRUE(first->isReleased);
    EXPECT_GT(mainCamera()->object().position().x, 0.5f);
    EXPECT_TRUE(level().birds[1] && !level().birds[1]->canMove);
    // Five seconds after the release the bird is still there, and 0.3 seconds later it is gone.
    runSeconds(4);
    EXPECT_TRUE(first);
    runSeconds(0.3);
    EXPECT_FALSE(first);
    EXPECT_TRUE(bird().canMove);
    runSeconds(2);
    EXPECT_NEAR(mainCamera()->object().position().x, 0, 0.05f);
    tapAt(pointOnScreen(slingPlace));
    runSeconds(0.2);
    EXPECT_TRUE(bird().isReleased) << "however short the pull was";

    // With no birds left and the clock still standing, NextBird has nothing to go on with and ends
    // the round.
    level().birds.clear();
    game().AddScore(70);
    level().NextBird();
    EXPECT_FALSE(game().running());
    EXPECT_EQ(GameStatic::GameTrainScore, "70") << "a lost level has its score, too";
}

TEST_F(Slingfowl, AfterTheLastClockTheBirdInTheSlingStillFlies) {
    openLevel({.birds = {Bird::plain, Bird::plain}, .things = {{Kind::clock, {5, -3.95f}}}});
    level().target[0]->Dead();
    // Longer than a flight lasts, so the round is seen to wait for the bird in the sling and not
    // for a timer.
    runSeconds(6);
    EXPECT_TRUE(game().running());
    tapAt(pointOnScreen(slingPlace));
    runSeconds(5.5);
    EXPECT_FALSE(game().running());
    // Two birds were given and one was shot after the clock had gone, which leaves two stars.
    EXPECT_EQ(level().starsNum, 2);
}

TEST_F(Slingfowl, ATapInFlightDoesWhatTheBirdCanDo) {
    struct Case {
        Bird bird;
        Vec2 change;
    };
    // The change is a factor for each axis of the velocity: a yellow bird at (6, 2) goes on at
    // (12, 4), a green one at (-6, 2), and a plain one as before.
    for (auto [kind, change] : {Case{Bird::plain, {1, 1}}, {Bird::yellow, {2, 2}}, {Bird::green, {-1, 1}}}) {
        openLevel({.birds = {kind}, .things = {{Kind::clock, {7, floorHeight + 0.75f}}}});
        PlayingHand hand({}, [] { return true; });
        shoot(hand, {-2.5f, 0});
        hand.wait(0.4f);
        // Read right before the tap. If steps ran in between, gravity would change the velocity by
        // more than the 0.01 allowed.
        const Vec2 before = bird().get<Body>()->velocity;
        ASSERT_TRUE(bird().isFly);
        tapInNoTime(screenSize() / 2.0f);
        EXPECT_LT(glm::distance(bird().get<Body>()->velocity, before * change), 0.01f);
        tapInNoTime(screenSize() / 2.0f);
        EXPECT_LT(glm::distance(bird().get<Body>()->velocity, before * change), 0.01f) << "only once";
    }

    // Two things in its area, one out of it.
    openLevel(
        {.birds = {Bird::black},
         .things = {{Kind::clock, {0, 2}}, {Kind::book, {1, -0.5f}, {1.6f, 0.5f}}, {Kind::clock, {6, 0}}}});
    // Fixed, they neither fall nor get pushed before the skill is used, so the distances stay as
    // given.
    for (Ref<SlingfowlTarget>& one : findAll<SlingfowlTarget>()) one->get<Body>()->type = BodyType::fixed;
    bird().object().setPosition(Vec2(0, 0.4f));
    runSeconds(0.05);
    bird().ShowSkill();
    // The clock 1.6 above the bird and the book beside it bring 600 together. The clock at x 6 is
    // out of reach and remains as the one target.
    EXPECT_EQ(game()._score, 600);
    EXPECT_EQ(level().target.size(), 1u);
}

TEST_F(Slingfowl, AHardKnockBreaksAndASofterOneLeavesAMark) {
    enum End { same, marked, gone };
    // Both limits are exclusive: a knock of exactly 5 or exactly 10 changes nothing, one between
    // them leaves a mark, and one above 10 breaks the book.
    for (auto [speed, end] : {std::pair(5.0f, same), {7.0f, marked}, {10.0f, same}, {10.1f, gone}}) {
        openLevel({.birds = {Bird::plain},
                   .things = {{Kind::book, {2, 2}, {1, 0.5f}},
                              {Kind::book, {0, 2}, {1, 0.5f}},
                              {Kind::clock, {7, -3.95f}}}});
        const auto books = findAll<SlingfowlTarget>();
        for (int i : {0, 1}) {
            books[i]->maxSpeed = 10;
            books[i]->minSpeed = 5;
            books[i]->get<Body>()->gravity = 0;
            // Placed by index, so whichever book is found first rests at x 2 and the other flies
            // at it from x 0. Each is 1 wide, which leaves a gap of 1: at speed 5 they meet after
            // 0.2 seconds, within the 0.4 that are run.
            books[i]->object().setPosition(Vec2(2 - 2 * i, 2));
            books[i]->get<Body>()->velocity = {float(i) * speed, 0};
        }
        runSeconds(0.4);
        const End found = !books[0] ? gone : books[0]->render->picture == books[0]->hurt ? marked : same;
        EXPECT_EQ(found, end) << speed;
    }
}

// Each page of the list begins with what is new on it. Then the easiest ones come first, and no two in a row
// from the same recipe.
TEST_F(Slingfowl, DISABLED_WriteLevels) {
    constexpr const char* names[modeCount] = {"SlingfowlEasy", "SlingfowlMiddle", "SlingfowlHard"};
    struct Made {
        Level level;
        const Recipe* recipe;
        float effort;
    };
    std::string file = "# Made by level_maker.cpp.\n";
    for (int mode = 0; mode < modeCount; mode++) {
        // A fixed seed for each mode, so a second run draws the same levels as long as the makers
        // stay the same.
        Random chance(mode + 1);
        std::vector<Made> all;
        const Recipe* recipe = nullptr;
        for (int number = 1; number <= levelsInMode; number++) {
            recipe = &recipeAfter(recipe, mode, number, chance);
            // The modes overlap a little: the first climbs from 0 to nearly 0.33, and the second
            // begins at 0.8 / 3, about 0.27.
            const float hard = (float(mode) * 0.8f + float(number - 1) / levelsInMode) / modeCount;
            float effort = 0;
            // Leaves the effort of the level it tested last in the variable outside. That has to
            // be the level that drawnLevel returns, or the sorting below goes by a wrong number.
            auto isFair = [&](const Level& level) {
                if (!standsByItself(level)) return false;
                const bool straightAhead = Obstacles().blocksBefore(flightAfter({-fullPull, 0})) == 0;
                // The very first level has to be winnable by a full pull straight back with
                // nothing in the way.
                if (mode == 0 && number == 1 && !straightAhead) return false;
                const LevelProof proof = proofOf(level, severalHands, mode == 0 ? 0 : 1);
                effort = proof.effort();
                return proof.won() >= (mode == 0 ? 1 : 0.8f);
            };
            const Level level = drawnLevel([&](int) { return drawLevel(*recipe, hard, chance); }, isFair);
            all.push_back({level, recipe, effort});
        }
        // Goes page by page and leaves the first level of each where it is. levelsInMode has to be
        // a multiple of levelsOnPage, or the last step would run past the end.
        for (auto first = all.begin(); first != all.end(); first += levelsOnPage) {
            const auto end = first + levelsOnPage;
            std::ranges::stable_sort(first + 1, end, {}, &Made::effort);
            for (auto one = first + 1; one != end; one++) {
                const auto isOther = [&](const Made& it) { return it.recipe != (one - 1)->recipe; };
                const auto next = std::find_if(one, end, isOther);
                // Brings the nearest level of another recipe forward and keeps the order of those
                // it passes: A A A B becomes A B A A. Where just one recipe is left, the rest
                // stays as it is.
                if (next != end) std::rotate(one, next, next + 1);
            }
        }
        file += formatText("- SaveKeyName: {0}\n  ModeLevels:\n", names[mode]);
        for (const Made& one : all) file += textOf(one.level);
    }
    writeFile("games/physics_drawing/slingshot_birds/levels.data", file);
}

}  // namespace physics_drawing::slingshot_birds
