#include "games/physics_drawing/help_shower/stage.h"

#include "games/physics_drawing/help_shower/shower.h"

namespace physics_drawing::help_shower {
namespace {
constexpr float showerBelowTop = 0.5f;  // of the view
constexpr float snowDepth = 0.64f, snowAbove = 0.06f;
constexpr float windAtEnd = 7;  // less than a thing's weight, so that it hovers before it gets there
}  // namespace

void HelpShowerLevelStage::lay(const Level& level, int number) {
    for (Ref<Object>& child : object().children()) destroyNow(child);
    portals.clear();
    backdrop->picture = places[(number - 1) / levelsInChapter % places.size()];
    view->size = level.view;
    view->lateFrame();
    shower->hydrantPosy = level.view - showerBelowTop;
    for (const Piece& piece : level.pieces) put(piece);
    duck->object().find("Look")->get<Sprite>()->flipX = level.way[1].x < level.way[0].x;
}

void HelpShowerLevelStage::put(const Piece& piece) {
    Object& made = *copy(templates[size_t(piece.kind)], Ref<Object>(object()));
    HelpShowerPrimitives& thing = *made.get<HelpShowerPrimitives>();
    Vec3 size(piece.size, 1);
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
            size = thing.OriginalScale;
            break;
        case Kind::portal:
            join(made.get<HelpShowerPortal>());
            size = thing.OriginalScale;
            break;
        case Kind::duck:
            duck = made.get<HelpShowerDuck>();
            size = thing.OriginalScale;
            break;
        case Kind::tub:
            tub = made.get<HelpShowerBathtub>();
            size = thing.OriginalScale;
            break;
        case Kind::pond:
        case Kind::seesaw:
            break;
    }
    thing.CopyDeserialization(deep(piece.at), size, {0, 0, piece.turn});
    if (Ref<Object> stand = made.find("Stand"))
        stand->setParent(Ref<Object>(object()));  // or it would tip over too
}

void HelpShowerLevelStage::cover(Object& snow, Vec2 ground) {
    snow.setLocalPosition({0, ground.y / 2 - snowDepth / 2 + snowAbove, 0});
    snow.get<Sprite>()->size = {ground.x, snowDepth};
}

// They come two by two.
void HelpShowerLevelStage::join(const Ref<HelpShowerPortal>& portal) {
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
