#include "games/tile_templates/hex_arrows/hex_arrows.h"

#include "core/state/local_prefs.h"
#include "engine/draw/camera.h"
#include "games/kit/score.h"
#include "games/kit/tapped_solid.h"
#include "games/tile_templates/hex_arrows/screens.h"

namespace tile_templates::hex_arrows {
namespace {
constexpr const char* levelKey = "SDLevelId";
constexpr int leastReward = 20, mostReward = 39;
constexpr float tiny = 0.0001f;
}  // namespace

// ---- The level

void StrongestLevelController::LoadLevel(const StrongestLevelData& levelData) {
    if (IsLevelLoaded) UnloadLevel();
    MovesCount = levelData.moves;
    chains = {};
    LevelRepresentation.SpawnLevel(levelData, visualsData);
    const Bounds& bounds = LevelRepresentation.LevelBounds;
    if (auto view = mainCamera()->get<StrongestCameraController>())
        view->Reposition(bounds.center(), bounds.size());
    IsLevelLoaded = true;
    LevelLoaded();
}

void StrongestLevelController::UnloadLevel() {
    LevelLoaded.clear();
    IsLevelLoaded = false;
}

void StrongestLevelController::OnObjectClicked(Cell position) {
    if (MovesCount <= 0) return;
    if (Ref<Tile> tile = board().TilesGrid.Get(position)) {
        if (tile->CanBeClicked()) tile->OnObjectClicked();
    } else if (Ref<BoardObject> there = board().InteractablesGrid.Get(position)) {
        there->OnClicked();
    }
}

void StrongestLevelController::ConsumeMove() {
    if (MovesCount > 0) MovesCountChanged(--MovesCount);
}

bool StrongestLevelController::IsAnyTileMoving() const {
    return std::ranges::any_of(board().Tiles, [](auto& tile) { return tile->IsMoving; });
}

void StrongestLevelController::CheckCompleteStatus() {
    if (board().LevelCleared()) game().GameComplete();
    else if (MovesCount < 1) game().GameOver();
}

void StrongestLevelController::checkWhenAllRest() {
    if (!IsAnyTileMoving()) CheckCompleteStatus();
}

void StrongestLevelController::OnTileDestructed(Tile& tile) {
    tile.StopMovement();
    tile.OnTileCollected();
    board().OnTileDestructed(tile);
    board().tellEffects(&Effect::OnDestructed, tile);
}

void StrongestLevelController::blastAround(Cell middle) {
    bool endedAMove = false;
    for (Cell cell : Hex::GetNeighbors(middle)) {
        Ref<Tile> tile = board().TilesGrid.Get(cell);
        if (!tile) continue;
        endedAMove |= tile->IsMoving;
        OnTileDestructed(*tile);
        tile->vanish();
    }
    if (board().LevelCleared()) game().GameComplete();
    else if (endedAMove) checkWhenAllRest();
}

int StrongestLevelController::LevelId() { return std::max(LocalPrefs::GetInt(levelKey), 0); }

void StrongestLevelController::OnGameCompleted() {
    keepBest(levelKey, CurrentLevelIndex + 1);
    game().puController->coins().add(randomInt(leastReward, mostReward + 1));
}

// ---- Taps

void StrongestRaycastController::frame() {
    // The settings and the purchase panel withhold the input by themselves.
    if (!isActive) return;
    std::optional<CastHit3D> hit = tappedSolid();
    Ref<Platform> platform = hit ? hit->object().get<Platform>() : nullptr;
    if (!platform) return;
    OnObjectTouched();
    if (game().puController->SelectedPU()) game().puController->ApplyToElement(hit->object(), hit->point);
    else level().OnObjectClicked(platform->Position);
}

// ---- The game

void StrongestGameController::Init() {
    levelController = get<StrongestLevelController>();
    raycastController = get<StrongestRaycastController>();
    puController = get<PUController>();
    raycastController->Enable();
    raycastController->OnObjectTouched.addOnce(*this, [this] { ActivateGame(); });
    puController->Init();

    int& index = StrongestLevelController::CurrentLevelIndex;
    index = std::clamp(index, 0, LevelDatabase->AmountOfLevels() - 1);
    levelController->LoadLevel(LevelDatabase->GetLevel(index));
}

void StrongestGameController::ActivateGame() {
    if (!std::exchange(isGameActivated, true)) board().tellEffects(&Effect::OnGameStarted);
}

bool StrongestGameController::finish() {
    if (std::exchange(isGameFinished, true)) return false;
    raycastController->Disable();
    PlaySound(Clip::start);
    board().tellEffects(&Effect::OnGameEnded);
    puController->OnLevelEnded();
    return true;
}

void StrongestGameController::GameComplete() {
    if (!finish()) return;
    StrongestLevelController::OnGameCompleted();
    PlaySound(Clip::won);
    StrongestUIController::Instance->showEnd(true);
}

void StrongestGameController::GameOver() {
    if (!finish()) return;
    PlaySound(Clip::lost);
    StrongestUIController::Instance->showEnd(false);
}

bool StrongestGameController::LoadGame() {
    if (!reopenScene(false)) return false;
    puController->OnLevelEnded();
    levelController->UnloadLevel();
    endAllTweens();
    return true;
}

// ---- The view

void StrongestCameraController::Reposition(Vec3 targetPosition, Vec3 levelSize) {
    target = targetPosition;
    size = levelSize;
    Camera& camera = *get<Camera>();
    fittedAspect = camera.aspect();
    const float height =
        std::max(size.z + 2 * defaultYOffset, (size.x + 2 * defaultXOffset) / std::max(fittedAspect, tiny));
    const float seenFromOffset = 2 * glm::length(offset) * std::tan(radians(camera.fieldOfView / 2));
    camera.size = height / 2;
    object().setPosition(target +
                         offset * (camera.perspective ? height / std::max(seenFromOffset, tiny) : 1));
    object().lookAt(target);
    if (!scenery) return;
    scenery->setPosition(Vec3(target.x, scenery->position().y, target.z));
    scenery->setLocalScale(height);
}

// A window may change its shape in the midst of a level.
void StrongestCameraController::lateFrame() {
    if (get<Camera>()->aspect() != fittedAspect) Reposition(target, size);
}

}  // namespace tile_templates::hex_arrows
