/*
 * Runs one level per load of the scene: started() reads the level's number, begin() builds the
 * yard from it, and frame() turns at most one direction into a step. The Warehouse decides what a
 * step does; the yard only follows it with slides and bumps. When the last target is filled,
 * CheckIfWin() stores the next number, and nextLevel() loads the scene again, which reads it back.
 */
#include "games/puzzle/box_pushing/box_pushing.h"

#include "core/state/local_prefs.h"
#include "core/tools/input_tool.h"
#include "games/kit/game_shell.h"
#include "games/kit/headset_choice.h"
#include "games/kit/played_with.h"
#include "games/kit/stored_choice.h"

namespace puzzle::box_pushing {
namespace {
constexpr float stepSeconds = 0.1f;
constexpr float bumpSeconds = 0.18f, bumpWay = 0.12f;  // of a cell
constexpr float cheerSeconds = 0.7f;                   // the child sees the last box arrive
constexpr float cheerSwell = 0.2f;

bool pressed(Key one, Key other) { return input.key(one).down || input.key(other).down; }
}  // namespace

// ---- The yard

void TXZ_MapCreater::build(const Warehouse& house, const Skin& skin) {
    // The corners start at the player and widen over all ground, so that even a level without
    // ground has a size of one cell.
    Vec2 low(house.player.x, house.player.y), high = low;
    for (Cell cell : house.ground) {
        low = glm::min(low, Vec2(cell.x, cell.y));
        high = glm::max(high, Vec2(cell.x, cell.y));
    }
    // The difference of the corners is one less than the number of cells. Four by four cells in
    // 800 by 600 leave 200 and 150 for each, so the pitch becomes 150. It must be known, like
    // middle, before the first place(), which sizes and positions by both.
    const Vec2 fitting = object().rectangle()->size() / (high - low + 1.0f);
    middle = (low + high) / 2.0f;
    pitch = std::floor(std::min({fitting.x, fitting.y, largestCell}));

    for (Cell cell : house.ground) place(ground, cell);
    for (Cell cell : house.wall_pos_set) place(wall, cell, skin.Wall);
    for (Cell cell : house.tar_pos_list) place(target, cell, skin.Target);
    boxes.resize(house.pos_box_map.size());
    // The map runs in the order of cells, not of numbers, so each box goes to the index that
    // show() will look up.
    for (auto [cell, number] : house.pos_box_map) boxes[number] = place(box, cell, skin.Box);
    walker = place(player, house.player, skin.Play);
}

Ref<Object> TXZ_MapCreater::place(const Ref<Image>& piece, Cell cell, const std::string& picture) {
    Ref<Image> made = copy(piece, Ref<Object>(object()));
    if (!picture.empty()) made->picture = findPicture(picture);
    made->object().rectangle()->setSize(Vec2(pitch));
    made->object().rectangle()->setAnchoredPosition(placeOf(cell));
    return made->object();
}

void TXZ_MapCreater::show(const Warehouse& house) {
    slideTo(*walker, placeOf(house.player), stepSeconds).alone();
    for (auto [cell, number] : house.pos_box_map) {
        slideTo(*boxes[number], placeOf(cell), stepSeconds).alone();
        boxes[number]->find("Done")->setOn(house.isTarget(cell));
    }
}

void TXZ_MapCreater::bump(Cell direction) {
    punch(*walker, Vec3(direction.x, direction.y, 0) * pitch * bumpWay, bumpSeconds, 2);
}

void TXZ_MapCreater::cheer() {
    punchScale(*walker, Vec3(cheerSwell), cheerSeconds, 4);
    for (auto& one : boxes) punchScale(*one, Vec3(cheerSwell), cheerSeconds, 4);
}

// ---- The game

void TXZ_UICanvas::created() { DropdownSkin->setOptions(namesOf(*Skins)); }

void TXZ_UICanvas::started() {
    const int count = int(MapCreaters->size());
    _level = LocalPrefs::GetInt(levelKey);
    // Finishing the last level stores a number equal to count; here it wraps round to the first
    // level.
    if (_level < 0 || _level >= count) LocalPrefs::SetInt(levelKey, _level = 0);
    if (keysOnly) logWarning("当前关卡:{0}", _level);
    TextGameLevel->text = formatText("关卡 {0}/{1}", _level, count);
    Kong->setOn(!inHeadset());
}

void TXZ_UICanvas::begin(int) {
    // In a headset nobody can choose: each course draws a skin, and its levels keep it.
    if (GameStatic::IsGameMain) DropdownSkin->setSilently(chosenOrDrawn(DropdownSkin, int(Skins->size())));
    // Stored at once, so that the reload after a level finds the same skin.
    DropdownSkin->get<StoredChoice>()->store();
    house = Warehouse(MapCreaters->at(_level));
    yard->build(house, Skins->at(DropdownSkin->chosen));
    // Writes the score of the fresh level, such as 0/4.
    CheckIfWin();
}

void TXZ_UICanvas::frame() {
    // Taken before the checks, so that a tap on an arrow during a pause or the cheer is dropped
    // and does not move the player later. The check for a solved house also keeps a level from
    // being won twice.
    const std::optional<Cell> direction = takeDirection();
    if (!running() || house.solved()) return;
    if (inHeadset() && InputTool::TapDown()) LoadScene(false);
    else if (direction) step(*direction);
}

std::optional<Cell> TXZ_UICanvas::takeDirection() {
    // The flags are copied here, before they are cleared below. Of several directions in one frame
    // the first in this order counts: right goes before up.
    const std::tuple<Cell, bool, bool> ways[] = {
        {{-1, 0}, _isLeftArrow, keysOnly ? pressed(Key::left, Key::a) : InputTool::LeftArrowDown()},
        {{1, 0}, _isRightArrow, keysOnly ? pressed(Key::right, Key::d) : InputTool::RightArrowDown()},
        {{0, 1}, _isUpArrow, keysOnly ? pressed(Key::up, Key::w) : InputTool::UpArrowDown()},
        {{0, -1}, _isDownArrow, keysOnly ? pressed(Key::down, Key::s) : InputTool::DownArrowDown()},
    };
    _isLeftArrow = _isRightArrow = _isUpArrow = _isDownArrow = false;
    for (auto [direction, byButton, byKey] : ways)
        if (byButton || byKey) return direction;
    return {};
}

void TXZ_UICanvas::step(Cell direction) {
    const Warehouse::Step made = house.step(direction);
    if (made == Warehouse::Step::refused) return yard->bump(direction);
    yard->show(house);
    audioSource->play(stepSound);
    // The player already stands where the box was, so one cell further on is the box.
    if (made == Warehouse::Step::pushed)
        audioSource->playOnce(house.isTarget(house.player + direction) ? homeSound : pushSound);
    CheckIfWin();
}

void TXZ_UICanvas::CheckIfWin() {
    shell().score->text = formatText("{0}/{1}", house.filledTargets(), house.tar_pos_list.size());
    if (!house.solved()) return;
    // Stored before the cheer, so leaving during it loses nothing. _level itself stays until the
    // reload.
    LocalPrefs::SetInt(levelKey, _level + 1);
    round.add(nextLevel());
}

Routine TXZ_UICanvas::nextLevel() {
    playOnce(solvedSound);
    stars->setOn(true);
    yard->cheer();
    co_await seconds(cheerSeconds);
    co_await until([] { return !GameStatic::IsGameVRPause; });  // a rest holds every restart back
    LoadScene(false);
}

}  // namespace puzzle::box_pushing
