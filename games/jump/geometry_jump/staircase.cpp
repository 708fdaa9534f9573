/*
 * Builds the staircase and keeps it going with a pool of steps. A step that was jumped from, or
 * touched by the edge, falls, is hidden and asks the manager for a new one at the far end, which
 * takes a hidden step before it copies the template. The base class finds the game's other parts
 * when they are needed and ends its listeners when disabled.
 */
#include "games/jump/geometry_jump/staircase.h"

#include "engine/world/single.h"
#include "games/jump/geometry_jump/chase.h"
#include "games/jump/geometry_jump/geometry_jump.h"
#include "games/jump/geometry_jump/player.h"

namespace jump::geometry_jump {

namespace {
constexpr int shownSteps = 50;
constexpr float fallTime = 2;
}  // namespace

// ---- The parts

Ref<GJ_GameManager> GJ_BehaviorHelper::GameManager() { return findSingle(_gameManager); }
Ref<GJ_PlayerManager> GJ_BehaviorHelper::PlayerManager() { return findSingle(_playerManager); }
Ref<GJ_SoundManager> GJ_BehaviorHelper::SoundManager() { return findSingle(_soundManager); }
Ref<GJ_MainCameraManager> GJ_BehaviorHelper::MainCameraManager() { return findSingle(_mainCameraManager); }
Ref<GJ_ContinuousMove> GJ_BehaviorHelper::ContinuousMove() { return findSingle(_continuousMove); }

Ref<Camera> GJ_BehaviorHelper::Cam() {
    if (!_cam) _cam = mainCamera();
    return _cam;
}

void GJ_BehaviorHelper::listen(Signal<>& event, std::function<void()> call) {
    // The handle is kept so that disabled() can end the listening.
    heard.push_back(event.add(*this, std::move(call)));
}

void GJ_BehaviorHelper::disabled() {
    // Leaves the list empty, so that enabling again begins with fresh handles and does not end old
    // ones twice.
    for (auto& handle : std::exchange(heard, {})) handle.end();
}

// ---- One step

void GJ_DiamondLogic::overlapEnter(const Overlap&) {
    findOne<GJ_CanvasManager>()->SetDiamondText();
    SoundManager()->PlayCoinFX();
    object().setOn(false);
}

void GJ_PlatformLogic::created() {
    diamond->object().setOn(false);
    Child->picture = pick(SkinListMask);
    Color color = randomEyeColor();
    Child->color = diamond->get<Sprite>()->color = color;
    if (Head) Head->color = color;
}

void GJ_PlatformLogic::DoMove() {
    // Both the player and the edge may ask for the fall; a second call must not start it anew from
    // lower down.
    if (falling.running()) return;
    Vec3 bottom = object().position() - Vec3(0, 2 * Cam()->size, 0);
    falling = moveTo(object(), bottom, fallTime).ease(Ease::InQuad).then(*this, [this] {
        // Hidden before the spawn: that frees this step for reuse and lowers the count to be
        // filled up again.
        object().setOn(false);
        GameManager()->DoSpawn();
    });
}

void GJ_PlatformLogic::disabled() {
    // This override replaces the base's, which has to be called to end the listeners.
    GJ_BehaviorHelper::disabled();
    falling.end();
    diamond->object().setOn(false);
}

// ---- The staircase

void GJ_GameManager::created() {
    GJ_InputTouch::OnTouchScreen.addOnce(*this, [this] { OnStart(); });
    // The copies are made hidden; DoSpawn() then places and shows them.
    for (int i = 0; i < shownSteps; i++) CreateRectangle();
    while (countSpawn < shownSteps) DoSpawn();
}

// The first touch of a run.
void GJ_GameManager::OnStart() {
    OnGameStart();
    OnSetPoint(0);
    // Counting from 0 again keeps the next few places free of gaps.
    countSpawn = 0;
}

void GJ_GameManager::DoSpawn() {
    do {
        // Moves on for a gap as well, which is what leaves the hole: after (3, 2), a gap at (6, 4)
        // puts the next step at (9, 6).
        lastPos += Vec2(smallSpace, stepHeight);
        // The first five places get a step whatever the random numbers are, and so does the place
        // after a gap. A jump of two therefore gets over any hole.
        if (countSpawn < randomInt(5, 15) || lastIsBig || randomInt(0, 2) == 0) {
            lastIsBig = false;
            Ref<GJ_PlatformLogic> step = GetRectangle();
            step->Position(lastPos);
            step->object().setOn(true);
            // With diamondSpawnCount at 0, places 0, 30 and 60 get no diamond; elsewhere chance
            // decides.
            if (diamondSpawnCount < countSpawn % 30 && randomInt(0, 5) == 0) step->ActivateDiamond();
        } else {
            lastIsBig = true;
        }
        // Gaps count as places too, but do not raise GetCount(), so the loop goes on until 50
        // steps are shown.
        countSpawn++;
    } while (GetCount() < shownSteps);
}

Ref<GJ_PlatformLogic> GJ_GameManager::GetRectangle() {
    for (auto& step : obstacleRectangleTemplateList)
        if (!step->object().on()) return step;
    return CreateRectangle();
}

Ref<GJ_PlatformLogic> GJ_GameManager::CreateRectangle() {
    Ref<GJ_PlatformLogic> step = copy(obstacleRectangleTemplate, Ref<Object>(object()));
    step->object().setOn(false);
    obstacleRectangleTemplateList.push_back(step);
    return step;
}

int GJ_GameManager::GetCount() const {
    return int(
        std::ranges::count_if(obstacleRectangleTemplateList, [](auto& step) { return step->object().on(); }));
}

}  // namespace jump::geometry_jump
