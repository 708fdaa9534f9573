#include "games/vision/drag_to_target/drag_to_target.h"

#include "engine/base/format.h"
#include "engine/draw/camera.h"
#include "engine/physics/collider3d.h"
#include "games/kit/draggable.h"
#include "games/kit/game_shell.h"
#include "games/kit/glasses.h"
#include "games/kit/interval.h"
#include "games/kit/on_screen.h"
#include "games/kit/random_place.h"

namespace vision::drag_to_target {
namespace {
constexpr float wanderTime = 3;  // seconds from place to place
constexpr int placeDraws = 200;
constexpr float pieceDepth = 0.4f;
constexpr int sparks = 12;
}  // namespace

void FaunevilleGameManager::begin(int chosen) {
    level = std::clamp(chosen, 0, 2);
    BGImage->picture = findPicture(pick(Bglist));
    shell().time->text = toText(Timer);
    if (level == 0) placeBoth();
    else wander();
    faunevillePlayer->animator->setOn(level == 2);
}

void FaunevilleGameManager::frame() {
    if (!running() || !intervalOver(_timer, 1)) return;
    shell().time->text = toText(--Timer);
    if (Timer <= 0) end(_score);
}

// ---- A point

void FaunevilleGameManager::RangeSprite() {
    Sprite& target = *faunevillePlayer->sprite;
    sparkle->clear();  // the last ones may belong to the other eye
    sparkle->object().setPosition(target.object().position());
    sparkle->setColor(target.color);
    sparkle->emit(sparks);

    const auto colors = eyeColorPair();
    target.picture = findPicture(pick(SkinList));
    target.color = colors[0];
    faunevilleMove->sprite->color = colors[1];
    if (level == 0) placeBoth();

    Object& look = *target.object().parent();
    endTweens(look, true);
    look.setLocalScale(0.4f);
    scaleTo(look, 1, 0.25f).ease(Ease::OutBack);
}

void FaunevilleGameManager::PlaySound() {
    showScore(++_score);
    playOnce(pick(audioClips));
}

// ---- Places

Vec2 FaunevilleGameManager::randomPlace(const Sprite& sprite) const {
    const Vec2 reach = mainCamera()->halfSize() - sprite.size * 0.5f;
    return randomWithin(reach);
}

bool FaunevilleGameManager::isCovered(Vec2 place, const Sprite& sprite) const {
    const Camera& camera = *mainCamera();
    const Bounds2D area{flat(camera.toScreen(deep(place - sprite.size * 0.5f))),
                        flat(camera.toScreen(deep(place + sprite.size * 0.5f)))};
    return std::any_of(covers.begin(), covers.end(),
                       [&](auto& one) { return areaOnScreen(*one).overlaps(area); });
}

// 1 is far enough: the two widths together lie between them, or the two heights.
float FaunevilleGameManager::apart(Vec2 target, Vec2 piece) const {
    const Vec2 parts =
        glm::abs(target - piece) / (faunevillePlayer->sprite->size + faunevilleMove->sprite->size);
    return std::max(parts.x, parts.y);
}

// Where the view has no room, both searches take the best that they drew.
void FaunevilleGameManager::placeBoth() {
    const Sprite &target = *faunevillePlayer->sprite, &piece = *faunevilleMove->sprite;
    float best = -1;
    for (int i = 0; i < placeDraws && best < 1; i++) {
        const Vec2 forTarget = randomPlace(target), forPiece = randomPlace(piece);
        const bool covered = isCovered(forTarget, target) || isCovered(forPiece, piece);
        const float worth = covered ? 0 : apart(forTarget, forPiece);
        if (worth <= best) continue;
        best = worth;
        faunevillePlayer->object().setPosition(forTarget);
        faunevilleMove->object().setPosition(forPiece);
    }
}

// The middle, whenever the frame is far enough from it.
Vec3 FaunevilleGameManager::RangePosition2() const {
    const Sprite& target = *faunevillePlayer->sprite;
    const Vec2 piece = flat(faunevilleMove->object().position());
    Vec2 best{0};
    for (int i = 0; i < placeDraws && apart(best, piece) < 1; i++) {
        const Vec2 place = randomPlace(target);
        if (!isCovered(place, target) && apart(place, piece) > apart(best, piece)) best = place;
    }
    return deep(best);
}

void FaunevilleGameManager::wander() {
    round.add(
        moveTo(faunevillePlayer->object(), RangePosition2(), wanderTime).then(*this, [this] { wander(); }));
}

// ---- The two things

// Not the drop counts but the overlap after it: the picture may also wander into the resting frame, even
// behind the settings, which hold the clock alone.
void FaunevillePlayer::overlapStay(const Overlap&) {
    if (Instance->Timer <= 0 || Instance->IsMouseInput || !Instance->IsCollision) return;
    Instance->IsCollision = false;
    Instance->RangeSprite();
    Instance->PlaySound();
}

void FaunevilleMove::created() {
    get<BoxCollider3D>()->size = deep(sprite->size, pieceDepth);
    Draggable& piece = *get<Draggable>();
    piece.onLift.add(*this, [this] { Instance->IsMouseInput = true; });
    piece.onDrop.add(*this, [this](Ref<Object>) {
        Instance->IsMouseInput = false;
        Instance->IsCollision = true;
    });
    piece.onCancel.add(*this, [this] { Instance->IsMouseInput = false; });
}

}  // namespace vision::drag_to_target
