#pragma once
// The flow that quizzes share: a question waits, an answer is judged and shown for a moment, the next one
// comes; against a clock, or with lives. quiz_draws.h deals the questions.
//
//     void WordQuiz::begin(int) {
//         startQuiz(120);
//         ask();
//     }
//     void WordQuiz::answer(int card) {
//         if (!asking()) return;
//         mark->show(card == right);
//         setScore(score() + (card == right ? 3 : -1));
//         busyFor(card == right ? praise() : warn(), [this] { ask(); });
//     }
//
// Over, paused and busy are three things, and none is a flag that could be left wrong: the shell knows the
// first two, and the quiz is busy while something handed to busyWith() runs. So closing the settings brings
// back what was there, and whatever is pending ends silently with the game.
#include "engine/base/json.h"
#include "engine/media/sound.h"
#include "engine/ui/image.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"
#include "games/kit/kit_game.h"

// Seconds that run out, as a number, a bar (ui/time-bar) or both. Neither ever shows less than nothing.
struct QuizClock {
    enum class Shown { nearest, roundedUp, cutOff };
    Shown shown = Shown::nearest;
    Ref<Text> text;
    Ref<ProgressBar> bar;
    float barHolds = 0;  // the bar stays full while more seconds than these are left; 0: all of them
    float warnAt = 0;    // with so many seconds left the warning sounds, once for each filling
    Sound warning;
    bool runsWhenBusy = false;
    RECORD(shown, text, bar, barHolds, warnAt, warning, runsWhenBusy)

    float full = 0, left = 0;
    bool warned = false;  // since it was filled

    void refill(float seconds);
    void spend(float seconds);  // a frame's time, or a penalty
    bool isUp() const { return full > 0 && left <= 0; }

private:
    void show() const;
};

// Hearts that go from the last to the first (ui/lives), a number, or both.
class QuizLives : public Component {
public:
    Ref<Object> marks;  // one child for each life
    Ref<Text> text;

    void show(int lives);
    FIELDS(marks, text)
};
FIELDS_IN_SOURCE(QuizLives)

// The tick or the cross after an answer (ui/verdict). A tick bounces and throws stars, a cross shakes once.
class VerdictMark : public Component {
public:
    Ref<Object> right, wrong;

    void show(bool isRight, float seconds = 0);  // 0: until it is hidden
    void hide();
    FIELDS(right, wrong, hide)

private:
    Timer shownFor;
};
FIELDS_IN_SOURCE(VerdictMark)

class QuizGame : public KitGame {
public:
    QuizClock clock;  // its text is the shell's unless the scene names another
    Ref<QuizLives> hearts;
    Ref<OpacityGroup> answers;  // what lies below it takes no touch while the quiz is busy

    // From begin(): no points, full clock, all lives. 0 for a quiz without the one or the other.
    void startQuiz(float seconds, int lives = 0);
    virtual void timeIsUp() { finish(); }  // in each frame in which the empty clock would run
    void finish() { end(points); }         // for quizzes that know no win

    bool asking() const { return running() && !busy(); }
    bool busy() const { return pending.running(); }
    template <class Handle>
    Handle busyWith(Handle routineTweenOrTimer) {
        return pending.add(round.add(routineTweenOrTimer));
    }
    void busyFor(float seconds, std::function<void()> then) { busyWith(after(seconds, std::move(then))); }

    int score() const { return points; }
    void setScore(int score);  // and shows it
    int lives() const { return livesLeft; }
    bool loseLife(int count = 1);  // true: none is left, and the game says when it ends

    // Play one of these sounds, or else a chime with a spoken line of 1 to 2 seconds, and tell its length.
    float praise(const std::vector<Sound>& own = {});
    float warn(const std::vector<Sound>& own = {});

    void frame() override;  // a quiz with a frame() of its own calls this one first
    FIELDS_OF(KitGame, clock, hearts, answers)

private:
    Round pending;
    int points = 0, livesLeft = 0;
};
FIELDS_IN_SOURCE(QuizGame)
