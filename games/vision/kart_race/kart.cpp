#include "games/vision/kart_race/kart.h"

#include "core/tools/input_tool.h"
#include "engine/physics/events.h"
#include "games/kit/played_with.h"
#include "games/vision/kart_race/kart_race.h"

namespace vision::kart_race {
namespace {
constexpr float stickRest = 0.25f;
constexpr float knockTime = 0.35f;  // seconds
}  // namespace

void GoKartingItem::InitItem(const Picture& sprite, bool Accelerate) {
    isAccelerate = Accelerate;
    look->picture = sprite;
    look->color.a = 1;
    look->object().setLocalAngles(Vec3(0));
    look->object().setLocalScale(1);
    touch->setOn(true);
}

void GoKartingItem::knock() {
    touch->setOn(false);
    change(*look, look->color.a, 0, knockTime).ease(Ease::InQuad);
    if (isAccelerate) scaleTo(look->object(), 1.7f, knockTime);
    else turnBy(look->object(), {0, 0, 140}, knockTime);
}

void GoKartingPlayer::frame() {
    if (!manager->IsGame) return;
    const float way = pressState == pressDirection::left ? -1 : pressState == pressDirection::right ? 1 : 0;
    const float borderX = borderRate * object().parent()->rectangle()->width() / 2;
    Vec3 place = object().localPosition();
    place.x = std::clamp(place.x + way * speed * frameTime(), -borderX, borderX);
    object().setLocalPosition(place);
    get<Animator>()->set("Steer", way);

    if (!withPad()) return;
    const float stick = InputTool::LeftStick().x;
    if (stick > stickRest) RightBtnPress();
    else if (stick < -stickRest) LeftBtnPress();
    else BtnPressUp();
}

void GoKartingPlayer::overlapEnter(const Overlap& overlap) {
    if (!manager->IsGame) return;
    Ref<GoKartingItem> item = overlap.other.getAbove<GoKartingItem>();
    if (item) item->knock();
    if (item && item->isAccelerate) return manager->TouchAccelerate();
    manager->TouchObstacle();
    get<Animator>()->trigger("Hit");
}

}  // namespace vision::kart_race
