#include "engine/draw/painter.h"

#include <epoxy/gl.h>

#include <array>
#include <bit>
#include <cstring>

#include "engine/draw/detail.h"
#include "engine/draw/flat_shader.h"
#include "engine/draw/glyph.h"
#include "engine/draw/greys.h"
#include "engine/draw/picture_data.h"
#include "engine/draw/solids.h"

namespace {
using enum flat_shader::Kind;

constexpr std::array<std::string_view, 6> layerNames{"Background", "Default", "Water",
                                                     "WaterUp",    "Front",   "RenderInFront"};
constexpr int defaultLayer = 1;
constexpr uint64_t frontLayer = 128 + layerNames.size() - 1 - defaultLayer;  // in a sort key

constexpr float largeLetter =
    96;  // in pixels of a screen 1080 high: from here on its own finer picture is used
constexpr float boldOutline = 0.09f;  // of the letters' size: such outlines are joined
constexpr float jointHeight = 0.8f;   // of the outline, above and below the letters

constexpr int halfCircle = 10;   // corners of a round line end
constexpr float gentle = 0.85f;  // cosine of a bend that needs no round joint

struct Buffers {
    unsigned arrays = 0, vertices = 0, indices = 0;

    Buffers() {
        glGenVertexArrays(1, &arrays);
        glGenBuffers(1, &vertices);
        glGenBuffers(1, &indices);
        glBindVertexArray(arrays);
        glBindBuffer(GL_ARRAY_BUFFER, vertices);
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indices);
        for (unsigned i = 0; i < 4; i++) glEnableVertexAttribArray(i);
        glVertexAttribPointer(0, 3, GL_FLOAT, false, 32, nullptr);
        glVertexAttribPointer(1, 2, GL_FLOAT, false, 32, reinterpret_cast<void*>(12));
        glVertexAttribPointer(2, 4, GL_UNSIGNED_SHORT, true, 32, reinterpret_cast<void*>(20));
        glVertexAttribIPointer(3, 4, GL_UNSIGNED_BYTE, 32, reinterpret_cast<void*>(28));
    }
};

constexpr uint64_t seeThrough = uint64_t(1) << 35;  // in a sort key: after all solid things of the same order

uint16_t packed(float part) { return uint16_t(std::clamp(part, 0.0f, 15.9f) * 4096 + 0.5f); }

// Larger for larger numbers, whatever their sign.
uint32_t ordered(float number) {
    uint32_t bits = std::bit_cast<uint32_t>(number);
    return bits & 0x80000000 ? ~bits : bits | 0x80000000;
}

// The last part of a sort key.
uint64_t nearnessOf(float distance) { return uint64_t(~ordered(distance) >> 1) << 4; }

bool greys = false;

// The channels of the screen, as bits.
constexpr unsigned redChannel = 1, allChannels = 15;
unsigned channelsOf(Eye eye) {
    return isOneEye(eye) ? redChannel << (int(eye) - int(Eye::red)) : allChannels;
}
void drawOnly(unsigned channels) {
    glColorMask(channels & 1, !!(channels & 2), !!(channels & 4), !!(channels & 8));
}

const Buffers& flatBuffers() {
    static Buffers buffers;
    return buffers;
}

// The triangles of one call, cut where another form of the shader pays. Holds until it is asked again.
template <class Vertex>
std::span<const flat_shader::Run> runsOf(const std::vector<Vertex>& vertices,
                                         const std::vector<uint32_t>& indices, uint32_t first, uint32_t end,
                                         const Mat4& toClip) {
    using namespace flat_shader;
    static std::vector<Run> runs;
    runs.clear();
    auto seen = [&](uint32_t i) { return toClip * Vec4(vertices[indices[i]].place, 1); };
    for (uint32_t i = first; i + 3 <= end; i += 3) {
        Reads reads = readsOf(vertices[indices[i]].kind);
        if (runs.empty() || runs.back().reads != reads) runs.push_back({i, i, reads});
        Run& run = runs.back();
        run.end = i + 3;
        run.forGlasses |= vertices[indices[i]].kind >= bothEyes;
        if (run.cover < worthACall) run.cover += coverOf(seen(i), seen(i + 1), seen(i + 2));
    }
    joinSmall(runs);
    return runs;
}

// Sorts by key and keeps the order among equals; quick when much of the key is the same.
template <class Item>
void sortByKey(std::vector<Item>& items, std::vector<Item>& spare) {
    auto less = [](const Item& a, const Item& b) { return a.key < b.key; };
    if (std::is_sorted(items.begin(), items.end(), less)) return;
    uint64_t differing = 0;
    for (const Item& item : items) differing |= item.key ^ items[0].key;
    spare.resize(items.size());
    constexpr int bits = 11;
    for (int shift = 0; shift < 64; shift += bits) {
        constexpr uint64_t mask = (1 << bits) - 1;
        if (!((differing >> shift) & mask)) continue;
        uint32_t starts[1 << bits] = {};
        for (const Item& item : items) starts[(item.key >> shift) & mask]++;
        uint32_t next = 0;
        for (uint32_t& start : starts) start = std::exchange(next, next + start);
        for (const Item& item : items) spare[starts[(item.key >> shift) & mask]++] = item;
        items.swap(spare);
    }
}
}  // namespace

