/*
 * Runs the knife throwing from stage to stage: SetupGame builds a target, frame turns a tap into a
 * flight, and fly decides at the rim between OnBladetoss and strike. Knives and apples hang on the
 * circle and turn with it, so a hit is judged by adding the circle's angle to theirs and comparing
 * the sum with -90, the bottom. When the last knife sticks, burst scatters everything and
 * NextLevel leads back to SetupGame. A throw may begin only when isOver, isFire, ready and
 * currentKnife all allow it.
 */
#include "games/action/knife_throwing/knife_throwing.h"

#include "core/tools/input_tool.h"
#include "engine/base/heading.h"
#include "engine/base/log.h"
#include "engine/physics/body.h"
#include "games/kit/effect_at.h"
#include "games/kit/game_shell.h"
#include "games/kit/pops.h"

namespace action::knife_throwing {

namespace {
constexpr float knifeReach = 0.62f;  // from the rim to a knife's middle
constexpr float appleReach = 0.28f;
constexpr float knifeApart = 0.36f;  // between two on the rim
constexpr float appleWide = 14;
constexpr float flightTime = 0.3f;  // a second tap comes before the next knife is there
constexpr float readyTime = 0.1f, appearTime = 0.3f;
constexpr float burstTime = 1.5f, bossTime = 2, betweenStages = 0.3f;
constexpr int firstAgain = 11;  // of the targets that come after the last new one

float apart(float a, float b) { return std::abs(angleBetween(a, b)); }
}  // namespace

const CoinShop& knives() {
    static const CoinShop shop{
        Purse("BladetossApple"), "BladetossSelectedKnifeIndex",
        numberedWares("BladetossUnlock", {0, knifePrice, knifePrice, knifePrice, knifePrice, knifePrice,
                                          knifePrice, knifePrice})};
    return shop;
}

int& knifeInHand() {
    // -1 means that no knife was looked at, and makeKnife then takes the one chosen in the shop.
    static int shown = -1;
    return shown;
}

// ---- Stages

void BladetossGamePlayManager::begin(int) {
    // Stages count from 1, and SetupGame reads the template at Stage - 1, so a smaller cLevel is
    // raised.
    Stage = std::max(cLevel, 1);
    SetupGame();
}

void BladetossGamePlayManager::SetupGame() {
    // The old turn has to end first, or its follow-up would call ApplyRotation beside the new one.
    turning.end();
    for (auto* list : {&thrown, &placed, &apples, &icons}) {
        for (auto& one : *list) destroy(one);
        list->clear();
    }
    destroy(currentKnife);

    const int count = int(circleTemplates->size());
    // Every fifth stage draws a boss. Other stages take the template of their own number while
    // there is one, stage 7 the one at index 6; after that they draw from index 11 onwards.
    target = isBossStage()    ? pick(*BossTemplates)
             : Stage <= count ? (*circleTemplates)[size_t(Stage - 1)]
                              : (*circleTemplates)[size_t(randomInt(firstAgain, count - 1))];
    // Stages 6 to 9 of each ten are blue: 7 and 16 are, 12 is not. Stage 5 would count as blue
    // too, but the boss is asked for first.
    wood->picture = isBossStage() ? target.sprite : isBlue() ? blueWoodSprite : woodSprite;
    wood->size = Vec2(target.radius * 2);
    wood->object().setOn(true);
    circle->setLocalAngles(Vec3(0));
    growIn(*circle, 0.2f, appearTime);

    if (const auto& patterns = target.RandomLevels; !patterns.empty()) {
        const LevelVariation& pattern = pick(patterns);
        // One roll decides for all apples of the pattern together.
        if (pattern.applePosibility > randomFloat(0, 1))
            for (float angle : pattern.AppleAngles) apples.push_back(stick(*apple, angle, appleReach, -90));
        for (float angle : pattern.KnifeAngles) {
            placed.push_back(stick(*knife, angle, knifeReach, 90));
            placed.back()->get<Sprite>()->picture = knifePictures.front();
        }
    }
    rotation = 0;
    ApplyRotation();

    for (int i = 0; i < target.totalKnife; i++) {
        icons.push_back(copy(*icon, counter));
        icons.back()->setLocalPosition({0, float(i) * 64, 0});
    }
    totalSpawnKnife = 0;
    UpdateLable();
    makeKnife();
}

// The second of the patterns comes first.
void BladetossGamePlayManager::ApplyRotation() {
    // Without patterns the target stands still, and the remainder below would divide by zero. A
    // single pattern repeats itself, as (0 + 1) % 1 is 0.
    if (target.RandomRotation.empty()) return;
    rotation = (rotation + 1) % int(target.RandomRotation.size());
    const RotationVariation& pattern = target.RandomRotation[size_t(rotation)];
    turning = turnBy(*circle, {0, 0, pattern.z}, pattern.time).ease(pattern.curve).then(*this, [this] {
        ApplyRotation();
    });
}

// The angle runs clockwise while the engine's runs the other way, hence the minus signs. At 90 the
// copy lands straight below the middle, and a knife, with turn 90, is not rotated there.
Ref<Object> BladetossGamePlayManager::stick(Object& what, float angle, float gap, float turn) {
    Ref<Object> made = copy(what, circle);
    const float at = glm::radians(angle);
    made->setLocalPosition(Vec3(std::cos(at), -std::sin(at), 0) * (target.radius + gap));
    made->setLocalAngles({0, 0, turn - angle});
    return made;
}

void BladetossGamePlayManager::UpdateLable() {
    showScore(Score);
    const int last = int(stageIcons.size()) - 1;
    for (int i = 0; i <= last; i++) {
        // Before a boss the remainder tells how many icons are lit: with five icons, stage 7
        // lights two. At a boss only the last icon is shown.
        const bool isActive = isBossStage() ? i == last : i < Stage % int(stageIcons.size());
        stageIcons[size_t(i)]->object().setOn(!isBossStage() || i == last);
        stageIcons[size_t(i)]->color = isActive ? stageIconActiveColor : stageIconNormalColor;
    }
}

// ---- Throwing

void BladetossGamePlayManager::makeKnife() {
    // The last knife has no successor; the stage then waits for it to stick or to strike.
    if (totalSpawnKnife >= target.totalKnife || isOver) return;
    totalSpawnKnife++;
    currentKnife = copy(*knife, KnifeSpawnPoint);
    const int chosen = knifeInHand() < 0 ? knives().chosen() : knifeInHand();
    currentKnife->get<Sprite>()->picture = knifePictures[size_t(chosen) % knifePictures.size()];
    currentKnife->setLocalPosition({0, -2, 0});
    moveLocalTo(*currentKnife, Vec3(0), readyTime);
    // The knife slides up from 2 below for as long as ready runs, and mayThrow refuses a tap until
    // then.
    ready = readyTime;
    isFire = false;
}

bool BladetossGamePlayManager::mayThrow() const {
    return running() && !isOver && currentKnife && !isFire && ready <= 0;
}

void BladetossGamePlayManager::frame() {
    if (!running() || isOver) return;
    ready -= frameTime();
    if (InputTool::TapDown() && mayThrow()) {
        isFire = true;
        playOnce(ThrowKnifeSfx);
        // totalSpawnKnife already counts the knife in hand, so the first throw dims icon 0, the
        // lowest.
        icons[size_t(totalSpawnKnife - 1)]->get<Image>()->color = stageIconNormalColor;
    }
    if (isFire && currentKnife) fly(frameTime());
}

bool BladetossGamePlayManager::isFree(float turnedOn, float spare) const {
    // The gap on the rim becomes an angle: 0.36 / 1.8 is 0.2 radians, about 11.5 degrees on a
    // target of radius 1.8. A negative spare narrows it, so that only a deeper overlap counts as
    // taken.
    const float turn = circle->localAngles().z + turnedOn,
                wide = glm::degrees(knifeApart / target.radius) + spare;
    for (auto* list : {&thrown, &placed})
        for (auto& one : *list) {
            const Vec2 place = one->localPosition();
            if (apart(angleOf(place) + turn, -90) < wide) return false;
        }
    return true;
}

void BladetossGamePlayManager::fly(float seconds) {
    const float rim = circle->position().y - target.radius - knifeReach,
                start = KnifeSpawnPoint->position().y;
    Vec2 place = currentKnife->position();
    // The speed follows from the distance, so the flight takes 0.3 seconds on a target of whatever
    // size. The minimum keeps a long frame from carrying the knife past the rim.
    place.y = std::min(place.y + (rim - start) / flightTime * seconds, rim);
    currentKnife->setPosition(place);
    if (place.y < rim) return;
    // Apples come before the test for room, so a knife that strikes another one still earns what
    // it met.
    takeApples();
    if (isFree(0)) OnBladetoss();
    else strike();
}

void BladetossGamePlayManager::takeApples() {
    const float turn = circle->localAngles().z;
    std::erase_if(apples, [&](const Ref<Object>& one) {
        const Vec2 at = one->localPosition();
        if (apart(angleOf(at) + turn, -90) > appleWide) return false;
        knives().purse.add(1);
        playOnce(appleHitSfx);
        effectAt(juice, one->position());
        destroy(one);
        return true;
    });
}

void BladetossGamePlayManager::OnBladetoss() {
    Ref<Object> one = currentKnife;
    // Letting go of the knife here keeps fly from moving it again; makeKnife puts the next one in
    // its place, and after the last one mayThrow stays false.
    currentKnife = {};
    isFire = false;
    one->setParent(circle);
    // stuck() counts this list, so the knife must be in it before the stage is checked for its
    // end. Those in placed do not count.
    thrown.push_back(one);
    Score++;
    showScore(Score);
    effectAt(chips, Vec2(circle->position()) - Vec2(0, target.radius));
    const float height = circle->localPosition().y;
    moveLocalTo(*circle, Axis::y, height + 0.1f, 0.05f).loop(2, true);
    if (stuck() < target.totalKnife) {
        effectAt(dust, circle->position())->setLocalScale(Vec3(target.radius / 5));
        playOnce(woodHitSfx);
        return makeKnife();
    }
    playOnce(LasthitSfx);
    round.add(burst());
}

// It met another one.
void BladetossGamePlayManager::strike() {
    isOver = true;
    logInfo("Game  Over from Knife");
    playOnce(strikeSfx);
    tossAway(*currentKnife, {randomFloat(-5, 5), -30}, randomFloat(500, 1250));
    end(Score);
}

void BladetossGamePlayManager::tossAway(Object& one, Vec2 velocity, float spin) {
    // Off the circle, the piece falls by its own body and no longer turns with the target.
    one.setParent({});
    Body& body = one.add<Body>();
    body.gravity = 2.5f;
    body.velocity = velocity;
    body.spin = spin;
    Sprite& look = *one.get<Sprite>();
    change(look, look.color, look.color.withAlpha(0), 2).thenDestroy();
}

// ---- From stage to stage

Routine BladetossGamePlayManager::burst() {
    // Otherwise the pattern would go on turning the circle and start its successor during the
    // burst.
    turning.end();
    effectAt(!isBossStage() && isBlue() ? blueSplat : splat, circle->position(), burstTime);
    wood->object().setOn(false);
    moveLocalTo(*beaver, Axis::y, beaver->localPosition().y + 0.6f, 0.2f).ease(Ease::OutQuad).loop(4, true);
    for (auto* list : {&thrown, &placed, &apples}) {
        const float aside = list == &apples ? 6 : 10;
        for (auto& one : *list)
            tossAway(*one, {randomFloat(-aside, aside), randomFloat(3, 10)}, randomFloat(-700, 700));
        // The pieces fade for 2 seconds, but SetupGame may come after 1.5 + 0.3. Emptying the list
        // keeps it from destroying them halfway; they remove themselves.
        list->clear();
    }
    co_await seconds(burstTime);
    round.add(NextLevel());
}

Routine BladetossGamePlayManager::NextLevel() {
    // Read before Stage grows: going from 4 to 5 shows the start sign, from 5 to 6 the end sign.
    const bool wasBoss = isBossStage();
    Stage++;
    Ref<Object> sign = wasBoss ? bossFightEnd : isBossStage() ? bossFightStart : Ref<Object>();
    if (sign) {
        sign->setOn(true);
        playOnce(wasBoss ? bossEndSfx : bossSfx);
    }
    co_await seconds(sign ? bossTime : betweenStages);
    if (sign) sign->setOn(false);
    SetupGame();
}

void BladetossGamePlayManager::ended(bool) { logInfo("游戏结束"); }

}  // namespace action::knife_throwing
