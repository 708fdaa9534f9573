#pragma once
// All pages side by side, a few on each screen. A tap opens one.
#include "games/kit/paged_slider.h"
#include "games/physics_drawing/colouring_book/drawn_page.h"

namespace physics_drawing::colouring_book {

class DrawingAndColoring_GameManager;

class DrawingAndColoring_TableShape : public Component {
public:
    int ID = -1;  // from 1
    FIELDS()
};

class DrawingAndColoring_ShapesTable : public Component {
public:
    Ref<DrawingAndColoring_GameManager> game;
    Ref<Object> groupsParent, shapeTemplate, shapesGroupTemplate;
    Ref<Object> shapeBright;  // around the present page
    Ref<PagedSlider> slider;
    int shapesPerGroup = 12, columnsPerGroup = 3;

    void AlbumShapeEvent(const DrawingAndColoring_TableShape& tableShape);

    void enabled() override;
    void lateFrame() override;
    FIELDS(game, groupsParent, shapeTemplate, shapesGroupTemplate, shapeBright, slider, shapesPerGroup,
           columnsPerGroup)

private:
    void CreateShapes();
    Ref<Object> CreateGroup(int groupIndex);

    std::vector<Ref<DrawingAndColoring_TableShape>> shapes;
};

}  // namespace physics_drawing::colouring_book
