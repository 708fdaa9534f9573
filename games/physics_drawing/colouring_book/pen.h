#pragma once
#include "games/kit/drawn_stroke.h"
#include "games/physics_drawing/colouring_book/contents.h"
#include "games/physics_drawing/colouring_book/tools.h"

namespace physics_drawing::colouring_book {

class DrawingAndColoring_GameManager;

// Draws with the pens and brushes of the tool bar.
class Pen : public StrokePen {
public:
    Ref<DrawingAndColoring_GameManager> game;
    Ref<Object> paintLineTemplate;  // a trickle
    Ref<SoundSource> audioSource;

    void frame() override;
    FIELDS_OF(StrokePen, game, paintLineTemplate, audioSource)

protected:
    bool mayBegin() override;
    void begun() override;
    void grown() override;
    void finished() override;

private:
    void CreatePaintLine(Vec2 position);

    Ref<DrawingAndColoring_Tool> tool;  // and the page that the stroke belongs to
    Ref<DrawingAndColoring_DrawingContents> contents;
    float sinceTrickle = 0;
};

}  // namespace physics_drawing::colouring_book
