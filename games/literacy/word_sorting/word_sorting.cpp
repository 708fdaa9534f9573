/*
 * Runs a game in which word cards are dragged into one of three category boxes. The manager draws
 * words from per-category pools, lays out a card for each and wires the card's drag events to the
 * boxes and to itself. A drop on a box is judged there: a right one scores, retires the card and
 * deals another, a wrong one costs time and leaves the card in play. Cards are kept apart through
 * activeItems, whose recorded positions each new place is tested against.
 */
#include "games/literacy/word_sorting/word_sorting.h"

#include "games/kit/random_place.h"

namespace literacy::word_sorting {
namespace {
// CreateItem casts a random number below this to ICOCategoryType, which then indexes the pools. It
// must match the enumerators and the size of that array.
constexpr int categories = 3;
constexpr int redraws = 50;  // of a card's place; after them it may lie on another
constexpr float vanishTime = 0.3f;
constexpr float stateDuration = 0.3f, resetDelay = 0.5f, hoverDuration = 0.2f;
constexpr float correctScale = 1.1f, wrongScale = 0.9f, hoverScale = 1.05f;

std::vector<Word> wordsOf(const std::vector<std::string>& lists) {
    std::vector<Word> words;
    for (const std::string& list : lists) std::ranges::copy(wordList(list), std::back_inserter(words));
    return words;
}
}  // namespace

// ---- The words

void WordPools::RefreshWordPools() {
    pools = {wordsOf(content.NumberWords), wordsOf(content.PersonWords), wordsOf(content.ColorWords)};
}

std::optional<Word> WordPools::GetRandomWord(ICOCategoryType category) {
    std::vector<Word>& pool = GetPoolByCategory(category);
    // Two checks: the first refills a pool that has been drawn dry, the second catches a category
    // whose lists hold no words at all, which is still empty after the refill.
    if (pool.empty()) RefreshWordPools();
    if (pool.empty()) return {};
    const auto drawn = pool.begin() + randomInt(0, int(pool.size()));
    Word word = std::move(*drawn);
    pool.erase(drawn);
    return word;
}

// ---- A card

void ICOAnswerItem::SetItem(Word item, ICOCategoryType category, int skinIndex) {
    WordItem = std::move(item);
    CorrectCategory = category;
    // Read from the member, since the parameter has just been moved from.
    WordText->text = WordItem.english;
    for (int i = 0; i < int(Skins.size()); i++) Skins[i]->setOn(i == skinIndex);
}

void ICOAnswerItem::PlayCorrectAnimation() {
    get<Draggable>()->stay();
    // The card lives on until it has shrunk to nothing, so it must not be picked up and dropped a
    // second time meanwhile.
    get<Draggable>()->usable = false;
    scaleTo(object(), 0, vanishTime).ease(Ease::InBack).thenDestroy();
}

// ---- A box

void ICOCategoriesBox::SwitchStateDisplay(BoxState state) {
    currentState = state;
    normalObj->setOn(state == BoxState::Normal);
    correctObj->setOn(state == BoxState::Correct);
    wrongObj->setOn(state == BoxState::Wrong);
}

void ICOCategoriesBox::ShowCorrect(const Word& word) {
    meaning->text = word.text;
    picture->object().setOn(!word.picture.empty());
    if (!word.picture.empty()) picture->picture = findPicture(word.picture);
    answer(BoxState::Correct, correctScale, Ease::OutBack);
}

void ICOCategoriesBox::ShowWrong() { answer(BoxState::Wrong, wrongScale, Ease::InBack); }

// Ends the running sequence first, so that two of them do not pull at the same scale. The verdict
// shows for 0.3 + 0.5 = 0.8 seconds, and the box is back at its own size after 1.1.
void ICOCategoriesBox::answer(BoxState state, float scale, Ease easing) {
    currentSequence.end();
    SwitchStateDisplay(state);
    currentSequence = sequence(*this)
                          .add(scaleTo(object(), scale, stateDuration).ease(easing))
                          .wait(resetDelay)
                          .call([this] { SwitchStateDisplay(BoxState::Normal); })
                          .add(scaleTo(object(), 1, stateDuration));
}

void ICOCategoriesBox::OnItemHover() { hover(hoverScale); }
void ICOCategoriesBox::OnItemExit() { hover(1); }

void ICOCategoriesBox::hover(float scale) {
    // A hover during a verdict would replace the sequence that brings the box back to Normal.
    if (currentState != BoxState::Normal) return;
    currentSequence.end();
    currentSequence = scaleTo(object(), scale, hoverDuration).ease(Ease::OutBack);
}

// ---- The game

void ICOGameManager::begin(int) {
    startQuiz(float(GameTime));
    pools = WordPools(QuestionData);
    // The upper end of randomInt is left out, hence the + 1: 5 and 6 give five or six cards.
    for (int count = randomInt(MinItems, MaxItems + 1); count > 0; count--) CreateItem();
}

void ICOGameManager::CreateItem() {
    const auto category = ICOCategoryType(randomInt(0, categories));
    const std::optional<Word> word = pools.GetRandomWord(category);
    if (!word) return;
    const Ref<ICOAnswerItem> item = copy(itemTemplate, AnswerContainer)->get<ICOAnswerItem>();
    item->SetItem(*word, category, randomInt(0, int(item->Skins.size())));
    // The place is chosen before the card joins activeItems, or the card would be in its own way.
    item->OriginalPosition = GetValidRandomPosition(item->object().rectangle()->size());
    item->object().setLocalPosition(deep(item->OriginalPosition));
    activeItems.push_back(item);

    Draggable& card = *item->get<Draggable>();
    for (auto& box : CategoryBoxes) card.targets.emplace_back(box->object());
    card.onLift.add(*this, [this, item] { AudioSource->play(findSound(item->WordItem.englishVoice)); });
    card.onEnter.add(*this, [](Ref<Object> box) { box->get<ICOCategoriesBox>()->OnItemHover(); });
    card.onLeave.add(*this, [](Ref<Object> box) { box->get<ICOCategoriesBox>()->OnItemExit(); });
    card.onDrop.add(*this, [this, item](Ref<Object> box) { OnDragEnd(item, box); });
}

Vec2 ICOGameManager::GetValidRandomPosition(Vec2 cardSize) const {
    // The farthest that a card's centre may lie from the container's middle. For a width of 1000,
    // a card of 200 and a padding of 50 that is (1000 - 200) / 2 - 50 = 350.
    const Vec2 most = (AnswerContainer->rectangle()->size() - cardSize) / 2.0f - MinEdgePadding;
    float boxesTop = -std::numeric_limits<float>::infinity();
    for (auto& box : CategoryBoxes) {  // as they stand at rest
        const float middle = AnswerContainer->toLocal(box->object().position()).y;
        boxesTop = std::max(boxesTop, middle + box->object().rectangle()->area().max.y);
    }
    // Boxes raise the lower limit only if they reach above it. With most.y 300 and a padding of
    // 80, a top at -100 gives -20, while a top at -400, or no box at all, gives -300.
    const float lowest = boxesTop > -most.y ? boxesTop + MinBoxPadding : -most.y;

    const Vec2 room = cardSize + MinItemSpacing;
    for (int tries = 0;; tries++) {
        const Vec2 place = randomIn({{-most.x, lowest}, most});
        const auto inTheWay = [&](const Ref<ICOAnswerItem>& other) {
            return Bounds2D::around(place, room).overlaps(Bounds2D::around(other->OriginalPosition, room));
        };
        // The first 50 places must be free of other cards; the 51st is taken as it comes, so the
        // loop ends even when the container is crowded.
        if (tries == redraws || std::ranges::none_of(activeItems, inTheWay)) return place;
    }
}

// A card that no box takes flies home by itself.
void ICOGameManager::OnDragEnd(Ref<ICOAnswerItem> item, Ref<Object> target) {
    if (!target) return;
    ICOCategoriesBox& box = *target->get<ICOCategoriesBox>();
    if (box.CategoryType == item->CorrectCategory) HandleCorrectAnswer(item, box);
    else HandleWrongAnswer(box);
}

void ICOGameManager::HandleCorrectAnswer(Ref<ICOAnswerItem> item, ICOCategoriesBox& box) {
    setScore(score() + ScorePerCorrect);
    box.ShowCorrect(item->WordItem);
    praise(CorrectClips);
    // Taken out before CreateItem, so that the place it leaves is free for the new card.
    std::erase(activeItems, item);
    item->PlayCorrectAnimation();
    CreateItem();
}

void ICOGameManager::HandleWrongAnswer(ICOCategoriesBox& box) {
    // This can use up the last of the time and so end the game.
    clock.spend(float(TimePenalty));
    box.ShowWrong();
    warn(WrongClips);
}

}  // namespace literacy::word_sorting