// ---- Layers and views

DrawLayer::DrawLayer(std::string_view name) {
    auto found = std::find(layerNames.begin(), layerNames.end(), name);
    if (found == layerNames.end()) logError("There is no draw layer {}", name);
    else number = static_cast<signed char>(found - layerNames.begin() - defaultLayer);
}
bool DrawLayer::exists(std::string_view name) {
    return std::find(layerNames.begin(), layerNames.end(), name) != layerNames.end();
}
std::string_view DrawLayer::name() const { return layerNames[size_t(number + defaultLayer)]; }

void FieldType<DrawLayer>::read(DrawLayer& field, const Node& node, ContentReader& reader) {
    const std::string& name = reader.readText(node);
    if (!DrawLayer::exists(name)) reader.fail(node, "there is no draw layer " + name);
    field = DrawLayer(name);
}

View View::ofPixels(Vec2 size) {
    View view;
    view.toClip =
        Mat4(Vec4(2 / size.x, 0, 0, 0), Vec4(0, 2 / size.y, 0, 0), Vec4(0, 0, 1e-5f, 0), Vec4(-1, -1, 0, 1));
    return view;
}

bool View::sees(const Bounds& world) const {
    if (world.empty()) return false;
    int beyond[6] = {};
    for (int i = 0; i < 8; i++) {
        Vec3 corner(i & 1 ? world.max.x : world.min.x, i & 2 ? world.max.y : world.min.y,
                    i & 4 ? world.max.z : world.min.z);
        Vec4 at = toClip * Vec4(corner, 1);
        for (int axis = 0; axis < 3; axis++) {
            if (at[axis] < -at.w) beyond[axis]++;
            if (at[axis] > at.w) beyond[axis + 3]++;
        }
    }
    return std::find(beyond, beyond + 6, 8) == beyond + 6;
}

// ---- Where it goes

Painter::Painter() = default;
Painter::~Painter() = default;

void Painter::begin(const View& seen) {
    view = seen;
    place = Mat4(1);
    tint = Color::white;
    usualEye = Eye::bare;
    clips.clear();
    vertices.clear();
    indices.clear();
    items.clear();
    held.clear();
    solids.clear();
    sharp = false;
    setSort({}, 0);
}

float Painter::distanceOf(Vec3 point) const { return glm::dot(view.forward, point - view.place); }

void Painter::setSort(DrawLayer layer, int order, float distance) {
    constexpr int most = (1 << 19) - 1;
    distance = std::round(distance * 8192) / 8192;  // a turned camera leaves noise
    key = uint64_t(layer.number + 128) << 56 | uint64_t(std::clamp(order, -most, most) + most) << 36 |
          seeThrough | nearnessOf(distance);
}

void Painter::setPlace(const Mat4& toWorld) { place = toWorld; }

void Painter::faceViewer(Vec3 point, float turn) {
    Vec3 right = normalized(Vec3(view.toClip[0][0], view.toClip[1][0], view.toClip[2][0]));
    Vec3 up = normalized(Vec3(view.toClip[0][1], view.toClip[1][1], view.toClip[2][1]));
    float c = std::cos(radians(turn)), s = std::sin(radians(turn));
    place =
        Mat4(Vec4(right * c + up * s, 0), Vec4(up * c - right * s, 0), Vec4(view.forward, 0), Vec4(point, 1));
}

Vec3 Painter::aside(Vec3 point, Vec3 way) const {
    Vec3 look = view.perspective ? Vec3(place * Vec4(point, 1)) - view.place : view.forward;
    return normalized(Vec3(glm::inverse(place) * Vec4(glm::cross(look, Vec3(place * Vec4(way, 0))), 0)));
}

void Painter::pushClip(Bounds2D area) {
    Vec3 right(place[0]), up(place[1]);
    auto add = [&](Vec3 inward, Vec2 corner) {
        float length = glm::length(inward);
        inward = length > 0 ? inward / length : Vec3(0);
        clips.push_back({inward, glm::dot(inward, Vec3(place * Vec4(corner, 0, 1)))});
    };
    add(right, area.min);
    add(up, area.min);
    add(-right, area.max);
    add(-up, area.max);
}

void Painter::popClip() { clips.resize(clips.size() - std::min<size_t>(clips.size(), 4)); }

