/*
 * Towers find a target through overlap events, attack it at intervals, and are built, raised and
 * sold through buttons. PeotectChickenTower holds the target, and the attacking component beside
 * it asks target() in its frame. The buttons work on the cell in game().selectGrid, so it must be
 * set while they run. Towers and bullets come from the game's object resources, and a tower that
 * is sold or raised goes back to its pool.
 */
#include "games/action/chicken_defence/towers.h"

#include "engine/physics/events.h"
#include "games/action/chicken_defence/bullets.h"
#include "games/action/chicken_defence/map.h"
#include "games/kit/thumbs.h"

namespace action::chicken_defence {

namespace {
constexpr int mostLevels = 3;
constexpr float recoil = 0.25f, recoilTime = 0.3f;  // of what throws
const Color affordable = Color::white, tooDear(1, 1, 1, 0.45f);

PeotectChickenTower& selectedTower() { return *game().selectGrid->tower; }
PeotectChickenTowerPersonalProperty& propertyOf(PeotectChickenTower& tower) {
    return *tower.get<PeotectChickenTowerPersonalProperty>();
}

// Expects a selected cell. The template's name is put together from the numbers: tower 2 at level
// 1 is "2TowerSet1".
void place(int towerID, int level) {
    PeotectChickenGridPoint& cell = *game().selectGrid;
    const std::string name = std::to_string(towerID) + "TowerSet" + std::to_string(level);
    cell.tower = game().GetObjectResource(name, cell.object().position())->get<PeotectChickenTower>();
}
}  // namespace

// Takes an id from 1 to 5, which is not checked: 1 costs 100 and 5 costs 450.
int buildPrice(int towerID) {
    constexpr int prices[] = {100, 150, 220, 250, 450};
    return prices[towerID - 1];
}

// ---- Aiming

void PeotectChickenTower::enabled() {
    // A tower from the pool may have stood elsewhere before, so its old target and choice are
    // dropped here.
    attackRangeSr->setOn(false);
    targetTrans = nullptr;
    isTarget = false;
}

Ref<Attackable> PeotectChickenTower::target() {
    // Besides a target that is gone, this drops one that was aimed at by choice once the child has
    // chosen another or none.
    if (targetTrans && (!targetTrans->active() || (isTarget && game().targetTrans != targetTrans))) {
        targetTrans = nullptr;
        isTarget = false;
    }
    return targetTrans;
}

// Runs on entering and on staying, so a tower that lost its target finds another among those still
// within reach. A chosen body replaces a target picked by chance, but not the other way round.
void PeotectChickenTower::consider(const Overlap& overlap) {
    Ref<Attackable> body = overlap.other.get<Attackable>();
    // target() also clears a stale target, which the test of targetTrans below relies on.
    if (!body || !body->active() || (target() && isTarget)) return;
    const bool isChosen = game().targetTrans == body;
    if (!isChosen && (targetTrans || !body->isPrey())) return;
    targetTrans = body;
    isTarget = isChosen;
}

void PeotectChickenTower::overlapExit(const Overlap& overlap) {
    // Others may leave the range without disturbing the aim.
    if (!targetTrans || &targetTrans->object() != &overlap.other) return;
    targetTrans = nullptr;
    isTarget = false;
}

// ---- Attacks

void PeotectChickenTowerPersonalProperty::frame() {
    if (game().isPause()) return;
    Ref<Attackable> target = get<PeotectChickenTower>()->target();
    if (!target) return;
    // Turning comes before the wait, so the head follows its target between shots too.
    if (head) pointUpAlong(*head, target->place() - flat(object().position()));
    // The wait shrinks with the game's speed: 1 second becomes 0.5 at speed 2. Time is not counted
    // without a target, but enabled() starts with the full wait, so at speed 1 or more a new tower
    // fires at its first target at once.
    if ((timeVal += frameTime()) < attackCD / float(game().gameSpeed)) return;
    timeVal = 0;
    Attack(*target);
}

void PeotectChickenTowerPersonalProperty::Attack(Attackable& target) {
    punchScale(*object().find("Head"), Vec3(recoil, -recoil, 0), recoilTime, 2);
    game().PlayEffectMusic("Attack" + std::to_string(get<PeotectChickenTower>()->towerID));
    game().GetObjectResource(bullect, object().position())->get<PeotectChickenBullect>()->launch(target);
}

void PeotectChickenCrystal::enabled() {
    beam->setOn(false);
    attackTimeVal = 0;
}

void PeotectChickenCrystal::frame() {
    if (game().isPause()) return;
    PeotectChickenTower& tower = *get<PeotectChickenTower>();
    Ref<Attackable> target = tower.target();
    beam->setOn(bool(target));
    if (!target) return;
    const Vec2 from = flat(object().position()), way = target->place() - from;
    // The lower bound keeps the division below from failing when the target is right on the tower.
    const float length = std::max(glm::length(way), 0.1f);
    beam->setPosition(from + way / 2.0f);
    pointUpAlong(*beam, way);
    // The beam is centred halfway and stretched to the full distance. It gets thinner as it gets
    // longer: 0.75 wide at length 4, and 0.5 from length 6 on.
    beam->setLocalScale({std::clamp(3 / length, 0.5f, 1.0f), length, 1});
    attackTimeVal += frameTime();
    // The pause between hits is 0.35 seconds at level 1, 0.2 at level 2 and 0.05 at level 3.
    if (attackTimeVal < 0.5f - 0.15f * float(tower.towerLevel)) return;
    attackTimeVal = 0;
    // Hits can come faster than the sound ends, so it is restarted only after it has run out.
    if (SoundSource& sound = *get<SoundSource>(); !sound.playing()) sound.restart();
    game().showEffect(bullect, target->object().position());
    target->TakeDamage(attackValue);
}

// ---- Building

void PeotectChickenButtonTower::frame() {
    text->text = std::to_string(buildPrice(towerID));
    image->color = game().coin > buildPrice(towerID) ? affordable : tooDear;
}

void PeotectChickenButtonTower::BuildTower() {
    if (game().coin <= buildPrice(towerID)) return;
    game().PlayEffectMusic("TowerBulid");
    game().ChangeCoin(-buildPrice(towerID));
    place(towerID, 1);
    game().showEffect("BuildEffect", game().selectGrid->object().position());
    // Comes last, because place and the effect still need the selected cell.
    game().deselect();
}

void PeotectChickenButtonUpLevel::frame() {
    PeotectChickenTower& tower = selectedTower();
    const bool isHighest = tower.towerLevel == mostLevels;
    // The price is that of the present tower: one of 100 is raised for 150 and sold for 50.
    const int price = propertyOf(tower).upLevelPrice();
    text->object().setOn(!isHighest);
    text->text = std::to_string(price);
    image->picture = isHighest ? reachHighestLevel : canUpLevel;
    image->color = isHighest || game().coin >= price ? affordable : tooDear;
}

void PeotectChickenButtonUpLevel::UpLevel() {
    PeotectChickenTower& tower = selectedTower();
    const int price = propertyOf(tower).upLevelPrice();
    if (tower.towerLevel == mostLevels || game().coin < price) return;
    game().PlayEffectMusic("TowerUpdata");
    game().ChangeCoin(-price);
    game().showEffect("UpLevelEffect", tower.object().position());
    Pool::giveBackToItsPool(tower.object());
    // This overwrites the cell's reference to the old tower, so it need not be cleared as after a
    // sale.
    place(tower.towerID, tower.towerLevel + 1);
    game().deselect();
}

void PeotectChickenButtonSellTower::frame() {
    text->text = std::to_string(propertyOf(selectedTower()).sellPrice());
}

void PeotectChickenButtonSellTower::SellTower() {
    PeotectChickenTower& tower = selectedTower();
    game().PlayEffectMusic("TowerSell");
    game().ChangeCoin(propertyOf(tower).sellPrice());
    game().showEffect("BuildEffect", tower.object().position());
    Pool::giveBackToItsPool(tower.object());
    // selectedTower() dereferences the selected cell's tower, so the cell is deselected before its
    // tower is cleared. The reference is taken first to reach the cell afterwards.
    Ref<PeotectChickenGridPoint> cell = game().selectGrid;
    game().deselect();
    cell->tower = nullptr;
}

}  // namespace action::chicken_defence
