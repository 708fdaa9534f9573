/*
 * Builds a level from templates: lay clears the old things, sets the view and the shower, and
 * makes one thing for each piece. put fits a copy to its kind and notes the duck, tub, portals and
 * stands that later steps need. The way is kept after laying, so that direction can follow the
 * duck as it moves. A level needs a duck, because lay turns its picture at the end.
 */
#include "games/physics_drawing/help_shower/stage.h"

#include "engine/physics/search.h"

namespace physics_drawing::help_shower {
namespace {
constexpr float showerBelowTop = 0.5f;  // of the view
constexpr float snowDepth = 0.64f, snowAbove = 0.06f;
constexpr float steep = 0.5f;  // a way that leads down
constexpr float longestPost = 20;
constexpr float windAtEnd = 7;  // less than a thing's weight, so that it hovers before it gets there
}  // namespace

void HelpShowerLevelStage::lay(const Level& level, int number) {
    for (Ref<Object>& child : object().children()) destroyNow(child);
    portals.clear();
    stands.clear();
    backdrop->picture = places[(number - 1) / levelsInChapter % places.size()];
    view->size = level.view;
    view->lateFrame();
    shower->hydrantPosy = level.view - showerBelowTop;
    for (const Piece& piece : level.pieces) put(piece);
    // Waits until all pieces are in place, or a ray could miss ground that is laid after the
    // seesaw.
    for (const Ref<Object>& stand : stands) standOnGround(*stand);
    way = level.way;
    duck->look->flipX = direction() < 0;
}

// Goes by the nearest stretch of the way that isn't steep. With the way (0,0), (4,0), (4,−3),
// (0,−3) and the duck at (3,−2.5), the first stretch is 2.5 away, the drop is skipped and the last
// is 0.5 away, so it returns −1. Without a usable stretch it returns 1.
float HelpShowerLevelStage::direction() const {
    const Vec2 place = flat(duck->object().position());
    float nearest = 1e6f, direction = 1;
    for (size_t i = 1; i < way.size(); i++) {
        const Vec2 along = way[i] - way[i - 1];
        if (std::abs(along.x) < steep) continue;
        const float part = glm::dot(place - way[i - 1], along) / glm::dot(along, along);
        const float distance = glm::distance(place, way[i - 1] + along * std::clamp(part, 0.0f, 1.0f));
        if (distance >= nearest) continue;
        nearest = distance;
        direction = along.x > 0 ? 1 : -1;
    }
    return direction;
}

// ---- Its things

void HelpShowerLevelStage::put(const Piece& piece) {
    Object& made = *copy(templates[size_t(piece.kind)], Ref<Object>(object()));
    HelpShowerPrimitives& thing = *made.get<HelpShowerPrimitives>();
    // Fans and portals keep their template's scale, as does a piece of size 0; a fan's size goes
    // to its wind instead.
    const bool sized = piece.kind != Kind::fan && piece.kind != Kind::portal && piece.size != Vec2(0);
    switch (piece.kind) {
        case Kind::ledge:
            if (piece.turn != 0) {
                made.get<Sprite>()->picture = plank;
                made.get<Sprite>()->mode = SpriteMode::sliced;
            }
            cover(*made.find("Snow"), piece.size);
            break;
        case Kind::belt:
            made.get<HelpShowerConveyor>()->power = std::abs(piece.power);
            made.get<HelpShowerConveyor>()->SetIsRight(piece.power > 0);
            break;
        case Kind::fan:
            made.get<HelpShowerFan>()->SetParameter(piece.size.y, piece.size.x, piece.power, windAtEnd);
            break;
        case Kind::portal:
            join(made.get<HelpShowerPortal>());
            break;
        case Kind::duck:
            duck = made.get<HelpShowerDuck>();
            break;
        case Kind::tub:
            tub = made.get<HelpShowerBathtub>();
            break;
        case Kind::pond:
        case Kind::seesaw:
            break;
    }
    thing.CopyDeserialization(deep(piece.at), sized ? Vec3(piece.size, 1) : thing.OriginalScale,
                              {0, 0, piece.turn});
    if (Ref<Object> stand = made.find("Stand")) {
        stand->setParent(Ref<Object>(object()));  // or it would tip over too
        stands.push_back(stand);
    }
}

void HelpShowerLevelStage::cover(Object& snow, Vec2 ground) {
    snow.setLocalPosition({0, ground.y / 2 - snowDepth / 2 + snowAbove, 0});
    snow.get<Sprite>()->size = {ground.x, snowDepth};
}

void HelpShowerLevelStage::standOnGround(Object& stand) {
    // The ray starts 1 below the top, and that 1 is added back: ground met after 3 makes a post 4
    // high, centred 2 below the top.
    const Vec2 top = flat(stand.position());
    const auto ground = castRay(top - Vec2(0, 1), {0, -1}, longestPost, {.triggers = false});
    const float height = ground ? ground->distance + 1 : longestPost;
    Object& post = *stand.find("Post");
    post.setLocalPosition({0, -height / 2, 0});
    post.get<Sprite>()->size.y = height;
}

// They come two by two.
void HelpShowerLevelStage::join(const Ref<HelpShowerPortal>& portal) {
    // Ends pair up in the order they are laid: the first two get types 1 and 2 and share a colour,
    // and the third begins the next pair.
    const size_t before = portals.size();
    portal->transferType = int(before % 2) + 1;
    portal->object().find("Ring")->get<Sprite>()->color = portalColors[before / 2 % portalColors.size()];
    if (before % 2 == 1) {
        portal->other = portals.back();
        portals.back()->other = portal;
    }
    portals.push_back(portal);
}

}  // namespace physics_drawing::help_shower
