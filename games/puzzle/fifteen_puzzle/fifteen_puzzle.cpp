/*
 * Runs one round of the sliding puzzle: the picture is cut into tiles, shown whole, shuffled, and
 * then moved by taps. The order holds where each tile belongs at once, and the tiles on screen
 * slide after it. Taps wait on isMoving and the clock on IsStart, so preview, shuffle and slides
 * can lock one without the other. A solved order or a clock at zero ends the round with the
 * seconds left as its score.
 */
#include "games/puzzle/fifteen_puzzle/fifteen_puzzle.h"

#include "games/kit/game_shell.h"
#include "games/kit/interval.h"
#include "games/kit/stored_choice.h"

namespace puzzle::fifteen_puzzle {

namespace {
constexpr glm::ivec2 pictureSize{960, 960};
// Taps are taken after 4.5 + 1 + 0.5 = 6 seconds. The shrinking fits into the second before the
// shuffle.
constexpr float previewSeconds = 4.5f, shrinkSeconds = 0.5f, untilShuffle = 1, shuffleSeconds = 0.5f;
constexpr float slideSeconds = 0.2f;
constexpr float refusalSeconds = 0.25f, refusalWay = 8;
constexpr float growSeconds = 0.4f, admireSeconds = 1.5f;  // the finished picture, before the end page
}  // namespace

void Rozorozizad_Grid::created() { DropdownSkin->setOptions(namesOf(*SkinsList)); }

void Rozorozizad_Grid::begin(int) {
    order = TileOrder(GRID_SIZE);
    const Picture picture = SkinsList->at(DropdownSkin->chosen).compose(GRID_SIZE, pictureSize);
    tile_Title->picture = tile_tip->picture = picture;
    cut(picture);
    showScore(Timer);
    round.add(StartGameWait());
}

void Rozorozizad_Grid::cut(const Picture& picture) {
    const float step = tray->rectangle()->width() / GRID_SIZE, tileSize = step - space;
    // The negative step lets the rows run downwards from the top.
    posistions = {{GRID_SIZE, GRID_SIZE}, {step, -step}};
    for (int k = 0; k < order.tileCount(); k++) {
        Ref<Rozorozizad_Tile> tile = tiles.emplace_back(copy(tileTemplate, tray));
        const Cell home = order.cellOf(k);
        tile->face->picture = picture;
        // Picture parts count from the bottom, cells from the top: in a grid of 4, the cell (0, 0)
        // shows the quarter-wide part that begins at (0, 0.75).
        tile->face->part = Vec4(home.x, GRID_SIZE - 1 - home.y, 1, 1) / float(GRID_SIZE);
        tile->object().rectangle()->setSize(Vec2(tileSize));
        tile->object().rectangle()->setAnchoredPosition(placeOf(k));
        tile->onPress.add(*this, [this, k] { press(k); });
    }
}

Vec2 Rozorozizad_Grid::placeOf(int tile) const {
    return posistions.place(order.cellOf(order.positionOf(tile)));
}

Routine Rozorozizad_Grid::StartGameWait() {
    co_await seconds(previewSeconds);
    scaleTo(tile_Title->object(), 0, shrinkSeconds).ease(Ease::InQuad).thenHide();
    co_await seconds(untilShuffle);
    // The clock starts with the shuffle, half a second before the first tap counts.
    IsStart = true;
    ShuffleTiles();
    co_await seconds(shuffleSeconds);
    isMoving = false;
}

void Rozorozizad_Grid::ShuffleTiles() {
    order.shuffle();
    playOnce(shuffleSound);
    for (int k = 0; k < order.tileCount(); k++)
        slideTo(tiles[k]->object(), placeOf(k), shuffleSeconds).ease(Ease::OutQuad);
}

void Rozorozizad_Grid::press(int tile) {
    if (!running() || isMoving) return;
    if (order.moveable(tile)) {
        playOnce(moveableTileSound);
        round.add(Go(tile));
    } else {
        playOnce(unmovableTileSound);
        // Shakes the face inside the tile, so the tile's own place is left to slideTo().
        shake(tiles[tile]->face->object(), refusalSeconds, {refusalWay, 0, 0});
    }
}

Routine Rozorozizad_Grid::Go(int tile) {
    isMoving = true;
    // Comes before the slide, because placeOf() reads the new position from the order.
    order.slide(tile);
    // Not awaited: when the time runs out meanwhile, the tile still arrives.
    slideTo(tiles[tile]->object(), placeOf(tile), slideSeconds).ease(Ease::OutQuad).alone();
    co_await seconds(slideSeconds);
    isMoving = false;
    if (order.IsGameOver()) GameOver(true);
}

void Rozorozizad_Grid::frame() {
    // intervalOver() stands last on purpose: while the round is held it is not called, and _timer
    // gains nothing.
    if (!IsStart || !running() || !intervalOver(_timer, 1)) return;
    showScore(--Timer);
    if (Timer <= 0) GameOver(false);
}

void Rozorozizad_Grid::GameOver(bool solved) {
    IsStart = false;
    if (solved) {
        Object& whole = tile_Title->object();
        // The preview left the picture shrunk to nothing and hidden, so it has to be switched on
        // before it can grow.
        whole.setOn(true);
        scaleTo(whole, 1, growSeconds).ease(Ease::OutBack);
        confetti->setOn(true);
        // Set before end(), which leads to the end page.
        shell().overAfter = admireSeconds;
    }
    end(Timer);
}

}  // namespace puzzle::fifteen_puzzle
