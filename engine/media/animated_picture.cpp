#include "engine/media/animated_picture.h"

#include "engine/draw/moving_picture.h"
#include "engine/media/shown_picture.h"
#include "engine/world/background.h"

FIELDS_HERE(AnimatedPicture)

namespace {
// Frames that ask for less get the usual time, as browsers give them.
constexpr int leastMilliseconds = 20, usualMilliseconds = 100;

// Of every frame; none if one of them is damaged.
std::vector<double> frameLengths(const Bytes& file) {
    std::vector<double> lengths;
    GifFrames frames(file);
    while (auto frame = frames.next())
        lengths.push_back(
            (frame->milliseconds < leastMilliseconds ? usualMilliseconds : frame->milliseconds) / 1000.0);
    return frames.damaged() ? std::vector<double>() : lengths;
}
}  // namespace

Task<bool> AnimatedPicture::open(Bytes file) {
    Ref<AnimatedPicture> self(this);
    std::vector<double> found = co_await inBackground([&file] { return frameLengths(file); });
    if (!self || found.empty()) co_return false;
    frames.reset();
    gif = std::move(file);
    lengths = std::move(found);
    shownFor = 0;
    show(0);
    showOn(object(), picture);
    co_return true;
}

// A frame is drawn over the one before it, so none can be passed over.
void AnimatedPicture::show(size_t number) {
    size_t next = shown + 1;
    if (!frames || number < next) frames.emplace(gif), next = 0;
    for (; next < number; next++) frames->next();
    if (auto frame = frames->next()) {
        spare = frame->pixels;
        spare = replacePixels(picture, std::move(spare));
    }
    shown = number;
}

void AnimatedPicture::frame() {
    if (lengths.size() < 2) return;
    size_t due = shown;
    shownFor += frameTime() * speed;
    while (shownFor >= lengths[due]) {
        shownFor -= lengths[due];
        due = (due + 1) % lengths.size();
    }
    if (due != shown) show(due);
}
