/*
 * Gives the objects on the board's cells their behaviour: arrows that blink, a rotator that
 * carries its surroundings round, and a shredder, a bomb and a key that react when a tile steps on
 * them. The board's grids tell what stands on which cell, so objects enter and leave them together
 * with their moves. The rotator works in two halves: OnClicked lifts things out of the grids into
 * storedDatas, and release puts them back one cell further.
 */
#include "games/tile_templates/hex_arrows/hex_arrows.h"
#include "games/tile_templates/hex_arrows/screens.h"
#include "games/tile_templates/tile_kit/particle_effects.h"

namespace tile_templates::hex_arrows {
namespace {
constexpr float blinkTime = 0.2f;
constexpr float liftHeight = 0.25f, liftTime = 0.075f, turnTime = 0.35f;
constexpr float keyRestTime = 0.2f;
}  // namespace

void BoardObject::Init(const StrongestInteractableObjectData& itsData, Cell cell) {
    // Data and cell come before OnCreated, whose overrides read the direction from data.
    data = itsData;
    position = cell;
    OnCreated();
}

void BoardObject::leaveBoard() {
    board().InteractablesGrid.Remove(position);
    destroy(object());
}

// ---- Direction changer

void StrongestRotateInteractableObjectBehavior::OnCreated() {
    arrowTransform->setLocalAngles({0, Hex::Angle(data.rotateDirection), 0});
    firstArrowRenderer->material = secondArrowRenderer->material = defaulArrowMaterial;
    blink();
}

Routine StrongestRotateInteractableObjectBehavior::blink() {
    // A round takes four steps of 0.2 seconds: first arrow on, second on, first off, second off.
    for (int step = 0;; step = (step + 1) % 4) {
        co_await seconds(blinkTime);
        (step % 2 ? secondArrowRenderer : firstArrowRenderer)->material =
            step < 2 ? activeArrowMaterial : defaulArrowMaterial;
    }
}

// ---- Rotator

void StrongestRotatorInteractableObjectBehavior::OnCreated() {
    rotatingVisualsTransform->setLocalAngles({0, Hex::Angle(data.rotateDirection), 0});
}

void StrongestRotatorInteractableObjectBehavior::OnClicked() {
    const std::vector<Cell> slots = data.slotsAround(position);
    // A tile that is on its way to one of the cells would find it taken.
    auto isReserved = [](Cell cell) {
        Ref<Platform> platform = board().PlatformsGrid.Get(cell);
        return platform && platform->IsBusy;
    };
    // storedDatas is filled from the tap until release, so a second tap during the turn does
    // nothing.
    if (!storedDatas.empty() || std::ranges::any_of(slots, isReserved)) return;

    PlaySound(Clip::step);
    for (size_t i = 0; i < slots.size(); i++) {
        // The contents of slot i go to slot i + 1, those of the last to slot 0. Nothing is set
        // down before the turn ends, so no cell is overwritten. Empty cells are stored too, with
        // null references.
        const StoredData taken{slots[(i + 1) % slots.size()], board().TilesGrid.take(slots[i]),
                               board().InteractablesGrid.take(slots[i])};
        if (taken.TileBehavior) taken.TileBehavior->object().setParent(rotatingVisualsTransform);
        if (taken.InteractableObjectBehavior)
            taken.InteractableObjectBehavior->object().setParent(rotatingVisualsTransform);
        storedDatas.push_back(taken);
    }
    Object& arms = *rotatingVisualsTransform;
    // Up, round by one slot and down again takes half a second. With six slots the turn is 60
    // degrees.
    sequence(*this)
        .add(moveLocalTo(arms, Axis::y, liftHeight, liftTime))
        .add(turnBy(arms, {0, 360.0f / float(slots.size()), 0}, turnTime).ease(Ease::OutQuad))
        .add(moveLocalTo(arms, Axis::y, 0, liftTime))
        .call([this] { release(); });

    // The move is counted at the tap, while the tiles are still in the air.
    level().ConsumeMove();
    level().CheckCompleteStatus();
    board().tellEffects(&Effect::OnInteractableObjectUsed, data);
}

// What is carried keeps pointing where it did.
void StrongestRotatorInteractableObjectBehavior::lateFrame() {
    // The arms turn their children with them, so the world angles are set back in each frame.
    for (auto& [goal, tile, boardObject] : storedDatas) {
        if (tile) tile->object().setAngles(Vec3(0));
        if (boardObject) boardObject->object().setAngles(Vec3(0));
    }
}

void StrongestRotatorInteractableObjectBehavior::release() {
    auto setDown = [](Object& carried, Cell cell) {
        carried.setParent(board().LevelTransform);
        carried.setAngles(Vec3(0));
        carried.setPosition(GetPosition(cell));
    };
    // Emptying storedDatas first ends the lock on taps and keeps lateFrame off what has been set
    // down.
    for (auto& [goal, tile, boardObject] : std::exchange(storedDatas, {})) {
        // A goal without a platform can hold nothing: a board object is destroyed there and a tile
        // falls.
        const bool hasFloor = board().PlatformsGrid.Has(goal);
        if (boardObject) {
            setDown(boardObject->object(), boardObject->position = goal);
            if (hasFloor) board().InteractablesGrid.Set(goal, boardObject);
            else destroy(boardObject->object());
        }
        if (tile) {
            setDown(tile->object(), tile->MatrixPosition = goal);
            if (hasFloor) board().TilesGrid.Set(goal, tile);
            else tile->fallOff();
        }
    }
}

// ---- Shredder and bomb

void StrongestShredderInteractableObjectBehavior::OnTileStepped(Tile& tile) {
    // The shredder stays on its cell for further tiles, unlike the bomb, which leaves the board
    // with its first.
    level().OnTileDestructed(tile);
    tile.vanish();
    hitParticle->setColor(tile.ColorData.color);
    ParticlesController::PlayParticle(hitParticle);
    PlaySound(Clip::crack);
    level().CheckCompleteStatus();
}

void StrongestBombInteractableObjectBehavior::OnTileStepped(Tile& tile) {
    level().OnTileDestructed(tile);
    tile.vanish();
    playAndDestroy(hitParticle);
    PlaySound(Clip::bomb);
    leaveBoard();
    level().blastAround(position);
    // The check waits until things have come to rest, where the shredder checks at once.
    level().checkWhenAllRest();
}

// ---- Key

void StrongestKeyInteractableObjectBehavior::OnTileStepped(Tile&) {
    // The flight starts before leaveBoard, since StartMovement moves the key from this object to
    // the level. Without a chain to open the key just disappears.
    if (Ref<Chain> chain = level().chains.GetChainElement()) keyBehavior->StartMovement(*chain);
    leaveBoard();
}

void StrongestKeyMovementBehavior::StartMovement(Chain& chainElement) {
    linkedChainElement = chainElement;
    chainElement.OnKeyLinked();
    object().setParent(board().LevelTransform);
    flight = fly();
}

Routine StrongestKeyMovementBehavior::fly() {
    co_await moveBy(object(), {0, yOffset, 0}, yDuration);
    co_await turnTo(object(), baseRotation, baseRotationDuration);
    // The steps before took time, so the chain may be gone by now. The same holds after the flight
    // to the lock, hence the second test before OnKeyReached.
    if (!chainIsGone()) {
        const Vec3 lock = linkedChainElement->ChainVisualsBehavior->LockObject->position();
        co_await moveTo(object(), lock + moveOffset, moveDuration);
        co_await turnTo(object(), targetRotation, targetRotationDuration);
        co_await seconds(keyRestTime);
    }
    if (!chainIsGone()) linkedChainElement->OnKeyReached();
    destroy(object());
}

void StrongestKeyMovementBehavior::frame() {
    // fly() looks at the chain only between some of its steps; this ends the key in the middle of
    // one. Before StartMovement no flight runs, so a resting key is left alone.
    if (flight.running() && chainIsGone()) destroy(object());
}

}  // namespace tile_templates::hex_arrows
