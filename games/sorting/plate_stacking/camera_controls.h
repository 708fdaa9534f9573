#pragma once
// Turning the table and zooming. The first level has neither, and the second one teaches both.
#include "games/sorting/sorting_kit/manager.h"

namespace sorting::plate_stacking {

class PlateStackedInputManager : public Component {
public:
    static inline Ref<PlateStackedInputManager> instance;
    Ref<Object> _point;  // what is turned; the camera hangs on it

    void RotateTutorial();

    void created() override;
    void frame() override;
    FIELDS()

private:
    void readTouch(float seconds);

    float theSpeed = 0;  // pixels a second
    float sinceMove = 0;
    bool rotateTut = false;
};

class PlateStackedScrollAndPinch : public Manager<PlateStackedScrollAndPinch> {
public:
    Ref<Object> TutorialForRotateAndZoom;
    std::vector<Ref<Object>> TutorialStepsForRotateAndZoom;
    float zoomOutMin = 30, zoomOutMax = 80;  // of the camera's size
    float CurrentZoom = 0;

    void zoom(float increment);
    void NextTutorialStep(int curId);  // only the one that is due

    void started() override;
    void frame() override;
    FIELDS(TutorialForRotateAndZoom, TutorialStepsForRotateAndZoom, zoomOutMin, zoomOutMax)

private:
    int tutIdx = 0;
};

}  // namespace sorting::plate_stacking
