/*
 * Dresses one jointed object as a chosen animal and plays its poses. setAnimal() looks the name up
 * in the data, has partsOf() join the common shapes with the animal's own, and gives the meshes to
 * six models that share one material. Joined meshes are kept for the next figure until the scene
 * is left. enabled() and setPose() choose the clip by the name of the pose.
 */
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

// For a crowd the animal's own shape is taken one level coarser, the common one by commonLevel.
// own may be empty, as for arms and legs.
Mesh joined(const Mesh& common, const Mesh& own, bool crowd, size_t commonLevel = 1) {
    MeshShape shape = common.shape(), more = own.shape();
    if (crowd) {
        shape.triangles = coarserTriangles(shape, commonLevel);
        more.triangles = coarserTriangles(more, 1);
    }
    shape.add(more, Mat4(1));
    return Mesh(MeshShape(shape));  // a copy lacks the spare room that adding leaves
}

// Put together when the scene's first such figure needs it. All share it, so that each is six things to draw.
struct Parts {
    struct Trunk {
        Mesh head, body;
    };
    Mesh arm, leg;
    std::map<std::string, Trunk> trunks;  // of the animals
};
// Not destroyed at exit, so it outlives other static objects. References into it hold until the
// scene is left.
std::map<bool, Parts>& knownParts() {  // those of a crowd are coarser
    static auto& all = *new std::map<bool, Parts>;
    return all;
}
PhaseHook leaving(Phase::sceneLeft, 0, [] { knownParts().clear(); });

const Parts& partsOf(const Animal& animal, const Anatomy& all, bool crowd) {
    Parts& parts = knownParts()[crowd];
    // An empty arm tells that this set is new. Limbs are the same for all animals, so they are
    // joined once for the set, and trunks once for each name.
    if (!parts.arm) parts.arm = joined(all.arm, {}, crowd), parts.leg = joined(all.leg, {}, crowd);
    if (auto [trunk, fresh] = parts.trunks.try_emplace(animal.name); fresh)
        trunk->second = {joined(all.head, animal.head, crowd, 0),  // its face stays round
                         joined(all.body, animal.body, crowd)};
    return parts;
}

Data<Anatomy> anatomy() { return loadData<Anatomy>("figure/animals.data"); }

std::string clipOf(Figure::Pose pose) {
    // The clip is found by the spelling of the enum, so a renamed pose needs a renamed clip.
    return "figure/" + std::string(enumNames<Figure::Pose>[size_t(pose)]);
}
}  // namespace

std::vector<std::string> Figure::animals() {
    std::vector<std::string> names;
    const Data<Anatomy> all = anatomy();
    for (const Animal& one : all->animals) names.push_back(one.name);
    return names;
}

void Figure::created() { setAnimal(animal); }

// Each begins somewhere else in its movement, or a crowd would breathe as one.
void Figure::enabled() {
    Ref<ClipPlayer> player = get<ClipPlayer>();
    player->play(clipOf(pose));
    // These two start at the end of their clip, the others at a random time.
    bool stays = pose == Pose::jump || pose == Pose::fall;
    player->setTime(player->length() * (stays ? 1 : randomFloat(0, 1)));
}

void Figure::setAnimal(std::string name) {
    const Data<Anatomy> all = anatomy();
    auto found = std::ranges::find(all->animals, name, &Animal::name);
    // An unknown name is logged and leaves the figure as it was.
    if (found == all->animals.end()) return logError("There is no figure of a {}", name);
    animal = std::move(name);
    // A colour from setColor() outlasts a change of animal.
    material->color = color.value_or(found->color);
    const Parts& parts = partsOf(*found, *all, crowd);
    const auto& [head, body] = parts.trunks.at(animal);
    std::pair<const char*, const Mesh&> places[] = {{"Hips", body},           {"Hips/Head", head},
                                                    {"Hips/ArmL", parts.arm}, {"Hips/ArmR", parts.arm},
                                                    {"Hips/LegL", parts.leg}, {"Hips/LegR", parts.leg}};
    for (auto& [path, mesh] : places) {
        Ref<Model> model = object().find(path)->get<Model>();
        model->mesh = mesh;
        model->material = material;
        // In a crowd the head alone casts a shadow, one in place of six.
        if (crowd) model->shadow = mesh == head;
    }
}

void Figure::setColor(Color fur) {
    color = fur;
    material->color = fur;
}

void Figure::setPose(Pose wanted) {
    // The pose is stored even while inactive, and enabled() plays it later. Asking for the present
    // pose does not restart it.
    if (std::exchange(pose, wanted) != wanted && active())
        get<ClipPlayer>()->fadeTo(clipOf(pose), poseChange);
}

void Figure::setPace(float pace) { get<ClipPlayer>()->speed = pace; }
