/*
 * Runs the endless three-lane round. A timer takes items from a pool at the right edge, each item
 * moves itself left, and its overlaps decide what happens: a star hits it, the knight meets it,
 * and anything else just removes it. Items report back to the manager, which holds score and
 * charges, while the knight spends charges on stars and keeps a list of them. Pooled items are
 * switched off for reuse, whereas stars are copies that get destroyed, so the end of a round has
 * to clear them separately.
 */
#include "games/vision/three_lane_shooter/three_lane_shooter.h"

#include "engine/physics/events.h"
#include "games/kit/glasses.h"
#include "games/vision/simultaneous/play_field.h"

namespace vision::three_lane_shooter {

namespace {
// In the order of ItemState, from Weapon to Food, and adding up to 1.
constexpr float _probabiliti[] = {0.3f, 0.1f, 0.1f, 0.25f, 0.25f};  // by kind
// Together these put successive items 4 units apart.
constexpr float spawnSeconds = 2, _speed = 2;
constexpr float playerFromEdge = 2;
constexpr int chargesPerPickup = 5, foodPoints = 1, hitPoints = 2, smallEnemyCost = 1, bigEnemyCost = 2;
// A star covers 4 units in 2 seconds and makes three full turns on the way.
constexpr float shotReach = 4, shotSeconds = 2, shotSpin = -1080;
constexpr int sparksPerBurst = 12;
}  // namespace

// ---- The game

void AIGameManager::created() { PoolProduct = Pool(Product, Ref<Object>(object())); }

// Places everything from the visible width, so that items appear one unit beyond the right edge
// and the wall stands one unit beyond the left one, on any screen shape.
void AIGameManager::GameStart() {
    setWeapon(0);
    const float _wide = viewCorner().x;
    Wall->setPosition(Vec2(-1 - _wide, 0));
    object().setPosition(Vec2(_wide + 1, laneGap));
    player->object().setPosition(Vec2(playerFromEdge - _wide, player->object().position().y));

    const auto colors = eyeColorPair();
    player->looks->getBelow<Sprite>()->color = colors[0];
    itemColor = colors[1];
    // The first item comes at once. The timer belongs to the round and keeps ticking during a
    // pause, so the check inside is what holds items back.
    round.add(every(0, spawnSeconds, [this] {
        if (running()) spawn();
    }));
}

Ref<AIProduct> AIGameManager::spawn() {
    // The manager's object stands at the top lane, and the random step goes down from there.
    const Vec3 place = object().position() - Vec3(0, laneGap * float(randomInt(0, laneCount)), 0);
    Ref<AIProduct> item = PoolProduct.take(place)->get<AIProduct>();
    // A pooled item still has the kind and picture of its last use, so both are set anew.
    item->become(AIProduct::ItemState(pickWeighted(_probabiliti)));
    item->looks->color = itemColor;
    return item;
}

void AIGameManager::setWeapon(int charges) {
    _weapon = charges;
    TextWeapon->text = std::to_string(charges);
}

void AIGameManager::ended(bool) { player->clearShots(); }

void AIGameManager::leaving(bool toStartPage) {
    SimultaneousVisionUI::leaving(toStartPage);
    player->clearShots();
    PoolProduct.giveAllBack();
}

// ---- What comes along

void AIProduct::become(ItemState kind) {
    _itemState = kind;
    // Without this a reused big enemy would fall at its first hit.
    isLate = false;
    looks->picture = GetProducts.Sprites.at(size_t(kind));
}

void AIProduct::frame() {
    if (Manager->running()) object().move({-_speed * frameTime(), 0, 0});
}

void AIProduct::overlapEnter(const Overlap& overlap) {
    if (!overlap.other.shown()) return;  // a star that has just been spent on another one
    if (overlap.other.name == "Weapon(Clone)") {
        // Switching the star off at once lets it hit one item only: a second item overlapping it
        // in the same step leaves at the check above.
        overlap.other.setOn(false);
        return takeHit();
    }
    if (overlap.other.tag == "Player") meetPlayer();
    object().setOn(false);
}

void AIProduct::meetPlayer() {
    burst();
    if (_itemState == ItemState::Weapon || _itemState == ItemState::Food) Manager->player->rejoice();
    else Manager->player->flinch();

    switch (_itemState) {
        case ItemState::Weapon:
            playOnce(ClipGetWeapon);
            return Manager->setWeapon(Manager->Weapon() + chargesPerPickup);
        case ItemState::Food:
            playOnce(ClipEat);
            return Manager->setScore(Manager->Score() + foodPoints);
        case ItemState::Barrier:
            playOnce(ClipCrash);
            return Manager->GameOver();
        case ItemState::EnemyBig:
        case ItemState::EnemySmall:
            playOnce(ClipHurt);
            return Manager->setScore(Manager->Score() -
                                     (_itemState == ItemState::EnemyBig ? bigEnemyCost : smallEnemyCost));
    }
}

void AIProduct::takeHit() {
    // A wall swallows the star and stays. Every other kind can be shot for points, even food and
    // charges, which are then lost to the knight.
    if (_itemState == ItemState::Barrier) {
        playOnce(ClipBlocked);
        return;
    }
    playOnce(ClipHit);
    // The first hit only marks the big enemy and earns nothing. The second passes this block and
    // scores.
    if (_itemState == ItemState::EnemyBig && !isLate) {
        isLate = true;
        looks->picture = GetProducts.dizzy;
        punchTurn(looks->object(), {0, 0, -20}, 0.4f);
        return;
    }
    burst();
    Manager->setScore(Manager->Score() + hitPoints);
    object().setOn(false);
}

void AIProduct::burst() {
    Manager->sparks->object().setPosition(object().position());
    Manager->sparks->setColor(looks->color);
    Manager->sparks->emit(sparksPerBurst);
}

// ---- The knight

void AIPlayer::Attack() {
    if (Manager->IsPause() || Manager->Weapon() <= 0) return;
    Manager->setWeapon(Manager->Weapon() - 1);
    playOnce(ClipFireWeapon);

    Ref<Object> shot = copy(Weapon, Ref<Object>());
    shot->setPosition(object().position());
    shot->get<Sprite>()->color = randomEyeColor();
    // The star destroys itself at the end of its path, so the list can hold references to stars
    // that are gone; the next shot sweeps them out.
    moveTo(*shot, Axis::x, object().position().x + shotReach, shotSeconds).thenDestroy();
    turnBy(*shot, {0, 0, shotSpin}, shotSeconds);
    std::erase_if(shots, [](const Ref<Object>& gone) { return !gone; });
    shots.push_back(shot);
}

void AIPlayer::clearShots() {
    // The list is emptied before the loop, and stars that have already ended are skipped.
    for (auto& shot : std::exchange(shots, {}))
        if (shot) destroy(shot);
}

}  // namespace vision::three_lane_shooter
