#include "games/jump/borderline/thread.h"

#include "engine/physics/collider.h"
#include "engine/physics/events.h"
#include "games/jump/borderline/borderline.h"
#include "games/kit/way.h"

namespace jump::borderline {

namespace {
constexpr int tries = 400, triesEachCurve = 100;
constexpr int beadStart = 5;  // point of the thread
constexpr int sightTries = 40;
constexpr float sightRadius = 1.2f, farthestSight = 7;
constexpr float besideThread = sightRadius + aside + 0.4f;
constexpr float besideBead = aside - 0.04f;
constexpr float tilt = 25;  // degrees

bool isFar(const std::vector<Vec2>& from, Vec2 place, float distance) {
    return std::ranges::none_of(from, [&](Vec2 one) { return glm::distance(one, place) < distance; });
}

// The buttons on a template, as they lie when it is sewn on.
void addButtons(const Object& source, const Sewn& thing, std::vector<Button>& buttons) {
    for (auto& touch : source.getAllBelow<CircleCollider>(true)) {
        if (touch->object().tag != "Respawn") continue;
        const Vec2 place = flat(source.toLocal(touch->object().position()));
        buttons.push_back({thing.place + turned(place, thing.turn), touch->radius});
    }
}
}  // namespace

void Borderline_LineManager::GenCustomPath(Borderline_GameManager& game, Vec2 from, float lastAngle,
                                           const Ref<Borderline_LineManager>& before) {
    draw(game, from, lastAngle, before.get());
    lineRenderer->points.clear();
    for (Vec2 point : stretch.points) lineRenderer->points.push_back(deep(point));
    for (const Sewn& thing : stretch.things) {
        Ref<Object> sewn = game.GetObjectForType(thing.what);
        sewn->setParent(object());
        sewn->setPosition(thing.place);
        sewn->setAngles({0, 0, thing.turn});
        if (thing.what.starts_with("b_JIangli")) layStars(sewn->child(thing.second), thing);
        else
            for (auto& button : sewn->getAllBelow<Sprite>()) {
                button->picture = pick(game.buttonLooks);
                button->object().setTurn(Quat(1, 0, 0, 0));  // its face stays upright
            }
    }

    std::vector<Vec2> thread = stretch.points;
    if (before) thread.insert(thread.end(), before->stretch.points.begin(), before->stretch.points.end());
    // In a narrow bend the bead would catch a star by itself.
    for (auto& star : findAllTagged("Finish"))
        if (!isFar(thread, flat(star->position()), besideBead)) star->setOn(false);
    laySights(game, thread, before ? before->sights : std::vector<Vec2>());
}

void Borderline_LineManager::draw(Borderline_GameManager& game, Vec2 from, float lastAngle,
                                  const Borderline_LineManager* before) {
    std::vector<Vec2> curve;
    for (int i = 0; i < tries; i++) {
        if (i % triesEachCurve == 0) curve = MakeSmoothCurve(drawnWalk(from, lastAngle), Smoothness);
        stretch = decorated(curve);
        buttons.clear();
        for (const Sewn& thing : stretch.things) addButtons(*game.templateOf(thing.what), thing, buttons);
        if (isFair(before)) return;
    }
    stretch = {.points = curve};
    buttons.clear();
}

bool Borderline_LineManager::isFair(const Borderline_LineManager* before) const {
    if (!before) return passable({stretch.points.begin() + beadStart, stretch.points.end()}, buttons, true);
    // The bead is still in the middle of the stretch before, whose end may run beside this one.
    const std::vector<Vec2>& earlier = before->stretch.points;
    std::vector<Vec2> way(earlier.begin() + int(earlier.size() / 2), earlier.end());
    way.insert(way.end(), stretch.points.begin() + 1, stretch.points.end());  // the first is the last before
    std::vector<Button> all = before->buttons;
    all.insert(all.end(), buttons.begin(), buttons.end());
    return passable(way, all);
}

// The row of stars bends with the thread and ends where the stretch does.
void Borderline_LineManager::layStars(Object& layout, const Sewn& thing) {
    layout.setOn(true);
    std::vector<Vec2> ahead{thing.place};
    ahead.insert(ahead.end(), stretch.points.begin() + thing.point, stretch.points.end());
    const float end = lengthOf(ahead);
    for (auto& star : layout.children()) {
        const Vec2 rest = flat(star->localPosition()), place = pointAlong(ahead, rest.x);
        const Vec2 along = normalized(pointAlong(ahead, rest.x + 0.1f) - place);
        star->setOn(rest.x < end);
        star->setPosition(place + Vec2(-along.y, along.x) * rest.y);
        star->setAngles(Vec3(0));
    }
}

// Patches and a tailor's things lie about, out of the way.
void Borderline_LineManager::laySights(Borderline_GameManager& game, const std::vector<Vec2>& thread,
                                       const std::vector<Vec2>& others) {
    const float highest = stretch.points.back().y - besideThread;  // above it the next stretch may run
    sights.clear();
    int shown = randomInt(0, int(game.sightLooks.size()));
    for (int i = 0; i < sightTries; i++) {
        const float away = randomFloat(besideThread, farthestSight);
        const Vec2 place = pick(stretch.points) + turned({away, 0}, randomFloat(0, 360));
        if (place.y > highest || !isFar(thread, place, besideThread) ||
            !isFar(others, place, 2 * sightRadius) || !isFar(sights, place, 2 * sightRadius))
            continue;
        sights.push_back(place);
        Ref<Object> sight = game.GetObjectForType("Sight");
        sight->setParent(object());
        sight->setPosition(place);
        sight->setAngles({0, 0, randomFloat(-tilt, tilt)});
        sight->get<Sprite>()->picture = game.sightLooks[size_t(shown++) % game.sightLooks.size()];
    }
}

void Borderline_LineManager::giveBack() {
    for (auto& thing : object().children()) Pool::giveBackToItsPool(thing);
    Pool::giveBackToItsPool(object());
}

void Borderline_GarbageCollector::overlapExit(const Overlap& overlap) {
    if (overlap.other.tag != "Respawn") return;
    Ref<Object> parent = overlap.other.parent();
    Pool::giveBackToItsPool(parent && parent->tag == "Respawn" ? parent : Ref<Object>(overlap.other));
}

}  // namespace jump::borderline
