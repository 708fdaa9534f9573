#pragma once
// Sounds by id, behind two saved switches:  playSound("level-completed");
#include "engine/media/sound.h"
#include "games/block_templates/block_kit/saving.h"

namespace block_templates {

class BlockPuzzleSoundManager : public BlockPuzzleSaveableManager<BlockPuzzleSoundManager> {
public:
    enum class SoundType { SoundEffect, Music };
    struct SoundInfo {
        std::string id;
        Sound clip;
        SoundType type = SoundType::SoundEffect;
        bool playAndLoopOnStart = false;
        float clipVolume = 1;
        RECORD(id, clip, type, playAndLoopOnStart, clipVolume)
    };
    std::vector<SoundInfo> soundInfos;
    bool IsMusicOn = true, IsSoundEffectsOn = true;

    void Play(const std::string& id, bool loop = false, float playDelay = 0);
    void Stop(const std::string& id);
    void Stop(SoundType type);
    void SetSoundTypeOnOff(SoundType type, bool isOn);
    void PlayAtStart(SoundType type);

    std::string SaveId() const override { return "sound_manager"; }
    Json Save() const override;
    void created() override;
    void started() override;
    void frame() override;
    FIELDS(soundInfos)

private:
    struct PlayingSound {
        const SoundInfo* soundInfo;
        Ref<SoundSource> source;
    };
    void LoadSaveData(bool exists, const Json& saveData) override;
    bool& switchOf(SoundType type) { return type == SoundType::Music ? IsMusicOn : IsSoundEffectsOn; }
    void stopWhere(const std::function<bool(const PlayingSound&)>& chosen);

    std::vector<PlayingSound> playing;
};

void playSound(const std::string& id);  // silent in a scene without the manager

// On a button or a switch. It stands in for the control's TapSound, which knows nothing of the switches.
class BlockPuzzleButtonSound : public Component {
public:
    std::string soundId;

    void PlaySound() { playSound(soundId); }
    void created() override;
    FIELDS(soundId, PlaySound)
};

// On a Toggle: it shows whether the app can be heard, whoever changed that.
class VolumeSwitch : public Component {
public:
    void lateFrame() override;
    FIELDS()
};

}  // namespace block_templates