// ---- Corners

// A picture's pixels, counted from the lower left of its rectangle, in texture coordinates.
struct Painter::Source {
    PictureData* own = nullptr;
    uint8_t kind = plainColor, page = 0, flash = 0;
    Vec2 start{0, 0}, step{0, 0};
    Vec2 size{1, 1};
    Vec4 margin{0, 0, 0, 0};
};

void drawInGreys(bool on) { greys = on; }

void Painter::chooseEye(Color color) {
    eye = usualEye;
    if (eye == Eye::bare) return;
    if (Eye own = eyeOf(color * tint); isOneEye(own)) eye = own;
}

Painter::Source Painter::find(const Picture& picture, const PictureLook& look, bool repeated) {
    chooseEye(look.color);
    Source source;
    if (!picture) return source;
    PictureData& data = *picture.data;
    source.size = glm::max(picture.size(), Vec2(1));
    source.margin = data.margin;
    source.flash = uint8_t(std::clamp(look.flash, 0.0f, 1.0f) * 255 + 0.5f);
    Vec2 corner(data.margin.x,
                data.whole.y - data.margin.y);  // of the rectangle, from the picture's upper left
    if (data.fitsPages() && !repeated) {
        const AtlasPages::Place& place = data.onPages();
        source.kind = pagePicture;
        source.page = uint8_t(place.page);
        source.start = (Vec2(place.x + pageEdge, place.y + pageEdge) + corner) / float(AtlasPages::side);
        source.step = Vec2(1, -1) / float(AtlasPages::side);
    } else {
        source.kind = ownPicture;
        source.own = &data;
        data.repeated |= repeated;
        if (held.empty() || held.back() != picture.data) held.push_back(picture.data);
        source.start = corner / data.whole;
        source.step = Vec2(1, -1) / data.whole;
        if (data.offscreen) source.start.y = 1 - source.start.y, source.step.y = -source.step.y;
    }
    return source;
}

Painter::Vertex Painter::corner(const Source& source, Vec3 local, Vec2 pixel, Color color) const {
    color = color * tint;
    return {Vec3(place * Vec4(local, 1)),
            source.start + pixel * source.step,
            {packed(color.r), packed(color.g), packed(color.b), packed(color.a)},
            uint8_t(source.kind | (isOneEye(eye)      ? oneEye
                                   : eye == Eye::both ? greys ? bothEyes | oneEye : bothEyes
                                                      : 0)),
            source.page,
            source.flash,
            softness};
}

void Painter::addIndices(PictureData* own, const uint32_t* numbers, size_t count, uint32_t base) {
    uint32_t first = uint32_t(indices.size());
    indices.resize(first + count);
    for (size_t i = 0; i < count; i++) indices[first + i] = base + numbers[i];
    Eye seenBy = std::max(eye, Eye::both);
    if (!items.empty() && items.back().key == key && items.back().own == own && items.back().eye == seenBy &&
        items.back().solid < 0)
        items.back().end += uint32_t(count);
    else items.push_back({key, first, uint32_t(first + count), own, seenBy});
}

// How far inside each clipping line the corners lie decides: all in, all out, or cut.
void Painter::addPolygon(PictureData* own, const Vertex* corners, int count) {
    constexpr int most = 32;
    Vertex shape[most], cut[most];
    const Vertex* now = corners;
    for (const Plane& plane : clips) {
        float inside[most];
        int in = 0;
        for (int i = 0; i < count; i++)
            in += (inside[i] = glm::dot(plane.normal, now[i].place) - plane.distance) >= -1e-4f;
        if (in == count) continue;
        if (in == 0) return;
        int made = 0;
        for (int i = 0; i < count && made + 2 <= most; i++) {
            int next = (i + 1) % count;
            if (inside[i] >= 0) cut[made++] = now[i];
            if ((inside[i] >= 0) == (inside[next] >= 0)) continue;
            float t = inside[i] / (inside[i] - inside[next]);
            Vertex between = now[i];
            between.place += (now[next].place - now[i].place) * t;
            between.part += (now[next].part - now[i].part) * t;
            for (int c = 0; c < 4; c++)
                between.color[c] = uint16_t(now[i].color[c] + (now[next].color[c] - now[i].color[c]) * t);
            cut[made++] = between;
        }
        std::copy_n(cut, made, shape);
        now = shape;
        count = made;
        if (count < 3) return;
    }
    uint32_t base = uint32_t(vertices.size());
    vertices.insert(vertices.end(), now, now + count);
    uint32_t fan[3 * most];
    int used = 0;
    for (int i = 2; i < count; i++) fan[used++] = 0, fan[used++] = uint32_t(i - 1), fan[used++] = uint32_t(i);
    addIndices(own, fan, size_t(used), base);
}

