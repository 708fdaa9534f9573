/*
 * Asks for the names of shadows, one after another, against a clock. begin() shuffles the chosen
 * set into the order of the questions, and UpdateLevel() shows the one at objectIndex with its
 * answers. ChooseAnswer() starts LevelUp(), which moves objectIndex on and either starts
 * UpdateLevel() again or ends the game; a right answer also starts RevealObject() beside it. The
 * name of shapeHolder's object carries the right answer between them.
 */
#include "games/vision/hidden_shapes/hidden_shapes.h"

#include "engine/base/format.h"
#include "engine/base/smoothing.h"
#include "games/kit/game_shell.h"
#include "games/kit/holds.h"
#include "games/kit/uneven_shuffles.h"

namespace vision::hidden_shapes {

namespace {
struct Difficulty {
    float size, seconds;
    float fadeTime;  // 0: the shape stays
};
constexpr Difficulty difficulties[] = {{1, 30, 0}, {0.7f, 20, 0}, {0.4f, 10, 2}, {0.3f, 8, 1}};

constexpr float answerShown = 1, hideTime = 0.5f;  // between an answer and the next question
// Together 0.7 seconds, less than answerShown, so the colours are out before the shape hides, and
// RevealObject() reads objectIndex before LevelUp() raises it.
constexpr float revealDelay = 0.1f, revealTime = 0.6f;
constexpr float revealRate = 5, scoreRate = 10;  // of what is left of the way, each second

// On the clock 0.2 seconds still read 1, and 0 appears only when the time is gone.
int roundedUp(double number) { return int(std::ceil(number)); }

std::string& answerOn(const Object& button) { return button.find("Text")->get<Text>()->text; }

// With its reading, for children who don't know the characters yet.
void showAnswer(const Object& button, const std::string& name) {
    const Word& word = shapeNamed(name);
    answerOn(button) = name;
    button.find("Pinyin")->get<Text>()->text = word.pinyin;
}
}  // namespace

const Word& shapeNamed(const std::string& name) {
    // The game's own list goes first, so its entry beats a general one with the same text.
    for (const Word& word : wordList("hidden_shapes/shapes"))
        if (word.text == name) return word;
    if (const Word* word = findWord(name)) return *word;
    throw std::runtime_error("no word " + name);
}

void ShuffleArray(std::vector<std::string>& array) { swapEachWithEarlier(array); }

void HSGGameController::created() {
    std::vector<std::string> titles;
    // In the order of SkinLists, so the chosen number is also the index begin() uses.
    for (const HSGGameSkins& set : *SkinLists) titles.push_back(set.title);
    SkinsDropdown->setOptions(std::move(titles));
    for (Ref<Object> button : answersHolder->children())
        button->get<Button>()->onClick.add(*this, [this, button] { ChooseAnswer(*button); });
}

void HSGGameController::begin(int level) {
    shapeList = allAnswers = SkinLists->at(SkinsDropdown->chosen).skinList;
    ShuffleArray(shapeList);
    UpdateScore();
    SetFREE(level);
    round.add(UpdateLevel());
}

void HSGGameController::SetFREE(int level) {
    const Difficulty& chosen = difficulties[level >= 0 && level < std::ssize(difficulties) ? level : 0];
    Rectangle& frame = *shapeHolder->object().rectangle();
    // Scales the present size, 400 wide to 280 at 0.7, so this counts on running once for an
    // opened scene.
    frame.setSize(frame.size() * chosen.size);
    timeLeft = chosen.seconds;
    showTimeLeft();
    Ref<OpacityGroup> fading = shapeHolder->get<OpacityGroup>();
    // Fades out and starts over: with 2 seconds, alpha is 0.75 at 0.5 and again at 2.5 seconds.
    if (chosen.fadeTime > 0) change(*fading, fading->alpha, 0, chosen.fadeTime).loop();
}

void HSGGameController::frame() {
    if (!running()) return;
    if (score > scoreCount) {
        // At 60 frames a second a sixth of the gap closes each frame: from 0 towards 10 the first
        // step is 1.67, shown as 2.
        scoreCount = mix(scoreCount, score, scoreRate * frameTime());
        UpdateScore();
    }
    if (!timeRunning) return;
    timeLeft = std::max(timeLeft - frameTime(), 0.0f);
    showTimeLeft();
    if (timeLeft <= 0) UpdateTime();
}

// ---- A question

Routine HSGGameController::UpdateLevel() {
    const std::string& name = shapeList[objectIndex];
    shapeHolder->object().name = name;
    shapeHolder->picture = findPicture(shapeNamed(name).picture);
    shapeHolder->color = Color::black;
    dealAnswers(name);
    playOnAll("ObjectShow", "ButtonShow");
    co_await frameEnd();
    timeRunning = true;
    allowAnswers(true);
}

void HSGGameController::dealAnswers(const std::string& right) {
    ShuffleArray(allAnswers);
    const std::vector<Ref<Object>> buttons = answersHolder->children();
    // The set needs at least as many words as there are buttons.
    std::vector<std::string> offered(allAnswers.begin(), allAnswers.begin() + buttons.size());
    if (!holds(offered, right)) offered[0] = right;
    for (size_t i = 0; i < buttons.size(); i++) {
        showAnswer(*buttons[i], offered[i]);
        // The right name may sit in offered[0] by force, so the buttons themselves change places.
        // They were listed beforehand, so the moves don't disturb the loop.
        if (randomFloat() > 0.5f) buttons[i]->setFirst();
        else buttons[i]->setLast();
    }
}

void HSGGameController::ChooseAnswer(Object& answerButton) {
    if (!running()) return;
    const bool right = answerOn(answerButton) == shapeHolder->object().name;
    answerButton.get<Animator>()->play(right ? "ButtonCorrect" : "ButtonWrong");
    playOnce(right ? soundCorrect : soundWrong);
    if (right) {
        // After a wrong answer the clock runs on and may still end the game.
        timeRunning = false;
        // Pays by the question's place, whatever the answers before it: 10 for the first, 20 for
        // the second.
        ChangeScore(bonusPerLevel * float(objectIndex + 1));
        timeLeft += timeBonus;
        showTimeLeft();
        if (revealEffect) revealEffect->play();
        round.add(RevealObject());
    }
    allowAnswers(false);
    round.add(LevelUp());
}

Routine HSGGameController::RevealObject() {
    co_await seconds(revealDelay);
    shapeHolder->get<Animator>()->play("ObjectReveal");
    playOnce(findSound(shapeNamed(shapeList[objectIndex]).voice));
    for (float left = revealTime; left > 0; left -= frameTime()) {
        shapeHolder->color = mix(shapeHolder->color, Color::white, revealRate * frameTime());
        co_await nextFrame();
    }
    // Mixing only nears white, with about 5 percent of the way left after 0.6 seconds, so the rest
    // is set outright.
    shapeHolder->color = Color::white;
}

Routine HSGGameController::LevelUp() {
    co_await seconds(answerShown);
    playOnAll("ObjectHide", "ButtonHide");
    co_await seconds(hideTime);
    if (++objectIndex < std::ssize(shapeList)) round.add(UpdateLevel());
    else end(score);
}

// ---- The end

void HSGGameController::UpdateTime() {
    playOnAll("ObjectHide", "ButtonHide");
    allowAnswers(false);
    playOnce(soundTimeUp);
    end(score);
}

void HSGGameController::ended(bool) {
    scoreCount = score;  // the open settings may have kept the counter from catching up
    UpdateScore();
    shell().overBest->text = formatText(shell().bestText, roundedUp(shell().best()));
}

// ---- On the screen

void HSGGameController::ChangeScore(float value) {
    // Only the earned score jumps; frame() lets the shown one follow.
    score += value;
    UpdateScore();
}

void HSGGameController::UpdateScore() { showScore(roundedUp(scoreCount)); }
void HSGGameController::showTimeLeft() { shell().time->text = toText(roundedUp(timeLeft)); }

void HSGGameController::allowAnswers(bool allowed) {
    for (auto& button : answersHolder->children()) button->get<Button>()->usable = allowed;
}

void HSGGameController::playOnAll(const char* shapeState, const char* buttonState) {
    shapeHolder->get<Animator>()->play(shapeState);
    for (auto& button : answersHolder->children()) button->get<Animator>()->play(buttonState);
}

}  // namespace vision::hidden_shapes
