#pragma once
#include "engine/media/sound.h"
#include "engine/physics/body.h"
#include "engine/ui/image.h"
#include "games/kit/drawn_stroke.h"

namespace physics_drawing::fast_lines {

class FastLinesUIEvents;

enum class LineEnableMode { ON_CREATE, ON_RELASE };  // when a track gets solid

class FastLinesLineFactory : public StrokePen {
public:
    Ref<FastLinesUIEvents> game;
    BodyType lineRigidBodyType = BodyType::kinematic;
    LineEnableMode lineEnableMode = LineEnableMode::ON_CREATE;
    float colliderOffset = 0;  // by which a track is thicker than it looks
    float maxPoints = std::numeric_limits<float>::infinity();
    Ref<Image> lineLife;  // the ink that is left
    Ref<SoundSource> audioSource;

    void frame() override;
    FIELDS_OF(StrokePen, game, lineRigidBodyType, lineEnableMode, colliderOffset, maxPoints, lineLife,
              audioSource)

protected:
    bool mayBegin() override;
    void begun() override;
    void grown() override;
    void finished() override;

private:
    void EnableLine();
};

}  // namespace physics_drawing::fast_lines
