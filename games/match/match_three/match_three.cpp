/*
 * Plays a match-three game on top of PopBoard, which keeps the cells and records what happens to
 * them. Each step on the board is followed by show(), which turns the recorded changes into sweets
 * that appear, move or vanish. A swipe found by FindTouch1 becomes a swap; one that stands starts
 * AllFill, and one that is rejected is taken back after a pause and costs time and points. The
 * game ends when the time is up, which counts as won, or when a miss uses up the score, which
 * counts as lost.
 */
#include "games/match/match_three/match_three.h"

#include "core/state/local_data.h"
#include "engine/base/format.h"
#include "engine/device/input.h"
#include "engine/draw/camera.h"
#include "games/kit/game_shell.h"
#include "games/kit/glasses.h"
#include "games/kit/in_world.h"
#include "games/kit/pops.h"
#include "games/kit/skins.h"
#include "games/kit/whole_view.h"

namespace match::match_three {

namespace {
constexpr int startScore = 10;
constexpr float timeFactors[] = {3, 2, 1};  // by level
constexpr float lostSeconds = 1;            // for a swap that matches nothing
constexpr Color darkCell = {0.98f, 0.94f, 0.85f};
constexpr float clearTime = 0.25f;
constexpr float pulseTime = 0.5f;  // of a rainbow candy
constexpr float frameSize = 0.4f;  // of the panel around the cells
}  // namespace

void Pop_GameManager::created() {
    std::vector<std::string> skins, levels;
    for (auto& skin : Skin) skins.push_back(skin.SkinName);
    for (auto& level : *LevelDataList) levels.push_back(level.Name);
    // Without skins of its own the game offers those from the shared list, and prepare() then
    // fetches the chosen one before begin() needs its pictures.
    DropdownSkin->setOptions(Skin.empty() ? LocalDataManager::GetInstance().SkinListNames : skins);
    DropdownLevel->setOptions(levels);
}

Task<bool> Pop_GameManager::prepare() {
    if (!Skin.empty()) co_return true;
    co_return co_await fetchSkin(DropdownSkin->chosen);
}

void Pop_GameManager::begin(int level) {
    // The points for each scoring sweet and also the price of a miss: 3 at level 2.
    _diffent = level + 1;
    _skinList = Skin.empty() ? skinPictures(DropdownSkin->chosen, 8) : Skin[DropdownSkin->chosen].SkinSprite;

    const Config& config = LevelDataList->at(DropdownLevel->chosen);
    // A timer of 60 gives 180, 120 or 60 seconds at levels 0 to 2, and stays as it is at any other
    // level.
    float factor = level >= 0 && level < 3 ? timeFactors[level] : 1;
    _gameTime = factor * config.Timer;
    _score = startScore;
    showScore(_score);
    mainCamera()->get<WholeView>()->size = config.Size;

    board = PopBoard(config.Width, config.Height, NumColors);
    for (int x = 0; x < config.Width && GridTemplate; x++)
        for (int y = 0; y < config.Height; y++) {
            Ref<Sprite> cell =
                copy(GridTemplate, CorrectPositon({x, y}), Quat(1, 0, 0, 0), Ref<Object>(object()));
            // Every other cell is darker, as on a chessboard.
            if ((x + y) % 2) cell->color = darkCell;
        }
    if (panel) panel->size = Vec2(config.Width, config.Height) + frameSize;
    _gameOver = false;
    show();
    AllFill();
}

void Pop_GameManager::frame() {
    if (!running()) return;
    // Held at 0, so that the exact comparison below is met, even after a miss has taken more time
    // than was left.
    _gameTime = std::max(_gameTime - frameTime(), 0.0f);
    shell().time->text = formatText("{0:0}", _gameTime);
    if (_gameTime == 0) return end(_score, true);
    FindTouch1();
}

// ---- What the board did, on the screen

CellLayout Pop_GameManager::layout() const {
    return {{board.columns(), board.rows()}, {1, -1}, flat(object().position())};
}

Vec3 Pop_GameManager::CorrectPositon(Cell cell) const { return deep(layout().place(cell), 1); }

void Pop_GameManager::show() {
    bool heard = false;
    for (const PopBoard::Change& change : board.takeChanges()) {
        // A new id gets an empty entry here, which made fills. The reference must not be used
        // after the erase below.
        Ref<Pop_GameSweet>& one = shown[change.sweet.id];
        if (change.kind == PopBoard::Change::made) {
            one = copy(sweet, CorrectPositon(change.cell), Quat(1, 0, 0, 0), Ref<Object>(object()));
            bool blocks = change.sweet.type == PopBoard::SweetsType::BARRIER;
            // A barrier has no colour, so its column picks one for eyeColor: columns 0 and 1 give
            // 0, columns 2 and 3 give 1.
            int color = blocks ? change.cell.x / 2 : int(change.sweet.color);
            one->sprite->picture = blocks ? barrier : _skinList.at(color);
            one->sprite->color = eyeColor(color);
            one->Appear(fillTime, change.sweet.type == PopBoard::SweetsType::RAINBOWCANDY);
        } else if (change.kind == PopBoard::Change::moved) {
            one->Move(CorrectPositon(change.cell), fillTime);
        } else {
            one->Clear();
            shown.erase(change.sweet.id);
            // Not each sweet that goes is worth points or a sound.
            if (!change.scores) continue;
            AddTextScore();
            // One sound for the whole batch, however many sweets vanish.
            if (!std::exchange(heard, true)) playOnce(destoryAudio);
        }
    }
}

void Pop_GameManager::AddTextScore() {
    if (_gameOver) return;
    _score += _diffent;
    showScore(_score);
}

// Falls, clears and falls again until the board rests. It goes on behind the end page.
Routine Pop_GameManager::AllFill() {
    // Presses are ignored until the board rests.
    _needFill = true;
    // Gives the sweets of the deal or the swap time to arrive.
    co_await seconds(fillTime);
    do {
        while (board.Fill()) {
            show();
            co_await seconds(fillTime);
        }
        // Cleared matches leave gaps, so the loop falls and clears again until nothing matches.
        _needFill = board.IsRefresh = board.ClearAllMatchedSweet();
        show();
        if (_needFill) co_await seconds(fillTime);
    } while (_needFill);
    // Checked once the board rests, as falling sweets could still bring a swap.
    if (!board.hasSwap()) board.shuffle();
    show();
}

// ---- Swaps

void Pop_GameManager::ExChangeSweets(Cell pressed, Cell entered) {
    PopBoard::Swap swap = board.ExChangeSweets(pressed, entered);
    show();
    if (swap == PopBoard::Swap::stands) {
        // Lets go of the sweet, so one press makes at most one swap.
        _pressedSweet = 0;
        AllFill();
    } else if (swap == PopBoard::Swap::rejected) {
        // The time is lost at once, the points when the sweets have gone back.
        _gameTime -= lostSeconds;
        WaitPopSweetTime(pressed, entered);
    }
}

Routine Pop_GameManager::WaitPopSweetTime(Cell a, Cell b) {
    // Stops further presses and swipes until the two sweets are back in their cells.
    returning = true;
    co_await seconds(fillTime);
    returning = false;
    board.takeBack(a, b);
    show();
    _pressedSweet = 0;
    // The game may have ended during the wait, and its score must then stay as it is.
    if (_gameOver) co_return;
    // At 3 points a miss, a score of 10 falls to 7, 4, 1 and then 0, which loses.
    _score = std::max(_score - _diffent, 0);
    showScore(_score);
    playOnce(rejectedAudio);
    if (_score == 0) end(_score, false);
}

void Pop_GameManager::PressSweet(Vec2 screenPoint) {
    if (_gameOver || _needFill || returning) return;
    std::optional<Cell> cell = layout().cellAt(pointInWorld(screenPoint));
    // 0 stands for no sweet, as after a press beside the board.
    _pressedSweet = cell ? board.at(*cell).id : 0;
}

void Pop_GameManager::FindTouch1() {
    const Press press = finger.read();
    if (press.down) {
        currentVector = SlideVector::nullVector;
        swipedFrom = input.pointer.position;
        PressSweet(swipedFrom);
    }
    // Looked up by id in each frame, because the sweet may have moved or vanished since the press.
    std::optional<Cell> pressed = board.find(_pressedSweet);
    if (!pressed || returning || !press.held) return;
    timer += frameTime();
    // Swipes are measured in steps of offsetTime, not in each frame.
    if (timer <= offsetTime) return;

    // How far to the left and down. A short way to the left counts already when the finger also rises.
    Vec2 way = swipedFrom - input.pointer.position;
    float far = SlidingDistance;
    // way.y is positive when the finger moves down the screen, which is called up here and leads
    // to the next row. With far at 20, a way of {50, 10} is left, {-50, 10} right, {0, 50} up and
    // {0, -50} down.
    SlideVector slide = SlideVector::nullVector;
    Cell entered = *pressed;
    if (way.x > way.y + far && way.y > -way.x - far) slide = SlideVector::left, entered.x--;
    else if (way.y > way.x + far && way.y < -way.x - far) slide = SlideVector::right, entered.x++;
    else if (way.y > way.x + far && way.y > -way.x + far) slide = SlideVector::up, entered.y++;
    else if (way.x > way.y + far && way.y < -way.x - far) slide = SlideVector::down, entered.y--;

    if (slide != SlideVector::nullVector) {
        if (slide == currentVector) return;  // the same swipe goes on
        currentVector = slide;
        // At an edge the entered cell lies outside the board, so IsMove is asked first.
        if (board.IsMove(entered)) ExChangeSweets(*pressed, entered);
    }
    timer = 0;
    // The next step is measured from here, so a way too short for a swipe is not added to the next
    // one.
    swipedFrom = input.pointer.position;
}

void Pop_GameManager::StartGame(int dif) { shell().choose(dif); }

// ---- One sweet

void Pop_GameSweet::Move(Vec3 place, float time) { moveTo(object(), place, time).alone(); }

void Pop_GameSweet::Appear(float time, bool special) {
    object().setLocalScale(0.4f);
    Tween growing = scaleTo(object(), special ? 1.15f : 1, special ? pulseTime : time);
    // A rainbow candy swells and shrinks without end, which sets it apart from the others.
    if (special) growing.loop(-1, true);
}

void Pop_GameSweet::Clear() {
    // Drawn above its neighbours while it shrinks.
    sprite->order++;
    shrinkAway(object(), clearTime).alone().thenDestroy();
}

}  // namespace match::match_three
