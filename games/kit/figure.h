#pragma once
// A jointed toy animal, for the player and for crowds. It is 1.6 high without its ears, fits a cell of 1,
// stands on its object's place and looks along +z. Moving it about is the game's job.
//
//     - Player: {use: models/figure, animal: fox, color: FF8A1F, pose: wave}
//
//     figure->setPose(Figure::Pose::run);
//     figure->setAnimal(Figure::animals()[n]);
//
// Things to wear or carry hang below Hips/Head, Hips/ArmL and Hips/ArmR.
#include "engine/base/names.h"
#include "engine/draw/material.h"
#include "engine/world/component.h"

class Figure : public Component {
public:
    // `jump` is how it looks in the air and `fall` lays it on its back: both stay. `cheer` hops on the spot.
    enum class Pose { idle, walk, run, jump, sit, wave, cheer, fall };

    std::string animal = "bear";
    std::optional<Color> color;  // of its fur; none: the animal's own
    bool crowd = false;          // one of dozens: fewer corners, and only its head throws a shadow
    Pose pose = Pose::idle;      // to read

    static std::vector<std::string> animals();
    void setAnimal(std::string name);
    void setColor(Color fur);
    Surface& surface() { return *material; }  // of all its parts and no other figure: outline, glow, shading

    void setPose(Pose wanted);  // flows into it; the same one goes on
    void setPace(float pace);   // at 1 it walks 1.5 units a second and runs 5

    void created() override;
    void enabled() override;
    FIELDS(animal, color, crowd, pose, setAnimal, setPace)

private:
    Material material;
};
