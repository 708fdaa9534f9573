#pragma once
#include "engine/base/json.h"
#include "engine/draw/picture.h"

enum class Shading : unsigned char {
    soft,     // sky and sun
    cartoon,  // the same in clear steps
    plain,    // its colour as it is
    water,    // moving ripples
};

// How a surface looks.
struct Surface {
    Color color = Color::white;  // with alpha below 1 it is see-through
    Picture picture;
    Vec2 pictureScale{1, 1}, pictureOffset{0, 0};  // also negative; it repeats
    Shading shading = Shading::soft;
    bool bothSides = false;

    Color glow{0, 0, 0, 1};    // its own light, added
    Color rim = Color::clear;  // where it turns away from the viewer; alpha is the strength
    float outline = 0;         // width in pixels
    Color outlineColor = Color::black;
    Vec2 fade{0, 0};  // between these heights in the world it comes out of nothing; equal: whole
    Vec2 bend{0, 0};  // more than the world's own: to the right and up, for each squared unit ahead

    RECORD(color, picture, pictureScale, pictureOffset, shading, bothSides, glow, rim, outline, outlineColor,
           fade, bend)
};

// A surface that many may share: what is changed through one shows on all. In scene files a surface of one's
// own, or the name of a file "road.material" whose users share it until the scene ends.
class Material {
public:
    Material() : surface(std::make_shared<Surface>()) {}
    explicit Material(Surface own) : surface(std::make_shared<Surface>(std::move(own))) {}
    Material copy() const { return Material(*surface); }

    Surface* operator->() const { return surface.get(); }
    Surface& operator*() const { return *surface; }
    bool operator==(const Material&) const = default;

private:
    std::shared_ptr<Surface> surface;
};

template <>
struct FieldType<Material> {
    static void read(Material& field, const Node& node, ContentReader& reader);
    static void copy(Material& to, const Material& from, const CopyMap&) { to = from; }
};
