#include "games/kit/figure.h"

#include "engine/base/random.h"
#include "engine/draw/animator.h"
#include "engine/draw/model.h"

namespace {
constexpr float poseChange = 0.12f;  // seconds

struct Animal {
    std::string name;
    Color color;
    Mesh head, body;
    RECORD(name, color, head, body)
};

struct Anatomy {
    Mesh head, body, arm, leg;    // what all have
    std::vector<Animal> animals;  // and what each has besides
    RECORD(head, body, arm, leg, animals)
};

Mesh joined(const Mesh& common, const Mesh& own) {
    MeshShape shape = common.shape();
    shape.add(own.shape(), Mat4(1));
    return Mesh(std::move(shape));
}

// Put together once, so that a crowd shares its meshes and each figure is six things to draw.
const Anatomy& anatomy() {
    static const Anatomy& whole = *[] {
        auto made = new Anatomy(*loadData<Anatomy>("figure/animals.data"));
        for (Animal& animal : made->animals) {
            animal.head = joined(made->head, animal.head);
            animal.body = joined(made->body, animal.body);
        }
        return made;
    }();
    return whole;
}

std::string clipOf(Figure::Pose pose) {
    return "figure/" + std::string(enumNames<Figure::Pose>[size_t(pose)]);
}
}  // namespace

std::vector<std::string> Figure::animals() {
    std::vector<std::string> names;
    for (const Animal& one : anatomy().animals) names.push_back(one.name);
    return names;
}

void Figure::created() { setAnimal(animal); }

// Each begins somewhere else in its movement, or a crowd would breathe as one.
void Figure::enabled() {
    Ref<ClipPlayer> player = get<ClipPlayer>();
    player->play(clipOf(pose));
    bool stays = pose == Pose::jump || pose == Pose::fall;
    player->setTime(player->length() * (stays ? 1 : randomFloat(0, 1)));
}

void Figure::setAnimal(std::string name) {
    const Anatomy& all = anatomy();
    auto found = std::ranges::find(all.animals, name, &Animal::name);
    if (found == all.animals.end()) return logError("There is no figure of a {}", name);
    animal = std::move(name);
    material->color = color.value_or(found->color);
    std::pair<const char*, const Mesh&> parts[] = {{"Hips", found->body},  {"Hips/Head", found->head},
                                                   {"Hips/ArmL", all.arm}, {"Hips/ArmR", all.arm},
                                                   {"Hips/LegL", all.leg}, {"Hips/LegR", all.leg}};
    for (auto& [path, mesh] : parts) {
        Ref<Model> model = object().find(path)->get<Model>();
        model->mesh = mesh;
        model->material = material;
    }
}

void Figure::setColor(Color fur) {
    color = fur;
    material->color = fur;
}

void Figure::setPose(Pose wanted) {
    if (std::exchange(pose, wanted) != wanted && active())
        get<ClipPlayer>()->fadeTo(clipOf(pose), poseChange);
}

void Figure::setPace(float pace) { get<ClipPlayer>()->speed = pace; }
