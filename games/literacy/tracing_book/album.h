#pragma once
// All shapes of a category on pages of cells, each with its stars and in the inks that the child used.
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "games/kit/paged_slider.h"
#include "games/literacy/tracing_book/catalogue.h"

namespace literacy::tracing_book {

// One cell.
class ETB_TableShape : public Component {
public:
    int ID = -1;
    int starsNumber = 0;
    bool isLocked = true;

    static inline int selectedShape = 1;  // the ID that the game page shows; the cells are gone by then

    FIELDS()
};

class ETB_ShapesTable : public Component {
public:
    Ref<Object> groupsParent, loading;
    Ref<PagedSlider> slider;
    Ref<Text> collectedStarsText;
    Picture starOn, starOff;
    Ref<Object> shapeTemplate, shapesGroupTemplate;
    int shapesPerGroup = 12, columnsPerGroup = 3;
    bool EnableGroupGridLayout = true;

    void started() override { CreateShapes(); }
    FIELDS(groupsParent, loading, slider, collectedStarsText, starOn, starOff, shapeTemplate,
           shapesGroupTemplate, shapesPerGroup, columnsPerGroup, EnableGroupGridLayout)

private:
    Routine CreateShapes();
    Ref<Object> CreateGroup(int groupIndex);
    void SettingUpShape(ETB_TableShape& cell, int groupIndex);
    void drawThumbnail(Object& content, int ID);

    Ref<ETB_ShapesManager> shapesManager;
    int collectedStars = 0;
};

}  // namespace literacy::tracing_book
