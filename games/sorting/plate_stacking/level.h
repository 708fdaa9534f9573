#pragma once
#include "engine/world/content.h"
#include "games/sorting/plate_stacking/stack.h"

namespace sorting::plate_stacking {

using Stacks = std::vector<Ref<PlateStackedCubeGroup>>;

// Lays the stored level out below its object, and puts table and camera around it.
class PlateStackedLevelProperties : public Component {
public:
    Data<std::vector<LevelPlan>> Levels;
    Ref<PlateStackedCubeGroup> stack;  // the templates
    Ref<PlateStackedItem> plate;
    Ref<Object> table;  // of radius 1
    Ref<Object> room;  // its children stand as far from the table's rim as the scene has them from the middle

    int Time = 0, Prize = 10;
    Ref<Object> CenterPoint;
    Stacks CubeGroups;

    void created() override;
    void started() override;
    FIELDS(Levels, stack, plate, table, room)

private:
    void CalcCenter();
    void furnish(float radius);
    void frameView(float radius, float tallest);
};

}  // namespace sorting::plate_stacking
