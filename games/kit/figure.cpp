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

Mesh joined(const Mesh& common, const Mesh& own, bool crowd, size_t commonLevel = 1) {
    MeshShape shape = common.shape(), more = own.shape();
    if (crowd) {
        shape.triangles = coarserTriangles(shape, commonLevel);
        more.triangles = coarserTriangles(more, 1);
    }
    shape.add(more, Mat4(1));
    return Mesh(std::move(shape));
}

Anatomy putTogether(bool crowd) {
    Anatomy made = *loadData<Anatomy>("figure/animals.data");
    for (Animal& animal : made.animals) {
        animal.head = joined(made.head, animal.head, crowd, 0);  // its face stays round
        animal.body = joined(made.body, animal.body, crowd);
    }
    made.arm = joined(made.arm, {}, crowd);
    made.leg = joined(made.leg, {}, crowd);
    return made;
}

// Put together once, so that all share their meshes and each figure is six things to draw.
const Anatomy& anatomy(bool crowd = false) {
    static auto& made = *new std::map<bool, Anatomy>;
    if (!made.contains(crowd)) made.emplace(crowd, putTogether(crowd));
    return made.at(crowd);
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
    const Anatomy& all = anatomy(crowd);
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
        if (crowd) model->shadow = mesh == found->head;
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
