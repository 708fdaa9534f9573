#include "tools/content/gif.h"

#include <gif_lib.h>

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <memory>
#include <stdexcept>

void writeGif(const std::vector<Image>& frames, float secondsEach, glm::vec3 behind,
              const std::string& path) {
    constexpr int clear = 255;  // number of the colour that isn't there
    const int width = frames[0].width, height = frames[0].height;
    const size_t size = size_t(width) * height;

    // All frames share one palette.
    std::vector<GifByteType> red, green, blue, coarse(size * frames.size());
    for (const Image& frame : frames)
        for (const auto& p : frame.pixels) {
            const glm::vec3 colour = glm::clamp(glm::mix(behind, glm::vec3(p), p.a), 0.f, 1.f) * 255.f;
            red.push_back(GifByteType(std::lround(colour.r)));
            green.push_back(GifByteType(std::lround(colour.g)));
            blue.push_back(GifByteType(std::lround(colour.b)));
        }
    GifColorType palette[256] = {};
    int colours = clear;
    if (GifQuantizeBuffer(width, unsigned(height * frames.size()), &colours, red.data(), green.data(),
                          blue.data(), coarse.data(), palette) != GIF_OK)
        throw std::runtime_error(path + ": has no palette");

    // The library sorts colours into the palette roughly: smooth surfaces would show specks.
    const auto nearest = [&](size_t at) {
        int best = 0, least = 1 << 30;
        for (int i = 0; i < colours; ++i) {
            const int r = red[at] - palette[i].Red, g = green[at] - palette[i].Green,
                      b = blue[at] - palette[i].Blue;
            if (const int far = r * r + g * g + b * b; far < least) least = far, best = i;
        }
        return GifByteType(best);
    };

    const auto aside = path + ".new";
    GifFileType* file = EGifOpenFileName(aside.c_str(), false, nullptr);
    if (!file) throw std::runtime_error(path + ": cannot be written");
    file->SWidth = width;
    file->SHeight = height;
    file->SColorResolution = 8;
    file->SColorMap = GifMakeMapObject(256, palette);
    const GifByteType forever[] = {1, 0, 0};
    GifAddExtensionBlock(&file->ExtensionBlockCount, &file->ExtensionBlocks, APPLICATION_EXT_FUNC_CODE, 11,
                         reinterpret_cast<GifByteType*>(const_cast<char*>("NETSCAPE2.0")));
    GifAddExtensionBlock(&file->ExtensionBlockCount, &file->ExtensionBlocks, CONTINUE_EXT_FUNC_CODE, 3,
                         const_cast<GifByteType*>(forever));
    for (size_t i = 0; i < frames.size(); ++i) {
        SavedImage* image = GifMakeSavedImage(file, nullptr);
        image->ImageDesc = {0, 0, width, height, false, nullptr};
        image->RasterBits = static_cast<GifByteType*>(std::malloc(size));  // the library frees it
        for (size_t at = 0; at < size; ++at)
            image->RasterBits[at] = frames[i].pixels[at].a < 0.5f ? clear : nearest(i * size + at);
        const GraphicsControlBlock control{DISPOSE_BACKGROUND, false, int(std::lround(secondsEach * 100)),
                                           clear};
        EGifGCBToSavedExtension(&control, file, int(i));
    }
    if (EGifSpew(file) != GIF_OK) throw std::runtime_error(path + ": cannot be written");
    std::filesystem::permissions(aside, std::filesystem::perms(0644));  // the library keeps it to itself
    std::filesystem::rename(aside, path);
}
