#pragma once
// What a level consists of while it is played.
#include "engine/draw/line.h"
#include "engine/draw/sprite.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/ui/joystick.h"

namespace reaction::crazy_sushi {

class CrazySBall : public Component {
public:
    Ref<Sprite> imBall;
    Ref<Object> EFBoom;  // splashes in the ball's colour
    std::vector<Picture> ListSprite;
    std::vector<Color> ListColor;  // in the same order
    Color ColorBall = Color::white;

    void started() override;
    void overlapEnter(const Overlap& overlap) override;
    FIELDS(imBall, EFBoom, ListSprite, ListColor)

private:
    void cut(Vec2 along);
};

// Pours so many balls, one after the other.
class CrazySAddBallControl : public Component {
public:
    int numBall = 1;
    Ref<Object> TemplateBall;
    float timeDelay = 0.1f;
    int tempBall = 0;

    bool empty() const { return tempBall >= numBall; }
    void frame() override;
    FIELDS(numBall, TemplateBall, timeDelay)
};

class CrazySRotate : public Component {
public:
    float speed = 60;  // degrees a second
    Ref<Body> _Parent;

    void frame() override { _Parent->spin = speed; }
    FIELDS(speed, _Parent)
};

// One throw: aimed with the joystick, it flies as its dots show and bounces off the trays.
class CrazySBladeControl : public Component {
public:
    static inline Ref<CrazySBladeControl> Instance;

    Ref<Joystick> _joy;
    Ref<Object> BulletPos;
    float ForceBullet = 10;  // its speed at full pull
    Ref<Object> TemplatePoin, parentPoin;
    int numPoint = 20;
    Ref<Collider> rim;  // which bounces; its edge only cuts
    bool isDrag = false;

    bool thrown() const { return flying; }
    void BladeDown();
    void BladeUp();

    void created() override { Instance = *this; }
    void started() override;
    void frame() override;
    void contactEnter(const Contact& contact) override;
    void overlapEnter(const Overlap& overlap) override;
    FIELDS(_joy, BulletPos, ForceBullet, TemplatePoin, parentPoin, numPoint, rim)

private:
    void showWay(Vec2 pull);
    void tire();

    std::vector<Ref<Object>> arrPoint;
    Vec2 _direction{0};
    float _progress = 0;
    bool flying = false;
    float flight = 0, still = 0;  // seconds
};

}  // namespace reaction::crazy_sushi
