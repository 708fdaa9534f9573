/*
 * Runs the menu and the rounds of the game. TBLevelManager::levelnumber, a static that counts from
 * 1, carries the chosen level from one scene to the next. While a round runs, the manager counts
 * balls and pins and checks them in its frame. A win or a loss takes effect only after popupDelay,
 * so a late pin can still turn a loss into a win. Progress is kept in LocalPrefs, where a win sets
 * the key of the level that follows.
 */
#include "games/physics_drawing/touch_ball/touch_ball.h"

#include "core/state/local_prefs.h"
#include "engine/base/format.h"
#include "games/kit/game_shell.h"
#include "games/kit/host_level.h"
#include "games/kit/in_world.h"

namespace physics_drawing::touch_ball {
namespace {
constexpr const char* listKey = "LevelNumber";  // the level at which the list opens; 0: none
std::string openKey(int level) { return formatText("TouchBall{}", level); }
constexpr int openFromTheStart = 5;
bool wasOpened(int level) { return LocalPrefs::GetInt(openKey(level)) == 1; }  // by a win of the one before

// The one played last, or the farthest that was reached on another day.
int levelToGoOn() {
    // A level already chosen in this run is kept. With 0 the loop walks down to the highest opened
    // level: 6 if TouchBall6 is the highest key set, 1 if there is none.
    int level = TBLevelManager::levelnumber;
    if (level == 0)
        for (level = levelCount; level > 1 && !wasOpened(level);) level--;
    return level;
}

constexpr float checksAfter = 1;  // seconds; by then every pin has been counted
constexpr float nextAfter = 3;    // from the page of a win
constexpr float noticeSeconds = 1.1f;
constexpr float infoUp = 20, infoDown = -200, infoSeconds = 0.5f;  // on the canvas
}  // namespace

// ---- The menu

void TBLevelSelctionCanvas::started() {
    levelContainer->show(levelCount, [](int level) {
        const bool open = level <= openFromTheStart || wasOpened(level);
        // A level counts as won once its successor was opened, so level 5 gets its stars from
        // TouchBall6.
        return LevelState{.open = open, .stars = wasOpened(level + 1) ? 0 : -1, .marked = open};
    });
    ParticularLevel();
}

void TBLevelSelctionCanvas::ParticularLevel() {
    const int level = LocalPrefs::GetInt(listKey);
    if (level >= 1 && level <= levelCount) {
        levelContainer->showPage((level - 1) / levelContainer->perPage);
        levelContainer->object().setOn(true);
    }
    // Cleared after one use, so that a later visit to the menu does not jump to the list again.
    LocalPrefs::SetInt(listKey, 0);
}

void TBLevelSelctionCanvas::play() { GoToLevel(levelToGoOn()); }

void TBLevelSelctionCanvas::GoToLevel(int levelNumber) {
    TBLevelManager::levelnumber = levelNumber;
    loadScene("TBLevels");
}

void TBLevelSelctionCanvas::UnlockAll() {
    for (int level = 0; level <= levelCount; level++) LocalPrefs::SetInt(openKey(level), 1);
    loadScene("TouchBall");
}

// ---- A level

void TBGameManagerNew::created() {
    instance = *this;
    int& number = TBLevelManager::levelnumber;
    // levelAsked counts from 0 and is emptied here, so the next reopening goes by levelnumber
    // instead.
    if (levelAsked) number = *std::exchange(levelAsked, {}) + 1;
    number = std::clamp(levelToGoOn(), 1, int(levels->size()));
}

void TBGameManagerNew::begin(int) {
    levelPlayed = TBLevelManager::levelnumber;
    for (Ref<Text>& text : levelText) text->text = formatText("第{0}关", TBLevelManager::levelnumber);
    noOfBalls = level().balls;
    noOfPins = 0;
    timer = 0;
    gameOver = stop = false;
    stage->lay(level(), TBLevelManager::levelnumber);
    infoPanel->getBelow<Text>(true)->text = formatText("{} 个奶瓶", level().pins.size());
    infoPanel->setOn(true);
    slideTo(*infoPanel, Axis::y, infoUp, infoSeconds).from(infoDown).ease(Ease::OutBack);
}

void TBGameManagerNew::ShowPlayerInfo() {
    slideTo(*infoPanel, Axis::y, infoDown, infoSeconds).alone().ease(Ease::InBack);
}

void TBGameManagerNew::frame() {
    ballText->text = formatText("x{}", noOfBalls);
    if (running() && !stop && (timer += frameTime()) >= checksAfter) {
        // Once stop is set this block is not entered again in the round, so a win is announced
        // once and Stars keeps the balls left at that moment.
        stop = noOfPins <= 0;
        if (stop) LocalPrefs::SetInt("Stars", noOfBalls);
        CheckStatus();
    }
}

void TBGameManagerNew::MinusPins() { noOfPins--; }

bool TBGameManagerNew::ballSpent() {
    // With 3 balls, the first two that are spent bring a new one and the third does not.
    if (--noOfBalls <= 0) return false;
    stage->newBall();
    return true;
}

// The last pin may still fall while a loss waits; only after a bomb that is too late.
void TBGameManagerNew::CheckStatus() {
    if (!running()) return;
    if (gameOver || (noOfBalls <= 0 && noOfPins > 0)) {
        // The frame comes here again and again while a loss waits; without this return the panel,
        // the sound and the timer would start anew each time.
        if (lost.pending()) return;
        quote->text = pick(quotsText);
        losePanel->setOn(true);
        playOnce(fails);
        round.add(lost = after(popupDelay, [this] { OnLose(); }));
    } else if (noOfPins <= 0) {
        lost.cancel();
        losePanel->setOn(false);
        playOnce(clears);
        round.add(after(popupDelay, [this] { OnWin(); }));
    }
}

void TBGameManagerNew::OnLose() { reopenScene(false, Restart::byName); }

void TBGameManagerNew::OnWin() {
    // A bomb can go off between the last pin and this call; then the loss has its own timer.
    if (gameOver) return;
    int& number = TBLevelManager::levelnumber;
    if (number == int(levels->size())) return loadScene("TouchBall");
    // The number moves on first: winning level 5 makes it 6 and sets TouchBall6, and the reopened
    // scene then finds 6.
    LocalPrefs::SetInt(openKey(++number), 1);
    copy(confetti);
    end(noOfBalls, true);
    after(nextAfter, [this] { Next(); });
}

void TBGameManagerNew::Next() {
    // Drops the timer that OnWin set, so an earlier call does not lead to a second reopening.
    cancelTimers();
    reopenScene(false, Restart::byName);
}

void TBGameManagerNew::ShowFreeBall() {
    playOnce(saved);
    freeball->setOn(true);
    round.add(after(noticeSeconds, [this] { freeball->setOn(false); }));
}

void TBGameManagerNew::leaving(bool toStartPage) {
    if (toStartPage) LocalPrefs::SetInt(listKey, TBLevelManager::levelnumber);
}

}  // namespace physics_drawing::touch_ball
