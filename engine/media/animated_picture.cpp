#include "engine/media/animated_picture.h"

#include "engine/draw/picture_files.h"
#include "engine/media/shown_picture.h"
#include "engine/world/background.h"

FIELDS_HERE(AnimatedPicture)

namespace {
// Frames that ask for less get the usual time, as browsers give them.
constexpr int leastMilliseconds = 20, usualMilliseconds = 100;
}  // namespace

Task<bool> AnimatedPicture::open(Bytes file) {
    Ref<AnimatedPicture> self(this);
    std::vector<Frame> decoded = co_await inBackground([&file] { return decode(file); });
    if (!self || decoded.empty()) co_return false;
    frames = std::move(decoded);
    shown = 0;
    shownFor = 0;
    picture.update(frames[0].pixels);
    showOn(object(), picture);
    co_return true;
}

std::vector<AnimatedPicture::Frame> AnimatedPicture::decode(const Bytes& file) {
    std::vector<Frame> frames;
    for (auto& [pixels, time] : decodeGif(file))
        frames.push_back({std::move(pixels), (time < leastMilliseconds ? usualMilliseconds : time) / 1000.0});
    return frames;
}

void AnimatedPicture::frame() {
    if (frames.size() < 2) return;
    size_t before = shown;
    shownFor += frameTime() * speed;
    while (shownFor >= frames[shown].seconds) {
        shownFor -= frames[shown].seconds;
        shown = (shown + 1) % frames.size();
    }
    if (shown != before) picture.update(frames[shown].pixels);
}
