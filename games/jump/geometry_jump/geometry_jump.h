#pragma once
// Geometry jump: the child climbs a staircase, one step by a tap on the left and two by one on the right, and
// keeps ahead of an edge that follows.
#include "engine/media/sound.h"
#include "engine/ui/dropdown.h"
#include "engine/ui/image.h"
#include "games/jump/geometry_jump/staircase.h"
#include "games/kit/kit_game.h"

namespace jump::geometry_jump {

class GJ_CanvasManager : public KitGame {
public:
    Ref<Dropdown> DropdownSkin;
    std::vector<Picture> SkinListMask;  // the player's skins; their names are the options
    std::vector<Picture> BgGameList;    // one of them is behind the game
    Ref<Image> BGChild;

    void StartGame(int index);     // the level buttons
    void SetPointText(int point);  // landed after a jump of so many steps
    void SetDiamondText();

    void created() override;
    void begin(int level) override;
    FIELDS_OF(KitGame, DropdownSkin, SkinListMask, BgGameList, BGChild, StartGame)

private:
    void AddScore(int points);

    int _score = 0, _diff = 1;
};

class GJ_SoundManager : public GJ_BehaviorHelper {
public:
    Ref<SoundSource> fx;
    Sound musicGameOver, jumpFX, coinFX;

    void PlayJumpFX() { PlayFX(jumpFX, 0.5f); }
    void PlayCoinFX() { PlayFX(coinFX); }
    void PlayMusicGameOver() { PlayFX(musicGameOver); }
    FIELDS(fx, musicGameOver, jumpFX, coinFX)

private:
    void PlayFX(const Sound& clip, float volumeScale = 1);
};

// Each text pulses when its side is tapped; soon after the first tap both slide away.
class GJ_AnimationTextTuto : public GJ_BehaviorHelper {
public:
    float delay = 0;
    bool firstTouchDone = false;
    Ref<Object> textLeft, textRight;

    void DoAnimIn();
    void DoAnimOut();

    void enabled() override;
    FIELDS(delay, textLeft, textRight, DoAnimIn, DoAnimOut)

private:
    void OnTouch(const Ref<Object>& text);
};

}  // namespace jump::geometry_jump
