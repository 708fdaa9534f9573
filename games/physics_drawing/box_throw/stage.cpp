/*
 * Builds a playable level out of templates, as children of the stage. lay() first clears what
 * stood there, then copies one template per thing, chosen by its kind, and fits collider and mesh
 * to the wanted size. The box comes last, and its script is kept in a field so that other code can
 * reach it. That reference changes with each lay(), so it has to be read anew afterwards.
 */
#include "games/physics_drawing/box_throw/stage.h"

#include "engine/draw/sprite.h"
#include "engine/physics/collider3d.h"
#include "engine/world/tween.h"
#include "games/physics_drawing/box_throw/things.h"

namespace physics_drawing::box_throw {
namespace {
constexpr float deep3D = 1.5f;  // of cartons and boards, from front to back
constexpr float roundEdge = 0.07f, roundCushion = 0.24f;
constexpr float tapeWidth = 0.24f, tapeOut = 0.02f;
constexpr float stickerPart = 0.62f, largestSticker = 0.9f;  // of the shorter side
}  // namespace

void Stage::clear() {
    for (Ref<Object>& child : object().children()) destroyNow(child);
}

void Stage::lay(const Level& level, int number) {
    clear();
    for (const Thing& one : level.things) {
        Ref<Object> made =
            put(thingTemplates[size_t(one.kind)], one.at, one.kind == Kind::button ? 0 : one.turn);
        // A button stays upright and keeps its template's size: place, turn and size of the entry
        // go to the flap, whose animator the button then drives.
        if (one.kind == Kind::button) {
            Ref<Object> opened = put(flap, one.to, one.turn);
            size(*opened->find("Board"), one.size, roundEdge);
            made->getBelow<TBPushButtonScript>()->TaskAnim = opened->get<Animator>();
        } else if (one.size != Vec2(0)) {
            size(*made, one.size, one.kind == Kind::cushion ? roundCushion : roundEdge);
        }
        if (one.kind == Kind::carton) {
            // A carton of 1 by 2 gets a sticker of 0.62; one of 2 by 3 would get 1.24 and is held
            // to 0.9.
            const float side = std::min(std::min(one.size.x, one.size.y) * stickerPart, largestSticker);
            made->find("Tape")->setLocalScale({tapeWidth, one.size.y + tapeOut, deep3D + tapeOut});
            // Counting number up gives neighbouring cartons different stickers: with 4 stickers,
            // level 5 starts at index 1, then takes 2.
            made->find("Sticker")->get<Sprite>()->picture = stickers[size_t(number++) % stickers.size()];
            made->find("Sticker")->get<Sprite>()->size = Vec2(side);
        }
    }
    Ref<Object> made = put(boxTemplate, level.box);
    made->setLocalScale({level.size, level.size, 1});
    box = made->get<TBBoxScript>();
}

Ref<Object> Stage::put(const Ref<Object>& source, Vec2 place, float turn) {
    return copy(source, deep(place), turnFromAngles({0, 0, turn}), Ref<Object>(object()));
}

void Stage::size(Object& thing, Vec2 size, float round) {
    // Depth is the same for all sizes; rounding changes the mesh, while the collider stays a plain
    // box.
    const Vec3 solid(size, deep3D);
    thing.get<BoxCollider3D>()->size = solid;
    thing.get<Model>()->mesh = Mesh(boxShape(solid, round));
}

}  // namespace physics_drawing::box_throw