void Painter::quad(const Source& source, Bounds2D area, Bounds2D pixels, Color color) {
    Vertex corners[4] = {corner(source, {area.min, 0}, pixels.min, color),
                         corner(source, {area.max.x, area.min.y, 0}, {pixels.max.x, pixels.min.y}, color),
                         corner(source, {area.max, 0}, pixels.max, color),
                         corner(source, {area.min.x, area.max.y, 0}, {pixels.min.x, pixels.max.y}, color)};
    addPolygon(source.own, corners, 4);
}

// ---- Pictures

namespace {
// The picture with its margin: where it lies, and which of its pixels.
struct Whole {
    Bounds2D area, pixels;
};
Whole withMargin(Vec2 size, Vec4 margin, Bounds2D area) {
    Bounds2D pixels{{-margin.x, -margin.y}, size + Vec2(margin.z, margin.w)};
    Vec2 scale = area.size() / size;
    return {{area.min + pixels.min * scale, area.min + pixels.max * scale}, pixels};
}

void mirror(Bounds2D& area, const Bounds2D& about, bool x, bool y) {
    if (x)
        area = {{about.min.x + about.max.x - area.min.x, area.min.y},
                {about.min.x + about.max.x - area.max.x, area.max.y}};
    if (y)
        area = {{area.min.x, about.min.y + about.max.y - area.min.y},
                {area.max.x, about.min.y + about.max.y - area.max.y}};
}
}  // namespace

void Painter::picture(const Picture& picture, Bounds2D area, const PictureLook& look) {
    Source source = find(picture, look);
    Whole whole = withMargin(source.size, source.margin, area);
    mirror(whole.area, area, look.flipX, look.flipY);
    quad(source, whole.area, whole.pixels, look.color);
}

void Painter::sliced(const Picture& picture, Bounds2D area, const PictureLook& look, float scale) {
    Vec4 border = picture.border();
    if (border == Vec4(0)) return this->picture(picture, area, look);
    Source source = find(picture, look);
    // Cuts along one axis, in units and in pixels. A small area squeezes the borders, but never the middle:
    // that would be blurred, a notch in the sides, and hides some of its pixels instead.
    struct Cuts {
        float at[4], pixel[4], hidden;
    };
    auto cut = [&](int axis) {
        float low = border[axis], high = border[axis + 2], size = source.size[axis], room = area.size()[axis];
        float unit = std::min(scale, room / std::max(low + high, 1.0f));
        float before = source.margin[axis], after = source.margin[axis + 2];
        float start = area.min[axis], end = area.max[axis];
        float hidden = std::max((size - room / unit) / 2, 0.0f);
        return Cuts{{start - before * unit, start + low * unit, end - high * unit, end + after * unit},
                    {-before, low, size - high, size + after},
                    hidden};
    };
    Cuts x = cut(0), y = cut(1);
    for (int row = 0; row < 3; row++)
        for (int column = 0; column < 3; column++) {
            Bounds2D part{{x.at[column], y.at[row]}, {x.at[column + 1], y.at[row + 1]}};
            if (part.size().x <= 0 || part.size().y <= 0) continue;
            mirror(part, area, look.flipX, look.flipY);
            const Vec2 hidden(column == 1 ? x.hidden : 0, row == 1 ? y.hidden : 0);
            quad(source, part,
                 {Vec2(x.pixel[column], y.pixel[row]) + hidden,
                  Vec2(x.pixel[column + 1], y.pixel[row + 1]) - hidden},
                 look.color);
        }
}

void Painter::tiled(const Picture& picture, Bounds2D area, const PictureLook& look, float scale,
                    Vec2 offset) {
    Vec2 tile = glm::max(picture.size() * scale, Vec2(1e-3f));
    region(picture, area, {offset, offset + area.size() / tile}, look);
}

void Painter::region(const Picture& picture, Bounds2D area, Bounds2D part, const PictureLook& look) {
    Vec2 low = glm::min(part.min, part.max), high = glm::max(part.min, part.max);
    bool repeated = low.x < -1e-4f || low.y < -1e-4f || high.x > 1.0001f || high.y > 1.0001f;
    Source source = find(picture, look, repeated);
    Bounds2D shown = area;
    mirror(shown, area, look.flipX, look.flipY);
    quad(source, shown, {part.min * source.size, part.max * source.size}, look.color);
}

