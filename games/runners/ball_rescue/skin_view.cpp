/*
 * Hangs a copied lock on each ball that is not free, takes it off after the purchase, and slides
 * in the message about missing coins.
 */
#include "games/runners/ball_rescue/skin_view.h"

#include "engine/world/tween.h"

namespace runners::ball_rescue {

namespace {
constexpr const char* lockName = "Image";
constexpr float messageTime = 0.5f, messageStays = 1;
constexpr Vec2 messageStart{0, -362};
}  // namespace

void BallRescueSkinView::laidOut(RunnerCharacter& ball) {
    // The fixed name is how bought() finds this copy again.
    if (!ball.IsUnlocked()) copy(lock, Ref<Object>(ball.object()))->name = lockName;
}

void BallRescueSkinView::bought(RunnerCharacter& ball) { destroy(ball.object().find(lockName)); }

void BallRescueSkinView::frame() {
    RunnerCarousel::frame();
    if (currentCharacter->IsUnlocked()) priceText->object().setOn(false);
}

void BallRescueSkinView::NBuy() {
    Message->setOn(true);
    slideTo(*Message, Vec2(0), messageTime).from(messageStart).ease(Ease::OutQuad).alone();
    // Sliding to where it already is only fills the waiting time before it hides.
    slideTo(*Message, Vec2(0), messageStays).delay(messageTime).thenHide();
}

}  // namespace runners::ball_rescue
