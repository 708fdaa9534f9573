#include "games/runners/ball_rescue/layer.h"

#include "engine/base/random.h"
#include "engine/draw/model.h"
#include "engine/physics/collider3d.h"
#include "games/kit/pops.h"

namespace runners::ball_rescue {

namespace {
constexpr float partAngle = 30;
constexpr size_t longestPart = 3;
constexpr float inner = 0.72f, outer = 1.8f, height = 0.17f, gap = 0.7f;  // of a ring; the gap in degrees
constexpr Vec3 placeOfThings{0, 0.09f, BallRescuePlatformObj::ballPlace};
constexpr float perfectReach = 0.2f;
constexpr float growTime = 0.5f;
constexpr float turnPull = 15;        // a second
constexpr float besideBall = 22;      // where a wall turns back
constexpr float pieceTime = 2;        // until it is out of sight
constexpr Vec3 pieceWay{0, 0.7f, 1};  // as it sees it

std::vector<Vec2> outlineOf(size_t parts) {
    std::vector<Vec2> points;
    const float half = float(parts) * partAngle / 2 - gap;
    const int steps = int(parts) * 5;
    const auto add = [&](float radius, float angle) {
        points.push_back(Vec2(std::sin(radians(angle)), std::cos(radians(angle))) * radius);
    };
    for (int i = 0; i <= steps; i++) add(outer, mix(-half, half, float(i) / float(steps)));
    for (int i = steps; i >= 0; i--) add(inner, mix(-half, half, float(i) / float(steps)));
    return points;
}

MeshShape flatShape(size_t parts, float thick, float middle, float round) {
    MeshShape lying;
    Mat4 place = glm::mat4_cast(turnFromAngles({90, 0, 0}));
    place[3] = Vec4(0, middle, 0, 1);
    lying.add(outlineShape(outlineOf(parts), thick, round), place);
    return lying;
}

// So many twelfths of a ring, around +z. All layers share them.
const Mesh& ringPart(size_t parts, bool isGlass) {
    static auto& made = *new std::map<std::pair<size_t, bool>, Mesh>;
    Mesh& mesh = made[{parts, isGlass}];
    if (!mesh)
        mesh = Mesh(isGlass ? flatShape(parts, height * 0.6f, height * 0.2f, 0.04f)
                            : flatShape(parts, height, 0, 0.05f));
    return mesh;
}
const Mesh& ringCollider(size_t parts) {
    static auto& made = *new std::map<size_t, Mesh>;
    Mesh& mesh = made[parts];
    if (!mesh) mesh = Mesh(flatShape(parts, height, 0, 0));
    return mesh;
}
}  // namespace

// ---- The ring

void BallRescuePlatformObj::created() {
    const size_t count = blocks.size();
    size_t first = 0;  // a part that begins behind one of the other kind
    while (first + 1 < count && blocks[first] == blocks[(first + count - 1) % count]) first++;
    for (size_t from = 0, length = 1; from < count; from += length, length = 1) {
        const char kind = blocks[(first + from) % count];
        while (from + length < count && blocks[(first + from + length) % count] == kind) length++;
        addArc(first + from, length, kind != 'o');
    }
    for (float angle : glassAt) pians.push_back(put(pian, angle));
    SetPian(false);
    if (!SpawnPoints.empty())
        std::ranges::rotate(SpawnPoints, SpawnPoints.begin() + randomInt(0, int(SpawnPoints.size())));
}

void BallRescuePlatformObj::addArc(size_t from, size_t length, bool isGlass) {
    const auto angle = [&](float part) { return wrapped((float(from) + part) * partAngle, 360); };
    if (isGlass) glassAt.push_back(angle(float(length - 1) / 2));
    for (size_t i = 0; i < length && !isGlass; i++) {
        SpawnPoints.push_back(angle(float(i)));
        if (i > 0) m_WallPoint.push_back(angle(float(i) - 0.5f));
    }
    for (size_t done = 0, parts; done < length; done += parts) {
        parts = std::min(length - done, longestPart);
        Ref<Object> piece = copy(isGlass ? glass : ice, Ref<Object>(object()));
        piece->setLocalAngles({0, angle(float(done) + float(parts - 1) / 2), 0});
        piece->get<Model>()->mesh = ringPart(parts, isGlass);
        piece->get<MeshCollider3D>()->mesh = ringCollider(parts);
        (isGlass ? TouMingHuan : Yuanhuans).push_back(piece);
    }
}

void BallRescuePlatformObj::paint(const Material& newIce) {
    for (const auto& piece : Yuanhuans) piece->get<Model>()->material = newIce;
}

Ref<Object> BallRescuePlatformObj::put(const Ref<Object>& thing, float angle) {
    Ref<Object> made = copy(thing, Ref<Object>(object()));
    made->setLocalAngles({0, angle, 0});
    made->setLocalPosition(made->localTurn() * placeOfThings);
    return made;
}

float BallRescuePlatformObj::fromBall(float angle) const {
    return angleBetween(ballAngle, object().angles().y + angle);
}

bool BallRescuePlatformObj::isPerfect(Vec3 hit) const {
    return !turned && std::ranges::any_of(pians, [&](const Ref<Object>& one) {
        return glm::distance(one->position(), hit) < perfectReach;
    });
}

void BallRescuePlatformObj::SetPian(bool shown) {
    if (turned) return;
    for (const auto& one : pians) one->setOn(shown && !locked);
}

// ---- What stands on it

LayerPlaces BallRescuePlatformObj::places() const {
    LayerPlaces places;
    for (float angle : SpawnPoints) places.points.push_back(fromBall(angle));
    for (float angle : m_WallPoint) places.walls.push_back(fromBall(angle));
    if (canLock()) places.lock = fromBall(glassAt.front());
    return places;
}

void BallRescuePlatformObj::Spawn(const BallRescueSpawnLevel& spawner, const LayerThings& things) {
    if (turned || isReward) return;
    const LayerFilling filling = spawner.Spwan(places());
    const auto around = [&](const Ref<Object>& thing) {
        placed.push_back(copy(thing, Ref<Object>(object())));
        placed.back()->setAngles({0, float(randomInt(-60, 60)), 0});
    };
    for (int point : filling.spikes) {
        const Ref<Object> spike = put(things.ZhangAiWu, SpawnPoints[size_t(point)]);
        const Ref<Collider3D> sting = spike->get<Collider3D>();
        sting->setOn(false);  // until it is grown: the tower may still be turning
        scaleTo(*spike, 1, growTime).from(Vec3(1, 0.05f, 1)).ease(Ease::OutBack).then(*this, [sting] {
            sting->setOn(true);
        });
        placed.push_back(spike);
    }
    if (filling.wall) placed.push_back(put(things.Wall, m_WallPoint[size_t(*filling.wall)]));
    if (filling.rotatingSpikes) around(things.RotateZhangAi);
    if (filling.rotatingWall) around(things.RotateWall);
    for (int point : filling.coins) put(things.CoinObj, SpawnPoints[size_t(point)]);
    if (!filling.button) return;
    setLocked(true);
    placed.push_back(put(things.LockedObj, glassAt.front()));
    put(things.AnNui, SpawnPoints[size_t(*filling.button)])->getBelow<BallRescueAnNuiObj>()->Init([this] {
        OnAnNuiCol();
    });
}

void BallRescuePlatformObj::setLocked(bool newLocked) {
    locked = newLocked;
    for (const auto& piece : TouMingHuan) piece->get<Model>()->material = locked ? frosted : clear;
    SetPian(!locked);
}

void BallRescuePlatformObj::OnAnNuiCol() {
    for (const auto& thing : placed) destroy(thing);
    placed.clear();
    if (locked) setLocked(false);
}

void BallRescuePlatformObj::Turn(Object& newParent) {
    SetPian(false);
    turned = true;
    object().setParent(Ref<Object>(newParent));
    OnAnNuiCol();
}

void BallRescuePlatformObj::frame() {
    if (turned)
        object().setTurn(mix(object().turn(), turnFromAngles({0, ballAngle, 0}), turnPull * frameTime()));
}

void BallRescuePlatformObj::Clear() {
    for (const auto& piece : Yuanhuans) {
        piece->get<MeshCollider3D>()->setOn(false);
        piece->setParent({});
        piece->add<BallRescuePlatformMove>();
        destroyAfter(piece, pieceTime);
    }
    destroy(Ref<Object>(object()));
}

// ---- Parts

void BallRescueAnNuiObj::OnCollision() {
    if (!handler) return;
    playOnce(click);
    scaleTo(object(), Vec3(1, 0.3f, 1), 0.1f);
    std::exchange(handler, nullptr)();
}

void BallRescuePlatformMove::frame() {
    const Vec3 way = Z_timer > 0 ? object().turn() * pieceWay : Vec3(0, -1, 0);
    object().move(way * zSpeed * frameTime());
    Z_timer -= frameTime();
    zSpeed += 2 * frameTime();
}

void BallRescueRotateObj::started() {
    if (randomInt(0, 2) == 0) speed = -speed;
}

void BallRescueRotateObj::physicsStep() {
    object().rotate({0, speed * stepTime(), 0});
    const float fromBall = angleBetween(BallRescuePlatformObj::ballAngle, object().angles().y);
    if (turnsBack && std::abs(fromBall) < besideBall)
        speed = fromBall > 0 ? std::abs(speed) : -std::abs(speed);
}

}  // namespace runners::ball_rescue
