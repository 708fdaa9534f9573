#pragma once
#include "games/shooting/tank_battle/bases.h"

namespace shooting::tank_battle {

enum class TypeItems { Nucle, LevelUp, Freezing, Repair, Hearth, Shield };

// Lies where an items car burst, until the child's tank drives over it or the stage ends.
class BTB_Item : public Component {
public:
    TypeItems typeItem = TypeItems::Nucle;
    Ref<Object> FX_Deactive;
    Sound taken;

    void overlapEnter(const Overlap& overlap) override;
    FIELDS(typeItem, FX_Deactive, taken)
};

class BTB_ItemsManager : public Component {
public:
    static inline Ref<BTB_ItemsManager> now;
    struct DataSpawnItems {
        Ref<BTB_Item> item;  // the template
        float weight = 1;
        float valueItems = 0;  // seconds, of those that last
        RECORD(item, weight, valueItems)
    };
    std::vector<DataSpawnItems> itemList;
    Ref<BTB_TankPlayer> player;
    Ref<BTB_BasePlayer> base;

    void ActiveSkill(TypeItems type);

    void created() override;
    FIELDS(itemList, player, base)

private:
    void spawn(Vec2 place);
    void Reset();
};

}  // namespace shooting::tank_battle
