#include "tools/content/film.h"

#include "tools/content/compose.h"
#include "tools/content/lettering.h"
#include "tools/content/pieces.h"
#include "tools/content/reading.h"
#include "tools/content/sound.h"

#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cmath>
#include <csignal>
#include <filesystem>
#include <memory>

namespace {

constexpr int framesPerSecond = 24;
constexpr float pixelsPerUnit = 0.75f;  // flat pictures bear it, and the film is made in half the time
constexpr float blendSeconds = 0.5f, popSeconds = 0.35f;
constexpr float beforeSpeech = 0.6f, afterSpeech = 0.9f, silentShot = 3;  // seconds
constexpr float musicUnderSpeech = 0.35f, duckSeconds = 0.3f, musicFadeSeconds = 1.5f;
constexpr float captionSize = 52, captionMargin = 26;
constexpr glm::vec4 captionPlate(1, 0.98f, 0.94f, 0.94f);

// ---- Pictures of bytes, since there are a thousand frames to paint

// Its colour is multiplied by alpha.
struct Bitmap {
    explicit Bitmap(const Image& image) : width(image.width), height(image.height) {
        for (const glm::vec4& p : image.pixels)
            pixels.emplace_back(glm::vec4(glm::vec3(p), 1) * p.a * 255.f + 0.5f);
    }
    int width, height;
    std::vector<glm::u8vec4> pixels;
};

// The piece at its size in the film, with a clear rim to blend its edge into.
Bitmap bitmapOf(const Piece& piece) {
    const glm::vec2 size = piece.size * pixelsPerUnit;
    Image image(int(std::abs(size.x)) + 4, int(std::abs(size.y)) + 4);
    paste(image, piece.picture, {0, 0}, size);
    return Bitmap(image);
}

void paint(Bitmap& frame, const Bitmap& picture, glm::vec2 at, glm::vec2 scale, float turn) {
    if (scale.x <= 0 || scale.y <= 0) return;
    const glm::vec2 middle(float(frame.width) / 2 + at.x, float(frame.height) / 2 - at.y);
    const glm::vec2 half = glm::vec2(picture.width, picture.height) / 2.f;
    const float c = std::cos(glm::radians(turn)), s = std::sin(glm::radians(turn));
    const glm::vec2 right = glm::vec2(c, s) / scale, down = glm::vec2(-s, c) / scale, own = half * scale;
    const glm::vec2 reach(std::abs(c) * own.x + std::abs(s) * own.y,
                          std::abs(s) * own.x + std::abs(c) * own.y);
    const glm::ivec2 low = glm::max(glm::ivec2(middle - reach), 0);
    const glm::ivec2 high = glm::min(glm::ivec2(middle + reach) + 1, {frame.width, frame.height});
    for (int y = low.y; y < high.y; ++y)
        for (int x = low.x; x < high.x; ++x) {
            const glm::vec2 from =
                right * (float(x) + 0.5f - middle.x) + down * (float(y) + 0.5f - middle.y) + half - 0.5f;
            const glm::ivec2 corner(from);
            if (from.x < 0 || from.y < 0 || corner.x + 1 >= picture.width || corner.y + 1 >= picture.height)
                continue;
            const auto* top = &picture.pixels[size_t(corner.y) * picture.width + corner.x];
            const auto* bottom = top + picture.width;
            if (!(top[0].a | top[1].a | bottom[0].a | bottom[1].a)) continue;
            const glm::vec2 part = from - glm::vec2(corner);
            const glm::vec4 colour =
                glm::mix(glm::mix(glm::vec4(top[0]), glm::vec4(top[1]), part.x),
                         glm::mix(glm::vec4(bottom[0]), glm::vec4(bottom[1]), part.x), part.y);
            auto& under = frame.pixels[size_t(y) * frame.width + x];
            under = glm::u8vec4(colour + glm::vec4(under) * (1 - colour.a / 255));
        }
}

// ---- Shots

struct Actor {
    Piece piece;
    Bitmap bitmap;
    glm::vec2 goal;
    float growth;         // its size at the goal
    float comes, leaves;  // seconds into the shot; it is on its way between them
};

struct Shot {
    std::shared_ptr<const Bitmap> background;
    std::vector<Actor> actors;
    Sound speech, effect;
    float start = 0, seconds = 0;
};

Actor actorOf(Piece piece, float seconds) {
    Bitmap bitmap = bitmapOf(piece);
    const glm::vec2 at = piece.at;
    return {std::move(piece), std::move(bitmap), at, 1, 0, seconds};
}

Piece captionOf(const std::string& text, glm::vec2 canvas) {
    const Image letters = drawText(text, {.size = captionSize, .widest = canvas.x - 4 * captionSize});
    Image plate(letters.width + int(captionSize), letters.height + int(captionSize / 4));
    const glm::vec2 size(plate.width, plate.height);
    for (int y = 0; y < plate.height; ++y)
        for (int x = 0; x < plate.width; ++x) {
            constexpr float corner = 32;
            const glm::vec2 out = glm::abs(glm::vec2(x, y) + 0.5f - size / 2.f) - size / 2.f + corner;
            const float cover = std::clamp(corner - glm::length(glm::max(out, 0.f)), 0.f, 1.f);
            plate.at(x, y) = captionPlate * glm::vec4(1, 1, 1, cover);
        }
    paste(plate, letters, {0, 0}, glm::vec2(letters.width, letters.height));
    return {.picture = std::move(plate), .at = {0, (size.y - canvas.y) / 2 + captionMargin}, .size = size};
}

Shot readShot(Fields& fields, const Shot& before, const std::string& content, glm::vec2 canvas) {
    Shot shot;
    shot.start = before.start + before.seconds;
    shot.background = before.background;
    if (fields.has("background")) {
        Piece back = readBackground(fields, content, canvas);
        back.size *= pixelsPerUnit * 1.005f;  // its soft edge lies outside
        // H.264 wants even sides.
        const glm::vec2 pixels = glm::round(canvas * pixelsPerUnit / 2.f) * 2.f;
        shot.background = std::make_shared<Bitmap>(compose({back}, pixels, 0));
    }
    if (!shot.background) throw fields.error("the first shot needs a \"background\"");

    if (fields.has("say") || fields.has("pinyin")) shot.speech = speak(fields);
    if (fields.has("sound")) shot.effect = madeSound(fields, "sound", content);
    const float spoken =
        shot.speech.samples.empty() ? 0 : beforeSpeech + float(shot.speech.seconds()) + afterSpeech;
    shot.seconds = std::max(fields.number("seconds", spoken > 0 ? 0 : silentShot), spoken);

    for (Fields& one : fields.list("pictures")) {
        Actor& actor =
            shot.actors.emplace_back(actorOf(readPiece(one, content, glm::vec2(256)), shot.seconds));
        actor.goal = one.pair("to", actor.goal);
        actor.growth = one.number("grow", 1);
        actor.comes = one.number("from", 0);
        actor.leaves = one.number("until", shot.seconds);
        if (actor.comes >= actor.leaves) throw one.error("from", "by then it is over");
        one.finish();
    }
    if (const auto caption = fields.text("caption", withoutReadings(fields.text("say")));
        !caption.empty() && caption != "none")
        shot.actors.push_back(actorOf(captionOf(caption, canvas), shot.seconds));
    fields.finish();
    return shot;
}

// From nothing to full size, with a small overshoot.
float popped(float seconds) {
    const float left = std::clamp(seconds / popSeconds, 0.f, 1.f) - 1;
    return 1 + left * left * (2.7f * left + 1.7f);
}

void paintShot(Bitmap& frame, const Shot& shot, float filmTime) {
    frame = *shot.background;
    const float time = filmTime - shot.start;
    for (size_t i = 0; i < shot.actors.size(); ++i) {
        const Actor& actor = shot.actors[i];
        const Piece& piece = actor.piece;
        // Each in a step of its own, or a row of them would move like soldiers.
        const Pose pose =
            piece.motion ? piece.motion(filmTime / piece.motionSeconds + 0.37f * float(i)) : Pose{};
        const float way = glm::smoothstep(actor.comes, actor.leaves, time);
        float scale = std::lerp(1.f, actor.growth, way);
        if (actor.comes > 0) scale *= popped(time - actor.comes);
        if (actor.leaves < shot.seconds) scale *= popped(actor.leaves + popSeconds - time);
        const glm::vec2 at = glm::mix(piece.at, actor.goal, way) + pose.at * glm::abs(piece.size) * scale;
        if (scale > 0.01f)
            paint(frame, actor.bitmap, at * pixelsPerUnit, pose.size * scale, piece.turn + pose.turn);
    }
}

// ---- The sound track

float sampleOf(const Sound& sound, size_t frame, int channel) {
    return sound.samples[frame * sound.channels + channel % sound.channels];
}

Sound soundTrack(const std::vector<Shot>& shots, const Sound& music, float seconds) {
    Sound track{2, std::vector<float>(2 * size_t(seconds * soundRate))};
    std::vector<float> musicVolume(track.frames(), 1);
    const auto add = [&](const Sound& sound, float at) {
        const size_t first = size_t(at * soundRate);
        for (size_t i = 0; i < sound.frames() && first + i < track.frames(); ++i)
            for (const int channel : {0, 1})
                track.samples[(first + i) * 2 + channel] += sampleOf(sound, i, channel);
    };
    for (const Shot& shot : shots) {
        add(shot.effect, shot.start + blendSeconds / 2);
        add(shot.speech, shot.start + beforeSpeech);
        if (shot.speech.samples.empty()) continue;
        const size_t first = size_t((shot.start + beforeSpeech - duckSeconds) * soundRate);
        std::fill_n(&musicVolume[first], shot.speech.frames() + size_t(duckSeconds * soundRate),
                    musicUnderSpeech);
    }
    float volume = 0;
    for (size_t i = 0; i < track.frames() && music.frames() > 0; ++i) {
        volume += (musicVolume[i] - volume) / (duckSeconds * soundRate);
        const float ending = std::min(float(track.frames() - i) / (musicFadeSeconds * soundRate), 1.f);
        for (const int channel : {0, 1})
            track.samples[i * 2 + channel] += sampleOf(music, i % music.frames(), channel) * volume * ending;
    }
    for (float& sample : track.samples) sample = std::clamp(sample, -1.f, 1.f);
    return track;
}

// ---- ffmpeg, which is handed one frame after another

class Encoder {
public:
    Encoder(const Bitmap& frame, const std::string& soundFile, const std::string& path) {
        const std::string size = std::to_string(frame.width) + "x" + std::to_string(frame.height);
        const std::string rate = std::to_string(framesPerSecond), keys = std::to_string(2 * framesPerSecond);
        // clang-format off
        const char* words[] = {"ffmpeg", "-v", "error", "-y",
            "-f", "rawvideo", "-pix_fmt", "yuv420p", "-s", size.c_str(), "-r", rate.c_str(), "-i", "-",
            "-i", soundFile.c_str(),
            "-c:v", "libx264", "-preset", "ultrafast", "-crf", "23", "-g", keys.c_str(), "-threads", "1",
            "-pix_fmt", "yuv420p", "-colorspace", "smpte170m", "-c:a", "aac", "-aac_coder", "fast", "-b:a", "96k",
            "-movflags", "+faststart", "-f", "mp4", path.c_str(), nullptr};
        // clang-format on
        int ends[2];
        if (pipe2(ends, O_CLOEXEC)) throw std::runtime_error("no pipe");
        std::signal(SIGPIPE, SIG_IGN);
        posix_spawn_file_actions_t actions;
        posix_spawn_file_actions_init(&actions);
        posix_spawn_file_actions_adddup2(&actions, ends[0], STDIN_FILENO);
        const int failed =
            posix_spawnp(&process, "ffmpeg", &actions, nullptr, const_cast<char**>(words), environ);
        posix_spawn_file_actions_destroy(&actions);
        close(ends[0]);
        fcntl(ends[1], F_SETPIPE_SZ, 1 << 20);  // fewer turns between the two programs; as it is if refused
        frames = fdopen(ends[1], "w");
        if (failed) throw std::runtime_error("ffmpeg does not start: run tools/setup");
    }

