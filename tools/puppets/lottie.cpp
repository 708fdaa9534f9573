/*
 * Turns a puppet's drawing and one of its poses into a Lottie animation, as JSON. animate() makes
 * one shape layer for each part it shows: drawing() gives the shapes, nested groups included, and
 * a Motion turns the pose's tracks into keyframes for the layer's transform. The puppet's own
 * coordinates have y upwards and angles against the clock; they are flipped only on writing, by
 * point() and by negating turns.
 */
#include "tools/puppets/lottie.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <glm/glm.hpp>
#include <optional>

using json = nlohmann::ordered_json;  // players want the type of a thing before its fields

namespace {

constexpr float framesASecond = 30;
constexpr float edgeWidth = 6;
constexpr float lighterAbove = 0.3f, darkerBelow = 0.2f;  // of a `soft` fill

// Goes through double, since a rounded float would be printed with its noise, 0.33 as
// 0.33000001311302185.
double rounded(float number) { return std::round(double(number) * 100) / 100; }
json pair(glm::vec2 value) { return {rounded(value.x), rounded(value.y)}; }
json point(glm::vec2 place) { return pair({place.x, -place.y}); }  // the file's y runs down
json fixed(json value) { return {{"a", 0}, {"k", std::move(value)}}; }

// ---- Shapes

// With `smooth` the way runs through the points in one curve.
json path(const std::vector<glm::vec2>& points, bool closed, bool smooth) {
    json corners = json::array(), in = json::array(), out = json::array();
    const int count = int(points.size());
    const auto at = [&](int i) { return points[closed ? (i + count) % count : std::clamp(i, 0, count - 1)]; };
    for (int i = 0; i < count; ++i) {
        // Handles are relative to their own corner and run along the line between its two
        // neighbours: neighbours 110 apart give 20 each way. A closed way wraps around, with count
        // added because % keeps the minus of -1; an open one clamps, so an end stands in for its
        // missing neighbour.
        const glm::vec2 handle = smooth ? (at(i + 1) - at(i - 1)) / 5.5f : glm::vec2(0);
        corners.push_back(point(at(i)));
        in.push_back(point(-handle));
        out.push_back(point(handle));
    }
    return {{"ty", "sh"}, {"ks", fixed({{"c", closed}, {"v", corners}, {"i", in}, {"o", out}})}};
}

std::vector<glm::vec2> star(float width, int tips, float inner) {
    std::vector<glm::vec2> points;
    for (int i = 0; i < 2 * tips; ++i) {
        // Starts at the top and goes round with the clock, tips and hollows by turns: five tips
        // make ten points 36 degrees apart, and with width 100 and inner 0.5 they lie 50 and 25
        // from the middle.
        const float angle = float(M_PI) * float(i) / float(tips);
        points.push_back(glm::vec2(std::sin(angle), std::cos(angle)) * width / 2.f * (i % 2 ? inner : 1));
    }
    return points;
}

json outline(Fields& shape) {
    const bool smooth = shape.text("smooth") == "yes";
    if (shape.has("polygon")) return path(shape.points("polygon"), true, smooth);
    if (shape.has("line")) return path(shape.points("line"), false, smooth);
    if (shape.has("star"))
        return path(
            star(shape.number("star", 0), int(shape.number("points", 5)), shape.number("inner", 0.5f)), true,
            smooth);
    if (shape.has("box"))
        return {{"ty", "rc"},
                {"p", fixed(pair({0, 0}))},
                {"s", fixed(pair(shape.pair("box", {})))},
                {"r", fixed(shape.number("round", 0))}};
    if (!shape.has("ellipse")) throw shape.error("expected ellipse, box, star, polygon or line");
    return {{"ty", "el"}, {"p", fixed(pair({0, 0}))}, {"s", fixed(pair(shape.pair("ellipse", {})))}};
}

// The alpha goes into the opacity as a percentage, 0.5 as 50, while the colour's own fourth number
// stays 1.
json paint(const char* type, glm::vec4 colour) {
    return {{"ty", type},
            {"c", fixed({rounded(colour.r), rounded(colour.g), rounded(colour.b), 1})},
            {"o", fixed(rounded(colour.a * 100))}};
}

json stroke(glm::vec4 colour, float width) {
    constexpr int round = 2;
    json made = paint("st", colour);
    made.update({{"w", fixed(width)}, {"lc", round}, {"lj", round}});
    return made;
}

// Runs from top to bottom. The stops are one flat list of position, r, g and b: a red of 0.5 with
// an edge red of 0 gives 0.65 at 0, 0.5 at 0.5 and 0.4 at 1.
json softFill(glm::vec4 colour, glm::vec4 edge, float height) {
    const glm::vec4 stops[] = {glm::mix(colour, glm::vec4(1), lighterAbove), colour,
                               glm::mix(colour, edge, darkerBelow)};
    json list = json::array();
    for (int i = 0; i < 3; ++i)
        for (float number : {float(i) / 2, stops[i].r, stops[i].g, stops[i].b})
            list.push_back(rounded(number));
    return {{"ty", "gf"},
            {"t", 1},
            {"o", fixed(100)},
            {"s", fixed(point({0, height / 2}))},
            {"e", fixed(point({0, -height / 2}))},
            {"g", {{"p", 3}, {"k", fixed(list)}}}};
}

// What stands first lies on top.
json painted(Fields& shape) {
    // The outline has to come before its paints, which apply to the shapes ahead of them in the
    // list. The edge goes before the fill, or the fill would hide its inner half.
    json items = json::array({outline(shape)});
    const auto fill = shape.colours("fill"), edge = shape.colours("edge");
    if (!edge.empty()) items.push_back(stroke(edge[0], shape.number("width", edgeWidth)));
    if (shape.text("soft") == "yes") {
        if (fill.empty() || edge.empty()) throw shape.error("soft", "needs a fill and an edge");
        items.push_back(softFill(fill[0], edge[0], shape.pair("ellipse", {}).y));
    } else if (!fill.empty()) {
        items.push_back(paint("fl", fill[0]));
    }
    return items;
}

// Takes the items as a copy, because drawing() may place the same ones several times. The
// transform must be the last item of its group.
json placed(json items, glm::vec2 at, float turn, glm::vec2 scale) {
    items.push_back({{"ty", "tr"},
                     {"a", fixed(pair({0, 0}))},
                     {"p", fixed(point(at))},
                     {"r", fixed(-turn)},
                     {"s", fixed(pair(scale * 100.f))},
                     {"o", fixed(100)}});
    return {{"ty", "gr"}, {"it", items}};
}

json drawing(std::vector<Fields> shapes) {
    json groups = json::array();
    for (Fields& shape : shapes) {
        const json items = shape.has("group") ? drawing(shape.list("group")) : painted(shape);
        const auto places =
            shape.has("places") ? shape.points("places") : std::vector(1, shape.pair("at", {0, 0}));
        const float turn = shape.number("turn", 0);
        const glm::vec2 scale = shape.pair("scale", {1, 1}), mirror(-1, 1);
        const bool both = shape.text("both") == "yes";
        for (glm::vec2 at : places) {
            // Putting each group in front makes later shapes lie on top, so the puppet's list runs
            // from back to front. With `both`, a shape at (30, 10) turned by 20 appears again at
            // (-30, 10), turned by -20 and mirrored.
            groups.insert(groups.begin(), placed(items, at, turn, scale));
            if (both) groups.insert(groups.begin(), placed(items, at * mirror, -turn, scale * mirror));
        }
        shape.finish();
    }
    return groups;
}

// ---- Motion

// How a part moves in a pose: for each thing that changes, keys of a second and its value.
class Motion {
public:
    Motion(std::optional<Fields> tracks, float seconds) : tracks(std::move(tracks)), seconds(seconds) {
        // The parameter of the same name has been moved from, hence this->.
        if (this->tracks) ease = this->tracks->text("ease");
    }

