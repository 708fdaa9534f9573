#pragma once
#include "engine/draw/camera.h"
#include "engine/media/sound.h"
#include "games/road_runners/road_skater/rules.h"

namespace road_runners::road_skater {

// A town on the way down to the sea. The object's children are the grounds that lie on the left of a section;
// turned round they lie on its right.
class H_S_GroundTemplateConfiguration : public Component {
public:
    H_S_EnvironmentType environmentType = H_S_EnvironmentType::FOREST;
    Background sky;
    Color sun = Color::white, shade = Color::white;  // the light, and where it doesn't fall
    Sound music;

    // Of the run before: home and shop lie in the same town.
    static inline H_S_EnvironmentType EnvironmentType = H_S_EnvironmentType::FOREST;
    void enter(Color evening = Color::clear) const;  // its light, and as much of the evening as is opaque
    FIELDS(environmentType, sky, sun, shade, music)
};
using Town = H_S_GroundTemplateConfiguration;
const Town& townOf(H_S_EnvironmentType type, const std::vector<Ref<Town>>& towns);

// The road at home, which rolls towards the viewer for ever, and in the shop, where it lies still.
class RollingRoad : public Component {
public:
    std::vector<Ref<Town>> towns;
    float speed = 25;  // units a second

    void started() override;
    void frame() override;
    FIELDS(towns, speed)
};

}  // namespace road_runners::road_skater
