#pragma once
// The four walls, and the box that runs along them.
#include "engine/base/json.h"
#include "engine/draw/animator.h"
#include "games/jump/speed_box/events.h"
#include "games/jump/speed_box/singleton.h"

namespace jump::speed_box {

struct SpeedBox_SidesInfo {
    SpeedBox_LevelSides Side = SpeedBox_LevelSides::Down, Oposite = SpeedBox_LevelSides::Up;
    float YOffSet = 0;      // of a box on this wall, across the tunnel
    Vec3 LevelRotation{0};  // of whoever stands on it
    RECORD(Side, Oposite, YOffSet, LevelRotation)
};

class SpeedBox_ChangerManager : public SpeedBox_Singleton<SpeedBox_ChangerManager> {
public:
    std::vector<SpeedBox_SidesInfo> Sides;  // the box begins on the fourth

    void Change(SpeedBox_LevelSides side, bool byFlip, bool smooth);
    void Flip() { Change(CurrentSide().Oposite, true, true); }
    const SpeedBox_SidesInfo& GetSide(SpeedBox_LevelSides side) const { return Sides.at(placeOf(side)); }
    const SpeedBox_SidesInfo& CurrentSide() const { return Sides.at(current); }
    FIELDS(Sides)

private:
    size_t placeOf(SpeedBox_LevelSides side) const;

    size_t current = 3;
};

constexpr bool isVertical(SpeedBox_LevelSides side) {  // the box stands on or hangs from it
    return side == SpeedBox_LevelSides::Up || side == SpeedBox_LevelSides::Down;
}

// Whoever enters stands on this wall.
class SpeedBox_ChangeDetector : public Component {
public:
    SpeedBox_LevelSides Side = SpeedBox_LevelSides::Down;
    void overlapEnter(const Overlap& overlap) override;
    FIELDS(Side)
};

// In a corner: leads on to the next wall while the child steers towards it.
class SpeedBox_SideLimitDetector : public Component {
public:
    SpeedBox_LevelSides RightChange = SpeedBox_LevelSides::Right, LeftChange = SpeedBox_LevelSides::Down;
    void overlapStay(const Overlap& overlap) override;
    FIELDS(RightChange, LeftChange)
};

class SpeedBox_PlayerController : public SpeedBox_Singleton<SpeedBox_PlayerController> {
public:
    float MoveSpeed = 2;  // in a sixtieth of a second
    float FlipLerp = 6;   // units a second, from wall to wall
    Vec2 HorizontalClamp{-10, 10}, VerticalClamp{-10, 10};
    Ref<ClipPlayer> start;  // how it comes into the tunnel
    Ref<Object> look;       // stands on the present wall

    float MoveDirection = 0;
    bool CanControll = false;

    void DoChanger(bool smooth);

    void created() override;
    void frame() override;
    FIELDS(MoveSpeed, FlipLerp, HorizontalClamp, VerticalClamp, start, look)

private:
    Vec3 across(float value) const;
    Routine WaitInit();
    Routine SetYOffSetSmooth(float value);
    void readTouches();
    void move();

    Routine arriving, crossing;
    size_t fingers = 0;     // as many as steered in the last frame
    double buttonRate = 0;  // no flip before this time
};

}  // namespace jump::speed_box
