#include "games/literacy/tone_adventure/tone_adventure.h"

namespace literacy::tone_adventure {
namespace {
constexpr int optionCount = 4;
constexpr float crossSeconds = 1;
constexpr float entranceTime = 0.3f, entranceSize = 0.5f;
constexpr float danceTime = 0.9f, danceAngle = 14;
}  // namespace

void ToneAdventureManager::begin(int) {
    startQuiz(float(GameTime));
    SetGame();
}

void ToneAdventureManager::ended(bool) { silenceOptions(); }

void ToneAdventureManager::SetGame() {
    SelectionClips = pickDistinct(*Tones, optionCount);
    const int answer = randomInt(0, optionCount);
    for (int place = 0; place < optionCount; place++)
        option(place).SetItem(findSound(SelectionClips.at(place).ToneClips), place == answer);
    ShowImage->picture = findPicture(SelectionClips[answer].ToneSprites);
    scaleTo(ShowImage->object(), 1, entranceTime).from(entranceSize).ease(Ease::OutBack);
}

void ToneAdventureManager::RightAnswer() {
    setScore(score() + ScorePerAdd);
    punchTurn(ShowImage->object(), {0, 0, danceAngle}, danceTime, 5);
    busyFor(praise(WinClips), [this] { SetGame(); });
}

void ToneAdventureManager::WrongAnswer() {
    setScore(std::max(score() - ScorePerMinus, 0));
    if (score() == 0) finish();
    else warn(WrongClips);
}

void ToneAdventureManager::silenceOptions() {
    for (int place = 0; place < optionCount; place++) option(place).Source->stop();
}

// ---- The options

void ToneAdventureItem::SetItem(const Sound& clip, bool right) {
    ToneClip = clip;
    IsRight = right;
    mark->hide();
}

void ToneAdventureItem::VoiceBtnOnClick() {
    ToneAdventureManager& game = *ToneAdventureManager::Instance;
    if (!game.asking()) return;
    game.silenceOptions();  // nobody can judge two sounds at once
    Source->play(ToneClip);
}

void ToneAdventureItem::ChooseBtnOnClick() {
    ToneAdventureManager& game = *ToneAdventureManager::Instance;
    if (!game.asking()) return;
    game.silenceOptions();
    mark->show(IsRight, IsRight ? 0 : crossSeconds);
    if (IsRight) game.RightAnswer();
    else game.WrongAnswer();
}

}  // namespace literacy::tone_adventure
