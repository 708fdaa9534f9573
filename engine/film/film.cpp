#include "engine/film/film.h"

#include <mpv/client.h>
#include <mpv/render.h>

#include <chrono>
#include <cmath>
#include <condition_variable>
#include <future>
#include <list>
#include <mutex>
#include <tuple>

namespace {
constexpr int64_t largestWidth = 1920;
constexpr auto longestSettling = std::chrono::seconds(10);
constexpr double mayMiss = 1.5;  // seconds: lengths are rounded, and sound may be longer than the pictures

class Player {
public:
    explicit Player(const Film::Options& options) : options(options) {}

    void run() {
        if (start())
            while (turn()) {
            }
        if (screen) mpv_render_context_free(screen);
        if (mpv) mpv_terminate_destroy(mpv);
        fail("the player can't start");  // unless it told more before
    }

    std::mutex mutex;  // for what both sides use
    std::condition_variable wake, settled;
    bool nudged = false, closing = false, seeking = false;
    Film::Wishes wishes;
    std::optional<double> jump;
    Film::News news;

    void close() {
        std::lock_guard lock(mutex);
        closing = true;
        wake.notify_one();
    }
    void nudge() {
        std::lock_guard lock(mutex);
        nudged = true;
        wake.notify_one();
    }

private:
    const Film::Options options;
    mpv_handle* mpv = nullptr;
    mpv_render_context* screen = nullptr;
    Film::Wishes followed;
    int64_t width = 0, height = 0, rotation = 0;
    bool restarted = false, onlySound = false;
    std::chrono::steady_clock::time_point standsSince;  // the last picture
    double drawnPlace = 0;

    void set(const char* name, const char* value) { mpv_set_option_string(mpv, name, value); }

    bool start() {
        mpv = mpv_create();
        if (!mpv) return false;
        set("vo", "libmpv");
        set("idle", "yes");
        set("pause", "yes");
        set("keep-open", "always");    // its last picture stays,
        set("keep-open-pause", "no");  // and a jump back plays on
        set("audio-fallback-to-null", "yes");
        set("ao", "pipewire,pulse,alsa");  // others start threads of their own, which two players fight over
        // Left alone it keeps up to 200 MB of the file, and pictures for a thread on every core.
        set("demuxer-max-bytes", "8MiB");
        set("demuxer-max-back-bytes", "2MiB");
        set("vd-lavc-threads", "2");
        set("ytdl", "no");
        for (const char* extra :
             {"load-scripts", "osc", "load-stats-overlay", "load-osd-console", "load-auto-profiles"})
            set(extra, "no");
        set("terminal", "no");
        set("audio-client-name", "eyes");
        set("tls-verify", "yes");
        // Asked to turn a picture, plain rendering fails or ends the app: see draw().
        set("video-rotate", "no");
        // It also burns out the bright films ("HDR") of phones. Like this they can be seen, if somewhat grey.
        set("vf", "format=gamma=bt.1886");
        set("demuxer-lavf-o", "advanced_editlist=1");  // what was cut off a film stays unseen
        if (!options.certificates.empty()) set("tls-ca-file", options.certificates.c_str());
        if (options.silent) set("ao", "null");  // it still lasts as long as its sound
        if (mpv_initialize(mpv) < 0) return false;

        char api[] = MPV_RENDER_API_TYPE_SW;
        mpv_render_param parameters[] = {{MPV_RENDER_PARAM_API_TYPE, api}, {}};
        if (mpv_render_context_create(&screen, mpv, parameters) < 0) return false;
        auto onNews = [](void* self) { static_cast<Player*>(self)->nudge(); };
        mpv_set_wakeup_callback(mpv, onNews, this);
        mpv_render_context_set_update_callback(screen, onNews, this);

        mpv_observe_property(mpv, 0, "time-pos", MPV_FORMAT_DOUBLE);
        mpv_observe_property(mpv, 0, "duration", MPV_FORMAT_DOUBLE);
        mpv_observe_property(mpv, 0, "eof-reached", MPV_FORMAT_FLAG);
        mpv_observe_property(mpv, 0, "paused-for-cache", MPV_FORMAT_FLAG);
        mpv_observe_property(mpv, 0, "dwidth", MPV_FORMAT_INT64);
        mpv_observe_property(mpv, 0, "dheight", MPV_FORMAT_INT64);
        const char* load[] = {"loadfile", options.source.c_str(), nullptr};
        return mpv_command_async(mpv, 0, load) >= 0;
    }

