/*
 * Spawns a flock around a master and steers each bird by its neighbours. Every frame a bird
 * gathers the colliders near it, weighs keeping apart, flying the same way and staying together,
 * turns towards the result and moves ahead. Distances, speeds and searched layers are read from
 * the master.
 */
#include "games/jump/free_flight/flock.h"

#include "engine/base/curves.h"
#include "engine/physics/search3d.h"

namespace jump::free_flight {

namespace {
constexpr float strayTurn = 0.25f;
constexpr float sameTurn = 0.999999f;
constexpr float noiseRows = 10;
}  // namespace

void FK_BoidMaster::started() {
    for (int i = 0; i < spawnCount; i++) Spawn();
}

Ref<Object> FK_BoidMaster::Spawn() { return Spawn(object().position() + randomInBall() * spawnRadius); }

Ref<Object> FK_BoidMaster::Spawn(Vec3 position) {
    Ref<FK_BoidUnit> bird =
        copy(boidTemplate, position, mixRound(object().turn(), randomTurn(), strayTurn), object().parent());
    bird->master = *this;
    return bird->object();
}

Vec3 FK_BoidUnit::GetSeparationVector(const Object& target) const {
    const Vec3 away = object().position() - target.position();
    // Pushes harder the closer the other is: with a neighborDistance of 4, one at 1 unit counts
    // 0.75 and one at 4 nothing.
    return normalized(away) * std::clamp(1 - glm::length(away) / master->neighborDistance, 0.0f, 1.0f);
}

void FK_BoidUnit::frame() {
    if (!master) return;
    const Vec3 place = object().position();
    uint32_t layers = 0;
    for (int layer : master->searchLayer) layers |= 1u << layer;
    const auto near = collidersInSphere(place, master->neighborDistance, {.layers = layers});

    // The master is counted as a neighbour, so a lone bird still follows it.
    Vec3 separation(0), alignment = master->object().forward(), cohesion = master->object().position();
    for (auto& collider : near) {
        const Object& other = collider->object();
        if (&other == &object()) continue;
        separation += GetSeparationVector(other);
        alignment += other.forward();
        cohesion += other.position();
    }
    // If the search finds the bird itself, the master takes its place in the sums and the count is
    // right. At least 1, or an empty search would divide by 0.
    const float count = std::max(1.0f, float(near.size()));
    const Vec3 wanted = normalized(separation + alignment / count + normalized(cohesion / count - place));
    const Quat turn = object().turn(), goal = turnAlong(wanted, {0, 1, 0}, turn);
    // A turn and its negative are the same, hence abs. The blend runs from goal back to turn, so
    // the share left shrinks with time.
    if (std::abs(glm::dot(goal, turn)) < sameTurn)
        object().setTurn(mixRound(goal, turn, std::exp(-master->rotationCoefficient * frameTime())));

    const float gust = noise(float(gameTime()), randomFloat() * noiseRows) * 2 - 1;
    object().move(object().forward() * (master->speed * (1 + gust * master->speedVariation) * frameTime()));
}

}  // namespace jump::free_flight
