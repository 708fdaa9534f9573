#pragma once
#include "engine/world/signal.h"
#include "games/runners/ground_pack/ground.h"
#include "games/runners/ground_pack/parts.h"

namespace runners::ground_pack {

class ER_GameManager;
class ER_UIManager;

// Goes from tile to tile without a rest, along z or along x. A tap switches between the two for the next
// move.
class ER_PlayerController : public Component {
public:
    static inline Ref<ER_PlayerController> Instance;
    static inline Signal<> PlayerStarted, PlayerDied;

    Ref<ER_GameManager> gameManager;
    Ref<ER_UIManager> uIManager;
    Ref<Object> theChild;    // tips over, or turns where it goes
    Ref<Object> playerMesh;  // carries the looks of the chosen character
    Ref<Object> aura;        // while it is invincible
    std::string jump, die;   // clips; the first one sets the pace of those who hop
    float movingTime = 0.25f, decreaseMovingTimeValue = 0.01f, limitedMovingTime = 0.15f;  // seconds a tile
    float fallingSpeed = 10;
    float invincibleTime = 5;
    Ref<Object> freezeCube, fireParticle, splash, hitReplaceItemParticle, hitInvisibleItemParticle;
    Color burnColor;

    bool startRun = false;
    bool isInInvincibleMode = false;

    void RefreshCharacter();
    void Die() { PlayerDied(); }
    Vec3 heading() const { return movingDirection; }  // of the next move

    void created() override;
    void started() override { RefreshCharacter(); }
    void frame() override;
    void overlapEnter(const Overlap& hit) override;
    FIELDS(gameManager, uIManager, theChild, playerMesh, aura, jump, die, movingTime, decreaseMovingTimeValue,
           limitedMovingTime, fallingSpeed, invincibleTime, freezeCube, fireParticle, splash,
           hitReplaceItemParticle, hitInvisibleItemParticle, burnColor)

private:
    void setOff();
    void switchHeading() { movingDirection = sideways(); }
    Vec3 sideways() const { return Vec3(1, 0, 1) - movingDirection; }

    void move();
    Routine roll(Vec3 heading);
    Routine hop(Vec3 heading);
    void land();
    std::optional<CastHit3D> groundBelow(float length) const;
    std::optional<CastHit3D> obstacleAhead(float length) const;

    void fall();
    Routine sink();
    void sufferTrap(const Object& trap);
    void steerBeside(const Object& tile);
    Routine beInvincible(float usualTime);
    bool safeBeside(const Object& tile) const;

    bool isRollAnimationType = true;
    bool touchDisable = false;
    bool endMovingAndRoll = false;  // it has arrived
    Vec3 movingDirection{0, 0, 1};
};

}  // namespace runners::ground_pack
