/*
 * Runs a hook game level by level. Each frame moves the mice, swings the hook or lets it travel,
 * hangs the catch on it and checks the clock. A cast ends when meet finds something or leaves the
 * field; on return deliver turns the catch into money or a gift, and judge compares the score with
 * the target once time is up. Winnings pass through a stored purse to the shop, while the level
 * and the wares bought live in a static record that outlasts the game object.
 */
#include "games/action/catch_doll/catch_doll.h"

#include "core/state/local_prefs.h"
#include "core/tools/input_tool.h"
#include "engine/draw/particles.h"
#include "engine/draw/world_text.h"
#include "games/kit/effect_at.h"
#include "games/kit/game_shell.h"
#include "games/kit/in_world.h"
#include "games/kit/interval.h"
#include "games/kit/levels_in_order.h"
#include "games/kit/on_screen.h"
#include "games/kit/pops.h"
#include "games/kit/purse.h"

namespace action::catch_doll {

namespace {
constexpr const char *maxLevelKey = "CatchDollMaxLevel", *dollarKey = "CatchDollMaxDollar";

constexpr float restLength = 0.95f, hookRadius = 0.4f;
constexpr float levelTime = 61, moreTime = 15, introTime = 2.5f;  // seconds
// The first two multiply the speed of the way back; fullSpeed is itself a value for hookSpeed.
constexpr float emptyFaster = 3, burstFaster = 2, fullSpeed = 4;
constexpr float turnStep = 0.02f, mostTurned = 40;  // seconds, degrees: of what hangs on the hook
constexpr float burstRadius = 1.7f;
constexpr float mouseSpeed = 2;
constexpr float pullEvery = 0.45f;
constexpr int levelsInSofa = 5;
constexpr Color smoke = Color::hex(0xFFF4D8), goldDust = Color::hex(0xFFD23E), crumbs = Color::hex(0xA08C78);

// Lowest and highest price by Ware, so the order must follow that enum: a bomb costs from 400, a
// bookStone from 200.
constexpr std::pair<int, int> priceRanges[] = {{400, 1200}, {200, 400}, {400, 800},
                                               {500, 1200}, {500, 900}, {500, 1200}};

// While the app runs. Whoever leaves the game in the shop, or in a level begun again, comes back to it.
struct Kept {
    // 0 means that no level has been chosen yet; created then takes the highest one reached.
    int levelCurrent = 0;
    bool isGame = false, isShop = false;
    bool has[6] = {};  // bought for the next level
};
Kept& kept() {
    static Kept all;
    return all;
}
// Angle 0 points straight down and positive angles to the right: 70 degrees gives about (0.94,
// -0.34).
Vec2 directionAt(float angle) { return {std::sin(glm::radians(angle)), -std::cos(glm::radians(angle))}; }
bool has(CatchDollGamePlayScript::Ware ware) { return kept().has[ware]; }
void forgetWares() { std::ranges::fill(kept().has, false); }

Purse savings() { return Purse(dollarKey); }
Purse bombs() { return Purse("CatchDollBomb"); }
// The clamp keeps a stored number outside the range from choosing a level that does not exist.
int maxLevel() { return std::clamp(LocalPrefs::GetInt(maxLevelKey, 1), 1, levelCount); }
}  // namespace

// ---- From level to level

void CatchDollGamePlayScript::created() {
    forgetWares();
    if (!LocalPrefs::HasKey(maxLevelKey)) LocalPrefs::SetInt(maxLevelKey, 1);
    if (kept().levelCurrent == 0) kept().levelCurrent = maxLevel();
    if (kept().isGame && !kept().isShop) shell().startsAtOnce = GameShell::Start::always;
}

void CatchDollGamePlayScript::started() {
    if (kept().isShop) openShop();
}

void CatchDollGamePlayScript::playOn() { LevelLoadTemplate(maxLevel()); }

void CatchDollGamePlayScript::LevelLoad() {
    LevelPanel->show(levelCount, levelsInOrder(maxLevel() - 1));
    LevelPanel->get<Page>()->open();
}

void CatchDollGamePlayScript::LevelLoadTemplate(int level) {
    // begin takes its starting score from this purse, so a level chosen here starts from nothing.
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

// Clears the former things and the catch on the hook first, so it can be called again in the
// middle of a level.
void CatchDollGamePlayScript::lay(const Layout& layout) {
    for (Lying& one : things) destroy(one.object);
    things.clear();
    if (caught) destroy(caught->object);
    caught.reset();
    for (const Thing& one : layout.things()) {
        Ref<Object> made = copy(*thing);
        made->setPosition(one.place);
        // The pictures are indexed by kind, so their order must match that enum.
        made->get<Sprite>()->picture = looks[size_t(one.kind)];
        made->get<Sprite>()->size = Vec2(about(one.kind).radius * 2.5f);
        things.push_back({one, made});
    }
}

// The argument is ignored; the level comes from the kept record, which the shop and the level page
// set.
void CatchDollGamePlayScript::begin(int) {
    const int level = kept().levelCurrent;
    // Levels 1 to 5 show the first sofa and 6 to 10 the second; after the last sofa it starts
    // over.
    sofa->picture = sofas[size_t((level - 1) / levelsInSofa) % sofas.size()];
    lay((*levels)[size_t(std::clamp(level, 1, int(levels->size())) - 1)]);
    score = savings().amount();
    scoreTarget = GetScoreTarget(level);
    // Time is up as soon as the whole seconds read 0, that is below 1, so 61 gives 60 seconds of
    // play, and 75 with the clock.
    countDown = levelTime + (has(clock) ? moreTime : 0);
    powerCurrent = false;
    typeAction = TypeAction::Nghi;
    length = restLength;
    isLaidOut = true;
    victory.reset();
    levelText->text = "关卡 " + toText(level);
    showMoney();
    showBombs();
}

// Decides by the score and not by the argument. It may run twice for a level, when a late catch
// turns a loss into a win.
void CatchDollGamePlayScript::ended(bool) {
    const bool won = score >= scoreTarget;
    if (won) kept().isGame = false;  // or the next course would begin with what is won already
    againButton->setOn(!won);
    nextButton->setOn(won);
    onceMoreButton->setOn(won);
}

// ---- The hook

Vec2 CatchDollGamePlayScript::direction() const { return directionAt(angle); }

// Behind the settings only the clock stops, and behind the end page nothing does.
void CatchDollGamePlayScript::frame() {
    if (!isLaidOut) return;
    const float seconds = frameTime();
    // Mice move before the hook, so meet compares it with where they are now.
    run(seconds);
    // A new cast undoes what the last one left behind: the weight taken off the speed, the empty
    // return and the haste after a burst.
    if (running() && typeAction == TypeAction::Nghi && InputTool::TapDown()) {
        typeAction = TypeAction::ThaCau;
        hookSpeed = speedBegin;
        cameraOut = false;
        velocity = 1;
    }
    // The angle changes only while the hook swings. During a cast it stands still, so the hook
    // comes back along the line on which it went out.
    if (typeAction == TypeAction::Nghi) angle = angleMax * std::sin(float(sceneTime()) * speed);
    else travel(seconds);
    const Vec2 from = dayCau->position(), to = from + direction() * length;
    luoiCau->setPosition(to);
    luoiCau->setLocalAngles({0, 0, angle});
    // travel may just have taken or delivered a catch, so the picture and the hanging are settled
    // after it.
    luoiCau->get<Sprite>()->picture = caught ? halfHook : hook;
    line->points = {Vec3(from, 0), Vec3(to, 0)};
    if (caught) hang(seconds);

    if (running()) countDown -= seconds;
    timeText->text = toText(std::max(int(countDown), 0));
    // Asked in each frame once time is up, even when the game no longer runs; that is how a late
    // catch gets counted.
    if (int(countDown) <= 0) judge();
}

// What hangs on the hook when time is up still counts, and may win a level that was lost.
void CatchDollGamePlayScript::judge() {
    const bool won = score >= scoreTarget;
    // The first verdict passes. After it, a win is final, and a loss is looked at again only when
    // the score has reached the target.
    if (victory && (*victory || !won)) return;
    // The level had already ended as lost, so it is resumed before it ends a second time as won.
    if (victory) shell().resume();
    victory = won;
    playOnce(won ? win : lose);
    if (won) {
        // Winning an old level does not lower the highest one: level 3 with 8 reached leaves 8.
        // The last level is the upper limit.
        LocalPrefs::SetInt(maxLevelKey, std::clamp(kept().levelCurrent + 1, maxLevel(), levelCount));
        LocalPrefs::SetInt(dollarKey, score);
    }
    end(score, won);
}

void CatchDollGamePlayScript::travel(float seconds) {
    // Set anew in each frame, so with power the weight that meet takes off the speed has no
    // lasting effect.
    if (has(power) || powerCurrent) hookSpeed = fullSpeed;
    // At the starting speed this is 4 × 1.4 = 5.6 units a second.
    const float way = hookSpeed * unit * seconds;
    if (typeAction == TypeAction::ThaCau) {
        length += way;
        return meet();
    }
    // An empty hook returns at three times its speed, and after a burst at six, since both factors
    // apply.
    length -= way * velocity * (cameraOut ? emptyFaster : 1);
    if (caught && !victory && intervalOver(sincePull, pullEvery)) playOnce(pull);
    if (length > restLength) return;
    length = restLength;
    typeAction = TypeAction::Nghi;
    if (caught) deliver();
}

void CatchDollGamePlayScript::meet() {
    const Vec2 at = Vec2(dayCau->position()) + direction() * length;
    for (size_t i = 0; i < things.size(); i++) {
        // A copy, because the entry is erased below while its object and kind are still needed.
        const Lying one = things[i];
        // Two circles touch when their centres are no farther apart than both radii together. If
        // several things are in reach, the first in the list is taken.
        if (glm::distance(at, Vec2(one.object->position())) > about(one.is.kind).radius + hookRadius)
            continue;
        things.erase(things.begin() + std::ptrdiff_t(i));
        typeAction = TypeAction::KeoCau;
        if (one.is.kind == Kind::cracker) {
            cameraOut = true;
            velocity = burstFaster;
            burst(one.object->position());
            destroy(one.object);
            return;
        }
        caught = one;
        // What is heavy comes up slowly: a weight of 3 leaves 1 of the starting 4. Without power,
        // a weight must stay below speedBegin, or the hook would not come back.
        hookSpeed -= about(one.is.kind).weight;
        sincePull = pullEvery;
        return;
    }
    // The hook may go 0.8 beyond the sides and 0.3 below the bottom before it turns back empty.
    if (std::abs(at.x) < fieldHalf.x + 0.8f && at.y > -fieldHalf.y - 0.3f) return;
    typeAction = TypeAction::KeoCau;
    cameraOut = true;
}

void CatchDollGamePlayScript::hang(float seconds) {
    Object& one = *caught->object;
    const Kind kind = caught->is.kind;
    one.setPosition(Vec2(luoiCau->position()) + direction() * about(kind).radius * 0.7f);
    if (kind == Kind::mouse || kind == Kind::gift) return;
    // The tilt follows half the angle of the line: at 70 degrees the goal is 40 × sin 35°, about
    // 23 degrees.
    const float goal = mostTurned * std::sin(glm::radians(angle / 2));  // halfway there in each step
    // The share depends on the frame's length, so the motion looks alike at any frame rate: half
    // the way in 0.02 seconds, three quarters in 0.04.
    one.setLocalAngles({0, 0, mixAngle(one.localAngles().z, goal, 1 - std::pow(0.5f, seconds / turnStep))});
}

void CatchDollGamePlayScript::puff(Vec2 place, Color color) {
    effectAt(fire, place)->get<Particles>()->color = color;
}

// A cracker takes along what lies around it.
void CatchDollGamePlayScript::burst(Vec2 place) {
    playOnce(explosive);
    puff(place, smoke);
    // What is blown away earns nothing. Kinds outside this condition stay, however near they lie.
    std::erase_if(things, [&](const Lying& one) {
        const bool isHit = (isDoll(one.is.kind) || isCrumb(one.is.kind) || one.is.kind == Kind::button) &&
                           glm::distance(Vec2(one.object->position()), place) < burstRadius;
        if (isHit) puff(one.object->position(), isCrumb(one.is.kind) ? crumbs : goldDust);
        if (isHit) destroy(one.object);
        return isHit;
    });
}

void CatchDollGamePlayScript::run(float seconds) {
    for (Lying& one : things) {
        if (one.is.kind != Kind::mouse) continue;
        const Vec2 at = one.object->position();
        // Turns only a mouse that is still heading outwards. Without the second test, one just
        // past the edge would turn again in the next frame and could get stuck there.
        if (std::abs(at.x) > fieldHalf.x && at.x * one.way > 0) one.way = -one.way;
        one.object->setPosition(at + Vec2(one.way * mouseSpeed * seconds, 0));
        one.object->get<Sprite>()->flipX = one.way > 0;
    }
}

// ---- What it brings

void CatchDollGamePlayScript::deliver() {
    // Read before the reset, which takes the catch away.
    const Kind kind = caught->is.kind;
    destroy(caught->object);
    caught.reset();
    if (kind == Kind::gift) return openGift();
    int value = about(kind).value;
    if (isCrumb(kind) && has(bookStone)) value *= 3;
    if (kind == Kind::button && has(diamond)) value += 100;
    earn(value);
}

// The upper bound of randomInt is exclusive, as the draw among six wares in openShop needs. With
// the clover, the draws 1 to 4 give strength twice, money once and a bomb once, and the money is
// 300 or more. Without it, 1 to 7 give money three times, a bomb twice, and strength or nothing
// once each.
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
    if (holds == aBomb) giveBomb();
    if (holds == strength) {
        // Lasts until begin clears it, so for the rest of the level.
        powerCurrent = true;
        Happy();
    }
    playOnce(holds == nothing ? lowValue : highValue);
}

void CatchDollGamePlayScript::Happy() { effectAt(halo, dayCau->position()); }

// It is stored at once, and seen to fly to its button.
void CatchDollGamePlayScript::giveBomb() {
    bombs().add(1);
    showBombs();
    Ref<Object> flying = copy(*boomFly);
    flying->setPosition(Vec2(dayCau->position()));
    moveTo(*flying, Vec3(pointInWorld(placeOnScreen(*boomObject)), 0), 0.8f)
        .ease(Ease::InQuad)
        .then(*this, [this] { punchScale(*boomObject, Vec3(0.4f), 0.5f); })
        .thenDestroy();
}

void CatchDollGamePlayScript::earn(int amount) {
    score += amount;
    playOnce(amount > 400 ? highValue : amount > 150 ? normalValue : lowValue);
    // Sounds just for the gain that crosses the target: with a target of 650, going from 600 to
    // 700 plays it, and the next gain does not.
    if (score >= scoreTarget && score - amount < scoreTarget) playOnce(enough);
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
    boomObject->setOn(bombs().covers(1));
    boomText->text = bombs().text();
}

// Rids the hook of what it carries.
void CatchDollGamePlayScript::Boom() {
    // Everything is checked before a bomb is spent, so a tap at the wrong moment costs nothing. A
    // gift cannot be blown off.
    if (!running() || typeAction != TypeAction::KeoCau || !caught || caught->is.kind == Kind::gift) return;
    if (!bombs().spend(1)) return;
    showBombs();
    playOnce(explosive);
    const Kind kind = caught->is.kind;
    puff(caught->object->position(), isDoll(kind) ? goldDust : isCrumb(kind) ? crumbs : smoke);
    destroy(caught->object);
    caught.reset();
    // The weight is gone with the catch, so the hook gets its full speed back.
    hookSpeed = fullSpeed;
}

// ---- The shop

void CatchDollGamePlayScript::Shop() {
    if (kept().levelCurrent >= levelCount - 1) return shell().leave(true);
    // Stops frame, so that neither hook nor clock goes on behind the shop.
    isLaidOut = false;
    // Raised before the shop opens, which is why openShop shows one less as the level just won.
    kept().levelCurrent++;
    kept().isShop = true;
    openShop();
}

void CatchDollGamePlayScript::openShop() {
    forgetWares();
    int all[] = {bomb, bookStone, clock, clover, diamond, power};
    for (int i = 0; i < 3; i++) {
        // The first three steps of a shuffle: each swaps in one of the wares not yet drawn, so the
        // three offers differ.
        std::swap(all[i], all[randomInt(i, 6)]);
        wares[i] = all[i];
        prices[i] = randomInt(priceRanges[wares[i]].first, priceRanges[wares[i]].second);
        CatchDollItem& offer = *offers[size_t(i)];
        offer.picture->picture = warePictures[size_t(wares[i])];
        offer.name->text = wareNames[size_t(wares[i])];
        offer.price->text = toText(prices[i]);
        offer.buy->usable = savings().covers(prices[i]);
    }
    shopLevel->text = "关卡 " + toText(kept().levelCurrent - 1);
    shopDollar->text = "分数：" + savings().text();
    ShopPanel->setOn(true);
}

void CatchDollGamePlayScript::Buy(int offer) {
    // A price of 0 marks an offer as sold. It is tested first, so a second tap takes no money.
    if (prices[offer] <= 0 || !savings().spend(prices[offer])) return playOnce(tooDear);
    // Bombs go into a stored purse and last until used; the other wares are flags for one level.
    if (wares[offer] == bomb) bombs().add(1);
    else kept().has[wares[offer]] = true;
    playOnce(bought);
    prices[offer] = 0;
    offers[size_t(offer)]->price->text = "✓";
    // Each purchase leaves less money, so all three buttons are looked at again.
    for (int i = 0; i < 3; i++) offers[size_t(i)]->buy->usable = prices[i] > 0 && savings().covers(prices[i]);
    shopDollar->text = "分数：" + savings().text();
}

void CatchDollGamePlayScript::NextGame() {
    // Money left over is not carried on, since begin would count it towards the next target.
    LocalPrefs::SetInt(dollarKey, 0);
    ShopPanel->setOn(false);
    kept().isShop = false;
    // Must be set before leaving the shell, because leaving reads it to keep the wares just
    // bought.
    goesOn = true;
    shell().leave(false);
}

// What was bought serves the next level alone.
void CatchDollGamePlayScript::leaving(bool toStartPage) {
    isLaidOut = false;
    // Reading the flag also clears it, so it spares the wares once; the next departure forgets
    // them.
    if (std::exchange(goesOn, false)) return;
    kept().isGame = !toStartPage;
    forgetWares();
}

}  // namespace action::catch_doll
