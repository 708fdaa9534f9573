#include "games/road_runners/road_kit/characters.h"

#include "core/state/local_prefs.h"

namespace road_runners {

void ChosenCharacter::created() {
    const Ref<RunnerCharacters> all = findOne<RunnerCharacters>(true);
    Ref<Object> look = copy(Ref<Object>(all->current()->object()), Ref<Object>(object()));
    look->setLocalPosition(Vec3(0));
}

void CharacterManager::created() {
    const RoadRules& rules = road().own;
    characterSpace = rules.characterSpace;
    maxScale = rules.characterScale;
    rotateSpeed = rules.characterTurn;
    snapTime = rules.characterStep;
    fadeIn(*priceText->object().parent());
}

void CharacterManager::frame() {
    RunnerCarousel::frame();
    priceText->object().setOn(!currentCharacter->IsUnlocked());
}

// What was free once stays the child's, should it get a price some day.
void CharacterManager::laidOut(RunnerCharacter& character) {
    if (character.isFree) LocalPrefs::SetInt(character.key(), 1);
}

void CharacterManager::bought(RunnerCharacter&) {
    for (auto& effect : confettiEffects) effect->play();
}

void CharacterManager::OnClickSelectButton() {
    SelectCharacter();
    openThrough("Home");
}

void CharacterManager::OnClickCloseButton() { openThrough("Home"); }

}  // namespace road_runners
