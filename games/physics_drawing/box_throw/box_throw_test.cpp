/*
 * Checks the game in its scene: that the stored levels can be won, how progress and the list
 * behave, and how ball, fan, button and colors work. The last test is a tool that makes the level
 * file: it draws levels, keeps those that are new, fair and proven, measures how hard they are for
 * a beginner, and sorts them in rooms of ten. The helpers at the top serve this tool.
 */
#include "games/kit/level_recipes.h"
#include "games/kit/list_text.h"
#include "games/physics_drawing/box_throw/box_test.h"
#include "games/physics_drawing/box_throw/level_maker.h"
#include "games/physics_drawing/box_throw/things.h"

namespace physics_drawing::box_throw {
namespace {
class BoxThrow : public BoxTest {};

// Writes one level as an entry of the level file. What equals the default in Level or Thing is
// left out. Pulls are drawn in hundredths already, so two decimals keep the throw that was tried.
std::string textOf(const Level& level) {
    auto point = [](Vec2 at) { return formatText("[{0}, {1}]", rounded(at.x, 2), rounded(at.y, 2)); };
    auto thing = [&](const Thing& it) {
        // In the order of Kind, whose value is the index.
        constexpr const char* kinds[] = {"carton", "board", "cushion", "fan", "button"};
        return std::string("{kind: ") + kinds[size_t(it.kind)] + ", at: " + point(it.at) +
               (it.size != Vec2(0) ? ", size: " + point(it.size) : "") +
               (it.turn != 0 ? ", turn: " + toText(it.turn) : "") +
               (it.to != Vec2(0) ? ", to: " + point(it.to) : "") + "}";
    };
    return "- {box: " + point(level.box) + (level.size != 1 ? ", size: " + toText(level.size) : "") +
           (level.things.empty() ? "" : ", things: " + listText(level.things, thing)) +
           ", pull: " + point(level.pull) + "}\n";
}

// A level that was accepted, with what sorting needs: the beginner's average throws, and whether
// its recipe is shown for the first time. Recipes are compared by address.
struct Drawn {
    const Recipe* recipe;
    Level level;
    float throws;
    bool isNew;
};
// The levels of a room, from this number on. They get harder, but what is new keeps its place and comes
// before its like, and neighbours differ. `left` are the easier first. False where it can't be.
bool order(const std::vector<Drawn>& left, int number, const Recipe* before, std::vector<Drawn>& ordered) {
    // Takes the easiest level that fits this number and tries to order the rest behind it. If that
    // fails, it is taken off again and the next easiest gets its turn, so a failure leaves
    // `ordered` as it was.
    for (size_t i = 0; i < left.size(); i++) {
        const Drawn& next = left[i];
        const int from = next.recipe->from;
        // The first recipe fills both level 1 and level 2, so at 2 a new level has to come from 1.
        // For the same reason 2 may repeat its neighbour's recipe.
        const bool fits = next.isNew ? from == (number == 2 ? 1 : number) : from < number;
        if (!fits || (next.recipe == before && number != 2)) continue;
        std::vector<Drawn> others = left;
        others.erase(others.begin() + long(i));
        ordered.push_back(next);
        if (order(others, number + 1, next.recipe, ordered)) return true;
        ordered.pop_back();
    }
    return left.empty();
}

// Won by nearly the same throw.
bool isLike(const Level& one, const Level& other) {
    // Both must be close: the same pull into a box elsewhere is another level.
    return glm::distance(one.pull, other.pull) < 0.15f && glm::distance(one.box, other.box) < 0.4f;
}
}  // namespace

TEST_F(BoxThrow, EveryLevelIsWonByItsSolution) {
    const auto levels = loadData<std::vector<Level>>("box_throw/levels.data");
    ASSERT_EQ(int(levels->size()), levelCount);
    for (int number = 1; const Level& level : *levels) {
        const LevelProof proof = proofOf(level, {{"exact"}, {"slow", 0.8f, 10}, {"trembling", 0.15f, 25}});
        // Stricter than the 0.8 with which the tool below accepts a level.
        EXPECT_EQ(proof.won(), 1) << "level " << number << "\n" << proof;
        number++;
    }
}

TEST_F(BoxThrow, AHitLeadsOnAndTheNextDayGoesOnThere) {
    open("BoxThrow", 3, true);
    tapButton("开始");
    runSeconds(1);
    PlayingHand hand({}, [] { return true; });
    solve(hand);
    EXPECT_TRUE(isWon());
    EXPECT_EQ(LocalPrefs::GetInt("levelNos"), 1) << "at once: the course may end now";
    // After a hit a press must not set a ball down, or it would put the state back into play.
    tapAt(pointOnScreen(throwPlace));
    EXPECT_TRUE(isWon());
    // Longer than the 2.6 seconds from a hit to the next level.
    runSeconds(3);
    EXPECT_EQ(state().CurrentLevel, 1);
    EXPECT_EQ(textAt("Game/Play/Page/Score"), "第2关");
    EXPECT_FALSE(isShown("Game/Play/Page/BtnNext")) << "not won yet";
    tapButton("BtnBefore");
    EXPECT_EQ(state().CurrentLevel, 0);
    tapButton("BtnNext");
    EXPECT_EQ(state().CurrentLevel, 1);

    open("BoxThrow", 3, true);
    EXPECT_EQ(state().CurrentLevel, 1);

    // More than there are levels: the start falls back to the last one, and going on from there
    // leads to the first.
    LocalPrefs::SetInt("levelNos", 400);
    open("BoxThrow", 3, true);
    EXPECT_EQ(state().CurrentLevel, levelCount - 1);
    game().onNextLevel();
    EXPECT_EQ(state().CurrentLevel, 0);
    game().onPreviousLevel();
    EXPECT_EQ(state().CurrentLevel, 0);
}

TEST_F(BoxThrow, TheListOpensAtTheLevelInPlay) {
    // With progress 9 the first page has ten open tiles. With 10, the eleventh level opens the
    // second page and is its one open tile.
    for (auto [reached, first, tiles] : {std::tuple(9, "1", 10), {10, "11", 1}}) {
        LocalPrefs::SetInt("levelNos", reached);
        open("BoxThrow", 3, true);
        tapButton("开始");
        tapButton("BtnLevels");
        EXPECT_EQ(openTiles(), tiles);
        EXPECT_EQ(findAll<LevelTile>()[0]->number->text, first);
        // The list switches the throwing area off, so no ball may appear here.
        tapAt(pointOnScreen(throwPlace + Vec2(-2.8f, -2.4f)));  // beside the tiles
        EXPECT_FALSE(game().launcher->ballObj);
    }
    tapButton("11");
    EXPECT_EQ(state().CurrentLevel, 10);
    runSeconds(0.4);  // or it would be a second tap
    tapAt(pointOnScreen(throwPlace));
    EXPECT_TRUE(game().launcher->ballObj);
}

TEST_F(BoxThrow, TheBallFliesByTheSquareOfThePull) {
    openLevel(0);
    const TBObjectThrowScript& launcher = *game().launcher;
    // Drags from the place to throw from through these offsets, lets go and returns the ball's
    // speed. The pull counts as way times length times 1.2: 1 gives 1.2 and 2 gives 4.8. If the
    // finger leaves the area, the length stays at its last value inside, while the way goes on: 4
    // * 1 * 1.2.
    auto speedAfter = [&](const std::vector<Vec2>& way) {
        std::vector<Vec2> onScreen;
        for (Vec2 point : way) onScreen.push_back(pointOnScreen(throwPlace + point));
        carry(onScreen[0], onScreen);
        letGo(0.04);
        return launcher.ballObj ? flat(launcher.ballObj->get<Body3D>()->velocity) : Vec2(0);
    };
    // What gravity may add in the 0.06 seconds around letting go.
    constexpr float fallen = 9.81f * 0.06f;
    feed(FingerDown{2, {1900, 20}});  // a hand that rests
    EXPECT_NEAR(speedAfter({{0, 0}, {-1, 0}}).x, 1.2f, 0.02f);
    EXPECT_NEAR(speedAfter({{0, 0}, {-2, 0}}).x, 4.8f, 0.02f);
    EXPECT_NEAR(speedAfter({{0, 0}, {0, -2}}).y, 4.8f, fallen);
    EXPECT_NEAR(glm::length(speedAfter({{0, 0}})), 0, fallen) << "it only falls";
    // Outside the area the length stays, and the way still counts.
    EXPECT_NEAR(speedAfter({{0, 0}, {1, 0}, {4, 0}}).x, -1.2f * 4, 0.02f);

    EXPECT_TRUE(launcher.ballObj);
    // A press beside the area takes the ball away and sets no new one down.
    tapAt(pointOnScreen(Vec2(0, 0)));
    EXPECT_FALSE(launcher.ballObj);
}

TEST_F(BoxThrow, AFanLiftsWhatIsInItsAir) {
    const Level level{.box = {5, floorHeight}, .things = {{Kind::fan, {0, floorHeight}}}};
    // The air reaches from about 1.1 left of the fan's foot to 0.6 right of it, the same width
    // that the level maker keeps free.
    for (auto [x, lifts] : {std::pair(-1.1f, false), {-0.9f, true}, {0.4f, true}, {0.6f, false}}) {
        openLevel(level);
        flight(Vec2(0), 0);
        game().launcher->ballObj->setPosition(Vec2(x, 0));
        runSeconds(0.4);
        // The ball starts at height 0, so without the fan it would be below that by now.
        EXPECT_EQ(game().launcher->ballObj->position().y > 0, lifts) << x;
    }
}

TEST_F(BoxThrow, AButtonOpensTheLidForTwoSecondsOrUntilTheNextPress) {
    const Level level{.box = {5, floorHeight},
                      .things = {{Kind::button, {0, floorHeight}, {2, 0.2f}, 0, {5, 0}}}};
    openLevel(level);
    // The flap opens by moving out of the plane in which balls fly.
    auto isOpen = [] { return findOne<TBPushButtonScript>()->TaskAnim->object().child(0).position().z > 1; };
    auto press = [&] {
        flight(Vec2(0), 0);
        game().launcher->ballObj->setPosition(Vec2(0, -1.5f));
        runSeconds(0.9);
        // Taken away, so that it can't press a second time by itself.
        game().launcher->removeBall();
    };
    press();
    EXPECT_TRUE(isOpen());
    runSeconds(2);
    EXPECT_FALSE(isOpen());
    press();
    EXPECT_TRUE(isOpen());
    tapAt(pointOnScreen(Vec2(2, 0)));
    runSeconds(0.4);
    EXPECT_FALSE(isOpen());

    // What rolls back after a miss presses nothing.
    flight(Vec2(0), 0);
    game().launcher->ballObj->setPosition(Vec2(1.5f, floorHeight + 0.35f));
    game().launcher->ballObj->get<Body3D>()->velocity = Vec3(-1.5f, 0, 0);
    runSeconds(1);
    // Makes sure that the ball did roll towards the button; otherwise a closed lid would prove
    // nothing.
    EXPECT_LT(game().launcher->ballObj->position().x, 1.4f);
    EXPECT_FALSE(isOpen());
}

TEST_F(BoxThrow, RoomAndBoxChangeTheirColorEveryTenLevels) {
    open("BoxThrow", 3, true);
    TBThemeController& room = *TBThemeController::InstanceTheme;
    const TBBoxThemeController& box = *TBBoxThemeController::instance;
    Model part;
    // The numbers count from 0, as the box does, while the room counts from 1. 9 is still the
    // first color and 10 the second; after 49 all is black, and from 60 on the flaps are, too.
    for (auto [number, wall, body, flap] : {std::tuple(9, &room.TBlue, &box.TBlue, &box.TBlueCap),
                                            {10, &room.TGreen, &box.TGreen, &box.TGreenCap},
                                            {49, &room.TYellow, &box.TYellow, &box.TYellowCap},
                                            {55, &room.TBlack, &box.TBlack, &box.TBlackCap},
                                            {60, &room.TBlack, &box.TBlack, &box.TBlack}}) {
        room.setTheme(number + 1);
        EXPECT_EQ(room.BGRenderer->own().picture, *wall) << number;
        box.setboxTheme(number, part);
        EXPECT_EQ(part.own().picture, *body) << number;
        box.setboxCapTheme(number, part);
        EXPECT_EQ(part.own().picture, *flap) << number;
    }
}

// Left out of normal runs by its prefix, as it writes over the level file. The fixed seed makes
// the draws repeatable.
TEST_F(BoxThrow, DISABLED_WriteLevels) {
    constexpr int enoughDraws = 3000;  // for a level that is unlike all others
    Random chance(1);
    const Flight fly = [](Level level, Vec2 pull) {
        // While things are being placed the box is still at (0, 0), where the ball could hit it.
        // The level is a copy, so the move stays in here.
        if (level.box == Vec2(0)) level.box = {40, 0};  // out of its way
        lay(level);
        return flight(pull);
    };
    // Most throws that are nearly the same win it, too.
    auto isFair = [&](const Level& level, float farOff) {
        int won = 0;
        // Eight pulls around the solution, 45 degrees apart; five must win, and so must the
        // solution itself. It flies last because isWon() tells of the latest throw.
        for (int i = 0; i < 8; i++) {
            fly(level, level.pull + turned({farOff, 0}, float(i) * 45));
            won += isWon();
        }
        fly(level, level.pull);
        return isWon() && won >= 5;
    };
    std::vector<Drawn> room, all;
    std::string file = "# Made by level_maker.cpp.\n";
    const Recipe *recipe = nullptr, *before = nullptr;
    openLevel(0);
    for (int number = 1; number <= levelCount; number++) {
        recipe = &recipeAfter(recipe, number, chance);
        // How far off a throw may be: 0.15 at level 10, and 0.08 from level 20 on.
        const float farOff = mix(0.22f, 0.08f, std::min(1.0f, float(number) / 20));
        int draws = 0;
        auto isNew = [&](const Level& one) {
            // After too many draws a similar level is accepted, so that the search comes to an
            // end.
            return draws > enoughDraws || std::ranges::none_of(all, [&](const Drawn& other) {
                       return other.recipe == recipe && isLike(one, other.level);
                   });
        };
        auto draw = [&](int before) {
            draws = before;
            return drawLevel(number, *recipe, fly, chance);
        };
        const Level level = drawnLevel(draw, [&](const Level& one) {
            // The cheap comparison comes first, then nine flights, then the proof with whole
            // hands.
            if (!isNew(one) || !isFair(one, farOff)) return false;
            const bool won = proofOf(one).won() >= 0.8f;
            // The proof has opened and played scenes of its own; the next draw needs a started one
            // to lay levels in.
            openLevel(0);
            return won;
        });
        room.push_back(
            {recipe, level, throwsOfBeginner(level, chance), number <= 2 || recipe->from == number});
        all.push_back(room.back());
        if (number % 10 != 0) continue;
        std::ranges::stable_sort(room, {}, &Drawn::throws);
        std::vector<Drawn> ordered;
        EXPECT_TRUE(order(room, number - 9, before, ordered));
        for (const Drawn& one : ordered) file += textOf(one.level);
        // The last recipe is handed on below, so that neighbours also differ from one room to the
        // next.
        before = ordered.back().recipe;
        room.clear();
        // Holds all rooms made so far, so the file is complete up to here after each ten.
        writeFile("games/physics_drawing/box_throw/levels.data", file);
    }
}

}  // namespace physics_drawing::box_throw
