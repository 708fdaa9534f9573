#include "games/sorting/screw_sorting/levels.h"

#include "engine/draw/model.h"

namespace sorting::screw_sorting {
namespace {
void addPart(Object& root, Mesh mesh) {
    copy(loadTemplate("screw_sorting/part"), root)->get<Model>()->mesh = std::move(mesh);
}

Mesh mirrored(const Mesh& mesh) {
    Mat4 flip(1);
    flip[0][0] = -1;
    MeshShape shape;
    shape.add(mesh.shape(), flip);
    return Mesh(std::move(shape));
}
}  // namespace

void addPlate(Object& root, const Seat& seat) {
    const Quat turn = turnFromAngles(seat.turn);
    const Vec3 middle = seat.at + turn * Vec3(0, plateGap + plateSize.y / 2, 0);
    copy(loadTemplate("screw_sorting/plate"), middle, turn, root);
}

Ref<Object> buildModel(const Toy& toy, const Level& level) {
    Ref<Object> root = makeObject("Root");
    for (const Mesh& part : toy.parts) addPart(*root, part);
    for (const Mesh& part : toy.pairs) {
        addPart(*root, part);
        addPart(*root, mirrored(part));
    }
    for (const Seat& seat : level.plates) addPlate(*root, seat);
    for (const Seat& seat : level.screws)
        copy(loadTemplate("screw_sorting/screw"), seat.at, turnFromAngles(seat.turn), root);
    return root;
}

}  // namespace sorting::screw_sorting
