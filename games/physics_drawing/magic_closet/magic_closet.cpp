#include "games/physics_drawing/magic_closet/magic_closet.h"

#include "engine/base/random.h"
#include "engine/physics/collider.h"
#include "engine/ui/pointer_events.h"
#include "engine/world/tween.h"
#include "games/kit/in_world.h"
#include "games/kit/on_screen.h"

namespace physics_drawing::magic_closet {
namespace {
constexpr float nearEnough = 0.55f;  // units: so close to its place a piece slips on
constexpr float slipTime = 0.15f, flightTime = 0.6f;
constexpr float slideTime = 0.8f;
constexpr float dollUp = 0.55f, dollDown = -0.25f;
constexpr float besideScreen = 420;  // farther than any panel is wide
constexpr float entrySize = 80;
constexpr double doubleTap = 0.5;  // seconds: small children tap everything twice
constexpr float timeToThink = 2;   // before the hand shows another thing
constexpr float timeToDream = 6;   // the same for a child who knows how it goes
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
        wasDragged = true;
    });
    get<Draggable>()->onDrop.add(*this, [this](const Ref<Object>&) { drop(); });
}

void MagicCloseDragged::drop() {
    if (glm::length(object().localPosition()) > nearEnough) return;
    moveLocalTo(object(), Vec3(0), slipTime).then(*this, [this] {
        playOnce(fitSound);
        punchScale(object(), Vec3(0.08f, 0.08f, 0), 0.3f);
    });
}

// ---- The palette

void MagicCloseItem::started() {
    get<Button>()->onClick.add(*this, [this] {
        if (realTime() - taken > doubleTap) CreatItem();
        taken = realTime();
    });
}

void MagicCloseItem::SetItem(int order, const Picture& picture, Color color) {
    _order = order;
    Renderer->picture = picture;
    Renderer->color = color;
    const Vec2 size = picture.size();
    Renderer->object().rectangle()->setSize(size * entrySize / std::max(size.x, size.y));
}

// It flaps its way from here to where the template stands.
void MagicCloseItem::CreatItem() {
    const Ref<Object> sticker = copy(Item, Connect);
    Sprite& sprite = *sticker->get<Sprite>();
    sprite.order = _order;
    sprite.picture = Renderer->picture;
    sprite.color = Renderer->color;
    const Vec3 place = sticker->localPosition();
    const Vec3 middle = sticker->directionToWorld(sprite.localBounds().center());
    const Vec3 start = deep(pointInWorld(placeOnScreen(object()))) - middle;
    moveLocalTo(*sticker, place, flightTime).from(Connect->toLocal(start)).ease(Ease::OutQuad);
    punchScale(*sticker, Vec3(-0.3f, 0.1f, 0), flightTime, 8);
    Manager->AddSkinObject(sticker);
}

void MagicClosetManager::CreatItem(int index) {
    const Skin& skin = Skins.at(size_t(index));
    if (index != shownKind) {
        hasTurned = true;
        hasTaken = false;
    }
    shownKind = index;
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
    hasTaken = true;
}

void MagicClosetManager::RemoveSkinObject() {
    if (_skinObject.empty()) return;
    destroy(_skinObject.back());
    _skinObject.pop_back();
    hasTaken = false;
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
    taste = randomInt(0, 100);
}

// ---- What helps

// A child who only does what the hand shows dresses the doll in a piece of each kind, and then begins anew.
MagicClosetManager::Lesson MagicClosetManager::nextLesson() {
    if (cameraHand->on()) return Lesson::none;
    if (!_skinObject.empty()) {
        const MagicCloseDragged& latest = *_skinObject.back()->get<MagicCloseDragged>();
        hasDressed |= latest.fits();
        // Who knows how it goes may have put it elsewhere on purpose.
        if (!latest.fits() && !(hasDressed && latest.wasDragged)) return Lesson::dress;
    }
    if (!hasTaken) return Lesson::take;
    return _skinObject.size() < Skins.size() ? Lesson::turn : Lesson::clear;
}

std::vector<HintHand::Spot> MagicClosetManager::wayOntoDoll() const {
    const Object& piece = *_skinObject.back();
    const Vec3 middle = piece.get<Sprite>()->localBounds().center();
    return {pointOnScreen(piece.toWorld(middle)), pointOnScreen(piece.parent()->toWorld(middle))};
}

void MagicClosetManager::frame() {
    if (!running()) return;
    cameraHand->pointerInArea = !overUi(input.pointer.position);
    ownHair->object().setOn(!wearsOtherHair());
    const Lesson next = nextLesson();
    if (next == Lesson::dress) hint->aim(wayOntoDoll());
    if (next != lesson) show(next);
    lesson = next;
}

void MagicClosetManager::show(Lesson next) {
    hint->hide();
    const bool isKnown = hasDressed && hasTurned && next != Lesson::dress;
    hint->waitFirst = isKnown ? timeToDream : hasDressed ? timeToThink : flightTime;
    if (next == Lesson::take)
        hint->tap(Connect->child((taste + shownKind * 5) % int(Skins[size_t(shownKind)].Sprites.size())));
    if (next == Lesson::turn) hint->tap(kinds->child((shownKind + 1) % kinds->childCount()));
    if (next == Lesson::clear) hint->tap(*clearButton);
    if (next == Lesson::dress) hint->trace(wayOntoDoll());
}

}  // namespace physics_drawing::magic_closet
