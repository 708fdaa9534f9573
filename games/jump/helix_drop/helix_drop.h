#pragma once
// Helix drop: a ball bounces on a tower of wooden rings, and the child turns the tower so that it falls
// through the gaps, down to the flower. After three rings without a bounce it smashes the next one, thorns
// and all.
#include "engine/draw/camera.h"
#include "engine/ui/text.h"
#include "games/jump/helix_drop/ball.h"
#include "games/kit/kit_game.h"
#include "games/kit/per_scene.h"

namespace jump::helix_drop {

// They go on until the app closes, or the child begins anew.
inline PerScene<int> currentLevel(0), score(0);

class SpiraldropUI : public KitGame {
public:
    Ref<SpiraldropBase> BaseGame;
    Ref<SpiraldropMc> McGame;
    Ref<Object> waiting;  // its double on the start page
    Ref<Text> txt_chapter, startChapter, startScore;
    Material Platform_Ref;  // of all wood
    Ref<Camera> camera;
    std::vector<Background> skies;  // by level
    Sound arrived;
    Ref<Particles> petals;

    void Revive();

    void started() override;
    void begin(int level) override;
    void ended(bool won) override;
    void leaving(bool toStartPage) override;
    FIELDS_OF(KitGame, BaseGame, McGame, waiting, txt_chapter, startChapter, startScore, Platform_Ref, camera,
              skies, arrived, petals, Revive)

private:
    void finish();
    Routine goOn();
};

}  // namespace jump::helix_drop
