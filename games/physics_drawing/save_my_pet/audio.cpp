/*
 * Keeps a switch for music and one for sound in LocalPrefs and makes the game follow them. Each
 * change goes through follow(), which mutes the music and switches the tap sounds, while play()
 * reads the switch anew for each sound.
 */
#include "games/physics_drawing/save_my_pet/audio.h"

#include "core/state/local_prefs.h"
#include "engine/media/tap_sound.h"

namespace physics_drawing::save_my_pet {
namespace {
constexpr const char* musicKey = "SMPMusic";  // 1: off
constexpr const char* soundKey = "SMPSound";
}  // namespace

bool SMPAudioManager::soundState() { return LocalPrefs::GetInt(soundKey) == 0; }
bool SMPAudioManager::musicState() { return LocalPrefs::GetInt(musicKey) == 0; }

void SMPAudioManager::created() { instance = *this; }
void SMPAudioManager::started() { follow(); }

void SMPAudioManager::setSound(bool on) {
    // Stored the other way round: 0 means on.
    LocalPrefs::SetInt(soundKey, !on);
    follow();
}

void SMPAudioManager::setMusic(bool on) {
    LocalPrefs::SetInt(musicKey, !on);
    follow();
}

void SMPAudioManager::follow() const {
    heath->mute = !musicState();
    for (Ref<TapSound>& button : findAll<TapSound>(true)) button->setOn(soundState());
}

void SMPAudioManager::play(const Sound& sound) const {
    if (soundState()) playOnce(sound);
}

}  // namespace physics_drawing::save_my_pet
