#pragma once
// What everything flat is drawn with: pictures, shapes, texts and lines, gathered, sorted and sent in few
// calls.
//
//     painter.begin(View::ofPixels({1920, 1080}));
//     painter.setPlace(canvas.matrix());
//     painter.sliced(panel, {{-300, -200}, {300, 200}});
//     painter.text(title);
//     painter.finish();
#include <functional>
#include <span>

#include "engine/draw/eyes.h"
#include "engine/draw/font.h"
#include "engine/draw/picture.h"

class Material;
class Mesh;
struct Solid;

// How the world is seen, and on which part of the screen.
struct View {
    Mat4 toClip{1};  // from the world to GL's clip space
    Vec3 place{0}, forward{0, 0, 1};
    bool perspective = false;
    Color behindTop, behindBottom;  // what fog fades into

    // World places are screen pixels, from the lower left.
    static View ofPixels(Vec2 size);
    bool sees(const Bounds& world) const;
};

// Named layers, from the back: Background, Default, Water, WaterUp, Front, RenderInFront. Solid things hide
// nothing of the last one.
class DrawLayer {
public:
    DrawLayer() = default;
    DrawLayer(std::string_view name);
    DrawLayer(const char* name) : DrawLayer(std::string_view(name)) {}
    std::string_view name() const;
    static bool exists(std::string_view name);
    auto operator<=>(const DrawLayer&) const = default;
    signed char number = 0;
};

template <>
struct FieldType<DrawLayer> {
    static void read(DrawLayer& field, const Node& node, ContentReader& reader);
    static void copy(DrawLayer& to, const DrawLayer& from, const CopyMap&) { to = from; }
};

enum class FillKind : unsigned char { horizontal, vertical, circle };

// The part of a picture that is shown, for clocks and bars.
struct Fill {
    FillKind kind = FillKind::horizontal;
    float amount = 1;       // 0..1
    bool fromEnd = false;   // from the right or the top
    float startAngle = 90;  // of a circle: counter-clockwise from the right
    bool clockwise = true;
};

// How a picture fills its area.
struct PictureLook {
    Color color = Color::white;  // multiplies; parts above 1 brighten
    float flash = 0;             // 1: all white
    bool flipX = false, flipY = false;
};

class Painter {
public:
    Painter();
    ~Painter();

    void begin(const View& view);

    // ---- For whatever follows
    // Drawn above what has a lower layer, then a lower order, then what is farther away, then what came
    // earlier.
    void setSort(DrawLayer layer, int order, float distance = 0);
    float distanceOf(Vec3 worldPoint) const;  // along the view's axis
    void setPlace(const Mat4& toWorld);       // of the plane in which it is drawn
    void faceViewer(Vec3 worldPoint,
                    float turn = 0);              // the plane through this point that the viewer sees flat
    Vec3 aside(Vec3 localPoint, Vec3 way) const;  // across a line, as the viewer sees it; of length 1
    void setTint(Color color) { tint = color; }   // multiplies everything
    // Behind glasses: whom it is for, unless its own colour is pure.
    void setEye(Eye eye) { usualEye = eye; }
    // Cuts off what lies outside the area, as it lies in the present plane; inside those set before.
    void pushClip(Bounds2D area);
    void popClip();

    // ---- Pictures. The area is the picture's rectangle; its margin lies outside. No picture: plain colour.
    void picture(const Picture& picture, Bounds2D area, const PictureLook& look = {});
    // Keeps the borders at `scale` units a pixel and stretches what is between.
    void sliced(const Picture& picture, Bounds2D area, const PictureLook& look = {}, float scale = 1);
    // Repeats it at `scale` units a pixel from the lower left; `offset` shifts it, in tiles.
    void tiled(const Picture& picture, Bounds2D area, const PictureLook& look = {}, float scale = 1,
               Vec2 offset = {0, 0});
    void filled(const Picture& picture, Bounds2D area, const Fill& fill, const PictureLook& look = {});
    // A part of the picture: 0..1 from its lower left; beyond that it repeats, a negative size mirrors.
    void region(const Picture& picture, Bounds2D area, Bounds2D part, const PictureLook& look = {});
    void rectangle(Bounds2D area, Color color) { picture({}, area, {color}); }

    // ---- Texts
    void text(const TextLayout& text, Vec2 at = {0, 0}, Color tint = Color::white);

    // ---- Lines with round ends and joints
    struct LinePoint {
        Vec3 place;
        float width;
        Color color;
    };
    void line(std::span<const LinePoint> points, bool closed = false, bool roundEnds = true);

    // ---- Triangles of your own
    struct Corner {
        Vec3 place;
        Vec2 part;  // of the picture, 0..1 from its lower left
        Color color = Color::white;
    };
    void triangles(const Picture& picture, std::span<const Corner> corners, std::span<const uint32_t> indices,
                   bool repeated = false);

    // Solid things, see-through ones after the others. They hide what lies behind them.
    void mesh(const Mesh& mesh, const Material& material, bool throwsShadow = true);
    bool hasSolids() const { return !solids.empty(); }
    // There is something to read or to press, which must not get coarse with the solid things. Texts say so
    // themselves.
    void keepSharp() { sharp = true; }
    bool keepsSharp() const { return sharp; }

    // Sorts everything and fills the buffers; then sends them. finish() does both.
    void arrange();
    // `afterSolids` may lead what is left to another picture.
    void send(const std::function<void()>& afterSolids = {});
    void finish() { arrange(), send(); }
    int drawCalls() const { return int(calls.size()); }

private:
    struct Vertex {
        Vec3 place;
        Vec2 part;
        uint16_t color[4];  // 4096 is 1
        uint8_t kind, page, a, b;
    };
    struct Item {
        uint64_t key;
        uint32_t first, end;  // indices
        PictureData* own;     // its texture, for pictures outside the common pages
        Eye eye;              // one of the three channels, or both
        int solid = -1;
    };
    struct Call {
        uint32_t first, end;
        PictureData* own;
        Eye eye;
        int solid;
        bool inFront;
    };
    struct Plane {
        Vec3 normal;
        float distance;
    };
    struct Source;

    void chooseEye(Color color);
    Source find(const Picture& picture, const PictureLook& look, bool repeated = false);
    Vertex corner(const Source& source, Vec3 local, Vec2 pixel, Color color) const;
    void quad(const Source& source, Bounds2D area, Bounds2D pixels, Color color);
    void glyph(const Glyph& glyph, Vec2 at, float size, float grown, float blur, Color color);
    void joinOutlines(const TextLayout& text, Vec2 at, Color color);
    void pill(Bounds2D area, Color color);
    void addPolygon(PictureData* own, const Vertex* corners, int count);
    void addIndices(PictureData* own, const uint32_t* numbers, size_t count, uint32_t base);
    void groupEyes();
    void sendCalls(unsigned channels, const std::function<void()>& afterSolids);

    View view;
    Mat4 place{1};
    Color tint;
    uint8_t softness = 0;  // of letters
    bool sharp = false;
    Eye usualEye = Eye::bare, eye = Eye::bare;  // as it was set, and of what is being drawn
    uint64_t key = 0;
    std::vector<Plane> clips;
    std::vector<Vertex> vertices;
    std::vector<uint32_t> indices, sorted;
    std::vector<Item> items, spare;
    std::vector<Call> calls;
    std::vector<Solid> solids;
    std::vector<std::shared_ptr<PictureData>> held;  // until sent
};
