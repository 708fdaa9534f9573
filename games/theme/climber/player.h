#pragma once
#include "engine/draw/camera.h"
#include "engine/draw/sprite.h"
#include "engine/physics/body.h"

namespace theme::climber {

// The character. It bounces by itself; the child steers and shoots. Its place is that of its feet.
class Scribblehop_Player : public Component {
public:
    struct Poses {
        Picture normal, left, right;
        bool mirrored = false;  // the left one is the right one turned round
    };

    Ref<Camera> view;
    Ref<Sprite> PlayerSR;
    Ref<Object> bulletSpawnPos;
    std::vector<Ref<Object>> used;  // what shows on it during a flight, by the power-up's kind
    float MoveSpeed = 7;            // units a second

    void SetInitConfig(Poses poses);
    void LeftArrow() { steer(-1); }
    void RightArrow() { steer(1); }
    void DownArrow() { steer(0); }
    void Fire();
    void Jump(float factor);

    bool sinking() const { return get<Body>()->velocity.y < 0; }
    bool carried() const { return get<Body>()->type == BodyType::kinematic; }
    void setCarried(bool on);  // nothing touches it meanwhile

    void frame() override;
    void overlapStay(const Overlap& overlap) override;
    FIELDS(view, PlayerSR, bulletSpawnPos, used, MoveSpeed, LeftArrow, RightArrow, DownArrow, Fire)

private:
    void steer(int way);
    void move();
    Routine coolDown();

    Poses poses;
    int heading = 0;     // -1 left, 1 right
    int byKeys = 0;      // the same, of the keys or the gamepad
    bool IsFire = true;  // it may shoot
};

// On the camera: it rises with the character and never sinks.
class Scribblehop_FollowTarget : public Component {
public:
    Ref<Object> Target;
    Ref<Object> floor;     // is kept at the view's lower edge
    float floorDepth = 6;  // or so far below its middle, where the view is smaller
    float damoTime = 0.5f;

    void lateFrame() override;
    FIELDS(Target, floor, floorDepth, damoTime)

private:
    float velocity = 0;
};

}  // namespace theme::climber
