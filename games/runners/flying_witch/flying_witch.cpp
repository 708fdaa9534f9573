#include "games/runners/flying_witch/flying_witch.h"

#include "engine/base/smoothing.h"
#include "engine/physics/events.h"
#include "engine/world/time.h"
#include "engine/world/tween.h"
#include "games/kit/game_shell.h"
#include "games/kit/glasses.h"
#include "games/kit/tapped_game.h"

namespace runners::flying_witch {

namespace {
constexpr float lifted = 7;           // units a second
constexpr float frameSeconds = 0.8f;  // for each of the two pictures in flight
constexpr int wonFrom = 10;           // stars
constexpr int edgesHarmFrom = 5;      // until then it only lies on them
// Gaps are narrowest from so many stars on. Those of the best game give a start.
constexpr float hardestFrom = 120, bestCounts = 0.3f, mostStart = 40;
constexpr float swayTime = 1.4f;  // seconds, up or down
// It looks where it flies. Degrees: for each unit a second, at most, and a second.
constexpr float tiltBySpeed = 3, steepest = 18, tiltSpeed = 160;
constexpr float tumbleTime = 0.7f;
constexpr int puffs = 5, starSparks = 5, crashSparks = 9;
// The hand taps when the figure will soon be so far below the middle of the next gap, and rests until then.
// It brings a child to more than ten stars, so only a better game tells that it isn't needed any more.
constexpr float soon = 0.3f, belowGap = 1.1f, passed = 2.2f, longRest = 100;
constexpr int knowsHow = 16, helpUpTo = 10, remindUpTo = 2;  // stars
constexpr int hourStars = 10;

FlyingWitchGameManager& game() { return *findOne<FlyingWitchGameManager>(); }
}  // namespace

// ---- The game

void FlyingWitchGameManager::begin(int) {
    bestBefore = float(shell().best());
    giveToEye(Player->object(), randomEyeColor());
    Player->rb->type = BodyType::fixed;
    hand->object().setOn(true);
    showScore(0);
    round.add(animate());
}

void FlyingWitchGameManager::frame() {
    if (!flying()) timer = 0;
    if (!running()) return;
    if (tappedGame()) {
        if (!_flying) Player->rb->type = BodyType::dynamic;
        _flying = true;
        Player->lift();
    }
    if (!_flying) return;
    showTap();
    timer += frameTime();
    if (timer < maxTime) return;
    timer = 0;
    makeObstacle();
}

void FlyingWitchGameManager::showTap() {
    if (!hand->object().on() || hand->pressedFor() > 0) return;
    const Body& body = *Player->rb;
    hand->restTime = longRest;
    const float height = body.object().position().y + body.velocity.y * soon;
    if (body.velocity.y < 0 && height < nextGap() - belowGap) hand->tap(*hand->way.at(0));
}

float FlyingWitchGameManager::nextGap() {
    const float x = Player->object().position().x - passed;
    while (!gaps.empty() && (!gaps[0].obstacle || gaps[0].obstacle->position().x < x)) gaps.pop_front();
    return gaps.empty() ? 0 : gaps[0].height;
}

void FlyingWitchGameManager::makeObstacle() {
    Ref<Object> world = Player->object().parent();
    Ref<Object> obstacle = copy(Obstacles.at(randomInt(0, int(Obstacles.size()))), world);
    const float start = std::min(bestBefore * bestCounts, mostStart);
    const float skill = std::min((float(Player->moneyAmout) + start) / hardestFrom, 1.0f);
    for (auto& part : obstacle->getAllBelow<FlyingWitchPart>()) part->stand(skill);
    gaps.push_back({obstacle, obstacle->find("Star")->position().y});
}

void FlyingWitchGameManager::star() {
    const int stars = ++Player->moneyAmout;
    showScore(stars);
    keepBest(sceneKey(shell().bestKey), stars);
    if (stars >= (bestBefore < knowsHow ? helpUpTo : remindUpTo)) hand->hide();
    hours->show(stars / hourStars);
}

void FlyingWitchGameManager::crash(const Object& into) {
    if (Player->moneyAmout < edgesHarmFrom && into.isBelow(*edges)) return;
    playOnce(hit);
    end(Player->moneyAmout, Player->moneyAmout >= wonFrom);
    Player->looks->picture = SpritePlayer3;
    Player->tumble();
}

Routine FlyingWitchGameManager::animate() {
    while (true) {
        Player->looks->picture = SpritePlayer2;
        co_await seconds(frameSeconds);
        Player->looks->picture = SpritePlayer1;
        co_await seconds(frameSeconds);
    }
}

// ---- The figure

void FlyingWitchPlayerControl::lift() {
    rb->velocity = {0, lifted};
    playOnce(Fly);
    breeze->emit(puffs);
}

void FlyingWitchPlayerControl::frame() {
    if (!game().flying()) return;
    const float tilt = std::clamp(rb->velocity.y * tiltBySpeed, -steepest, steepest);
    Object& figure = looks->object();
    figure.setLocalAngles({0, 0, stepTowardsAngle(figure.localAngles().z, tilt, tiltSpeed * frameTime())});
}

void FlyingWitchPlayerControl::tumble() {
    sparks->emit(crashSparks);
    turnBy(looks->object(), {0, 0, -360 - looks->object().localAngles().z}, tumbleTime).ease(Ease::OutQuad);
}

void FlyingWitchPlayerControl::overlapEnter(const Overlap& overlap) {
    if (!game().running()) return;
    if (overlap.other.tag == "Finish") return game().crash(overlap.other);
    if (overlap.other.name != "Star") return;
    destroy(overlap.other);
    playOnce(audioSource);
    sparks->emit(starSparks);
    game().star();
}

// ---- What comes

void FlyingWitchMovement::frame() {
    if (!game().running()) return;
    const Vec3 place = object().localPosition();
    const float x = place.x - speed * frameTime();
    if (x <= end && object().tag == "Finish") return destroy(object());
    object().setLocalPosition(Vec3(x <= end ? x + start - end : x, place.y, 0));
}

void FlyingWitchPart::stand(float skill) {
    const Vec3 place = object().localPosition() + Vec3(0, aside * (1 - skill), 0);
    object().setLocalPosition(place);
    if (sway > 0)
        game().round.add(moveLocalTo(object(), Axis::y, place.y + sway * skill, swayTime)
                             .ease(Ease::InOutSine)
                             .loop(-1, true));
}

}  // namespace runners::flying_witch
