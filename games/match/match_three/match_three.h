#pragma once
// Match three: two neighbouring sweets change places by a swipe, and three of a kind in a row vanish.
#include "engine/base/json.h"
#include "engine/draw/sprite.h"
#include "engine/media/sound.h"
#include "engine/ui/dropdown.h"
#include "engine/world/content.h"
#include "games/kit/held_finger.h"
#include "games/kit/kit_game.h"
#include "games/match/match_three/pop_board.h"

namespace match::match_three {

class Pop_GameSweet;

class Pop_GameManager : public KitGame {
public:
    struct Config {
        std::string Name;
        int Height = 5, Width = 5;  // rows and columns
        float Timer = 60;           // seconds on the hardest level
        float Size = 3;             // half of what the camera shows, in cells
        RECORD(Name, Height, Width, Timer, Size)
    };
    struct SkinConfig {
        std::string SkinName;
        std::vector<Picture> SkinSprite;  // by colour; the seventh is the rainbow candy
        RECORD(SkinName, SkinSprite)
    };

    Data<std::vector<Config>> LevelDataList;
    std::vector<SkinConfig> Skin;  // without any, the app's common skins are fetched
    int NumColors = 5;             // with more of them a small board offers too few swaps
    Ref<Dropdown> DropdownSkin, DropdownLevel;
    Ref<Pop_GameSweet> sweet;  // template
    Ref<Sprite> GridTemplate;  // behind each cell
    Ref<Sprite> panel;         // behind them all; grows with the board
    Picture barrier;
    Sound destoryAudio, rejectedAudio;

    float fillTime = 0.15f;      // of each move, and between the steps of falling
    float offsetTime = 0.1f;     // between two looks at a swipe
    float SlidingDistance = 40;  // in pixels of a screen 1080 high

    void StartGame(int dif);  // the level buttons
    void PressSweet(Vec2 screenPoint);

    void created() override;
    Task<bool> prepare() override;
    void begin(int level) override;
    void ended(bool won) override { _gameOver = true; }
    void frame() override;
    FIELDS_OF(KitGame, LevelDataList, Skin, NumColors, DropdownSkin, DropdownLevel, sweet, GridTemplate,
              panel, barrier, destoryAudio, rejectedAudio, fillTime, offsetTime, SlidingDistance, StartGame)

    PopBoard board;
    Vec3 CorrectPositon(Cell cell) const;  // in the world

private:
    enum class SlideVector { nullVector, up, down, left, right };

    CellLayout layout() const;
    void show();
    void AddTextScore();
    void FindTouch1();
    void ExChangeSweets(Cell pressed, Cell entered);
    Routine AllFill();
    Routine WaitPopSweetTime(Cell a, Cell b);

    int _score = 0, _diffent = 1;
    float _gameTime = 0;
    bool _gameOver = true, _needFill = false, returning = false;
    std::vector<Picture> _skinList;
    std::map<int, Ref<Pop_GameSweet>> shown;  // by the number of the sweet

    int _pressedSweet = 0;
    HeldFinger finger;
    Vec2 swipedFrom{0};
    SlideVector currentVector = SlideVector::nullVector;
    float timer = 0;
};

// What is seen of one sweet.
class Pop_GameSweet : public Component {
public:
    Ref<Sprite> sprite;

    void Appear(float time, bool special);  // a special one goes on pulsing
    void Move(Vec3 place, float time);
    void Clear();
    FIELDS(sprite)
};

}  // namespace match::match_three
