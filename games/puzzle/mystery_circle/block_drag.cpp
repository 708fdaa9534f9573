/*
 * Turns the finger on the board into a move of one block. Controller() runs once a frame: press()
 * takes a block and leaves a pale copy in its place, placeAt() lets the piece follow the finger,
 * and release() or cancel() ends the drag. The board is only read here; the move itself goes out
 * through onMove.
 */
#include "games/puzzle/mystery_circle/block_drag.h"

#include "engine/draw/camera.h"
#include "games/kit/in_world.h"
#include "games/puzzle/mystery_circle/sound_manager.h"

namespace puzzle::mystery_circle {

namespace {
constexpr float copyAlpha = 0.4f;
constexpr int copyOrder = 2;
}  // namespace

Cell Round(Vec2 place) { return {int(std::nearbyint(place.x)), int(std::nearbyint(place.y))}; }

void BlockDrag::Controller() {
    const Press pointer = finger.read();
    const Vec2 point = pointerInWorld();
    if (pointer.down) {
        cancel();
        return press(point);
    }
    if (!SelectBlock) return;
    if (pointer.up) return release();
    if (!pointer.held) return cancel();

    const auto [SelectPointMin, SelectPointMax] = well->board.range(SelectBlock->id);
    // A block taken at column 2 with the finger at 3.2 stands at 3.7 once the finger is at 4.9, if
    // its gap reaches that far.
    placeAt(std::clamp<float>(SelectBlock->column + point.x - FirstSelectPoint.x, SelectPointMin,
                              SelectPointMax));
}

void BlockDrag::press(Vec2 point) {
    const int id = well->board.at(Round(point));
    if (!id || (onlyFrom && well->board.block(id).column != onlyFrom)) return;
    SelectBlock = well->board.block(id);
    FirstSelectPoint = point;
    held = well->piece(id);

    FakeBlock = copy(held, well->blocks);
    FakeBlock->alpha = copyAlpha;
    FakeBlock->setOrder(copyOrder);
    FakeBlock->light->object().setOn(false);

    Object& beam = MoveGuide->child(0);
    beam.setLocalScale({SelectBlock->width, 1, 1});
    // A piece's position is its leftmost cell: for width 3 the beam's middle lies 1 further right.
    beam.setLocalPosition({(SelectBlock->width - 1) * 0.5f, 0, 0});
    MoveGuide->setOn(true);
    placeAt(float(SelectBlock->column));
}

void BlockDrag::release() {
    // Block and column are read first, since cancel() forgets the block and puts the piece back.
    const Block taken = *SelectBlock;
    const int column = Round(flat(held->object().position())).x;
    cancel();
    if (column == taken.column || (onlyTo && column != onlyTo)) return play(Cue::refused);
    placeAt(float(column));
    play(taken.kind == Kind::BOMB    ? Cue::bombMoved
         : taken.kind == Kind::STONE ? Cue::stoneMoved
                                     : Cue::blockMoved);
    onMove({taken.id, column});
}

void BlockDrag::cancel() {
    if (!SelectBlock) return;
    placeAt(float(SelectBlock->column));
    SelectBlock.reset();
    destroy(Ref<Object>(FakeBlock->object()));
    MoveGuide->setOn(false);
}

void BlockDrag::placeAt(float x) {
    for (Object* one : {&held->object(), MoveGuide.get()}) one->setPosition(Vec2(x, one->position().y));
}

}  // namespace puzzle::mystery_circle
