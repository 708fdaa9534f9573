#pragma once
// A chick sits in its nest at the end of a plank road, and weasels with napkins come along it in rounds. What
// is built beside the road drives them away.
#include <map>

#include "engine/draw/sprite.h"
#include "engine/draw/world_text.h"
#include "engine/media/sound.h"
#include "engine/ui/text.h"
#include "engine/world/content.h"
#include "engine/world/pool.h"
#include "games/action/chicken_defence/progress.h"
#include "games/action/chicken_defence/stages.h"
#include "games/kit/hint_hand.h"
#include "games/kit/kit_game.h"

namespace action::chicken_defence {

class PeotectChickenGridPoint;
class PeotectChickenMapMaker;
class Attackable;

class PeotectChickenGameController : public KitGame {
public:
    static inline Ref<PeotectChickenGameController> Instance;
    static inline int currentStage = 0;  // chosen in the menu

    Data<std::vector<PeotectChickenStage>> stages;
    Ref<Object> templates;  // everything that comes and goes, by its name
    Ref<PeotectChickenMapMaker> mapMaker;
    Ref<Object> towerListGo, handleTowerCanvasGo;  // what may be built; for what stands there
    Ref<Object> targetSignal;
    Ref<Text> startUI, tex_roundCount;
    Ref<Text> again;        // on the end page
    Ref<Object> speedSign;  // shown while all go twice as fast
    Ref<HintHand> hand;
    std::vector<Sound> AudioClips;
    std::vector<Picture> places;  // by day, at dusk

    int coin = 1000;
    int carrotHp = 10;
    int gameSpeed = 1;
    Ref<PeotectChickenGridPoint> selectGrid;
    Ref<Attackable> itemInReach;  // of some tower, which waits for the child's choice
    Ref<Attackable> targetTrans;  // what all towers within reach shall aim at

    const PeotectChickenStage& stage() const { return (*stages)[size_t(currentStage)]; }
    // Of two quick ones only the first counts: the other would take back what it has chosen.
    bool takesTap();
    bool isPause() const { return !running() || countdown > 0; }
    Ref<Object> GetObjectResource(const std::string& name, Vec3 place);
    void showEffect(const std::string& name, Vec3 place);  // goes by itself
    void PlayEffectMusic(const std::string& name) const;

    void ChangeCoin(int by);
    void DecreaseHP();  // one has reached the nest
    void finished() { killMonsterNum++; }
    void HandleGrid(PeotectChickenGridPoint& cell);
    void deselect();
    void choose(Attackable& target);  // or no longer, when it is chosen already
    void HideSignal();
    void ChangeGameSpeed();

    void created() override;
    void begin(int level) override;
    void ended(bool won) override;
    void frame() override;
    FIELDS_OF(KitGame, stages, templates, mapMaker, towerListGo, handleTowerCanvasGo, targetSignal, startUI,
              tex_roundCount, again, speedSign, hand, AudioClips, places, ChangeGameSpeed)

private:
    std::string roundText() const;  // "3/12"
    void HandleRound();
    void InstantiateMonster();
    void countDown();
    void showTheWay();
    Ref<Object> nextStep() const;

    PeotectChickenPlayerManager playerManager;
    std::map<std::string, Pool> pools;
    double lastTap = 0;
    float countdown = 0, untilNext = 0, idle = 0;
    int currentRound = 0, mMonsterIDIndex = 0, killMonsterNum = 0;
    bool creatingMonster = false;
    bool knowsItems = false;  // one was chosen in this game
};

inline PeotectChickenGameController& game() { return *PeotectChickenGameController::Instance; }

class PeotectChickenCarrot : public Component {
public:
    std::vector<Picture> sprites;  // the fewer points, the earlier
    Ref<Sprite> sr;
    Ref<WorldText> hpText;

    void UpdateCarrotUI();

    void pointerClick(const Pointer&) override;
    FIELDS(sprites, sr, hpText)
};

}  // namespace action::chicken_defence
