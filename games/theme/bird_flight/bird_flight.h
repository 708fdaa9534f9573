#pragma once
// Bird flight: each tap lifts the bird, and each gap between two pipes that it flies through scores.
#include "engine/draw/camera.h"
#include "engine/ui/dropdown.h"
#include "games/kit/kit_game.h"
#include "games/theme/bird_flight/bird.h"
#include "games/theme/bird_flight/course.h"

namespace theme::bird_flight {

enum class Bird_GameState { GAMESTATE_None, GAMESTATE_MENU, GAMESTATE_PLAYING, GAMESTATE_END };

class Bird_GameManager : public KitGame {
public:
    struct Skin {
        std::string Name;
        std::vector<Picture> SkinList;  // the bird's frames
        Picture Back, Pipe;
        RECORD(Name, SkinList, Back, Pipe)
    };
    static inline Ref<Bird_GameManager> Instance;

    std::vector<Skin> SkinList;
    Ref<Dropdown> DropdownSkin;
    Ref<Camera> view;
    Ref<Bird_Bird> Player;
    Ref<Object> firstBg;  // the segment furthest ahead
    Sound hitMusic, dieMusic;
    Bird_GameState GameState = Bird_GameState::GAMESTATE_None;

    bool flying() const { return GameState == Bird_GameState::GAMESTATE_PLAYING; }
    int score() const { return _score; }
    void AddScore();
    void Crash();

    void created() override;
    void begin(int level) override;
    void frame() override;
    void lateFrame() override;
    FIELDS_OF(KitGame, SkinList, DropdownSkin, view, Player, firstBg, hitMusic, dieMusic)

protected:
    void GameInit(const Skin& skin, int gapLevel, int pointsEach);
    virtual Routine SoundCrash();  // and end the game
    void GameOver() { end(_score); }

private:
    int _diffent = 1;  // points for each gap
    int _score = 0;
};

// The same in the dress of a theme course, at one level.
class AdventurerGameManager : public Bird_GameManager {
public:
    void begin(int) override;
    FIELDS_OF(Bird_GameManager)

protected:
    Routine SoundCrash() override;
};

}  // namespace theme::bird_flight
