#include "games/shooting/alien_defence/guide.h"

#include "engine/device/leading_finger.h"
#include "engine/draw/camera.h"

namespace shooting::alien_defence {

namespace {
constexpr float patienceNew = 0.6f, patience = 5;  // seconds without a touch
constexpr int lessons = 3;                         // first levels, in which the hand helps sooner
constexpr int inNeed = 90;                         // points of the wall, below which it does so, too
constexpr float coinSeen = 0.8f;                   // seconds that a coin lies before the hand points at it
}  // namespace

// The one that is nearest to the wall, once it is wholly in sight.
Ref<Object> Guide::nearestAlien() const {
    const float edge = mainCamera()->halfSize().x - 1;
    Ref<Object> nearest;
    for (const Ref<March>& alien : findAll<March>()) {
        const float x = alien->object().position().x;
        if (x < edge && (!nearest || x < nearest->position().x)) nearest = alien->object();
    }
    return nearest;
}

bool Guide::learnsCoins() const {
    const AD_GameController& game = *AD_GameController::Instance;
    return game.CoinsReached == 0 && game.currentLevel <= lessons;
}

Ref<Object> Guide::target() const {
    const AD_GameController& game = *AD_GameController::Instance;
    const AD_UIManager& screen = *game.uiManager;
    const Ref<Object> alien = nearestAlien();
    if (!alien || learnsCoins())
        for (const Ref<AD_SingleCoin>& coin : findAll<AD_SingleCoin>())
            if (!coin->isMoving && coin->age() > coinSeen) return coin->object();
    const bool isNew[] = {game.MissilesUsed == 0, screen.grenadeUsed == 0};
    const Ref<Object> buttons[] = {screen.missileBtn, screen.grenadeBtn};
    for (int i = 0; i < 2; i++)
        if (alien && isNew[i] && buttons[i]->shown()) return buttons[i]->find("Face");
    return alien;
}

void Guide::frame() {
    const AD_GameController& game = *AD_GameController::Instance;
    if (!game.running()) return;
    untouched = pointerActs() ? 0 : untouched + frameTime();
    const bool teaches =
        game.currentLevel <= lessons || game.wallHP < inNeed || game.losses.stuckAt(game.currentLevel);
    const Ref<Object> wanted = target();
    // What is new is shown to a busy child, too.
    const bool isNew = wanted && !wanted->get<March>() && (learnsCoins() || !wanted->get<AD_SingleCoin>());
    const bool shows = wanted && (isNew || untouched > (teaches ? patienceNew : patience));
    if (!shows) {
        hand->hide();
        shown = {};
    } else if (shown != wanted) {
        shown = wanted;
        hand->tap(*wanted);
    }
}

}  // namespace shooting::alien_defence
