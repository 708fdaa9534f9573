#include "games/theme/jigsaw/base/jigsaw_puzzle.h"

#include <numeric>

#include "engine/base/random.h"
#include "engine/device/input.h"
#include "engine/device/window.h"
#include "engine/draw/camera.h"
#include "engine/ui/pointer_events.h"
#include "games/kit/in_world.h"

namespace theme::jigsaw {

namespace {
constexpr float thickness = 0.03f;  // of a loose piece, as a part of its height
constexpr Vec2 sideWay{0.4f, -1};
constexpr int mostWithSides = 96;  // on smaller pieces they hardly show, and hundreds draw slowly

std::vector<int> numbersBelow(int count) {
    std::vector<int> numbers(count);
    std::iota(numbers.begin(), numbers.end(), 0);
    return numbers;
}

Vec2 anywhereBeside(const PieceTable& table) {
    const int side = randomInt(0, 4);
    return table.placeBeside(side, {randomFloat(), randomFloat()});
}

// Neither beyond the screen's edge nor under a button.
bool canBeTaken(Vec2 place) {
    const Vec2 seen = pointOnScreen(place);
    return seen == glm::clamp(seen, Vec2(0), screenSize()) && uiUnder(seen).empty();
}
}  // namespace

// ---- A piece

void JigsawPiece::show(const JigsawMain::CutPiece& cut, Vec2 picturePixels, Vec2 board) {
    face->picture = side->picture = cut.picture;
    face->size = side->size = cut.picture.size() / picturePixels * board;
    face->flash = 0;
    face->object().setLocalPosition(deep(cut.middle * board));
    side->object().setLocalPosition(deep(cut.middle * board + sideWay * thickness * face->size.y));
    object().setLocalAngles(Vec3(0));
}

// A group shares one level, so that no member's side lies on another's face.
void JigsawPiece::setLevel(int level) {
    height = level;
    face->order = 2 * level;
    side->order = 2 * level - 1;
    side->setOn(level > 0 && hasSide);
}

Vec2 JigsawPiece::partAt(Vec2 point) const {
    return flat(face->object().toLocal(deep(point))) / face->size + 0.5f;
}

bool JigsawPiece::isAround(Vec2 point) const { return Bounds2D{{0, 0}, {1, 1}}.contains(partAt(point)); }

bool JigsawPiece::covers(Vec2 point) const {
    const Vec2 pixel = partAt(point) * face->picture.size();
    return face->picture.pixel(int(pixel.x), int(pixel.y)).a > 0;
}

// ---- Building

void JigsawPuzzle::frame() {
    if (!image) return;
    if (restarting || image != checkImage || size != checkSize || topLeftPiece != checkTopLeftPiece)
        rebuild();
    sampleImage->setOn(showImage && !pieces.empty());
    lines->setOn(showLines && !pieces.empty());
    if (pieces.empty()) return;

    if (puzzleMode == Mode::setUp) {
        if (scatterPieces) ScatterPieces();
        if (rotatePieces) RotatePieces();
        puzzleMoves = 0;
        puzzleTicks = realTime();
        PuzzleStart();
        puzzleMode = Mode::playing;
    } else if (puzzleMode == Mode::playing) play();
}

void JigsawPuzzle::rebuild() {
    if (activePiece >= 0) DeactivatePiece(*pieces[std::exchange(activePiece, -1)]);
    if (!JigsawMain::isCell(topLeftPiece)) topLeftPiece = "11";
    checkImage = image, checkSize = size, checkTopLeftPiece = topLeftPiece;
    restarting = false;
    puzzleMode = Mode::setUp;

    for (auto& piece : std::exchange(pieces, {})) piece->object().setParent(pieceCache);
    if (size.columns < 2 || size.rows < 2) return table.lay({});
    table = {.board = boardSize,
             .spacing = spacing,
             .placePrecision = placePrecision,
             .outsideSnapping = outsideSnapping};
    table.lay(size);

    JigsawMain::Cut cut = JigsawMain::cut(image.pixels(), size, topLeftPiece, spacing);
    sampleImage->picture = image;
    lines->picture = cut.lines;
    sampleImage->size = lines->size = boardSize;
    SetPieces(cut.pieces);
}

void JigsawPuzzle::SetPieces(const std::vector<JigsawMain::CutPiece>& cut) {
    topLevel = 1;
    for (const auto& one : cut) {
        Ref<JigsawPiece>& piece = piecesLookup[one.name];
        if (!piece) piece = copy(main->jigsaw)->get<JigsawPiece>();
        piece->object().name = one.name;
        piece->object().setParent(piecesContainer);
        piece->show(one, image.size(), boardSize);
        piece->hasSide = size.count() <= mostWithSides;
        piece->setLevel(topLevel);
        pieces.push_back(piece);
        follow(int(pieces.size()) - 1);
    }
}

void JigsawPuzzle::ScatterPieces() {
    for (int piece : shuffled(numbersBelow(size.count()))) {
        std::optional<Vec2> place = ScatterPiece(*pieces[piece]);
        if (!place) place = anywhereBeside(table);
        table.pieces[piece].place = *place;
        pieces[piece]->setLevel(++topLevel);
        follow(piece);
    }
}

void JigsawPuzzle::RotatePieces() {
    for (auto& piece : pieces) piece->object().setLocalAngles({0, 0, randomFloat(0, 360)});
}

// ---- Play

void JigsawPuzzle::play() {
    if (activePiece >= 0 && input.pointer.up) letGo();
    else if (activePiece >= 0 && (input.pointer.down || !input.pointer.held)) putBack();
    if (!input.pointer.held) return;

    // A finger that comes down beside the pieces takes the first one that it slides over.
    const Vec2 point = pointerInWorld();
    if (activePiece < 0) pickUp(pieceAt(point));
    else {
        table.move(activePiece, point - activePoint);
        for (int member : table.groupOf(activePiece)) follow(member);
    }
    activePoint = point;
}

// The one that is seen there; else, for a finger that just misses, the topmost one around the point.
int JigsawPuzzle::pieceAt(Vec2 point) const {
    int found = -1;
    std::pair<bool, int> best{};
    for (int piece = 0; piece < int(pieces.size()); piece++) {
        if (table.pieces[piece].placed || !pieces[piece]->isAround(point)) continue;
        const std::pair rank(pieces[piece]->covers(point), pieces[piece]->level());
        if (rank > best) best = rank, found = piece;
    }
    return found;
}

void JigsawPuzzle::pickUp(int piece) {
    if (piece < 0) return;
    activePiece = piece;
    takenFrom = table.pieces[piece].place;
    raise(piece);
    for (int member : table.groupOf(piece)) ActivatePiece(*pieces[member]);
}

void JigsawPuzzle::putBack() {
    const int piece = std::exchange(activePiece, -1);
    table.move(piece, takenFrom - table.pieces[piece].place);
    for (int member : table.groupOf(piece)) {
        follow(member);
        DeactivatePiece(*pieces[member]);
    }
}

void JigsawPuzzle::letGo() {
    const int piece = std::exchange(activePiece, -1);
    const std::vector<int> held = table.groupOf(piece);
    for (int member : held) DeactivatePiece(*pieces[member]);
    puzzleMoves++;

    const PieceTable::Landing landing = table.release(piece);
    if (landing == PieceTable::Landing::placed) {
        for (int member : held) {
            follow(member);
            pieces[member]->setLevel(0);
            pieces[member]->object().setParent(puzzleContainer);
            pieces[member]->object().setLocalAngles(Vec3(0));
            PiecePlaced(*pieces[member]);
        }
        if (!table.solved()) return;
        puzzleMode = Mode::solved;
        PuzzleSolved(puzzleMoves, float(std::floor(realTime() - puzzleTicks)));
    } else if (landing == PieceTable::Landing::linked) {
        raise(piece);
        std::vector<Ref<JigsawPiece>> linked;
        for (int member : table.groupOf(piece)) {
            follow(member);
            if (member != piece) linked.push_back(pieces[member]);
        }
        SnappedOutside(*pieces[piece], linked);
    } else if (!canBeTaken(middleOf(table.pieces[piece].place))) {  // it lies beside the board again
        table.move(piece, anywhereBeside(table) - table.pieces[piece].place);
        for (int member : held) follow(member);
    }
}

// Levels are counted anew each time, so they stay small however long the child plays.
void JigsawPuzzle::raise(int piece) {
    std::map<int, int> levels;
    for (auto& one : pieces) levels[one->level()] = 0;
    topLevel = 0;
    for (auto& [old, level] : levels)
        if (old > 0) level = ++topLevel;
    for (auto& one : pieces) one->setLevel(levels[one->level()]);
    topLevel++;
    for (int member : table.groupOf(piece)) pieces[member]->setLevel(topLevel);
}

void JigsawPuzzle::follow(int piece) {
    const Vec2 halfGap = table.cell() * Vec2(1, -1) * spacing / 2.0f;  // which its picture has already
    pieces[piece]->object().setPosition(middleOf(table.pieces[piece].place) - halfGap);
}

}  // namespace theme::jigsaw
