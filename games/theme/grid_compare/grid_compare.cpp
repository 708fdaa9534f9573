#include "games/theme/grid_compare/grid_compare.h"

#include "games/kit/game_shell.h"
#include "games/kit/glasses.h"
#include "games/kit/interval.h"
#include "games/theme/framework/theme_asset_load.h"

namespace theme::grid_compare {

namespace {
constexpr Difficulty difficulties[] = {{6, 10, -5, 100, 7, Blinking::never},
                                       {5, 15, -10, 80, 5, Blinking::together},
                                       {4, 20, -15, 60, 3, Blinking::eachInItsTime}};
constexpr Difficulty themeDifficulty{5, 10, -5, 100, 7, Blinking::together};
constexpr int startScore = 20;
constexpr float nextBoardAfter = 0.8f;
enum Clip { firstRight = 0, firstWrong = 5, firstEnd = 9, clipCount = 14 };

// Slow and soft: quick flashes can harm children.
constexpr float fadeSeconds = 0.7f, dimmest = 0.1f, latestBlink = 2;
constexpr float flashSeconds = 0.2f, flashDimmest = 0.3f;
}  // namespace

// ---- A cell

void EyeChallenge_Grid::Init(const Picture& picture, int at) {
    place = at;
    _skin->picture = picture;
    _skin->color = randomEyeColor();
    Item->usable = true;
    Frame_green->object().setOn(false);
    Frame_red->object().setOn(false);
}

void EyeChallenge_Grid::SetDiffAni(Blinking blinking) {
    if (blinking == Blinking::never) return;
    iconBlink = change(*_skin, _skin->color.a, dimmest, fadeSeconds).ease(Ease::InQuad).loop(-1, true);
    if (blinking == Blinking::eachInItsTime) iconBlink.delay(randomFloat(0, latestBlink));
}

void EyeChallenge_Grid::flash(OpacityGroup& frame) {
    frameBlink.end();
    frame.object().setOn(true);
    frame.alpha = 1;
    frameBlink = change(frame, frame.alpha, flashDimmest, flashSeconds).loop(2, true);
}

// A found one stands still.
void EyeChallenge_Grid::SameBtnOnClick() {
    Item->usable = false;
    iconBlink.end();
    _skin->color.a = 1;
    flash(*Frame_green);
}

void EyeChallenge_Grid::NotSameBtnOnClick() {
    flash(*Frame_red);
    frameBlink.then(*this, [this] { Frame_red->object().setOn(false); });
}

void EyeChallenge_Grid::BrickOnClick() { object().getAbove<CompareGame>()->ClickBrick(place); }

void EyeChallenge_Grid::disabled() {
    iconBlink.end();
    frameBlink.end();
}

// ---- The game

void CompareGame::started() {
    const Pool::Rules rules{.pick = Pool::Pick::longestFree, .restore = false};
    pool1 = Pool(Item, list1Parent->object(), rules);
    pool2 = Pool(Item, list2Parent->object(), rules);
}

void CompareGame::StartGame(const Difficulty& chosen, std::vector<Picture> pictures) {
    isGameStart = true;
    difficulty = chosen;
    _sprites = std::move(pictures);
    grid = gridConfigs[DropdownGird->chosen];
    Score = startScore;
    Timer = chosen.startTime;
    _timer = 0;
    showScore(Score);
    shell().time->text = std::to_string(Timer);
    InitGame();
}

void CompareGame::InitGame() {
    board = dealBoard(grid.gridX * grid.gridY, difficulty.pairCount, int(_sprites.size()));
    pairCount = int(std::ranges::count_if(board, &Place::isSame));
    correctClick = 0;
    list1 = SetGrid(pool1, *list1Parent, &Place::left);
    list2 = SetGrid(pool2, *list2Parent, &Place::right);
}

std::vector<Ref<EyeChallenge_Grid>> CompareGame::SetGrid(Pool& pool, Grid& parent, int Place::*side) {
    const Vec2 room = parent.object().rectangle()->size();
    const float rows = float(grid.gridX), columns = float(grid.gridY);
    parent.columns = grid.gridY;
    parent.cell = Vec2((room.x - parent.spacing.x * (columns - 1)) / columns);
    parent.spacing.y = (room.y - parent.cell.y * rows) / (rows - 1);

    pool.giveAllBack();
    std::vector<Ref<EyeChallenge_Grid>> cells;
    for (const Place& place : board) {
        Ref<EyeChallenge_Grid> cell = pool.take()->get<EyeChallenge_Grid>();
        cell->object().setLast();
        cell->Init(_sprites[place.*side], int(cells.size()));
        cell->SetDiffAni(difficulty.blinking);
        cells.push_back(cell);
    }
    return cells;
}

void CompareGame::ClickBrick(int place) {
    if (!running()) return;
    if (!board[place].isSame()) {
        list1[place]->NotSameBtnOnClick();
        list2[place]->NotSameBtnOnClick();
        playOnce(Clips[randomInt(firstWrong, firstEnd)]);
        return SetScore(difficulty.wrongScore);
    }
    list1[place]->SameBtnOnClick();
    list2[place]->SameBtnOnClick();
    playOnce(Clips[randomInt(firstRight, firstWrong)]);
    Timer += difficulty.AddTime;
    shell().time->text = std::to_string(Timer);
    SetScore(difficulty.correctScore);
    if (++correctClick == pairCount) round.add(after(nextBoardAfter, [this] { InitGame(); }));
}

void CompareGame::SetScore(int delta) {
    const bool ranOut = Score + delta < 0;
    Score = ranOut ? 0 : Score + delta;
    showScore(Score);
    if (!ranOut) return;
    isGameStart = false;
    IsEnd(false);
}

void CompareGame::runClock() {
    if (!isGameStart || !intervalOver(_timer, 1)) return;
    shell().time->text = std::to_string(--Timer);
    if (Timer > 0) return;
    isGameStart = false;
    IsEnd(true);
}

// ---- The plain sets

void EyeChallenge_Manager::begin(int level) {
    StartGame(difficulties[std::clamp(level, 0, int(std::size(difficulties)) - 1)],
              vision::pickPictures(pick(*pictures)));
}

void EyeChallenge_Manager::frame() {
    if (!shell().settings->on()) runClock();
}

void EyeChallenge_Manager::IsEnd(bool) {
    playOnce(Clips[randomInt(firstEnd, clipCount)]);
    // A game that was left for the start page runs out behind it, and its score still counts as a record.
    if (running()) end(Score);
    else keepBest(sceneKey(shell().bestKey), Score);
}

// ---- In a theme

void EyeChallengeMgr::begin(int) { StartGame(themeDifficulty, ThemeAssetLoad::Instance->GameAsset); }

void EyeChallengeMgr::IsEnd(bool timeRanOut) {
    setTimeScale(0);
    end(Score, timeRanOut);
}

}  // namespace theme::grid_compare
