#include "games/tile_templates/bus_stop/elements.h"

#include "games/tile_templates/bus_stop/level_controller.h"
#include "games/tile_templates/tile_kit/easing.h"

namespace tile_templates::bus_stop {
namespace {
constexpr float spawnTime = 0.3f, spawnerDelay = 0.1f, uncoverTime = 0.2f;  // seconds
constexpr float BLOCK_OVERLAY_Z_OFFSET = -0.1f;
}  // namespace

void BusStopLevelElementBehavior::Initialise(ElementType itsType, ElementPosition position) {
    type = itsType;
    elementPosition = position;
    isSubmitted = isHighlighted = false;
}

void BusStopLevelElementBehavior::OnMapUpdated() {
    if (specialEffect) specialEffect->OnMapUpdated();
}

void BusStopLevelElementBehavior::OnNeighborPicked() const {
    if (specialEffect) specialEffect->OnNeighborPicked();
}

void BusStopLevelElementBehavior::Highlight(bool firstSpawn) {
    isHighlighted = true;
    if (specialEffect) specialEffect->OnHighlighted(firstSpawn);
}

void BusStopLevelElementBehavior::ApplyEffect(Ref<BusStopElementSpecialEffect> effectTemplate) {
    DisableEffect();
    specialEffect = copy(effectTemplate, Ref<Object>(object()));
    specialEffect->linkedElement = this;
    specialEffect->OnCreated();
}

void BusStopLevelElementBehavior::DisableEffect() {
    if (!specialEffect) return;
    specialEffect->OnRemoved();
    destroy(Ref<Object>(std::exchange(specialEffect, nullptr)->object()));
}

void BusStopLevelElementBehavior::PlaySpawnAnimation(float delay) {
    scaleTo(object(), 1, spawnTime)
        .alone()
        .from(0.0f)
        .delay(delay)
        .ease(BusStopEase::GetFunction(Ease::OutBack));
}

// ---- Spawners

void BusStopSpawnerElementBehavior::SetExtraData(const SpawnerData& data) {
    graphicsTransform->setLocalAngles({0, int(data.direction) * 90 + 90, 0});
    spawnerOffset = elementPosition + GetOffset(data.direction);
    spawnQueue = data.spawnQueue;
    showAmount();
}

void BusStopSpawnerElementBehavior::OnMapUpdated() {
    delays.add(after(spawnerDelay, [this] { TryToSpawnElement(); }));
}

void BusStopSpawnerElementBehavior::TryToSpawnElement() {
    BusStopLevelController& level = *BusStopLevelController::Instance;
    if (spawnQueue.empty() || !level.isEmpty(spawnerOffset)) return;
    const ElementType next = spawnQueue.back();
    spawnQueue.pop_back();
    if (auto spawned = level.SpawnLevelObject({next, spawnerOffset}, true)) spawned->PlaySpawnAnimation();
    showAmount();
    busStopJuicyBounce.Bounce(*this);
}

bool BusStopSpawnerElementBehavior::TryToRemoveElement(ElementType wanted) {
    auto found = std::ranges::find(spawnQueue, wanted);
    if (found == spawnQueue.end()) return false;
    spawnQueue.erase(found);
    showAmount();
    return true;
}

void BusStopSpawnerElementBehavior::Unload() {
    delays.end();
    busStopJuicyBounce.Clear();
}

// ---- Hidden passengers

void BusStopUnknownCharacterSpecialEffect::OnCreated() {
    object().setLocalPosition({0, 0, BLOCK_OVERLAY_Z_OFFSET});
    disguise(true);
}

void BusStopUnknownCharacterSpecialEffect::disguise(bool disguised) {
    fading.end();
    isActive = disguised;
    linkedElement->get<Passenger>()->setDisguised(disguised);
}

void BusStopUnknownCharacterSpecialEffect::OnMapUpdated() {
    if (BusStopLevelController::Instance->HasEmptyNeighbor(linkedElement->elementPosition)) DestroyCrate();
}

void BusStopUnknownCharacterSpecialEffect::OnHighlighted(bool firstSpawn) {
    if (firstSpawn) linkedElement->DisableEffect();
}

void BusStopUnknownCharacterSpecialEffect::DestroyCrate() {
    if (!isActive) return;
    disguise(false);
    fading = change(*unknownMarkGraphic, unknownMarkGraphic->color.a, 0, uncoverTime);
    fading.then(*this, [this] { linkedElement->DisableEffect(); });
}

bool BusStopElement::IsPositionInRange(Vec3 point) const {
    const Vec3 middle = transform->position();
    return point.z == middle.z && Bounds2D::around(flat(middle), size).contains(flat(point));
}

}  // namespace tile_templates::bus_stop
