#pragma once
#include "engine/media/sound.h"
#include "games/match/pouring/liquid_glass.h"

namespace match::liquid_sort {

class ColorSortPuzzleGameManager;

// A test tube. It pours its top colour layer by layer, and only where all of it has room.
class ColorSortPuzzleTubeController : public Component {
public:
    Ref<pouring::LiquidGlass> glass;
    Ref<Object> look, lip, cork;
    Sound pourClip, fullClip, refusedClip;

    pouring::Tube colorsInTube;
    bool isrotating = false;

    void begin(ColorSortPuzzleGameManager& manager, pouring::Tube colors);
    bool isFull() const { return pouring::isComplete(colorsInTube); }
    bool isReceiving() const { return !promised.empty() || ColorLerp < 1; }
    void setLifted(bool lifted);
    void PourColor(ColorSortPuzzleTubeController& OtherTube);

    void pointerDown(const Pointer&) override;
    void frame() override;
    FIELDS(glass, look, lip, cork, pourClip, fullClip, refusedClip)

private:
    bool CheckCapacity(const pouring::Tube& source) const;
    void AddColor();
    void RotateTube();
    void pourOn();
    void endPour();
    void place(Vec2 position);
    void showGlass();

    Ref<ColorSortPuzzleGameManager> GM;
    Ref<ColorSortPuzzleTubeController> NextTube;
    Vec2 Pos{0};
    pouring::Tube promised;  // still in the tubes that pour into this one
    float rotationLerp = 0;  // of the layer that drains
    float ColorLerp = 1;     // of the newest layer
    float growing = 0;       // units that were still missing when the newest one began

    // The tube is at its new place at once; its picture glides after it.
    Vec2 lag{0};
    float shownAngle = 0;
};

}  // namespace match::liquid_sort
