#include "games/physics_drawing/magic_closet/magic_closet.h"

#include "engine/physics/collider.h"
#include "engine/world/tween.h"
#include "games/kit/in_world.h"
#include "games/kit/on_screen.h"

namespace physics_drawing::magic_closet {
namespace {
constexpr float flightTime = 0.6f;
constexpr float slideTime = 0.8f;
constexpr float dollUp = 0.55f, dollDown = -0.25f;
constexpr float besideScreen = 420;  // farther than any panel is wide
constexpr float entrySize = 80;
}  // namespace

// ---- A piece

void MagicCloseDragged::started() {
    const Bounds box = get<Sprite>()->localBounds();
    BoxCollider& collider = object().add<BoxCollider>();
    collider.trigger = true;
    collider.size = flat(box.max - box.min);
    collider.offset = flat(box.center());
    get<Draggable>()->onLift.add(*this, [this] {
        endTweens(object());
        object().setLast();  // in front of its own kind
    });
}

// ---- The palette

void MagicCloseItem::SetItem(int order, const Picture& picture, Color color) {
    _order = order;
    Renderer->picture = picture;
    Renderer->color = color;
    const Vec2 size = picture.size();
    Renderer->object().rectangle()->setSize(size * entrySize / std::max(size.x, size.y));
}

// It flaps its way from here to where the template stands. That is a place on the screen, however near the
// camera is.
void MagicCloseItem::CreatItem() {
    const Ref<Object> sticker = copy(Item, Connect);
    Sprite& sprite = *sticker->get<Sprite>();
    sprite.order = _order;
    sprite.picture = Renderer->picture;
    sprite.color = Renderer->color;
    const Vec2 middle = flat(sticker->directionToWorld(sprite.localBounds().center()));
    const auto placeFor = [&](Vec2 at) { return Connect->toLocal(deep(at - middle)); };
    const Camera& camera = *mainCamera();
    const Vec2 goal = flat(camera.object().position()) +
                      (flat(sticker->position()) + middle) * camera.size / Manager->cameraHand->cameraScope.y;
    moveLocalTo(*sticker, placeFor(goal), flightTime)
        .from(placeFor(pointInWorld(placeOnScreen(object()))))
        .ease(Ease::OutQuad);
    punchScale(*sticker, Vec3(-0.3f, 0.1f, 0), flightTime, 8);
    Manager->AddSkinObject(sticker);
}

void MagicClosetManager::CreatItem(int index) {
    const Skin& skin = Skins.at(size_t(index));
    for (int i = 0; i < std::max(int(skin.Sprites.size()), Connect->childCount()); i++) {
        if (i >= Connect->childCount()) copy(Item, Connect);
        Object& entry = Connect->child(i);
        const bool used = i < int(skin.Sprites.size());
        entry.setOn(used);
        if (used)
            entry.get<MagicCloseItem>()->SetItem(
                skin.Order, skin.Sprites[size_t(i)],
                skin.colors.empty() ? Color::white : skin.colors[size_t(i) % skin.colors.size()]);
    }
}

// ---- The pieces on the doll

void MagicClosetManager::AddSkinObject(Ref<Object> sticker) {
    sticker->get<Draggable>()->usable = !cameraHand->on();
    _skinObject.push_back(sticker);
}

void MagicClosetManager::RemoveSkinObject() {
    if (_skinObject.empty()) return;
    destroy(_skinObject.back());
    _skinObject.pop_back();
}

void MagicClosetManager::RemoveAllSkinObject() {
    while (!_skinObject.empty()) RemoveSkinObject();
}

bool MagicClosetManager::wearsOtherHair() const {
    return std::ranges::any_of(_skinObject, [&](const Ref<Object>& piece) {
        return piece->get<Sprite>()->order == ownHair->order && piece->get<MagicCloseDragged>()->fits();
    });
}

// ---- Panels and camera

void MagicClosetManager::ToggleShow(bool toggle) {
    const auto slide = [&](Object& panel, Axis axis, float away) {
        slideTo(panel, axis, toggle ? 0 : away, slideTime).alone();
    };
    slide(*Left, Axis::x, -besideScreen);
    slide(*Right, Axis::x, besideScreen);
    slide(*Bottom, Axis::y, -besideScreen);
    moveTo(*Player, Axis::y, toggle ? dollUp : dollDown, slideTime).alone();
}

void MagicClosetManager::ToggleWabei(bool toggle) {
    cameraHand->setOn(toggle);
    cameraButtons->setOn(toggle);
    stickerButtons->setOn(!toggle);
    for (const auto& sticker : _skinObject) sticker->get<Draggable>()->usable = !toggle;
}

void MagicClosetManager::begin(int) {
    ToggleWabei(false);
    CreatItem(0);
}

void MagicClosetManager::frame() {
    if (!running()) return;
    ownHair->object().setOn(!wearsOtherHair());
}

}  // namespace physics_drawing::magic_closet
