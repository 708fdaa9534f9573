/*
 * Runs a round: begin() sets the counters and then calls GameStart(), and each running frame calls
 * playFrame() before the countdown. Score, lives and clock can each end it through GameOver(),
 * which clears `playing`. After that setScore() and setBlood() change nothing.
 */
#include "games/vision/simultaneous/simultaneous_vision_ui.h"

#include "games/kit/game_shell.h"
#include "games/vision/simultaneous/simu_train_set.h"

namespace vision {

void SimultaneousVisionUI::begin(int) {
    // Has to come before setBlood(), which does nothing while this is false.
    playing = true;
    findOne<SimuTrainSet>(true)->TrainSetting();
    shell().score->object().setOn(hasScore);
    shell().time->object().setOn(startTime > 0);
    livesPill().setOn(startBlood > 0);
    showScore(_score = startScore);
    if (startBlood > 0) setBlood(startBlood);
    setRemainingTime(startTime);
    GameStart();
}

void SimultaneousVisionUI::frame() {
    if (running()) playFrame();
    // Asked again, since playFrame() may just have ended the game.
    if (running() && startTime > 0) Tick();
}

void SimultaneousVisionUI::Tick() {
    setRemainingTime(_remainingTime - frameTime());
    if (_remainingTime <= 0) GameOver();
}

void SimultaneousVisionUI::setRemainingTime(float seconds) {
    _remainingTime = seconds;
    shell().time->text = std::to_string(std::lround(std::max(seconds, 0.0f)));
}

void SimultaneousVisionUI::setScore(int score) {
    if (!playing) return;
    _score = showsNegative == Negative::nowhere ? std::max(score, 0) : score;
    showScore(_score);
    // The score as given counts here, not the raised one: with Negative::nowhere and a limit of 0,
    // a score of -1 is kept as 0 and still ends the game.
    if (lowestScore && score < *lowestScore) GameOver();
}

void SimultaneousVisionUI::setBlood(int blood) {
    if (!playing) return;
    _blood = blood;
    livesPill().get<Text>()->text = std::to_string(blood);
    if (blood == 0) GameOver();
}

void SimultaneousVisionUI::GameOver() {
    playing = false;
    end(showsNegative == Negative::everywhere ? _score : std::max(_score, 0));
}

Object& SimultaneousVisionUI::livesPill() const { return *shell().playPage->find("Page/Blood"); }

}  // namespace vision
