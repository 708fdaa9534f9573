#pragma once
// Many small pictures in one array texture, so that they are drawn together.
#include <cstdint>
#include <vector>

class AtlasPages {
public:
    static constexpr int side = 2048;

    struct Place {
        int page = -1, x = 0, y = 0;
    };

    // Coarser copies of a picture (levels above 1) need its place and size to be multiples of 8.
    AtlasPages(int channels, int levels) : channels(channels), levels(levels) {}

    // Nothing reaches the graphics card before upload().
    Place add(int width, int height, std::vector<uint8_t> bytes);
    void upload();
    // Forgets all places; `generation` tells those who keep one.
    void clear();

    uint32_t generation = 1;
    int pageCount() const { return int(pages.size()); }
    unsigned texture = 0;

private:
    struct Shelf {
        int y, height, used;
    };
    struct Page {
        std::vector<Shelf> shelves;
        int used = 0;
    };
    struct Waiting {
        Place place;
        int width, height;
        std::vector<uint8_t> bytes;
    };
    void grow(int count);

    int channels, levels;
    std::vector<Page> pages;
    std::vector<Waiting> waiting;
    int room = 0;  // pages in the texture
};
