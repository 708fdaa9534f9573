#include "engine/media/speakers.h"

#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#include <sys/mman.h>
#include <unistd.h>

#include <chrono>
#include <cmath>
#include <condition_variable>
#include <deque>
#include <functional>
#include <map>
#include <mutex>
#include <thread>
#include <utility>
#include <vector>

#include "engine/base/log.h"
#include "engine/media/sound_device.h"
#include "engine/media/sound_reader.h"

namespace {
constexpr float longestLoaded = 2;  // seconds, at 180 kB each; longer sounds are decoded while they play
constexpr double chunkLength = 0.25;
constexpr int chunksAhead = 4;
constexpr auto refillPause = std::chrono::milliseconds(100), fadeOut = std::chrono::milliseconds(50);
constexpr auto searchPause = std::chrono::seconds(5);  // for a device
// A sound server may take its time to answer, or never do so. Then nobody waits for it, and what should have
// been heard meanwhile isn't heard all at once.
constexpr auto longestWait = std::chrono::seconds(2), latest = std::chrono::seconds(1);

using Time = std::chrono::steady_clock::time_point;

// A file while it is decoded.
class Recording {
public:
    explicit Recording(const SoundFile& sound) : file(sound.path) {
        if (!file.error.empty()) logWarning("{}: {}", sound.path, file.error);
        else if (file.channels > 2) logWarning("{}: has {} channels", sound.path, file.channels);
    }

    bool good() const { return file.error.empty() && file.channels <= 2; }
    void seek(double seconds) { file.seek(int64_t(seconds * file.rate)); }
    // Always in stereo: one channel alone would sound softer.
    bool read(ALuint buffer, double seconds) {
        samples.resize(size_t(std::min(double(file.frames), seconds * file.rate)) * 2);
        int64_t frames = file.read(samples.data(), int64_t(samples.size() / 2));
        if (frames <= 0) return false;
        if (file.channels == 1)
            for (int64_t i = frames; i-- > 0;) samples[i * 2] = samples[i * 2 + 1] = samples[i];
        alBufferData(buffer, AL_FORMAT_STEREO16, samples.data(), ALsizei(frames * 2 * sizeof(short)),
                     file.rate);
        return true;
    }

private:
    SoundReader file;
    std::vector<short> samples;
};

struct Voice {
    std::shared_ptr<SoundFile> sound;
    speakers::Tone tone;
    double from;  // its place when it began
    Time since = std::chrono::steady_clock::now();
    ALuint source = 0;
    std::unique_ptr<Recording> stream{};  // of a long sound
    std::vector<ALuint> chunks{}, free{};
    Time fadedOut = Time::max();

    Voice(std::shared_ptr<SoundFile> sound, double from, const speakers::Tone& tone)
        : sound(std::move(sound)), tone(tone), from(from) {}
    Voice(const Voice&) = delete;
    ~Voice() { end(); }

    // Where it should be by now.
    double place() const {
        const std::chrono::duration<double> played = std::chrono::steady_clock::now() - since;
        const double place = from + played.count() * tone.speed;
        return tone.loop && sound->length > 0 ? std::fmod(place, sound->length) : place;
    }

    void start(ALuint buffer) {
        const double begin = place();  // opening the file takes a moment
        alGenSources(1, &source);
        alSourcei(source, AL_DIRECT_CHANNELS_SOFT, AL_TRUE);  // left and right as they are
        if (buffer) {
            alSourcei(source, AL_BUFFER, ALint(buffer));
            alSourcef(source, AL_SEC_OFFSET, float(begin));
        } else {
            stream = std::make_unique<Recording>(*sound);
            if (!stream->good()) return;
            stream->seek(begin);
            chunks.resize(chunksAhead);
            alGenBuffers(chunksAhead, chunks.data());
            free = chunks;
            refill();
        }
        apply();
        alSourcePlay(source);
    }
    void end() {
        if (source) alDeleteSources(1, &source);
        alDeleteBuffers(ALsizei(chunks.size()), chunks.data());
        source = 0;
        chunks.clear();
    }

    void apply() const {
        alSourcef(source, AL_GAIN, tone.gain);
        alSourcef(source, AL_PITCH, tone.speed);
        alSourcei(source, AL_LOOPING, tone.loop && !stream);
    }

