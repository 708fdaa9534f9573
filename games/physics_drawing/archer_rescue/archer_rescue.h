#pragma once
// Archer rescue: the child pulls a bow and shoots through ropes, so that friends fall onto their cushions.
#include "engine/ui/parts/level_grid.h"
#include "engine/world/content.h"
#include "games/kit/hint_hand.h"
#include "games/kit/kit_game.h"
#include "games/physics_drawing/archer_rescue/bow.h"
#include "games/physics_drawing/archer_rescue/stage.h"

namespace physics_drawing::archer_rescue {

// A star marks a level that was won quickly.
class RTMLevelChoose : public Component {
public:
    Data<std::vector<Level>> levels;
    Ref<LevelGrid> grid;
    Ref<Text> totalStarText;

    void LoadLevel(int level);

    void started() override;
    FIELDS(levels, grid, totalStarText, LoadLevel)
};

class RTMGameManager : public KitGame {
public:
    static inline Ref<RTMGameManager> instance;
    static inline int levelNumber = 1;  // the one to play, as long as the app runs

    Data<std::vector<Level>> levels;
    Ref<Stage> stage;
    Ref<RTMBowManager> bow;
    Ref<Text> arrow, levelText;
    Ref<Object> OutOfArrow, nextBtn, againBtn;
    Ref<HintHand> tutorial;         // of the first level, until the first shot
    std::vector<Ref<Image>> faces;  // of friends on the last page
    Picture worried;                // once it is lost

    int arrowCurrent = 0, score = 0;
    int RemainMonsters = 0;  // friends who still hang
    bool firedFirstShoot = false;

    void ArrowFinish();
    void Rescued(int points);
    void Fail();
    void NextLevel();

    void created() override;
    void begin(int) override;
    void frame() override;
    FIELDS_OF(KitGame, levels, stage, bow, arrow, levelText, OutOfArrow, nextBtn, againBtn, tutorial, faces,
              worried, NextLevel)

private:
    const Level& level() const { return (*levels)[levelNumber - 1]; }
    void finish(bool won);
};

}  // namespace physics_drawing::archer_rescue
