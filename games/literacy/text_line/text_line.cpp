/*
 * Lays the characters of a text out in mixed order and lets tiles be swapped until they read as
 * the text. GameStart picks the grid and wires each tile's Draggable; TextSet then fills that grid
 * for a text. A drop on another tile swaps the two and leads to TextLineTrue, which compares the
 * whole reading with Item.name. The tiles are locked once it is right, and TextSet frees them
 * again.
 */
#include "games/literacy/text_line/text_line.h"

#include "core/state/local_prefs.h"
#include "engine/base/text.h"
#include "engine/device/input.h"
#include "games/kit/game_shell.h"
#include "games/kit/stored_choice.h"

namespace literacy::text_line {
namespace {
constexpr float solvedTime = 1.5f;
constexpr float glideTime = 0.2f;
constexpr int mostShuffles = 20;

// All others keep the cells that their grid has.
struct CellSize {
    int level, kind;
    float size;
};
constexpr CellSize cellSizes[]{{0, texts::arithmetic, 100}, {1, texts::english, 90}, {2, texts::english, 60}};
}  // namespace

// The cells are exchanged first, because each tile then settles into its own originalParent. The
// other face's position is read before that, as settling takes the face along with its tile.
void TL_ChangeEquip::swapWith(TL_ChangeEquip& other) {
    const Vec3 stood = other.face->position();
    std::swap(originalParent, other.originalParent);
    get<Draggable>()->settle(*originalParent, true);
    other.get<Draggable>()->settle(*other.originalParent, true);

    // Only its face glides over, so that the tile can be picked up again at once.
    other.face->setPosition(stood);
    moveLocalTo(*other.face, Vec3(0), glideTime).ease(Ease::OutCubic).alone();
}

void TL_GameManager::started() { input.manyFingers = false; }
void TL_GameManager::destroyed() { input.manyFingers = true; }

void TL_GameManager::GameStart() {
    page->Dropdown_Word->get<StoredChoice>()->store();
    LocalPrefs::SetInt(shell().levelKey, diff);

    // Arithmetic uses the last grid at each level; the other kinds have one grid per level.
    GridObj = skin == texts::arithmetic ? GridObjs.back() : GridObjs[diff];
    GridObj->object().setOn(true);
    for (const CellSize& one : cellSizes)
        if (one.level == diff && one.kind == skin) GridObj->cell = Vec2(one.size);

    const auto all = GridObj->object().getAllBelow<TL_ChangeEquip>(true);
    for (const Ref<TL_ChangeEquip>& tile : all) {
        tile->originalParent = tile->object().parent();
        // Fits the tile to the cell's width: a tile 120 wide in a cell of 60 is scaled by 0.5.
        tile->object().setLocalScale(GridObj->cell.x / tile->object().rectangle()->width());
        Ref<Draggable> piece = tile->get<Draggable>();
        piece->carrier = canvas;
        for (const auto& other : all) piece->targets.push_back(other->object());
        // Handlers and targets are added and never removed here, so a second run over the same
        // tiles would swap twice in one drop.
        piece->onDrop.add(*this, [this, tile](Ref<Object> target) {
            if (!target) return;
            tile->swapWith(*target->get<TL_ChangeEquip>());
            TextLineTrue();
        });
    }
}

void TL_GameManager::TextSet() {
    // With a character twice, a shuffle can read as the text does, and there would be nothing to do.
    const std::vector<std::string> inOrder = characters(Item.name);
    std::vector<std::string> mixed = inOrder;
    // The limit ends the loop for a text such as "11", which no shuffle can change.
    for (int i = 0; i < mostShuffles && mixed == inOrder; i++) texts::Outoforder(mixed);

    for (int i = 0; i < GridObj->object().childCount(); i++) {
        Object& cell = GridObj->object().child(i);
        // Cells beyond the end of the text are switched off; mixed[i] exists only for the others.
        cell.setOn(i < int(mixed.size()));
        if (cell.on()) cell.getBelow<TL_ChangeEquip>()->sign->text = mixed[i];
    }
    setChangeable(true);
}

std::vector<Ref<TL_ChangeEquip>> TL_GameManager::tiles() const {
    return GridObj->object().getAllBelow<TL_ChangeEquip>();
}

std::string TL_GameManager::reading() const {
    std::string text;
    for (const auto& tile : tiles()) text += tile->sign->text;
    return text;
}

void TL_GameManager::TextLineTrue() {
    // Compares what is read and not which tile lies where, so the two 5s of 5+0=5 may change
    // places.
    if (reading() != Item.name) return playOnce(ACs.back());
    std::vector<Ref<Object>> faces;
    for (const auto& tile : tiles()) faces.push_back(tile->face);
    celebrate(faces);
    // Without this a drop during the 1.5 s before the next text could break the solved row.
    setChangeable(false);
    TrueTextNext(solvedTime);
}

void TL_GameManager::setChangeable(bool IsChange) {
    for (const auto& tile : tiles()) tile->get<Draggable>()->usable = IsChange;
}

}  // namespace literacy::text_line
