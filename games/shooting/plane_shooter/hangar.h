#pragma once
#include "engine/media/sound.h"
#include "engine/ui/text.h"
#include "games/kit/hint_hand.h"
#include "games/shooting/plane_shooter/planes.h"

namespace shooting::plane_shooter {

// Here planes are looked at, bought and taken out.
class PlaneGameManageMain : public Component {
public:
    Ref<PlaneList> planes;
    Ref<Object> planePoint;  // the stand
    Ref<Text> pieceText, bulletCountText, coinText;
    Ref<Object> playButton, buyButton, nextButton;
    Ref<HintHand> hand;  // leads to a plane for which there are coins enough
    Sound boughtSound, tooDearSound;
    int planeNum = 0;  // the one on the stand

    void btnPrevious() { show(-1); }
    void btnNext() { show(1); }
    void btnPlay();  // or buy, while it isn't the child's own

    void started() override;
    FIELDS(planes, planePoint, pieceText, bulletCountText, coinText, playButton, buyButton, nextButton, hand,
           boughtSound, tooDearSound, btnPrevious, btnNext, btnPlay)

private:
    void show(int step);
    void createPlane();
    void showOffer();
    void showWay();

    CoinShop shop;
    Ref<Object> planeTemp;
};

}  // namespace shooting::plane_shooter
