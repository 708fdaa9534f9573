#pragma once
// What a stage is built of: blocks, each a line of its layout.
#include "engine/base/json.h"
#include "engine/draw/sprite.h"
#include "engine/media/sound.h"
#include "engine/world/content.h"

namespace shooting::tank_battle {

enum class BTB_TypeBlock {
    BrickWallBase,        // around a base
    BrickStableWallBase,  // the same while nothing can break it
    Bound,
    BrickStable,
    Brick,
    Water,  // shots fly over it
    Tree,
    Box,
    Ground,
};

// As the layouts write it, "postion" included.
struct BlockRecord {
    int typeBlock = 0;
    float postionX = 0, postionY = 0;
    RECORD(typeBlock, postionX, postionY)
};
// One record a line; empty lines don't count. Throws when a line is no record.
std::vector<BlockRecord> readLayout(const std::string& text);

class BTB_Block : public Component {
public:
    BTB_TypeBlock typeBlock = BTB_TypeBlock::Bound;
    std::vector<Picture> sprites;  // of a base's wall: breakable, unbreakable
    Ref<Sprite> sprRender;
    Ref<Object> particleObj;  // the template of its end
    Sound breaks;

    void ChangeSprite(int index);
    void Explosion();
    bool isBaseWall() const;  // belongs to its base, not to a stock
    FIELDS(typeBlock, sprites, sprRender, particleObj, breaks)
};

class BTB_MapDataController : public Component {
public:
    std::vector<Ref<BTB_Block>> objectTemplatesMap;  // one for each type
    Data<std::vector<std::string>> textAssets;       // the layouts, in the order of the stages

    void ActiveMap(int level);
    void DeactiveAllMap();
    int stages() const { return int(textAssets->size()); }
    FIELDS(objectTemplatesMap, textAssets)
};

}  // namespace shooting::tank_battle
