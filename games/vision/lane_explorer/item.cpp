/*
 * Gives an item its kind and settles what happens when it meets something. SetItem() fixes kind,
 * speed and looks, frame() moves it, and overlapEnter() sorts contacts by tag: the finish removes
 * it, the explorer leads to touched(), a shot to hitBy(). Collected or beaten items leave through
 * vanish(), while a deadly touch ends in the manager's GameOver().
 */
#include "games/vision/lane_explorer/item.h"

#include "engine/base/format.h"
#include "engine/draw/animator.h"
#include "engine/media/sound.h"
#include "engine/physics/events.h"
#include "games/kit/glasses.h"
#include "games/vision/lane_explorer/lane_explorer.h"

namespace vision::lane_explorer {
namespace {
constexpr float slowest = 0.5f, fastest = 1.5f;
constexpr int mostHits = 2;
constexpr int leastTreasure = 2, mostTreasure = 4;

// The states of item.states, by kind. A child tells the kinds by their motion too.
constexpr const char* motions[] = {"Chest", "Monster", "Obstacle", "Weapon"};
}  // namespace

void WobbletarnItem::SetItem(ItemType type, const std::vector<Picture>& sprites) {
    Type = type;
    Speed = randomFloat(slowest, fastest);
    SpriteRenderer->picture = pick(sprites);
    SpriteRenderer->color = randomEyeColor();
    // The upper bound is exclusive, so a monster takes 1 or 2 hits. GuaiWuBlood counts down, and
    // _guaiWuBlood keeps the first number for the reward.
    if (Type == ItemType::GuaiWu) GuaiWuBlood = _guaiWuBlood = randomInt(1, mostHits + 1);
    // The kind's number is the index, so motions must keep the order of ItemType.
    get<Animator>()->play(motions[int(Type)]);
}

void WobbletarnItem::frame() { object().move(MovementDirection * Speed * frameTime()); }

void WobbletarnItem::overlapEnter(const Overlap& overlap) {
    if (overlap.other.tag == "Finish") destroy(object());
    else if (overlap.other.tag == "Player") touched(overlap.other);
    else if (overlap.other.tag == "Respawn") hitBy(overlap.other);
}

void WobbletarnItem::touched(Object& explorer) {
    if (Type == ItemType::BaoXiang) return openChest();
    if (Type == ItemType::Wuqi) {
        manager->WuQiCount++;
        return vanish(1, "fx/power-up");
    }
    playOnce(findSound("fx/lost-life"));
    // The burst needs the explorer's place and colour, so it comes before he is destroyed.
    manager->burstAt(explorer.position(), explorer.get<WobbletarnPlayer>()->look->color);
    destroy(explorer);
    manager->GameOver();
}

void WobbletarnItem::hitBy(Object& shot) {
    // Returning before the shot is destroyed lets it fly on through ammunition to whatever is
    // behind.
    if (Type == ItemType::Wuqi) return;
    destroy(shot);
    if (Type == ItemType::BaoXiang) return openChest();
    if (Type == ItemType::ZangAi) return playOnce(findSound("fx/blocked"));

    // A monster of 2 drops to 1 at the first shot and only flinches. The second brings it to 0 and
    // pays 2 points.
    if (--GuaiWuBlood > 0) {
        playOnce(findSound("fx/hit"));
        return get<Animator>()->trigger("Hit");
    }
    manager->AddScore(_guaiWuBlood);
    vanish(_guaiWuBlood, "fx/match");
}

void WobbletarnItem::openChest() {
    const int treasure = randomInt(leastTreasure, mostTreasure + 1);
    manager->AddScore(treasure);
    vanish(treasure, "fx/coin");
}

void WobbletarnItem::vanish(int gain, const char* sound) {
    playOnce(findSound(sound));
    manager->burstAt(object().position(), SpriteRenderer->color, "+" + toText(gain));
    destroy(object());
}

}  // namespace vision::lane_explorer
