#pragma once
// The game's sounds, each under a key. Some may not sound together with others.
#include <map>

#include "engine/media/sound.h"

namespace physics_drawing::help_shower {

struct HelpShowerSoundTemplate {
    std::string key;
    std::string Name;  // of its clip; of several, parted by ":", one is drawn
    bool IsLoop = false;
    std::string MutexSoundID{};         // it stays silent while one of these plays; parted by ","
    std::string MutexAndStopSoundID{};  // these end when it begins
    float Delay = 0, Volume = 1;
};

// Plays them, and keeps what the child's parents have switched off.
class HelpShowerTavenoSound2D : public Component {
public:
    std::vector<Sound> AudioLists;

    static bool Mute();
    static void SetMute(bool mute);
    static bool MuteSoundEffect();
    static void SetMuteSoundEffect(bool mute);
    static bool MuteBackground();
    static void SetMuteBackground(bool mute);

    void created() override;
    void lateFrame() override;
    FIELDS(AudioLists)

private:
    friend struct HelpShowerCommon;
    static inline Ref<HelpShowerTavenoSound2D> instance;

    Ref<SoundSource> music;
    std::map<std::string, Ref<SoundSource>, std::less<>> sources;  // for each key that has sounded
};

struct HelpShowerCommon {
    static bool PlaySoundEffect(std::string_view key, float volume = 1);  // whether it sounds
    static bool PlaySoundEffect(const HelpShowerSoundTemplate& sound, float volume = 1);
    static void StopSoundEffect(std::string_view key);
    static bool IsPlaySoundEffect(std::string_view key);
};

}  // namespace physics_drawing::help_shower
