#pragma once
// Colour tunnel: a piece of glass flies through a kaleidoscope and looks for its like.
#include "engine/draw/model.h"
#include "engine/draw/particles.h"
#include "engine/media/sound.h"
#include "games/kit/kit_game.h"
#include "games/runners/color_tunnel/flight.h"

namespace runners::color_tunnel {

class ColorTunnelGameManager : public KitGame {
public:
    Material materials;             // of the tunnel
    std::vector<Picture> Textures;  // one of them for each flight
    std::vector<Color> lights;      // which the tunnel takes in turn
    std::vector<Color> playerMaterials;
    std::vector<Ref<Object>> obstMeshes;  // cube, prism and sphere
    Ref<Object> token;
    Ref<Object> rings;                // what flies hangs here
    Ref<Object> beads;                // on the walls, with which they go
    Ref<Object> view;                 // turns with the player, who so stays at its bottom
    Ref<Object> player;               // shows one of its shapes
    std::vector<Ref<Object>> meshes;  // these
    Ref<Particles> BasicParticle, DeathParticle, collisionParticle, tokenParticle;
    Sound tokenSound, scoreSound, deathSound;

    void started() override;
    void begin(int level) override;
    void frame() override;
    FIELDS_OF(KitGame, materials, Textures, lights, playerMaterials, obstMeshes, token, rings, beads, view,
              player, meshes, BasicParticle, DeathParticle, collisionParticle, tokenParticle, tokenSound,
              scoreSound, deathSound)

    Flight flight{0};  // to read

private:
    void steer();
    void rollWalls(float way);
    void showRings();
    Ref<Object> makeRing(const Ring& ring);
    void takeShape();
    void meetLike();
    void catchDiamond();
    void hitOther();
    void follow(float seconds);

    std::deque<Ref<Object>> shown;  // the rings, in their order
    int shownGone = 0;
    Color color;
    float flown = 0;  // units
    float roll = 0, rollSpeed = 0;
    float lowered = 0;  // the view, on the start page
};

}  // namespace runners::color_tunnel
