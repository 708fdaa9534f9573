#include "games/vision/insect_catcher/insect_catcher.h"

#include "engine/draw/sprite.h"
#include "engine/physics/events.h"
#include "games/kit/glasses.h"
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
constexpr char insectName[] = "Insect", rubbishName[] = "Rubbish";
}  // namespace

void InsectCatcherManager::GameStart() {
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
    object().setPosition(Vec2(x, place.y));
}

void InsectCatcherManager::GetProduct() {
    if (!IsPause()) SetProduct(*Products.take());
}

void InsectCatcherManager::SetProduct(Object& go) {
    const int kind = randomInt(0, int(Sprites.size()));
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

void InsectCatcherManager::overlapEnter(const Overlap& overlap) {
    if (IsPause()) return;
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