    bool turn() {
        std::optional<double> seek;
        Film::Wishes wanted;
        {
            std::unique_lock lock(mutex);
            wake.wait(lock, [this] { return nudged || closing; });
            if (closing) return false;
            nudged = false;
            wanted = wishes;
            if (restarted) std::swap(seek, jump);  // not before it is open
        }
        follow(wanted);
        if (seek) {
            std::string place = std::to_string(*seek);
            const char* command[] = {"seek", place.c_str(), "absolute+exact", nullptr};
            mpv_command_async(mpv, 0, command);
        }
        while (mpv_event* event = mpv_wait_event(mpv, 0)) {
            if (event->event_id == MPV_EVENT_NONE) break;
            int64_t track;
            if (event->event_id == MPV_EVENT_FILE_LOADED) {
                onlySound = mpv_get_property(mpv, "vid", MPV_FORMAT_INT64, &track) < 0;
                mpv_get_property(mpv, "current-tracks/video/demux-rotation", MPV_FORMAT_INT64, &rotation);
            }
            if (isEnd(*event) && breaksOff()) fail("the film broke off");
            else take(*event);
        }
        if (mpv_render_context_update(screen) & MPV_RENDER_UPDATE_FRAME) draw();
        return true;
    }

    void follow(const Film::Wishes& wanted) {
        if (wanted == followed) return;
        int paused = wanted.paused;
        mpv_set_property_async(mpv, 0, "pause", MPV_FORMAT_FLAG, &paused);
        const char* loop = wanted.loop ? "inf" : "no";
        mpv_set_property_async(mpv, 0, "loop-file", MPV_FORMAT_STRING, &loop);
        double volume = 100 * std::cbrt(wanted.volume);  // its scale follows the ear
        mpv_set_property_async(mpv, 0, "volume", MPV_FORMAT_DOUBLE, &volume);
        followed = wanted;
    }

    void take(const mpv_event& event) {
        std::lock_guard lock(mutex);
        if (event.event_id == MPV_EVENT_END_FILE) {
            auto& end = *static_cast<mpv_event_end_file*>(event.data);
            if (end.reason == MPV_END_FILE_REASON_ERROR) news.error = mpv_error_string(end.error);
        } else if (event.event_id == MPV_EVENT_PLAYBACK_RESTART) {
            restarted = true;
            seeking = jump.has_value();
            nudged = seeking;
            news.ready |= onlySound;
        } else if (event.event_id == MPV_EVENT_GET_PROPERTY_REPLY) {
            if (event.error >= 0)
                drawnPlace = *static_cast<double*>(static_cast<mpv_event_property*>(event.data)->data);
        } else if (event.event_id == MPV_EVENT_PROPERTY_CHANGE) {
            auto& property = *static_cast<mpv_event_property*>(event.data);
            std::string_view name = property.name;
            if (property.format == MPV_FORMAT_NONE) return;
            if (name == "time-pos" && !seeking) news.position = *static_cast<double*>(property.data);
            if (name == "duration") news.length = *static_cast<double*>(property.data);
            if (name == "eof-reached") news.ended = *static_cast<int*>(property.data);
            if (name == "paused-for-cache") standsSince = std::chrono::steady_clock::now();
            if (name == "dwidth") width = *static_cast<int64_t*>(property.data);
            if (name == "dheight") height = *static_cast<int64_t*>(property.data);
        }
        settled.notify_all();
    }

    static bool isEnd(const mpv_event& event) {
        if (event.event_id != MPV_EVENT_PROPERTY_CHANGE) return false;
        auto& property = *static_cast<mpv_event_property*>(event.data);
        return property.name == std::string_view("eof-reached") && property.format == MPV_FORMAT_FLAG &&
               *static_cast<int*>(property.data);
    }
    // A lost connection looks like an end, but comes before its time. The place is that of the sound, or of
    // the last picture, which may have stood for long.
    bool breaksOff() {
        double place = 0, length = 0;
        std::chrono::duration<double> stood{0};
        if (!onlySound) stood = std::chrono::steady_clock::now() - standsSince;
        return mpv_get_property(mpv, "time-pos", MPV_FORMAT_DOUBLE, &place) >= 0 &&
               mpv_get_property(mpv, "duration", MPV_FORMAT_DOUBLE, &length) >= 0 &&
               std::max(place, drawnPlace + stood.count()) < length - mayMiss;
    }

