#include "games/literacy/tone_jumper/tone_jumper.h"

#include "engine/device/window.h"
#include "engine/physics/events.h"
#include "games/kit/name_has.h"

namespace literacy::tone_jumper {
namespace {
constexpr float bombScale = 0.75f;
// A jump is short and the items are slow, so only the very middle of a bomb counts; a tone is easy to reach.
constexpr float toneRadius = 46, bombRadius = 8;
constexpr float screensUntilGone = 2;
constexpr float brickWidth = 96;
constexpr float effectSeconds = 0.9f;
}  // namespace

// ---- Items

void ALItem::SetItem(ItemType type, Picture sprite, Sound clip) {
    itemType = type;
    ItemClip = clip;
    look->picture = ToneSprite = sprite;
    look->setNativeSize();

    const bool isTone = type == ItemType::Tone;
    object().setLocalScale(isTone ? 1 : bombScale);
    halo->setOn(isTone);
    get<CircleCollider>()->radius = isTone ? toneRadius : bombRadius;
}

void ALItem::frame() {
    if (!ALGameManager::Instance->itemsFly()) return;
    Rectangle& place = *object().rectangle();
    place.setAnchoredPosition(place.anchoredPosition() - Vec2(speed * frameTime(), 0));
    if (place.anchoredPosition().x < -screensUntilGone * screenSize().x) destroy(object());
}

void ALItem::overlapEnter(const Overlap& overlap) {
    if (nameHas(overlap.other, "Player")) ALGameManager::Instance->touched(*this);
}

// ---- The character

void ALPlayerController::started() { swipes.threshold = swipeThreshold; }

void ALPlayerController::frame() {
    const auto swipe = swipes.read();
    const bool playing = ALGameManager::Instance->GetIsPlaying();
    animator->set("IsRunning", playing);
    if (playing && swipe && swipe->way.y > 0) Jump();
}

// The jump leads the body; it falls by itself only when a bomb cuts the jump short.
void ALPlayerController::physicsStep() {
    if (jump.running()) get<Body>()->velocity = Vec2(0);
}

void ALPlayerController::setJumping(bool jumping) {
    isJumping = jumping;
    animator->set("IsJumping", jumping);
}

void ALPlayerController::Jump() {
    if (isJumping) return;
    const float ground = object().localPosition().y;
    setJumping(true);
    jump.end();
    jump = sequence(*this)
               .add(moveLocalTo(object(), Axis::y, ground + jumpHeight, jumpUpDuration).ease(Ease::OutQuad))
               .add(moveLocalTo(object(), Axis::y, ground, jumpDownDuration).ease(Ease::InQuad))
               .then(*this, [this] { setJumping(false); });
    ALGameManager::Instance->Source->playOnce(jumpSound);
}

void ALPlayerController::contactEnter(const Contact& contact) {
    if (!nameHas(contact.other, "Brick") || jump.running()) return;
    setJumping(false);
    animator->set("IsDizziness", false);
}

// A jump that was cut short before it left the ground brings no new contact.
void ALPlayerController::contactStay(const Contact& contact) {
    if (isJumping && !jump.running() && nameHas(contact.other, "Brick")) setJumping(false);
}

void ALPlayerController::PlayerHit() {
    TakeDamage(1);
    TakeKnockback();
}

void ALPlayerController::TakeDamage(int damage) {
    ALGameManager& game = *ALGameManager::Instance;
    if (!game.loseLife(damage)) return;
    game.finish();
    animator->set("IsFalling", true);
}

void ALPlayerController::TakeKnockback() {
    jump.end();
    animator->set("IsJumping", false);
    animator->set("IsDizziness", true);

    knockedTo = (knockback.running() ? knockedTo : object().localPosition().x) - knockbackDistance;
    knockback.end();
    knockback = moveLocalTo(object(), Axis::x, knockedTo, knockbackDuration).ease(Ease::OutQuad);
    knockback.then(*this, [this] {
        if (!isJumping) animator->set("IsDizziness", false);
    });
}

// ---- The game

void ALGameManager::begin(int) {
    startQuiz(0, alPlayer->maxHealth);
    GuidancePanel->setOn(true);
    Source->playOnce(StartGameClip);
}

void ALGameManager::StartGame() {
    isPlaying = true;
    GuidancePanel->setOn(false);
}

void ALGameManager::frame() {
    QuizGame::frame();
    if (!GetIsPlaying()) return nextItemIn.reset();

    Rectangle& ground = *bricks->rectangle();
    const Vec2 at = ground.anchoredPosition();
    ground.setAnchoredPosition({wrapped(at.x - item->speed * frameTime(), brickWidth), at.y});

    if (!nextItemIn) nextItemIn = randomFloat(minSpawnInterval, maxSpawnInterval);
    if ((*nextItemIn -= frameTime()) > 0) return;
    nextItemIn.reset();
    const bool upper = randomFloat() >= 0.5f;
    spawn(ALItem::ItemType(randomInt(0, 2)), upper);
}

ALItem& ALGameManager::spawn(ALItem::ItemType type, bool upper) {
    Ref<Object> made = copy(item->object(), GamePanel);
    made->setPosition((upper ? upperSpawnPoint : lowerSpawnPoint)->position());
    made->setOn(true);
    const Tones content = type == ALItem::ItemType::Tone ? pick(tones) : Tones{BombClip, BombSprite};
    ALItem& spawned = *made->get<ALItem>();
    spawned.SetItem(type, content.ToneSprite, content.ToneClip);
    return spawned;
}

void ALGameManager::touched(ALItem& touched) {
    if (isOver) return;
    const bool isTone = touched.itemType == ALItem::ItemType::Tone;
    Ref<Object> effect = copy(*(isTone ? sparks : blast), GamePanel);
    effect->setPosition(touched.object().position());
    effect->setOn(true);
    destroyAfter(effect, effectSeconds);

    if (isTone) {
        setScore(score() + touched.scoreValue);
        round.add(playTone(touched.ItemClip));
    } else {
        alPlayer->PlayerHit();
        Source->playOnce(touched.ItemClip);
    }
    destroy(touched.object());
}

Routine ALGameManager::playTone(Sound tone) {
    Source->playOnce(GetItemClip);
    co_await seconds(tone.length());
    Source->playOnce(tone);
}

}  // namespace literacy::tone_jumper
