/*
 * Paints solid meshes and reads their materials. Materials named by file are loaded once and
 * shared until the scene is left; those written out in place get a surface of their own.
 */
#include "engine/draw/model.h"

#include "engine/draw/daylight.h"
#include "engine/world/content.h"

FIELDS_HERE(Daylight)
FIELDS_HERE(Model)

namespace {
constexpr Vec3 usualSun{50, 35, 0};  // from the upper left, behind the viewer

std::map<std::string, Material>& sharedMaterials() {
    static std::map<std::string, Material> all;
    return all;
}
PhaseHook forget(Phase::sceneLeft, 0, [] { sharedMaterials().clear(); });
}  // namespace

Surface& Model::own() {
    // Materials are equal only if they share one surface. So the first call copies, later ones do
    // not, and a material assigned in between is copied again.
    if (mine != material) mine = material = material.copy();
    return *material;
}

void Model::paint(Painter& painter) {
    if (mesh) painter.mesh(mesh, material, shadow);
}

void FieldType<Material>::read(Material& field, const Node& node, ContentReader& reader) {
    if (!node.isText()) {
        Surface own;
        FieldType<Surface>::read(own, node, reader);
        field = Material(std::move(own));
        return;
    }
    std::string file = content::fileNamed(node, reader) + ".material";
    auto known = sharedMaterials().find(file);
    if (known == sharedMaterials().end())
        known = sharedMaterials().emplace(file, Material(*loadData<Surface>(file))).first;
    field = known->second;
}

Daylight& sceneLight() {
    // Made only when the scene has no light yet.
    if (Daylight* found = shownNow().light) return *found;
    Object& made = *makeObject("Daylight");
    made.setAngles(usualSun);
    return made.add<Daylight>();
}
