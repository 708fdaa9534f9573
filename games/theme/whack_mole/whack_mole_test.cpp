#include "games/theme/whack_mole/whack_mole.h"

#include "engine/device/pointer.h"
#include "games/theme/framework/theme_game_test.h"

namespace theme::whack_mole {

class WhackMoleTest : public ThemeGameTest {
protected:
    Ref<WhackMoleGame> game() { return findOne<WhackMoleGame>(); }

    // Waits until one is up; empty when the game ends first.
    Ref<WhackMole_Item> next(bool rascal) {
        while (game()->running()) {
            for (auto& hole : findAll<WhackMole_Item>())
                if (hole->box->touchable && hole->sr->color.a == 1 &&
                    (hole->Id < game()->cast.targets) == rascal)
                    return hole;
            runSeconds(0.1);
        }
        return {};
    }
    void hit(bool rascal) {
        if (auto hole = next(rascal)) tapOn(hole->object());
    }
};

TEST_F(WhackMoleTest, LevelAndMapSetThePointsAndAPictureCountsOnce) {
    struct Case {
        int level, map, holes, points;
    };
    for (const Case& one : {Case{0, 0, 5, 8}, {0, 1, 7, 9}, {2, 2, 9, 20}, {1, 3, 12, 17}}) {
        LocalPrefs::SetInt("WhackMoleLevelDropdown", one.map);
        LocalPrefs::SetInt("WhackMoleSkinDropdown", one.map);
        open("WhackMole", one.level);
        ASSERT_EQ(int(findAll<WhackMole_Item>().size()), one.holes);
        tapOn(findOne<WhackMole_Item>()->object());
        EXPECT_EQ(game()->Score, 100) << "an empty hole";

        Ref<WhackMole_Item> hole = next(true);
        for (int tap = 0; tap < 2; tap++) tapOn(hole->object());
        EXPECT_EQ(game()->Score, 100 + one.points);
        runSeconds(game()->_WhackMoleConfig.ClickWaitTime - 0.2);
        EXPECT_TRUE(hole->effect->shown()) << "it stays for its whole time from the hit";
        EXPECT_TRUE(hole->sr->picture.name().ends_with("-hit"));
        hit(false);
        EXPECT_EQ(game()->Score, 100);
    }
}

TEST_F(WhackMoleTest, EndsWithTheLastPointOrWhenTheTimeIsUp) {
    LocalPrefs::SetInt("WhackMoleLevelDropdown", 3);
    open("WhackMole", 1);
    for (int i = 0; i < 5; i++) hit(false);
    EXPECT_EQ(game()->Score, 15);
    hit(false);
    EXPECT_TRUE(shell()->overPage->shown());
    EXPECT_EQ(shell()->overScore->text, "0");

    for (int level : {0, 2}) {
        open("WhackMole", level);
        int hits = 0;
        for (; auto hole = next(true); hits++) tapOn(hole->object());
        EXPECT_GT(hits, 40);
        EXPECT_TRUE(shell()->overPage->shown());
        EXPECT_EQ(GameStatic::GameTrainScore, std::to_string(game()->Score));
        EXPECT_EQ(LocalPrefs::GetInt("WhackMolehistory"), game()->Score);
    }
}

TEST_F(WhackMoleTest, TheSettingsStopTheClockAndTheTapsButNotTheHoles) {
    playInTheme("ThemeWhackMole");
    shell()->openSettings();
    runSeconds(5.6);
    EXPECT_EQ(game()->Timer, 90);
    auto holes = findAll<WhackMole_Item>();
    EXPECT_TRUE(std::ranges::any_of(holes, [](auto& hole) { return bool(hole->sr->picture); }));
    for (auto& hole : holes) hole->pointerDown({});
    EXPECT_EQ(game()->Score, 100);
}

TEST_F(WhackMoleTest, EveryThemeHasOneThiefAndTwoFriends) {
    for (int theme = 0; theme < themes; theme++) {
        playInTheme("ThemeWhackMole", theme);
        for (int id = 0; id < 3; id++) EXPECT_TRUE(game()->cast.Asprites[id] && game()->cast.Bsprites[id]);
        Ref<WhackMole_Item> hole = next(true);
        EXPECT_NE(hole->sr->picture.name().find("huaixiao1"), std::string::npos);
        tapOn(hole->object());
        EXPECT_EQ(game()->Score, 113);
    }
    runSeconds(93);
    EXPECT_TRUE(findObject("Win"));
    EXPECT_EQ(LocalPrefs::GetInt("ThemeWhackMoleHistory"), 113);

    playInTheme("ThemeWhackMole");
    while (game()->running()) hit(false);
    EXPECT_TRUE(findObject("Fail"));
}

}  // namespace theme::whack_mole
