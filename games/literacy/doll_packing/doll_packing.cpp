/*
 * Runs the rounds of the packing game and the look of its box. Each new round draws a question,
 * refills the belt and speaks the syllable; dolls dropped into the box then change the score, and
 * enough right ones start a wait that ends in the next round. Every frame the box is told whether
 * a doll is over it, and the belt moves only while the quiz is running.
 */
#include "games/literacy/doll_packing/doll_packing.h"

#include "games/kit/pinyin.h"

namespace literacy::doll_packing {
namespace {
constexpr float closeDuration = 0.3f, openDelay = 0.5f, scaleDuration = 0.2f;
constexpr float glowScale = 1.1f, closedScale = 0.9f;
constexpr float restAfterPraise = 0.5f, markTime = 0.8f;
}  // namespace

Sound QuestionItem::PronunciationClip() const {
    const auto syllable = parseSyllable(Pinyin);
    return syllable ? findSound(syllable->sound()) : Sound();
}

// ---- The box

void SPBox::SwitchStateDisplay(BoxState state) {
    currentState = state;
    boxOpenObj->setOn(state == BoxState::Open);
    boxGlowObj->setOn(state == BoxState::Glowing);
    boxClosedObj->setOn(state == BoxState::Closed);
}

// Called on every frame that a doll is over the box, so the test of the state lets the growing
// start just once. It also keeps a closed box from glowing before its animation has opened it
// again.
void SPBox::OnDollHover() {
    if (currentState != BoxState::Open) return;
    SwitchStateDisplay(BoxState::Glowing);
    currentSequence = scaleTo(object(), glowScale, scaleDuration).ease(Ease::OutBack);
}

void SPBox::OnDollExit() {
    // This too is called on every frame without a doll above, and must not cut short the
    // collecting animation, which shares currentSequence.
    if (currentState != BoxState::Glowing) return;
    SwitchStateDisplay(BoxState::Open);
    currentSequence.end();
    object().setLocalScale(1);
}

void SPBox::PlayCollectAnimation() {
    currentSequence.end();
    SwitchStateDisplay(BoxState::Closed);
    // Shrinks for 0.15 seconds, grows back for 0.15 and rests for 0.5, so the box opens again
    // after 0.8.
    currentSequence = sequence(*this)
                          .add(scaleTo(object(), closedScale, closeDuration / 2))
                          .add(scaleTo(object(), 1, closeDuration / 2))
                          .wait(openDelay)
                          .call([this] { SwitchStateDisplay(BoxState::Open); });
}

// ---- The game

void SPGameManager::begin(int) {
    // The belt needs its pool before StartNewRound fills it. Whether a doll is right is read at
    // the drop, not here, since a pooled doll gets a new character at each spawn. A drop outside
    // any target does nothing.
    conveyor->Initialize([this](SPDoll& made) {
        made.get<Draggable>()->onDrop.add(*this, [this, doll = Ref<SPDoll>(made)](Ref<Object> into) {
            if (into && doll->IsCorrect) OnCorrectAnswer(doll);
            else if (into) OnWrongAnswer();
        });
    });
    shuffledQuestions = ShuffledPass(*questionData);
    startQuiz(float(gameTime));
    StartNewRound();
}

void SPGameManager::frame() {
    QuizGame::frame();
    const auto overBox = [](auto& doll) { return bool(doll->template get<Draggable>()->over()); };
    std::ranges::any_of(conveyor->activeDolls, overBox) ? box->OnDollHover() : box->OnDollExit();
    if (running()) conveyor->run(frameTime());
}

void SPGameManager::StartNewRound() {
    currentRoundCollectCount = 0;
    currentQuestion = shuffledQuestions.next();
    pinyinText->text = currentQuestion.Pinyin;
    conveyor->SetCurrentCharacters(currentQuestion.CorrectCharacter, currentQuestion.ConfusionCharacters);
    PlayPronunciation();
}

Routine SPGameManager::nextRoundAfter(float wait) {
    co_await realSeconds(wait);
    co_await until([this] { return running(); });  // behind the settings its syllable would be missed
    StartNewRound();
}

void SPGameManager::OnCorrectAnswer(Ref<SPDoll> doll) {
    currentRoundCollectCount++;
    setScore(score() + scorePerCorrect);
    const float spoken = praise();
    box->PlayCollectAnimation();
    conveyor->RemoveDoll(doll);
    // A further right doll packed during the wait passes this test too and adds a second wait, so
    // the question then changes twice. The game's test counts on that.
    if (currentRoundCollectCount >= collectCountPerRound) round.add(nextRoundAfter(spoken + restAfterPraise));
}

// The doll goes back to its seat by itself.
void SPGameManager::OnWrongAnswer() {
    setScore(std::max(score() - scorePerWrong, 0));
    warn();
    mark->show(false, markTime);
}

}  // namespace literacy::doll_packing
