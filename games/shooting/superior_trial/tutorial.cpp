/*
 * Leads the player through the tutorial one press of the button at a time. press() drives it: the
 * first press turns on shooting, frame() catches the first shot, and later presses end the running
 * lesson and begin the next from the table. The button is hidden on a press and comes back by
 * timer, which spaces the steps out. Once the table is used up, one more press loads the menu.
 */
#include "games/shooting/superior_trial/tutorial.h"

#include "engine/device/input.h"
#include "games/shooting/superior_trial/duellist.h"

namespace shooting::superior_trial {
namespace {
constexpr float buttonFirstAfter = 1.5f, buttonAfter = 0.5f;
constexpr float cyclesStopAfter = 1;
constexpr float shootingAfter = 0.2f, onAfterShot = 2;

// One thing at a time, from one press of the button to the next.
using Tutorial = SuperiorTrialPlayerTutorialManager;
using State = Tutorial::TutorialState;
using Events = SuperiorTrialPlayerRandomEvents;
// A lesson has either a begin and end pair or the name of a power-up. Where powerUp is set, the
// two pointers are null and must not be called.
struct Lesson {
    State state;
    void (Events::*begin)();
    void (Events::*end)();
    const char* powerUp = nullptr;
};
constexpr Lesson lessons[] = {
    {State::RandomWalls, &Events::SpawnWalls, &Events::DestroySpawnedWalls},
    {State::NoWalls, &Events::TeleportWalls, &Events::DestroyTeleportWalls},
    {State::BouncyBullets, &Events::BouncyBullets, &Events::DestroyBouncyBullets},
    {State::RandomExplosions, &Events::RandomExplosionsForTutorial, &Events::DestroyRandomExplosions},
    {State::Volcano, &Events::Volcano, &Events::DestroyVolcano},
    {State::DamageIncrease, nullptr, nullptr, "DamageIncrease"},
    {State::HealthRegen, nullptr, nullptr, "HealthRegeneration"},
    {State::CooldownReduction, nullptr, nullptr, "CooldownReduction"},
    {State::TripleShooting, nullptr, nullptr, "TripleShooting"},
    {State::Shield, nullptr, nullptr, "Shield"}};
constexpr int lessonCount = int(std::size(lessons));
}  // namespace

void SuperiorTrialPlayerTutorialManager::StartGame() {
    proceedButton->object().setOn(false);
    tell();
    after(buttonFirstAfter, "ChangeProceedButton");
    // At 1 s, before the button appears at 1.5 s, so both calls are done before the first press
    // can begin anything.
    after(cyclesStopAfter, [this] {
        randomEvents->StopEventsForTutorial();
        powerUps->StopPowerUps();
    });
}

void SuperiorTrialPlayerTutorialManager::tell() {
    instructionText->text = instructions[instructionNum];
    if (instructionNum < int(voices.size())) speaker->play(voices[instructionNum]);
}

void SuperiorTrialPlayerTutorialManager::Proceed() {
    // Stays on the last text: with 14 instructions the index stops at 13. The list must not be
    // empty, or the index becomes -1.
    instructionNum = std::min(instructionNum + 1, int(instructions.size()) - 1);
    tell();
}

void SuperiorTrialPlayerTutorialManager::ChangeProceedButton() {
    proceedButton->object().setOn(!proceedButton->object().on());
}

void SuperiorTrialPlayerTutorialManager::press() {
    if (lesson == lessonCount) return Exit();
    Proceed();
    ChangeProceedButton();
    if (!alreadyShot) return StartShooting();

    if (lesson >= 0) {
        if (lessons[lesson].powerUp) powerUps->CancelPowerUp();
        else (*randomEvents.*lessons[lesson].end)();
    }
    // From -1 the first lesson is 0. After the last one, lesson equals lessonCount, nothing
    // begins, and the next press exits.
    if (++lesson < lessonCount) {
        tutorialState = lessons[lesson].state;
        if (lessons[lesson].powerUp) powerUps->StartPowerUp(lessons[lesson].powerUp);
        else (*randomEvents.*lessons[lesson].begin)();
    }
    after(buttonAfter, "ChangeProceedButton");
}

void SuperiorTrialPlayerTutorialManager::StartShooting() {
    findOne<SuperiorTrialPlayerPlayer>()->isEnabled = true;
    after(shootingAfter, "ChangeToShooting");
}

void SuperiorTrialPlayerTutorialManager::ChangeToShooting() { tutorialState = TutorialState::Shooting; }

void SuperiorTrialPlayerTutorialManager::frame() {
    if (tutorialState == TutorialState::Shooting && !alreadyShot && input.pointer.down) {
        alreadyShot = true;
        tutorialState = TutorialState::RandomWalls;
        after(onAfterShot, "Proceed");
        after(buttonAfter, "ChangeProceedButton");
    }
    // Done every frame, so bullets fired since the last one are covered too.
    for (const Ref<SuperiorTrialPlayerBullet>& bullet : findAll<SuperiorTrialPlayerBullet>())
        bullet->damage = 0;
}

void SuperiorTrialPlayerTutorialManager::Exit() {
    findOne<SuperiorTrialPlayerLoadingManager>()->Load(level::menu);
}

}  // namespace shooting::superior_trial
