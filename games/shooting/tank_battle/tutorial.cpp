/*
 * Runs the guide of a stage as routines that stop game time, show a text with picture and voice,
 * move the camera to the place meant and let the battle go on. Battle events only put messages in
 * a queue; one routine takes them out in order, so two explanations don't overlap. The opening
 * comes first if it is wanted, and end can break off either routine at any point.
 */
#include "games/shooting/tank_battle/tutorial.h"

#include "core/state/game_static.h"
#include "engine/world/time.h"

namespace shooting::tank_battle {

namespace {
constexpr const char* texts[] = {
    "保护你的基地",       "摧毁敌人基地",         "但是现在，你无法攻击敌人基地",           "保持耐心!!",
    "消灭汽车获取道具!!", "消灭这个特殊的坦克!!", "现在，你可以攻击敌人基地，摧毁它！！！",
};
// Indexes into texts, signs and voices alike, so a new entry needs the same position in all of
// them.
enum Text { ownBase, enemyBase, notYet, patience, itemsCar, specialTank, attackNow };

constexpr Vec2 ownPlace{0, -3.5f}, enemyPlace{0, 3.5f};
constexpr float restingSize = 4, nearSize = 1.2f;
constexpr float almost = 0.002f, almostBack = 0.02f;
constexpr float gliding = 10;  // of the way that is left, a second
constexpr float cameraDepth = -10;
constexpr double holdTime = 2, openingAfter = 2, messageAfter = 0.5;
constexpr double notYetTime = 4, patienceTime = 3;

// The host may call for a rest meanwhile, and time is its own then.
Wait rested() {
    return until([] { return !GameStatic::IsGameVRPause; });
}
}  // namespace

void BTB_TutorialController::created() {
    Battle::now->itemsCarSpawn.add(*this, [this](Object& car) {
        // Active is tested first, so a car that comes while the guide is off doesn't use up the
        // one explanation.
        if (active && !std::exchange(showItemsCar, true)) waiting.push_back({itemsCar, car});
    });
    Battle::now->enemySpecialSpawn.add(*this, [this](Object& tank) {
        if (active) waiting.push_back({specialTank, tank});
    });
    Battle::now->enemySpecialDead.add(*this, [this](Object&) {
        if (active) waiting.push_back({attackNow, {}});
    });
    Battle::now->OnStageGameEnd.add(*this, [this] { end(); });
}

void BTB_TutorialController::begin(bool again) {
    active = true;
    if (again) {
        messages();
    } else {
        showItemsCar = false;
        opening();
    }
}

void BTB_TutorialController::end() {
    // Does nothing unless the guide is running, so a second call leaves camera and time alone.
    if (!std::exchange(active, false)) return;
    stopRoutines();
    waiting.clear();
    // The routine may have been stopped halfway through a zoom with time at 0, so camera, panel
    // and time scale are put back by hand.
    cameraMotion->size = restingSize;
    cameraMotion->object().setPosition({0, 0, cameraDepth});
    goOn();
}

void BTB_TutorialController::say(int text) {
    hud->setOn(false);
    UITutorial->setOn(true);
    textGuide->text = texts[text];
    sign->picture = signs[size_t(text)];
    playOnce(voices[size_t(text)]);
}

void BTB_TutorialController::goOn() {
    UITutorial->setOn(false);
    hud->setOn(true);
    setTimeScale(1);
}

Routine BTB_TutorialController::zoom(Vec2 place) {
    Object& camera = cameraMotion->object();
    auto glide = [&](float size, Vec2 to) {
        // Covers the same share of the remaining way per second at any frame rate; at 60 frames a
        // second that is about 0.15 a frame. Real frame time is used because game time stands
        // still.
        const float part = 1 - std::exp(-gliding * frameTimeReal());
        cameraMotion->size = mix(cameraMotion->size, size, part);
        camera.setPosition(deep(mix(flat(camera.position()), to, part), cameraDepth));
    };
    // The glide only approaches its goal, so each loop stops a little short of it. From 4 to 1.2
    // takes about 0.7 seconds, and the way back ends with an exact reset.
    for (; cameraMotion->size > nearSize + almost; co_await nextFrame()) glide(nearSize, place);
    co_await realSeconds(holdTime);
    for (; cameraMotion->size < restingSize - almostBack; co_await nextFrame()) glide(restingSize, {0, 0});
    cameraMotion->size = restingSize;
    camera.setPosition({0, 0, cameraDepth});
    // Without this wait the caller could start the next text, or set time going again, in the
    // middle of a rest.
    co_await rested();
}

Routine BTB_TutorialController::opening() {
    co_await seconds(openingAfter);
    setTimeScale(0);
    say(ownBase);
    co_await zoom(ownPlace);
    say(enemyBase);
    co_await zoom(enemyPlace);
    say(notYet);
    co_await realSeconds(notYetTime);
    co_await rested();
    say(patience);
    co_await realSeconds(patienceTime);
    co_await rested();
    goOn();
    // Events from during the opening are still in the queue and get their turn now.
    messages();
}

Routine BTB_TutorialController::messages() {
    while (true) {
        co_await until([this] { return !waiting.empty(); });
        co_await seconds(messageAfter);
        // A copy, since the entry is erased before its text and target are used.
        const Message message = waiting.front();
        waiting.erase(waiting.begin());
        if (message.target && !message.target->on()) continue;  // it is gone already
        player->get<BTB_TankCannonController>()->CancelShot();
        setTimeScale(0);
        say(message.text);
        co_await zoom(message.target ? flat(message.target->position()) : enemyPlace);
        goOn();
    }
}

}  // namespace shooting::tank_battle
