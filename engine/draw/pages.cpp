/*
 * Packs many pictures into the layers of one array texture. add() reserves a place on a shelf, a
 * strip across a page, and queues the picture; upload() enlarges the texture if pages were added,
 * then fetches the bytes and sends them with their smaller levels. So a place is known at once,
 * but shows its picture only after the next upload().
 */
#include "engine/draw/pages.h"

#include <epoxy/gl.h>

#include <algorithm>

std::vector<uint8_t> halved(const uint8_t* bytes, int width, int height, int channels) {
    // The two pixels around a new one's middle. Along an even side they weigh the same.
    struct Between {
        size_t first, second;
        unsigned share;  // of the second, in 256ths
    };
    auto places = [](int side, size_t step) {
        std::vector<Between> all(size_t(std::max(side / 2, 1)));
        for (size_t i = 0; i < all.size(); i++) {
            // The middle of the new pixel, in 256ths of an old one. From 4 to 2 the first is at
            // 128, half pixel 0 and half pixel 1; from 5 to 2 it is at 192, a quarter of pixel 0
            // and three of pixel 1. A side of 1 stays at 0, and the second pixel is held inside.
            size_t at = (2 * i + 1) * side * 128 / all.size() - 128;
            all[i] = {at / 256 * step, std::min<size_t>(at / 256 + 1, side - 1) * step, unsigned(at % 256)};
        }
        return all;
    };
    const auto columns = places(width, channels), rows = places(height, size_t(width) * channels);
    std::vector<uint8_t> half(columns.size() * rows.size() * channels);
    uint8_t* to = half.data();
    for (const Between y : rows)
        for (const Between x : columns)
            for (int c = 0; c < channels; c++) {
                // Blends across in 256ths; the two rows are then blended the same way. The weights
                // add up to 1 << 16, hence the shift, with half of that added for rounding.
                auto along = [&](const uint8_t* row) {
                    return row[x.first + c] * (256 - x.share) + row[x.second + c] * x.share;
                };
                *to++ = uint8_t((along(bytes + y.first) * (256 - y.share) +
                                 along(bytes + y.second) * y.share + (1 << 15)) >>
                                16);
            }
    return half;
}

AtlasPages::Place AtlasPages::add(int width, int height, MakeBytes bytes) {
    // The lowest shelf that takes it, else a new shelf, else a new page.
    Shelf* best = nullptr;
    int onPage = 0;
    // The lowest shelf wastes the least height. A shelf keeps the height of the picture that
    // opened it.
    for (size_t p = 0; p < pages.size(); p++)
        for (Shelf& shelf : pages[p].shelves)
            if (shelf.takes(width, height) && (!best || shelf.height < best->height))
                best = &shelf, onPage = int(p);
    if (!best) {
        size_t p = 0;
        while (p < pages.size() && side - pages[p].used < height) p++;
        if (p == pages.size()) pages.emplace_back();
        pages[p].shelves.push_back({pages[p].used, height, 0});
        pages[p].used += height;
        // Taken only after the push, which may move the page's shelves.
        best = &pages[p].shelves.back();
        onPage = int(p);
    }
    Place place{onPage, best->used, best->y};
    best->used += width;
    // `bytes` is called in upload(), so what it refers to must live until then.
    waiting.push_back({place, width, height, std::move(bytes)});
    return place;
}

// Only asks and reserves nothing; a page that may still be added counts as room.
bool AtlasPages::hasRoom(int width, int height, int mostPages) const {
    return pageCount() < mostPages || std::ranges::any_of(pages, [&](const Page& page) {
               return side - page.used >= height ||
                      std::ranges::any_of(page.shelves,
                                          [&](const Shelf& shelf) { return shelf.takes(width, height); });
           });
}

void AtlasPages::clear() {
    pages.clear();
    waiting.clear();
    // A single page is kept and written over. With room 0, grow() drops the old texture without
    // copying it.
    if (room > 1) room = 0;  // the next upload makes a texture that is just large enough
    generation++;
}

// An array texture of fixed storage cannot gain layers, so a larger one takes over and `texture`
// gets a new name.
void AtlasPages::grow(int count) {
    unsigned old = texture;
    if (old && room == 0) {  // nothing on it is needed
        glDeleteTextures(1, &old);
        old = 0;
    }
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
                // All levels are copied, because the bytes they were made from are not kept after
                // an upload.
                glFramebufferTextureLayer(GL_READ_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, old, level, page);
                glCopyTexSubImage3D(GL_TEXTURE_2D_ARRAY, level, 0, 0, page, 0, 0, side >> level,
                                    side >> level);
            }
        glBindFramebuffer(GL_READ_FRAMEBUFFER, unsigned(before));
        glDeleteFramebuffers(1, &frame);
        // Only now, after its last page has been copied.
        glDeleteTextures(1, &old);
    }
    room = count;
}

void AtlasPages::upload() {
    if (!texture || pageCount() > room) grow(std::max(1, pageCount()));
    if (waiting.empty()) return;
    glBindTexture(GL_TEXTURE_2D_ARRAY, texture);
    // Rows are packed without gaps; the default of 4 would misread one-channel rows of, say, 5
    // pixels.
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    for (Waiting& one : waiting) {
        int width = one.width, height = one.height;
        std::vector<uint8_t> bytes = one.bytes();
        for (int level = 0; level < levels; level++) {
            if (level) {
                // Each level is made from the one before and for this picture alone, so its
                // neighbours on the page never bleed into it. The place shrinks along: x 64 is 16
                // at level 2.
                bytes = halved(bytes.data(), width, height, channels);
                width /= 2, height /= 2;
            }
            glTexSubImage3D(GL_TEXTURE_2D_ARRAY, level, one.place.x >> level, one.place.y >> level,
                            one.place.page, width, height, 1, channels == 1 ? GL_RED : GL_RGBA,
                            GL_UNSIGNED_BYTE, bytes.data());
        }
    }
    waiting.clear();
}
