#include "games/runners/crowd_runner/crowd.h"

#include "engine/base/names.h"
#include "engine/draw/clip.h"
#include "engine/draw/model.h"

namespace runners::crowd_runner {

namespace {
constexpr int manyMembers = 50;  // then they are drawn more roughly, to take no longer than the road
constexpr float fewRoughness = 0.012f, manyRoughness = 0.08f;  // units that round shapes may be off
constexpr int frameCount = 8;                                  // of each movement
constexpr double unlike = 0.37;                                // of a movement, between neighbours

bool holds(const std::vector<bool>& flags, uint32_t corner) { return corner < flags.size() && flags[corner]; }

// The same with fewer corners. Seen from behind it needs no face.
MeshShape thinned(const MeshShape& shape, float roughness, bool faceless = false) {
    MeshShape made;
    std::vector<int> numbers(shape.corners.size(), -1);
    for (uint32_t corner : trianglesWithin(shape, roughness)) {
        if (faceless && holds(shape.marking, corner)) continue;
        if (numbers[corner] < 0) {
            numbers[corner] = int(made.corners.size());
            made.corners.push_back(shape.corners[corner]);
            made.normals.push_back(shape.normals[corner]);
            made.colors.push_back(corner < shape.colors.size() ? shape.colors[corner] : Color::white);
            made.fixed.push_back(holds(shape.fixed, corner));
        }
        made.triangles.push_back(uint32_t(numbers[corner]));
    }
    return made;
}
}  // namespace

void Crowd::dress(const std::string& animal, std::optional<Color> color) {
    worn = animal;
    Ref<Object> sitter = copy(figure->object());
    sitter->get<Figure>()->setAnimal(animal);
    material->color = color.value_or(sitter->get<Figure>()->surface().color);

    struct Part {
        Object& joint;
        MeshShape fine, rough, faceless;
    };
    std::vector<Part> parts;
    for (auto& part : sitter->getAllBelow<Model>()) {
        const MeshShape& shape = part->mesh.shape();
        parts.push_back({part->object(), thinned(shape, fewRoughness), thinned(shape, manyRoughness),
                         thinned(shape, manyRoughness, true)});
    }
    const auto posed = [&](MeshShape Part::*shape) {
        MeshShape whole;
        for (const Part& part : parts)
            whole.add(part.*shape, glm::inverse(sitter->matrix()) * part.joint.matrix());
        return Mesh(std::move(whole));
    };
    for (size_t i = 0; i < (cheers ? 3 : 2); i++) {
        const std::string clip(enumNames<Movement>[i]);
        const ClipRun run(loadData<AnimationClip>("figure/" + clip + ".clip"), *sitter);
        films[i] = {.seconds = run.length()};
        for (int frame = 0; frame < frameCount; frame++) {
            run.apply(run.length() * float(frame) / frameCount);
            films[i].frames.push_back(posed(&Part::fine));
            films[i].rough.push_back(posed(clip == "run" ? &Part::faceless : &Part::rough));
        }
    }
    destroyNow(sitter);
}

void Crowd::started() {
    if (worn.empty()) dress(figure->animal, figure->color);
}

void Crowd::show(const std::vector<Member>& wanted) {
    while (members.size() < wanted.size()) {
        members.push_back(makeObject("Member", object()));
        members.back()->add<Model>().material = material;
    }
    const bool many = int(wanted.size()) > manyMembers;
    for (int i = int(wanted.size()); i < shown; i++) members[i]->setOn(false);
    for (int i = 0; i < int(wanted.size()); i++) {
        const Member& one = wanted[i];
        Object& member = *members[i];
        if (i >= shown) member.setOn(true);
        member.setLocalPosition(one.place);
        member.setLocalAngles({0, one.turn, 0});
        const Film& film = films[size_t(one.movement)];
        const double rounds = gameTime() / film.seconds + one.number * unlike;
        Model& model = *member.get<Model>();
        model.mesh = (many ? film.rough : film.frames)[size_t(rounds * frameCount) % frameCount];
        model.shadow = !many;
    }
    shown = int(wanted.size());
}

}  // namespace runners::crowd_runner
