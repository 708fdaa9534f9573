#pragma once
// Many small pictures in one array texture, so that they are drawn together.
#include <cstdint>
#include <functional>
#include <vector>

// Half as wide and high, rounded down but never to nothing.
std::vector<uint8_t> halved(const uint8_t* bytes, int width, int height, int channels);

class AtlasPages {
public:
    static constexpr int side = 2048;

    struct Place {
        int page = -1, x = 0, y = 0;
    };

    // Coarser copies of a picture (levels above 1) need its place and size to be multiples of 8.
    AtlasPages(int channels, int levels) : channels(channels), levels(levels) {}

    // Nothing reaches the graphics card before upload(), which asks for the bytes of one after the other.
    using MakeBytes = std::function<std::vector<uint8_t>()>;
    Place add(int width, int height, MakeBytes bytes);
    bool hasRoom(int width, int height, int mostPages) const;
    void upload();
    // Forgets all places; `generation` tells those who keep one.
    void clear();

    uint32_t generation = 1;
    int pageCount() const { return int(pages.size()); }
    unsigned texture = 0;

private:
    struct Shelf {
        int y, height, used;
        // Without wasting much.
        bool takes(int wide, int high) const {
            return height >= high && height <= high * 5 / 4 + 8 && side - used >= wide;
        }
    };
    struct Page {
        std::vector<Shelf> shelves;
        int used = 0;
    };
    struct Waiting {
        Place place;
        int width, height;
        MakeBytes bytes;
    };
    void grow(int count);

    int channels, levels;
    std::vector<Page> pages;
    std::vector<Waiting> waiting;
    int room = 0;  // pages in the texture
};