    template <class Convert>
    json value(const std::string& name, glm::vec2 rest, Convert convert) {
        if (!tracks || !tracks->has(name)) {
            const json still = convert(rest);
            return fixed(still.size() == 1 ? still[0] : still);
        }
        const auto keys = keysOf(name);
        json list = json::array();
        for (size_t i = 0; i + 1 < keys.size(); ++i) {
            // Each key carries the values at both ends of its stretch, so the last one needs only
            // a time.
            json key = handles(keys[i + 1].second.y > keys[i].second.y, name == "move");
            key.update({{"t", rounded(keys[i].first * framesASecond)},
                        {"s", convert(keys[i].second)},
                        {"e", convert(keys[i + 1].second)}});
            list.push_back(key);
        }
        list.push_back({{"t", rounded(keys.back().first * framesASecond)}});
        return {{"a", 1}, {"k", list}};
    }

    void finish() const {
        if (tracks) tracks->finish();
    }

private:
    // The first value holds from the start, the last one to the end.
    std::vector<std::pair<float, glm::vec2>> keysOf(const std::string& name) {
        std::vector<std::pair<float, glm::vec2>> keys;
        for (const std::string& text : tracks->texts(name)) {
            float time = 0, x = 0, y = 0;
            const int found = std::sscanf(text.c_str(), "%f %f %f", &time, &x, &y);
            if (found < 2 || time > seconds || (!keys.empty() && time <= keys.back().first))
                throw tracks->error(name,
                                    "expected keys like \"0.5 20\", in their order and within the pose");
            // One number counts for both axes: "0.5 20" gives (20, 20), so a single number scales
            // evenly.
            keys.emplace_back(time, glm::vec2(x, found == 3 ? y : x));
        }
        if (keys.empty()) throw tracks->error(name, "has no keys");
        if (keys[0].first > 0) keys.insert(keys.begin(), {0, keys[0].second});
        // The end key lies a second beyond the pose, so the last value holds to the end and even a
        // single key makes a stretch. In a pose of 2 seconds, "0.5 20" and "1 0" become 20 at 0
        // and 0.5, then 0 at 1 and 3.
        keys.emplace_back(seconds + 1, keys.back().second);
        return keys;
    }

