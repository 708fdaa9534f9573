#pragma once
// A chick sits in its nest at the end of a plank road, and weasels with napkins come along it in rounds. What
// is built beside the road drives them away.
#include <map>

#include "engine/draw/sprite.h"
#include "engine/draw/world_text.h"
#include "engine/media/sound.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "engine/world/content.h"
#include "engine/world/pool.h"
#include "games/action/chicken_defence/progress.h"
#include "games/action/chicken_defence/stages.h"
#include "games/kit/kit_game.h"

namespace action::chicken_defence {

std::string roundText(int round);  // as two digits, "0  3"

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
    Ref<Text> startUI, tex_roundCount, tex_TotalCount;
    Ref<Object> finalWaveUI;
    Ref<Text> overRoundCount, overTotalCount, tex_CurrentLevel, again;  // on the end page
    Ref<Image> img_Carrot;
    std::vector<Picture> carrotSprites;  // there, by rating, and after a loss
    Ref<Object> speedSign;               // shown while all go twice as fast
    std::vector<Sound> AudioClips;
    std::vector<Picture> places;  // by their ground
    std::vector<Ref<Image>> cloudImages;
    std::vector<Picture> cloudSprites;  // for each of them in the evening, and by day
    Data<std::vector<ItemLook>> items;

    int coin = 1000;
    int carrotHp = 10;
    int gameSpeed = 1;
    bool isOver = false;  // and all that is in the air goes
    Ref<PeotectChickenGridPoint> selectGrid;
    Ref<Attackable> targetTrans;  // what all towers within reach shall aim at

    const PeotectChickenStage& stage() const { return (*stages)[size_t(currentStage)]; }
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

    void Replay();
    void ContinuesGame();  // to the next level after a win, else to the same one
    void ChooseOtherLevel();

    void created() override;
    void begin(int level) override;
    void ended(bool won) override;
    void frame() override;
    FIELDS_OF(KitGame, stages, templates, mapMaker, towerListGo, handleTowerCanvasGo, targetSignal, startUI,
              tex_roundCount, tex_TotalCount, finalWaveUI, overRoundCount, overTotalCount, tex_CurrentLevel,
              again, img_Carrot, carrotSprites, speedSign, AudioClips, places, cloudImages, cloudSprites,
              items, ChangeGameSpeed, Replay, ContinuesGame, ChooseOtherLevel)

private:
    bool isLastLevel() const { return currentStage == levelCount - 1; }
    void ShowFinalWaveUI();
    void HandleRound();
    void CreateMonster();
    void InstantiateMonster();
    void countDown();

    PeotectChickenPlayerManager playerManager;
    std::map<std::string, Pool> pools;
    float countdown = 0, untilNext = 0;
    int currentRound = 0, mMonsterIDIndex = 0, killMonsterNum = 0;
    float spawnPeriod = 1;  // a change of speed counts from the next round, or after a rest
    bool creatingMonster = false, wasResting = false;
    bool hasWon = false;
};

inline PeotectChickenGameController& game() { return *PeotectChickenGameController::Instance; }

class PeotectChickenCarrot : public Component {
public:
    std::vector<Picture> sprites;  // the fewer points, the earlier
    Ref<Sprite> sr;
    Ref<Object> sorrow;  // on its face, for a moment after each hit
    Ref<WorldText> hpText;

    void UpdateCarrotUI();

    void frame() override;
    void pointerClick(const Pointer&) override;
    FIELDS(sprites, sr, sorrow, hpText)

private:
    float timeVal = 0, sadFor = 0;
};

}  // namespace action::chicken_defence