void Painter::filled(const Picture& picture, Bounds2D area, const Fill& fill, const PictureLook& look) {
    float amount = std::clamp(fill.amount, 0.0f, 1.0f);
    if (amount == 0) return;
    if (amount == 1) return this->picture(picture, area, look);
    Source source = find(picture, look);
    Whole whole = withMargin(source.size, source.margin, area);
    Vec2 scale = whole.pixels.size() / whole.area.size();
    auto at = [&](Vec2 place) {
        Vec2 shown = place;
        if (look.flipX) shown.x = area.min.x + area.max.x - place.x;
        if (look.flipY) shown.y = area.min.y + area.max.y - place.y;
        return corner(source, {shown, 0}, whole.pixels.min + (place - whole.area.min) * scale, look.color);
    };
    if (fill.kind != FillKind::circle) {
        int axis = fill.kind == FillKind::vertical;
        Bounds2D part = whole.area;
        float way = area.size()[axis] * amount;
        if (fill.fromEnd) part.min[axis] = area.max[axis] - way;
        else part.max[axis] = area.min[axis] + way;
        Vertex corners[4] = {at(part.min), at({part.max.x, part.min.y}), at(part.max),
                             at({part.min.x, part.max.y})};
        return addPolygon(source.own, corners, 4);
    }
    // From the middle to where the hand points on the rim, by way of the corners between.
    Vec2 middle = whole.area.center(), half = whole.area.size() / 2.0f;
    auto onRim = [&](float angle) {
        Vec2 way(std::cos(radians(angle)), std::sin(radians(angle)));
        return middle + way * std::min(half.x / std::max(std::abs(way.x), 1e-6f),
                                       half.y / std::max(std::abs(way.y), 1e-6f));
    };
    float sweep = 360 * amount * (fill.clockwise ? -1.0f : 1.0f);
    std::vector<float> angles{0, sweep};
    float corners[4] = {std::atan2(half.y, half.x), std::atan2(half.y, -half.x), std::atan2(-half.y, -half.x),
                        std::atan2(-half.y, half.x)};
    for (float angle : corners) {
        float from = std::fmod(degrees(angle) - fill.startAngle + 720, 360.0f);
        if (fill.clockwise) from -= 360;
        if (std::abs(from) < std::abs(sweep)) angles.push_back(from);
    }
    std::sort(angles.begin(), angles.end());
    for (size_t i = 1; i < angles.size(); i++) {
        Vertex slice[3] = {at(middle), at(onRim(fill.startAngle + angles[i - 1])),
                           at(onRim(fill.startAngle + angles[i]))};
        addPolygon(source.own, slice, 3);
    }
}

void Painter::triangles(const Picture& picture, std::span<const Corner> corners,
                        std::span<const uint32_t> numbers, bool repeated) {
    Source source = find(picture, {corners.empty() ? Color::white : corners[0].color}, repeated);
    auto made = [&](const Corner& one) {
        return corner(source, one.place, one.part * source.size, one.color);
    };
    if (clips.empty()) {
        uint32_t base = uint32_t(vertices.size());
        for (const Corner& one : corners) vertices.push_back(made(one));
        addIndices(source.own, numbers.data(), numbers.size(), base);
        return;
    }
    for (size_t i = 0; i + 2 < numbers.size(); i += 3) {
        Vertex triangle[3] = {made(corners[numbers[i]]), made(corners[numbers[i + 1]]),
                              made(corners[numbers[i + 2]])};
        addPolygon(source.own, triangle, 3);
    }
}

// ---- Texts

void Painter::glyph(const Glyph& glyph, Vec2 at, float size, float grown, float blur, Color color) {
    readyGlyph(glyph);
    if (!glyph.width) return;
    float unit = size / float(glyph.size);
    constexpr float whole = 255.0f / (2 * glyphSpread);
    Source source;
    source.kind = letter;
    source.page = uint8_t(glyph.place.page);
    source.flash = uint8_t(std::clamp(127.5f - grown / unit * whole, 2.0f, 255.0f));
    source.start = Vec2(glyph.place.x, glyph.place.y + glyph.height) / float(AtlasPages::side);
    source.step = Vec2(1, -1) / float(AtlasPages::side);
    softness = uint8_t(std::clamp(blur / unit * whole, 0.0f, 255.0f));
    Vec2 low = at + Vec2(glyph.left, glyph.top - glyph.height) * unit, pixels(glyph.width, glyph.height);
    quad(source, {low, low + pixels * unit}, {{0, 0}, pixels}, color);
    softness = 0;
}

// A bar with round ends and a smooth rim.
void Painter::pill(Bounds2D area, Color color) {
    float radius = std::min(area.size().x, area.size().y) / 2;
    Vec2 straight = area.size() / 2.0f - radius;
    Source source;
    source.kind = lineEdge;
    source.step = {1, 1};
    constexpr int steps = halfCircle / 2 + 1, around = 4 * steps;
    auto rim = [&](int i) {
        int quarter = i % around / steps;
        float angle = pi / 2 * (float(quarter) + float(i % steps) / (steps - 1));
        Vec2 side(quarter == 0 || quarter == 3 ? 1 : -1, quarter < 2 ? 1 : -1);
        Vec2 at = area.center() + straight * side + Vec2(std::cos(angle), std::sin(angle)) * radius;
        return corner(source, {at, 0}, {0, 1}, color);
    };
    for (int i = 0; i < around; i++) {
        Vertex slice[3] = {corner(source, {area.center(), 0}, {0, 0}, color), rim(i), rim(i + 1)};
        addPolygon(nullptr, slice, 3);
    }
}

