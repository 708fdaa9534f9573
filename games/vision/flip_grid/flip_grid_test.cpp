/*
 * Opens the chart by its buttons and checks both ways to use it. The manual test goes through the
 * three sizes and counts the pictures, while the automatic one follows the marker over the whole
 * chart to the reloaded start page. Cells are reached as the grid's children, by the same index
 * that the game uses.
 */
#include "games/vision/flip_grid/flip_grid.h"

#include "games/vision/test_exercise.h"

namespace vision::flip_grid {

class FlipGridTest : public ExerciseTest {
protected:
    Ref<FlipBeatManager> game() { return findOne<FlipBeatManager>(); }
    Object& cell(int number) { return game()->SkinManager->object().child(number); }
};

TEST_F(FlipGridTest, TheChosenLineSetsTheSizeAndPicturesRepeatEvenly) {
    LocalPrefs::SetInt("FlipBeatDropdownSkin", 4);  // of seven pictures
    for (auto [line, size] : {std::pair{"20/50", 15.f}, {"20/40", 10.f}, {"20/30", 5.f}}) {
        open("FlipBeat");
        press("Level");
        press(line);
        press("手动");
        EXPECT_EQ(game()->TextScale->text, line);
        EXPECT_EQ(game()->TextTitle->text, "小图形");
        // Sizes 15, 10 and 5 are stored as 2, 1 and 0; the default of -1 makes a missing entry
        // fail.
        EXPECT_EQ(LocalPrefs::GetInt("FlipBeatDropdownLevel", -1), size / 5 - 1);

        std::map<std::string, int> copies;
        for (int i = 0; i < 40; i++) {
            EXPECT_EQ(cell(i).rectangle()->size(), Vec2(size));
            copies[cell(i).get<Image>()->picture.name()]++;
        }
        EXPECT_EQ(copies.size(), 7u);
        // 40 = 5 * 7 + 5, so five pictures come six times and the other two five times.
        for (auto& [name, count] : copies) EXPECT_TRUE(count == 5 || count == 6) << name;
    }
    // Longer than the 200 seconds of a marked round: a manual chart must not end by itself.
    runSeconds(240);
    EXPECT_TRUE(game()->PanelGame->on() && !game()->ImageTip->on());
}

TEST_F(FlipGridTest, TheMarkerVisitsEveryCellAndTheStartPageComesBack) {
    open("FlipBeat");
    press("自动");
    EXPECT_FALSE(game()->ImageTip->on());
    // The extra 2 seconds put each check well inside a cell's 5 seconds, away from the moment the
    // marker moves.
    runSeconds(game()->StartClips.length() + 2);
    for (int i = 0; i < 40; i++) {
        EXPECT_TRUE(game()->ImageTip->on());
        EXPECT_LT(glm::distance(game()->ImageTip->position(), cell(i).position()), 0.01f) << i;
        // The last step ends 201 seconds after the marker appeared, 1 second after it has to be
        // gone.
        runSeconds(i < 39 ? 5 : 4);
    }
    EXPECT_TRUE(game()->PanelGame->on() && !game()->ImageTip->on());
    runSeconds(game()->EndClips.length());
    EXPECT_TRUE(game()->PanelMain->on());
}

}  // namespace vision::flip_grid
