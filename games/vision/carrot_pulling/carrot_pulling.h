#pragma once
// The child taps what comes out of nine holes, three at a time. Carrots and moles bring points, rabbits cost
// some, and a bomb must be tapped before its fuse is gone.
#include <set>

#include "engine/media/sound.h"
#include "engine/ui/image.h"
#include "engine/ui/slider.h"
#include "games/vision/simultaneous/simultaneous_vision_ui.h"

namespace vision::carrot_pulling {

class PRadishPlayer;

class PRadishManager : public SimultaneousVisionUI {
public:
    enum class ItemState { Rabbit, Burrowkin, Bomb, Carrot };

    Ref<Object> HolesObj;  // its children are the holes
    std::vector<Ref<PRadishPlayer>> Players;
    Sound ClipScore, ClipBomb;

    void replace(PRadishPlayer& item);  // it leaves its hole, and another one comes

    void GameStart() override;
    void ended(bool won) override;
    FIELDS_OF(SimultaneousVisionUI, HolesObj, Players, ClipScore, ClipBomb)

private:
    void SetPlayer();
    Ref<PRadishPlayer> RandomObj() const;
    std::optional<int> RandomPos() const;

    std::set<int> OccupyHoles;
};

class PRadishPlayer : public Component {
public:
    Ref<PRadishManager> Manager;
    PRadishManager::ItemState ItemState = PRadishManager::ItemState::Carrot;
    Picture NormalSprite, CheckSprite;
    Ref<::Image> Image, _shovel, _explode;
    Ref<ProgressBar> _slider;
    bool hasSlider = false;
    float _countdownTime = 5;
    Sound cry;  // its own, on top of the tap's
    int HoleId = -1;

    void ButtonChick();

    void enabled() override;
    void frame() override;
    void disabled() override { cancelTimers(); }
    FIELDS(Manager, ItemState, NormalSprite, CheckSprite, Image, _shovel, _explode, _slider, hasSlider,
           _countdownTime, cry, ButtonChick)

private:
    void dig();
    void pull();
    void explode();
    void Inactivation() { Manager->replace(*this); }
    void CarrotShovelSet() { _shovel->object().setOn(false); }

    float _currentTime = 0;
    bool leaving = false;
    Timer shovelShown;
};

}  // namespace vision::carrot_pulling
