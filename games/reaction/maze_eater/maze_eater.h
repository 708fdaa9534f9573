#pragma once
// A fish in a maze eats every dot and keeps clear of the animals that swim their rounds there.
#include "engine/media/sound.h"
#include "engine/ui/dropdown.h"
#include "games/kit/kit_game.h"

namespace reaction::maze_eater {

class ScrChompler;

class ScrGameManager : public KitGame {
public:
    std::vector<Sound> SoundList;  // 0 to 3: eaten; 5: at the start, and there again after a bump
    Ref<::SoundSource> SoundSource;
    std::vector<Ref<Object>> MapObjS;  // templates of the mazes, by the number in DropdownSkin
    Ref<Dropdown> DropdownSkin;
    Ref<Text> TextGameMing;  // lives

    void StartGame(int diff);  // the level buttons
    void PlaySound(int index) { SoundSource->playOnce(SoundList.at(index)); }
    void AddScore(int score);
    void AddMing(int ming);
    void GameOver(bool isWin) { end(_score, isWin); }

    // The buttons on the screen: pressed and let go.
    void LeftArrow();
    void RightArrow();
    void ShangArrow();  // up
    void XiaArrow();    // down
    void DownLeftRightArrow();
    void DownTopBottonArrow();

    void begin(int level) override;
    void ended(bool won) override { _mapObj->setOn(false); }
    FIELDS_OF(KitGame, SoundList, SoundSource, MapObjS, DropdownSkin, TextGameMing, StartGame, LeftArrow,
              RightArrow, ShangArrow, XiaArrow, DownLeftRightArrow, DownTopBottonArrow)

private:
    friend ScrChompler;
    void face(Vec2 way);  // turns the eater, which never swims on its back

    int _score = 0;
    Ref<Object> _mapObj;
    Vec3 _scrVector3{1};  // the eater's scale when it looks to the right
    Ref<ScrChompler> scrPac;
};

class ScrChompler : public Component {
public:
    Ref<ScrGameManager> _manager;
    float Speed = 1;  // units a second
    int lives = 3;
    bool IsTopBotton = true, IsLeftRight = false;  // up, left
    bool IsOnClick1 = false, IsOnClick2 = false;   // a button to the sides is held, one up or down
    Ref<Object> PowerUpDot, LittleDot;             // the parents of the dots

    void SetScrGameManager(Ref<ScrGameManager> manager) { _manager = manager; }
    void LeftArrow() { IsLeftRight = IsOnClick1 = true; }
    void RightArrow() { IsLeftRight = false, IsOnClick1 = true; }
    void ShangArrow() { IsTopBotton = IsOnClick2 = true; }
    void XiaArrow() { IsTopBotton = false, IsOnClick2 = true; }
    void DownLeftRightArrow() { IsLeftRight = IsOnClick1 = false; }
    void DownTopBottonArrow() { IsTopBotton = IsOnClick2 = false; }

    void frame() override;
    void overlapEnter(const Overlap& overlap) override;
    FIELDS(Speed, lives, PowerUpDot, LittleDot)

private:
    void swim(Vec2 way);
    void eat(Object& dot, int points);
};

// Swims from waypoint to waypoint, round and round.
class ScrGhost : public Component {
public:
    Ref<ScrGameManager> manager;
    std::vector<Ref<Object>> navArr;
    int _navItr = 0;
    Ref<Object> target;
    float Speed = 1;

    void frame() override;
    FIELDS(navArr, Speed)
};

}  // namespace reaction::maze_eater
