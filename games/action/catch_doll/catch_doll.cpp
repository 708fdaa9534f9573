#include "games/action/catch_doll/catch_doll.h"

#include "core/state/local_prefs.h"
#include "engine/draw/world_text.h"
#include "engine/ui/parts/takes_input.h"
#include "games/kit/game_shell.h"
#include "games/kit/in_world.h"
#include "games/kit/levels_in_order.h"
#include "games/kit/on_screen.h"
#include "games/kit/pops.h"
#include "games/kit/tapped_game.h"

namespace action::catch_doll {

namespace {
constexpr const char *maxLevelKey = "CatchDollMaxLevel", *dollarKey = "CatchDollMaxDollar",
                     *bombKey = "CatchDollBomb";

constexpr float restLength = 0.85f, hookRadius = 0.34f;
constexpr float levelTime = 61, moreTime = 15, introTime = 2.5f;  // seconds
constexpr float emptyFaster = 3, fullSpeed = 4;
constexpr float burstRadius = 1.7f;
constexpr float mouseSpeed = 2;
constexpr float patience = 3;

constexpr std::pair<int, int> priceRanges[] = {{400, 1200}, {200, 400}, {400, 800},
                                               {500, 1200}, {500, 900}, {500, 1200}};

// While the app runs.
struct Kept {
    int levelCurrent = 0;
    bool has[6] = {};  // bought for the next level
};
Kept& kept() {
    static Kept all;
    return all;
}
bool has(CatchDollGamePlayScript::Ware ware) { return kept().has[ware]; }
void forgetWares() { std::ranges::fill(kept().has, false); }

int maxLevel() { return std::clamp(LocalPrefs::GetInt(maxLevelKey, 1), 1, levelCount); }
bool isDoll(Kind kind) { return kind <= Kind::huge; }
bool isCrumb(Kind kind) { return kind == Kind::crumb || kind == Kind::crust; }
}  // namespace

// ---- From level to level

void CatchDollGamePlayScript::created() {
    forgetWares();
    if (!LocalPrefs::HasKey(maxLevelKey)) LocalPrefs::SetInt(maxLevelKey, 1);
    kept().levelCurrent = maxLevel();
}

void CatchDollGamePlayScript::LevelLoad() {
    LevelPanel->show(levelCount, levelsInOrder(maxLevel() - 1));
    LevelPanel->get<Page>()->open();
}

void CatchDollGamePlayScript::LevelLoadTemplate(int level) {
    LocalPrefs::SetInt(dollarKey, 0);
    LevelPanel->get<Page>()->close();
    kept().levelCurrent = level;
    shell().play();
}

Task<> CatchDollGamePlayScript::intro() {
    shell().playPage->setOn(true);
    textTarget->text = "目标：" + toText(GetScoreTarget(kept().levelCurrent));
    textLevel->text = "关卡 " + toText(kept().levelCurrent);
    NextPanel->setOn(true);
    co_await seconds(introTime);
    NextPanel->setOn(false);
}

void CatchDollGamePlayScript::begin(int) {
    for (Lying& one : things) destroy(one.object);
    things.clear();
    if (caught) destroy(caught->object);
    caught.reset();
    for (const Thing& one : layoutOf(kept().levelCurrent)) {
        Ref<Object> made = copy(*thing);
        made->setPosition(one.place);
        made->get<Sprite>()->picture = looks[size_t(one.kind)];
        made->get<Sprite>()->size = Vec2(about(one.kind).radius * 2.2f);
        things.push_back({one, made});
    }
    score = std::max(LocalPrefs::GetInt(dollarKey), 0);
    scoreTarget = GetScoreTarget(kept().levelCurrent);
    countDown = levelTime + (has(clock) ? moreTime : 0);
    powerCurrent = false;
    typeAction = TypeAction::Nghi;
    length = restLength;
    swung = waited = 0;
    levelText->text = "关卡 " + toText(kept().levelCurrent);
    showMoney();
    showBombs();
    swing(0);
}

void CatchDollGamePlayScript::ended(bool won) {
    hand->hide();
    nextButton->setOn(won);
}

// ---- The hook

Vec2 CatchDollGamePlayScript::direction() const {
    return {std::sin(glm::radians(angle)), -std::cos(glm::radians(angle))};
}

void CatchDollGamePlayScript::swing(float seconds) {
    swung += seconds;
    angle = angleMax * std::sin(swung * speed);
}

void CatchDollGamePlayScript::frame() {
    if (!running()) return;
    const float seconds = frameTime();
    run(seconds);
    if (typeAction == TypeAction::Nghi && tappedGame()) {
        typeAction = TypeAction::ThaCau;
        hookSpeed = speedBegin;
        cameraOut = false;
        waited = 0;
    }
    if (typeAction == TypeAction::Nghi) {
        if (!waitsForTap(seconds)) swing(seconds);
    } else {
        hand->hide();
        travel(seconds);
    }
    const Vec2 from = dayCau->position(), to = from + direction() * length;
    luoiCau->setPosition(to);
    luoiCau->setLocalAngles({0, 0, angle});
    line->points = {Vec3(from, 0), Vec3(to, 0)};
    if (caught) caught->object->setPosition(to + direction() * about(caught->is.kind).radius * 0.7f);

    countDown -= seconds;
    timeText->text = toText(std::max(int(countDown), 0));
    if (int(countDown) > 0) return;
    const bool won = score >= scoreTarget;
    playOnce(won ? win : lose);
    if (won) {
        LocalPrefs::SetInt(maxLevelKey, std::clamp(kept().levelCurrent + 1, maxLevel(), levelCount));
        LocalPrefs::SetInt(dollarKey, score);
    }
    end(score, won);
}

void CatchDollGamePlayScript::travel(float seconds) {
    if (has(power) || powerCurrent) hookSpeed = fullSpeed;
    const float way = hookSpeed * unit * seconds;
    if (typeAction == TypeAction::ThaCau) {
        length += way;
        return meet();
    }
    length -= way * (cameraOut ? emptyFaster : 1);
    if (length > restLength) return;
    length = restLength;
    typeAction = TypeAction::Nghi;
    if (caught) deliver();
}

void CatchDollGamePlayScript::meet() {
    const Vec2 at = Vec2(dayCau->position()) + direction() * length;
    for (size_t i = 0; i < things.size(); i++) {
        const Lying one = things[i];
        if (glm::distance(at, Vec2(one.object->position())) > about(one.is.kind).radius + hookRadius)
            continue;
        things.erase(things.begin() + std::ptrdiff_t(i));
        typeAction = TypeAction::KeoCau;
        if (one.is.kind == Kind::bottle) {
            cameraOut = true;
            burst(one.object->position());
            destroy(one.object);
            return;
        }
        caught = one;
        hookSpeed -= about(one.is.kind).weight;
        playOnce(pull);
        return;
    }
    if (std::abs(at.x) < fieldHalf.x + 1 && at.y > -fieldHalf.y - 0.6f) return;
    typeAction = TypeAction::KeoCau;
    cameraOut = true;
}

// Whatever lies around a shaken bottle is washed away.
void CatchDollGamePlayScript::burst(Vec2 place) {
    playOnce(explosive);
    Ref<Object> foam = copy(*fire);
    foam->setPosition(place);
    destroyAfter(foam, 1);
    std::erase_if(things, [&](const Lying& one) {
        const bool isHit = (isDoll(one.is.kind) || isCrumb(one.is.kind) || one.is.kind == Kind::button) &&
                           glm::distance(Vec2(one.object->position()), place) < burstRadius;
        if (isHit) shrinkAway(*one.object, 0.4f).thenDestroy();
        return isHit;
    });
}

void CatchDollGamePlayScript::run(float seconds) {
    for (Lying& one : things) {
        if (one.is.kind != Kind::mouse) continue;
        const Vec2 at = one.object->position();
        if (std::abs(at.x) > fieldHalf.x && at.x * one.way > 0) one.way = -one.way;
        one.object->setPosition(at + Vec2(one.way * mouseSpeed * seconds, 0));
        one.object->get<Sprite>()->flipX = one.way > 0;
    }
}

// ---- What it brings

void CatchDollGamePlayScript::deliver() {
    const Kind kind = caught->is.kind;
    destroy(caught->object);
    caught.reset();
    catches++;
    if (kind == Kind::gift) return openGift();
    int value = about(kind).value;
    if (isCrumb(kind) && has(bookStone)) value *= 3;
    if (kind == Kind::button && has(diamond)) value += 100;
    earn(value);
}

void CatchDollGamePlayScript::openGift() {
    enum { money, aBomb, nothing, strength } holds;
    int amount = randomInt(50, 150);
    if (has(clover)) {
        const int drawn = randomInt(1, 5);
        holds = drawn == 2 ? money : drawn == 3 ? aBomb : strength;
        amount = randomInt(300, 400);
    } else {
        const int drawn = randomInt(1, 8);
        holds = drawn == 2 || drawn == 5 ? aBomb : drawn == 3 ? nothing : drawn == 4 ? strength : money;
    }
    if (holds == money) return earn(amount);
    if (holds == aBomb) {
        LocalPrefs::SetInt(bombKey, LocalPrefs::GetInt(bombKey) + 1);
        showBombs();
        punchScale(*boomObject, Vec3(0.4f), 0.5f);
    }
    if (holds == strength) {
        powerCurrent = true;
        Ref<Object> glow = copy(*halo);
        glow->setPosition(Vec2(dayCau->position()));
        destroyAfter(glow, 1);
    }
    playOnce(holds == nothing ? lowValue : highValue);
}

void CatchDollGamePlayScript::earn(int amount) {
    score += amount;
    playOnce(amount > 400 ? highValue : amount > 150 ? normalValue : lowValue);
    Ref<Object> flying = copy(*gain);
    flying->setPosition(Vec2(dayCau->position()) + Vec2(0.9f, 0));
    flying->get<WorldText>()->text = "+" + toText(amount);
    moveTo(*flying, Vec3(pointInWorld(placeOnScreen(scoreText->object())), 0), 0.8f)
        .ease(Ease::InQuad)
        .then(*this, [this] { showMoney(); })
        .thenDestroy();
}

void CatchDollGamePlayScript::showMoney() {
    scoreText->text = toText(score) + "/" + toText(scoreTarget);
    showScore(score);
}

void CatchDollGamePlayScript::showBombs() {
    const int count = LocalPrefs::GetInt(bombKey);
    boomObject->setOn(count > 0);
    boomText->text = toText(count);
}

// Rids the hook of what it carries.
void CatchDollGamePlayScript::Boom() {
    if (!running() || typeAction != TypeAction::KeoCau || !caught || caught->is.kind == Kind::gift) return;
    const int count = LocalPrefs::GetInt(bombKey);
    if (count < 1) return;
    LocalPrefs::SetInt(bombKey, count - 1);
    showBombs();
    playOnce(explosive);
    Ref<Object> foam = copy(*fire);
    foam->setPosition(Vec2(caught->object->position()));
    destroyAfter(foam, 1);
    destroy(caught->object);
    caught.reset();
    hookSpeed = fullSpeed;
}

// ---- The shop

void CatchDollGamePlayScript::Shop() {
    if (kept().levelCurrent >= levelCount) return shell().leave(true);
    kept().levelCurrent++;
    forgetWares();
    int all[] = {bomb, bookStone, clock, clover, diamond, power};
    for (int i = 0; i < 3; i++) {
        std::swap(all[i], all[randomInt(i, 6)]);
        wares[i] = all[i];
        prices[i] = randomInt(priceRanges[wares[i]].first, priceRanges[wares[i]].second);
        CatchDollItem& offer = *offers[size_t(i)];
        offer.picture->picture = warePictures[size_t(wares[i])];
        offer.name->text = wareNames[size_t(wares[i])];
        offer.price->text = toText(prices[i]);
        offer.buy->usable = LocalPrefs::GetInt(dollarKey) >= prices[i];
    }
    shopLevel->text = "关卡 " + toText(kept().levelCurrent - 1);
    shopDollar->text = "分数：" + toText(LocalPrefs::GetInt(dollarKey));
    ShopPanel->setOn(true);
    ignoreSecondTap();
}

void CatchDollGamePlayScript::Buy(int offer) {
    const int money = LocalPrefs::GetInt(dollarKey), price = prices[offer];
    if (price <= 0 || money < price) return playOnce(tooDear);
    LocalPrefs::SetInt(dollarKey, money - price);
    if (wares[offer] == bomb) LocalPrefs::SetInt(bombKey, LocalPrefs::GetInt(bombKey) + 1);
    else kept().has[wares[offer]] = true;
    playOnce(bought);
    prices[offer] = 0;
    offers[size_t(offer)]->price->text = "✓";
    for (int i = 0; i < 3; i++) offers[size_t(i)]->buy->usable = prices[i] > 0 && money - price >= prices[i];
    shopDollar->text = "分数：" + toText(money - price);
}

void CatchDollGamePlayScript::NextGame() {
    LocalPrefs::SetInt(dollarKey, 0);
    ShopPanel->setOn(false);
    goesOn = true;
    shell().leave(false);
}

// What was bought serves the next level alone.
void CatchDollGamePlayScript::leaving(bool) {
    if (!std::exchange(goesOn, false)) forgetWares();
}

// ---- Help

const Thing* CatchDollGamePlayScript::pointedAt() const {
    const Vec2 from = dayCau->position();
    const Lying* nearest = nullptr;
    float least = 100;
    for (const Lying& one : things) {
        const Vec2 way = Vec2(one.object->position()) - from;
        const float along = glm::dot(way, direction()), aside = glm::length(way - direction() * along);
        if (along < 0 || aside > (about(one.is.kind).radius + hookRadius) * 0.8f || along > least) continue;
        least = along;
        nearest = &one;
    }
    return nearest ? &nearest->is : nullptr;
}

// For a new child the hook stops where a cast brings up something good.
bool CatchDollGamePlayScript::waitsForTap(float seconds) {
    const Thing* one = pointedAt();
    if (!one) waited = 0;
    const bool waits =
        catches < lessons && waited < patience && one && (isDoll(one->kind) || one->kind == Kind::button);
    hand->keepTapping(waits ? tapSpot : nullptr);
    if (waits) waited += seconds;
    return waits;
}

}  // namespace action::catch_doll
