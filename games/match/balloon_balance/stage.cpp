#include "games/match/balloon_balance/stage.h"

#include "engine/draw/particles.h"
#include "engine/draw/sprite.h"
#include "games/match/balloon_balance/pieces.h"

namespace match::balloon_balance {
namespace {
constexpr float barThickness = 0.4f;
constexpr float postInset = 0.2f;
constexpr float chockHeight = 0.14f;
constexpr float gustsInSquare = 0.25f;  // each second
}  // namespace

void Stage::lay(const Level& level) {
    for (Ref<Object>& child : object().children()) destroyNow(child);
    balloons.clear();

    finishLine->setPosition(Vec2(0, level.finish));
    layBar(level);
    for (const Load& load : level.loads) layLoad(load);
    for (const Wind& zone : level.winds) layWind(zone);
    for (Vec2 place : level.blades) put(blade, place);
    for (Vec2 place : level.balloons) {
        Ref<Object> one = put(balloon, place);
        one->getBelow<Sprite>()->color = balloonColors[balloons.size() % balloonColors.size()];
        balloons.push_back(one->get<BalanceMasterBalloon>());
    }
    spareBalloons = int(level.balloons.size() - level.solution.size());
}

Ref<Object> Stage::put(const Ref<Object>& source, Vec2 place) {
    return copy(source, deep(place), Quat(1, 0, 0, 0), Ref<Object>(object()));
}

// With the posts at its very ends, too few balloons cannot tip it while the child fetches the next one.
void Stage::layBar(const Level& level) {
    bar = put(barTemplate, {0, barTop - barThickness / 2});
    bar->get<BoxCollider>()->size = bar->get<Sprite>()->size = {level.bar, barThickness};
    for (float side : {-1, 1}) put(post, {side * (level.bar / 2 - postInset), barTop - barThickness});
}

void Stage::layLoad(const Load& load) {
    const float half = load.size() / 2;
    Ref<Object> one = put(loadTemplates[size_t(load.kind)], {load.x, barTop + load.above + half});
    one->setLocalScale(load.size());
    one->get<Body>()->mass = load.mass;
    if (load.kind != LoadKind::sphere) return;

    // A ball lies between two chocks, and rolls over them when the bar leans too far.
    const float aside = 2 * std::sqrt(half * chockHeight) + 0.02f;
    for (float side : {-1, 1}) copy(chock, Vec3(load.x + side * aside, barTop, 0), Quat(1, 0, 0, 0), bar);
}

void Stage::layWind(const Wind& zone) {
    Ref<Object> one = put(wind, zone.at);
    one->get<BalanceMasterWindZone>()->windForce = {zone.force, 0};
    one->get<BoxCollider>()->size = one->get<Sprite>()->size = zone.size;

    // Its looks are made for wind from the left.
    Object& looks = *one->find("Looks");
    looks.setLocalScale({zone.force < 0 ? -1 : 1, 1, 1});
    looks.find("Cloud")->setLocalPosition({-zone.size.x / 2, 0, 0});
    Particles& gusts = *looks.getBelow<Particles>();
    gusts.object().setLocalPosition({-gusts.speed.max * gusts.life.max / 2, 0, 0});
    gusts.box = {zone.size.y - 0.4f, zone.size.x - gusts.speed.max * gusts.life.max, 0};
    gusts.rate = gustsInSquare * zone.size.x * zone.size.y;
}

}  // namespace match::balloon_balance
