/*
 * Lets fruit fall towards a basket that follows the finger; the player catches the wanted kind and
 * avoids the others. OHGameManager::frame() spawns fruit at random intervals, and each OHItem
 * falls by itself and reports back when it is caught, reaches the water or leaves the play area.
 * Catches of the target fill the progress bar and the heap until OnTargetCompleted() picks another
 * target, while wrong ones cost lives. Items and basket move just while the manager's asking()
 * holds.
 */
#include "games/action/fruit_basket/fruit_basket.h"

#include "engine/base/format.h"
#include "engine/device/input.h"
#include "engine/physics/events.h"
#include "engine/ui/canvas.h"
#include "games/kit/game_shell.h"
#include "games/kit/name_has.h"
#include "games/kit/pops.h"

namespace action::fruit_basket {
namespace {
// GetFruitTypeByName() turns the index into a FruitType, so the order here must match that enum.
constexpr const char* typeNames[] = {"apple", "banana",    "grape",  "lemon",     "orange",     "peach",
                                     "pear",  "pineapple", "pitaya", "starfruit", "strawberry", "watermelon"};
constexpr float aboveView = 300, fromSides = 50;  // where fruit comes from
constexpr float targetShare = 0.5f;
constexpr float nameStays = 1.5f;  // after it was spoken
constexpr float waterLine = -415;  // from the middle of the play area
constexpr float splashTime = 0.8f;
}  // namespace

FruitType GetFruitTypeByName(std::string name) {
    // tolower() is undefined for negative values, which a plain char can have; hence the unsigned
    // letter.
    std::ranges::transform(name, name.begin(), [](unsigned char letter) { return std::tolower(letter); });
    const auto found = std::ranges::find(typeNames, name);
    // An unknown name counts as an apple.
    return found == std::end(typeNames) ? FruitType::Apple : FruitType(found - std::begin(typeNames));
}

// ---- A fruit. It hangs from the top of the play area.

void OHItem::Initialize(FruitType type, Picture picture) {
    fruitType = type;
    get<Image>()->picture = picture;
    get<Image>()->setNativeSize();
    isCollected = false;
}

void OHItem::frame() {
    OHGameManager& game = *OHGameManager::Instance;
    if (!game.asking()) return;
    Rectangle& place = *object().rectangle();
    place.setAnchoredPosition(place.anchoredPosition() - Vec2(0, fallSpeed * frameTime()));
    // The water is measured from the middle of the play area, the fall from its top, so two
    // different positions are compared. isWet allows one splash per fruit.
    if (!isWet && object().localPosition().y < waterLine) {
        isWet = true;
        game.fallIntoWater(*this);
    }
    // Misses count at the bottom edge and not at the water, so a fruit can still be caught after
    // its splash.
    if (place.anchoredPosition().y >= -game.GamePanel->rectangle()->height()) return;
    game.OnFruitMissed(fruitType);
    destroy(object());
}

void OHItem::overlapEnter(const Overlap& overlap) {
    OHGameManager& game = *OHGameManager::Instance;
    // isCollected keeps a second overlap with the same fruit from counting again.
    if (isCollected || !game.asking() || !nameHas(overlap.other, "Basket")) return;
    isCollected = true;
    game.OnFruitCollected(fruitType);
    destroy(object());
}

// ---- The basket

float OHBasket::reach() const {
    const float water = object().parent()->rectangle()->width();
    // How far the basket's centre may go to either side: 400 for a parent 1000 wide and a basket
    // of 200. It stays at 0 if the basket is the wider one.
    return std::max((water - object().rectangle()->width()) / 2, 0.0f);
}

void OHBasket::frame() {
    if (!OHGameManager::Instance->asking() || !input.pointer.held) return;
    Rectangle& place = *object().rectangle();
    const float pointer = localPoint(*object().parent(), input.pointer.position).x;
    Vec2 at = place.anchoredPosition();
    // The target is clamped before the step, so the basket stops at the edge, and its speed is
    // limited however fast the finger moves.
    at.x = stepTowards(at.x, std::clamp(pointer, -reach(), reach()), moveSpeed * frameTime());
    place.setAnchoredPosition(at);
}

// ---- The progress bar

void OHProgressBar::SetProgress(float to) {
    if (!ProgressFill) return;
    change(*ProgressFill, ProgressFill->value, std::clamp(to, 0.0f, 1.0f), AnimationDuration)
        .ease(AnimationEase)
        .alone();
}

void OHProgressBar::SetProgress(int current, int total) {
    // A total below 1 shows an empty bar instead of dividing by zero.
    SetProgress(total < 1 ? 0.0f : float(current) / float(total));
    if (ProgressText) ProgressText->text = toText(current) + "/" + toText(total);
}

void OHProgressBar::ResetProgress() {
    if (ProgressFill) {
        // A running animation would overwrite the 0 set below, so it has to end first.
        endTweens(ProgressFill->object());
        ProgressFill->value = 0;
    }
    if (ProgressText) ProgressText->text = "0/0";
}

void OHProgressBar::PlayCompleteAnimation() {
    if (ProgressFill) scaleTo(ProgressFill->object(), 1.1f, 0.15f).from(1.0f).loop(2, true);
}

// ---- The game

Task<> OHGameManager::intro() {
    shell().playPage->setOn(true);
    hearts->show(Health);
    progress->ResetProgress();
    // Must follow ResetProgress(), whose 0/0 it replaces with the real total, and precede
    // anyOther(), which leaves out the current target.
    SelectNewTargetFruit();
    otherIcon->picture = fruits[size_t(anyOther())].FruitSprite;
    GuidePanel->setOn(true);
    voice->play(guideVoice);
    // StartGame() closes the panel and thereby ends the wait.
    co_await until([this] { return !GuidePanel->on(); });
}

void OHGameManager::StartGame() { GuidePanel->setOn(false); }

void OHGameManager::begin(int) {
    startQuiz(0, Health);
    voice->play(target().FruitAudio);
    untilNext = randomFloat(MinSpawnInterval, MaxSpawnInterval);
}

void OHGameManager::frame() {
    QuizGame::frame();
    if (!asking()) return;
    if ((untilNext -= frameTime()) <= 0) {
        SpawnFruit();
        untilNext = randomFloat(MinSpawnInterval, MaxSpawnInterval);
    }
}

int OHGameManager::anyOther() const {
    std::vector<int> others;
    for (int i = 0; i < int(fruits.size()); i++)
        if (i != CurrentTargetFruit) others.push_back(i);
    // Needs at least two kinds of fruit, or nothing is left to pick from.
    return pick(others);
}

void OHGameManager::SelectNewTargetFruit() {
    // Reset before UpdateProgressBar(), which empties the bar and hides the whole heap by this
    // count.
    CollectedCount = 0;
    FruitNameDisplayImage->setOn(false);
    // Picks among the others, so the same target does not come twice in a row.
    CurrentTargetFruit = anyOther();
    for (auto& icon : FruitIcon) icon->picture = target().FruitSprite;
    for (auto& name : FruitName) name->text = target().FruitName;
    UpdateProgressBar();
}

void OHGameManager::UpdateProgressBar() {
    progress->SetProgress(CollectedCount, TargetFruitCount);
    for (int i = 0; i < int(heap.size()); i++) {
        heap[i]->get<Image>()->picture = target().FruitSprite;
        heap[i]->setOn(i < CollectedCount);
    }
}

void OHGameManager::SpawnFruit() {
    // Half of the fruit is the target; the rest excludes it, so the share stays exact.
    const Fruit& fruit = randomFloat(0, 1) < targetShare ? target() : fruits[size_t(anyOther())];
    const Rectangle& area = *GamePanel->rectangle();
    // Keeps 50 free at either side: an area 1000 wide gives places from -450 to 450.
    const float reach = area.width() / 2 - fromSides;
    Ref<Object> item = copy(*FruitTemplate, GamePanel);
    item->setFirst();
    item->get<OHItem>()->Initialize(GetFruitTypeByName(fruit.FruitName), fruit.FruitSprite);
    item->rectangle()->setAnchoredPosition({randomFloat(-reach, reach), aboveView});
}

void OHGameManager::OnFruitCollected(FruitType type) {
    if (isTarget(type)) {
        CollectedCount++;
        // ScorePerCollect is added and the sum kept from falling below 0, as with ScorePerMiss in
        // OnFruitMissed().
        setScore(std::max(score() + ScorePerCollect, 0));
        playOnce(CollectClip);
        mark->show(true, 0.7f);
        punchScale(*Basket, {0.06f, -0.1f, 0}, 0.35f);
        UpdateProgressBar();
        if (CollectedCount >= TargetFruitCount) OnTargetCompleted();
        return;
    }
    playOnce(WrongClip);
    mark->show(false, 0.9f);
    // loseLife() tells whether this was the end; the game then closes with the score reached so
    // far.
    if (loseLife(DamagePerWrong)) end(score());
}

void OHGameManager::OnFruitMissed(FruitType type) {
    if (isTarget(type)) setScore(std::max(score() + ScorePerMiss, 0));
}

void OHGameManager::fallIntoWater(const OHItem& item) {
    Ref<Object> drops = copy(*splash, splash->parent());
    // Takes the fruit's x but the water's height, since a fast fruit may already be below the line
    // in this frame.
    drops->setLocalPosition({item.object().localPosition().x, waterLine, 0});
    destroyAfter(drops, splashTime);
    playOnce(splashSound, isTarget(item.fruitType) ? 1 : 0.4f);  // it will cost a point
}

void OHGameManager::OnTargetCompleted() {
    progress->PlayCompleteAnimation();
    FruitNameDisplayImage->setOn(true);
    voice->play(target().FruitAudio);
    // Leaves time to hear and read the name: a clip of 1 s gives 2.5 s before the next target.
    busyFor(target().FruitAudio.length() + nameStays, [this] {
        completed++;
        for (auto& one : light) one->show(completed);
        // Must come before the voice below, which then speaks the new target's name and not the
        // finished one's.
        SelectNewTargetFruit();
        untilNext = randomFloat(MinSpawnInterval, MaxSpawnInterval);
        voice->play(target().FruitAudio);
        punchScale(*Basket, Vec3(0.12f), 0.5f);
    });
}

void OHGameManager::ended(bool) {
    // Fruit still in the air is removed, so none is left hanging when the game is over.
    for (auto& item : GamePanel->getAllBelow<OHItem>()) destroy(item->object());
}

}  // namespace action::fruit_basket
