#include "games/physics_drawing/pixel_art/board.h"

#include <cmath>

#include "core/state/local_prefs.h"
#include "games/kit/camera_hand.h"
#include "games/kit/in_world.h"
#include "games/physics_drawing/pixel_art/pixel_art.h"

namespace physics_drawing::pixel_art {
namespace {
constexpr float freeHeight = 120;  // above the picture, on the canvas of the colours
constexpr float nearestSize = 0.8f, markedSize = 2.6f, markedZoom = 0.15f;
constexpr int fewTiles = 14;  // fewer a side are seen whole at about the nearest size

constexpr double holdTime = 0.3;
constexpr double wrongPause = 0.35;  // between two sounds
constexpr float calming = 0.6f;      // a second

constexpr float coverSize = 0.95f, discSize = 0.7f, rimSize = 0.8f, frameWidth = 0.085f;
constexpr float crossSize = 0.7f, smallCross = 0.36f;
constexpr Vec2 cornerOfTile = Vec2(0.3f) * P_A_Board::tileSize;
constexpr float lineWidth = P_A_Board::tileSize * (1 - coverSize) / 2;  // on either side of an edge
constexpr float toLine = (P_A_Board::tileSize - lineWidth) / 2;
constexpr float digitSize = 5.6f;  // hundredths of a unit
constexpr Color ink = Color::hex(0x5B3A1E);
constexpr double popTime = 0.22, hopTime = 0.35, hopDelay = 0.03;

// Squares of one picture, drawn together.
struct Squares {
    std::vector<Painter::Corner> corners;
    std::vector<uint32_t> numbers;

