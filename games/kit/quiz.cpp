/*
 * Runs a quiz's clock, hearts, verdict marks and score. startQuiz() fills them all, then frame()
 * spends the time and calls timeIsUp() once nothing is left. Whatever runs in busyWith() blocks
 * the answers and, unless runsWhenBusy is set, halts the clock.
 */
#include "games/kit/quiz.h"

#include "engine/base/format.h"
#include "games/kit/game_shell.h"

FIELDS_HERE(QuizLives)
FIELDS_HERE(VerdictMark)
FIELDS_HERE(QuizGame)

namespace {
constexpr float heartGoesIn = 0.3f;
constexpr float shakeTime = 0.4f, shakeWidth = 16;

float playOneOf(const std::vector<Sound>& sounds) {
    const Sound sound = pick(sounds);
    playOnce(sound);
    return sound.length();
}

// The chime sounds along with the line, so only the line's length is returned.
float chimeAndSay(const char* chime, std::initializer_list<const char*> lines) {
    playOnce(findSound(chime), 0.6f);
    return playOneOf({findSound(pick(lines))});
}
}  // namespace

// ---- The clock

void QuizClock::refill(float seconds) {
    full = left = seconds;
    warned = false;
    show();
}

void QuizClock::spend(float seconds) {
    left = std::max(left - seconds, 0.0f);
    show();
    // The flag is set only once the mark is reached; `<=` also catches a penalty that jumps past
    // it.
    if (warnAt > 0 && left <= warnAt && !std::exchange(warned, true)) playOnce(warning);
}

void QuizClock::show() const {
    if (full <= 0) return;
    // With barHolds 60 and full 120, 90 seconds left give a full bar and 30 give half. The smaller
    // of the two is taken so that a short filling also starts full.
    if (bar) bar->value = std::min(left / (barHolds > 0 ? std::min(barHolds, full) : full), 1.0f);
    if (!text) return;
    const float whole = shown == Shown::nearest     ? std::round(left)
                        : shown == Shown::roundedUp ? std::ceil(left)
                                                    : std::floor(left);
    text->text = toText(int(whole));
}

// ---- Hearts and marks

void QuizLives::show(int lives) {
    if (text) text->text = toText(lives);
    for (int i = 0; marks && i < marks->childCount(); i++) {
        Object& mark = marks->child(i);
        if (i < lives) {
            endTweens(mark);
            mark.setLocalScale(1);
            mark.setOn(true);
        } else if (mark.on() && !hasTweens(mark)) {
            // A mark that is already shrinking is left alone, so repeated calls don't start it
            // over.
            scaleTo(mark, 0, heartGoesIn).ease(Ease::InBack).thenHide();
        }
    }
}

void VerdictMark::show(bool isRight, float seconds) {
    hide();  // so that the same mark pops up anew
    (isRight ? right : wrong)->setOn(true);
    if (!isRight) punch(*wrong, {shakeWidth, 0, 0}, shakeTime);
    if (seconds > 0) shownFor = after(seconds, [this] { hide(); });
}

void VerdictMark::hide() {
    shownFor.cancel();
    right->setOn(false);
    wrong->setOn(false);
}

// ---- The flow

void QuizGame::startQuiz(float seconds, int lives) {
    setScore(0);
    if (!clock.text) clock.text = shell().time;
    // With 0 seconds `full` stays 0, so isUp() is never true and the quiz has no time limit.
    clock.refill(seconds);
    livesLeft = lives;
    if (hearts) hearts->show(lives);
}

void QuizGame::setScore(int score) { showScore(points = score); }

bool QuizGame::loseLife(int count) {
    livesLeft = std::max(livesLeft - count, 0);
    if (hearts) hearts->show(livesLeft);
    return livesLeft == 0;
}

float QuizGame::praise(const std::vector<Sound>& own) {
    if (!own.empty()) return playOneOf(own);
    return chimeAndSay("fx/correct",
                       {"voice/praise-1", "voice/praise-2", "voice/praise-3", "voice/praise-4"});
}

float QuizGame::warn(const std::vector<Sound>& own) {
    if (!own.empty()) return playOneOf(own);
    return chimeAndSay("fx/wrong", {"voice/comfort-1", "voice/comfort-2", "voice/comfort-3"});
}

void QuizGame::frame() {
    // Stands before the return below, so that touch follows busy() even while the clock halts.
    if (answers) answers->touchable = !busy();
    if (!running() || (busy() && !clock.runsWhenBusy)) return;
    clock.spend(frameTime());
    if (clock.isUp()) timeIsUp();
}