// Bold outlines would leave notches and holes between their letters; a bar behind each two fills them.
void Painter::joinOutlines(const TextLayout& text, Vec2 at, Color color) {
    auto ink = [](const TextLayout::Letter& one) {
        readyGlyph(*one.glyph);
        const Glyph& glyph = *one.glyph;
        Vec2 low(glyph.left, glyph.top - glyph.height), high(glyph.left + glyph.width, glyph.top);
        float unit = one.size / float(glyph.size);
        return Bounds2D{one.place + (low + float(glyphSpread)) * unit,
                        one.place + (high - float(glyphSpread)) * unit};
    };
    const auto& letters = text.letters();
    float outline = std::min(text.style().outline, text.style().size * glyphSpread / glyphSize);
    for (size_t i = 1; i < letters.size(); i++) {
        const TextLayout::Letter &left = letters[i - 1], &right = letters[i];
        if (right.number != left.number + 1 || right.place.y != left.place.y) continue;
        Bounds2D a = ink(left), b = ink(right);
        float low = std::max(a.min.y, b.min.y), high = std::min(a.max.y, b.max.y);
        if (low >= high || b.min.x - a.max.x > 3 * outline) continue;
        float over = outline * jointHeight;
        pill({at + Vec2(a.min.x, low - over), at + Vec2(b.max.x, high + over)}, color);
    }
}

void Painter::text(const TextLayout& text, Vec2 at, Color color) {
    const TextStyle& style = text.style();
    sharp |= !text.letters().empty();
    float depth = std::max((view.toClip * (place * Vec4(at, 0, 1))).w, 1e-6f);
    Vec3 upward(view.toClip[0][1], view.toClip[1][1], view.toClip[2][1]);
    float pixelsOfUnit = glm::length(Vec3(place[1])) * glm::length(upward) / depth * 540;

    const Color faded = Color::white.withAlpha(color.a);  // outlines and shadows keep their own colour
    auto layer = [&](Vec2 shift, float grown, float blur, const Color* over) {
        chooseEye(style.color * color);
        if (grown >= style.size * boldOutline && blur == 0 && over && (*over * color * tint).a >= 1)
            joinOutlines(text, at + shift, *over * faded);
        for (const TextLayout::Letter& one : text.letters()) {
            // A large picture's distances don't reach far enough for wide outlines, which are round anyway.
            bool large = one.size * pixelsOfUnit >= largeLetter &&
                         (grown + blur) / one.size * largeGlyphSize < glyphSpread - 2;
            // A tag's colour stands in place of the text's, and only fades with it.
            Color face = style.color * color;
            if (one.colored) face = one.color * Color{1, 1, 1, face.a};
            chooseEye(face);  // outline and shadow go with their letter
            glyph(large ? largeGlyph(*one.glyph) : *one.glyph, at + shift + one.place, one.size, grown, blur,
                  over ? *over * faded : face);
        }
    };
    if (style.shadowColor.a > 0) layer(style.shadow, style.outline, style.shadowBlur, &style.shadowColor);
    if (style.outline > 0) layer({0, 0}, style.outline, 0, &style.outlineColor);
    layer({0, 0}, 0, 0, nullptr);
}

// ---- Lines

