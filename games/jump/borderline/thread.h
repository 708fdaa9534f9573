#pragma once
// One stretch of the thread, with all that is sewn on along it.
#include "engine/draw/line.h"
#include "games/jump/borderline/stretch.h"

namespace jump::borderline {

class Borderline_GameManager;

class Borderline_LineManager : public Component {
public:
    float Smoothness = 1;
    Ref<Line> lineRenderer;

    Stretch stretch;
    std::vector<Button> buttons;

    // `before` leads here; without one a game begins.
    void GenCustomPath(Borderline_GameManager& game, Vec2 startPoint, float lastAngle,
                       const Ref<Borderline_LineManager>& before);
    void giveBack();
    FIELDS(Smoothness, lineRenderer)

private:
    void draw(Borderline_GameManager& game, Vec2 startPoint, float lastAngle,
              const Borderline_LineManager* before);
    bool isFair(const Borderline_LineManager* before) const;
    void layStars(Object& layout, const Sewn& thing);
    void laySights(Borderline_GameManager& game, const std::vector<Vec2>& thread,
                   const std::vector<Vec2>& others);

    std::vector<Vec2> sights;
};

// Lies behind the view and takes back the buttons that were passed.
class Borderline_GarbageCollector : public Component {
public:
    void overlapExit(const Overlap& overlap) override;
    FIELDS()
};

}  // namespace jump::borderline
