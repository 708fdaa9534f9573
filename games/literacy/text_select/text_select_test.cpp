#include "games/literacy/text_select/text_select.h"

#include <set>

#include "engine/base/text.h"
#include "games/kit/game_test.h"
#include "games/kit/test_play.h"
#include "games/literacy/text_select/question.h"

namespace literacy::text_select {
namespace {

class TextSelectTest : public GameTest {
protected:
    Ref<TS_GameManager> game() { return findOne<TS_GameManager>(); }
    int rightPlace() {
        int place = 0;
        while (!game()->option(place).IsAsner) place++;
        return place;
    }
    int blanksSeen() {
        return int(std::ranges::count_if(findAll<TextCell>(), [](auto& cell) { return cell->gap->shown(); }));
    }
};

TEST_F(TextSelectTest, OnlyOneOptionIsRight) {
    for (int i = 0; i < 300; i++) {
        const Question question = questionFor("5+0=5", 1, characters("+-×÷1234567890"));
        ASSERT_EQ(std::set(question.options.begin(), question.options.end()).size(), 3u);
        for (int place = 0; place < 3; place++) {
            const int blank = question.blanks[0];
            const std::string filled = std::string("5+0=5").replace(blank, 1, question.options[place]);
            ASSERT_EQ(texts::isTrueEquation(filled), place == question.right) << filled;
        }
    }
}

TEST_F(TextSelectTest, TheHardestLevelHidesOneCharacterInEachHalf) {
    for (int i = 0; i < 50; i++) {
        const Question two = questionFor("aaaabbbb", 2, characters("xyz"));
        ASSERT_EQ(two.options[two.right], "a  b");
        const Question one = questionFor("aaaa", 2, characters("xyz"));
        ASSERT_EQ(one.options[one.right], "a");
        ASSERT_EQ(one.options[(one.right + 1) % 4].size(), 4u);
    }
}

TEST_F(TextSelectTest, AWrongTapChangesNothingAndARightOneLeadsOn) {
    for (int kind = 0; kind < 3; kind++)
        for (int level = 0; level < 3; level++) {
            LocalPrefs::SetInt("TextSelectSkinsDropdown", kind);
            openAgain("TextSelect", level);
            tapButton("开始");
            EXPECT_EQ(LocalPrefs::GetInt("TextSelectDifficultyDropdown"), level);
            EXPECT_EQ(int(findAll<TS_Item>().size()), 2 + level);
            EXPECT_EQ(game()->page->provenance->object().shown(), kind != texts::arithmetic);

            tapOn(game()->option(rightPlace() == 0).object());
            EXPECT_EQ(blanksSeen(), level == 2 ? 2 : 1);
            for (int twice = 0; twice < 2; twice++) tapOn(game()->option(rightPlace()).object());
            EXPECT_EQ(blanksSeen(), 0);
            runSeconds(2.5);
            EXPECT_EQ(game()->index, 1);
        }

    std::set<std::string> pool;
    for (const std::string& line : *game()->HanZi)
        for (const std::string& sign : characters(line)) pool.insert(sign);
    EXPECT_EQ(pool.size(), 2304u);
}

TEST_F(TextSelectTest, AGamepadPlaysEveryKindAtTheCoursesLevelAndStoresNothing) {
    GameStatic::InputModel = InputModel::Gamepad;
    input.feed(PadPlugged{true});
    auto answer = [&] {
        const PadButton way =
            std::array{PadButton::up, PadButton::down, PadButton::left, PadButton::right}[rightPlace()];
        tapPad(way, 2.5);
    };
    std::set<int> kinds;
    for (int i = 0; i < 30 && (kinds.size() < 3 || game()->skin != texts::idioms); i++) {
        openAgain("TextSelectVR", 2);
        kinds.insert(game()->skin);
    }
    EXPECT_EQ(kinds.size(), 3u);

    Ref<TS_GameManager> first = game();
    for (size_t left = game()->tL_Item->Skin[texts::idioms].Difficulty[2].item.size(); left > 0; left--)
        answer();
    EXPECT_FALSE(first);
    EXPECT_EQ(sceneName(), "TextSelectVR");
    EXPECT_TRUE(game()->asking());
    EXPECT_FALSE(LocalPrefs::HasKey("TextSelectSkinsDropdown") ||
                 LocalPrefs::HasKey("TextSelectDifficultyDropdown"));
}

}  // namespace
}  // namespace literacy::text_select
