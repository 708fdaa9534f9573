/*
 * Runs a round of fishing against the clock. begin sets the time and the first fish, and from then
 * on frame moves the swimmers and the line and calls either bite or pullUp, depending on whether
 * something is hooked. A catch moves from the list of free fish to hooked, and a new fish takes
 * its place at once. It ends as a point at the top or as bones when a pike reaches it. Points in
 * turn wake more pikes and change the sky.
 */
#include "games/action/fishing/fishing.h"

#include "core/state/local_prefs.h"
#include "core/tools/input_tool.h"
#include "games/kit/effect_at.h"
#include "games/kit/game_shell.h"
#include "games/kit/played_with.h"
#include "games/kit/pops.h"

namespace action::fishing {

namespace {
constexpr float playTimes[] = {300, 200, 100};
// With these scores the first pike comes at 10 points, the second at 20 and the third at 40.
// Blackfish may therefore hold at most three.
constexpr int huntersFrom[] = {10, 20, 40}, mostPoints = 9999;
// New fish appear beyond the turning point, so they come swimming in from the side.
constexpr float turnsAt = 5, appearsAt = 5.5f, lowest = -5.2f, highest = -0.5f;

constexpr float biteReach = 0.85f, hunterReach = 1.1f;
constexpr float eatingTime = 2, boneTime = 2, boneSinks = 2, boneSpins = 50;
constexpr float bubbleEvery = 5, bubbleTime = 3;
constexpr int newLightAfter = 10;
}  // namespace

void FishingHome::started() { showRole(); }
void FishingHome::showRole() {
    roleShown->picture = RoleRender->picture =
        SpritesRole[size_t(Dropdown_role->chosen) % SpritesRole.size()];
}

void FishingHome::begin(int level) {
    level = std::clamp(level, 0, 2);
    LocalPrefs::SetInt(shell().levelKey, level);
    PlayTime = playTimes[level];
    showRole();
    Rope->InitRopeDiff(level);
    for (int i = 0; i < fishes; i++) addFish(randomFloat(-4, 4), true);
    showScore(0);
}

// ---- What swims

void FishingHome::addFish(float x, bool toTheLeft) {
    Ref<Object> made = copy(*Fish);
    made->setPosition(Vec2(x, randomFloat(lowest, highest)));
    made->get<Sprite>()->picture = pick(Sprites);
    made->get<Sprite>()->color = pick(colors);
    fish.push_back({made, swim});
    fish.back().drift.up = !toTheLeft;
}

void FishingHome::pass(Swimmer& one, float seconds) const {
    // An eating pike stays where it is until its time has run out.
    if ((one.busy -= seconds) > 0) return;
    const float x = one.object->position().x;
    // Here up means to the right. The direction is set rather than flipped, so a fish starting at
    // 5.5 isn't turned back again in every frame beyond 5.
    if (x >= turnsAt) one.drift.up = false;
    if (x <= -turnsAt) one.drift.up = true;
    one.object->get<Sprite>()->flipX = one.drift.up;
    one.object->move({one.drift.pass(seconds), 0, 0});
}

void FishingHome::wakeHunters() {
    // The size is tested first, as it guards both indices.
    while (hunters.size() < Blackfish.size() && Score >= huntersFrom[hunters.size()]) {
        Ref<Object> next = Blackfish[hunters.size()];
        next->setOn(true);
        hunters.push_back({next, hunt});
    }
}

void FishingHome::bubble() {
    bubbleIn = bubbleEvery;
    destroyAfter(copy(*Bubble), bubbleTime);
    playOnce(Globe);
}

// ---- Fishing

// Behind the settings only the clock stops, and behind the end page the line as well.
void FishingHome::frame() {
    // There are no fish before begin, so nothing moves on the start page.
    if (fish.empty()) return;
    const float seconds = frameTime();
    if (running()) {
        time += seconds;
        shell().time->text = toText(std::max(int(std::floor(PlayTime - time)), 0));
        if (time >= PlayTime) return end(Score);
        if (input.pointer.down || (inHeadset() && withPad() && InputTool::TapDown())) BTUFishing();
    }
    if ((bubbleIn -= seconds) <= 0) bubble();
    for (Swimmer& one : fish) pass(one, seconds);
    for (Swimmer& one : hunters) pass(one, seconds);
    Rope->move(seconds);
    // Tested after the swimmers and the line have moved, so both see this frame's places.
    if (hooked) pullUp();
    else bite();
}

bool FishingHome::mayCast() const { return running() && !hooked && !Rope->isCast() && Rope->rests(); }

void FishingHome::BTUFishing() {
    if (!mayCast()) return;
    Rope->cast();
    bites = true;
    playOnce(castSound);
}

void FishingHome::bite() {
    const Vec2 hook = Rope->hook->position();
    const auto isNear = [&](float reach) {
        return [=](const Swimmer& one) { return glm::distance(hook, Vec2(one.object->position())) < reach; };
    };
    // With nothing hooked, a pike drives back a line that is cast. bites stays true, so a fish met
    // on the way up can still be caught.
    if (Rope->isCast() && std::ranges::any_of(hunters, isNear(hunterReach))) {
        playOnce(Eror);
        shake(*Rope->hook, 0.3f, {0.1f, 0, 0});
        return Rope->pullBack();
    }
    const auto first = std::ranges::find_if(fish, isNear(biteReach));
    if (!bites || first == fish.end()) return;
    // The object has to be taken before erase, which invalidates first. Once out of the list, the
    // fish is no longer moved by pass and hangs on the hook.
    hooked = first->object;
    fish.erase(first);
    hooked->get<Sprite>()->flipX = false;
    hooked->setParent(Rope->hook);
    hooked->setLocalPosition({0, -0.45f, 0});
    turnTo(*hooked, Axis::z, -60, 0.25f).from(-120).loop(-1, true);  // its mouth is up, and it wriggles
    bites = false;
    Rope->pullBack();
    playOnce(biteSound);
    const bool fromTheLeft = randomInt(0, 2) == 1;
    addFish(fromTheLeft ? -appearsAt : appearsAt, !fromTheLeft);
}

void FishingHome::pullUp() {
    // Copied first, since the splash and the pikes need the place and the catch is destroyed
    // below. Pikes are tested before the top, so in the same frame the pike wins.
    const Vec2 at = hooked->position();
    for (Swimmer& hunter : hunters)
        if (glm::distance(at, Vec2(hunter.object->position())) < hunterReach) {
            hunter.busy = eatingTime;
            punchScale(*hunter.object, {0.1f, 0.15f, 0}, eatingTime, 6);  // it chews
            return lose();
        }
    if (!Rope->isUp()) return;
    effectAt(splash, at);
    // The exchange empties hooked, so the next frame goes back to bite.
    destroy(std::exchange(hooked, {}));
    Score = std::min(Score + 1, mostPoints);
    showScore(Score);
    punchScale(RoleRender->object(), {0.1f, 0.2f, 0}, 0.5f, 3);
    playOnce(Coin);
    wakeHunters();
    // Whole division: 25 points show light 2.
    sky->show(Score / newLightAfter);
}

void FishingHome::lose() {
    Ref<Object> bones = copy(*Bone);
    bones->setPosition(Vec2(hooked->position()));
    // The bones sink 4 units in 2 seconds while they turn by 100 degrees to either side.
    moveBy(*bones, {0, -boneSinks * boneTime, 0}, boneTime).thenDestroy();
    turnBy(*bones, {0, 0, (randomChance(0.5f) ? boneSpins : -boneSpins) * boneTime}, boneTime);
    destroy(std::exchange(hooked, {}));
    playOnce(Eat);
}

void FishingHome::ended(bool) { Rope->stop(); }

}  // namespace action::fishing
