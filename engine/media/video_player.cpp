#include "engine/media/video_player.h"

#include <future>

#include "engine/base/clock.h"
#include "engine/base/files.h"
#include "engine/film/film.h"
#include "engine/media/module.h"
#include "engine/media/shown_picture.h"
#include "engine/media/sound.h"
#include "engine/media/sound_device.h"
#include "engine/media/trust.h"

FIELDS_HERE(VideoPlayer)

namespace {
constexpr double unseenJump = 0.1;          // seconds
constexpr double virtualPictureStep = 0.5;  // on a virtual clock

// A player knows many more kinds of address, some of which reach into the device.
bool mayOpen(const std::string& source) {
    return source.starts_with("https://") || source.starts_with("http://") ||
           (source.starts_with("/") && fileExists(source));
}

// Loading the module takes as long as twenty frames, so they go on meanwhile. The film is opened once it is
// there.
class AwaitedFilm : public Film {
public:
    explicit AwaitedFilm(Options options) : options(std::move(options)) { opened(); }

    void wish(const Wishes& wanted) override {
        wishes = wanted;
        if (opened()) film->wish(wishes);
    }
    void seek(double seconds) override {
        if (opened()) film->seek(seconds);
        else jump = seconds;
    }
    News news() override {
        if (opened()) return film->news();
        return {.error = missing ? "videos can't be played here" : "", .position = jump.value_or(0)};
    }
    void settle() override {
        module().wait();
        if (opened()) film->settle();
    }

private:
    using Open = decltype(openFilm);
    static const std::shared_future<Open*>& module() {
        static const auto loading =
            std::async(std::launch::async, [] { return moduleFunction<Open>("film", "openFilm"); }).share();
        return loading;
    }

    bool opened() {
        if (film) return true;
        if (module().wait_for(std::chrono::seconds(0)) != std::future_status::ready) return false;
        if ((missing = !module().get())) return false;
        film.reset(module().get()(options));
        film->wish(wishes);
        if (jump) film->seek(*jump);
        return true;
    }

    const Options options;
    Wishes wishes;
    std::optional<double> jump;
    std::unique_ptr<Film> film;
    bool missing = false;
};
}  // namespace

VideoPlayer::VideoPlayer() = default;
VideoPlayer::~VideoPlayer() = default;

void VideoPlayer::open(std::string newSource) {
    stop();
    source = std::move(newSource);
    if (!mayOpen(source)) {
        failed("no such video: " + source);
        return;
    }
    film = std::make_unique<AwaitedFilm>(
        Film::Options{source, trustedForMedia(), clockIsVirtual() || !soundIsHeard()});
    endTold = false;
    plays = playWhenReady;
    tellFilm();
}

void VideoPlayer::play() {
    if (!film && !source.empty()) open(source);
    plays = true;
    if (atEnd) setPosition(0);
    tellFilm();
}

void VideoPlayer::pause() {
    plays = false;
    tellFilm();
}

void VideoPlayer::stop() {
    film.reset();
    plays = isReady = atEnd = false;
    seconds = place = shownPlace = 0;
}

void VideoPlayer::clearPicture() {
    picture.update(Pixels(1, 1));
    showOn(object(), picture);
}

bool VideoPlayer::playing() const { return isReady && plays && !atEnd; }

void VideoPlayer::setPosition(double to) {
    if (!film || std::abs(to - place) < unseenJump) return;
    place = shownPlace = isReady ? std::clamp(to, 0.0, seconds) : to;
    atEnd = false;
    film->seek(place);
}

void VideoPlayer::started() {
    if (!picture) clearPicture();
    if (!film && !source.empty()) open(source);
}

void VideoPlayer::frame() {
    if (!film) return;
    tellFilm();
    if (clockIsVirtual()) film->settle();
    Film::News news = film->news();
    if (news.picture) {
        picture.update(std::move(*news.picture));
        showOn(object(), picture);
    }
    if (!news.error.empty()) {
        stop();
        failed(news.error);
        return;
    }
    seconds = news.length;
    if (clockIsVirtual()) {
        keepVirtualTime();
    } else {
        atEnd = news.ended && !loop;
        place = atEnd ? seconds : news.position;
    }

    if (news.ready && !isReady) {
        isReady = true;
        ready();
    } else if (atEnd && !endTold) {
        endTold = true;
        ended();
    }
}

// The film stands, and a picture of it is taken now and then.
void VideoPlayer::keepVirtualTime() {
    if (!playing() || standsStill()) return;
    place += frameTimeReal();
    if (place >= seconds - 1e-4) {
        atEnd = !loop;
        place = loop && seconds > 0 ? std::fmod(place, seconds) : seconds;
    }
    if (std::abs(place - shownPlace) < virtualPictureStep || atEnd) return;
    shownPlace = place;
    film->seek(place);
}

// It stands until the next frame that it gets.
void VideoPlayer::disabled() {
    if (film) film->wish({});
}
void VideoPlayer::appPaused(bool paused) {
    if (film && paused) film->wish({});
}

void VideoPlayer::tellFilm() {
    if (!film) return;
    bool paused = !plays || !active() || standsStill() || clockIsVirtual();
    film->wish({paused, loop, std::clamp(volume, 0.0f, 1.0f) * (alwaysHeard ? 1 : appVolume())});
}

void pauseAllVideos() {
    for (auto& player : findAll<VideoPlayer>()) player->pause();
}
void playAllVideos() {
    for (auto& player : findAll<VideoPlayer>()) player->play();
}
