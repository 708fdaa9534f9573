/*
 * Frames are sent from a spawn point towards the camera; each shows one of the obstacles below it,
 * and once past the camera gives its points and goes. The routine spawn() turns on a pooled frame
 * or copies a template. Being enabled makes the frame ask SelectNext() what to show and report it
 * with SetLastObstacle(), on which the next choice and wait() depend. AwakeInit() has to run
 * before a round and after the mode is set, since it fills the pools and decides when sequences
 * may begin.
 */
#include "games/jump/speed_box/obstacles.h"

#include <algorithm>

#include "engine/base/smoothing.h"
#include "engine/draw/camera.h"
#include "engine/draw/model.h"
#include "engine/physics/events.h"
#include "engine/physics/search3d.h"
#include "games/jump/speed_box/speed_box.h"
#include "games/kit/holds.h"
#include "games/kit/name_has.h"

namespace jump::speed_box {

namespace {
constexpr float firstFrame = 1.5f;  // seconds
constexpr float speedUnit = 5;
constexpr float passedAt = 10, clearAt = 6.5f, goneAt = 1;  // from the camera
constexpr int pooledItems = 10;
constexpr float itemRoom = 4;  // free around what can be collected
// bringItem() counts from 0 up to and including this, which makes 13 tries.
constexpr int itemTries = 12;
constexpr float explosionSeconds = 5;

bool collecting() { return SpeedBox_GameManager::Instance().m_GameMode() == SpeedBox_GameMode::PickUp; }
}  // namespace

// ---- A frame

void SpeedBox_ObstacleRoot::created() {
    // The copies hang below this frame, where enabled() looks for its variants.
    for (auto& set : sets) copy(set, object());
}

void SpeedBox_ObstacleRoot::enabled() {
    // A pooled frame comes back as it left, with its models faded, so they are made opaque again
    // before it is seen.
    if (std::exchange(PassPlayer, false)) fade(1);
    active = {};
    auto& manager = SpeedBox_ObstaclesManager::Instance();
    const std::vector<Ref<SpeedBox_Obstacle>> all = object().getAllBelow<SpeedBox_Obstacle>(true);
    const int id = manager.SelectNext(all);
    for (auto& one : all) {
        const bool chosen = one->ID == id;
        if (chosen) {
            active = one;
            manager.SetLastObstacle(one);
        }
        one->object().setOn(chosen);
    }
    // This waits for the loop to end, because bringItem() looks for room among the colliders and
    // the chosen obstacle has to stand there by then.
    if (active && collecting()) active->bringItem(*this);
}

void SpeedBox_ObstacleRoot::frame() {
    const auto& manager = SpeedBox_ObstaclesManager::Instance();
    auto& game = SpeedBox_GameManager::Instance();
    object().move(-object().forward() * manager.unitsPerSecond(game.GetLevelSpeed()) * frameTime());
    const float distance = object().position().z - mainCamera()->object().position().z;
    // Stays set until the next showing, which then knows that it has to undo the fading.
    if (distance < passedAt) PassPlayer = true;
    if (PassPlayer) fade(partOf(clearAt, passedAt, distance));
    if (!PassPlayer || distance >= goneAt) return;
    // Reported in both modes; SetProgresivePoint() itself ignores it while collecting or when no
    // round is running.
    game.SetProgresivePoint(manager.ProgresivePointsPerObstacles);
    leave();
}

// What has passed the box would fill the whole view.
void SpeedBox_ObstacleRoot::fade(float alpha) {
    for (auto& look : object().getAllBelow<Model>()) look->own().color.a = alpha;
}

void SpeedBox_ObstacleRoot::leave() {
    if (SpeedBox_ObstaclesManager::Instance().UsePoolMethod) object().setOn(false);
    else destroy(object());
}

void SpeedBox_ObstacleRoot::OnPickUp(const Object& item) {
    if (!PickupEffect) return;
    PickupEffect->object().setPosition(item.position());
    PickupEffect->play();
}

void SpeedBox_ObstacleRoot::DoExplosion(const Object& player) {
    if (explosion) destroyAfter(copy(explosion, player.position()), explosionSeconds);
}

// ---- What it holds

void SpeedBox_Obstacle::bringItem(const SpeedBox_ObstacleRoot& root) {
    // Set before the search, so an obstacle that finds no room doesn't try again, and a pooled one
    // gets no second item when it is shown again.
    if (std::exchange(hadItem, true)) return;
    const Vec2 x = root.HorizontalLimit, y = root.VerticalLimit;
    for (int i = 0; i <= itemTries; i++) {
        // Edge 0 is the left limit, 1 the right one and 2 the upper one; the other coordinate is
        // random along that edge.
        const int edge = randomInt(0, 3);
        const Vec3 place{edge == 0   ? x.x
                         : edge == 1 ? x.y
                                     : randomFloat(x.x, x.y),
                         edge == 2 ? y.y : randomFloat(y.x, y.y), object().position().z};
        if (!collidersInBox(place, Vec3(itemRoom)).empty()) continue;
        auto& manager = SpeedBox_ObstaclesManager::Instance();
        collectable = manager.UsePoolMethod ? manager.GetItem() : copy(root.ListItemTemplate, place);
        // An item of the pool may still hang in another frame, so its place, parent and visibility
        // are all set anew.
        collectable->setPosition(place);
        collectable->setParent(object());
        collectable->setOn(true);
        return;
    }
}

void SpeedBox_ItemPickUp::overlapEnter(const Overlap& overlap) {
    auto& game = SpeedBox_GameManager::Instance();
    if (!nameHas(overlap.other, "Player") || !game.running()) return;
    // The effect is put where the item is, so this comes before the item is hidden or destroyed.
    object().getAbove<SpeedBox_ObstacleRoot>()->OnPickUp(object());
    if (SpeedBox_ObstaclesManager::Instance().UsePoolMethod) object().setOn(false);
    else destroy(object());
    game.collect();
}

void SpeedBox_ObstacleCollision::overlapEnter(const Overlap& overlap) {
    auto& game = SpeedBox_GameManager::Instance();
    if (!nameHas(overlap.other, "Player") || !game.running()) return;
    // Comes before GameOver(), which moves the player back to its start; the explosion would
    // appear there instead.
    object().getAbove<SpeedBox_ObstacleRoot>()->DoExplosion(overlap.other);
    game.GameOver();
}

// ---- Their order

void SpeedBox_ObstaclesManager::SetLastObstacle(const Ref<SpeedBox_Obstacle>& obstacle) {
    // Lists whose switch is off are stored empty, so those who choose later needn't look at the
    // switches.
    const std::vector<int> none;
    LastObstacle = {obstacle->ID, obstacle->ExtraSpaceTime, obstacle->UseSecuence ? obstacle->Secuence : none,
                    obstacle->ApplyRejects ? obstacle->Rejects : none, obstacle->Possibilities};
}

int SpeedBox_ObstaclesManager::SelectNext(const std::vector<Ref<SpeedBox_Obstacle>>& variants) {
    std::vector<int> ids;
    for (auto& variant : variants) ids.push_back(variant->ID);
    // The sequence moves on by one step even if the id it gives isn't among these variants and
    // another is picked.
    const int next = followSequence(ids);
    return holds(ids, next) ? next : pickNormally(ids);  // a new level may have other frames
}

int SpeedBox_ObstaclesManager::followSequence(const std::vector<int>& ids) {
    if (isInSecuence) {
        // CurrentSecuence is an index while a sequence runs. With {4, 2, 1} the start gives 4 and
        // index 1 gives 2; index 2 isn't below 3 - 1, so the sequence ends and 0 is returned.
        if (++CurrentSecuence < int(SecuenceArray.size()) - 1) return SecuenceArray[CurrentSecuence];
        CurrentSecuence = 0;
        isInSecuence = false;
        return 0;
    }
    // Outside a sequence CurrentSecuence counts down with the points, so a sequence may begin once
    // it has fallen to the limit set in AwakeInit().
    const bool maySequence =
        CurrentSecuence <= DefaultSpaceBetwwenSecuences && LastObstacle && !LastObstacle->Secuence.empty();
    if (!maySequence || randomInt(0, LastObstacle->Possibilities) != 0) return pickNormally(ids);
    SecuenceArray = LastObstacle->Secuence;
    CurrentSecuence = 0;
    isInSecuence = true;
    return SecuenceArray[0];
}

int SpeedBox_ObstaclesManager::pickNormally(const std::vector<int>& ids) const {
    std::vector<int> left = ids;
    if (LastObstacle) {
        // After obstacle 1 with Rejects {0, 2}, the ids 0 to 4 leave 3 and 4. If nothing is left,
        // any of them may come, even the same one again.
        std::vector<int> without = LastObstacle->Rejects;
        without.push_back(LastObstacle->ID);
        for (int id : without)
            if (auto found = std::ranges::find(left, id); found != left.end()) left.erase(found);
    }
    return pick(left.empty() ? ids : left);
}

// ---- Sending them

float SpeedBox_ObstaclesManager::unitsPerSecond(int levelSpeed) const {
    // With the multiplier 2, a level speed of 3 gives 2 * 3 * 5 = 30 units a second. The pictures
    // on the walls scroll by this value too, so they keep pace with the frames.
    return SpeedMultiplier * float(levelSpeed) * speedUnit;
}

void SpeedBox_ObstaclesManager::created() {
    SpeedBox_Event& events = SpeedBox_Event::Global;
    events.OnStartPlay.add(*this, [this] { startPlay(); });
    events.OnFailGame.add(*this, [this] {
        isGameOver = true;
        spawning.stop();
    });
    events.OnPoint.add(*this, [this](int points) { hearPoint(points); });
}

void SpeedBox_ObstaclesManager::AwakeInit() {
    // The limit is relative to the present count: at -2 and with a space of 4 it becomes -6, four
    // points further on.
    DefaultSpaceBetwwenSecuences =
        CurrentSecuence - (collecting() ? SpaceBetweenSecuencesInfinity : SpaceBetweenSecuences);
    // The pools are filled once and serve all later rounds.
    if (!UsePoolMethod || !PoolArray.empty()) return;
    auto fill = [](std::vector<Ref<Object>>& pool, int count, const Ref<Object>& source,
                   const Ref<Object>& parent) {
        parent->setOn(false);  // or each would be seen, and choose what it holds
        for (int i = 0; i < count; i++) {
            pool.push_back(copy(source, parent));
            pool.back()->setOn(false);
        }
        parent->setOn(true);
    };
    fill(PoolArray, 2 * maxObstacles, ObstacleTemplates.at(0), SpawnObtacles);
    fill(PoolItemArray, pooledItems, ListItemTemplate, ItemParent);
}

void SpeedBox_ObstaclesManager::startPlay() {
    // Frames of the last round would otherwise still be in the way of the new one.
    for (auto& root : findAll<SpeedBox_ObstacleRoot>()) {
        if (UsePoolMethod) root->object().setOn(false);
        else destroy(root->object());
    }
    spawning.stop();
    isGameOver = false;
    if (StartObstacles) spawning = spawn();
}

void SpeedBox_ObstaclesManager::hearPoint(int points) {
    Score = points;
    // During a sequence the same number is the index into it, so points mustn't change it.
    if (!isInSecuence) CurrentSecuence--;
}

float SpeedBox_ObstaclesManager::wait() const {
    const float base = collecting() ? maxWaitBetweenObstacles : maxWaitBetweenObstaclesInfinity;
    const float extra = UsePoolMethod && LastObstacle ? LastObstacle->ExtraSpaceTime / 10 : 0;
    // A base of 2 s shrinks by 0.1 s a point, but not below 2 / 3 s, which it reaches at 14
    // points.
    return std::max(base - float(Score) / 10, base / 3) + extra;
}

Routine SpeedBox_ObstaclesManager::spawn() {
    co_await seconds(firstFrame);
    while (!isGameOver) {
        if (UsePoolMethod) {
            CurrenPoolObject = (CurrenPoolObject + 1) % int(PoolArray.size());
            const Ref<Object>& next = PoolArray[CurrenPoolObject];
            // Off and on again makes enabled() choose a new obstacle, even if the frame was still
            // shown. It is moved in between, because an item is placed at the obstacle's position
            // during enabled().
            next->setOn(false);
            next->setPosition(SpawnObtacles->position());
            next->setLocalAngles(Vec3(0));
            next->setOn(true);
            // Asked after the frame is on, so that the extra time is that of the obstacle just
            // chosen.
            co_await seconds(wait());
        } else {
            const int level = SpeedBox_GameManager::Instance().currentObstacleLevel();
            // Levels beyond the last template use the last one.
            copy(ObstacleTemplates.at(std::min(level, int(ObstacleTemplates.size()) - 1)),
                 SpawnObtacles->position(), SpawnObtacles->turn(), SpawnObtacles);
            co_await seconds(wait());
            co_await until([this] { return SpawnObtacles->childCount() < maxObstacles; });
        }
        co_await nextFrame();
    }
}

Ref<Object> SpeedBox_ObstaclesManager::GetItem() {
    // Goes round the pool, so after the last item the first is handed out again, whether or not it
    // was collected.
    CurrenItemObject = (CurrenItemObject + 1) % int(PoolItemArray.size());
    return PoolItemArray[CurrenItemObject];
}

}  // namespace jump::speed_box
