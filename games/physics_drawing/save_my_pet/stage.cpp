#include "games/physics_drawing/save_my_pet/stage.h"

#include "engine/draw/camera.h"
#include "engine/physics/collider.h"
#include "games/physics_drawing/save_my_pet/audio.h"

namespace physics_drawing::save_my_pet {
namespace {
constexpr int levelsInPlace = 8;
constexpr float groundEnds = 26, groundDepth = 8;  // out of sight on any screen
constexpr float pitSurface = 0.75f;                // below the ground
constexpr float scowlDepth = 0.42f;
constexpr float crackSeconds = 1;
constexpr float beyondEdge = 0.5f;
constexpr float effectSeconds = 2;
}  // namespace

void Stage::lay(const Level& level, int number) {
    backdrop->picture = places[number / levelsInPlace % places.size()];
    for (const Thing& one : level.things) putBlock(one);
    putGround(level.pits);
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
    made->get<BoxCollider>()->size = made->get<Sprite>()->size = one.size;
    if (Ref<Object> edge = made->find("Edge")) {
        edge->setLocalPosition(edge->localPosition() + Vec3(0, one.size.y / 2, 0));
        edge->get<Sprite>()->size.x = one.size.x;
    }
    if (Ref<Object> scowl = made->find("Scowl")) scowl->setLocalPosition({0, one.size.y / 2 - scowlDepth, 0});
}

void Stage::putGround(const std::vector<Pit>& pits) {
    float from = -groundEnds;
    auto fill = [&](Kind kind, float to, float height) {
        putBlock({kind, {(from + to) / 2, height - groundDepth / 2}, {to - from, groundDepth}});
        from = to;
    };
    for (const Pit& pit : pits) {
        fill(Kind::earth, pit.at - pit.width / 2, groundHeight);
        fill(pit.kind, pit.at + pit.width / 2, groundHeight - pitSurface);
    }
    fill(Kind::earth, groundEnds, groundHeight);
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
