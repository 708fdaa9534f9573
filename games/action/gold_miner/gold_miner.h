#pragma once
// Gold miner: a mole lets a claw swing below its crane lorry. A tap shoots it out, and it brings back the
// first thing that it meets: gold, or a stone that costs points.
#include "engine/media/sound.h"
#include "engine/ui/button.h"
#include "engine/ui/parts/level_grid.h"
#include "engine/ui/text.h"
#include "engine/world/content.h"
#include "games/action/gold_miner/claw.h"
#include "games/action/gold_miner/hill.h"
#include "games/kit/kit_game.h"

namespace action::gold_miner {

class GO_GameMode : public KitGame {
public:
    Data<std::vector<Level>> Config;
    std::vector<Ref<Object>> Templates;            // found by their names
    float minX = 0, maxX = 0, minY = 0, maxY = 0;  // where things lie, and the claw turns back
    Ref<GO_Player> player;
    Ref<Line> cheatLine;
    Ref<Sprite> ground;
    std::vector<Picture> places;  // level by level
    Ref<Object> mole;
    Ref<Object> gain, dust;  // templates
    Ref<LevelGrid> LevelManager;
    Ref<Object> GM_BuyBomb, GM_BuyLight, ButBuyBombYes, ButBuyLightYes;
    Ref<Text> TextGameLevel, txt_gamebombnum, txt_gamelightnum, txt_gamelighttime, again;
    Ref<Button> btn_AddLight, ButtonGamePlayer;
    Sound fireSound, goldSound, stoneSound, reachedSound, boomSound, refusal;

    void PalyGame(int level);  // from 1
    void playOn();             // the level that is due
    void ButPlayFire();
    void OpenBuyBombLight(int index);  // 0: the bomb, 1: the light
    void BuyBombLight(int index);
    void closeBuying();

    struct Thing : Buried {
        Ref<Object> object;
    };
    const std::vector<Thing>& things() const { return levelObjs; }
    int score() const { return gameFraction; }
    float timeLeft() const { return gameTime; }
    Level rules() const { return (*Config)[size_t(level)]; }

    void created() override;
    void begin(int level) override;
    void ended(bool won) override;
    void frame() override;
    FIELDS_OF(KitGame, Config, Templates, minX, maxX, minY, maxY, player, cheatLine, ground, places, mole,
              gain, dust, LevelManager, GM_BuyBomb, GM_BuyLight, ButBuyBombYes, ButBuyLightYes, TextGameLevel,
              txt_gamebombnum, txt_gamelightnum, txt_gamelighttime, again, btn_AddLight, ButtonGamePlayer,
              fireSound, goldSound, stoneSound, reachedSound, boomSound, refusal, PalyGame, playOn,
              ButPlayFire, OpenBuyBombLight, BuyBombLight, closeBuying)

private:
    void SwitchLevel();
    void shoot(float seconds);
    void grab();
    void deliver();
    void AddFraction(int fraction);
    void showFraction();
    void showItems();
    void BoomFunc();
    void CheatClick();
    void endIfOnlyStones();
    void GameOver();
    void SwitchFunc();
    void shine(float seconds);
    bool isBuying() const;

    std::vector<Thing> levelObjs;
    std::optional<Thing> chidrenObj;  // on the claw
    int level = 0, gameFraction = 0;
    float gameTime = 0, LightSecound = 0;
};

}  // namespace action::gold_miner
