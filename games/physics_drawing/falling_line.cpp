#include "games/physics_drawing/falling_line.h"

#include "engine/base/format.h"
#include "engine/media/sound.h"
#include "engine/physics/search.h"
#include "games/kit/in_world.h"

namespace physics_drawing {
namespace {
constexpr float leastMove = 0.05f;      // from the press to the beginning of a line
constexpr float massCenterSteps = 100;  // for each unit of a line
constexpr size_t mostCorners = 300;     // of a solid line
constexpr size_t cornersInPiece = 5;
constexpr const char* lineName = "Drawing";

bool bars(const AnyCollider& collider) {
    return collider.object().name.find(lineName) == std::string::npos && !collider.object().get<SMPTarget>();
}
// Whether something lies there on which no line may begin.
bool barred(Vec2 place) {
    return std::ranges::any_of(collidersAt(place), [](const Ref<Collider>& one) { return bars(*one); });
}

PolygonCollider& oneMoreLike(const PolygonCollider& other) {
    PolygonCollider& made = other.object().add<PolygonCollider>();
    made.friction = other.friction;
    made.bounce = other.bounce;
    made.grip = other.grip;
    return made;
}

// The last point, and those before it that lie farther than that from a straight way.
void addBends(const std::vector<Vec2>& points, size_t first, size_t last, float slack,
              std::vector<Vec2>& bends) {
    const Vec2 from = points[first], way = points[last] - from;
    const float square = std::max(glm::dot(way, way), 1e-6f);
    size_t farthest = first;
    float most = slack;
    for (size_t i = first + 1; i < last; i++) {
        const Vec2 to = points[i] - from;
        const float away = glm::distance(to, way * std::clamp(glm::dot(to, way) / square, 0.0f, 1.0f));
        if (away > most) most = away, farthest = i;
    }
    if (farthest == first) return bends.push_back(points[last]);
    addBends(points, first, farthest, slack, bends);
    addBends(points, farthest, last, slack, bends);
}

// The same line with fewer points.
std::vector<Vec2> withoutNeedless(const std::vector<Vec2>& points) {
    std::vector<Vec2> bends;
    for (float slack = 0.02f; bends.empty() || bends.size() > mostCorners; slack *= 2) {
        bends = {points.front()};
        addBends(points, 0, points.size() - 2, slack, bends);
    }
    bends.push_back(points.back());
    return bends;
}

// The outline of a band, which ends one point before the last.
std::vector<Vec2> bandAround(const std::vector<Vec2>& points, float thickness) {
    std::vector<Vec2> there, back;
    Vec2 aside{0};
    for (size_t i = 0; i + 1 < points.size(); i++) {
        const Vec2 way = points[i] - points[i + 1];
        if (i == 0 || i + 2 < points.size()) aside = normalized(Vec2(-way.y, way.x)) * (thickness / 2);
        there.push_back(points[i] + aside);
        back.push_back(points[i] - aside);
    }
    there.insert(there.end(), back.rbegin(), back.rend());
    return there;
}

// Where the line is long, not where its points are dense. The last piece doesn't count.
Vec2 middleOf(const std::vector<Vec2>& points) {
    Vec2 sum{0};
    float weight = 0;
    for (size_t i = 0; i + 2 < points.size(); i++) {
        const float steps = std::floor(glm::distance(points[i], points[i + 1]) * massCenterSteps) + 1;
        sum += (points[i] + points[i + 1]) / 2.0f * steps;
        weight += steps;
    }
    return sum / weight;
}
}  // namespace

void DrawingManager::physicsStep() { mousePointer->get<TargetJoint>()->target = pointerInWorld(); }

void DrawingManager::frame() {
    const Vec2 place = pointerInWorld();
    const Press now = finger.read();
    if (now.down || !(now.held || now.up)) takeBack();
    if (now.down) press(place);
    if (now.up) release(place);
    else if (now.held) stroke ? extend(place) : begin(place);
    SoundSource& sound = *get<SoundSource>();
    if (bool(stroke) != sound.playing()) stroke ? sound.resume() : sound.pause();
}

void DrawingManager::press(Vec2 finger) {
    touchDownPosition.reset();
    if (barred(finger)) return;
    touchDownPosition = finger;
    mousePointer->setPosition(finger);
}

void DrawingManager::takeBack() {
    if (!stroke) return;
    destroy(stroke->object().parent());
    cloneNumber--;
    stroke = {};
    if (blockLine) blockLine->object().setOn(false);
}

// A finger that came down on a thing draws from where it slides off.
void DrawingManager::begin(Vec2 finger) {
    canDraw = !barred(finger);
    if (!canDraw || (touchDownPosition && glm::distance(*touchDownPosition, finger) <= leastMove)) return;
    mousePointer->setPosition(finger);
    Ref<Object> made = copy(path, Vec3(0));
    made->name = lineName + toText(cloneNumber++);
    stroke = made->getBelow<DrawnStroke>();
    stroke->get<Line>()->width = lineThickness;
    stroke->AddPoint(finger);
}

void DrawingManager::extend(Vec2 finger) {
    const Vec2 last = stroke->points.back(), tip = flat(mousePointer->position());
    if (glm::distance(last, tip) <= stroke->spacing) return;
    const bool free = canPassWhenDraw(last, tip);
    if (blockLine) {
        blockLine->object().setOn(!free);
        blockLine->points = {deep(last), deep(finger)};
    }
    if (free) stroke->AddPoint(tip);
}

bool DrawingManager::canPassWhenDraw(Vec2 from, Vec2 to) const {
    return std::ranges::none_of(castRayAll(from, to - from, glm::distance(from, to)),
                                [](const CastHit& hit) { return bars(*hit.collider); });
}

// A line that is hardly longer than a dot becomes one, and is used up all the same.
void DrawingManager::release(Vec2 finger) {
    if (blockLine) blockLine->object().setOn(false);
    if (!stroke && canDraw) return makeAPoint(finger);
    if (stroke) {
        stroke->points.push_back(flat(mousePointer->position()));
        if (stroke->points.size() > 2) {
            makeLinePhysics();
        } else {
            cloneNumber--;
            makeAPoint(stroke->points.back());
            destroy(stroke->object().parent());
        }
        stroke = {};
    }
    object().setOn(false);
    onDrawn();
}

void DrawingManager::makeLinePhysics() {
    const std::vector<Vec2>& points = stroke->points;
    Object& line = *stroke->object().parent();
    // In pieces: a scribble that crosses itself everywhere would take for ever to be cut up as a whole.
    const std::vector<Vec2> bends = withoutNeedless(points);
    Ref<PolygonCollider> piece = line.get<PolygonCollider>();
    for (size_t from = 0; from + 2 < bends.size(); from += cornersInPiece) {
        if (from > 0) piece = oneMoreLike(*piece);
        const size_t to = std::min(from + cornersInPiece + 2, bends.size());
        piece->points = bandAround({bends.begin() + long(from), bends.begin() + long(to)}, lineThickness);
        piece->setOn(true);
    }
    Body& body = *line.get<Body>();
    body.mass = (body.mass + float(points.size()) - 1) * lineMass;
    body.center = middleOf(points);
    body.setOn(true);
}

void DrawingManager::makeAPoint(Vec2 place) {
    Body& dot = *copy(pointTemplate, deep(place))->get<Body>();
    dot.weigh();
    dot.mass *= dotMass;
}

}  // namespace physics_drawing