    int ask(ALenum what) const {
        ALint answer = 0;
        alGetSourcei(source, what, &answer);
        return answer;
    }

    void refill() {
        for (int played = ask(AL_BUFFERS_PROCESSED); played > 0; played--)
            alSourceUnqueueBuffers(source, 1, &free.emplace_back());
        while (!free.empty()) {
            bool more = stream->read(free.back(), chunkLength);
            if (!more && tone.loop) {
                stream->seek(0);
                more = stream->read(free.back(), chunkLength);
            }
            if (!more) break;
            alSourceQueueBuffers(source, 1, &free.back());
            free.pop_back();
        }
    }

    // False once it is through.
    bool goOn(Time now) {
        if (now >= fadedOut) return false;
        if (!source) return place() < sound->length;  // no device
        bool plays = ask(AL_SOURCE_STATE) == AL_PLAYING;
        if (!stream) return plays;
        if (!stream->good()) return false;
        refill();
        if (!plays && free.size() < chunks.size()) alSourcePlay(source);  // the disk was too slow
        return free.size() < chunks.size();
    }
};

struct Speakers {
    std::mutex mutex;  // for what both sides use
    std::condition_variable wake, settled;
    std::deque<std::function<void()>> messages;
    std::deque<std::weak_ptr<SoundFile>> loads;
    bool running = false, opened = false, loading = false, ended = false;
    uint64_t lastVoice = 0;

    std::thread thread;  // the rest is its own
    ALCdevice* device = nullptr;
    ALCcontext* context = nullptr;  // none while no device answers
    Time sought{};
    float volume = 1;
    uint32_t lastSound = 0;
    std::map<uint32_t, ALuint> buffers;  // by the numbers that the sounds have
    std::map<uint64_t, Voice> voices;

    bool send(std::function<void()> message) {
        std::lock_guard lock(mutex);
        if (!running) return false;
        messages.push_back(std::move(message));
        wake.notify_one();
        return true;
    }

    void run() {
        connect();
        if (!context) logInfo("no sound device: sounds stay silent");
        else
            while (turn()) {
            }
        disconnect();

        std::deque<std::function<void()>>
            unread;  // they may hold the last of a sound, whose end sends a message
        std::lock_guard lock(mutex);
        running = false;
        ended = true;
        unread.swap(messages);
        loads.clear();
        settled.notify_all();
    }

    // Also when the sound server has started anew.
    void connect() {
        ALCint there = 1;
        if (context) alcGetIntegerv(device, ALC_CONNECTED, 1, &there);
        if (!there) disconnect();
        const Time now = std::chrono::steady_clock::now();
        if (context || now - sought < searchPause) return;
        sought = now;
        device = alcOpenDevice(nullptr);
        const ALCint plain[] = {ALC_HRTF_SOFT, ALC_FALSE, 0};
        context = device ? alcCreateContext(device, plain) : nullptr;
        if (!context) return disconnect();
        alcMakeContextCurrent(context);
        alListenerf(AL_GAIN, volume);
        for (auto& [number, voice] : voices) voice.start(load(*voice.sound));
        std::lock_guard lock(mutex);
        opened = true;
    }
    void disconnect() {
        for (auto& [number, voice] : voices) voice.end();
        buffers.clear();
        alcMakeContextCurrent(nullptr);
        if (context) alcDestroyContext(std::exchange(context, nullptr));
        if (device) alcCloseDevice(std::exchange(device, nullptr));
        std::lock_guard lock(mutex);
        opened = false;
    }

    bool turn() {
        std::deque<std::function<void()>> news;
        std::shared_ptr<SoundFile> toLoad;
        {
            std::unique_lock lock(mutex);
            auto due = [this] { return !messages.empty() || !loads.empty() || !running; };
            if (voices.empty()) wake.wait(lock, due);
            else wake.wait_for(lock, refillPause, due);
            if (!running) return false;
            news.swap(messages);
            if (!loads.empty()) {
                toLoad = loads.front().lock();
                loads.pop_front();
            }
            loading = true;
        }
        connect();  // first: on a lost device everything short looks played out
        for (auto& message : news) message();
        Time now = std::chrono::steady_clock::now();
        for (auto voice = voices.begin(); voice != voices.end();)
            voice = voice->second.goOn(now) ? std::next(voice) : voices.erase(voice);
        if (toLoad) load(*toLoad);

        std::lock_guard lock(mutex);
        loading = false;
        if (loads.empty()) settled.notify_all();
        return true;
    }

