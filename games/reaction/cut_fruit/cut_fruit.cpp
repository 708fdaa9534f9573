#include "games/reaction/cut_fruit/cut_fruit.h"

#include "engine/physics/body3d.h"
#include "engine/physics/events.h"
#include "engine/physics/physics.h"
#include "games/kit/game_shell.h"

namespace reaction::cut_fruit {

namespace {
constexpr int startScore = 10;
constexpr float courseSeconds = 300;
constexpr float sunRises = 85;  // units, in five minutes
constexpr float widest = 6, signRises = 1.2f, signSeconds = 0.9f;

// Of a throw
constexpr float deepest = 5.1f;  // units behind the crater's middle
const Range strength{1.5f, 1.8f}, lean{0.3f, 0.8f};
constexpr float inwards = 0.05f, spin = 160;  // degrees a second

constexpr float sprayDepth = 4, flatDepth = 8, splashSeconds = 0.5f;
constexpr Parting parting{.speed = 2, .spin = 190, .gravity = 7, .seconds = 1.8f};

// The point of that depth which the player sees at the same place.
Vec3 atDepth(Vec3 place, float z) {
    const Vec3 eye = mainCamera()->object().position();
    return eye + (place - eye) * ((z - eye.z) / (place.z - eye.z));
}
}  // namespace

// ---- Fruit

void CutFruitObjectKill::OnKill(Vec2 along) {
    const Vec3 place = object().position();
    Parting flight = parting;
    flight.drift = flat(get<Body3D>()->velocity) * 0.5f + Vec2(0, 0.5f);
    for (Ref<Half>& half : cutOpen(object(), {.along = along, .inside = inside}, core)) half->fly(flight);
    const int splash = randomInt(0, int(splashes.size()));
    for (auto [source, depth] :
         {std::pair(splashes[size_t(splash)], sprayDepth), {flatSplashes[size_t(splash)], flatDepth}}) {
        Ref<Object> juice = copy(*source);
        juice->setPosition(atDepth(place, depth));
        juice->get<Particles>()->setColor(inside);
        destroyAfter(juice, splashSeconds);
    }
    playOnce(pick(audioClips));
    destroy(object());
}

bool CutFruitMouseControl::plays() const { return CutFruitUIManager::instance->mayCut(); }

void CutFruitMouseControl::meet(Object& thing) {
    Ref<CutFruitObjectKill> fruit = thing.get<CutFruitObjectKill>();
    if (!fruit || fruit->doomed()) return;
    fruit->OnKill(along());
    CutFruitUIManager::instance->fruitCut();
}

// ---- The volcano

void CutFruitDispenser::start(int level) {
    now = levels[size_t(std::clamp(level, 0, int(levels.size()) - 1))];
    withe = mainCamera()->halfSize(mainCamera()->toScreen(Vec3(0)).z).y;
}

void CutFruitDispenser::frame() {
    if (!CutFruitUIManager::instance->running() || (timer -= frameTime()) > 0) return;
    timer = now.interval;
    FireUp(now.fruits);
}

void CutFruitDispenser::FireUp(int num) {
    for (int i = 0; i < num; i++) Spawn();
    smoke->emit(6);
    playOnce(thud);
}

void CutFruitDispenser::Spawn() {
    const float x = randomFloat(-withe, withe);
    Ref<Object> fruit =
        copy(pick(fruits), object().position() + Vec3(x, 0, randomFloat(0, deepest)), randomTurn());
    fruit->setLocalScale(now.scale);
    Body3D& body = *fruit->get<Body3D>();
    const float power = powerScale * strength.pick() * -1.5f * gravity3D().y;
    body.velocity = {-x * inwards * lean.pick() * power, power, 0};
    body.spin = randomDirection() * spin;
}

void CutFruitDispenser::overlapEnter(const Overlap& overlap) {
    if (overlap.other.get<CutFruitObjectKill>())
        CutFruitUIManager::instance->fruitMissed(overlap.other.position());
    destroy(overlap.other);
}

// ---- A game

void CutFruitUIManager::begin(int level) {
    cutFruitDispenser->start(level);
    TimeCountdown = courseSeconds;
    _score = startScore;
    showScore(_score);
    dawn = mainCamera()->background;
    sunAtDawn = sun->localPosition();
}

void CutFruitUIManager::frame() {
    if (!running()) return;
    TimeCountdown -= frameTime();
    showTime(std::max(std::ceil(TimeCountdown), 0.0f));
    showDaytime();
    if (TimeCountdown <= 0) end(_score);
}

void CutFruitUIManager::showDaytime() {
    const Background noon;  // the usual sky
    const float passed = 1 - TimeCountdown / courseSeconds;
    sun->setLocalPosition(sunAtDawn + Vec3(0, sunRises * passed, 0));
    mainCamera()->background =
        Background(mix(dawn.top, noon.top, passed), mix(dawn.bottom, noon.bottom, passed));
}

void CutFruitUIManager::fruitCut() { SetScore(cutFruitDispenser->points()); }

void CutFruitUIManager::fruitMissed(Vec3 place) {
    if (!running()) return;
    playOnce(missedSound);
    const int lost = -cutFruitDispenser->points();
    Ref<WorldText> sign = copy(minus);
    sign->text = toText(lost);
    sign->object().setPosition({std::clamp(place.x, -widest, widest), minus->object().position().y, 0});
    moveBy(sign->object(), {0, signRises, 0}, signSeconds).ease(Ease::OutQuad).thenDestroy();
    SetScore(lost);
}

void CutFruitUIManager::SetScore(int score) {
    _score = std::max(_score + score, 0);
    if (isOver) {  // the score is already told
        shell().score->text = toText(_score);
        return;
    }
    showScore(_score);
    if (_score < 1) end(_score);
}

}  // namespace reaction::cut_fruit