    void add(Vec2 middle, Vec2 size, Color color) {
        const uint32_t first = uint32_t(corners.size());
        for (Vec2 part : {Vec2(0, 0), Vec2(0, 1), Vec2(1, 1), Vec2(1, 0)})
            corners.push_back({deep(middle + (part - 0.5f) * size), part, color});
        for (uint32_t number : {0u, 1u, 2u, 0u, 2u, 3u}) numbers.push_back(first + number);
    }
    void add(Vec2 middle, float size, Color color) { add(middle, Vec2(size), color); }
    void paint(Painter& painter, const Picture& picture) const {
        if (!corners.empty()) painter.triangles(picture, corners, numbers);
    }
};

Vec2 middleOf(const P_A_Tile& tile) { return (Vec2(tile.x, tile.y) + 0.5f) * P_A_Board::tileSize; }
}  // namespace

// ---- Opening and leaving

void P_A_Board::enabled() { LoadUncompleteGame(); }

void P_A_Board::disabled() {
    store();
    continuousPaint = false;
}

void P_A_Board::LoadUncompleteGame() {
    tiling = Tiling(motif.pixels(), LocalPrefs::GetString(progressKey(motif.name)));
    load(freeHeight);
    const int selection = tiling.GetSelectedNumber();
    if (selection < 0) return;
    bottomButtons->SetSelectionPosition(selection - 1);
    Highlight(selection);
}

void P_A_Board::LoadCompleteGame() {
    tiling = Tiling(motif.pixels());
    tiling = Tiling(motif.pixels(), std::string(tiling.tiles.size(), '1'));
    load(0);
    isGameComplete = true;
    mainCam->setOn(false);
}

void P_A_Board::load(float freeAbove) {
    isGameComplete = continuousPaint = changed = false;
    pressed = -1;
    painted = 0;
    fresh.clear();
    doneNumber = 0;
    labels.clear();
    for (int number = 1; number <= int(tiling.colors.size()); number++)
        labels.emplace_back().set(toText(number), {.size = digitSize});

    const Vec2 canvas = mainCanvasTr->rectangle()->size();
    const P_A_BottomInfo info = bottomInfo(canvas.x, int(tiling.colors.size()));
    bottomButtons->LoadButtons(tiling.colors, info, tiling.GetCompletePainting());

    // It fills what is free above the colours.
    const float side = boardSize(), bar = info.height(), room = canvas.y - bar - freeAbove;
    object().setPosition(Vec2(-side / 2));
    const float size = std::max(1.0f, canvas.x / room) * side * 0.5f / mainCam->get<Camera>()->aspect();
    const float lift = bar + std::max(0.0f, (room - canvas.x) / 2);
    mainCam->setOn(true);
    mainCam->nearest = tiling.size < fewTiles ? size / 2 : std::min(nearestSize, size);
    mainCam->showWhole(size, {0, size * (1 - 2 * lift / canvas.y) - side / 2}, side);
}

void P_A_Board::ResetVariables() { bottomButtons->ResetVariables(); }

// Whenever the finger lifts, so that nothing is lost however the game ends.
void P_A_Board::store() {
    if (std::exchange(changed, false)) LocalPrefs::SetString(progressKey(motif.name), tiling.progress());
}

// ---- Painting

float P_A_Board::zoom() const {
    const float size = mainCam->get<Camera>()->size, whole = mainCam->farthest();
    return whole > mainCam->nearest ? (whole - size) / (whole - mainCam->nearest) : 0;
}

void P_A_Board::Highlight(int) { chosenAt = gameTime(); }

Vec2 P_A_Board::placeOf(int index) const {
    return flat(object().position()) + middleOf(tiling.tiles[size_t(index)]);
}

int P_A_Board::tileUnder(Vec2 place) const {
    const Vec2 tile = glm::floor((place - flat(object().position())) / tileSize);
    return tiling.tileAt(int(tile.x), int(tile.y));
}

void P_A_Board::frame() {
    painted = std::max(painted - calming * frameTime(), 0.0f);
    std::erase_if(fresh, [](const Fresh& one) { return gameTime() - one.since > popTime; });
    if (!isGameComplete && game->running()) touch();
}

void P_A_Board::touch() {
    if (input.held().size() > 1) {
        pressed = -1;
        continuousPaint = false;
    }
    if (input.pointer.down && mainCam->isFree(input.pointer.position)) {
        pressed = tileUnder(pointerInWorld());
        mouseDownTime = gameTime();
        if (pressed >= 0) {
            const P_A_Tile& tile = tiling.tiles[size_t(pressed)];
            if (tile.isPainted || (tile.isErrored && tile.errorNumber == selectedNumber())) pressed = -1;
        }
    }
    if (mainCam->dragging()) pressed = -1;
    if (continuousPaint) {
        sweep();
    } else if (pressed >= 0 && input.pointer.held && gameTime() - mouseDownTime > holdTime) {
        mainCam->isDragLocked = continuousPaint = true;
        sweptFrom = placeOf(pressed);
        Paint(pressed);
    }
    if (input.pointer.held) return;
    if (pressed >= 0 && input.pointer.up && !mainCam->isDragLocked) Paint(pressed);
    pressed = -1;
    mainCam->isDragLocked = continuousPaint = false;
    store();
}

// All that lies between the places where the finger was seen, however quick it is.
void P_A_Board::sweep() {
    const Vec2 to = pointerInWorld(), way = to - sweptFrom;
    const int steps = std::max(1, int(std::ceil(glm::length(way) / (tileSize / 2))));
    const bool onBoard = mainCam->isFree(input.pointer.position);
    for (int step = 1; step <= steps && onBoard; step++)
        if (const int index = tileUnder(sweptFrom + way * (float(step) / float(steps))); index >= 0)
            Paint(index);
    sweptFrom = to;
}

void P_A_Board::Paint(int index) {
    const Stroke stroke = tiling.Paint(index, selectedNumber());
    if (stroke == Stroke::right) PaintTile(index);
    if (stroke != Stroke::wrong) return;
    if (gameTime() - lastWrong > wrongPause) playOnce(wrongSound);
    lastWrong = gameTime();
}

void P_A_Board::PaintTile(int index) {
    const int number = tiling.tiles[size_t(index)].number;
    painted = std::min(painted + 0.3f, 2.0f);
    fresh.push_back({index, gameTime()});
    changed = true;
    constexpr std::array steps{1.0f, 1.125f, 1.25f, 1.5f, 1.667f};
    playOnce(rightSound, 1, steps[size_t(tiling.left(number)) % steps.size()]);
    if (tiling.left(number) == 0) CompletePainting(number);
}

void P_A_Board::CompletePainting(int number) {
    doneNumber = number;
    doneAt = gameTime();
    bottomButtons->numButtons[size_t(number - 1)]->CompletePainting();
    const int next = tiling.GetSelectedNumber();
    if (next > 0) {
        playOnce(doneSound);
        bottomButtons->SetSelectionPosition(next - 1);
        return Highlight(next);
    }
    isGameComplete = true;
    changed = false;
    mainCam->isDragLocked = false;
    bottomButtons->hideSelection();
    eventHandler->setOn(false);
    LocalPrefs::SetString(statusKey(motif.name), "complete");
    LocalPrefs::DeleteKey(progressKey(motif.name));  // or it could never be painted again
    game->OnComplete(0.3f);
}

// ---- Looks

Bounds P_A_Board::localBounds() const {
    const float rim = boardSize() * frameWidth;
    return {Vec3(-rim, -rim, 0), Vec3(boardSize() + rim, boardSize() + rim, 0)};
}

float P_A_Board::hop(const P_A_Tile& tile) const {
    if (doneNumber == 0 || (!isGameComplete && tile.number != doneNumber)) return 0;
    const double time = (gameTime() - doneAt - (tile.x + tile.y) * hopDelay) / hopTime;
    return time > 0 && time < 1 ? float(std::sin(time * glm::pi<double>())) * 0.3f : 0;
}

void P_A_Board::paint(Painter& painter) {
    if (tiling.size == 0) return;
    const float side = boardSize(), rim = side * frameWidth, near = zoom();
    painter.sliced(edge, {Vec2(-rim), Vec2(side + rim)}, {}, rim / edge.border().x);

    const Color cover = mix(gray, Color::white, near);
    const Color chosenCover = mix(highlight1, highlight2, (near - 0.3f) / 0.7f);
    const Color paint =
        isGameComplete || selectedNumber() == 0 ? Color::clear : bottomButtons->selectedColor();
    const float grown = std::min(float(gameTime() - chosenAt) / 0.25f, 1.0f);
    const bool numbered = !isGameComplete && near > markedZoom && mainCam->get<Camera>()->size < markedSize;
    Squares ground, stones, high, rims, discs, wrongs, crosses;
    for (const P_A_Tile& tile : tiling.tiles) {
        const Vec2 middle = middleOf(tile);
        if (!isSeen(middle)) continue;
        if (tile.isPainted) {
            const float jump = hop(tile);
            (jump > 0 ? high : stones).add(middle, tileSize * (1 + jump), tile.color);
            continue;
        }
        const bool chosen = tile.number == selectedNumber();
        for (float side : {-1.0f, 1.0f}) {
            ground.add(middle + Vec2(side * toLine, 0), {lineWidth, tileSize}, backColor);
            ground.add(middle + Vec2(0, side * toLine), {tileSize, lineWidth}, backColor);
        }
        ground.add(middle, tileSize * coverSize, chosen ? chosenCover : cover);
        if (chosen) {
            rims.add(middle, tileSize * rimSize * grown, ink.withAlpha(0.35f));
            discs.add(middle, tileSize * discSize * grown, paint);
        }
        if (tile.isErrored) wrongs.add(middle, tileSize, tile.errorColor);
        if (tile.isErrored && !chosen)  // beside the number, if there is one
            crosses.add(middle + (numbered ? cornerOfTile : Vec2(0)),
                        tileSize * (numbered ? smallCross : crossSize), ink.withAlpha(0.75f));
    }
    for (const Fresh& one : fresh) {
        const float left = 1 - float((gameTime() - one.since) / popTime);
        const P_A_Tile& tile = tiling.tiles[size_t(one.index)];
        high.add(middleOf(tile), tileSize * (1 + 0.6f * left), tile.color);
    }
    ground.paint(painter, {});
    stones.paint(painter, stone);
    wrongs.paint(painter, {});
    rims.paint(painter, disc);
    discs.paint(painter, disc);
    if (numbered) paintNumbers(painter);
    crosses.paint(painter, cross);
    high.paint(painter, stone);
}

bool P_A_Board::isSeen(Vec2 middle) const {
    const Vec2 half = mainCam->get<Camera>()->halfSize() + tileSize;
    const Vec2 off = glm::abs(flat(object().position()) + middle - flat(mainCam->object().position()));
    return off.x < half.x && off.y < half.y;
}

void P_A_Board::paintNumbers(Painter& painter) {
    const Color onPaint = isDark(bottomButtons->selectedColor()) ? Color::white : Color::black;
    painter.setPlace(object().matrix() * glm::scale(Mat4(1), Vec3(1 / pixelsPerUnit)));
    for (const P_A_Tile& tile : tiling.tiles) {
        const Vec2 middle = middleOf(tile);
        if (tile.isPainted || !isSeen(middle)) continue;
        painter.text(labels[size_t(tile.number - 1)], middle * pixelsPerUnit,
                     tile.number == selectedNumber() ? onPaint : ink);
    }
    painter.setPlace(object().matrix());
}

}  // namespace physics_drawing::pixel_art
