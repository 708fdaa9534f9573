#pragma once
// Small things that obstacles and pictures do by themselves.
#include "engine/base/json.h"
#include "engine/draw/camera.h"
#include "engine/draw/model.h"
#include "engine/ui/image.h"

namespace jump::speed_box {

// To and fro between where it is and another value.
struct SpeedBox_Dynamic {
    bool Enable = false;
    Vec3 To{0};
    float Lerp = 1;
    float Delay = 0;          // seconds at each end
    bool AutoRotate = false;  // turns on and on instead, by To and Lerp in a sixtieth of a second
    RECORD(Enable, To, Lerp, Delay, AutoRotate)
};

struct SpeedBox_DynamicInfo {
    Ref<Object> Transform;
    SpeedBox_Dynamic Position, Rotation, Scale;
    RECORD(Transform, Position, Rotation, Scale)
};

class SpeedBox_ObstacleDynamic : public Component {
public:
    std::vector<SpeedBox_DynamicInfo> Objects;
    void enabled() override;
    void lateFrame() override;
    FIELDS(Objects)

private:
    struct Course {
        Vec3 start{0};
        bool back = false;
        float waits = 0;
        std::optional<Vec3> goal(const SpeedBox_Dynamic& how);
        void reached(const SpeedBox_Dynamic& how, float distance);
    };
    struct Courses {
        Course place, turn, size;
    };
    std::vector<Courses> courses;
};

class SpeedBox_AutoRotate : public Component {
public:
    float Speed = 10;  // degrees a second about z
    void lateFrame() override;
    FIELDS(Speed)
};

// Its model glides from colour to colour.
class SpeedBox_ColorChanger : public Component {
public:
    std::vector<Color> ColorArray;
    float Lerp = 5, ColorRate = 3;
    void started() override;
    void frame() override;
    FIELDS(ColorArray, Lerp, ColorRate)

private:
    std::optional<Color> goal;
};

// Hides its object some time after each showing.
class SpeedBox_DesactiveInTime : public Component {
public:
    float Time = 1;  // after the first second
    bool FadeImage = false;
    void enabled() override { hideInTime(); }
    FIELDS(Time, FadeImage)

private:
    Routine hideInTime();
};

// Shows what its camera sees upside down.
class SpeedBox_InvertCamera : public Component {
public:
    void enabled() override;
    void disabled() override;
    FIELDS()

private:
    Ref<Object> shown;
};

// Makes one mesh of all models below it.
class SpeedBox_CombineMesh : public Component {
public:
    void DoCombine();
    FIELDS(DoCombine)
};

}  // namespace jump::speed_box
