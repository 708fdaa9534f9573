/*
 * Reads pictures and texts from the fields of a content file and paints them on a canvas at a
 * given moment. The readers turn fields into pieces, in the order in which they will be painted,
 * and give a piece a motion by looking its name up in a table of functions. compose() then asks
 * each motion for its pose and adds that to the piece's own place, size and turn. A motion gets a
 * time from 0 to 1 and ends in the pose it began with, so it can be repeated without a jump.
 */
#include "tools/content/pieces.h"

#include "tools/content/compose.h"
#include "tools/content/lettering.h"

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <map>

namespace fs = std::filesystem;

namespace {

float wave(float time) { return std::sin(time * 2 * float(M_PI)); }

// The first half of the time is the leap, the second a squat. At 0.75 the piece is 1.08 wide and
// 0.92 high, and moves down by 0.04, so that its lower edge stays at -0.04 - 0.46 = -0.5, where it
// stood.
Pose hop(float time) {
    const float up = wave(time), squeeze = up < 0 ? up * 0.08f : 0;
    return {{0, std::max(up, 0.f) * 0.12f + squeeze / 2}, {1 - squeeze, 1 + squeeze}};
}
Pose sway(float time) { return {.turn = 10 * wave(time)}; }
// Only the upper half of the wave counts, and squaring sharpens it: the size rests at 0.94 for
// half the time and swells to 1.06 once.
Pose beat(float time) {
    return {.size = glm::vec2(0.94f + 0.12f * std::pow(std::max(wave(time), 0.f), 2.f))};
}
// The absolute value makes two steps of one wave, one for each side it leans to.
Pose walk(float time) { return {.at = {0, 0.04f * std::abs(wave(time))}, .turn = 5 * wave(time)}; }
Pose hover(float time) { return {.at = {0, 0.06f * wave(time)}, .turn = 3 * wave(time + 0.25f)}; }
Pose spin(float time) { return {.turn = -360 * time}; }

struct Motion {
    Pose (*pose)(float);
    float seconds;
};
const std::map<std::string, Motion> motions = {{"hop", {hop, 0.9f}},   {"sway", {sway, 2}},
                                               {"beat", {beat, 1.2f}}, {"walk", {walk, 0.8f}},
                                               {"float", {hover, 3}},  {"spin", {spin, 8}}};

Image findPicture(const std::string& content, const std::string& name, const Fields& at) {
    const auto file = pictureFile(content, name);
    if (file.empty()) throw at.error("there is no picture \"" + name + "\"");
    return readPicture(file);
}

// The size in pixels is taken before the picture is moved into the piece. Only the first colour of
// a fill or an outline is used, and the outline is white unless told otherwise.
Piece readText(Fields& fields) {
    Lettering look{.size = fields.number("size", 96)};
    if (fields.has("fill")) look.fill = fields.colours("fill")[0];
    look.outline = fields.has("outline") ? fields.colours("outline")[0] : glm::vec4(1);
    Image text = drawText(fields.text("text"), look);
    const glm::vec2 size(text.width, text.height);
    return {.picture = std::move(text), .size = size};
}

}  // namespace

std::string pictureFile(const std::string& content, const std::string& name) {
    // The order matters: a .webp wins over a .png of the same name.
    for (const char* ending : {".webp", ".png"})
        if (const auto file = content + "/pictures/" + name + ending; fs::exists(file)) return file;
    return "";
}

Piece readPiece(Fields& fields, const std::string& content, glm::vec2 size) {
    Piece piece = fields.has("text") ? readText(fields)
                                     : Piece{.picture = findPicture(content, fields.text("picture"), fields),
                                             .size = fields.pair("size", size)};
    piece.at = fields.pair("at", {0, 0});
    piece.turn = fields.number("turn", 0);
    if (fields.text("mirrored") == "yes") piece.size.x *= -1;
    if (fields.has("motion")) {
        const auto motion = motions.find(fields.text("motion"));
        if (motion == motions.end())
            throw fields.error("motion", "expected hop, sway, beat, walk, float or spin");
        piece.motion = motion->second.pose;
        piece.motionSeconds = motion->second.seconds;
    }
    return piece;
}

Piece readBackground(Fields& fields, const std::string& content, glm::vec2 canvas) {
    Image back = findPicture(content, fields.text("background"), fields);
    const glm::vec2 size(back.width, back.height);
    // The larger ratio covers the whole canvas and lets the rest hang over. A picture of 1000 x
    // 1000 on 1280 x 720 is scaled by 1.28, not 0.72, and loses 280 above and below.
    return {.picture = std::move(back), .size = size * std::max(canvas.x / size.x, canvas.y / size.y)};
}

std::vector<Piece> readPieces(Fields& fields, const std::string& content, glm::vec2 canvas) {
    std::vector<Piece> pieces;
    if (fields.has("background")) pieces.push_back(readBackground(fields, content, canvas));
    if (fields.has("picture")) pieces.push_back(readPiece(fields, content, canvas * 0.86f));
    // Each entry of the list is finished here; `fields` itself is left to the caller, who may
    // still read from it.
    for (Fields& one : fields.list("pictures")) {
        pieces.push_back(readPiece(one, content, glm::vec2(256)));
        one.finish();
    }
    return pieces;
}

Image compose(const std::vector<Piece>& pieces, glm::vec2 canvas, float time) {
    Image image(int(canvas.x), int(canvas.y));
    for (const Piece& piece : pieces) {
        const Pose pose = piece.motion ? piece.motion(time) : Pose{};
        // A pose moves in shares of the piece's size: a hop of 0.12 lifts a piece 200 high by 24.
        paste(image, piece.picture, piece.at + pose.at * piece.size, piece.size * pose.size,
              piece.turn + pose.turn);
    }
    return image;
}
