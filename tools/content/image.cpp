#include "tools/content/image.h"

#include <SDL_image.h>
#include <png.h>

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <memory>
#include <stdexcept>

namespace {

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

Surface toRgba(SDL_Surface* loaded, const std::string& name) {
    const Surface original(loaded, SDL_FreeSurface);
    if (!original) throw std::runtime_error(name + ": " + IMG_GetError());
    return {SDL_ConvertSurfaceFormat(original.get(), SDL_PIXELFORMAT_RGBA32, 0), SDL_FreeSurface};
}

const uint8_t* pixel(const Surface& surface, int x, int y) {
    return static_cast<const uint8_t*>(surface->pixels) + size_t(y) * surface->pitch + size_t(x) * 4;
}

}  // namespace

void writePng(const Image& image, const std::string& path) {
    // Two channels do for white silhouettes, which are most pictures: a quarter of the time and space.
    const bool white = std::all_of(image.pixels.begin(), image.pixels.end(),
                                   [](const glm::vec4& p) { return p.r == 1 && p.g == 1 && p.b == 1; });
    const auto byte = [](float value) { return uint8_t(std::lround(std::clamp(value, 0.f, 1.f) * 255)); };
    std::vector<uint8_t> bytes;
    bytes.reserve(image.pixels.size() * (white ? 2 : 4));
    for (const auto& p : image.pixels) {
        bytes.push_back(byte(p.r));
        if (!white) {
            bytes.push_back(byte(p.g));
            bytes.push_back(byte(p.b));
        }
        bytes.push_back(byte(p.a));
    }
    png_image png{};
    png.version = PNG_IMAGE_VERSION;
    png.width = image.width;
    png.height = image.height;
    png.format = white ? PNG_FORMAT_GA : PNG_FORMAT_RGBA;
    png.flags = PNG_IMAGE_FLAG_FAST;
    const auto aside = path + ".new";
    if (!png_image_write_to_file(&png, aside.c_str(), 0, bytes.data(), 0, nullptr))
        throw std::runtime_error(path + ": " + png.message);
    std::filesystem::rename(aside, path);
}

void writeJpg(const Image& image, const std::string& path) {
    std::vector<uint8_t> bytes;
    for (const auto& p : image.pixels)
        for (int i = 0; i < 3; ++i) bytes.push_back(uint8_t(std::lround(std::clamp(p[i], 0.f, 1.f) * 255)));
    const Surface surface(SDL_CreateRGBSurfaceWithFormatFrom(bytes.data(), image.width, image.height, 24,
                                                             image.width * 3, SDL_PIXELFORMAT_RGB24),
                          SDL_FreeSurface);
    const auto aside = path + ".new";
    if (IMG_SaveJPG(surface.get(), aside.c_str(), 88) != 0)
        throw std::runtime_error(path + ": " + IMG_GetError());
    std::filesystem::rename(aside, path);
}

Image readPicture(const std::string& path) {
    const auto surface = toRgba(IMG_Load(path.c_str()), path);
    Image image(surface->w, surface->h);
    for (int y = 0; y < image.height; ++y)
        for (int x = 0; x < image.width; ++x) {
            const auto* p = pixel(surface, x, y);
            image.at(x, y) = glm::vec4(p[0], p[1], p[2], p[3]) / 255.f;
        }
    return image;
}

Image drawSilhouette(const std::string& svg, int size) {
    // Drawn at twice the size, since the rasteriser's own edges have few steps.
    const std::unique_ptr<SDL_RWops, decltype(&SDL_RWclose)> file(
        SDL_RWFromConstMem(svg.data(), int(svg.size())), SDL_RWclose);
    const auto surface = toRgba(IMG_LoadSizedSVG_RW(file.get(), size * 2, size * 2), "drawing");
    Image image(size, size);
    const int width = std::min(size, surface->w / 2);
    const int height = std::min(size, surface->h / 2);
    const int left = (size - width) / 2;
    const int top = (size - height) / 2;
    for (auto& p : image.pixels) p = {1, 1, 1, 0};
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x) {
            const int sum = pixel(surface, x * 2, y * 2)[3] + pixel(surface, x * 2 + 1, y * 2)[3] +
                            pixel(surface, x * 2, y * 2 + 1)[3] + pixel(surface, x * 2 + 1, y * 2 + 1)[3];
            image.at(left + x, top + y).a = float(sum) / (4 * 255);
        }
    return image;
}
