/*
 * Plays sounds by id, each on a source object of its own, and keeps a list of them so they can be
 * stopped by id or type. A switch per type, saved through the save manager, is checked before a
 * sound starts; turning it off stops that type's sounds. frame() clears away finished ones, while
 * loops stay until they are stopped.
 */
#include "games/block_templates/block_kit/sounds.h"

#include "engine/media/tap_sound.h"
#include "engine/ui/toggle.h"
#include "games/block_templates/block_kit/edition.h"

namespace block_templates {

void BlockPuzzleSoundManager::created() {
    BlockPuzzleSaveableManager::created();
    // The switches are loaded in created(), so that started() already knows which sounds may play.
    InitSave();
}

void BlockPuzzleSoundManager::started() {
    PlayAtStart(SoundType::SoundEffect);
    PlayAtStart(SoundType::Music);
}

void BlockPuzzleSoundManager::frame() {
    stopWhere([](const PlayingSound& sound) { return !sound.source->loop && !sound.source->playing(); });
}

void BlockPuzzleSoundManager::Play(const std::string& id, bool loop, float playDelay) {
    auto info = std::ranges::find(soundInfos, id, &SoundInfo::id);
    if (info == soundInfos.end()) return edition().unknownSound(id);
    // A sound asked for while its switch is off is dropped, not kept for later.
    if (!switchOf(info->type)) return;

    SoundSource& source = makeObject("sound_" + id, object())->add<SoundSource>();
    source.clip = info->clip;
    source.loop = loop;
    source.volume = info->clipVolume;
    if (playDelay > 0) source.restartAfter(playDelay);
    else source.restart();
    // Holds a pointer into soundInfos, so that vector must not grow or be reordered while sounds
    // play.
    playing.push_back({&*info, source});
}

void BlockPuzzleSoundManager::stopWhere(const std::function<bool(const PlayingSound&)>& chosen) {
    std::erase_if(playing, [&](const PlayingSound& sound) {
        if (!chosen(sound)) return false;
        sound.source->stop();
        destroy(Ref<Object>(sound.source->object()));
        return true;
    });
}

void BlockPuzzleSoundManager::Stop(const std::string& id) {
    stopWhere([&](const PlayingSound& sound) { return sound.soundInfo->id == id; });
}

void BlockPuzzleSoundManager::Stop(SoundType type) {
    stopWhere([&](const PlayingSound& sound) { return sound.soundInfo->type == type; });
}

void BlockPuzzleSoundManager::SetSoundTypeOnOff(SoundType type, bool isOn) {
    // Setting the same value again does nothing; otherwise a second "on" would start the looping
    // sounds twice.
    if (std::exchange(switchOf(type), isOn) == isOn) return;
    // Only sounds marked playAndLoopOnStart return; others that were stopped have to be played
    // anew.
    if (isOn) PlayAtStart(type);
    else Stop(type);
}

void BlockPuzzleSoundManager::PlayAtStart(SoundType type) {
    for (const SoundInfo& info : soundInfos)
        if (info.type == type && info.playAndLoopOnStart) Play(info.id, true);
}

Json BlockPuzzleSoundManager::Save() const {
    Json saved;
    saved.set("is_music_on", IsMusicOn);
    saved.set("is_sound_effects_on", IsSoundEffectsOn);
    return saved;
}

void BlockPuzzleSoundManager::LoadSaveData(bool exists, const Json& saveData) {
    // Without a save both switches are on.
    IsMusicOn = !exists || saveData["is_music_on"].asBool();
    IsSoundEffectsOn = !exists || saveData["is_sound_effects_on"].asBool();
}

void playSound(const std::string& id) {
    if (BlockPuzzleSoundManager::Exists()) BlockPuzzleSoundManager::Instance()->Play(id);
}

void BlockPuzzleButtonSound::created() {
    if (Ref<TapSound> usual = get<TapSound>()) usual->setOn(false);
    if (Ref<Button> button = get<Button>()) button->onClick.add(*this, [this] { PlaySound(); });
    if (Ref<Toggle> toggle = get<Toggle>()) toggle->onChange.add(*this, [this](bool) { PlaySound(); });
}

void VolumeSwitch::lateFrame() { get<Toggle>()->setSilently(appVolume() > 0); }

}  // namespace block_templates
