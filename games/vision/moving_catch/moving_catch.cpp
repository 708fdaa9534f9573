#include "games/vision/moving_catch/moving_catch.h"

#include "engine/base/format.h"
#include "engine/device/input.h"
#include "engine/draw/camera.h"
#include "engine/draw/particles.h"
#include "games/kit/glasses.h"
#include "games/kit/in_world.h"
#include "games/kit/random_place.h"

namespace vision::moving_catch {
namespace {
struct Wave {
    int wanted, others;
};
constexpr Wave waves[] = {{2, 6}, {3, 9}, {3, 10}};  // by level
constexpr int pointsForCoin = 20;

// A wave that began under the catcher would be caught without a look.
constexpr float startDistance = 4;
constexpr int placeDraws = 30;

constexpr float splashTime = 1;  // seconds
}  // namespace

void DT_Manager::begin(int chosen) {
    TextGameCoin->text = toText(Shop->shop().purse.amount());
    showTime(_timer);
    StartInit(chosen);
}

void DT_Manager::StartInit(int diff) {
    level = std::clamp(diff, 0, int(std::size(waves)) - 1);
    for (auto& fish : std::exchange(_moveObject, {})) destroy(fish);

    std::vector<Picture> others = Skins.at(randomInt(1, int(Skins.size()))).Sprites;
    const Picture wanted = pick(others);
    std::erase(others, wanted);
    ImageWeiYI->picture = wanted;
    endTweens(ImageWeiYI->object(), true);
    ImageWeiYI->object().setLocalScale(0.3f);
    scaleTo(ImageWeiYI->object(), 1, 0.3f).ease(Ease::OutBack, 3);

    _trueCount = waves[level].wanted;
    showCounter();
    for (int i = 0; i < waves[level].wanted; i++) addFish(wanted, true);
    for (int i = 0; i < waves[level].others; i++) addFish(pick(others), false);
    showToBothEyes(*ImageLeft, *ImageRight, Shop->catcher());
}

void DT_Manager::addFish(const Picture& picture, bool wanted) {
    Ref<DT_Movement> fish = copy(Movement, deep(freePlace()));
    fish->SetItem(level, picture, *this);
    fish->IsCooldown = wanted;
    _moveObject.emplace_back(fish->object());
}

Vec2 DT_Manager::freePlace() const {
    const Vec2 reach = mainCamera()->halfSize() - DT_Movement::margin;
    Vec2 place{0};
    for (int i = 0; i < placeDraws; i++) {
        place = randomWithin(reach);
        if (glm::distance(place, flat(Player->position())) >= startDistance) break;
    }
    return place;
}

void DT_Manager::frame() {
    if (!running()) return Player->setOn(false);
    followFinger();
    _timer = std::max(_timer - frameTime(), 0.0f);
    showTime(_timer);
    if (_timer == 0) end(_score);
}

void DT_Manager::followFinger() {
    const auto& pointer = input.pointer;
    if (pointer.held) Player->setPosition(pointInWorld(pointer.position));
    Player->setOn(pointer.held);
}

void DT_Manager::caught(DT_Movement& fish) {
    if (!running()) return;
    fish.object().setOn(false);
    Ref<Object> splash = copy(Splash, fish.object().position());
    for (int eye = 0; eye < splash->childCount(); eye++)
        splash->child(eye).get<Particles>()->setColor(eyeColor(eye));
    after(splashTime, [splash] { destroy(splash); });
    AddScore();
}

void DT_Manager::AddScore() {
    _score += level + 1;
    playOnce(pick(SoundClips));
    showScore(_score);
    _trueCount--;
    showCounter();
    if (_trueCount < 1) StartInit(level);
}

void DT_Manager::showCounter() {
    TextWeiYICount->text = formatText(counterText, waves[level].others, _trueCount, waves[level].wanted);
}

void DT_Manager::ended(bool) {
    Player->setOn(false);
    const Purse purse = Shop->shop().purse;
    purse.add(_score / pointsForCoin);
    TextGameCoin->text = toText(purse.amount());
}

}  // namespace vision::moving_catch
