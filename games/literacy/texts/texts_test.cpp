#include "games/literacy/texts/texts.h"

#include <set>

#include "engine/base/text.h"
#include "engine/world/content.h"
#include "games/kit/game_test.h"

namespace literacy::texts {
namespace {

using TextsTest = GameTest;

TEST_F(TextsTest, TasksReadAsTheyWereDrawn) {
    struct Case {
        int level;
        std::initializer_list<double> draws;
        const char *name, *hint;
    };
    for (const Case& one : {Case{0, {0, 3, 6}, "3+6=9", "计算提示：3+6=?"},
                            {1, {1, 45, 54}, "99-54=45", "计算提示：99-54=?"},
                            {2, {2, 0, 11}, "0×11=0", "计算提示：0×11=？"},
                            {2, {3, 9, 11}, "99÷11=9", "计算提示：99÷11=？"}}) {
        sharedRandom().script(one.draws);
        const ShuXueClass task = *GetShuXueJieDuan(one.level);
        EXPECT_EQ(task.name, one.name);
        EXPECT_EQ(sourceLine(arithmetic, task), one.hint);
    }
    EXPECT_FALSE(GetShuXueJieDuan(3));
}

TEST_F(TextsTest, EveryTaskIsTrueAndFitsItsCells) {
    for (int i = 0; i < 6000; i++) {
        const std::string text = GetShuXueJieDuan(i % 3)->name;
        ASSERT_TRUE(isTrueEquation(text)) << text;
        ASSERT_LE(textLength(text), i % 3 == 0 ? 5 : 8) << text;
    }
    for (const char* text : {"0÷0=0", "7÷2=3", "2+2=5", "+2=2", "2+2×4", "1+1+1=3"})
        EXPECT_FALSE(isTrueEquation(text)) << text;
}

TEST_F(TextsTest, TheShuffleNeverLeavesTheLastOneLast) {
    for (int i = 0; i < 400; i++) {
        std::vector<int> bag(2 + i % 5);
        bag.back() = 1;
        ASSERT_EQ(Outoforder(bag).back(), 0);
    }
}

TEST_F(TextsTest, TextsOfALevelAreEquallyLongAndTheLinesBelowGiveNothingAway) {
    const auto all = loadData<TL_Item>("games/literacy/texts/texts.data");
    for (int kind : {idioms, english})
        for (int level = 0; level < 3; level++) {
            std::set<std::string> seen;
            for (const TL_Item::Item& item : all->Skin[kind].Difficulty[level].item) {
                EXPECT_EQ(textLength(item.name), (std::array{4, 5, 8}[level])) << item.name;
                EXPECT_TRUE(seen.insert(item.name).second) << item.name;
                for (const std::string& hidden : characters(item.name))
                    EXPECT_EQ((item.connet + item.provenance).find(hidden), std::string::npos) << item.name;
            }
            EXPECT_GE(seen.size(), 20u);
        }
}

}  // namespace
}  // namespace literacy::texts
