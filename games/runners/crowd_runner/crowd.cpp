#include "games/runners/crowd_runner/crowd.h"

#include "engine/base/names.h"
#include "engine/draw/clip.h"
#include "engine/draw/model.h"

namespace runners::crowd_runner {

namespace {
constexpr int manyMembers = 50;
constexpr float roughness = 0.07f;  // units that their round shapes may be off
constexpr int frameCount = 8;       // of each movement
constexpr double unlike = 0.37;     // of a movement, between neighbours

// With so few corners that dozens take no longer than the rest of the road. Who runs shows no face.
Mesh roughly(MeshShape shape, bool faceless) {
    shape.triangles = trianglesWithin(shape, roughness);
    if (faceless) std::erase_if(shape.triangles, [&](uint32_t corner) { return shape.marking[corner]; });
    return Mesh(std::move(shape));
}
}  // namespace

Crowd::Film Crowd::film(Object& figure, const std::string& clip) {
    const ClipRun run(loadData<AnimationClip>("figure/" + clip + ".clip"), figure);
    Film film{.seconds = run.length()};
    for (int i = 0; i < frameCount; i++) {
        run.apply(film.seconds * float(i) / frameCount);
        MeshShape shape;
        for (auto& part : figure.getAllBelow<Model>())
            shape.add(part->mesh.shape(), glm::inverse(figure.matrix()) * part->object().matrix());
        film.rough.emplace_back(roughly(shape, clip == "run"));
        film.frames.emplace_back(std::move(shape));
    }
    return film;
}

void Crowd::dress(const std::string& animal, std::optional<Color> color) {
    worn = animal;
    Ref<Object> sitter = copy(figure->object());
    sitter->get<Figure>()->setAnimal(animal);
    material->color = color.value_or(sitter->get<Figure>()->surface().color);
    for (size_t i = 0; i < std::size(films); i++)
        films[i] = film(*sitter, std::string(enumNames<Movement>[i]));
    destroyNow(sitter);
}

void Crowd::started() {
    if (worn.empty()) dress(figure->animal, figure->color);
}

void Crowd::show(const std::vector<Member>& wanted) {
    while (members.size() < wanted.size()) {
        members.push_back(makeObject("Member", object()));
        Model& model = members.back()->add<Model>();
        model.material = material;
        model.shadow = shadows;
    }
    const bool many = int(wanted.size()) > manyMembers;
    for (int i = int(wanted.size()); i < shown; i++) members[i]->setOn(false);
    for (int i = 0; i < int(wanted.size()); i++) {
        const Member& one = wanted[i];
        Object& member = *members[i];
        if (i >= shown) member.setOn(true);
        member.setLocalPosition(one.place);
        member.setLocalAngles({0, one.turn, 0});
        member.setLocalScale(one.size);
        const Film& film = films[size_t(one.movement)];
        const double rounds = gameTime() / film.seconds + one.number * unlike;
        Model& model = *member.get<Model>();
        model.mesh = (many ? film.rough : film.frames)[size_t(rounds * frameCount) % frameCount];
        model.shadow = shadows && !many;
    }
    shown = int(wanted.size());
}

}  // namespace runners::crowd_runner
