#pragma once
// The inside of a picture, for engine/draw alone.
#include "engine/draw/offscreen.h"
#include "engine/draw/pages.h"
#include "engine/draw/picture.h"

struct PictureData : std::enable_shared_from_this<PictureData> {
    std::string name;
    // One that has its file is decoded when it is first drawn, and forgets the pixels once the graphics card
    // has them.
    Bytes file;
    Pixels pixels;
    bool pixelsRead = false;  // by a game, so they stay a while
    double pixelsReadAt = 0;  // in real time
    Vec4 border{0}, margin{0};
    Vec2 pivot{0.5f};
    Vec2 whole{0};  // size with the margin

    // A place on the common pages, and a texture of its own for large, repeated and changing ones.
    AtlasPages::Place place;
    uint32_t placeFrom = 0;  // generation of the pages
    unsigned texture = 0;
    double drawnAt = 0;                    // with that texture, in real time
    bool changing = false;                 // gets new pixels again and again
    bool textureOld = true;                // its own texture lacks the present pixels
    bool opaque = false;                   // as far as that texture tells
    bool repeated = false;                 // beyond its edges it starts anew
    int halvings = 0;                      // of its texture, as a miniature
    std::unique_ptr<Offscreen> offscreen;  // drawn by the graphics card: it has no pixels of its own

    PictureData() = default;
    PictureData(const PictureData&) = delete;
    ~PictureData();

    Pixels& decoded();
    void forgetPixels();
    bool fitsPages() const;
    const AtlasPages::Place& onPages();
    void readyTexture();  // needs the graphics context
};

constexpr int pageEdge = 8;  // pixels around each picture that repeat its rim

AtlasPages& picturePages();
AtlasPages& letterPages();
void deleteOldTextures();
