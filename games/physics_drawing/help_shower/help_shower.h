#pragma once
// Help shower: a finger makes the shower run, and its water carries a duck into the bathtub.
#include "engine/ui/parts/level_grid.h"
#include "engine/ui/parts/stars.h"
#include "engine/world/content.h"
#include "games/kit/kit_game.h"
#include "games/physics_drawing/help_shower/shower.h"
#include "games/physics_drawing/help_shower/sounds.h"
#include "games/physics_drawing/help_shower/stage.h"

namespace physics_drawing::help_shower {

class HelpShowerUiCanvas : public KitGame {
public:
    static inline Ref<HelpShowerUiCanvas> Instance;
    static inline int levelNumber = 0;  // played last; none since the app started

    Data<std::vector<Level>> levels;
    Ref<HelpShowerLevelStage> stage;
    Ref<Image> WaterImage;
    Ref<Image> Star2, Star3;
    Ref<Stars> overStars;
    std::vector<Ref<Text>> TextLevel;
    Ref<Text> TextScore, chapterScore;
    Ref<Object> ChapterPanel, chapters;
    Ref<LevelGrid> LevelPanel;
    std::vector<Ref<Object>> winOnly, lossOnly;  // on the end page

    int starNumber() const { return stars; }
    HelpShowerParticleGenerator& shower() const { return *stage->shower; }
    bool flows() const { return running() || stars == 0; }  // the water, even once the level is lost
    void SliderController();
    void GameOver();
    void GameOver2();

    void LevelLoad(int chapter);
    void LoadLevelTemplate(int level);
    void ButtonNext();
    void Toggle_Music(bool toggle);

    void created() override;
    void started() override;
    void begin(int) override;
    FIELDS_OF(KitGame, levels, stage, WaterImage, Star2, Star3, overStars, TextLevel, TextScore, chapterScore,
              ChapterPanel, chapters, LevelPanel, winOnly, lossOnly, LevelLoad, LoadLevelTemplate, ButtonNext,
              Toggle_Music)

private:
    const Level& level() const { return (*levels)[levelNumber - 1]; }
    void loseStar(Ref<Image>& star);
    void finish(bool won);

    int stars = 3, chosen = 0;
};

}  // namespace physics_drawing::help_shower
