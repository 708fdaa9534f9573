/*
 * Builds a drawn level out of templates, as children of the stage's object. lay picks the
 * backdrop, then copies a template for each thing and each friend and fits sizes, rope and
 * pictures to the level's data. The copies are kept in level order, so on an empty stage an index
 * into the level also finds its object.
 */
#include "games/physics_drawing/archer_rescue/stage.h"

#include "engine/physics/collider.h"
#include "engine/physics/joints.h"
#include "games/physics_drawing/archer_rescue/things.h"

namespace physics_drawing::archer_rescue {
namespace {
constexpr int levelsInPlace = 10;
constexpr float headHeight = 0.72f;  // above a friend's middle; the rope begins there
constexpr float ropeThickness = 0.35f;
}  // namespace

void Stage::lay(const Level& level, int number) {
    // Levels 1 to 10 get the first place, level 11 the second. places must not be empty.
    backdrop->picture = places[(number - 1) / levelsInPlace % places.size()];
    for (const Thing& one : level.things) putThing(one);
    for (const Friend& one : level.friends) hang(one, number++);
}

Ref<Object> Stage::put(const Ref<Object>& source, Vec2 place) {
    return copy(source, deep(place), Quat(1, 0, 0, 0), Ref<Object>(object()));
}

void Stage::hang(const Friend& one, int look) {
    put(cushion, {one.at.x, sandHeight});
    Ref<Object> made = put(friendTemplate, one.at);
    friends.push_back(made->get<RTMHangingCharacter>());
    made->find("Body/Look")->get<Sprite>()->picture = animals[look % animals.size()];

    Object& kite = *made->find("Kite");
    kite.setLocalPosition({0, headHeight + one.rope, 0});
    kite.getBelow<Sprite>(true)->picture = kites[look % kites.size()];

    Object& rope = *made->find("rope");
    // The rope hangs by its middle, so its ends lie half a length away: the first joint at the
    // head, the second at the kite. Collider, sprite and anchors must change together.
    rope.setLocalPosition({0, headHeight + one.rope / 2, 0});
    rope.get<BoxCollider>()->size = {ropeThickness, one.rope};
    rope.get<Sprite>()->size.y = one.rope;
    const std::vector<Ref<HingeJoint>> ends = rope.getAll<HingeJoint>();
    ends[0]->anchor = {0, -one.rope / 2};
    ends[1]->anchor = {0, one.rope / 2};
}

void Stage::putThing(const Thing& one) {
    Ref<Object> made = put(thingTemplates[size_t(one.kind)], one.at);
    things.push_back(made);
    if (one.turn != 0) made->setAngles({0, 0, one.turn});
    if (one.kind == Kind::wall) made->get<BoxCollider>()->size = made->get<Sprite>()->size = one.size;
    if (Ref<RTMBird> bird = made->get<RTMBird>()) {
        // The two ends are children of the stage, not of the bird, or they would move along with
        // it.
        bird->pos1 = makeObject("From", Ref<Object>(object()));
        bird->pos2 = makeObject("To", Ref<Object>(object()));
        bird->pos1->setPosition(one.at);
        bird->pos2->setPosition(one.at + one.size);
    }
}

}  // namespace physics_drawing::archer_rescue
