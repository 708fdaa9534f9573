#include "games/physics_drawing/help_shower/primitives.h"

#include "engine/draw/sprite.h"
#include "engine/physics/joints.h"
#include "games/kit/in_world.h"

namespace physics_drawing::help_shower {
namespace {
constexpr float shadowWider = 0.16f;
}

void HelpShowerPrimitives::created() {
    if (Ref<HelpShowerEditObjData> data = get<HelpShowerEditObjData>()) OriginalScale = data->DefaultScale;
}

void HelpShowerPrimitives::SetOriginalPos(Vec3 place) { object().setLocalPosition(OriginalPos = place); }

void HelpShowerPrimitives::CopyDeserialization(Vec3 place, Vec3 scale, Vec3 angles) {
    OriginalPos = place;
    OriginalScale = scale;
    OriginalRotation = angles;
    SetTransform();
}

void HelpShowerPrimitives::SetTransform() {
    object().setLocalPosition(OriginalPos);
    object().setLocalAngles(OriginalRotation);
    Ref<Sprite> sprite = get<Sprite>();
    if (!sprite || sprite->mode == SpriteMode::plain) return object().setLocalScale(OriginalScale);

    Vec2 size = flat(OriginalScale);
    sprite->size = size;
    if (Ref<Object> shadow = object().find("Shadow")) shadow->get<Sprite>()->size = size = size + shadowWider;
    if (Ref<BoxCollider> box = get<BoxCollider>()) box->size = size;
    else if (Ref<CircleCollider> circle = get<CircleCollider>()) circle->radius = OriginalScale.x;
}

void HelpShowerPrimitives::Sleep() {
    isSleep = true;
    for (const Ref<Body>& body : object().getAllBelow<Body>(true)) body->type = BodyType::fixed;
}

void HelpShowerPrimitives::resize(int axis, float edge, float by) {
    float& size = OriginalScale[axis];
    if (by < 0 && size < minScale) return;
    by = std::max(by, minScale - size);
    size += by;
    OriginalPos += (axis == 0 ? object().right() : object().up()) * (edge * by / 2);
    Ref<HelpShowerEditObjData> data = get<HelpShowerEditObjData>();
    if (axis == 0 && data && data->sizeTransform == HelpShowerEditObjData::SizeTransform::Symmetrical)
        OriginalScale.y = size;
    SetTransform();
}

Vec2 HelpShowerPrimitives::towards(Vec2 point) const { return pointOnScreen(object().position()) - point; }

void HelpShowerPrimitives::StartRotate(Vec2 point) {
    startAngle = object().angles().z;
    startVector = towards(point);
}

void HelpShowerPrimitives::OnRotate(Vec2 point) {
    float angle = signedAngle(startVector, towards(point));
    if (angle <= 0) angle += 360;
    OriginalRotation = {0, 0, startAngle + angle};
    SetTransform();
}

// ----

void HelpShowerTeeterboard::SetAchor(Achor place) {
    achor = place;
    const Vec2 at{(float(place) - 1) * OriginalScale.x / 2, 0};
    object().find("Achor")->setLocalPosition(deep(at));
    if (Ref<HingeJoint> hinge = get<HingeJoint>()) hinge->anchor = at;
}

void HelpShowerTeeterboard::SetTransform() {
    HelpShowerPrimitives::SetTransform();
    SetAchor(achor);
}

void HelpShowerHintObj::SetTransform() {
    HelpShowerPrimitives::SetTransform();
    textMesh->object().setTurn(Quat(1, 0, 0, 0));
}

void HelpShowerHintObj::Sleep() {
    HelpShowerPrimitives::Sleep();
    object().add<BoxCollider>();
}

}  // namespace physics_drawing::help_shower
