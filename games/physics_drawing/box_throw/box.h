#pragma once
// The open box that a ball is to land in.
#include "engine/draw/animator.h"
#include "engine/draw/model.h"
#include "engine/draw/particles.h"
#include "engine/physics/events.h"

namespace physics_drawing::box_throw {

// Ten levels have one colour.
class TBBoxThemeController : public Component {
public:
    static inline Ref<TBBoxThemeController> instance;

    Picture TBlue, TGreen, TPink, TPurple, TYellow, TBlack;                    // its body
    Picture TBlueCap, TGreenCap, TPinkCap, TPurpleCap, TYellowCap, TBlackCap;  // its flaps

    void setboxTheme(int LevelNo, Model& renderer) const;  // from 0
    void setboxCapTheme(int LevelNo, Model& renderer) const;

    void created() override { instance = *this; }
    FIELDS(TBlue, TGreen, TPink, TPurple, TYellow, TBlack, TBlueCap, TGreenCap, TPinkCap, TPurpleCap,
           TYellowCap, TBlackCap)
};

// It has a face and a lamp. Its children 1 to 3 are the body and the two flaps.
class TBBoxScript : public Component {
public:
    static inline bool isBoxCloseReady = false, isBoxOpenReady = false;  // each is asked for once

    Ref<Model> signalLight;
    Ref<Particles> blastPart;
    Ref<Object> smileFace, cryingFace, idleFace;

    void cry();  // for a moment: the ball has missed it

    void started() override;
    void frame() override;
    void overlapEnter(const Overlap& overlap) override;
    FIELDS(signalLight, blastPart, smileFace, cryingFace, idleFace)

private:
    void show(const Ref<Object>& face);
    Timer calm;
};

}  // namespace physics_drawing::box_throw
