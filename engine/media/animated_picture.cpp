#include "engine/media/animated_picture.h"

#include <SDL_image.h>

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
    SDL_RWops* source = SDL_RWFromConstMem(file.data(), int(file.size()));
    if (!source) return {};  // an empty file
    IMG_Animation* animation = IMG_LoadGIFAnimation_RW(source);
    SDL_RWclose(source);
    SDL_TLSCleanup();  // this thread is none of the library's own: nobody else frees what it noted here
    if (!animation) return {};
    std::vector<Frame> frames;
    for (int i = 0; i < animation->count; i++) {
        int time = animation->delays[i] < leastMilliseconds ? usualMilliseconds : animation->delays[i];
        Frame& frame = frames.emplace_back(Frame{Pixels(animation->w, animation->h), time / 1000.0});
        SDL_Surface* from = animation->frames[i];
        SDL_ConvertPixels(from->w, from->h, from->format->format, from->pixels, from->pitch,
                          SDL_PIXELFORMAT_RGBA32, frame.pixels.bytes.data(), animation->w * 4);
    }
    IMG_FreeAnimation(animation);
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
