#include "games/sorting/screw_sorting/screw.h"

#include "engine/device/device.h"
#include "engine/draw/model.h"
#include "engine/physics/body3d.h"
#include "engine/physics/search3d.h"
#include "games/sorting/screw_sorting/boxes.h"
#include "games/sorting/screw_sorting/levels.h"
#include "games/sorting/screw_sorting/screw_sorting.h"

namespace sorting::screw_sorting {
namespace {
constexpr Vec3 headSize{0.5f, 0.5f, 0.23f};
constexpr float sensorLength = 0.2f, sensingTime = 0.6f;

constexpr float unscrewTime = 0.5f, unscrewTurn = -900, unscrewWay = 1.2f;
constexpr Vec3 headToViewer{90, 60, -120};
constexpr float faceTime = 0.5f, flightTime = 1;

constexpr float pushTime = 0.5f, fallTime = 3.5f;
}  // namespace

void CSKPart::started() {
    after(sensingTime, [this] { UpdateScrewDirection(); });
}

void CSKPart::UpdateScrewDirection() {
    if (!collidingObjects.empty()) screwDir = collidingObjects.front()->position();
}

void CSKPart::CheckScrews() {
    if (freed || !collidingObjects.empty()) return;
    freed = true;
    object().setParent({});
    destroy(Ref<Component>(get<MeshCollider3D>()));
    get<Body3D>()->type = BodyType::dynamic;
    moveBy(object(), screwDir, pushTime).ease(usualEase);
    destroyAfter(object(), pushTime + fallTime);
}

Ref<CSKPart> CSKPartDetector::sense() const {
    auto hit = castRay(Ray{object().position(), -object().up()}, sensorLength, {.layers = 1u << partLayer});
    return hit ? hit->object().get<CSKPart>() : Ref<CSKPart>();
}

void CSKPartDetector::frame() {
    if (Ref<CSKPart> found = sense()) OnPartCollision(*found);
    searched += frameTime();
    if (isCollided || searched >= sensingTime) setOn(false);
}

void CSKPartDetector::OnPartCollision(CSKPart& detected) {
    if (std::exchange(isCollided, true)) return;
    part = detected;
    part->collidingObjects.emplace_back(object());
}

void CSKPartDetector::ScrewRemoved() {
    setOn(false);
    if (!part) return;
    part->UpdateScrewDirection();  // the toy may have been turned since
    std::erase(part->collidingObjects, Ref<Object>(object()));
    part->UpdateScrewDirection();
}

void CSKScrew::MouseDown() {
    if (isMoving) return;
    vibrate();
    CSKAudioManager::Instance->Play("Tap");

    Ref<CSKExtraScrewPanel> panel = findOne<CSKExtraScrewPanel>();
    if (Ref<CSKScrewBox> box = openBoxOf(color)) {
        MoveScrewToTargetPos(box->GetHoleTarget(), box);
        color = Color::black;
    } else if (panel->holesFilled) {
        findOne<CSKGameManager>()->Retry();
    } else {
        MoveScrewToTargetPos(panel->GetHoleTarget(*this), {});
    }
}

void CSKScrew::SetColor(Color to) { object().getBelow<Model>()->own().color = color = to; }

void CSKScrew::MoveScrewToTargetPos(Ref<Object> targetTra, Ref<CSKScrewBox> screwBox) {
    isMoving = true;
    object().getBelow<CSKPartDetector>()->ScrewRemoved();
    fly(targetTra, screwBox, true);
}

void CSKScrew::enterFromPanel(CSKScrewBox& box) {
    color = Color::black;
    fly(box.GetHoleTarget(), box, false);
}

void CSKScrew::CheckParts() {
    for (Ref<CSKPart>& part : findAll<CSKPart>()) part->CheckScrews();
}

Routine CSKScrew::fly(Ref<Object> target, Ref<CSKScrewBox> box, bool outOfModel) {
    // Its box may come while it is still on its way to the panel.
    while (flying) co_await nextFrame();
    flying = true;
    object().setParent({});

    const Quat seated = object().turn();
    count(*this, 0, unscrewTurn, unscrewTime, [this, seated](float angle) {
        object().setTurn(seated * turnAbout({0, 1, 0}, angle));
    }).ease(usualEase);
    co_await moveBy(object(), object().up() * unscrewWay, unscrewTime).ease(usualEase);

    if (outOfModel) CheckParts();
    turnInWorldTo(object(), turnFromAngles(headToViewer), faceTime).ease(usualEase);
    if (!target) co_return;
    co_await moveTo(object(), target->position(), flightTime).ease(usualEase);

    if (outOfModel) CSKAudioManager::Instance->Play("ScrewSet");
    object().setParent(target);
    object().setLocalScale(1);
    flying = false;
    if (box) box->MoveScrewBoxUp();
}

void CSKMouseDown::created() { get<BoxCollider3D>()->size = headSize; }

void CSKMouseDown::MouseDownRay() { object().getAbove<CSKScrew>()->MouseDown(); }

}  // namespace sorting::screw_sorting
