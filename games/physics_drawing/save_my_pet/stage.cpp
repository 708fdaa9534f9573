#include "games/physics_drawing/save_my_pet/stage.h"

#include "engine/draw/camera.h"
#include "games/physics_drawing/ground.h"
#include "games/physics_drawing/save_my_pet/audio.h"

namespace physics_drawing::save_my_pet {
namespace {
constexpr int levelsInPlace = 8;
constexpr float scowlDepth = 0.42f;
constexpr float crackSeconds = 1;
constexpr float beyondEdge = 0.5f;
constexpr float effectSeconds = 2;
}  // namespace

void Stage::lay(const Level& level, int number) {
    backdrop->picture = places[number / levelsInPlace % places.size()];
    for (const Thing& one : level.things) putBlock(one);
    layGround(level.pits, groundHeight, [&](const Pit* pit, Vec2 at, Vec2 size) {
        putBlock({pit ? pit->kind : Kind::earth, at, size});
    });
    for (const Hive& one : level.hives) {
        Ref<Object> made = put(hive, one.at);
        made->get<SMPBeeCellular>()->beeTotalInCell = one.bees;
        made->get<SMPBeeCellular>()->genDelay = one.delay;
        Object& stake = *made->find("Stake");
        const float length = one.at.y - groundHeight;
        stake.setLocalPosition({0, -length / 2, 0});
        stake.get<Sprite>()->size.y = length;
    }
    for (const Pup& one : level.pups) {
        dogList.push_back(put(pup, one.at)->get<SMPDogController>());
        dogList.back()->look->picture = looks[number++ % looks.size()];
        if (one.hangs) dogList.back()->hang();
    }
}

Ref<Object> Stage::put(const Ref<Object>& source, Vec2 place) {
    return copy(source, deep(place), Quat(1, 0, 0, 0), Ref<Object>(object()));
}

void Stage::putBlock(const Thing& one) {
    Ref<Object> made = put(blocks[size_t(one.kind)], one.at);
    made->setAngles({0, 0, one.turn});
    sizeBlock(*made, one.size);
    if (Ref<Object> scowl = made->find("Scowl")) scowl->setLocalPosition({0, one.size.y / 2 - scowlDepth, 0});
}

void SMPGlass::contactEnter(const Contact& contact) {
    const std::string& met = contact.other.tag;
    if (met != "Dog" && met != "Bee" && met != "Line") return;
    if (!std::exchange(isBreaking, true)) breakIn();
}

Routine SMPGlass::breakIn() {
    co_await seconds(crackSeconds);
    SMPAudioManager::instance->play(breakAudio);
    mSprite->picture = breakingSprite;
    co_await seconds(crackSeconds);
    SMPAudioManager::instance->play(breakAudio);
    destroyAfter(copy(shards, object().position()), effectSeconds);
    destroy(Ref<Object>(object()));
}

void SMPSetPosition::started() {
    object().setPosition(Vec2(side * (mainCamera()->halfSize().x + beyondEdge), 0));
}

}  // namespace physics_drawing::save_my_pet
