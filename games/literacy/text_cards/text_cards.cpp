/*
 * Deals sets of three word pairs onto six cards and judges the lines drawn between them. The
 * manager gives both cards of a pair the same Id; a card follows the pointer from press to
 * release, looks for a free card there and compares the Ids. Both cards then show the verdict, and
 * the manager counts the score or the lives and deals again after the third pair. All cards reach
 * the manager through Instance.
 */
#include "games/literacy/text_cards/text_cards.h"

#include "engine/device/input.h"
#include "engine/ui/canvas.h"
#include "engine/ui/pointer_events.h"
#include "engine/world/single.h"
#include "games/kit/uneven_shuffles.h"

namespace literacy::text_cards {
namespace {
constexpr int pairsInSet = 3, startLives = 3, pointsForPair = 5;
constexpr float firstSetAfter = 0.1f, nextSetAfter = 1, wrongSeconds = 1;
constexpr float dealTime = 0.25f, dealSize = 0.7f;
}  // namespace

std::vector<TextDataArray> TextDatas(const std::string& list) {
    const std::vector<Word>& words = wordList(list);
    std::vector<TextDataArray> pairs;
    // Stops before a last word that has no counterpart.
    for (size_t i = 0; i + 1 < words.size(); i += 2) pairs.push_back({words[i], words[i + 1]});
    return pairs;
}

void TRSGameManager::created() {
    if (claim(Instance, *this, Newcomer::leaves)) input.manyFingers = false;
}

void TRSGameManager::destroyed() { input.manyFingers = true; }

void TRSGameManager::begin(int) {
    startQuiz(_totalTime, startLives);
    _textDatas = ShuffledPass(TextDatas(TextDataEasy));
    busyFor(firstSetAfter, [this] { SpawnText(); });
}

void TRSGameManager::SpawnText() {
    clock.refill(_totalTime);
    _curRightCount = 0;
    // It always holds 3, 4 and 5 in some order, so each partner gets a lower card of its own. With
    // {5, 3, 4}, pair 0 lies on cards 0 and 5.
    swapEachWithAny(_textIndex);
    for (auto& card : CardTexts) card->ResetData();
    const std::vector<TextDataArray> pairs = _textDatas.next(pairsInSet);
    for (int id = 0; id < int(pairs.size()); id++) {
        CardTexts[id]->InitData(pairs[id].Data, id);
        CardTexts[_textIndex[id]]->InitData(pairs[id].DataReversed, id);
    }
}

void TRSGameManager::CheckIsSpawn() {
    AudioSource->playOnce(RightClip);
    setScore(score() + pointsForPair);
    // The finished set stays in view for a second before the cards are reset and dealt anew.
    if (++_curRightCount == pairsInSet) busyFor(nextSetAfter, [this] { SpawnText(); });
}

void TRSGameManager::CheckIsOver() {
    AudioSource->playOnce(WrongClip);
    if (loseLife()) finish();
}

// ---- The cards

void TRSCard::InitData(const Word& data, int id) {
    Text->text = data.text;
    AudioClip = findSound(data.voice);
    Id = id;
    scaleTo(object(), 1, dealTime).from(dealSize).ease(Ease::OutBack);
}

void TRSCard::ResetData() {
    _isConnected = _isClicked = false;
    clearMarkAndLine();
}

void TRSCard::clearMarkAndLine() {
    // A timer left from a mistake would otherwise wipe the mark and line that come next.
    wrongShown.cancel();
    mark->hide();
    _lineRenderer->points.clear();
    // Wrong() recolours the line, so the next one has to start from the right colour again.
    _lineRenderer->color = _lineMatRight;
}

void TRSCard::pointerEnter(const Pointer&) {
    if (AudioClip) TRSGameManager::Instance->AudioSource->play(AudioClip);
}

void TRSCard::pointerDown(const Pointer& pointer) {
    if (_isConnected || !TRSGameManager::Instance->asking()) return;
    clearMarkAndLine();
    _isClicked = true;
    UpdateLine(pointer.position);
}

void TRSCard::drag(const Pointer& pointer) {
    if (_isClicked) UpdateLine(pointer.position);
}

void TRSCard::UpdateLine(Vec2 to) {
    const Object& sheet = _lineRenderer->object();
    // Both ends are converted from the screen to the line's own object, which isn't the card.
    _lineRenderer->points = {localPoint(sheet, screenPoint(object())), localPoint(sheet, to)};
}

void TRSCard::pointerUp(const Pointer& pointer) {
    // Only a press that this card accepted may end in a verdict; the flag is cleared however the
    // release turns out.
    if (!std::exchange(_isClicked, false)) return;
    TRSGameManager& game = *TRSGameManager::Instance;
    // If the time ran out during the drag or the pointer was cancelled, no partner is looked up
    // and the line just vanishes.
    const Ref<TRSCard> other =
        game.asking() && !pointer.cancelled ? freeCardAt(pointer.position) : Ref<TRSCard>();
    if (!other) return clearMarkAndLine();

    UpdateLine(pointer.position);
    other->clearMarkAndLine();  // or the line of a mistake just made would stay, as if it were right
    if (other->Id == Id) {
        Right();
        other->Right();
        game.CheckIsSpawn();
    } else {
        Wrong();
        other->Wrong();
        game.CheckIsOver();
    }
}

Ref<TRSCard> TRSCard::freeCardAt(Vec2 point) const {
    // Skips the card itself, since its own Id would match, and cards that already have their
    // partner.
    for (const Ref<Object>& hit : uiUnder(point))
        if (auto card = hit->get<TRSCard>(); card && &*card != this && !card->_isConnected) return card;
    return {};
}

void TRSCard::Right() {
    _isConnected = true;
    mark->show(true);
}

void TRSCard::Wrong() {
    mark->show(false);
    _lineRenderer->color = _lineMatWrong;
    // Kept in wrongShown so that a new press or line on this card can cancel it.
    wrongShown = after(wrongSeconds, [this] { clearMarkAndLine(); });
}

}  // namespace literacy::text_cards
