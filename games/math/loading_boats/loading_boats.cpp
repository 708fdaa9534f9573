#include "games/math/loading_boats/loading_boats.h"

#include "engine/base/format.h"

namespace math::loading_boats {
namespace {
constexpr int largestFactor = 9;
constexpr int cratesInFirstRow = 5;
constexpr int pointsForAnswer = 3;  // won or lost
constexpr float tripTime = 2, resultTime = 1.5f;
constexpr float lockedAlpha = 0.5f;  // of the cards
}  // namespace

// ---- The boat

void MaritimeBoat::InstantiateGoods(int text, int num) {
    for (auto& row : {GoodsList1, GoodsList2})
        for (auto& crate : row->children()) destroy(crate);
    for (int i = 0; i < num; i++)
        copy(Goods, i < cratesInFirstRow ? GoodsList1 : GoodsList2)->child(0).get<Text>()->text =
            toText(text);
}

float MaritimeBoat::outOfSight() const {
    return (object().rectangle()->size().x + object().parent()->rectangle()->size().x) / 2;
}

Tween MaritimeBoat::BoatCome() {
    playOnce(comeSound);
    return moveLocalTo(object(), Axis::x, 0, tripTime).from(outOfSight()).ease(Ease::OutQuad);
}

Tween MaritimeBoat::BoatLeave() {
    playOnce(leaveSound);
    return moveLocalTo(object(), Axis::x, -outOfSight(), tripTime).ease(Ease::InQuad);
}

// ---- The game

void MaritimeGameManager::begin(int) {
    cards = numbers->getAllBelow<MaritimeDrag>(true);
    for (auto& card : cards)
        card->get<Draggable>()->onDrop.add(*this,
                                           [this, card](Ref<Object> to) { SetAnswer(card, bool(to)); });
    startQuiz(_totalTime);
    SetCurrentLevel();
}

void MaritimeGameManager::frame() {
    QuizGame::frame();
    for (auto& card : cards) card->get<Draggable>()->usable = asking();
    numbers->get<OpacityGroup>()->alpha = busy() ? lockedAlpha : 1;
    ButtonOK->usable = _curDrag && !busy();
}

void MaritimeGameManager::SetCurrentLevel() {
    const int curNum = randomInt(1, largestFactor + 1);
    _answerNum = randomInt(1, largestFactor + 1);
    CurNumText->text = toText(curNum);
    ResultText->text = toText(curNum * _answerNum);
    Boat->InstantiateGoods(curNum, _answerNum);
    busyWith(Boat->BoatCome());
}

// A card is put down, in the gap or beside it. Either way the one before is no longer the answer.
void MaritimeGameManager::SetAnswer(Ref<MaritimeDrag> drag, bool active) {
    playOnce(PlaceClip);
    ResetData();
    if (!active) return drag->ResetPos();
    _curDrag = drag;
    drag->get<Draggable>()->settle(*TargetImage, true);
}

void MaritimeGameManager::CheckAnswer() {
    if (!asking() || !_curDrag) return;
    const bool isRight = _curDrag->Id == _answerNum;
    if (isRight) praise();
    else if (score() < pointsForAnswer) warn({lastWrongClip});
    else warn();
    mark->show(isRight);
    busyFor(resultTime, [this, isRight] { ScoreUpdate(isRight); });
}

void MaritimeGameManager::ScoreUpdate(bool isRight) {
    if (!isRight && score() < pointsForAnswer) return finish();
    setScore(score() + (isRight ? pointsForAnswer : -pointsForAnswer));
    ResetData();
    if (isRight) busyWith(Boat->BoatLeave()).then(*this, [this] { SetCurrentLevel(); });
}

void MaritimeGameManager::ResetData() {
    mark->hide();
    if (_curDrag) std::exchange(_curDrag, {})->ResetPos();
}

}  // namespace math::loading_boats
