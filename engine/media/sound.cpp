#include "engine/media/sound.h"

#include "engine/base/files.h"
#include "engine/base/json.h"
#include "engine/media/sound_reader.h"
#include "engine/media/speakers.h"
#include "engine/world/background.h"

FIELDS_HERE(SoundSource)

namespace {
constexpr double unheardJump = 0.1;  // seconds
constexpr float leastSpeed = 0.01f, greatestSpeed = 8;

struct Sounds {
    std::map<std::string, std::shared_ptr<SoundFile>> known;  // empty ones too: each is missed once
    std::vector<std::weak_ptr<SoundFinder>> finders;
    float volume = 1;
};
Sounds& sounds() {
    static Sounds& all = *new Sounds;
    return all;
}

// A new scene stands: its sounds are made ready, and those of the old one may go.
void settle() {
    std::erase_if(sounds().known, [](auto& entry) { return entry.second.use_count() <= 1; });
    speakers::finishLoading();
}
PhaseHook settling(Phase::sceneLoaded, 0, settle);

SoundFinder folderFinder(const std::string& folder) {
    std::string index = folder + "/sounds.json";
    std::unordered_map<std::string, std::pair<std::string, float>> files;
    Json entries = fileExists(index) ? Json::parse(readText(index)) : Json();
    for (int i = 0; i < entries.size(); i++) {
        const Json& entry = entries[i];
        files[entries.keys()[i]] = {folder + "/" + entry["file"].asText(), float(entry["length"].asFloat())};
    }
    return [files = std::move(files)](const std::string& name) {
        auto found = files.find(name);
        if (found == files.end()) return Sound();
        return Sound{std::make_shared<SoundFile>(name, found->second.first, found->second.second)};
    };
}

Sound askFinders(const std::string& name) {
    auto& finders = sounds().finders;
    for (size_t i = finders.size(); i-- > 0;)
        if (auto finder = finders[i].lock())
            if (Sound sound = (*finder)(name)) return sound;
    static const SoundFinder appContent = folderFinder(contentFolder());
    return appContent(name);
}
}  // namespace

const std::string& Sound::name() const {
    static const std::string none;
    return file ? file->name : none;
}

void FieldType<Sound>::read(Sound& field, const Node& node, ContentReader& reader) {
    field = findSound(reader.readText(node));
    if (!field && reader.checking) reader.fail(node, "there is no sound \"" + node.text + "\"");
}

Sound fields::ValueAs<Sound>::from(const Value& value) { return findSound(textIn(value)); }

Sound findSound(const std::string& name) {
    if (name.empty()) return {};
    auto [entry, isNew] = sounds().known.try_emplace(name);
    if (isNew) {
        entry->second = askFinders(name).file;
        if (entry->second) speakers::load(entry->second);
        else logWarning("there is no sound \"{}\"", name);
    }
    return Sound{entry->second};
}

Sound readSound(const std::string& path) {
    SoundReader file(path);
    if (!file.error.empty()) {
        logWarning("{}: {}", path, file.error);
        return {};
    }
    auto made = std::make_shared<SoundFile>(path, path, float(double(file.frames) / file.rate));
    speakers::load(made);
    return Sound{made};
}

Task<Sound> openSound(std::string path) {
    co_return co_await inBackground([path] { return readSound(path); });
}

std::shared_ptr<void> addSounds(SoundFinder finder) {
    auto added = std::make_shared<SoundFinder>(std::move(finder));
    std::erase_if(sounds().finders, [](auto& old) { return old.expired(); });
    sounds().finders.push_back(added);
    sounds().known.clear();
    return added;
}
std::shared_ptr<void> addSoundFolder(const std::string& folder) { return addSounds(folderFinder(folder)); }

// ---- Sources

double SoundSource::Voice::position() const {
    double at = running && !paused ? from + std::max(realTime() - since, 0.0) * tone.speed : from;
    double length = sound.length();
    if (at < length || length <= 0) return at;
    return tone.loop ? std::fmod(at, length) : length;
}

