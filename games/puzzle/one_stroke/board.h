#pragma once
// The figure on the screen, and the finger that draws it.
#include "engine/draw/line.h"
#include "engine/draw/sprite.h"
#include "engine/draw/world_text.h"
#include "engine/media/sound.h"
#include "engine/world/signal.h"
#include "games/kit/held_finger.h"
#include "games/puzzle/one_stroke/stroke.h"

namespace puzzle::one_stroke {

struct Theme {
    Color dotColor, drawingLineColor, lineColor;
    RECORD(dotColor, drawingLineColor, lineColor)
};

// A dot that swells and fades, again and again.
class OneLine_DotAnimation : public Component {
public:
    float targetScale = 2, scalingSpeed = 1.5f;

    void showAt(Vec2 place, Color color);  // from its smallest
    bool swell(float seconds);             // whether it has begun anew

    void frame() override;
    FIELDS(targetScale, scalingSpeed)

private:
    void pose();
    float scale = 0;
};

// One edge.
class OneLine_WaysUI : public Component {
public:
    Ref<Line> line;
    Ref<Line> casing;      // below a red edge, which would be lost on the dark board
    Ref<WorldText> count;  // on it: the passes that it still needs
    Ref<Object> arrow;
    Sound lineClips, passClip;

    void lay(const OneLine_Ways& edge);
    void chageColor(int passesLeft, Color connected, float pitch);  // after a pass
    void takeBack(int passesLeft);

    FIELDS(line, casing, count, arrow, lineClips, passClip)

private:
    void showLeft(int passes);
    OneLine_Ways way;
};

class OneLine_PathReader : public Component {
public:
    std::vector<Theme> themes;
    Ref<OneLine_WaysUI> edgeTemplate;
    Ref<Sprite> dotTemplate;
    Ref<Line> linePath;  // from the last dot to the finger
    Ref<OneLine_DotAnimation> marker, dotAnim;
    Sound touchClip, undoClip;
    Signal<> onComplete;

    void createWay(Figure figure);
    void followPointer();  // in every frame of play
    void letGo();
    void revertConnection();
    void ShowAnimationOnAllNodes();

    const Stroke& stroke() const { return drawn; }
    Object& dot(int number) const { return *dots.at(number); }

    FIELDS(themes, edgeTemplate, dotTemplate, linePath, marker, dotAnim, touchClip, undoClip)

private:
    Vec2 placeOf(int number) const { return flat(dot(number).position()); }
    bool reaches(Vec2 point, int number) const;
    bool drawToTarget(Vec2 point);
    void press(Vec2 point);
    void beginLine(int from);

    HeldFinger finger;
    Stroke drawn;
    Theme theme;
    std::vector<Ref<OneLine_WaysUI>> edges;
    std::map<int, Ref<Object>> dots;
    std::vector<Pass> targets;  // they outlast the finger, so that a tap on the next dot draws too
    bool isLineStarted = false;
};

}  // namespace puzzle::one_stroke
