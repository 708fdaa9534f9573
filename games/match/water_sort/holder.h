#pragma once
#include "engine/media/sound.h"
#include "engine/world/tween.h"
#include "games/match/pouring/liquid_glass.h"

namespace match::water_sort {

// One jar: it rises when it is chosen, and travels to another one to pour. Its object stands at its foot.
class WSPHolder : public Component {
public:
    Ref<pouring::LiquidGlass> glass;
    Ref<Object> leftSideDeliverPoint, rightSideDeliverPoint;
    Vec2 transferNearOffset{0};  // beside the target, where it begins to tilt
    Ref<SoundSource> audio;
    Sound popClip, putClip, liquidTransferClip;

    bool IsPending = false;  // lifted
    Vec2 OriginalPoint{0};

    void Init(const pouring::Tube& units);
    void show(const pouring::Tube& units);
    void StartPending();
    void ClearPending();
    Routine MoveAndTransferLiquid(Ref<WSPHolder> target, int amount, std::function<void()> onTransferred);

    FIELDS(glass, leftSideDeliverPoint, rightSideDeliverPoint, transferNearOffset, audio, popClip, putClip,
           liquidTransferClip)

private:
    Tween MoveTo(Vec2 point, float seconds);
    Tween travelTo(Vec2 point);
    Tween tiltTo(Vec2 point, float angle);
    Tween transfer(Ref<WSPHolder> target, int amount, Vec2 spout);

    Tween move;
};

}  // namespace match::water_sort
