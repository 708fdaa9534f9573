#pragma once
// Group popping: a touch takes away all of one kind that hang together. Each level brings one more kind, and
// is passed when few enough are left over.
#include "engine/base/json.h"
#include "engine/draw/particles.h"
#include "engine/media/sound.h"
#include "engine/ui/dropdown.h"
#include "engine/world/content.h"
#include "engine/world/pool.h"
#include "games/kit/kit_game.h"
#include "games/match/group_popping/game_board.h"

namespace match::group_popping {

// A skin. Its pictures come into play in their order.
struct GameSprites {
    std::string Name;
    std::vector<std::string> SpritesList;
    RECORD(Name, SpritesList)
};
struct P_S_GameSprites {
    std::vector<GameSprites> GSList;
    RECORD(GSList)
};

// A number that counts towards its value. To 0, and against the sign of its step, it jumps.
class P_S_LabelValueIndicator : public Component {
public:
    Ref<Text> ValueText;
    int IntIncrement = 0;  // 60 times a second; 0: it does not count

    void SetValue(int newValue);
    void frame() override;
    FIELDS(ValueText, IntIncrement)

private:
    void show(int value);
    int currIntValue = 0, targetIntValue = 0;
    float sinceStep = 0;
};

// Each sound cuts the one before.
class P_S_SoundManager : public Component {
public:
    Sound MatchSuccessSound, MatchFailSound, LevelSuccessSound, GameOverSound;

    void PlaySound(std::string_view soundid);
    FIELDS(MatchSuccessSound, MatchFailSound, LevelSuccessSound, GameOverSound)
};

// An item swells, fades and leaves sparks.
class P_S_SpriteExplodeFX : public Component {
public:
    Ref<Sprite> sprite;
    Ref<Particles> sparks;

    void burst(const Sprite& item);
    void Disable() { Pool::giveBackToItsPool(object()); }
    FIELDS(sprite, sparks)
};

class P_S_GameLogic : public KitGame {
public:
    int StartingLevel = 1;
    Data<P_S_GameSprites> GameSpritesManager;
    Ref<Dropdown> DropdownSkin;
    Ref<P_S_GameBoardManager> GameBoard;
    Ref<P_S_LabelValueIndicator> ScoreValue, LevelValue, GoalValue;
    Ref<P_S_SoundManager> soundManager;
    Ref<Object> ExplodeParticle, ExploderContainer;
    Ref<Object> Button_Next, lostWays;  // the rows of buttons on the end page

    void NextLevel();

    void created() override;
    void begin(int) override;
    FIELDS_OF(KitGame, StartingLevel, GameSpritesManager, DropdownSkin, GameBoard, ScoreValue, LevelValue,
              GoalValue, soundManager, ExplodeParticle, ExploderContainer, Button_Next, lostWays, NextLevel)

private:
    void GameboardSetup();
    void HandleBoardChange(const P_S_GameBoardEventData& eventData);
    void pop(const std::vector<Ref<P_S_GameBoardItem>>& items);
    void finishLevel();
    void GameOver(bool tf);

    int score = 0, currentLevel = 0;
    int goal = 0;  // items still to be taken away; below 0 once there were more
    Pool explosions;
};

}  // namespace match::group_popping
