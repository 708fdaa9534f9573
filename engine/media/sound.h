#pragma once
// Sounds and the sources that play them. Sound follows real time, whatever the time scale, and keeps time
// also where nothing can be heard: in tests, in tools and without a sound card.
//
//     source->playOnce(findSound("fx/coin"));          // sounds overlap
//     co_await seconds(source->clip.length());
#include "engine/media/speakers.h"
#include "engine/world/component.h"
#include "engine/world/routine.h"

// One clip. A small handle to share; an empty one is silence.
struct Sound {
    explicit operator bool() const { return bool(file); }
    bool operator==(const Sound&) const = default;
    const std::string& name() const;
    float length() const { return file ? file->length : 0; }  // seconds

    std::shared_ptr<SoundFile> file{};
};

template <>
struct FieldType<Sound> {
    static void read(Sound& field, const Node& node, ContentReader& reader);
    static void copy(Sound& to, const Sound& from, const CopyMap&) { to = from; }
};
template <>
struct fields::ValueAs<Sound> {
    static Sound from(const Value& value);
};

// By its name, "fx/coin". Empty when there is none; that is logged, not an error.
Sound findSound(const std::string& name);
// A file outside the content, such as a downloaded MP3. Empty when it can't be read, with the reason in the
// log.
Task<Sound> openSound(std::string path);
Sound readSound(const std::string& path);  // the same at once, for small files

// Further places that findSound() asks, the last one added first: an open package, downloaded voices. The
// app's own content comes last.
using SoundFinder = std::function<Sound(const std::string& name)>;
std::shared_ptr<void> addSounds(SoundFinder finder);
std::shared_ptr<void> addSoundFolder(
    const std::string& folder);  // with a sounds.json, as the build writes it

// Plays a clip and, over it, any number of short sounds. Hiding stops them all.
class SoundSource : public Component {
public:
    Sound clip;
    float volume = 1;  // 0 to 1
    float pitch = 1;   // also its speed
    bool loop = false, mute = false;
    bool playOnShow = false;  // at every showing

    void play(Sound sound);                // as its clip from now on, cutting the one before
    void restart();                        // its clip from the start
    void restartAfter(float realSeconds);  // the same, a little later
    void playOnce(const Sound& sound, float volume = 1, float pitch = 1);  // both on top of the source's own
    void pause();
    void resume();  // where it stood, or from the start when it never played
    void stop();

    bool playing() const;  // not while paused
    // Of the clip, in seconds. One that is played out stands at its length. Sliders write back what they
    // read, so a jump too short to hear does nothing.
    float position() const;
    void setPosition(float seconds);

    void enabled() override;
    void lateFrame() override;
    void disabled() override;
    void appPaused(bool paused) override;

    FIELDS(clip, volume, pitch, loop, mute, playOnShow, play, restart, pause, resume, stop)

private:
    struct Voice {
        Sound sound;
        float volume = 1, pitch = 1;
        bool running = false, paused = false;
        double since = 0, from = 0;  // at this real time, maybe still to come, it stands there
        speakers::Tone tone;
        uint64_t heard = 0;  // its number at the speakers

        double position() const;
        bool over() const;
        void anchor();
        void silence();  // at its place
        void pause();
    };
    void begin(Voice& voice, double position, double delay = 0) const;
    void update(Voice& voice) const;

    Voice main;  // of its clip
    std::vector<Voice> shots;
};
FIELDS_IN_SOURCE(SoundSource)

// On its own, at nobody's place: it outlives whoever asks.
void playOnce(const Sound& sound, float volume = 1, float pitch = 1);

// Every source there is. Those that begin to play later are heard.
void pauseAllSounds();

// The whole app's, 0 to 1; it outlives scene changes.
float appVolume();
void setAppVolume(float volume);

// Called once by the app. Until then everything is silent.
void openSpeakers();
