#pragma once
#include "engine/media/sound.h"
#include "engine/ui/text.h"
#include "games/shooting/plane_shooter/planes.h"

namespace shooting::plane_shooter {

// Here planes are looked at, bought and taken out.
class PlaneGameManageMain : public Component {
public:
    Ref<PlaneList> planes;
    Ref<Object> planePoint;  // the stand
    Ref<Text> pieceText, bulletCountText, coinText;
    Ref<Object> playButton, buyButton;
    Sound boughtSound, tooDearSound;
    int planeNum = 0;  // the one on the stand

    void btnPrevious() { show(-1); }
    void btnNext() { show(1); }
    void btnPlay();  // or buy, while it isn't the child's own

    void started() override;
    FIELDS(planes, planePoint, pieceText, bulletCountText, coinText, playButton, buyButton, boughtSound,
           tooDearSound, btnPrevious, btnNext, btnPlay)

private:
    void show(int step);
    void createPlane();
    void showOffer();

    Ref<Object> planeTemp;
};

}  // namespace shooting::plane_shooter