    // As brightness, and a blueness and a redness for each four pixels, as films are stored: it is less than
    // half as much to hand over, and ffmpeg would take longer for it.
    void add(const Bitmap& frame) {
        const size_t width = size_t(frame.width), half = width / 2, size = width * size_t(frame.height);
        planes.resize(size * 3 / 2);
        uint8_t *bright = planes.data(), *blue = bright + size, *red = blue + size / 4;
        for (size_t i = 0; i < size; i++) {
            const auto& p = frame.pixels[i];
            bright[i] = uint8_t((66 * p.r + 129 * p.g + 25 * p.b + 4224) >> 8);
        }
        for (size_t y = 0; y < size_t(frame.height) / 2; y++)
            for (size_t x = 0; x < half; x++) {
                const auto* p = &frame.pixels[2 * (y * width + x)];
                const int r = p[0].r + p[1].r + p[width].r + p[width + 1].r,
                          g = p[0].g + p[1].g + p[width].g + p[width + 1].g,
                          b = p[0].b + p[1].b + p[width].b + p[width + 1].b;
                blue[y * half + x] = uint8_t((112 * b - 38 * r - 74 * g + 131584) >> 10);
                red[y * half + x] = uint8_t((112 * r - 94 * g - 18 * b + 131584) >> 10);
            }
        std::fwrite(planes.data(), 1, planes.size(), frames);
    }

