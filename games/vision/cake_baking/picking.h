#pragma once
// The first step: what stands on the list is picked from a shuffled tray. A wrong pick costs a life.
#include <map>

#include "engine/base/json.h"
#include "engine/media/sound.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "games/vision/cake_baking/cake_baking.h"

namespace vision::cake_baking {

// An ingredient on the tray; beside its Image and Button.
class BackCakeFood : public Component {
public:
    Ref<Image> Subscript;
    Sound ClipTrue, ClipFalse;
    int FoodID = 0;
    bool isRight = false;
    FIELDS(Subscript, ClipTrue, ClipFalse)
};

class Picking : public Component {
public:
    struct OneFood {
        int ID = 0;  // of a right one
        bool Right = false;
        Picture Sprite;
        RECORD(ID, Right, Sprite)
    };

    Ref<BackCakeManager> Manager;
    std::vector<OneFood> FoodData;
    Ref<BackCakeFood> Food;  // to be copied into the FoodGroup
    Ref<Image> entry;        // to be copied into the list
    Ref<Object> FoodGroup, list, PickingNext;
    Picture TrueSpr, FalseSpr;

    void started() override;
    FIELDS(Manager, FoodData, Food, entry, FoodGroup, list, PickingNext, TrueSpr, FalseSpr)

private:
    void addToTray(const OneFood& one);
    void picked(BackCakeFood& food);

    std::map<int, Ref<Image>> Checklist;  // what is still open, by ID
};

}  // namespace vision::cake_baking
