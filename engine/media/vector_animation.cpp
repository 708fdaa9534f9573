#include "engine/media/vector_animation.h"

#include <rlottie.h>

#include "engine/draw/moving_picture.h"
#include "engine/media/lottie_check.h"
#include "engine/media/shown_picture.h"
#include "engine/world/background.h"

FIELDS_HERE(VectorAnimation)

// One animation and the frame of it that is being drawn on another thread. The library has futures of its
// own, but without the type information that the sanitizers ask for.
struct VectorAnimation::Lottie {
    std::unique_ptr<rlottie::Animation> animation;
    double frameRate, length;
    size_t width, height;

    Pixels pixels;  // for the next frame
    std::future<void> drawn;
    size_t drawnFrame = SIZE_MAX;

    explicit Lottie(std::unique_ptr<rlottie::Animation> read) : animation(std::move(read)) {
        animation->size(width, height);
        frameRate = animation->frameRate();
        length = double(animation->totalFrame()) / frameRate;
    }
    ~Lottie() {
        if (drawn.valid()) drawn.wait();
    }

    struct Stretch {
        double start, end;  // seconds
    };
    std::optional<Stretch> stretch(const std::string& name) const {
        for (const auto& [its, first, last] : animation->markers())
            if (its == name && !name.empty()) return Stretch{first / frameRate, last / frameRate};
        return {};
    }

    void draw(double time) {
        constexpr double rounding = 1e-4;
        size_t frame = std::min(size_t(time * frameRate + rounding), animation->totalFrame() - 1);
        if (frame == drawnFrame) return;
        if (drawn.valid()) drawn.wait();
        drawnFrame = frame;
        if (pixels.width != int(width) || pixels.height != int(height))
            pixels = Pixels(int(width), int(height));
        pixels.premultiplied = true;
        auto* canvas = reinterpret_cast<uint32_t*>(pixels.bytes.data());
        drawn = std::async(std::launch::async,
                           [this, frame, surface = rlottie::Surface(canvas, width, height, width * 4)] {
                               animation->renderSync(frame, surface);
                           });
    }

    // Shows the frame that draw() asked for; it comes as blue, green, red, alpha.
    void show(Picture& picture) {
        if (!drawn.valid()) return;
        drawn.get();
        auto* four =
            reinterpret_cast<uint32_t*>(pixels.bytes.data());  // whole pixels at once: several times as fast
        for (size_t i = 0; i < width * height; i++)
            four[i] = (four[i] & 0xFF00FF00) | (four[i] >> 16 & 0xFF) | (four[i] & 0xFF) << 16;
        pixels = replacePixels(picture, std::move(pixels));
    }
};

Task<bool> VectorAnimation::open(std::string json, std::string stretch) {
    Ref<VectorAnimation> self(this);
    int turn = ++latest;
    auto read = co_await inBackground([&json] {
        std::shared_ptr<Lottie> made;
        auto animation =
            isSoundLottie(json) ? rlottie::Animation::loadFromData(std::move(json), {}, {}, false) : nullptr;
        if (animation && animation->totalFrame() > 0 && animation->frameRate() > 0)
            made = std::make_shared<Lottie>(std::move(animation));
        return made && made->width > 0 && made->height > 0 ? made : nullptr;
    });
    if (!read) co_return false;
    if (!self || turn != latest) co_return true;
    lottie = std::move(read);
    if (!stretch.empty()) chosen = std::move(stretch);
    auto part = lottie->stretch(chosen);
    lottie->draw(part ? part->start : 0);
    lottie->show(picture);
    showOn(object(), picture);
    co_return true;
}

void VectorAnimation::choose(const std::string& stretch) {
    playing = false;
    chosen = stretch;
    if (!lottie) return;
    if (auto part = lottie->stretch(chosen)) {
        time = part->start;
        lottie->draw(time);
    }
}

std::string VectorAnimation::stretch() const {
    return lottie && lottie->stretch(chosen) ? chosen : std::string();
}
double VectorAnimation::frameRate() const { return lottie ? lottie->frameRate : 0; }
double VectorAnimation::length() const { return lottie ? lottie->length : 0; }

void VectorAnimation::frame() {
    if (!lottie || !playing) return;
    time += frameTime();
    auto part = lottie->stretch(chosen);
    double start = part ? part->start : 0, end = part ? part->end : lottie->length;
    constexpr double rounding = 1e-6;
    bool over = time >= end - rounding;
    if (over) {
        time = loop || rewind ? start : end;
        playing = loop;
    }
    lottie->draw(time);
    if (over) finished(stretch());
}

void VectorAnimation::lateFrame() {
    if (lottie) lottie->show(picture);
}
