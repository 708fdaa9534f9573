/*
 * Runs a flight from the choice of character to its end. Signals from the player and the shop lead
 * to GameOver and CreateNewCharacter, so neither needs to know this manager. Apples and crows
 * arrive through the generator object, which is switched on only between StartGame and GameOver.
 */
#include "games/endless_runners/orbit_flap/orbit_flap.h"

#include "engine/base/text.h"

namespace endless_runners::orbit_flap {

void OrbitFlapGameManager::created() {
    RunnerGame::created();
    Instance = *this;
    OrbitFlapPlayerController::PlayerDied.add(*this, [this] { GameOver(); });
    OrbitFlapCharacterScroller::ChangeCharacter.add(*this,
                                                    [this](int chosen) { CreateNewCharacter(chosen); });
}

void OrbitFlapGameManager::started() { CreateNewCharacter(RunnerCharacters::any->CurrentCharacterIndex()); }

void OrbitFlapGameManager::CreateNewCharacter(int curChar) {
    if (playerController) destroy(playerController->object());
    Ref<Object> character = copy(Ref<Object>(RunnerCharacters::any->characters.at(curChar)->object()),
                                 Ref<Object>(targetCameraController->object()));
    // Must come before attach(), which measures the camera's offset and the ground height from
    // where the character stands.
    character->setLocalPosition(startPlayerPosition);
    playerController = character->get<OrbitFlapPlayerController>();
    followCamera->attach(*character);
}

void OrbitFlapGameManager::StartGame() {
    generatorManager->setOn(true);
    RunnerGame::StartGame();
}

void OrbitFlapGameManager::GameOver() {
    // Makes a second call harmless, so one flight is finished only once.
    if (!playing()) return;
    finish();
    for (auto* list : {&foods, &trees, &items}) {
        for (auto& thing : *list)
            if (thing) destroy(thing);
        list->clear();
    }
    DestroyEnemys();
    generatorManager->setOn(false);
}

void OrbitFlapGameManager::AddScore() { runner().score++; }

void OrbitFlapGameManager::DestroyEnemys() {
    // The list is emptied before the crows scatter, so none of them finds itself in it any more.
    for (auto& crow : std::exchange(enemys, {}))
        if (crow) crow->scatter();
}

void OrbitFlapGameManager::celebrate(Vec3 place) { destroyAfter(copy(sparkle, place), 1.5f); }

}  // namespace endless_runners::orbit_flap
