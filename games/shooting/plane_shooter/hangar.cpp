#include "games/shooting/plane_shooter/hangar.h"

#include "core/state/local_prefs.h"
#include "engine/ui/parts/takes_input.h"
#include "games/kit/pops.h"

namespace shooting::plane_shooter {

void PlaneGameManageMain::started() {
    if (LocalPrefs::GetInt("Plane_plane0") == 0) LocalPrefs::SetInt("Plane_plane0", 1);
    createPlane();
}

void PlaneGameManageMain::show(int step) {
    planeNum = planes->shop().beside(planeNum, step);
    createPlane();
}

void PlaneGameManageMain::createPlane() {
    if (planeTemp) destroy(planeTemp);
    // The stand turns from the start again, so that each plane is first seen from the same side.
    Object& stand = *planePoint->parent();
    stand.setOn(false);
    stand.setOn(true);
    planeTemp = copy(planes->plane[planeNum], planePoint);
    growIn(*planeTemp, 0.6f, 0.35f);
    showOffer();
}

void PlaneGameManageMain::showOffer() {
    const CoinShop shop = planes->shop();
    const bool owned = shop.owns(planeNum);
    pieceText->text = toText(planes->pieceCount[planeNum]);
    pieceText->object().setOn(!owned);
    bulletCountText->text = toText(planes->bulletCount[planeNum]);
    coinText->text = shop.purse.text();
    playButton->setOn(owned);
    buyButton->setOn(!owned);
}

void PlaneGameManageMain::btnPlay() {
    const CoinShop shop = planes->shop();
    if (shop.choose(planeNum)) {
        loadScene("PlaneGame");
    } else if (shop.buy(planeNum)) {
        playOnce(boughtSound);
        punchScale(*planeTemp, Vec3(0.25f), 0.6f, 4);
        ignoreSecondTap();  // or it would take off at once
        showOffer();
    } else {
        playOnce(tooDearSound);
        shake(pieceText->object(), 0.4f, {14, 0, 0});
    }
}

}  // namespace shooting::plane_shooter