void Painter::line(std::span<const LinePoint> given, bool closed, bool roundEnds) {
    std::vector<LinePoint> points;
    float unit = glm::length(Vec3(place[0]));
    for (const LinePoint& point : given) {
        LinePoint placed{Vec3(place * Vec4(point.place, 1)), point.width * unit / 2, point.color};
        if (points.empty() || glm::distance(points.back().place, placed.place) > 1e-5f)
            points.push_back(placed);
    }
    if (points.empty()) return;
    if (closed && points.size() > 2) {
        if (glm::distance(points.front().place, points.back().place) < 1e-4f) points.pop_back();
        points.push_back(points.front());
    } else closed = false;

    Source source;
    source.kind = lineEdge;
    chooseEye(isOneEye(eyeOf(points.front().color)) ? points.front().color : points.back().color);
    Mat4 toWorld = std::exchange(place, Mat4(1));
    // Across the line as the viewer sees it.
    auto across = [&](Vec3 way, Vec3 at) {
        Vec3 look = view.perspective ? at - view.place : view.forward;
        return normalized(glm::cross(look, way));
    };
    auto fan = [&](const LinePoint& point, Vec3 from, Vec3 over, float sweep) {
        int steps = std::max(1, int(std::ceil(std::abs(sweep) / 180 * halfCircle)));
        Vertex middle = corner(source, point.place, {0, 0}, point.color);
        middle.part = {0, 0};
        Vertex last;
        for (int i = 0; i <= steps; i++) {
            float angle = radians(sweep * float(i) / float(steps));
            Vertex next =
                corner(source, point.place + (from * std::cos(angle) + over * std::sin(angle)) * point.width,
                       {0, 0}, point.color);
            next.part = {0, 1};
            if (i) {
                Vertex slice[3] = {middle, last, next};
                addPolygon(nullptr, slice, 3);
            }
            last = next;
        }
    };
    size_t spans = points.size() - 1;
    if (spans == 0) {
        if (roundEnds) fan(points[0], {1, 0, 0}, {0, 1, 0}, 360);
        place = toWorld;
        return;
    }
    std::vector<Vec3> ways(spans), sides(spans);
    for (size_t i = 0; i < spans; i++) {
        ways[i] = normalized(points[i + 1].place - points[i].place);
        sides[i] = across(ways[i], points[i].place);
    }
    // The edge at a joint: shared when the line bends gently, else each span's own.
    auto edge = [&](size_t before, size_t after, size_t mine) {
        Vec3 both = sides[before] + sides[after];
        float cosine = glm::dot(sides[before], sides[after]);
        return cosine > gentle ? both * (1 / (1 + cosine)) : sides[mine];
    };
    for (size_t i = 0; i < spans; i++) {
        const LinePoint &a = points[i], &b = points[i + 1];
        bool first = i == 0, last = i + 1 == spans;
        Vec3 start = first && !closed ? sides[i] : edge(first ? spans - 1 : i - 1, i, i);
        Vec3 end = last && !closed ? sides[i] : edge(i, last ? 0 : i + 1, i);
        Vertex corners[4] = {corner(source, a.place - start * a.width, {0, 0}, a.color),
                             corner(source, b.place - end * b.width, {0, 0}, b.color),
                             corner(source, b.place + end * b.width, {0, 0}, b.color),
                             corner(source, a.place + start * a.width, {0, 0}, a.color)};
        corners[0].part = corners[1].part = {0, -1};
        corners[2].part = corners[3].part = {0, 1};
        addPolygon(nullptr, corners, 4);
        if (last && !closed) break;
        size_t next = last ? 0 : i + 1;
        float cosine = glm::dot(sides[i], sides[next]);
        if (cosine > gentle) continue;
        // A joint's outer side is where the line turns away from.
        float turned = glm::dot(ways[next], sides[i]) > 0 ? -1.0f : 1.0f;
        fan(b, sides[i] * turned, ways[i], degrees(std::acos(std::clamp(cosine, -1.0f, 1.0f))));
    }
    if (roundEnds && !closed) {
        fan(points.front(), sides.front(), -ways.front(), 180);
        fan(points.back(), sides.back(), ways.back(), 180);
    }
    place = toWorld;
}

// ---- Solid things

void Painter::mesh(const Mesh& mesh, const Material& material, bool throwsShadow) {
    if (!mesh || mesh.shape().triangles.empty() || material->color.a <= 0) return;
    Solid solid{mesh.data, material, place, mesh.bounds().placed(place), throwsShadow};
    uint64_t where = key;
    if (material->color.a >= 0.99f) {
        // The nearest first, so that what they hide is never coloured; then those with holes, from the back.
        // The former count by their far end, or a ground would come before half of what stands on it.
        const float farEnd =
            distanceOf(solid.bounds.center()) + glm::dot(solid.bounds.size(), glm::abs(view.forward)) / 2;
        uint64_t nearness = solid.hasHoles() ? key & (seeThrough - 1) : nearnessOf(farEnd);
        where = (key & ~(2 * seeThrough - 1)) |
                (solid.hasHoles() ? seeThrough + nearness : seeThrough - 1 - nearness) >> 1;
    }
    chooseEye(material->color);
    solid.eye = eye;
    items.push_back({where, 0, 0, nullptr, std::max(eye, Eye::both), int(solids.size())});
    solids.push_back(std::move(solid));
}

// ---- To the graphics card

// The eyes never touch each other's channel, so between two things for both their order is free: a board of
// red and blue pieces takes two calls.
void Painter::groupEyes() {
    auto forOne = [](const Item& item) { return isOneEye(item.eye); };
    for (auto first = items.begin(); (first = std::find_if(first, items.end(), forOne)) != items.end();) {
        auto end = std::find_if_not(first, items.end(), forOne);
        std::stable_sort(first, end, [](const Item& a, const Item& b) { return a.eye < b.eye; });
        first = end;
    }
}

