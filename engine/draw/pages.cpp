#include "engine/draw/pages.h"

#include <epoxy/gl.h>

#include <algorithm>

namespace {
// Half as large; each pixel is the mean of four.
std::vector<uint8_t> halved(const std::vector<uint8_t>& bytes, int width, int height, int channels) {
    std::vector<uint8_t> half(bytes.size() / 4);
    size_t row = size_t(width) * channels;
    uint8_t* to = half.data();
    for (int y = 0; y < height; y += 2)
        for (int x = 0; x < width; x += 2) {
            const uint8_t* from = &bytes[y * row + size_t(x) * channels];
            for (int c = 0; c < channels; c++, from++)
                *to++ = uint8_t((from[0] + from[channels] + from[row] + from[row + channels] + 2) / 4);
        }
    return half;
}
}  // namespace

AtlasPages::Place AtlasPages::add(int width, int height, std::vector<uint8_t> bytes) {
    // The lowest shelf that it fits on without wasting much, else a new shelf, else a new page.
    Shelf* best = nullptr;
    int onPage = 0;
    for (size_t p = 0; p < pages.size(); p++)
        for (Shelf& shelf : pages[p].shelves)
            if (shelf.height >= height && shelf.height <= height * 5 / 4 + 8 && side - shelf.used >= width &&
                (!best || shelf.height < best->height))
                best = &shelf, onPage = int(p);
    if (!best) {
        size_t p = 0;
        while (p < pages.size() && side - pages[p].used < height) p++;
        if (p == pages.size()) pages.emplace_back();
        pages[p].shelves.push_back({pages[p].used, height, 0});
        pages[p].used += height;
        best = &pages[p].shelves.back();
        onPage = int(p);
    }
    Place place{onPage, best->used, best->y};
    best->used += width;
    waiting.push_back({place, width, height, std::move(bytes)});
    return place;
}

void AtlasPages::clear() {
    pages.clear();
    waiting.clear();
    room = 0;  // the next upload makes a texture that is just large enough
    generation++;
}

void AtlasPages::grow(int count) {
    unsigned old = texture;
    glGenTextures(1, &texture);
    glBindTexture(GL_TEXTURE_2D_ARRAY, texture);
    glTexStorage3D(GL_TEXTURE_2D_ARRAY, levels, channels == 1 ? GL_R8 : GL_RGBA8, side, side, count);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_MIN_FILTER,
                    levels > 1 ? GL_LINEAR_MIPMAP_LINEAR : GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    if (old) {
        int before;
        unsigned frame;
        glGetIntegerv(GL_READ_FRAMEBUFFER_BINDING, &before);
        glGenFramebuffers(1, &frame);
        glBindFramebuffer(GL_READ_FRAMEBUFFER, frame);
        for (int page = 0; page < room; page++)
            for (int level = 0; level < levels; level++) {
                glFramebufferTextureLayer(GL_READ_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, old, level, page);
                glCopyTexSubImage3D(GL_TEXTURE_2D_ARRAY, level, 0, 0, page, 0, 0, side >> level,
                                    side >> level);
            }
        glBindFramebuffer(GL_READ_FRAMEBUFFER, unsigned(before));
        glDeleteFramebuffers(1, &frame);
        glDeleteTextures(1, &old);
    }
    room = count;
}

void AtlasPages::upload() {
    if (!texture || pageCount() > room) grow(std::max({1, pageCount(), std::min(room * 2, pageCount() + 2)}));
    if (waiting.empty()) return;
    glBindTexture(GL_TEXTURE_2D_ARRAY, texture);
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    for (Waiting& one : waiting) {
        int width = one.width, height = one.height;
        for (int level = 0; level < levels; level++) {
            if (level) {
                one.bytes = halved(one.bytes, width, height, channels);
                width /= 2, height /= 2;
            }
            glTexSubImage3D(GL_TEXTURE_2D_ARRAY, level, one.place.x >> level, one.place.y >> level,
                            one.place.page, width, height, 1, channels == 1 ? GL_RED : GL_RGBA,
                            GL_UNSIGNED_BYTE, one.bytes.data());
        }
    }
    waiting.clear();
}
