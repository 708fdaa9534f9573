#include "games/sorting/clear_path/clear_path.h"
#include "games/kit/game_test.h"
#include "games/kit/test_play.h"
#include "games/sorting/clear_path/level_maker.h"
#include "games/sorting/sorting_kit/shop.h"

namespace sorting::clear_path {
namespace {
constexpr const char* levelsPath = "games/sorting/clear_path/levels.data";

class ClearPathLevels : public GameTest {};

class ClearPath : public GameTest {
protected:
    void play(int number) {
        LocalPrefs::SetInt("CommandExpertSceneSaved", number);
        LocalPrefs::SetInt("CommandExpertFirst", 1);
        LocalPrefs::SetInt("CommandExpertMenu", 0);
        open("CommandExpert");
        runSeconds(2.5);
    }
    // All of them side by side and free to go: these colours, for these boxes.
    void playRow(const std::string& colors, const std::string& boxes) {
        std::string top, up;
        for (char color : colors) top += {color, ' '}, up += "^ ";
        top.pop_back();
        auto source = std::make_shared<TextSource>(TextSource({}));
        source->files[levelsPath] = "- {boxes: " + boxes + ", map: ['" + top + "', '" + up + "', " +
                                    "'+<+<+<+<+>+>+>+>+', '        ^        ', '        =        ']}";
        forgetContent();
        ownLevel = addContentSource(source);
        play(2);
    }
    static CommandExpertLevelProperties& level() { return *CommandExpertGameLoop::Instance()->curLevel; }
    static void send(const std::vector<int>& places, double wait = 2.5) {
        for (int place : places) {
            tapOn(level().items.at(level().items.size() - 9 + place)->object());
            runSeconds(wait);
        }
    }
    static std::string row() {
        std::string signs;
        for (auto& slot : CommandExpertSlotManager::Instance()->Slots)
            signs += slot->IsFull() ? colorSigns[size_t(slot->MyItem->Color)] : '.';
        return signs;
    }

    std::shared_ptr<void> ownLevel;
};
}  // namespace

TEST_F(ClearPathLevels, DISABLED_Write) { writeFile(levelsPath, levelsFile()); }

TEST_F(ClearPathLevels, EachCanBeWonWithNobodyLeft) {
    const Data<Levels> levels = loadData<Levels>(levelsPath);
    ASSERT_EQ(levels->size(), levelCount);
    for (int i = 0; i < levelCount; i++) {
        const Network network(levels->at(i));
        const size_t items = std::ranges::count_if(network.stops, [](auto& stop) { return bool(stop.item); });
        EXPECT_EQ(items, network.boxes.size() * network.seats) << "level " << i + 1;
        EXPECT_EQ(solve(network).size(), items) << "level " << i + 1;
        EXPECT_FALSE(deceives(network)) << "level " << i + 1;
    }
    EXPECT_TRUE(solve(Network({.map = {"=>B>B>B>G>G>G>R>R>R  "}, .boxes = "RBG"})).empty());
}

// The proof of the levels is worth something only if the screen plays as the rules do.
TEST_F(ClearPath, PathsOpenAndBoxesFillAsTheRulesSay) {
    int gems = 0;
    for (int number : {1, 13, levelCount}) {
        play(number);
        Sent sent = 0;
        for (int next : solve(level().network)) {
            const std::vector<int> free = freeToGo(level().network, sent);
            for (int stop = 0; stop < int(level().items.size()); stop++)
                if (Ref<CommandExpertItem> item = level().items[stop]; item && !item->used) {
                    const bool open = std::ranges::count(free, stop);
                    ASSERT_NEAR(item->object().localScale().x, open ? 1 : 0.7, 1e-3) << number;
                    if (!open) item->Click();
                }
            ASSERT_EQ(holdingSlots - std::ranges::count(row(), '.'),
                      standingAfter(level().network, sent).held);
            tapOn(level().items[next]->object());
            sent |= Sent(1) << next;
            runSeconds(2.6);
        }
        EXPECT_TRUE(isShown("Game/Won")) << number;
        EXPECT_EQ(LocalPrefs::GetInt("CommandExpertGem"), gems += level().LevelPrize);
    }
    tapButton("下一关");
    runSeconds(1);
    EXPECT_EQ(UIManager::Instance()->LevelText->text, "第121关");
    EXPECT_TRUE(GameManager::Instance()->IsPlaying());
}

TEST_F(ClearPath, TheRowIsSortedAndServesTheNextBox) {
    playRow("GBGRRRBBG", "RBG");
    EXPECT_NEAR(level().Boxes[2]->object().position().x, -10.4, 1e-3);
    EXPECT_NEAR(level().Boxes[0]->object().localScale().x, 1.25, 1e-3);
    send({0, 1, 1, 2});
    EXPECT_EQ(row(), "BGG..");
    send({3, 4, 5}, 0);
    runSeconds(3);
    EXPECT_EQ(row(), "GG...");
    send({6, 7, 8}, 0);
    runSeconds(3);
    EXPECT_TRUE(isShown("Game/Won"));
}

TEST_F(ClearPath, AFullRowLosesAfterASecondAndOneMoreAtOnce) {
    for (bool oneMore : {false, true}) {
        playRow("GBGRRRBBG", "RBG");
        send({0, 1, 2, 6});
        send({7}, 0.5);
        if (oneMore) send({8}, 0);
        EXPECT_EQ(GameManager::Instance()->IsPlaying(), !oneMore);
        runSeconds(0.6);
        EXPECT_TRUE(GameManager::Instance()->over() && !isShown("Game/Lost"));
        runSeconds(1);
        EXPECT_TRUE(isShown("Game/Lost"));
        EXPECT_EQ(row(), "BBGGB");
    }
}

TEST_F(ClearPath, WhoeverTapsQuicklyWinsToo) {
    for (int number = 1; number <= levelCount; number++) {
        play(number);
        for (int next : solve(level().network)) {
            tapOn(level().items[next]->object());
            runSeconds(0.5);
        }
        runSeconds(3);
        EXPECT_TRUE(isShown("Game/Won")) << number;
    }
}

TEST_F(ClearPath, ArrivalsDuringAPauseLoseNobody) {
    playRow("GBGRRRBBG", "RBG");
    send({0, 1, 2, 6, 3, 5});
    send({4, 7}, 0);  // the box fills, and the row with it
    findObject("Game/Play/BtnSetting")->get<Button>()->press();
    runSeconds(3);
    EXPECT_EQ(row(), "BBGGB");
    tapButton("继续");
    runSeconds(2);
    EXPECT_EQ(row(), ".....");
    send({8});
    EXPECT_TRUE(isShown("Game/Won"));
}

TEST_F(ClearPath, AHatIsTriedOnInTheShopAndWornOnceBought) {
    LocalPrefs::SetInt("CommandExpertGem", 20);
    open("CommandExpert");
    tapButton("商店");
    tapButton("15");
    tapOn(ShopManager::Instance()->CreatedShopItemUIs[5]->IconImage->object());
    EXPECT_TRUE(isShown("Mirror/Crown"));
    tapButton("BtnBack");
    tapButton("商店");
    EXPECT_TRUE(isShown("Mirror/Crown"));
    tapButton("BtnBack");
    tapButton("开始");
    runSeconds(1);
    EXPECT_TRUE(isShown("Hats/Bow") && !isShown("Hats/Crown"));
}

}  // namespace sorting::clear_path
