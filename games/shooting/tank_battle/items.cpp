/*
 * Drops items on the field and carries out what they do. The battle's itemSpawn event makes the
 * manager draw one by weight; the item waits for a tank to touch it, despawns and passes its type
 * to ActiveSkill through the shared manager. The end of a stage clears what was left lying.
 */
#include "games/shooting/tank_battle/items.h"

#include "engine/base/random.h"
#include "engine/physics/events.h"

namespace shooting::tank_battle {

void BTB_Item::overlapEnter(const Overlap& overlap) {
    // An item that is already off can't be taken twice.
    if (!object().on() || (overlap.other.tag != "Player" && overlap.other.tag != "Marked")) return;
    playOnce(taken);
    Battle::now->Spawn(FX_Deactive, flat(object().position()));
    Battle::Despawn(object());
    BTB_ItemsManager::now->ActiveSkill(typeItem);
}

void BTB_ItemsManager::created() {
    now = *this;
    Battle::now->itemSpawn.add(*this, [this](Object& car) { spawn(flat(car.position())); });
    Battle::now->OnStageGameEnd.add(*this, [this] { Reset(); });
}

void BTB_ItemsManager::spawn(Vec2 place) {
    const int drawn = pickWeighted(itemList, &DataSpawnItems::weight);
    // A negative index means nothing was drawn, and then nothing appears.
    if (drawn >= 0) Battle::now->Spawn(itemList[size_t(drawn)].item->object(), place);
}

void BTB_ItemsManager::Reset() {
    for (const Ref<BTB_Item>& item : findAll<BTB_Item>()) Battle::Despawn(item->object());
}

void BTB_ItemsManager::ActiveSkill(TypeItems type) {
    // Stays 0 if no entry has this type; of several, the last one counts. Only Freezing, Repair
    // and Shield use it.
    float value = 0;
    for (const DataSpawnItems& entry : itemList)
        if (entry.item->typeItem == type) value = entry.valueItems;
    switch (type) {
        case TypeItems::Nucle:
            for (auto& enemy : findAll<BTB_BaseEnemy>()) enemy->ExplosionNuCleItemPickup();
            break;
        case TypeItems::LevelUp:
            player->setCurrentLevel(player->CurrentLevel() + 1);
            break;
        case TypeItems::Freezing:
            for (auto& enemy : findAll<BTB_BaseEnemy>()) enemy->FreezingEnemyItemPickup(value);
            break;
        case TypeItems::Repair:
            base->ActiveBlockWall(value);
            break;
        case TypeItems::Hearth:
            base->setCurrent_base_health(base->Current_base_health() + 1);
            break;
        case TypeItems::Shield:
            player->StartActiveShield(value);
            break;
    }
}

}  // namespace shooting::tank_battle
