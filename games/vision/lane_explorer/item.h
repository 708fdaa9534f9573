#pragma once
#include "engine/draw/sprite.h"

namespace vision::lane_explorer {

class WobbletarnManager;

// What drifts along a lane. It settles its own meetings with the explorer and his shots.
class WobbletarnItem : public Component {
public:
    enum class ItemType {
        BaoXiang,  // a chest
        GuaiWu,    // a monster
        ZangAi,    // an obstacle
        Wuqi,      // ammunition
    };

    Ref<WobbletarnManager> manager;
    Ref<Sprite> SpriteRenderer;
    Vec3 MovementDirection{-1, 0, 0};

    ItemType Type = ItemType::BaoXiang;
    float Speed = 0;
    int GuaiWuBlood = 0;  // hits that a monster still takes

    void SetItem(ItemType type, const std::vector<Picture>& sprites);

    void frame() override;
    void overlapEnter(const Overlap& overlap) override;
    FIELDS(manager, SpriteRenderer, MovementDirection)

private:
    void touched(Object& explorer);
    void hitBy(Object& shot);
    void openChest();
    void vanish(int gain, const char* sound);

    int _guaiWuBlood = 0;  // at first; so many points it is worth
};

}  // namespace vision::lane_explorer
