/*
 * Fills the menu from the prefs when it starts, hands a chosen level to the level scene by way of
 * the prefs, and passes the toggles on to the audio manager.
 */
#include "games/physics_drawing/save_my_pet/home.h"

#include "core/state/local_prefs.h"
#include "games/kit/levels_in_order.h"
#include "games/physics_drawing/save_my_pet/audio.h"
#include "games/physics_drawing/save_my_pet/save_my_pet.h"

namespace physics_drawing::save_my_pet {

void SMPHomeManager::started() {
    levelPanel->show(levelPanel->levels, levelsInOrder(LocalPrefs::GetInt(unlockLevelKey)));
    musicImage->setSilently(SMPAudioManager::musicState());
    soundImage->setSilently(SMPAudioManager::soundState());
}

void SMPHomeManager::Play() { GoToLevel(LocalPrefs::GetInt(unlockLevelKey) + 1); }

void SMPHomeManager::GoToLevel(int number) {
    // Numbers count from 1 and saved places from 0, so number 5 saves 4. Save before loading, as
    // the level scene reads it when created.
    LocalPrefs::SetInt(currentLevelKey, number - 1);
    loadScene("SaveMyPetLevel");
}

void SMPHomeManager::ToggleMusic(bool on) { SMPAudioManager::instance->setMusic(on); }
void SMPHomeManager::ToggleSound(bool on) { SMPAudioManager::instance->setSound(on); }

}  // namespace physics_drawing::save_my_pet
