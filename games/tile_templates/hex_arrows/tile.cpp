#include "games/tile_templates/hex_arrows/hex_arrows.h"
#include "games/tile_templates/hex_arrows/screens.h"

namespace tile_templates::hex_arrows {
namespace {
constexpr float fallDepth = 10, fallTime = 2;
constexpr float knockWay = 0.12f, knockTime = 0.3f;
}  // namespace

void StrongestBasicTileVisuals::ApplyColor(const StrongestTileColorData& colorData) {
    meshRenderer->own().color = colorData.color;
    storedMaterial = meshRenderer->material;
}

void Tile::Init(Cell matrixPosition, Direction arrow) {
    MatrixPosition = matrixPosition;
    OverrideDirection(arrow);
}

void Tile::SetColor(const StrongestTileColorData& colorData) {
    ColorData = colorData;
    Visuals->ApplyColor(colorData);
}

void Tile::OverrideDirection(Direction newDirection) {
    direction = newDirection;
    Visuals->ApplyDirection(direction);
}

// ---- Travelling

void Tile::OnObjectClicked() {
    if (IsMoving) return;
    const TilePath path = board().IsMovementAllowed(MatrixPosition, direction);
    board().tellEffects(&Effect::OnTileMovementStarted, path.status, *this);
    if (path.status == PathStatus::Busy) return;

    IsMoving = true;
    level().ConsumeMove();
    if (path.status == PathStatus::Allowed) moving = leave(path);
    else if (path.status == PathStatus::Blocked) moving = bump(path);
    else moving = stopAtEnd(path);
}

Routine Tile::leave(TilePath path) {
    board().TilesGrid.Remove(MatrixPosition);
    co_await travel(path);
    if (!IsCollected) fallOff();
}

void Tile::fallOff() {
    OnTileCollected();
    DisableEffects();
    playAndDestroy(splash);
    moveBy(object(), {0, -fallDepth, 0}, fallTime).ease(Ease::InQuad).thenDestroy();
    endMove();
    board().OnTileDestructed(*this);
    level().checkWhenAllRest();
}

Routine Tile::bump(TilePath path) {
    holdsInput = true;
    game().raycastController->Disable();
    co_await travel(path);
    if (IsCollected) co_return;

    PlaySound(Clip::bump);
    punch(Visuals->object(), Visuals->object().forward() * knockWay, knockTime);
    if (path.cells.empty()) endMove();
    level().CheckCompleteStatus();
    if (path.cells.empty()) co_return;

    // At each cell of the way back the arrow turns to where the tile went from there.
    std::vector<Cell> back(path.cells.rbegin(), path.cells.rend());
    back.push_back(MatrixPosition);
    Cell previous = back.front();
    std::function<void(Cell)> turnBack = [&](Cell step) {
        OverrideDirection(Hex::GetDirection(step, std::exchange(previous, step), direction));
    };
    co_await MovementRoutine(back, true, turnBack);
    endMove();
    level().checkWhenAllRest();
}

Routine Tile::stopAtEnd(TilePath path) {
    reserved = board().PlatformsGrid.Get(path.cells.back());
    reserved->IsBusy = true;
    board().TilesGrid.Remove(MatrixPosition);
    Routine way = travel(path);
    MatrixPosition = path.cells.back();
    level().CheckCompleteStatus();
    co_await way;
    if (IsCollected) co_return;
    board().TilesGrid.Set(MatrixPosition, this);
    endMove();
    level().checkWhenAllRest();
}

Routine Tile::travel(const TilePath& path) {
    return MovementRoutine(path.cells, false, [this, turns = path.directionOverridden](Cell step) {
        Ref<BoardObject> there = board().InteractablesGrid.Get(step);
        if (!there) return;
        there->OnTileStepped(*this);
        if (turns) OverrideDirection(there->data.GetOverridedDirection(direction));
    });
}

Routine Tile::MovementRoutine(std::vector<Cell> path, bool backwards,
                              std::function<void(Cell)> onStepCallback) {
    PlaySound(Clip::start);
    RunGroundAnimation(MatrixPosition);
    for (Cell cell : path) {
        movement->play(backwards ? "MoveBackwards" : "Move");
        PlaySound(Clip::step);
        co_await moveTo(object(), GetPosition(cell), backwards ? movementReversDuration : movementDuration);
        onStepCallback(cell);
        if (IsCollected) co_return;
        RunGroundAnimation(cell);
    }
}

void Tile::RunGroundAnimation(Cell cell) const {
    if (Ref<Platform> platform = board().PlatformsGrid.Get(cell)) platform->DoColorAnimation(ColorData.color);
}

void Tile::endMove() {
    IsMoving = false;
    if (reserved) std::exchange(reserved, nullptr)->IsBusy = false;
    if (std::exchange(holdsInput, false) && !game().isGameFinished) game().raycastController->Enable();
}

void Tile::StopMovement() {
    moving.stop();
    endMove();
}

void Tile::OnTileCollected() {
    if (std::exchange(IsCollected, true)) return;
    Collected();
    for (auto& effect : activeEffects()) effect->OnTileCollected();
    board().tellEffects(&Effect::OnTileCollectedGlobal, *this);
}

void Tile::vanish() {
    DisableEffects();
    object().setOn(false);
}

// ---- Effects

void Tile::ApplyEffect(Effect& effect) {
    const std::vector<Ref<Effect>> earlier = Effects;
    Effects.push_back(effect);
    effect.OnCreated();
    for (auto& other : earlier) other->OnNewEffectAddedToTile(effect);
}

std::vector<Ref<Effect>> Tile::activeEffects() const {
    std::vector<Ref<Effect>> active = Effects;
    std::erase_if(active, [](auto& effect) { return !effect->IsActive; });
    return active;
}

bool Tile::CanBeClicked() const {
    return std::ranges::all_of(activeEffects(), [](auto& effect) { return effect->IsClickable(); });
}

void Tile::DisableEffects() {
    for (auto& effect : std::exchange(Effects, {})) {
        if (effect->IsActive) effect->OnSwitchedOff();
        destroy(effect->object());
    }
}

}  // namespace tile_templates::hex_arrows
