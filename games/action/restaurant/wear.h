#pragma once
// A hat, a bow or a scarf, so that each animal is a guest of its own.
#include <vector>

#include "engine/base/json.h"
#include "engine/draw/model.h"
#include "engine/world/content.h"

namespace action::restaurant {

struct Wearable {
    std::string animal;
    Mesh mesh;
    RECORD(animal, mesh)
};

class Wear : public Component {
public:
    Data<std::vector<Wearable>> wardrobe;
    Ref<Model> model;

    void created() override;
    FIELDS(wardrobe, model)
};

}  // namespace action::restaurant
