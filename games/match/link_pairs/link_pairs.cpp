/*
 * Deals a board of picture pairs and plays it: a tap goes to SelectTile, two joined tiles to
 * removePair, and the marker that runs along their path reports back to CheckMap or GameOver.
 * rules holds the pictures and tilesB the components over the same cells, so both must change
 * together. They change at the tap, not when the marker arrives, so the next pair can be chosen
 * meanwhile. frame() blinks the chosen tile and counts the seconds.
 */
#include "games/match/link_pairs/link_pairs.h"

#include "engine/ui/button.h"
#include "games/kit/game_shell.h"
#include "games/kit/glasses.h"
#include "games/kit/interval.h"
#include "games/kit/pops.h"

namespace match::link_pairs {

namespace {
constexpr float blinkPeriod = 0.8f, blinkDark = 0.5f;
constexpr float vanishTime = 0.25f;
constexpr float lineWidth = 0.12f;  // of a cell
constexpr float lineFadeTime = 0.2f;
}  // namespace

void LinkGame::Spawn(int columns, int rows, float size, const std::vector<Picture>& pictures, int seconds) {
    // Deals again until some pair can be joined, so the counts passed in must allow one.
    do rules = LinkBoard::Spawn(columns, rows, int(pictures.size()));
    while (!rules.anyPair());
    layout = {rules.pictures, {size, -size}};
    tilesB = {rules.pictures.columns, rules.pictures.rows};
    for (Cell cell : rules.tiles()) {
        Ref<LainLianKan_Tile> one = tilesB[cell] = copy(tile, GridGroup);
        Rectangle& rectangle = *one->object().rectangle();
        rectangle.setAnchoredPosition(layout.place(cell));
        one->object().setLocalScale(size / rectangle.width());
        one->ImageTile->picture = pictures[rules.pictures[cell]];
        one->ImageTile->color = randomEyeColor();
        giveToEye(*one->mask, one->ImageTile->color);
        one->Pos = cell;
        one->GameManager = this;
    }
    GenerateCount = columns * rows / 2;
    isStartGame = true;
    Timer = seconds;
    shell().time->text = std::to_string(Timer);
    showScore(score);
}

void LinkGame::frame() {
    if (!running()) return;
    if (tileA) tileA->SetTileTexture(std::fmod(_calTime += frameTime(), blinkPeriod) > blinkDark);

    // A cleared board is won, however long its last marker takes.
    if (cleared() || !intervalOver(_timer, 1)) return;
    shell().time->text = std::to_string(--Timer);
    if (Timer < 1) GameOver(false);
}

void LinkGame::SelectTile(LainLianKan_Tile& cell) {
    if (!isStartGame || !(running() || selectsInSettings)) return;
    // The tapped tile becomes the first of the next pair and stays so after a miss: tapping a, b,
    // c compares a with b, then b with c.
    Ref<LainLianKan_Tile> first = std::exchange(tileA, cell);
    cell.SetTileTexture(true);
    _calTime = blinkDark;  // seen from the tap on
    punchScale(cell.ImageTile->object(), Vec3(0.2f), 0.3f);
    if (!first) return;

    // After a second tap on the same tile this also puts out the frame lit above.
    first->SetTileTexture(false);
    if (first->Pos == cell.Pos) {
        tileA = {};
    } else if (LinkBoard::Path path = rules.Compare(first->Pos, cell.Pos); !path.empty()) {
        // Let go before the tile vanishes, or frame() would light its frame again.
        tileA = {};
        removePair(path);
    } else {
        shake(first->ImageTile->object(), 0.3f, {12, 0, 0});
        pairFailed();
    }
}

void LinkGame::removePair(const LinkBoard::Path& path) {
    for (Cell cell : {path.front(), path.back()}) std::exchange(tilesB[cell], {})->vanish();
    rules.remove(path.front(), path.back());
    trueCount++;
    pairRemoved();

    std::vector<Vec2> waypoints;
    for (Cell cell : path) waypoints.push_back(layout.place(cell));
    Ref<LainLianKan_DrawLine> line = copy(DrawLine, GridGroup);
    colorMarker(*line);
    // last is fixed at the tap, so with several markers on their way the one of the final pair
    // ends the game.
    line->Move(waypoints, layout.pitch.x, [this, last = cleared()] { last ? GameOver(true) : CheckMap(); });
}

void LinkGame::CheckMap() {
    // While this marker ran, a later pair may have cleared the board or the time may have run out.
    if (isStartGame && !cleared() && !rules.anyPair()) noPairLeft();
}

void LinkGame::GameOver(bool IsWin) {
    isStartGame = false;
    end(score, IsWin);
}

// ---- A tile and a marker

void LainLianKan_Tile::SetTile() { GameManager->SelectTile(*this); }

void LainLianKan_Tile::vanish() {
    get<Button>()->usable = false;
    SetTileTexture(false);
    shrinkAway(object(), vanishTime).thenDestroy();
}

// waypoints comes by value because the routine outlives the caller's list. It must not be empty.
Routine LainLianKan_DrawLine::Move(std::vector<Vec2> waypoints, float size, std::function<void()> arrived) {
    Object& head = marker->object();
    const float width = lineWidth * size;
    Vec2 from = waypoints.front();
    head.rectangle()->setSize(Vec2(size));
    head.rectangle()->setAnchoredPosition(from);
    // The first waypoint equals from and leaves a dot, so four waypoints take 4 * 0.15 = 0.6
    // seconds at the default rate.
    for (Vec2 to : waypoints) {
        Object& piece = copy(leg, Ref<Object>(object()))->object();
        piece.setFirst();
        piece.rectangle()->setSize(Vec2(width));
        piece.rectangle()->setAnchoredPosition(from);
        // Half a width beyond each end fills the corners: with width 12, a leg of 200 becomes 212
        // by 12.
        sizeTo(piece, glm::abs(to - from) + width, _rate);
        slideTo(piece, (from + to) / 2.0f, _rate);
        slideTo(head, to, _rate);
        from = to;
        co_await seconds(_rate);
    }
    head.setOn(false);
    Ref<OpacityGroup> all = get<OpacityGroup>();
    change(*all, all->alpha, 0, lineFadeTime).thenDestroy();
    arrived();
}

}  // namespace match::link_pairs
