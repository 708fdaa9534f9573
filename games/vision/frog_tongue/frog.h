#pragma once
#include "engine/ui/button.h"

namespace vision::frog_tongue {

class FCBGameManager;

// The frog. It turns while its tongue is in.
class FCBPlayerManager : public Component {
public:
    Ref<FCBGameManager> manager;
    Ref<Button> ClickBtn;
    Ref<Rectangle> Tongue;  // as high as the tongue is long
    float TongueShort = 0, TongueLong = 0;

    bool isPlay = false;
    bool isFire = false;  // the tongue is out
    bool isBack = false;  // and on its way in

    void PlayGame(float rotateSpeed, float tongueSpeed);
    void BtnClick();

    void frame() override;
    FIELDS(manager, ClickBtn, Tongue, TongueShort, TongueLong, BtnClick)

private:
    void setFire(bool out);
    void swallow();

    float RotateSpeed = 0, TongueSpeed = 0;
};

// The sticky tip. It knows what it touches by the object's name: "Bug", "Obs" or "Frame".
class FCBTongue : public Component {
public:
    Ref<FCBPlayerManager> playerManager;

    void overlapEnter(const Overlap& overlap) override;
    FIELDS(playerManager)
};

}  // namespace vision::frog_tongue
