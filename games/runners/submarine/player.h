#pragma once
// The submarine: it rises while the tap is held and sinks when it is let go. A hit without protection sends
// it to the sea floor.
#include "engine/draw/particles.h"
#include "engine/draw/sprite.h"
#include "engine/media/sound.h"
#include "engine/physics/collider.h"
#include "engine/world/round.h"

namespace runners::submarine {

enum class IRT_PlayerStatus { Idle, MovinUp, MovingDown, Sinking, Crashed };
enum class IRT_PlayerVulnerability { Enabled, Disabled, Shielded };  // Disabled: hits do nothing

class IRT_PlayerManager : public Component {
public:
    std::vector<Picture> subTextures;  // of each look the damaged one, then the whole one
    Ref<Sprite> subRenderer;
    Ref<Object> extraSpeedFront, extraSpeedTail;
    Ref<Object> shield;                    // between sizes 0 and 1; its collider takes over from the hull's
    float minDepth = 3.3f, maxDepth = -3;  // highest and lowest y
    float maxVerticalSpeed = 8;            // also what it gains in each second
    float maxRotation = 24;                // degrees, at that speed
    float depthEdge = 1.3f;                // it slows down so near to its bounds
    Ref<Particles> smoke, bubbles, reviveParticle;
    Ref<Collider> normalCollider, shieldCollider;
    Sound coinCollectedClip, explosionClip, powerupCollectedClip;
    Ref<SoundSource> effectPlayer;  // one effect cuts off the other

    IRT_PlayerStatus playerStatus = IRT_PlayerStatus::Idle;
    IRT_PlayerVulnerability playerVulnerability = IRT_PlayerVulnerability::Disabled;
    bool powerupUsage = false;  // whether one may be used now
    float speed = 0;            // up

    // What happens to it.
    Signal<Object&> onCoin, onObstacle, onPowerup;
    Signal<> onShieldLost, onCrash;

    void EnableSubmarine();
    void Reset();
    void ChangeSkin(int id);
    void rise();
    void flip();  // the other way, as each release does
    void RaiseShield();
    void CollapseShield();
    void ActivateExtraSpeed();
    void DisableExtraSpeed();
    void Revive();
    void rest() { inRun = false; }  // the run is over: it touches nothing any more

    void started() override;
    void advance();  // each frame of a run
    void overlapEnter(const Overlap& overlap) override;
    FIELDS(subTextures, subRenderer, extraSpeedFront, extraSpeedTail, shield, minDepth, maxDepth,
           maxVerticalSpeed, maxRotation, depthEdge, smoke, bubbles, reviveParticle, normalCollider,
           shieldCollider, coinCollectedClip, explosionClip, powerupCollectedClip, effectPlayer)

private:
    Routine ReviveProcess();
    void sink();
    void move();
    void limitUp();
    void limitDown();
    void hit(Object& obstacle);
    void protect(IRT_PlayerVulnerability kind, bool shielded);
    void showSkin(bool whole);
    float height() const { return object().localPosition().y; }

    Round round;
    Timer grace;  // after a shield is gone
    Vec3 startingPos{0};
    int currentSkinID = 0;
    bool inRun = false;
};

// Out of sight, and out of the submarine's way, until its group is used again.
inline void takeAway(Object& thing) { thing.setOn(false); }

}  // namespace runners::submarine
