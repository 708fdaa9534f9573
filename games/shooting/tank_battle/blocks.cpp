/*
 * Turns the layout text of a stage into blocks on the field and handles how a block ends.
 * ActiveMap spawns, for each record, the first template of the same type; DeactiveAllMap clears
 * the field but leaves the walls of bases, which are also only switched off when they break.
 */
#include "games/shooting/tank_battle/blocks.h"

#include "engine/base/text.h"
#include "games/kit/name_has.h"
#include "games/shooting/tank_battle/battle.h"

namespace shooting::tank_battle {

std::vector<BlockRecord> readLayout(const std::string& text) {
    std::vector<BlockRecord> records;
    for (const std::string& line : split(text, "\n"))
        if (!trimmed(line).empty()) records.push_back(fromJson<BlockRecord>(line));
    return records;
}

bool BTB_Block::isBaseWall() const { return nameHas(object(), "BrickWallBase"); }

void BTB_Block::ChangeSprite(int index) {
    // 0 and 1 are also the first two block types, so here the new picture changes what can break
    // the block.
    if (index == 0 || index == 1) typeBlock = BTB_TypeBlock(index);
    sprRender->picture = sprites[size_t(index)];
}

void BTB_Block::Explosion() {
    playOnce(breaks);
    if (particleObj) Battle::now->Spawn(particleObj, flat(object().position()));
    isBaseWall() ? object().setOn(false) : Battle::Despawn(object());
}

void BTB_MapDataController::ActiveMap(int level) {
    // Stages count from 1: level 1 reads entry 0.
    for (const BlockRecord& record : readLayout((*textAssets)[size_t(level - 1)]))
        for (const Ref<BTB_Block>& block : objectTemplatesMap)
            if (int(block->typeBlock) == record.typeBlock) {
                Battle::now->Spawn(block->object(), {record.postionX, record.postionY});
                break;
            }
}

void BTB_MapDataController::DeactiveAllMap() {
    for (const Ref<BTB_Block>& block : findAll<BTB_Block>())
        if (!block->isBaseWall()) Battle::Despawn(block->object());
}

}  // namespace shooting::tank_battle
