/*
 * Moves the weasels along the road and handles hits on them and on the items beside it. Both kinds
 * share the health bar, the tap that makes them a target, and vanish, which pays, shows an effect
 * and returns the object to its pool. Since objects are used again, setOut and lieOn must set up
 * what the last use has changed.
 */
#include "games/action/chicken_defence/monsters.h"

#include "engine/base/smoothing.h"
#include "games/action/chicken_defence/bullets.h"
#include "games/action/chicken_defence/map.h"

namespace action::chicken_defence {

namespace {
constexpr float arrivedWithin = 0.01f;
constexpr float barTime = 3;  // on an item, after the last hit

// Of two that overlap, the lower one is in front as a whole.
Vec3 standing(Vec2 at) { return deep(at, at.y * 0.02f + at.x * 0.01f - 1); }
}  // namespace

// ---- Both

void Attackable::pointerClick(const Pointer&) {
    if (game().running()) game().choose(*this);
}

void Attackable::showBar() const {
    bar->setOn(currentHP < HP);
    // A hit may take the points below 0, and without the limit the bar would grow to the other
    // side.
    slider->setLocalScale({float(std::max(currentHP, 0)) / float(HP), 1, 1});
}

void Attackable::vanish(bool paysCoins) {
    // The target is given up before the object goes to its pool, or the towers would go on aiming
    // at it.
    if (game().targetTrans == *this) game().HideSignal();
    if (paysCoins) {
        game()
            .GetObjectResource("CoinCanvas", object().position())
            ->get<PeotectChickenCoinMove>()
            ->ShowCoin(prize);
        // ShowCoin is given the prize to show; the coins are added here.
        game().ChangeCoin(prize);
    }
    game().showEffect(paysCoins ? "DestoryEffect" : "CreateEffect", object().position());
    Pool::giveBackToItsPool(object());
}

// ---- Weasels

void PeotectChickenMonster::setOut(int id) {
    monsterID = id;
    HP = currentHP = game().stage().monsterHP(id);
    prize = 20 * id;
    // Point 0 is where the weasel starts, so it heads for point 1, and the road needs at least
    // two.
    roadPointIndex = 1;
    coat->color = coats[size_t(id - 1)];
    hat->object().setOn(id > 1);
    // Number 1 wears no hat, so number 2 has the first in the list.
    if (id > 1) hat->picture = hats[size_t(id - 2)];
    CancelDecreaseDebuff();
    showBar();
    faceAlong();
}

void PeotectChickenMonster::faceAlong() {
    const float way = game().mapMaker->monsterPathPos[roadPointIndex].x - place().x;
    // On a stretch straight up or down there is no side to face, and the weasel keeps the one it
    // had.
    if (std::abs(way) > arrivedWithin)
        for (auto& part : {rim, coat, face, hat}) part->flipX = way < 0;
}

void PeotectChickenMonster::frame() {
    if (game().isPause()) return;
    const std::vector<Vec2>& road = game().mapMaker->monsterPathPos;
    const Vec2 goal = road[roadPointIndex];
    // Lower places get a smaller depth, which is nearer: y = -2 gives -1.04 and y = 2 gives -0.96
    // at x = 0.
    object().setPosition(
        standing(stepTowards(place(), goal, frameTime() * moveSpeed * float(game().gameSpeed))));
    // True only in the frame in which the time runs out; at 0 the first test already stops it.
    if (slowedFor > 0 && (slowedFor -= frameTime()) <= 0) CancelDecreaseDebuff();
    if (glm::distance(place(), goal) > arrivedWithin) return;
    if (++roadPointIndex < road.size()) faceAlong();
    else DestoryMonster(true);
}

// With nothing left it still holds out until the next hit.
void PeotectChickenMonster::TakeDamage(int points) {
    currentHP -= points;
    showBar();
    // A weasel with 89 points that takes 89 walks on with an empty bar until it is hit again.
    if (currentHP >= 0) return;
    game().PlayEffectMusic("Monster" + std::to_string(monsterID));
    DestoryMonster(false);
}

// Hits don't add up: each one only begins its time anew.
void PeotectChickenMonster::DecreaseSpeed(float debuffTime, float debuffValue) {
    // Number 3 slowed by 1 goes at 2, and further hits leave it there until the time is over.
    if (slowedFor <= 0) moveSpeed -= debuffValue;
    slowedFor = debuffTime;
    TshitGo->setOn(true);
}

void PeotectChickenMonster::CancelDecreaseDebuff() {
    slowedFor = 0;
    // The speed is set from the number, not added back, so monsterID must be set before this is
    // called.
    moveSpeed = float(monsterID);
    TshitGo->setOn(false);
}

void PeotectChickenMonster::DestoryMonster(bool reachedNest) {
    vanish(!reachedNest);
    // Counts those that arrive as well as those driven away.
    game().finished();
    if (reachedNest) game().DecreaseHP();
}

// ---- Things in the way

void PeotectChickenItem::lieOn(PeotectChickenGridPoint& cell) {
    gridPoint = cell;
    const int kind = cell.gridState.itemID;
    get<Sprite>()->picture = (*game().items)[size_t(kind - 1)].picture(game().stage().isBlue);
    HP = currentHP = game().stage().itemHP(kind);
    prize = game().stage().itemPrize(kind);
    showBar();
}

void PeotectChickenItem::frame() {
    if (barFor > 0 && (barFor -= frameTime()) <= 0) bar->setOn(false);
}

void PeotectChickenItem::TakeDamage(int points) {
    currentHP -= points;
    showBar();
    barFor = barTime;
    // Unlike a weasel, an item is gone at exactly 0.
    if (currentHP > 0) return;
    game().PlayEffectMusic("Item");
    // Frees the cell, so a tower can stand there if the ground allows building.
    gridPoint->gridState.hasItem = false;
    vanish(true);
}

}  // namespace action::chicken_defence
