/*
 * Plays the tracing game with simulated pen strokes and checks the stroke rules without a pen. The
 * fixture draws in the character's own units and looks the board up again at each use, since the
 * game removes it after the last character. Expected results are read from the ink lines left, the
 * next open stroke and the stored choices.
 */
#include "games/literacy/letter_tracing/letter_tracing.h"

#include "games/kit/game_test.h"
#include "games/kit/test_play.h"
#include "games/literacy/stroke_font/test_pen.h"

namespace literacy::letter_tracing {
using namespace stroke_font;

namespace {

class LetterTracingTest : public GameTest {
protected:
    Ref<Alphabet_WritingHandler> board() { return findOne<Alphabet_WritingHandler>(); }
    void draw(std::vector<Vec2> way, float step = 8) { drawOn(*board()->character, way, {0, 0}, step); }
    // Iterates over a copy of the parts, because the last stroke loads the next character and
    // replaces board()->letter during the loop.
    void write() {
        for (const auto& part : std::vector(board()->letter.parts)) draw(part.way);
    }
    size_t inkLines() { return board()->character->getAllBelow<Polyline>().size(); }
};

TEST_F(LetterTracingTest, AnUnsteadyHandWritesEveryCharacterButNeverBackwardsOrHalf) {
    for (char sign : std::string("ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789")) {
        const TracedLetter letter(letterOf(sign));
        for (const auto& part : letter.parts) {
            // Shifts the whole stroke 10 units in twelve directions, one less than the slack; the
            // numbers must stay the same.
            for (float angle = 0; angle < 360; angle += 30)
                EXPECT_EQ(letter.numbersAlong(part.way, turned({TracedLetter::slack - 1, 0}, angle)),
                          part.order)
                    << sign << part.priority << " at " << angle;
            // A dot has no length, so a reversed or halved dot says nothing about direction or
            // completeness.
            if (lengthOf(part.way) == 0) continue;
            EXPECT_NE(letter.numbersAlong({part.way.rbegin(), part.way.rend()}), part.order) << sign;
            EXPECT_NE(letter.numbersAlong({part.way.begin(), part.way.begin() + part.way.size() / 2}),
                      part.order)
                << sign;
        }
    }
}

TEST(LetterTracingCurve, KeepsItsEndsAndStaysShortForAScribble) {
    // Smoothness 0 counts as 1, so three control points give three places; the middle one is at t
    // = 0.5, where (1, 2) and (3, 2) blend to (2, 2).
    const auto bow = MakeSmoothCurve({{0, 0}, {2, 4}, {4, 0}}, 0);
    EXPECT_EQ(bow, (std::vector<Vec2>{{0, 0}, {2, 2}, {4, 0}}));
    EXPECT_EQ(MakeSmoothCurve({{0, 0}, {1, 1}}, 2.5f).size(), 4u);

    std::vector<Vec2> scribble;
    for (int i = 0; i <= 5000; i++) scribble.emplace_back(i, i % 7);
    const auto curve = MakeSmoothCurve(scribble, 10);
    // The 5001 places are thinned to 60 control points, and 60 times 10 gives 600.
    EXPECT_EQ(curve.size(), 600u);
    EXPECT_EQ(curve.front(), scribble.front());
    EXPECT_NEAR(curve.back().x, 5000, 0.01);
}

TEST_F(LetterTracingTest, WrongStrokesAreErasedAndAQuickRightOneStays) {
    open("AlphabetBoard", 0, true);
    EXPECT_FALSE(findControl("Level"));
    tapButton("开始");
    tapButton("Card-H");
    draw({{130, 200}, {130, 0}});         // too early
    draw({{0, 0}, {0, 200}});             // backwards
    draw({{0, 200}, {0, 60}});            // too short
    draw({{0, 200}, {0, 0}, {130, 0}});   // too far
    draw({{65, 170}, {0, 200}, {0, 0}});  // not from a point
    EXPECT_EQ(inkLines(), 0u);
    EXPECT_EQ(board()->letter.nextPart(), 0);

    // Outlasts the 0.3 second shake of the last mistake, so a tween found on the paper further
    // down would come from a new one.
    runSeconds(0.4);
    const Object& sheet = *board()->character;
    trace({screenPoint(sheet, {0, 200}), screenPoint(sheet, {0, 100})});
    shell()->openSettings();  // they take the pen away: a half stroke is no mistake
    letGo();
    tapButton("继续");
    EXPECT_TRUE(inkLines() == 0 && !hasTweens(*board()->sheet->paper));

    // The pen jumps the whole 200 units in one step; the stroke counts because the board fills in
    // the places between two frames.
    draw({{0, 200}, {0, 0}}, 200);
    EXPECT_EQ(inkLines(), 1u);
    EXPECT_EQ(board()->letter.nextPart(), 1);
}

TEST_F(LetterTracingTest, AllLettersFollowEachOtherAndThenTheGridOpensAgain) {
    open("AlphabetBoard", 0);
    tapButton("Card-A");
    // The grid holds 26 capitals and 26 small letters, so starting at A takes 52 characters to
    // reach the end.
    for (int i = 0; i < 52; i++) {
        ASSERT_EQ(board()->currentLetterIndex, i);
        write();
    }
    runSeconds(0.3);
    EXPECT_FALSE(board());
    EXPECT_TRUE(findControl("Card-z"));
}

TEST_F(LetterTracingTest, TheChildChoosesPlainDigitsWhenTheHostGivesNoLevelOfOurs) {
    open("AlphabetBoard", 2, true);
    for (const char* button : {"Content", "数字", "Level", "第二级", "开始", "Card-0"}) tapButton(button);
    EXPECT_EQ(LocalPrefs::GetInt("AlphabetBoardSkinsDropdown"), 1);
    EXPECT_EQ(LocalPrefs::GetInt("AlphabetBoardDifficultyDropdown"), 1);
    // The second level is the plain one, where the board makes no stroke numbers.
    EXPECT_FALSE(findOne<StrokeNumber>());
    for (int i = 0; i < 10; i++) write();
    runSeconds(0.3);
    EXPECT_TRUE(findControl("Card-9"));

    openAgain("AlphabetBoard", 0);
    EXPECT_EQ(LocalPrefs::GetInt("AlphabetBoardDifficultyDropdown"), 0);
}

}  // namespace
}  // namespace literacy::letter_tracing
