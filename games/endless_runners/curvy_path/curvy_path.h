#pragma once
// Curvy path: swipes lead a ball along an endless road, through balls of its own colour and past the others.
#include "games/endless_runners/curvy_path/curvy_parts.h"

namespace endless_runners::curvy_path {

class CurvyPath_PlayerController;

class CurvyPath_GameManager : public RunnerGame {
public:
    Runner& runner() const override { return curvyPath(); }

    float width = 50, lenght = 25;                       // of the road, and of one of its pieces
    int limitPlane = 60;                                 // pieces after the first one
    float spacing = 12;                                  // between the lanes
    float speed = 200;                                   // units a second
    float increaseSpeedRatio = 0.05f, limitSpeed = 300;  // at each slope
    float swipeForce = 2000;                             // for each pixel
    float timeCreateBall = 0.5f;                         // seconds from one row to the next
    Color planeFirstColor = Color::white, planeSecondColor{0.5f, 0.5f, 0.5f};
    Color color1{1, 0.92156863f, 0.015686275f}, color2{0, 1, 0}, color3{1, 0, 0};
    std::vector<Color> SkyColors;
    float timeIndex = 0.3f;  // seconds from one of them to the next
    Ref<CurvyPath_PlayerController> playerController;

    Color colorOf(int number) const { return number == 1 ? color1 : number == 2 ? color2 : color3; }
    void SkyRandColor();

    void created() override;
    void begin(int level) override;
    FIELDS_OF(RunnerGame, width, lenght, limitPlane, spacing, speed, increaseSpeedRatio, limitSpeed,
              swipeForce, timeCreateBall, planeFirstColor, planeSecondColor, color1, color2, color3,
              SkyColors, timeIndex, playerController)

private:
    size_t colorIndex = 0;
};

class CurvyPath_UIManager : public RunnerScreens {
public:
    Runner& runner() const override { return curvyPath(); }
    FIELDS_OF(RunnerScreens)
};

}  // namespace endless_runners::curvy_path