void Painter::arrange() {
    sortByKey(items, spare);
    groupEyes();
    sorted.resize(indices.size());
    calls.clear();
    uint32_t used = 0;
    for (const Item& item : items) {
        if (item.solid >= 0) {
            calls.push_back({used, used, nullptr, item.eye, item.solid, false});
            continue;
        }
        uint32_t count = item.end - item.first;
        std::memcpy(&sorted[used], &indices[item.first], count * sizeof(uint32_t));
        bool inFront = hasSolids() && item.key >> 56 == frontLayer;
        // Things without a texture of their own go along with any call.
        if (calls.empty() || calls.back().solid >= 0 || calls.back().inFront != inFront ||
            calls.back().eye != item.eye || (item.own && calls.back().own && calls.back().own != item.own))
            calls.push_back({used, used, item.own, item.eye, -1, inFront});
        if (item.own) calls.back().own = item.own;
        used += count;
        calls.back().end = used;
    }
}

void Painter::send(const std::function<void()>& afterSolids) {
    deleteOldTextures();
    deleteOldMeshes();
    if (calls.empty()) return;
    picturePages().upload();
    letterPages().upload();
    glActiveTexture(GL_TEXTURE2);
    for (const Call& call : calls)
        if (call.own) call.own->readyTexture();
    glActiveTexture(GL_TEXTURE0);
    glBindTexture(GL_TEXTURE_2D_ARRAY, picturePages().texture);
    glActiveTexture(GL_TEXTURE1);
    glBindTexture(GL_TEXTURE_2D_ARRAY, letterPages().texture);

    glBindVertexArray(flatBuffers().arrays);
    glBindBuffer(GL_ARRAY_BUFFER, flatBuffers().vertices);
    glBufferData(GL_ARRAY_BUFFER, long(vertices.size() * sizeof(Vertex)), vertices.data(), GL_STREAM_DRAW);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, long(sorted.size() * sizeof(uint32_t)), sorted.data(),
                 GL_STREAM_DRAW);

    // A solid thing for one eye must not hide or shade anything for the other: each gets a pass of its own.
    if (std::ranges::any_of(calls, [](const Call& call) { return call.solid >= 0 && isOneEye(call.eye); })) {
        sendCalls(redChannel, {});
        sendCalls(allChannels & ~redChannel, {});
        if (afterSolids) afterSolids();
    } else {
        sendCalls(allChannels, afterSolids);
    }
    glBindVertexArray(0);
    held.clear();
    solids.clear();  // the next scene may draw no world, and would keep the meshes of this one
}

void Painter::sendCalls(unsigned channels, const std::function<void()>& afterSolids) {
    if (hasSolids()) {
        // Flat things alone need no depths. The stencil shares their bytes: sparing it would be slower.
        glDepthMask(true);
        glClear(GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
    }
    if (hasSolids() && channels == allChannels) {
        beginSolids(view, solids);
    } else if (hasSolids()) {
        std::vector<Solid> seen;
        for (const Call& call : calls)
            if (call.solid >= 0 && channelsOf(call.eye) & channels)
                seen.push_back(solids[size_t(call.solid)]);
        beginSolids(view, seen);
    }
    bool ready = false;  // for flat things
    size_t solidsLeft = solids.size();
    unsigned written = allChannels;
    for (const Call& call : calls) {
        unsigned wanted = channelsOf(call.eye) & channels;
        if (!wanted) continue;
        if (wanted != written || call.solid < 0) drawOutlines();
        if (wanted != written) drawOnly(written = wanted);
        if (call.solid >= 0) {
            drawSolid(solids[size_t(call.solid)]);
            if (--solidsLeft == 0) drawOutlines();
            if (solidsLeft == 0 && afterSolids) afterSolids();
            ready = false;
            continue;
        }
        if (!ready) {
            glBindVertexArray(flatBuffers().arrays);
            glActiveTexture(GL_TEXTURE2);
            glDisable(GL_CULL_FACE);
            glEnable(GL_BLEND);
            glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
            glDepthMask(false);
            glDepthFunc(GL_LEQUAL);
            ready = true;
        }
        if (hasSolids() && !call.inFront) glEnable(GL_DEPTH_TEST);
        else glDisable(GL_DEPTH_TEST);
        if (call.own) glBindTexture(GL_TEXTURE_2D, call.own->texture);
        for (const flat_shader::Run& run : runsOf(vertices, sorted, call.first, call.end, view.toClip)) {
            flat_shader::use(run.reads, run.forGlasses, view.toClip);
            glDrawElements(GL_TRIANGLES, int(run.end - run.first), GL_UNSIGNED_INT,
                           reinterpret_cast<void*>(size_t(run.first) * 4));
            drawCounts.add(run.end - run.first);
        }
    }
    drawOutlines();
    drawOnly(allChannels);
    glDepthMask(true);
}
