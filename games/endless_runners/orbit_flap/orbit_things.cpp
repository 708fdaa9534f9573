#include "games/endless_runners/orbit_flap/orbit_things.h"

#include "engine/base/heading.h"
#include "engine/base/random.h"
#include "engine/draw/model.h"
#include "engine/physics/collider.h"
#include "engine/physics/events.h"
#include "games/endless_runners/orbit_flap/orbit_flap.h"
#include "games/kit/interval.h"
#include "games/kit/name_has.h"
#include "games/kit/pops.h"

namespace endless_runners::orbit_flap {

namespace {
constexpr float spawnTime = 3;
constexpr Vec2 appleHeights{-5, 0}, itemHeights{-7, 1};  // seen from above the generator
constexpr float lean = -40;                              // so that they stand upright on their spot
constexpr float appearTime = 0.4f;

constexpr float treeAfter = 0.2f, treeEvery = 0.8f;

constexpr float mergeCheck = 0.1f, mergeWithin = 0.8f;
constexpr float mergedScale = 1.2f, mergedSpeed = 1.05f;
constexpr float followerFaster = 1.0005f;  // each frame, 60 a second
constexpr float puffTime = 0.5f;

constexpr float magnetStep = 1, magnetNear = 1;  // units
constexpr float guardPull = 0.1f;                // part of the way, a second
constexpr float sideways = 30;                   // degrees, towards what it looks at
constexpr int haloRate = 100;
constexpr float goneAfter = 3;  // behind the player

OrbitFlapGameManager& game() { return *OrbitFlapGameManager::Instance; }
OrbitFlapSoundManager& sounds() { return *OrbitFlapSoundManager::Instance; }
Ref<Object> orbit() { return game().targetCameraController->object(); }

// In the frame, so that it comes along with the player. Answers the way that was left.
Vec2 approach(Object& thing, const Object& goal, float step) {
    if (thing.parent() != orbit()) thing.setParent(orbit());
    const Vec3 place = thing.localPosition(), to = orbit()->toLocal(goal.position());
    thing.setLocalPosition(stepTowards(place, to, step));
    return flat(to - place);
}
}  // namespace

// ---- What appears

void OrbitFlapGeneratorManager::enabled() {
    auto walk = [this] {
        if (active() && !planting.running()) planting = plant();
    };
    OrbitFlapPlayerController::PlayerWalking.add(*this, walk);
    walk();
    spawn();
}

Routine OrbitFlapGeneratorManager::spawn() {
    for (;;) {
        co_await seconds(spawnTime);
        if (game().playerController->isDead) continue;
        game().foods.push_back(placed(pick(availableFoods), appleHeights));
        if (randomFloat() < game().magnetFrequency) game().items.push_back(placed(magnetItem, itemHeights));
        if (randomFloat() < game().starFrequency) game().items.push_back(placed(starItem, itemHeights));
        if (randomFloat() < game().coinFrequency) placed(pick(availableCoins), itemHeights);
    }
}

Ref<Object> OrbitFlapGeneratorManager::placed(const Ref<Object>& source, Vec2 heights) {
    Vec3 place = object().localPosition();
    place.y = randomFloat(heights.x, heights.y);
    Ref<Object> made =
        copy(source, object().parent()->toWorld(place), object().turn() * turnAbout({0, 0, 1}, lean));
    growIn(*made, 0, appearTime);
    return made;
}

Routine OrbitFlapGeneratorManager::plant() {
    co_await seconds(treeAfter);
    while (game().isPlayerWalking) {
        game().trees.push_back(copy(pick(availableTrees)));
        co_await seconds(treeEvery);
    }
}

void OrbitFlapTree::created() {
    const Object& player = game().playerController->object();
    const Vec3 camera = mainCamera()->object().position();
    object().setPosition(normalized(Vec3(camera.x, camera.y, 0)) *
                         game().targetCameraController->target->radius);
    object().setTurn(player.turn());
    growIn(object(), 0, appearTime);
}

// ---- What was missed

void OrbitFlapBoundLeft::overlapEnter(const Overlap& hit) {
    Object& thing = hit.other;
    if (!game().playing()) return;
    if (Ref<OrbitFlapFood> apple = thing.get<OrbitFlapFood>()) return apple->Translate();
    Ref<OrbitFlapProtecter> star = thing.get<OrbitFlapProtecter>();
    Ref<OrbitFlapMagnet> magnet = thing.get<OrbitFlapMagnet>();
    if ((star && star->canKill) || (magnet && magnet->isPlayerEatMagnet)) return;
    if (star || magnet || thing.get<OrbitFlapTree>() || nameHas(thing, "Coin"))
        destroyAfter(thing, goneAfter);
}

void OrbitFlapFood::Translate() {
    if (!swelling.running()) swelling = swell();
}

Routine OrbitFlapFood::swell() {
    const float startScale = object().localScale().x;
    Ref<Model> model = object().getBelow<Model>();
    const Color ripe = model->material->color;
    for (float percentScaled = 0; percentScaled < 1;) {
        co_await frameEnd();
        percentScaled += frameTime() / timeToReachTarget;
        object().setLocalScale(mix(startScale, targetScale, percentScaled));
        model->own().color = mix(ripe, Color::hex(0x3B4168), percentScaled);
    }
    Ref<OrbitFlapEnemy> crow = copy(enemyAvailable, object().position(), orbit()->turn());
    game().enemys.push_back(crow);
    sounds().PlaySound(sounds().caw);
    destroy(object());
}

// ---- Crows

void OrbitFlapEnemy::started() {
    if (int number = index(); number > 0) speedUp *= 1 + float(number) / 20;
}

int OrbitFlapEnemy::index() const {
    const auto& all = game().enemys;
    const auto found = std::ranges::find(all, this, [](const auto& crow) { return crow.get(); });
    return found == all.end() ? -1 : int(found - all.begin());
}

void OrbitFlapEnemy::frame() {
    const int number = index();
    if (number < 0 || !game().playing()) return;
    grow();
    if (number == 0) return chase(game().playerController->object(), speed);
    OrbitFlapEnemy& ahead = *game().enemys[number - 1];
    chase(ahead.object(), speedUp);
    speedUp *= std::pow(followerFaster, frameTime() * 60);
    if (intervalOver(sinceCheck, mergeCheck)) merge(ahead);
}

void OrbitFlapEnemy::chase(const Object& target, float speed) {
    const Vec2 way = approach(object(), target, speed * frameTime());
    if (!same(way, Vec2(0))) object().setLocalAngles({0, 0, angleOf(way)});
}

void OrbitFlapEnemy::grow() {
    const float scale = object().localScale().x;
    if (scale >= targetScale) {
        percentScaled = 0;
        return;
    }
    percentScaled += frameTime() / timeToReachTarget;
    object().setLocalScale(mix(scale, targetScale, percentScaled));
}

void OrbitFlapEnemy::merge(OrbitFlapEnemy& ahead) {
    if (distance(object().position(), ahead.object().position()) >= mergeWithin) return;
    ahead.targetScale = targetScale * mergedScale;
    ahead.speed = speed * mergedSpeed;
    object().setPosition(ahead.object().position());
    show(false);
}

void OrbitFlapEnemy::scatter() {
    std::erase(game().enemys, Ref<OrbitFlapEnemy>(*this));
    get<Collider>()->setOn(false);
    show(false);
    puff->setOn(true);
    destroyAfter(object(), puffTime);
}

// ---- What helps

void OrbitFlapMagnet::pickUp(Object& player) {
    object().setParent(player);
    isPlayerEatMagnet = true;
    look->setOn(false);
    held->setOn(true);
}

void OrbitFlapMagnet::overlapEnter(const Overlap& hit) {
    if (Ref<OrbitFlapProtecter> star = hit.other.get<OrbitFlapProtecter>()) star->ProtecPlayer();
}

void OrbitFlapMagnet::overlapStay(const Overlap& hit) {
    Object& thing = hit.other;
    if (!game().playing()) return;
    const Vec3 place = object().position(), other = thing.position();
    if (isPlayerEatMagnet) {
        if ((nameHas(thing, "Apple") || nameHas(thing, "Coin")) && distance(place, other) > magnetNear)
            thing.setPosition(stepTowards(other, place, float(speed) * stepTime()));
    } else if (thing.tag == "Player") {
        object().setPosition(stepTowards(place, other, magnetStep));
    }
}

void OrbitFlapProtecter::started() { guardPos.x = randomFloat(-9, -6); }

void OrbitFlapProtecter::ProtecPlayer() {
    if (canKill || !game().playing()) return;
    canKill = true;
    sounds().PlaySound(sounds().collectItem);
    halo->rate = haloRate;
    object().setParent(orbit());
    object().setLocalAngles(Vec3(0));
}

void OrbitFlapProtecter::frame() {
    const Vec3 player = game().playerController->object().localPosition(), place = object().localPosition();
    guardPos.y = player.y;
    if (!canKill || !game().playing()) return;
    Vec2 way = flat(player - place);
    if (game().enemys.empty()) object().setLocalPosition(mix(place, guardPos, frameTime() * guardPull));
    else way = approach(object(), game().enemys.front()->object(), float(speed) * frameTime());
    look->setLocalAngles({0, way.x < 0 ? sideways : -sideways, 0});
}

void OrbitFlapProtecter::overlapEnter(const Overlap& hit) {
    if (nameHas(hit.other, "PlayerRange")) ProtecPlayer();
    overlapStay(hit);
}

// It may have reached a crow before that one led.
void OrbitFlapProtecter::overlapStay(const Overlap& hit) {
    const auto& crows = game().enemys;
    if (!canKill || doomed() || crows.empty() || &hit.other != &crows.front()->object()) return;
    game().enemys.front()->scatter();
    if (!game().enemys.empty()) game().enemys.front()->show(true);
    sounds().PlaySound(sounds().explosion);
    destroy(object());
}

void OrbitFlapRangeCollect::overlapEnter(const Overlap& hit) {
    const bool apple = nameHas(hit.other, "Apple");
    if (!game().playing() || (!apple && !nameHas(hit.other, "Coin"))) return;
    if (apple) game().AddScore();
    else game().AddCoins(1);
    sounds().PlaySound(sounds().coin);
    game().celebrate(hit.other.position());
    destroy(hit.other);
}

}  // namespace endless_runners::orbit_flap
