#pragma once
#include "games/endless_runners/orbit_flap/orbit_player.h"

namespace endless_runners::orbit_flap {

// Hangs ahead of the player and leaves an apple every few seconds, sometimes more. Where the player walks, it
// lets trees grow.
class OrbitFlapGeneratorManager : public Component {
public:
    std::vector<Ref<Object>> availableFoods, availableCoins, availableTrees;
    Ref<Object> magnetItem, starItem;

    void enabled() override;
    FIELDS(availableFoods, availableCoins, availableTrees, magnetItem, starItem)

private:
    Routine spawn();
    Routine plant();
    Ref<Object> placed(const Ref<Object>& source, Vec2 heights);

    Routine planting;
};

// A crow follows the player or the crow before it. One that catches up with the next rides on it, which
// grows and becomes faster.
class OrbitFlapEnemy : public Component {
public:
    float speed = 1, speedUp = 1.1f;  // towards the player; towards the crow ahead
    float targetScale = 1, timeToReachTarget = 1;
    Ref<Object> look, puff;

    void scatter();  // it is gone, with a puff
    void show(bool shown) { look->setOn(shown); }

    void started() override;
    void frame() override;
    FIELDS(speed, speedUp, targetScale, timeToReachTarget, look, puff)

private:
    int index() const;
    void grow();
    void chase(const Object& target, float speed);
    void merge(OrbitFlapEnemy& ahead);

    float percentScaled = 0, sinceCheck = 0;
};

// An apple. Once it was missed it swells and turns into a crow.
class OrbitFlapFood : public Component {
public:
    Ref<OrbitFlapEnemy> enemyAvailable;
    float targetScale = 1.5f, timeToReachTarget = 1;

    void Translate();
    FIELDS(enemyAvailable, targetScale, timeToReachTarget)

private:
    Routine swell();
    Routine swelling;
};

// Comes to the player; held, it draws apples and coins.
class OrbitFlapMagnet : public Component {
public:
    int speed = 20;
    Ref<Object> look, held;  // before and after
    bool isPlayerEatMagnet = false;

    void pickUp(Object& player);

    void overlapEnter(const Overlap& hit) override;
    void overlapStay(const Overlap& hit) override;
    FIELDS(speed, look, held)
};

// A star. Touched by the player it hunts the leading crow, or waits for one.
class OrbitFlapProtecter : public Component {
public:
    int speed = 6;
    Ref<Object> look;
    Ref<Particles> halo;
    bool canKill = false;

    void ProtecPlayer();

    void started() override;
    void frame() override;
    void overlapEnter(const Overlap& hit) override;
    void overlapStay(const Overlap& hit) override;
    FIELDS(speed, look, halo)

private:
    Vec3 guardPos{0};
};

// Around the player: what it reaches is collected.
class OrbitFlapRangeCollect : public Component {
public:
    void overlapEnter(const Overlap& hit) override;
    FIELDS()
};

class OrbitFlapTree : public Component {
public:
    void created() override;
    FIELDS()
};

// Behind the player: what comes here was missed.
class OrbitFlapBoundLeft : public Component {
public:
    void overlapEnter(const Overlap& hit) override;
    FIELDS()
};

}  // namespace endless_runners::orbit_flap
