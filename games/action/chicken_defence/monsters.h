#pragma once
// Whom towers aim at: weasels on the road, and things that lie in the way.
#include "games/action/chicken_defence/chicken_defence.h"

namespace action::chicken_defence {

class PeotectChickenGridPoint;

class Attackable : public Component {
public:
    Ref<Object> bar, slider;  // how much of it is left, once it was hit

    int HP = 1, currentHP = 1, prize = 0;

    Vec2 place() const { return flat(object().position()); }
    virtual void TakeDamage(int points) = 0;
    virtual bool isPrey() const = 0;  // now, for whatever is thrown

    void pointerClick(const Pointer&) override;
    FIELDS(bar, slider)

protected:
    void showBar() const;
    void vanish(bool paysCoins);
};

class PeotectChickenMonster : public Attackable {
public:
    Ref<Sprite> rim, coat, face, hat;
    std::vector<Color> coats;   // by its number
    std::vector<Picture> hats;  // from the second on
    Ref<Object> TshitGo;        // it is slowed down

    int monsterID = 1;
    float moveSpeed = 1;

    void setOut(int id);
    void TakeDamage(int points) override;
    bool isPrey() const override { return true; }
    void DecreaseSpeed(float debuffTime, float debuffValue);

    void frame() override;
    FIELDS_OF(Attackable, rim, coat, face, hat, coats, hats, TshitGo)

private:
    void faceAlong();
    void CancelDecreaseDebuff();
    void DestoryMonster(bool reachedNest);

    size_t roadPointIndex = 1;
    float slowedFor = 0;  // seconds to go
};

class PeotectChickenItem : public Attackable {
public:
    void lieOn(PeotectChickenGridPoint& cell);
    void TakeDamage(int points) override;
    bool isPrey() const override { return game().targetTrans == *this; }

    void frame() override;
    FIELDS_OF(Attackable)

private:
    Ref<PeotectChickenGridPoint> gridPoint;
    float barFor = 0;  // seconds to go
};

}  // namespace action::chicken_defence
