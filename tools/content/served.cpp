#include "tools/content/served.h"

#include "tools/content/compose.h"
#include "tools/content/content_file.h"
#include "tools/content/gif.h"
#include "tools/content/sound.h"

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <fstream>
#include <functional>
#include <map>
#include <sstream>

namespace fs = std::filesystem;

namespace {

constexpr int gifSize = 160, gifFrames = 16;
constexpr float gifFrameSeconds = 0.06f;
constexpr glm::vec3 gifBehind(1, 0.98f, 0.94f);  // the face of a round button

// How a picture stands at a moment of its motion, which runs from 0 to 1.
struct Pose {
    glm::vec2 at{0}, size{1};
    float turn = 0;
};
const std::map<std::string, Pose (*)(float)> motions = {
    {"hop",
     [](float time) {
         const float up = std::sin(time * 2 * float(M_PI));
         const float squeeze = up < 0 ? up * 0.08f : 0;
         return Pose{{0, std::max(up, 0.f) * 0.12f + squeeze / 2}, {1 - squeeze, 1 + squeeze}};
     }},
    {"sway", [](float time) { return Pose{{0, 0}, {1, 1}, 10 * std::sin(time * 2 * float(M_PI))}; }},
    {"beat",
     [](float time) {
         const float beat = std::pow(std::max(std::sin(time * 2 * float(M_PI)), 0.f), 2.f);
         return Pose{{0, 0}, glm::vec2(0.94f + 0.12f * beat)};
     }},
};

std::string pictureFile(const std::string& content, const std::string& name) {
    for (const char* ending : {".webp", ".png"})
        if (const auto file = content + "/pictures/" + name + ending; fs::exists(file)) return file;
    return "";
}

Image findPicture(const std::string& content, const std::string& name, const Fields& at) {
    const auto file = pictureFile(content, name);
    if (file.empty()) throw at.error("there is no picture \"" + name + "\"");
    return readPicture(file);
}

void makeGif(Fields& fields, const std::string& content, const std::string& path) {
    const Image picture = findPicture(content, fields.text("picture"), fields);
    const auto motion = motions.find(fields.text("motion", "hop"));
    if (motion == motions.end()) throw fields.error("motion", "expected hop, sway or beat");
    std::vector<Image> frames;
    for (int i = 0; i < gifFrames; ++i) {
        const Pose pose = motion->second(float(i) / gifFrames);
        paste(frames.emplace_back(gifSize, gifSize), picture, pose.at * float(gifSize),
              pose.size * float(gifSize) * 0.86f, pose.turn);
    }
    writeGif(frames, gifFrameSeconds, gifBehind, path);
}

void makePicture(Fields& fields, const std::string& content, const std::string& path) {
    const glm::vec2 size = fields.pair("size", {1280, 720});
    Image image(int(size.x), int(size.y));
    if (fields.has("background")) {
        const Image back = findPicture(content, fields.text("background"), fields);
        const float scale = std::max(size.x / float(back.width), size.y / float(back.height));
        paste(image, back, {0, 0}, glm::vec2(back.width, back.height) * scale);
    }
    for (Fields& one : fields.list("pictures")) {
        paste(image, findPicture(content, one.text("picture"), one), one.pair("at", {0, 0}),
              one.pair("size", glm::vec2(256)), one.number("turn", 0));
        one.finish();
    }
    if (path.ends_with(".jpg")) writeJpg(image, path);
    else writePng(image, path);
}

// ---- Covers

constexpr int coverBacks = 6;  // shape/cover-0 and so on

std::vector<std::string> sceneKeys(const std::string& table) {
    std::ifstream file(table);
    std::vector<std::string> keys;
    for (std::string line; std::getline(file, line);)
        if (!line.starts_with("key\t")) keys.push_back(line.substr(0, line.find('\t')));
    return keys;
}

// What the scene lists as "pictures", or else the first ones that it names.
std::vector<std::string> picturesOf(const std::string& scene, const std::string& content) {
    std::ifstream file(scene);
    std::stringstream text;
    text << file.rdbuf();
    const std::string all = text.str();
    const auto inName = [](unsigned char c) { return std::isalnum(c) || c == '_' || c == '-' || c == '/'; };
    const auto collect = [&](std::string_view part) {
        std::vector<std::string> names;
        for (size_t at = 0; at < part.size();) {
            size_t end = at;
            while (end < part.size() && inName(part[end])) ++end;
            const std::string name(part.substr(at, end - at));
            const bool kit = name.starts_with("shape/") || name.starts_with("ui/");
            if (name.find('/') != name.npos && !kit && std::find(names.begin(), names.end(), name) == names.end() &&
                !pictureFile(content, name).empty())
                names.push_back(name);
            at = end + 1;
        }
        return names;
    };
    std::vector<std::string> names;
    if (const size_t list = all.find("pictures: ["); list != all.npos)
        names = collect(std::string_view(all).substr(list, all.find(']', list) - list));
    if (names.empty()) names = collect(all);
    if (names.size() > 3) names.resize(3);
    if (names.empty()) names = {"emoji/star"};
    return names;
}

void makeCover(const std::string& key, const std::string& scene, const std::string& content,
               const std::string& path) {
    unsigned number = 0;
    for (const unsigned char c : key) number = number * 31 + c;
    Image image = readPicture(pictureFile(content, "shape/cover-" + std::to_string(number % coverBacks)));
    const auto names = picturesOf(scene, content);
    // The first one large in the middle, the others behind it at its sides.
    for (int i = int(names.size()) - 1; i >= 0; --i) {
        const Image picture = readPicture(pictureFile(content, names[i]));
        const float height = i == 0 ? 206 : 132;
        const float scale = height / float(std::max(picture.width, picture.height));
        const float side = i == 0 ? 0 : i == 1 ? -146 : 146;
        paste(image, picture, {side, i == 0 ? -4 : -26}, glm::vec2(picture.width, picture.height) * scale,
              i == 0 ? 0 : side / 18);
    }
    writePng(image, path);
}

}  // namespace

void makeServed(const std::string& list, const std::string& content, const std::string& folder) {
    for (auto& [path, fields] : readContentFile(list).entries()) {
        const std::string file = folder + "/" + path;
        fs::create_directories(fs::path(file).parent_path());
        if (path.ends_with(".gif")) makeGif(fields, content, file);
        else if (path.ends_with(".mp3")) {
            const auto name = fields.text("sound");
            const std::string made = content + "/sounds/" + name;
            if (fs::exists(made + ".ogg")) writeSound(readSound(made + ".ogg"), file);
            else if (fs::exists(made + ".wav")) writeSound(readSound(made + ".wav"), file);
            else throw fields.error("there is no sound \"" + name + "\"");
        } else makePicture(fields, content, file);
        fields.finish();
    }
}

void makeCovers(const std::vector<std::string>& tables, const std::string& content, const std::string& folder) {
    fs::create_directories(folder);
    for (const std::string& table : tables)
        for (const std::string& key : sceneKeys(table)) {
            const std::string scene = fs::path(table).parent_path() / (key + ".scene");
            const std::string cover = folder + "/" + key + ".png";
            if (!fs::exists(scene)) continue;
            if (fs::exists(cover) && fs::last_write_time(cover) > fs::last_write_time(scene)) continue;
            makeCover(key, scene, content, cover);
        }
}