    bool finish() {
        int status = 0;
        const bool written = std::fclose(frames) == 0;
        return waitpid(process, &status, 0) == process && status == 0 && written;
    }

private:
    pid_t process = 0;
    std::FILE* frames = nullptr;
    std::vector<uint8_t> planes;
};

}  // namespace

void makeFilm(Fields& film, const std::string& content, const std::string& path) {
    const glm::vec2 canvas = film.pair("canvas", {1280, 720});
    std::vector<Shot> shots;
    for (const Shot none; Fields & shot : film.list("shots"))
        shots.push_back(readShot(shot, shots.empty() ? none : shots.back(), content, canvas));
    if (shots.empty()) throw film.error("a film needs \"shots\"");
    const float seconds = shots.back().start + shots.back().seconds;

    const std::string soundFile = path + ".wav", aside = path + ".new";
    writeSound(soundTrack(shots, film.has("music") ? madeSound(film, "music", content) : Sound(), seconds),
               soundFile);
    Bitmap frame = *shots[0].background, earlier = frame;
    Encoder encoder(frame, soundFile, aside);
    size_t shown = 0;
    for (int number = 0; number < int(seconds * framesPerSecond); ++number) {
        const float time = float(number) / framesPerSecond;
        while (shown + 1 < shots.size() && shots[shown + 1].start <= time) ++shown;
        paintShot(frame, shots[shown], time);
        if (const int share = int((time - shots[shown].start) / blendSeconds * 256);
            shown > 0 && share < 256) {
            paintShot(earlier, shots[shown - 1], time);
            for (size_t i = 0; i < frame.pixels.size(); ++i)
                frame.pixels[i] =
                    (glm::ivec4(frame.pixels[i]) * share + glm::ivec4(earlier.pixels[i]) * (256 - share)) >>
                    8;
        }
        encoder.add(frame);
    }
    const bool made = encoder.finish();
    std::filesystem::remove(soundFile);
    if (!made) throw std::runtime_error(path + ": ffmpeg could not make it");
    std::filesystem::rename(aside, path);
}