    // Of a short sound.
    ALuint load(SoundFile& sound) {
        if (!context || sound.length > longestLoaded) return 0;
        if (!sound.buffer) sound.buffer = ++lastSound;
        auto [buffer, isNew] = buffers.try_emplace(sound.buffer);
        if (!isNew) return buffer->second;
        alGenBuffers(1, &buffer->second);
        if (Recording recording(sound); recording.good()) recording.read(buffer->second, longestLoaded + 1);
        return buffer->second;
    }
};

// Unless told so, the library holds on to one device: headphones plugged in later would stay silent, and when
// the device goes, all sound would be gone for good. Only a file can tell it.
void followDeviceChanges() {
    constexpr std::string_view text = "[pulse]\nallow-moves = true\n";
    int file = memfd_create("sound", MFD_CLOEXEC);
    if (file >= 0 && write(file, text.data(), text.size()) == ssize_t(text.size()))
        setenv("ALSOFT_CONF", ("/proc/self/fd/" + std::to_string(file)).c_str(), false);
}

Speakers& all() {
    static Speakers& speakers = *new Speakers;
    return speakers;
}

struct AtExit {
    ~AtExit() {
        if (!all().thread.joinable()) return;
        std::unique_lock lock(all().mutex);
        all().running = false;
        all().wake.notify_one();
        bool ended = all().settled.wait_for(lock, longestWait, [] { return all().ended; });
        lock.unlock();
        if (ended) all().thread.join();
        else all().thread.detach();
    }
} atExit;
}  // namespace

SoundFile::~SoundFile() {
    if (!buffer) return;
    all().send([number = buffer] {
        if (auto old = all().buffers.extract(number)) alDeleteBuffers(1, &old.mapped());
    });
}

void speakers::open() {
    std::lock_guard lock(all().mutex);
    if (all().thread.joinable()) return;
    followDeviceChanges();
    all().running = true;
    all().thread = std::thread([] { all().run(); });
}

bool soundIsHeard() {
    std::lock_guard lock(all().mutex);
    return all().opened;
}

void speakers::setVolume(float volume) {
    all().send([volume] { alListenerf(AL_GAIN, all().volume = volume); });
}

void speakers::load(const std::shared_ptr<SoundFile>& file) {
    std::lock_guard lock(all().mutex);
    if (!all().running) return;
    all().loads.push_back(file);
    all().wake.notify_one();
}

void speakers::finishLoading() {
    std::unique_lock lock(all().mutex);
    all().settled.wait_for(lock, longestWait, [] {
        return !all().running || !all().opened || (all().loads.empty() && !all().loading);
    });
}

uint64_t speakers::play(const std::shared_ptr<SoundFile>& file, double position, const Tone& tone) {
    uint64_t number = ++all().lastVoice;
    bool sent = all().send([=, asked = std::chrono::steady_clock::now()] {
        if (!tone.loop && std::chrono::steady_clock::now() - asked > latest) return;
        const ALuint buffer = all().load(*file);
        auto [entry, isNew] = all().voices.try_emplace(number, file, position, tone);
        if (all().context) entry->second.start(buffer);
    });
    return sent ? number : 0;
}

void speakers::change(uint64_t voice, const Tone& tone) {
    if (!voice) return;
    all().send([=] {
        auto found = all().voices.find(voice);
        if (found == all().voices.end() || found->second.fadedOut != Time::max()) return;
        found->second.tone = tone;
        found->second.apply();
    });
}

// Fades out within a moment: a sound cut off at once clicks.
void speakers::stop(uint64_t voice) {
    if (!voice) return;
    all().send([=] {
        auto found = all().voices.find(voice);
        if (found == all().voices.end()) return;
        alSourcef(found->second.source, AL_GAIN, 0);
        found->second.fadedOut = std::chrono::steady_clock::now() + fadeOut;
    });
}
