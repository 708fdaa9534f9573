#pragma once
// Charge jump: a felt doll hops from drum to drum. The longer the child presses, the farther it leaps.
#include "engine/draw/particles.h"
#include "engine/media/sound.h"
#include "engine/physics/body3d.h"
#include "engine/ui/text.h"
#include "games/jump/charge_jump/route.h"
#include "games/jump/charge_jump/steppe.h"
#include "games/kit/kit_game.h"

namespace jump::charge_jump {

// On the doll. Its foot is a small ball, which touches a drum at one point.
class ChargeJumpPlayer : public KitGame {
public:
    float Factor = 4, MaxDistance = 2;
    std::vector<Picture> TemplateText;  // for drumheads and what the doll wears
    std::vector<Sound> SoundClips;      // the start, five for the end, the others for landings
    std::vector<Ref<Object>> BoxTemplates;
    Ref<Object> Stage;  // the first drum
    Ref<Object> Head, Body;
    Ref<Particles> Particle;  // while it is pressed
    Ref<Text> TextGameTanLi;

    Ref<Object> roll;   // turns head over heels
    Ref<Object> looks;  // shows the child its face
    Ref<Steppe> steppe;
    Ref<Particles> puff, sparks;
    Ref<SoundSource> stretching;
    Sound leap;

    void started() override;
    void begin(int level) override;
    void frame() override;
    void contactEnter(const Contact& contact) override;
    FIELDS_OF(KitGame, Factor, MaxDistance, TemplateText, SoundClips, BoxTemplates, Stage, Head, Body,
              Particle, TextGameTanLi, roll, looks, steppe, puff, sparks, stretching, leap)

    // To read.
    bool ready() const { return mode == Mode::stands; }
    float neededCharge() const;  // to the middle of the next drum

private:
    enum class Mode { waits, stands, flies };
    Routine start();
    void SpawnStage();
    void turnTowardsNext();
    void stand();
    void charge();
    void letGo(bool leaps);
    void OnJump(float seconds);
    void land(Object& on, Vec3 point);
    void AddScore(float offCentre);
    void MoveCamera();
    void fall();
    Vec3 way() const;

    Route route;
    int number = 0;  // of the drum that it stands on
    Ref<Object> current, next;
    std::vector<Ref<Object>> left;  // behind
    Ref<Body3D> weight;
    Vec3 spot{0};  // where it stands, or steps to
    Vec3 cameraAway{0};
    Mode mode = Mode::waits;
    float timer = 0;  // of the press
    int points = 0, lastReward = 1;
};

}  // namespace jump::charge_jump