bool SoundSource::Voice::over() const {
    constexpr double rounding = 1e-4;
    return !running || (!tone.loop && position() >= sound.length() - rounding);
}

void SoundSource::Voice::anchor() {
    from = position();
    since = std::max(since, realTime());
}

void SoundSource::Voice::silence() {
    anchor();
    speakers::stop(heard);
    heard = 0;
}

void SoundSource::Voice::pause() {
    silence();
    paused = true;
}

void SoundSource::begin(Voice& voice, double position, double delay) const {
    voice.silence();
    voice.from = position;
    voice.since = realTime() + delay;
    voice.running = voice.sound && active();
    voice.paused = false;
    update(voice);
}

// Tells the speakers what has changed.
void SoundSource::update(Voice& voice) const {
    if (voice.over() || voice.paused) return;
    speakers::Tone tone{mute ? 0 : std::clamp(volume * voice.volume, 0.0f, 1.0f),
                        std::clamp(pitch * voice.pitch, leastSpeed, greatestSpeed), &voice == &main && loop};
    if (tone != voice.tone) {
        voice.anchor();
        voice.tone = tone;
        speakers::change(voice.heard, tone);
    }
    if (!voice.heard && realTime() >= voice.since)
        voice.heard = speakers::play(voice.sound.file, voice.position(), tone);
}

void SoundSource::play(Sound sound) {
    clip = std::move(sound);
    restart();
}

void SoundSource::restart() { restartAfter(0); }

void SoundSource::restartAfter(float realSeconds) {
    main.sound = clip;
    begin(main, 0, realSeconds);
}

void SoundSource::playOnce(const Sound& sound, float volume, float pitch) {
    if (!sound) return;
    std::erase_if(shots, [](const Voice& shot) { return shot.over(); });
    begin(shots.emplace_back(Voice{sound, volume, pitch}), 0);
}

void SoundSource::pause() {
    main.pause();
    for (Voice& shot : shots) shot.pause();
}

void SoundSource::resume() {
    if (main.sound != clip || (main.over() && !main.paused)) restart();
    if (main.paused) begin(main, main.from);
    for (Voice& shot : shots)
        if (shot.paused) begin(shot, shot.from);
}

void SoundSource::stop() {
    main.silence();
    main = {};
    for (Voice& shot : shots) shot.silence();
    shots.clear();
}

bool SoundSource::playing() const {
    auto sounds = [](const Voice& voice) { return !voice.over() && !voice.paused; };
    return sounds(main) || std::any_of(shots.begin(), shots.end(), sounds);
}

float SoundSource::position() const { return float(main.position()); }

void SoundSource::setPosition(float seconds) {
    if (main.sound == clip && std::abs(seconds - main.position()) < unheardJump) return;
    bool wait = main.sound != clip || main.over() || main.paused;
    main.sound = clip;
    begin(main, std::clamp(seconds, 0.0f, clip.length()));
    if (wait) main.pause();
}

void SoundSource::enabled() {
    if (playOnShow) restart();
}

void SoundSource::lateFrame() {
    update(main);
    for (Voice& shot : shots) update(shot);
}

void SoundSource::disabled() { stop(); }

// No frames run meanwhile, so all stand; the first one afterwards makes them heard again.
void SoundSource::appPaused(bool paused) {
    if (!paused) return;
    main.silence();
    for (Voice& shot : shots) shot.silence();
}

// ---- All of them

void playOnce(const Sound& sound, float volume, float pitch) {
    if (sound) speakers::play(sound.file, 0, {std::clamp(volume, 0.0f, 1.0f), pitch});
}

void pauseAllSounds() {
    for (auto& source : findAll<SoundSource>()) source->pause();
}

float appVolume() { return sounds().volume; }
void setAppVolume(float volume) {
    sounds().volume = std::clamp(volume, 0.0f, 1.0f);
    speakers::setVolume(sounds().volume);
}
void openSpeakers() { speakers::open(); }
