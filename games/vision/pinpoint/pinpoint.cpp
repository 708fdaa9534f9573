#include "games/vision/pinpoint/pinpoint.h"

#include "engine/base/format.h"
#include "engine/base/smoothing.h"
#include "games/kit/game_shell.h"
#include "games/kit/interval.h"

namespace vision::pinpoint {

namespace {
constexpr int pairs = 6, firstScore = 10;
constexpr float band = 5;  // each pair draws its distance from the next band of this width
constexpr float ringSeconds = 10;
}  // namespace

void PinpointManager::begin(int level) {
    _score = firstScore;
    _diff = level;
    _sceletSprites = pick(*SceletSkins).Sprites;
    showScore(_score);
    shell().time->text = toText(Timer);
    showRing();
    StartRandZhuan();
}

void PinpointManager::StartRandZhuan() {
    _sceletSprites = shuffled(_sceletSprites);
    std::vector<Item> items;
    for (int i = 0; i < pairs; i++) {
        const float x = randomFloat(band * float(i), band * float(i + 1));
        items.push_back({x, _diff, i == 0, findPicture(_sceletSprites.at(i))});
    }
    items = shuffled(std::move(items));
    for (int i = 0; i < pairs; i++)
        for (auto& copy : Zhuans.at(i)->children()) copy->get<PinpointMoving>()->SetItem(items[i]);
}

void PinpointManager::SetScore(bool isRight) {
    _score += isRight ? _diff + 1 : -(_diff + 1);
    playOnce(isRight ? pick(rightSounds) : wrongSound);
    showScore(_score);
    if (_score < 1) return end(_score, false);
    if (isRight) StartRandZhuan();
}

void PinpointManager::frame() {
    if (!running()) return;
    if (intervalOver(_timer, 1)) {
        Timer = std::max(Timer - 1, 0);
        shell().time->text = toText(Timer);
        if (Timer == 0) return end(_score, true);
    }
    if (intervalOver(_quantityTimer, ringSeconds)) {
        _quantityIndex = (_quantityIndex + 1) % int(QuanSkins->size());
        showRing();
    }
}

void PinpointManager::showRing() {
    const Skin& skin = QuanSkins->at(_quantityIndex);
    for (size_t i = 0; i < QuantityImagae.size(); i++)
        QuantityImagae[i]->picture = findPicture(skin.Sprites.at(i));
}

// Only the backdrop stays behind the end page.
void PinpointManager::ended(bool) {
    for (const char* part : {"Board", "Page"}) shell().playPage->find(part)->setOn(false);
}

void PinpointMoving::SetItem(const Item& item) {
    _item = item;
    Image->picture = item.Sprite;
    object().setLocalPosition({side(), 0, 0});
    if (item.Diffent > 0) Animator->setOn(true);
    if (item.Diffent > 1) isOnTheMove = true;
    if (randomInt(0, 2) == 0 && !OnTheMove) object().setFirst();
}

void PinpointMoving::physicsStep() {
    if (!isOnTheMove) return;
    const float x = stepTowards(object().localPosition().x, side(), Speed * frameTime());
    object().setLocalPosition({x, 0, 0});
    if (x == side()) OnTheMove = !OnTheMove;
}

void PinpointMoving::ButtOnIsOnClick() {
    if (!Manager->running()) return;
    object().getAbove<::Animator>()->play(_item.IsClick ? "Right" : "Wrong");
    Manager->SetScore(_item.IsClick);
}

}  // namespace vision::pinpoint
