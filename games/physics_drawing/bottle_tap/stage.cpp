/*
 * Builds a level from copies of template objects, all children of the stage, once the previous
 * children are gone. Bottles are listed in the level's own order, so the numbers in a solution are
 * indices into that list.
 */
#include "games/physics_drawing/bottle_tap/stage.h"

#include "engine/physics/collider.h"

namespace physics_drawing::bottle_tap {
namespace {
constexpr int levelsInPlace = 10;
constexpr float lidAside = 0.4f;  // of a can
}  // namespace

void Stage::lay(const Level& level, int number) {
    for (Ref<Object>& child : object().children()) destroyNow(child);
    bottles.clear();
    // Counts from level 1: levels 1 to 10 get the first place, 11 to 20 the second, and after the
    // last it starts over.
    backdrop->picture = places[(number - 1) / levelsInPlace % places.size()];
    for (const Board& one : level.boards) {
        Ref<Object> made = put(board, one.at);
        made->get<BoxCollider>()->size = made->get<Sprite>()->size = one.size;
    }
    for (size_t i = 0; i < level.whirls.size(); i++) {
        Ref<Object> made = put(whirl, level.whirls[i].from);
        Object& out = *made->get<BTTeleporter>()->target2;
        out.setPosition(level.whirls[i].to);
        for (Object* end : {made->find("Disc").get(), &out})
            end->get<Sprite>()->color = whirlColors[i % whirlColors.size()];
    }
    // Changes number, so the backdrop has to be chosen before this.
    for (const Bottle& one : level.bottles) putBottle(one, colors[number++ % colors.size()]);
    for (Vec2 place : level.stars) put(star, place);
}

Ref<Object> Stage::put(const Ref<Object>& source, Vec2 place) {
    return copy(source, deep(place), Quat(1, 0, 0, 0), Ref<Object>(object()));
}

void Stage::putBottle(const Bottle& one, const Color& lemonade) {
    Ref<Object> made = put(one.can ? can : bottle, one.at);
    made->find("Look/Glass")->get<Sprite>()->color = lemonade;
    bottles.push_back(made->get<BTBottleScript>());

    // Upright bottles and cans can be pushed about. A turned bottle is fixed in the air and shows
    // its holder.
    const bool stands = one.can || one.turn == 0;
    made->get<Body>()->type = stands ? BodyType::dynamic : BodyType::fixed;
    made->find("Holder")->setOn(!stands);
    if (one.can) {
        // A positive turn leans to the left, so the lid goes to -0.4 and the look is mirrored to
        // match. The level maker's mouthOf() counts on the same side.
        const float side = one.turn > 0 ? -1 : 1;
        Object& lid = *made->get<BTBottleScript>()->capPos;
        lid.setLocalPosition(Vec3(lidAside * side, lid.localPosition().y, 0));
        lid.setLocalAngles({0, 0, one.turn});
        made->find("Look")->setLocalScale({side, 1, 1});
    } else {
        made->setAngles({0, 0, one.turn});
    }
}

}  // namespace physics_drawing::bottle_tap
