#pragma once
// Pictures by name, from pixels and from what was drawn.
//
//     sprite->picture = findPicture("emoji/star");
//     Picture frame = Picture::fromPixels(decoded);   // and later: frame.update(next)
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/files.h"
#include "engine/world/fields.h"

constexpr float pixelsPerUnit = 100;

// Rows from the top down, four bytes (red, green, blue, alpha) a pixel.
struct Pixels {
    int width = 0, height = 0;
    std::vector<uint8_t> bytes;
    bool premultiplied =
        false;  // colours already multiplied by their alpha, as decoders of animations give them

    Pixels() = default;
    Pixels(int width, int height) : width(width), height(height), bytes(size_t(width) * height * 4) {}
    uint8_t* at(int x, int y) { return &bytes[(size_t(y) * width + x) * 4]; }
    const uint8_t* at(int x, int y) const { return &bytes[(size_t(y) * width + x) * 4]; }
};

struct PictureData;

// A light handle; copies share the picture. An empty one draws as plain colour.
class Picture {
public:
    Picture() = default;
    static Picture fromPixels(Pixels pixels, std::string name = {});
    void update(Pixels pixels);  // every frame if need be; the size may change

    // For what the graphics card draws by itself: cameras, video. Between the two calls everything lands
    // here.
    static Picture drawn(Vec2 size);
    unsigned beginDrawing(bool smooth = false);  // GL's framebuffer, whose first row is the lowest
    void endDrawing();

    explicit operator bool() const { return data != nullptr; }
    bool operator==(const Picture& other) const { return data == other.data; }

    const std::string& name() const;
    // The rectangle that it fills, in pixels. What lies outside, a shadow or a lower edge, is its margin.
    Vec2 size() const;
    Vec2 worldSize() const { return size() / pixelsPerUnit; }
    // Left, bottom, right, top, in pixels.
    Vec4 border() const;  // what slicing never stretches, from the rectangle's edges
    Vec4 margin() const;
    Vec2 pivot() const;  // 0..1 in the rectangle

    const Pixels& pixels() const;     // with the margin
    Color pixel(int x, int y) const;  // from the lower left of the whole picture; clear outside

    std::shared_ptr<PictureData> data;  // for engine/draw
};

// The picture of that name, shared by all who ask. A missing one is logged once and shows a placeholder.
Picture findPicture(const std::string& name);
bool pictureExists(const std::string& name);

// A copy that has run together, by so many pixels.
Picture blurred(const Picture& picture, float radius);

// What a file holds: PNG, JPEG, WebP, SVG, the first frame of a GIF. Nothing when it is no picture.
std::optional<Pixels> decodePicture(const Bytes& file);
Bytes encodePng(const Pixels& pixels);

// Where named pictures come from: the app's content folder, an open package.
class PictureSource {
public:
    struct File {
        Bytes bytes;
        Vec4 border{0}, margin{0};
        Vec2 pivot{0.5f};
    };
    virtual ~PictureSource() = default;
    virtual std::optional<File> read(const std::string& name) = 0;
    virtual bool has(const std::string& name) = 0;
};
// The last one added is asked first, until its handle is gone.
[[nodiscard]] std::shared_ptr<void> addPictureSource(std::shared_ptr<PictureSource> source);
// A folder with pictures.json and pictures/NAME.webp, .png, .jpg or .svg.
std::shared_ptr<PictureSource> pictureFolder(const std::string& folder);

template <>
struct FieldType<Picture> {
    static void read(Picture& field, const Node& node, ContentReader& reader);
    static void copy(Picture& to, const Picture& from, const CopyMap&) { to = from; }
};
