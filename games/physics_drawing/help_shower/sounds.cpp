/*
 * Plays short effects by key over one looping tune, and keeps three mute switches in the local
 * prefs. Calls that name a key look it up in the table, check the rules between sounds, and reach
 * the sources through the player that registered itself as the instance when created. Without a
 * player nothing sounds, yet the switches still work, since they read and write the prefs
 * directly.
 */
#include "games/physics_drawing/help_shower/sounds.h"

#include "core/state/local_prefs.h"
#include "engine/base/log.h"
#include "engine/base/text.h"
#include "games/kit/sound_named.h"

namespace physics_drawing::help_shower {
namespace {
const HelpShowerSoundTemplate table[] = {
    {.key = "Common:button", .Name = "button"},
    {.key = "BGM:bg", .Name = "bg", .IsLoop = true},
    {.key = "SFX:portal", .Name = "portal"},
    {.key = "SFX:star", .Name = "star"},
    {.key = "SFX:intowater", .Name = "intowater"},
    {.key = "SFX:draw", .Name = "draw", .IsLoop = true},
    {.key = "SFX:win", .Name = "win"},
    {.key = "SFX:ga", .Name = "ga"},
};

constexpr const char* allKey = "isSound2DMute";
constexpr const char* effectsKey = "isSound2DMuteSoundEffect";
constexpr const char* musicKey = "isSound2DMuteBackground";

float musicPosition = 0;  // each level is a new scene, and the tune goes on

// Saves at once, so that a switch isn't lost if the app ends soon after.
void store(const char* key, bool mute) {
    LocalPrefs::SetInt(key, mute);
    settings().saveNow();
}

// An empty list gives no keys, so a sound without rules is held back by nothing and stops nothing;
// "a,b" gives two keys.
std::vector<std::string> keysIn(const std::string& list) {
    return list.empty() ? std::vector<std::string>() : split(list, ",");
}
}  // namespace

bool HelpShowerTavenoSound2D::Mute() { return LocalPrefs::GetInt(allKey) == 1; }
bool HelpShowerTavenoSound2D::MuteSoundEffect() { return LocalPrefs::GetInt(effectsKey) == 1; }
bool HelpShowerTavenoSound2D::MuteBackground() { return LocalPrefs::GetInt(musicKey) == 1; }

void HelpShowerTavenoSound2D::SetMute(bool mute) {
    store(allKey, mute);
    setAppVolume(mute ? 0 : 1);
}
void HelpShowerTavenoSound2D::SetMuteSoundEffect(bool mute) { store(effectsKey, mute); }
void HelpShowerTavenoSound2D::SetMuteBackground(bool mute) {
    store(musicKey, mute);
    if (instance) instance->music->mute = mute;
}

void HelpShowerTavenoSound2D::created() {
    instance = *this;
    setAppVolume(Mute() ? 0 : 1);
    music = object().add<SoundSource>();
    music->loop = true;
    music->mute = MuteBackground();
    music->play(soundNamed(AudioLists, "bg"));
    // Picks the tune up where lateFrame last noted it; the first player starts at 0.
    music->setPosition(musicPosition);
}

void HelpShowerTavenoSound2D::lateFrame() { musicPosition = music->position(); }

// ----

bool HelpShowerCommon::PlaySoundEffect(std::string_view key, float volume) {
    const auto found = std::ranges::find(table, key, &HelpShowerSoundTemplate::key);
    if (found != std::end(table)) return PlaySoundEffect(*found, volume);
    logWarning("not found SoundEffect key:{}", key);
    return false;
}

bool HelpShowerCommon::PlaySoundEffect(const HelpShowerSoundTemplate& sound, float volume) {
    const Ref<HelpShowerTavenoSound2D> player = HelpShowerTavenoSound2D::instance;
    const std::string name = pick(split(sound.Name, ":"));
    if (name.empty()) {
        logWarning("没有指定的音效资源-播放失败:{}", sound.key);
        return false;
    }
    // Comes before the stops below, so a sound that has to stay silent doesn't end others in vain.
    if (std::ranges::any_of(keysIn(sound.MutexSoundID), IsPlaySoundEffect)) {
        logInfo("播放声音失败[被互斥掉了!]: {}", sound.key);
        return false;
    }
    for (const std::string& other : keysIn(sound.MutexAndStopSoundID)) StopSoundEffect(other);
    // Comes after the stops, so even with effects switched off a sound still ends those it
    // replaces.
    if (!player || HelpShowerTavenoSound2D::MuteSoundEffect()) return false;

    const Sound clip = soundNamed(player->AudioLists, name);
    if (!clip) {
        logWarning("未找到  Audio Clip :{} 和 Audio/{}", name, name);
        return false;
    }
    // One source for each key, made on first use and kept: playing a key again restarts its own
    // sound, while different keys can overlap.
    Ref<SoundSource>& source = player->sources[sound.key];
    if (!source) source = player->object().add<SoundSource>();
    source->loop = sound.IsLoop;
    source->volume = sound.Volume * volume;
    source->clip = clip;
    source->restartAfter(sound.Delay);
    return true;
}

void HelpShowerCommon::StopSoundEffect(std::string_view key) {
    const Ref<HelpShowerTavenoSound2D> player = HelpShowerTavenoSound2D::instance;
    if (!player) return;
    if (const auto found = player->sources.find(key); found != player->sources.end()) found->second->stop();
}

bool HelpShowerCommon::IsPlaySoundEffect(std::string_view key) {
    const Ref<HelpShowerTavenoSound2D> player = HelpShowerTavenoSound2D::instance;
    if (!player) return false;
    const auto found = player->sources.find(key);
    return found != player->sources.end() && found->second->playing();
}

}  // namespace physics_drawing::help_shower
