#pragma once
#include "engine/media/sound.h"
#include "engine/ui/toggle.h"

namespace math::brain_trainer {

// All that the trainer plays, behind its two stored switches.
class MASoundManager : public Component {
public:
    bool fxEnable = true, musicEnable = true;
    float musicVolume = 1;
    Ref<SoundSource> audioSource_Music, voice;
    Ref<Toggle> fxSwitch, musicSwitch;
    Sound sound_clickButton, sound_correctAnswer, sound_incorrectAnswer, sound_countdown, sound_startGame,
        sound_gameWin;
    Sound music_mainMenuThem, music_inGameTheme, music_winTheme;

    Sound currentMusic;  // the last that was started while music was on
    bool musicPlays = false;

    void SetPlayerPrefAudioInGame();  // takes both switches from the stored settings
    void PlaySound(const Sound& clip) const;
    void click() { PlaySound(sound_clickButton); }
    void say(const Sound& words);  // in place of what is being said
    void PlayMusic(Sound clip);
    void StopMusic();
    void ToggleFx();
    void ToggleMusic();

    void frame() override;
    FIELDS(musicVolume, audioSource_Music, voice, fxSwitch, musicSwitch, sound_clickButton,
           sound_correctAnswer, sound_incorrectAnswer, sound_countdown, sound_startGame, sound_gameWin,
           music_mainMenuThem, music_inGameTheme, music_winTheme, click, ToggleFx, ToggleMusic)
};

}  // namespace math::brain_trainer