    json handles(bool rising, bool place) const {
        // Control points of a curve of progress over time. By default it starts and ends gently;
        // `even` makes it straight. A `thrown` part that rises starts fast and slows towards the
        // top, and one that falls starts gently and arrives fast. Its turning, growing and fading
        // keep the default.
        glm::vec2 leaving(0.4f, 0), arriving(0.6f, 1);
        const bool thrown = ease == "thrown" && place;
        if (ease == "even" || (thrown && rising)) leaving = glm::vec2(1.f / 3, thrown ? 2.f / 3 : 1.f / 3);
        if (ease == "even" || (thrown && !rising)) arriving = glm::vec2(2.f / 3, thrown ? 1.f / 3 : 2.f / 3);
        return {{"o", {{"x", rounded(leaving.x)}, {"y", rounded(leaving.y)}}},
                {"i", {{"x", rounded(arriving.x)}, {"y", rounded(arriving.y)}}}};
    }

    std::optional<Fields> tracks;
    float seconds;
    std::string ease;
};

// Everything is drawn where it stands at rest; a part turns and grows around its joint.
json transform(Motion& motion, glm::vec2 joint, glm::vec2 shift) {
    // The joint is both the anchor and part of the position, so without a move the two cancel out
    // and only the shift is left.
    return {{"a", fixed(point(joint))},
            {"p", motion.value("move", {0, 0}, [&](glm::vec2 way) { return point(joint + shift + way); })},
            {"r", motion.value("turn", {0, 0}, [](glm::vec2 angle) { return json::array({-angle.x}); })},
            {"s", motion.value("scale", {1, 1}, [](glm::vec2 size) { return pair(size * 100.f); })},
            {"o", motion.value("alpha", {1, 1},
                               [](glm::vec2 alpha) { return json::array({rounded(alpha.x * 100)}); })}};
}

std::vector<Fields> wardrobe(Fields& puppet, const std::string& worn) {
    Fields all = puppet.mapping("wardrobe");
    if (!all.has(worn)) throw all.error("\"" + worn + "\" is not drawn here");
    return all.list(worn);
}

}  // namespace

json animate(Fields& puppet, Fields pose) {
    constexpr int shapeLayer = 4;
    const float seconds = pose.number("seconds", 1), frames = std::round(seconds * framesASecond);
    const glm::vec2 canvas = puppet.pair("canvas", {}), origin = puppet.pair("origin", canvas / 2.f);
    auto parts = puppet.mapping("parts").entries();
    // Numbers count from 1 over all parts, even those left out of this pose, so a part may name a
    // parent that comes later in the list.
    const auto numberOf = [&](const std::string& name, const Fields& asking) {
        const auto found = std::ranges::find(parts, name, &std::pair<std::string, Fields>::first);
        if (found == parts.end()) throw asking.error("there is no part \"" + name + "\"");
        return found - parts.begin() + 1;
    };

    json layers = json::array();
    for (auto& [name, part] : parts) {
        const bool moves = pose.has(name);
        // A prop appears only in poses that have an entry for it.
        if (part.text("prop") == "yes" && !moves) continue;
        const std::string parent = part.text("parent"), worn = part.text("wear", "none");
        Motion motion(moves ? std::optional(pose.mapping(name)) : std::nullopt, seconds);
        // Only a part without a parent is moved to the origin, since children inherit the move.
        // The origin is measured from the lower left: on a canvas 600 high, (200, 100) gives the
        // shift (200, -500), written as 500 down from the top.
        const glm::vec2 shift = parent.empty() ? glm::vec2(origin.x, origin.y - canvas.y) : glm::vec2(0);
        json layer{{"ty", shapeLayer},
                   {"nm", name},
                   {"ddd", 0},
                   {"ind", numberOf(name, part)},
                   {"ip", 0},
                   {"op", frames},
                   {"st", 0},
                   {"sr", 1},
                   {"ks", transform(motion, part.pair("joint", {0, 0}), shift)},
                   {"shapes", drawing(worn == "none" ? part.list("draw") : wardrobe(puppet, worn))}};
        if (!parent.empty()) layer["parent"] = numberOf(parent, part);
        // The first layer lies on top, so later parts cover earlier ones.
        layers.insert(layers.begin(), layer);
        motion.finish();
        part.finish();
    }
    pose.finish();
    return {{"v", "5.5.0"}, {"fr", framesASecond},     {"ip", 0},
            {"op", frames}, {"w", int(canvas.x)},      {"h", int(canvas.y)},
            {"ddd", 0},     {"assets", json::array()}, {"layers", layers}};
}
