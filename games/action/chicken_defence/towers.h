#pragma once
// What can be built beside the road, and the buttons for it.
#include "games/action/chicken_defence/monsters.h"

namespace action::chicken_defence {

int buildPrice(int towerID);

// Picks whom to aim at: the child's choice, else whoever came within reach first and is still there.
class PeotectChickenTower : public Component {
public:
    int towerID = 1, towerLevel = 1;
    Ref<Object> attackRangeSr;

    Ref<Attackable> target();

    void enabled() override;
    void overlapEnter(const Overlap& overlap) override { consider(overlap); }
    void overlapStay(const Overlap& overlap) override { consider(overlap); }
    void overlapExit(const Overlap& overlap) override;
    FIELDS(towerID, towerLevel, attackRangeSr)

private:
    void consider(const Overlap& overlap);

    Ref<Attackable> targetTrans;
    bool isTarget = false;  // it is the child's choice
};

class PeotectChickenTowerPersonalProperty : public Component {
public:
    float attackCD = 1;  // seconds
    int price = 100;
    Ref<Object> head;     // turns to the target; none for those that don't turn
    std::string bullect;  // a template's name

    int sellPrice() const { return price / 2; }
    int upLevelPrice() const { return price * 3 / 2; }

    void enabled() override { timeVal = attackCD; }
    void frame() override;
    FIELDS(attackCD, price, head, bullect)

protected:
    virtual void Attack(Attackable& target);

    float timeVal = 0;
};

// Holds a beam on its target.
class PeotectChickenCrystal : public PeotectChickenTowerPersonalProperty {
public:
    Ref<Object> beam;
    int attackValue = 1;

    void enabled() override;
    void frame() override;
    FIELDS_OF(PeotectChickenTowerPersonalProperty, beam, attackValue)

private:
    float attackTimeVal = 0;
};

class PeotectChickenButtonTower : public Component {
public:
    int towerID = 1;
    Ref<Sprite> image;
    Ref<WorldText> text;

    void BuildTower();

    void frame() override;
    void pointerClick(const Pointer&) override {
        if (game().running()) BuildTower();
    }
    FIELDS(towerID, image, text)
};

class PeotectChickenButtonUpLevel : public Component {
public:
    Ref<Sprite> image;
    Ref<WorldText> text;
    Picture canUpLevel, reachHighestLevel;

    void UpLevel();

    void frame() override;
    void pointerClick(const Pointer&) override {
        if (game().running()) UpLevel();
    }
    FIELDS(image, text, canUpLevel, reachHighestLevel)
};

class PeotectChickenButtonSellTower : public Component {
public:
    Ref<WorldText> text;

    void SellTower();

    void frame() override;
    void pointerClick(const Pointer&) override {
        if (game().running()) SellTower();
    }
    FIELDS(text)
};

}  // namespace action::chicken_defence
