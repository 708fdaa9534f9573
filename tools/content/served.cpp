/*
 * Makes the files that a content list names, each in the format its path ends with. makeServed()
 * goes through the entries and hands each one's fields to one maker. Still pictures and GIFs are
 * composed from pieces here, at one moment or at several; a JSON animation instead holds the
 * picture once and describes its motion in keys for a player. Films and sounds are left to other
 * modules.
 */
#include "tools/content/served.h"

#include "tools/content/compose.h"
#include "tools/content/content_file.h"
#include "tools/content/film.h"
#include "tools/content/gif.h"
#include "tools/content/pieces.h"
#include "tools/content/sound.h"

#include <nlohmann/json.hpp>

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <fstream>
#include <functional>
#include <map>

namespace fs = std::filesystem;
using nlohmann::ordered_json;

namespace {

constexpr int gifSize = 160, gifFrames = 16;
constexpr float gifFrameSeconds = 0.06f;
constexpr glm::vec3 gifBehind(1, 0.98f, 0.94f);  // the face of a round button

std::string base64(const std::string& path) {
    constexpr char letters[] = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
    std::ifstream file(path, std::ios::binary);
    std::string bytes(std::istreambuf_iterator<char>(file), {}), text;
    for (size_t i = 0; i < bytes.size(); i += 3) {
        unsigned three = 0;
        // Three bytes make 24 bits, and missing ones at the end count as zero.
        for (size_t k = 0; k < 3; ++k)
            three = three << 8 | (i + k < bytes.size() ? uint8_t(bytes[i + k]) : 0);
        // Letters that hold no bit of a real byte become "=": a file of the single byte "M" gives
        // "TQ==", as only k = 2 and 3 lie beyond its size.
        for (int k = 0; k < 4; ++k) text += i + k > bytes.size() ? '=' : letters[three >> (18 - 6 * k) & 63];
    }
    return text;
}

// ---- Pictures put together from others, which may move

void makeGif(Fields& fields, const std::string& content, const std::string& path) {
    const glm::vec2 size = fields.pair("canvas", glm::vec2(gifSize));
    const auto pieces = readPieces(fields, content, size);
    std::vector<Image> frames;
    // The last frame is at 15/16, not 1: that would show the pose of the first again and make the
    // loop stumble. All motions take the same 16 * 0.06 = 0.96 seconds here.
    for (int i = 0; i < gifFrames; ++i) frames.push_back(compose(pieces, size, float(i) / gifFrames));
    writeGif(frames, gifFrameSeconds, gifBehind, path);
}

void makePicture(Fields& fields, const std::string& content, const std::string& path) {
    const glm::vec2 size = fields.pair("canvas", {1280, 720});
    // A still picture shows its motions at their beginning.
    const Image image = compose(readPieces(fields, content, size), size, 0);
    if (path.ends_with(".jpg")) writeJpg(image, path);
    else writePng(image, path);
}

// A vector animation that moves one picture.
void makeAnimation(Fields& fields, const std::string& content, const std::string& path) {
    // The steps divide the length evenly, so there is a key every 6 frames and a round takes 2.4
    // seconds.
    constexpr int size = 400, length = 72, steps = 12;  // units, frames at 30 a second, poses
    const auto pieces = readPieces(fields, content, glm::vec2(size));
    // The file has a single layer, so a second piece or a background has no place in it.
    if (pieces.size() != 1 || !pieces[0].motion) throw fields.error("expected a picture and its motion");
    const Piece& piece = pieces[0];

    // The PNG takes a detour through a file beside the target, which is removed once its bytes
    // stand in the text.
    const std::string aside = path + ".png";
    writePng(piece.picture, aside);
    const std::string picture = "data:image/png;base64," + base64(aside);
    fs::remove(aside);

    // Each key says where the way to the next one begins and ends; the last one only when.
    const auto keys = [&](auto value) {
        ordered_json list = ordered_json::array();
        // Each key holds both of its ends. The last way therefore ends at motion(1), not
        // motion(0), and a spin goes from 330 on to 360 degrees instead of back to 0. The curve
        // points (0, 0) and (1, 1) make the way between two keys even.
        for (int i = 0; i < steps; ++i)
            list.push_back({{"t", i * length / steps},
                            {"s", value(piece.motion(float(i) / steps))},
                            {"e", value(piece.motion(float(i + 1) / steps))},
                            {"i", {{"x", 1}, {"y", 1}}},
                            {"o", {{"x", 0}, {"y", 0}}}});
        list.push_back({{"t", length}});
        return ordered_json{{"a", 1}, {"k", list}};
    };
    // Poses count from the middle with y upwards, the animation from the upper left corner with y
    // downwards. For a piece 344 high, the top of a hop is at 200 - 0.12 * 344 = 158.72.
    const auto place = keys([&](const Pose& pose) {
        return ordered_json{size / 2 + pose.at.x * piece.size.x, size / 2 - pose.at.y * piece.size.y, 0};
    });
    // In per cent of the picture's own pixels: 344 units from 512 pixels are about 67. A mirrored
    // piece has a negative width, which stays negative here.
    const auto scale = keys([&](const Pose& pose) {
        return ordered_json{pose.size.x * piece.size.x / float(piece.picture.width) * 100,
                            pose.size.y * piece.size.y / float(piece.picture.height) * 100, 100};
    });
    // With y pointing down, turns change their sign as well.
    const auto turn = keys([](const Pose& pose) { return ordered_json{-pose.turn}; });
    const auto fixed = [](const ordered_json& value) { return ordered_json{{"a", 0}, {"k", value}}; };
    const int width = piece.picture.width, height = piece.picture.height;
    // The anchor is the middle of the picture, in its own pixels, so that it turns and grows
    // around its centre and `place` tells where that centre lies. `refId` has to match the id in
    // the assets below.
    const ordered_json layer{{"ty", 2},
                             {"refId", "picture"},
                             {"ind", 1},
                             {"ip", 0},
                             {"op", length},
                             {"st", 0},
                             {"sr", 1},
                             {"ks",
                              {{"o", fixed(100)},
                               {"r", turn},
                               {"p", place},
                               {"a", fixed({width / 2, height / 2, 0})},
                               {"s", scale}}}};
    std::ofstream(path) << ordered_json{
        {"v", "5.5.0"},
        {"fr", 30},
        {"ip", 0},
        {"op", length},
        {"w", size},
        {"h", size},
        {"ddd", 0},
        {"assets", {{{"id", "picture"}, {"w", width}, {"h", height}, {"u", ""}, {"p", picture}, {"e", 1}}}},
        {"layers", {layer}},
        {"markers", ordered_json::array()}};
}

}  // namespace

void makeServed(const std::string& list, const std::string& content, const std::string& folder) {
    for (auto& [path, fields] : readContentFile(list).entries()) {
        const std::string file = folder + "/" + path;
        // Paths in the list may contain folders, which have to exist before a maker opens its
        // file.
        fs::create_directories(fs::path(file).parent_path());
        // Any ending not named here leads to makePicture(), which writes a JPEG for .jpg and a PNG
        // for everything else.
        if (path.ends_with(".gif")) makeGif(fields, content, file);
        else if (path.ends_with(".json")) makeAnimation(fields, content, file);
        else if (path.ends_with(".mp4")) makeFilm(fields, content, file);
        else if (path.ends_with(".mp3"))
            writeSound(fields.has("sound") ? madeSound(fields, "sound", content) : makeSound(fields), file);
        else makePicture(fields, content, file);
        // Comes last, when the maker has asked for all the fields it uses.
        fields.finish();
    }
}
