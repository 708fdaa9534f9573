#pragma once
// Guard the paper star, and burst the others'. The stages follow each other on a map.
#include "engine/ui/parts/stars.h"
#include "games/kit/kit_game.h"
#include "games/shooting/tank_battle/blocks.h"
#include "games/shooting/tank_battle/items.h"
#include "games/shooting/tank_battle/map.h"
#include "games/shooting/tank_battle/stages.h"
#include "games/shooting/tank_battle/tutorial.h"

namespace shooting::tank_battle {

class BTB_GameController : public KitGame {
public:
    Data<std::vector<Stage>> stages;
    Ref<Object> enemyBase;  // the template
    Ref<BTB_MapDataController> mapdata;
    Ref<BTB_PersistentData> persistentData;
    Ref<BTB_TutorialController> tutorial;
    Ref<Sprite> ground;
    std::vector<Picture> grounds;

    Ref<BTB_MapController> map;
    Ref<Text> stageText;
    Ref<Stars> overStars;
    Ref<Object> BtnOverNext;
    Ref<Object> againButton, smallAgainButton;  // the second beside the next stage's button

    int CurrentLevel = 0;

    void NextLevel();

    void created() override;
    void started() override;
    void begin(int level) override;
    void ended(bool won) override;
    void leaving(bool) override { Battle::now->SetStateGame(BTB_GAME_STATE::GameOver); }
    FIELDS_OF(KitGame, stages, enemyBase, mapdata, persistentData, tutorial, ground, grounds, map, stageText,
              overStars, BtnOverNext, againButton, smallAgainButton, NextLevel)

private:
    void LoadLevel(int level);
    Routine LevelStart(bool again);
    void CheckWinGame();
    void finish(bool won);

    std::vector<Ref<Object>> bases;  // the others', in this stage
};

}  // namespace shooting::tank_battle
