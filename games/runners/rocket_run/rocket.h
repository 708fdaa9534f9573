#pragma once
// The wind-up rocket. It flies towards the finger, and in a figure of eight while nobody plays.
#include "engine/draw/particles.h"
#include "engine/draw/sprite.h"
#include "engine/world/world.h"
#include "games/kit/kit_game.h"

namespace runners::rocket_run {

class RR_Player : public Component {
public:
    Ref<KitGame> game;
    float speed = 2, rotationSpeed = 8;  // how much of the way, and of the turn, it makes in a second
    bool tutorial = true;                // flies by itself
    bool flying = false;                 // somebody plays
    Ref<Sprite> spriteRenderer;
    std::vector<Picture> playerSprites;  // one for each rocket of the shop
    Ref<Object> dragIndicator;           // where the finger is
    Ref<Particles> smokeParticles;
    Ref<Object> shieldParticles, powerParticles;  // shown with them
    Ref<Object> explosionSmokeTemplate, explosionRocketTemplate;
    bool shieldActive = false, powerActive = false;
    float farthest = 1000;  // to either side

    Signal<Object&> onTouch;    // while it flies
    Signal<> onSolidCollision;  // with an obstacle that stops things

    // Only now it is steered, and can be hit.
    bool active() const { return flying && game->running(); }

    void ChangeRocket(int id) { spriteRenderer->picture = playerSprites.at(size_t(id)); }
    void ResetPlayer();  // to the middle, and flies by itself
    void takeOff();      // from now on fingers lead it
    void explode();
    void burst();    // the sparks alone
    void flicker();  // hit by a bullet

    void frame() override;
    void overlapEnter(const Overlap& overlap) override;
    void contactEnter(const Contact& contact) override;
    FIELDS(game, speed, rotationSpeed, tutorial, spriteRenderer, playerSprites, dragIndicator, smokeParticles,
           shieldParticles, powerParticles, explosionSmokeTemplate, explosionRocketTemplate)

private:
    void moveTowards(Vec2 destination);
};

// The camera, and the stars that pass more slowly behind.
class RR_CameraFollowTarget : public Component {
public:
    Ref<RR_Player> target;
    float speed = 6, xOffset = 0, yOffset = 0;
    Ref<Object> stars;
    Vec2 starTile{20, 14};  // after which they repeat
    float starPart = 0.3f;  // of the camera's way
    std::vector<Color> skies;
    float skyEvery = 60;  // units up or down, to the next of them

    void ResetCameraPosition();
    Color sky() const;

    void lateFrame() override;
    FIELDS(target, speed, xOffset, yOffset, stars, starTile, starPart, skies, skyEvery)

private:
    void placeAt(Vec2 place);
};

}  // namespace runners::rocket_run