    // As it was held: phones note by how many degrees to turn it clockwise.
    Pixels upright(const Pixels& from) const {
        const int wide = from.width, high = from.height;
        Pixels to = rotation == 180 ? Pixels(wide, high) : Pixels(high, wide);
        // Where the first point of the new picture lies in the old one, and those beside and below it.
        const auto [first, beside, below] = rotation == 90    ? std::tuple(wide * (high - 1), -wide, 1)
                                            : rotation == 180 ? std::tuple(wide * high - 1, -1, -wide)
                                                              : std::tuple(wide - 1, wide, -1);
        auto* source = reinterpret_cast<const uint32_t*>(from.bytes.data()) + first;
        auto* point = reinterpret_cast<uint32_t*>(to.bytes.data());
        for (int y = 0; y < to.height; y++)
            for (int x = 0; x < to.width; x++) *point++ = source[x * beside + y * below];
        return to;
    }

    void draw() {
        if (width <= 0 || height <= 0) return;
        int64_t across = std::min(width, largestWidth);
        Pixels picture(int(across), int(std::max<int64_t>(height * across / width, 1)));
        int size[] = {picture.width, picture.height};
        char format[] = "rgb0";
        size_t row = size_t(picture.width) * 4;
        mpv_render_param parameters[] = {{MPV_RENDER_PARAM_SW_SIZE, size},
                                         {MPV_RENDER_PARAM_SW_FORMAT, format},
                                         {MPV_RENDER_PARAM_SW_STRIDE, &row},
                                         {MPV_RENDER_PARAM_SW_POINTER, picture.bytes.data()},
                                         {}};
        if (mpv_render_context_render(screen, parameters) < 0) return;
        for (size_t i = 3; i < picture.bytes.size(); i += 4) picture.bytes[i] = 255;
        if (rotation == 90 || rotation == 180 || rotation == 270) picture = upright(picture);

        standsSince = std::chrono::steady_clock::now();
        // Not by waiting for the answer: the player would drop the next picture.
        mpv_get_property_async(mpv, 0, "time-pos", MPV_FORMAT_DOUBLE);
        std::lock_guard lock(mutex);
        news.picture = std::move(picture);
        news.ready = true;
        settled.notify_all();
    }

    void fail(const char* reason) {
        std::lock_guard lock(mutex);
        if (news.error.empty()) news.error = reason;
        settled.notify_all();
    }
};

// Players take their time to end; nobody waits for them before the app itself ends.
struct Running {
    std::shared_ptr<Player> player;
    std::future<void> end;

    explicit Running(const std::shared_ptr<Player>& player)
        : player(player), end(std::async(std::launch::async, [player] { player->run(); })) {}
    ~Running() { player->close(); }
};
std::list<Running> running;

class PlayedFilm : public Film {
public:
    explicit PlayedFilm(const Options& options) : player(std::make_shared<Player>(options)) {
        running.remove_if(
            [](auto& one) { return one.end.wait_for(std::chrono::seconds(0)) == std::future_status::ready; });
        running.emplace_back(player);
    }
    ~PlayedFilm() override { player->close(); }
    void wish(const Wishes& wishes) override {
        std::lock_guard lock(player->mutex);
        if (player->wishes == wishes) return;
        player->wishes = wishes;
        player->nudged = true;
        player->wake.notify_one();
    }
    void seek(double seconds) override {
        std::lock_guard lock(player->mutex);
        player->jump = seconds;
        player->seeking = player->nudged = true;
        player->news.position = seconds;
        player->news.ended = false;
        player->wake.notify_one();
    }
    News news() override {
        std::lock_guard lock(player->mutex);
        News news = player->news;
        player->news.picture.reset();
        return news;
    }
    void settle() override {
        std::unique_lock lock(player->mutex);
        auto& now = *player;
        now.settled.wait_for(lock, longestSettling,
                             [&] { return !now.news.error.empty() || (now.news.ready && !now.seeking); });
    }

private:
    std::shared_ptr<Player> player;
};
}  // namespace

Film* openFilm(const Film::Options& options) { return new PlayedFilm(options); }
