#include "games/action/fruit_basket/fruit_basket.h"

#include "engine/base/format.h"
#include "engine/device/leading_finger.h"
#include "engine/physics/events.h"
#include "engine/ui/canvas.h"
#include "engine/ui/parts/takes_input.h"
#include "games/kit/game_shell.h"
#include "games/kit/name_has.h"
#include "games/kit/pops.h"

namespace action::fruit_basket {
namespace {
constexpr const char* typeNames[] = {"apple", "banana",    "grape",  "lemon",     "orange",     "peach",
                                     "pear",  "pineapple", "pitaya", "starfruit", "strawberry", "watermelon"};
constexpr float aboveView = 300, fromSides = 50;  // where fruit comes from
constexpr float targetShare = 0.5f;
constexpr float nameStays = 1.5f;  // after it was spoken
constexpr float waterLine = -415;  // from the middle of the play area
constexpr float splashTime = 0.8f;

// After a new target was drawn, nothing falls into the basket before the child could see what is wanted.
constexpr float fairSeconds = 2;

constexpr int kindsUnlike = 3;  // so many are told from all others by their colour
constexpr int catchesToLearn = 4;
constexpr float handAfter = 0.5f, handAgainAfter = 3;  // idle seconds, before and after them
constexpr float nearEnough = 90;
constexpr float sideways = 240, evasion = 330;  // so near, a fruit could touch the basket; so far, none does
constexpr float low = 300;  // above the basket: a slow child needs the time that it takes from there
}  // namespace

FruitType GetFruitTypeByName(std::string name) {
    std::ranges::transform(name, name.begin(), [](unsigned char letter) { return std::tolower(letter); });
    const auto found = std::ranges::find(typeNames, name);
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
    place.setAnchoredPosition(place.anchoredPosition() - Vec2(0, fallSpeed * game.pace() * frameTime()));
    if (!isWet && object().localPosition().y < waterLine) {
        isWet = true;
        game.fallIntoWater(*this);
    }
    if (place.anchoredPosition().y >= -game.GamePanel->rectangle()->height()) return;
    game.OnFruitMissed(fruitType);
    destroy(object());
}

void OHItem::overlapEnter(const Overlap& overlap) {
    OHGameManager& game = *OHGameManager::Instance;
    if (isCollected || !game.asking() || !nameHas(overlap.other, "Basket")) return;
    isCollected = true;
    game.OnFruitCollected(fruitType);
    destroy(object());
}

// ---- The basket

float OHBasket::reach() const {
    const float water = object().parent()->rectangle()->width();
    return std::max((water - object().rectangle()->width()) / 2, 0.0f);
}

void OHBasket::frame() {
    if (!OHGameManager::Instance->asking() || !input.pointer.held) return;
    Rectangle& place = *object().rectangle();
    const float pointer = localPoint(*object().parent(), input.pointer.position).x;
    Vec2 at = place.anchoredPosition();
    at.x = stepTowards(at.x, std::clamp(pointer, -reach(), reach()), moveSpeed * frameTime());
    place.setAnchoredPosition(at);
    OHGameManager::Instance->steered = true;
}

// ---- The progress bar

void OHProgressBar::SetProgress(float to) {
    if (!ProgressFill) return;
    change(*ProgressFill, ProgressFill->value, std::clamp(to, 0.0f, 1.0f), AnimationDuration)
        .ease(AnimationEase)
        .alone();
}

void OHProgressBar::SetProgress(int current, int total) {
    SetProgress(total < 1 ? 0.0f : float(current) / float(total));
    if (ProgressText) ProgressText->text = toText(current) + "/" + toText(total);
}

void OHProgressBar::ResetProgress() {
    if (ProgressFill) {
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
    SelectNewTargetFruit();
    otherIcon->picture = fruits[size_t(anyOther())].FruitSprite;
    GuidePanel->setOn(true);
    voice->play(guideVoice);
    ignoreSecondTap();
    hand->tap(*guideButton);
    co_await until([this] { return !GuidePanel->on(); });
}

void OHGameManager::StartGame() {
    GuidePanel->setOn(false);
    hand->hide();
}

void OHGameManager::begin(int) {
    startQuiz(0, Health);
    voice->play(target().FruitAudio);
    untilNext = MinSpawnInterval;
}

void OHGameManager::frame() {
    QuizGame::frame();
    if (!asking()) return;
    if ((untilNext -= frameTime()) <= 0) {
        SpawnFruit();
        untilNext = randomFloat(MinSpawnInterval, MaxSpawnInterval);
    }
    showTheWay();
}

float OHGameManager::pace() const { return std::min(std::pow(quickening, float(completed)), quickest); }

int OHGameManager::anyOther() const {
    std::vector<int> others, unlike;
    for (int i = 0; i < int(fruits.size()); i++) {
        if (i == CurrentTargetFruit) continue;
        others.push_back(i);
        if (CurrentTargetFruit < 0 || fruits[size_t(i)].hue != target().hue) unlike.push_back(i);
    }
    return pick(completed < kindsUnlike && !unlike.empty() ? unlike : others);
}

void OHGameManager::SelectNewTargetFruit() {
    CollectedCount = 0;
    FruitNameDisplayImage->setOn(false);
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
    const Fruit& fruit = randomFloat(0, 1) < targetShare ? target() : fruits[size_t(anyOther())];
    const Rectangle& area = *GamePanel->rectangle();
    const float reach = area.width() / 2 - fromSides;
    Ref<Object> item = copy(*FruitTemplate, GamePanel);
    item->setFirst();
    item->get<OHItem>()->Initialize(GetFruitTypeByName(fruit.FruitName), fruit.FruitSprite);
    float x = randomFloat(-reach, reach);
    const float boat = Basket->localPosition().x;
    // Who is still finding out what to do only meets a wrong one by steering there.
    if (completed == 0 && &fruit != &target() && std::abs(x - boat) < sideways)
        x += boat > 0 ? -2 * sideways : 2 * sideways;
    item->rectangle()->setAnchoredPosition({x, aboveView});
}

void OHGameManager::OnFruitCollected(FruitType type) {
    if (isTarget(type)) {
        caught++;
        CollectedCount++;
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
    caught = 0;  // the hand comes back soon
    if (loseLife(DamagePerWrong)) end(score(), earned);
}

void OHGameManager::OnFruitMissed(FruitType type) {
    if (isTarget(type)) setScore(std::max(score() + ScorePerMiss, 0));
}

void OHGameManager::fallIntoWater(const OHItem& item) {
    Ref<Object> drops = copy(*splash, splash->parent());
    drops->setLocalPosition({item.object().localPosition().x, waterLine, 0});
    destroyAfter(drops, splashTime);
    playOnce(splashSound, isTarget(item.fruitType) ? 1 : 0.4f);  // it will cost a point
}

void OHGameManager::OnTargetCompleted() {
    earned |= steered;
    steered = false;
    progress->PlayCompleteAnimation();
    hand->hide();
    clearAboveBasket();
    FruitNameDisplayImage->setOn(true);
    voice->play(target().FruitAudio);
    busyFor(target().FruitAudio.length() + nameStays, [this] {
        completed++;
        for (auto& one : light) one->show(completed);
        SelectNewTargetFruit();
        voice->play(target().FruitAudio);
        punchScale(*Basket, Vec3(0.12f), 0.5f);
    });
}

void OHGameManager::clearAboveBasket() {
    for (auto& item : GamePanel->getAllBelow<OHItem>()) {
        const float above = item->object().localPosition().y - Basket->localPosition().y;
        if (above < fairSeconds * item->fallSpeed * pace()) shrinkAway(item->object(), 0.4f).thenDestroy();
    }
}

// Below a wanted fruit that can be caught without another, or else beside one that comes down on the basket.
std::optional<OHGameManager::GoodPlace> OHGameManager::goodPlace() const {
    struct Falling {
        float above, x;
    };
    const Vec3 basket = Basket->localPosition();
    const float view = GamePanel->rectangle()->height() / 2 - basket.y;
    std::vector<Falling> wanted, unwanted;
    for (auto& item : GamePanel->getAllBelow<OHItem>()) {
        const Vec3 place = item->object().localPosition();
        if (place.y > basket.y)
            (isTarget(item->fruitType) ? wanted : unwanted).push_back({place.y - basket.y, place.x});
    }
    std::ranges::sort(wanted, {}, &Falling::above);
    std::ranges::sort(unwanted, {}, &Falling::above);

    // How high the first fruit still is that would fall into the basket there, or on its way.
    auto freeUpTo = [&](float x) {
        for (const Falling& fruit : unwanted) {
            const bool onTheWay = fruit.above < low && (fruit.x - basket.x) * (fruit.x - x) < 0;
            if (onTheWay || std::abs(fruit.x - x) < sideways) return fruit.above;
        }
        return 2 * view;
    };
    for (const Falling& fruit : wanted) {
        const bool tooLate = fruit.above < low / 2 && std::abs(fruit.x - basket.x) > sideways;
        if (!tooLate && fruit.above < view && freeUpTo(fruit.x) > fruit.above + low)
            return GoodPlace{fruit.x, false};
    }

    const float danger = freeUpTo(basket.x);
    if (danger >= view) return {};
    const float x = std::ranges::find(unwanted, danger, &Falling::above)->x;
    const float reach = Basket->get<OHBasket>()->reach();
    const float left = x - evasion, right = x + evasion;
    if (left < -reach) return GoodPlace{right, true};
    if (right > reach) return GoodPlace{left, true};
    const float leftFree = freeUpTo(left), rightFree = freeUpTo(right);
    const bool goLeft = leftFree > rightFree || (leftFree == rightFree && x > basket.x);
    return GoodPlace{goLeft ? left : right, true};
}

void OHGameManager::showTheWay() {
    idle = pointerActs() ? 0 : idle + frameTime();
    const std::optional<GoodPlace> place = goodPlace();
    const bool helps = place && std::abs(place->x - Basket->localPosition().x) > nearEnough &&
                       idle >= (place->isEscape || caught < catchesToLearn ? handAfter : handAgainAfter);
    if (!helps) return hand->hide();
    landing->setLocalPosition({place->x, landing->localPosition().y, 0});
    if (!hand->object().on()) hand->slide(*grip, *landing);
}

void OHGameManager::ended(bool) {
    for (auto& item : GamePanel->getAllBelow<OHItem>()) destroy(item->object());
}

}  // namespace action::fruit_basket
