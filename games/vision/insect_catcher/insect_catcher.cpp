#include "games/vision/insect_catcher/insect_catcher.h"

#include "engine/draw/sprite.h"
#include "engine/physics/events.h"
#include "games/kit/glasses.h"
#include "games/kit/in_world.h"
#include "games/vision/simultaneous/play_field.h"

namespace vision::insect_catcher {

namespace {
constexpr float netSpeed = 10;
constexpr float netHeight = 1.5f;  // above the lower edge of the view
constexpr float sideMargin = 1, topMargin = 0.5f;
constexpr int rubbishKinds = 3;
constexpr float dropEvery = 1;
constexpr float shortestFall = 4, longestFall = 6;  // seconds
constexpr float moreAfter = 80, moreEvery = 1.5f;   // a second stream beside the first
constexpr float noticeSeconds = 5;
constexpr int sparksOfACatch = 8;
constexpr int cleanStart = 5;  // the first ones have no rubbish among them
constexpr int shownScore = 4;  // by then the child knows how to steer
constexpr float overNet = 0.8f;
constexpr char insectName[] = "Insect", rubbishName[] = "Rubbish";
}  // namespace

void InsectCatcherManager::GameStart() {
    walked = 0;
    come = 0;
    pointedAt = {};
    const Vec2 corner = viewCorner();
    _wide = corner.x - sideMargin;
    _high = corner.y + topMargin;
    object().setPosition(Vec2(0, netHeight - corner.y));
    get<Sprite>()->color = randomEyeColor();
    Products = Pool(Product, sky);
    round.add(every(0, dropEvery, [this] { GetProduct(); }));
    round.add(after(moreAfter, [this] { MoreProduct(); }));
}

void InsectCatcherManager::playFrame() {
    const Vec3 place = object().position();
    const float x = std::clamp(place.x + steering() * netSpeed * frameTime(), -_wide, _wide);
    walked += std::abs(x - place.x);
    object().setPosition(Vec2(x, place.y));
    showWay();
}

// The net follows a finger that keeps to the hand's pace.
void InsectCatcherManager::showWay() {
    const Vec3 net = object().position();
    Ref<Object> next;
    for (const Ref<Object>& one : Products.inUse())
        if (one->name == insectName && one->position().y > net.y + 1 &&
            (!next || one->position().y < next->position().y))
            next = one;
    if (Score() >= shownScore || !next || std::abs(next->position().x - net.x) < overNet) {
        pointedAt = {};
        return hand->hide();
    }
    if (std::exchange(pointedAt, next) != next)
        hand->slide(pointOnScreen(flat(net)), pointOnScreen({next->position().x, net.y}));
}

// A net that stands still catches something, too.
void InsectCatcherManager::timeUp() { GameOver(walked > 2 * _wide); }

void InsectCatcherManager::GetProduct() {
    if (!IsPause()) SetProduct(*Products.take());
}

void InsectCatcherManager::SetProduct(Object& go) {
    const int kind = randomInt(come++ < cleanStart ? rubbishKinds : 0, int(Sprites.size()));
    go.name = kind < rubbishKinds ? rubbishName : insectName;
    go.setPosition(Vec2(randomFloat(-_wide, _wide), _high));
    Ref<Sprite> sprite = go.get<Sprite>();
    sprite->picture = Sprites[kind];
    sprite->color = randomEyeColor();
    moveTo(go, Axis::y, -_high, randomFloat(shortestFall, longestFall)).thenHide();
}

void InsectCatcherManager::MoreProduct() {
    playOnce(moreSound);
    MoreImage->object().setOn(true);
    change(*MoreImage, MoreImage->alpha, 0, noticeSeconds).thenHide();
    round.add(every(0, moreEvery, [this] { GetProduct(); }));
}

// Also behind the open settings: what was falling falls on.
void InsectCatcherManager::overlapEnter(const Overlap& overlap) {
    if (!inPlay()) return;
    const bool isInsect = overlap.other.name == insectName;
    overlap.other.setOn(false);
    playOnce(isInsect ? ClipTrue : ClipFalse);
    if (isInsect) {
        sparks->emit(sparksOfACatch);
        punchScale(object(), {0.1f, -0.15f, 0}, 0.3f);
    } else {
        punchTurn(object(), {0, 0, 14}, 0.4f);
    }
    setScore(Score() + (isInsect ? 1 : -1));
}

void InsectCatcherManager::ended(bool) {
    Products.giveAllBack();
    MoreImage->object().setOn(false);
}

}  // namespace vision::insect_catcher
