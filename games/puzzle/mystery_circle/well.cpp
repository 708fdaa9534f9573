/*
 * Keeps the pieces on screen in step with the rules of a block board. The board changes at once;
 * the pieces then glide, crack or fly off to match, and the routines wait out each motion before
 * they ask for the next change. Settling repeats a fall and a clearing until no row is full, while
 * a rise lets in a waiting row and makes a new one below. Block ids tie the two sides together, so
 * a block that leaves the board must give up its entry in the map too.
 */
#include "games/puzzle/mystery_circle/well.h"

#include "core/state/local_prefs.h"
#include "engine/base/random.h"
#include "games/puzzle/mystery_circle/leveling.h"
#include "games/puzzle/mystery_circle/sound_manager.h"

namespace puzzle::mystery_circle {

namespace {
constexpr float stepSeconds = 0.3f;  // of a fall, a rise, and the pause after a full row
constexpr float fuseSeconds = 0.7f;
constexpr float newRowY = -2.5f, nextRowY = -1.5f, enteringY = -1;
constexpr Flight cleared{28, 25}, blasted{25, 22}, knockedOff{28, 22};
constexpr float fadeSeconds = 0.5f, longestFadeDelay = 0.5f;
constexpr float knockSeconds = 0.05f;  // from block to block
constexpr int knocksForASound = 4;
}  // namespace

// The id must have a piece: for an unknown one, extract() yields an empty node, whose mapped()
// must not be read.
Ref<Piece> Well::take(int id) {
    board.remove(id);
    return pieces.extract(id).mapped();
}

// Destroying the children of blocks also reaches the rows that wait below. lastId runs on, so an
// id from before is not given out again.
void Well::clear() {
    board = {};
    pieces.clear();
    HurdleList.clear();
    for (const Ref<Object>& one : blocks->children()) destroy(one);
    UI_WarningArea->setOn(false);
}

Tween Well::moveToRow(int id, float y) {
    return moveTo(piece(id)->object(), Axis::y, y, stepSeconds).ease(Ease::OutQuad).alone();
}

// ---- Settling

Routine Well::DeleteRowAgain() {
    do {
        co_await BlockDownSetup();
        co_await DeleteRow();
    } while (Delete_Line_Counter > 0);
}

Routine Well::BlockDownSetup() {
    // The board has already settled when fall() returns; only the pieces still have to catch up.
    const std::vector<int> moved = board.fall();
    for (int id : moved) moveToRow(id, float(board.block(id).row)).ease(anicurve);
    if (!moved.empty()) co_await seconds(stepSeconds);
    co_await nextFrame();
}

Routine Well::DeleteRow() {
    const Clearing pass = board.clearFullRows();
    // Stored before the early return, because DeleteRowAgain() reads it to decide whether to go
    // round again.
    Delete_Line_Counter = pass.rows;
    if (pass.rows == 0) co_return;

    play(Cue::breaking);
    score->ComboAction(pass.rows);
    show(pass.damage, cleared);
    co_await seconds(stepSeconds);
    if (pass.blastSet.empty()) co_return;

    play(Cue::fuse);
    // These blocks must have outlived show() above, since piece() throws for an id that has left
    // the map.
    for (int id : pass.blastSet) shakeScale(piece(id)->image->object(), fuseSeconds, Vec3(0.12f));
    co_await seconds(fuseSeconds);
    if (pass.blastSet.size() > 1) play(Cue::breaking);
    show(board.blast(pass.blastSet), blasted);
    play(Cue::blast);
    logInfo("炸弹");
}

// Broken and exploded pieces leave the map, cracked ones stay. An id may therefore stand in only
// one of the three lists.
void Well::show(const Damage& damage, Flight flight) {
    for (int id : damage.broken) pieces.extract(id).mapped()->flyOff(flight);
    for (int id : damage.exploded) pieces.extract(id).mapped()->explode();
    for (int id : damage.cracked) piece(id)->crack();
    if (!damage.cracked.empty()) play(Cue::crack);
    score->ScoreAction(damage.cells);
}

// ---- Rising

Routine Well::HurdleUpdate() { co_await rise(MysteryCircle_Leveling::LineReturn(score->CurrentScore)); }

Routine Well::rise(Row next) {
    HurdleRowsUp();
    const int chosen = LocalPrefs::GetInt("MysteryCircleSkinsDropdown");
    // A stored choice outside the list falls back to the first skin.
    const Skin& skin = Skins->at(chosen >= 0 && chosen < std::ssize(*Skins) ? chosen : 0);
    const std::vector<Look> looks = shuffled(skin.Sprites);  // equal neighbours would look like one block
    for (Block& one : next) {
        one.id = ++lastId;
        pieces[one.id] = copy(pieceTemplate, blocks);
        // Ids in a row are consecutive, so with 5 looks the ids 6, 7 and 8 wear looks 1, 2 and 3.
        // A skin needs at least one sprite, or the remainder divides by zero.
        piece(one.id)->dress(one, looks[one.id % looks.size()]);
        piece(one.id)->object().setPosition(Vec2(one.column, newRowY));
    }
    HurdleList.push_back(std::move(next));
    co_await seconds(stepSeconds);
}

void Well::HurdleRowsUp() {
    Row entering;
    // The front row enters only if another waits behind it. After clear() the first two rises thus
    // bring no blocks: the first row is made at -2.5, moves to -1.5, and enters on the third.
    if (HurdleList.size() > 1) {
        entering = std::move(HurdleList.front());
        HurdleList.pop_front();
    }
    for (const Block& one : entering) piece(one.id)->object().setPosition(Vec2(one.column, enteringY));
    for (int id : board.rise(entering)) pieces.extract(id).mapped()->flyOff(knockedOff);
    for (const Block& one : board.blocks()) moveToRow(one.id, float(one.row));
    for (const Row& waiting : HurdleList)
        for (const Block& one : waiting) moveToRow(one.id, nextRowY);
}

Routine Well::AllClearAgain() {
    while (board.isEmptyRow(1)) {
        // Read before the rise, which may fill row 0; an empty board gets two rises before it
        // settles.
        const bool allClear = board.isEmptyRow(0);
        co_await HurdleUpdate();
        if (allClear) co_await HurdleUpdate();
        co_await DeleteRowAgain();
    }
}

// ---- The end

void Well::WarningCheck() { UI_WarningArea->setOn(!board.isEmptyRow(warningRow)); }

// More than a question: if the bottom row is empty, it also lifts the rows, without making a new
// one or waiting for the motion.
bool Well::EndCheck() {
    if (!board.isEmptyRow(endRow)) return true;
    if (board.isEmptyRow(0)) HurdleRowsUp();
    return false;
}

void Well::fadeAll(float alpha) {
    for (const Block& one : board.blocks())
        piece(one.id)->fadeTo(alpha, fadeSeconds, randomFloat(0, longestFadeDelay));
}

void Well::knockOffRows(int first, int last) {
    play(Cue::breaking);
    // Walks over a copy, because take() removes blocks from the board during the loop. Both bounds
    // are included.
    for (const Block& one : Row(board.blocks()))
        if (one.row >= first && one.row <= last) take(one.id)->flyOff(knockedOff);
}

Routine Well::knockOffAll() {
    for (const Block& one : board.blocks()) piece(one.id)->fadeTo(1, 0, 0);
    play(Cue::breaking);
    while (!board.blocks().empty()) {
        take(board.blocks().back().id)->flyOff(knockedOff);
        co_await seconds(knockSeconds);
        // Counts the blocks that are left: from 10, it sounds at 8, 4 and 0.
        if (board.blocks().size() % knocksForASound == 0) play(Cue::breaking);
    }
}

}  // namespace puzzle::mystery_circle
