/*
 * Animates the platforms of the way and the bridge that is built from them. A platform rises from
 * below, fades its marker and flashes its square. The bridge head stands upright at a platform,
 * gains and loses planks at its end, and is turned by lean(). Planks come from a pool and return
 * to it after their fall or when the bridge is disabled.
 */
#include "games/road_runners/zigzag_taxi/platform.h"

#include "engine/draw/camera.h"

namespace road_runners::zigzag_taxi {

namespace {
constexpr float depth = 30, riseTime = 0.5f;
constexpr float fadeTime = 0.3f, fadeSize = 2;
constexpr float flashTime = 1, flashFrom = 0.1f;
constexpr float labelHeight = 0.7f;
constexpr float dropTime = 0.7f;
}  // namespace

// Undoes what fadeMarker() and flashSquare() leave behind, so that a platform can be used again.
void ZT_PlatformController::enabled() {
    centerController->object().setOn(true);
    centerController->object().setLocalScale(1);
    centerController->own().color.a = 1;
    square->setOn(false);
}

void ZT_PlatformController::OnSetup(int coins, bool finish, Color color) {
    coinItem = coins;
    IsFinishPlatform = finish;
    IsReady = true;
    meshRenderer->own().color = centerController->own().color = color;
}

// To be called after OnSetup(), which sets IsReady at once; the other way round the platform would
// count as ready while still rising. The place it has at the call is where it ends.
void ZT_PlatformController::CRMoveUp() {
    IsReady = false;
    const Vec3 place = object().position();
    object().setPosition(place - Vec3(0, depth, 0));
    moveTo(object(), place, riseTime).ease(Ease::OutCubic).then(*this, [this] { IsReady = true; });
}

void ZT_PlatformController::fadeMarker() {
    Object& marker = centerController->object();
    scaleTo(marker, Vec3(fadeSize, 1, fadeSize), fadeTime).then(*this, [this] {
        centerController->object().setOn(false);
    });
    change(*centerController, centerController->own().color.a, 0, fadeTime);
}

void ZT_PlatformController::flashSquare() {
    square->setOn(true);
    square->setLocalScale({flashFrom, 1, flashFrom});
    Ref<Model> model = square->get<Model>();
    model->own().color.a = 1;
    // Most of the growth comes early: after 0.2 seconds it has done 1 - 0.8^5, about two thirds,
    // of the way.
    scaleTo(*square, Vec3(1), flashTime).ease(Ease::OutQuint);
    change(*model, model->own().color.a, 0, flashTime).ease(Ease::OutQuint).then(*this, [this] {
        square->setOn(false);
    });
}

// ---- The bridge

void ZT_BridgeHeadController::created() { bodies = Pool(bridgeBodyTemplate); }

void ZT_BridgeHeadController::OnSetup(ZT_PlatformController& from) {
    facing = from.object().turn();
    object().setPosition(from.object().position() + from.object().forward() * from.ZSize());
    // A quarter turn back points z, along which the planks lie, upwards. facing stays without it,
    // because lean() counts from there: -90 stands, 0 lies flat ahead.
    object().setTurn(facing * turnAbout({1, 0, 0}, -90));
    UpdateLength();
    // Sets the label right at once instead of at the next late frame.
    lateFrame();
}

void ZT_BridgeHeadController::grow() {
    Ref<Object> plank = bodies.takeUnder(object());
    plank->setLocalPosition({0, 0, float(planks() + 1) * plankLength});
    plank->setLocalTurn(Quat(1, 0, 0, 0));
    listBridgeBody.push_back(plank);
    UpdateLength();
}

// Needs at least one plank. It leaves the list and its parent first, so it falls apart from the
// bridge and disabled() can't give it back a second time.
void ZT_BridgeHeadController::dropLast() {
    Ref<Object> plank = listBridgeBody.back();
    listBridgeBody.pop_back();
    plank->setParent({});
    moveTo(*plank, plank->position() + Vec3(0, 0.6f, 0), dropTime).ease(Ease::OutQuad);
    turnBy(*plank, {200, 60, 0}, dropTime);
    scaleTo(*plank, 0, dropTime).ease(Ease::InQuad);
    // Only when all three movements are over, or the pool could hand out a plank that is still
    // falling.
    bodies.giveBackAfter(plank, dropTime);
    UpdateLength();
}

Routine ZT_BridgeHeadController::lean(float from, float to, float seconds, Ease kind) {
    for (float time = 0; time < seconds;) {
        // Time is added before the turn, so the last pass reaches the end and doesn't stop a frame
        // short. With no seconds nothing turns.
        time += frameTime();
        object().setTurn(facing * turnAbout({1, 0, 0}, mix(from, to, ease(kind, time / seconds))));
        co_await nextFrame();
    }
}

Vec3 ZT_BridgeHeadController::end() const { return object().toWorld({0, 0, bridgeLength(planks())}); }

// The label stands at the top and faces the child, and goes when the bridge lies.
void ZT_BridgeHeadController::lateFrame() {
    Object& label = lengthText->object();
    // The y of forward is the sine of the slope, so the label goes once the bridge leans below 30
    // degrees.
    label.setOn(object().forward().y > 0.5f);
    label.setPosition(end() + Vec3(0, labelHeight, 0));
    label.setTurn(mainCamera()->object().turn());
}

void ZT_BridgeHeadController::UpdateLength() { lengthText->text = zigzag_taxi::lengthText(planks()); }

void ZT_BridgeHeadController::disabled() {
    for (auto& plank : listBridgeBody) bodies.giveBack(plank);
    listBridgeBody.clear();
}

}  // namespace road_runners::zigzag_taxi
