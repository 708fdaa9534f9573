#pragma once
// Draw a line to the glass: the child draws one line, and water runs along it into a glass.
#include "engine/ui/parts/level_grid.h"
#include "engine/ui/parts/stars.h"
#include "engine/world/content.h"
#include "games/kit/kit_game.h"
#include "games/physics_drawing/draw_line_to_glass/pen.h"
#include "games/physics_drawing/draw_line_to_glass/stage.h"

namespace physics_drawing::draw_line_to_glass {

constexpr int maxLevel = 200;
std::string starKey(int level);  // −1: locked, 0: open, else its latest stars

// The child draws a line. Once the finger lifts, water flows, and has six seconds to fill the glass.
class HCDL_GameManager : public KitGame {
public:
    static inline Ref<HCDL_GameManager> instance;
    static inline int currLevel = 1;      // from 1; −1 after the last one
    static inline bool toLevels = false;  // the scene opens with their page, since the child comes from one

    Data<std::vector<Level>> Golist;
    Ref<Stage> stage;
    Ref<GlassPen> pen;
    Ref<Image> slider;              // the ink
    std::vector<Ref<Image>> stars;  // on it: the last one goes first
    std::vector<Ref<Text>> levelText;
    Ref<Text> PercentText;
    std::vector<Ref<Object>> WinStar;
    std::vector<Ref<Object>> winPanel, losePanel;  // what belongs to only one of the two
    Ref<LevelGrid> levels;
    Ref<Object> hint;
    Sound failed, win, star;
    Sound unlock;  // a level is chosen that is new
    int needWater = 50;

    bool canDraw = true, IsWin = false;
    float ink = 1;
    int starCount = 3;

    void spend(float length);
    void StopDraw();
    void Win();

    void StartGame();
    void LoadScene(int level);
    void Reload();
    void Home();
    void NextLevel();
    void Hint();

    void created() override;
    void started() override;
    void begin(int) override;
    FIELDS_OF(KitGame, Golist, stage, pen, slider, stars, levelText, PercentText, WinStar, winPanel,
              losePanel, levels, hint, failed, win, star, unlock, needWater, StartGame, LoadScene, Reload,
              Home, NextLevel, Hint)

private:
    const Level& level() const { return (*Golist)[size_t(playing - 1) % Golist->size()]; }
    Routine Restart();
    Routine showStars();

    int playing = 1;
};

}  // namespace physics_drawing::draw_line_to_glass
