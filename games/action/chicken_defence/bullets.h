#pragma once
// What towers throw, and the coins that they earn.
#include "games/action/chicken_defence/monsters.h"

namespace action::chicken_defence {

// Flies after its target, and hits whichever weasel it meets first.
class PeotectChickenBullect : public Component {
public:
    float moveSpeed = 8;  // units a second
    int attackValue = 10;
    std::string effect;

    virtual void launch(Attackable& target) { targetTrans = target; }

    void frame() override;
    void overlapEnter(const Overlap& overlap) override;
    FIELDS(moveSpeed, attackValue, effect)

protected:
    virtual void hit(Attackable& body);
    void DestoryBullect() const { Pool::giveBackToItsPool(object()); }

    Ref<Attackable> targetTrans;
};

// Slows down whom it hits.
class PeotectChickenTshitBullect : public PeotectChickenBullect {
public:
    int towerLevel = 1;
    FIELDS_OF(PeotectChickenBullect, towerLevel)

protected:
    void hit(Attackable& body) override;
};

// Flies straight on through all that it meets.
class PeotectChickenWindmillBullect : public PeotectChickenBullect {
public:
    void launch(Attackable& target) override;

    void frame() override;
    FIELDS_OF(PeotectChickenBullect)

protected:
    void hit(Attackable& body) override;

private:
    Vec2 way{0};
    float timeVal = 0;  // in flight
};

// Hits all that come near where a star has burst.
class PeotectChickenStarBullect : public Component {
public:
    int attackValue = 10;

    void overlapEnter(const Overlap& overlap) override;
    FIELDS(attackValue)
};

class PeotectChickenCoinMove : public Component {
public:
    Ref<WorldText> coinText;
    Ref<Sprite> coinImage;
    std::vector<Picture> coinSprites;  // few, many

    void ShowCoin(int prize);

    FIELDS(coinText, coinImage, coinSprites)
};

}  // namespace action::chicken_defence
