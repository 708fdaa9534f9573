/*
 * Deals rounds of tiles over one fixed set of cells, which begin makes for the chosen grid.
 * NetLevel gives each cell a colour and notes whether it is a target; taps then lower toFind, and
 * the last target leads straight to the next round. Wrong taps and the clock take seconds from the
 * same _timer.
 */
#include "games/vision/find_coloured/find_coloured.h"

#include "engine/base/format.h"
#include "games/kit/game_shell.h"
#include "games/kit/glasses.h"
#include "games/kit/interval.h"
#include "games/kit/pops.h"
#include "games/kit/stored_choice.h"
#include "games/kit/uneven_shuffles.h"

namespace vision::find_coloured {

namespace {
constexpr int playSeconds[] = {180, 300, 600};
constexpr float settleSeconds = 0.18f, settleFrom = 0.7f;  // a new round's tiles grow into place

void Outoforder(std::vector<Ref<SC_Cell>>& list) { swapEachWithAnyButLast(list); }
}  // namespace

// The choice is used as an index into levelConfigs, so the options must keep its order.
void SC_GameManager::created() { DD_Matrix->setOptions(namesOf(levelConfigs)); }

void SC_GameManager::begin(int) {
    _matrix = DD_Matrix->chosen;
    const LevelConfig& config = levelConfigs.at(_matrix);
    Grid->cell = Vec2(float(config.CellSize));
    Grid->spacing = Vec2(float(config.Spacing));
    Grid->columns = config.Constranint;
    for (int i = 0; i < config.LevelCount; i++)
        _scPre.push_back(copy(CellTemplate, Ref<Object>(Grid->object())));
    NetLevel();

    // A choice beyond the table falls back to the first entry, 180 seconds.
    _timer = playSeconds[DD_Minute->chosen < std::ssize(playSeconds) ? DD_Minute->chosen : 0];
    shell().time->text = std::to_string(_timer);
}

void SC_GameManager::NetLevel() {
    const Picture picture = pickPictures(*sprites, 1).at(0);
    // The colour starts at -1, so the first round differs from it and its voice is heard.
    const int former = std::exchange(colour, randomInt(0, 2));
    // The upper bound is left out: 3 columns give 2 or 3 targets and 8 give 2 to 8. The 2 in max
    // keeps the range from being empty with a single column, which then has 2 targets.
    toFind = randomInt(1, std::max(levelConfigs[_matrix].Constranint, 2)) + 1;
    // The first toFind cells of the shuffled list become the targets, so the shuffle decides where
    // they lie.
    Outoforder(_scPre);
    for (int i = 0; i < std::ssize(_scPre); i++)
        _scPre[i]->SetCellData(picture, eyeColor(i < toFind ? colour : colour + 1), i < toFind);

    showTip();
    if (colour != former) voice->play(colours.at(colour).voice);
}

void SC_GameManager::showTip() {
    TipT->text = formatText("温馨提示：请找出{0}{1}", toFind, colours.at(colour).words);
}

void SC_GameManager::OnilckBtu(SC_Cell& cell) {
    if (!running()) return;
    if (logsTaps) logInfo("{}", cell.IsCilck ? "True" : "False");
    if (!cell.IsCilck) {
        takeSecond();
        playOnce(pick(LoseClips));
        punchTurn(cell.object(), {0, 0, 12}, 0.3f);
        punchScale(shell().time->object(), Vec3(0.12f), 0.3f, 4);
        return;
    }
    // The cell itself is kept for the next round, where SetCellData switches its image on again.
    cell.Image->setOn(false);
    // Later grids pay more: the first gives 1 point for a tile and the sixth gives 6.
    _score += _matrix + 1;
    showScore(_score);
    playOnce(pick(SuccClipes));
    if (--toFind == 0) NetLevel();
    else showTip();
}

void SC_GameManager::takeSecond() {
    _timer = std::max(_timer - 1, 0);
    shell().time->text = std::to_string(_timer);
}

// Only the clock's own step ends the game, also when wrong taps have brought it to 0 before.
void SC_GameManager::frame() {
    // The interval is not asked for while the game is not running, so a pause adds nothing to
    // _time.
    if (!running() || !intervalOver(_time, 1)) return;
    takeSecond();
    if (_timer == 0) end(_score);
}

void SC_GameManager::ended(bool) { voice->play(pick(GuliCilps)); }

void SC_Cell::SetCellData(const Picture& sprite, Color color, bool isCilck) {
    Image->setOn(true);
    Image->picture = sprite;
    Image->color = color;
    IsCilck = isCilck;
    growIn(object(), settleFrom, settleSeconds);
}

}  // namespace vision::find_coloured
