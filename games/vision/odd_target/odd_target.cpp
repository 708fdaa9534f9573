#include "games/vision/odd_target/odd_target.h"

#include "engine/base/format.h"
#include "engine/draw/animator.h"

namespace vision::odd_target {

namespace {
// The pictures are dealt in a circle, so among five targets the third one has no twin.
constexpr int picturesOfATurn = 3, oddPlace = 2;
constexpr float raisedY = -18, loweredY = -450;
constexpr float moveSeconds = 1, restSeconds = 0.5f;
constexpr int rightPoints = 3, wrongPoints = -1;
constexpr float changeSeconds = 0.8f;
constexpr float slowestSway = 0.8f, fastestSway = 1.3f;
constexpr float stripLength = 1640;
}  // namespace

void CDQGameManager::GameStart() { ShowTargets(); }

void CDQGameManager::ShowTargets() {
    InitTargets();
    round.add(
        moveLocalTo(*Targets, Axis::y, raisedY, moveSeconds).then(*this, [this] { _isClicked = false; }));
}

void CDQGameManager::InitTargets() {
    const auto pictures = pickPictures(*TargetSprites, picturesOfATurn);
    _suffledTargetItems = shuffled(TargetItems);
    for (int i = 0; i < std::ssize(_suffledTargetItems); i++)
        _suffledTargetItems[i]->SetSprite(pictures.at(i % picturesOfATurn), i == oddPlace,
                                          [this](bool isTarget) { AddScore(isTarget); });
}

void CDQGameManager::AddScore(bool isAdd) {
    playOnce(isAdd ? AddScoreClip : FailClip);
    if (std::exchange(_isClicked, true)) return;
    const int points = isAdd ? rightPoints : wrongPoints;
    round.add(dropTargets());
    showChange(points);
    setScore(Score() + points);
}

Routine CDQGameManager::dropTargets() {
    // The very first turn can be answered while it still rises.
    co_await moveLocalTo(*Targets, Axis::y, loweredY, moveSeconds).alone();
    co_await seconds(restSeconds);
    ShowTargets();
}

Routine CDQGameManager::showChange(int points) {
    AddScoreText->text = formatText("{0}{1}", points < 0 ? "" : "+", points);
    AddScoreText->object().setOn(true);
    co_await seconds(changeSeconds);
    AddScoreText->object().setOn(false);
}

void CDQTargetItem::SetSprite(const Picture& sprite, bool isTarget, std::function<void(bool)> callback) {
    object().setOn(true);
    get<ClipPlayer>()->speed = randomFloat(slowestSway, fastestSway);
    Image->picture = sprite;
    IsTarget = isTarget;
    _callback = std::move(callback);
}

void CDQTargetItem::OnClick() {
    if (!_callback) return;
    if (IsTarget) punchScale(Image->object(), Vec3(0.3f), 0.4f, 4);
    else punchTurn(Image->object(), {0, 0, 16}, 0.4f);
    _callback(IsTarget);
}

void CDQGroundMove::frame() {
    const float x = object().localPosition().x + _moveSpeed * frameTime();
    object().setLocalPosition({x >= stripLength ? -stripLength : x, 0, 0});
}

}  // namespace vision::odd_target
