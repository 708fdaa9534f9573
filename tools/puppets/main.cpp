// puppet_tool PUPPET SKINS CONTENT MEDIA: makes a puppet's vector animations, one for each skin and pose, and
// a small picture of each skin.
#include <rlottie.h>

#include <filesystem>
#include <fstream>
#include <iostream>
#include <map>

#include "tools/content/image.h"
#include "tools/puppets/lottie.h"

namespace {

using Skin = std::map<std::string, std::string>;

// The search goes on after the inserted value, so a value that contains the gap itself is not
// filled again and the loop ends.
std::string filled(std::string text, const std::string& gap, const std::string& value) {
    for (size_t at = 0; (at = text.find(gap, at)) != text.npos; at += value.size())
        text.replace(at, gap.size(), value);
    return text;
}

// An ofstream creates no folders, so each path passes through here before it is written.
std::string prepared(const std::filesystem::path& file) {
    std::filesystem::create_directories(file.parent_path());
    return file;
}

// A puppet without `params` has one look.
std::map<std::string, Skin> skinsOf(const std::string& puppet, const std::string& list) {
    const YAML::Node params = YAML::LoadFile(puppet)["params"];
    // One skin with an empty name still lets main make the puppet once, with {skin} dropped from
    // its file names.
    if (!params) return {{"", {}}};
    std::map<std::string, Skin> skins;
    for (auto& [name, fields] : readContentFile(list).entries())
        for (const auto& [param, usual] : params.as<Skin>()) skins[name][param] = fields.text(param, usual);
    return skins;
}

// The values go into the raw text before YAML parses it. The map is sorted, so no param's name may
// begin another's: `arm` would be filled inside `$armour` first.
Fields dressed(const std::string& file, const Skin& skin) {
    std::ifstream stream(file);
    std::string text(std::istreambuf_iterator<char>(stream), {});
    for (const auto& [param, value] : skin) text = filled(text, "$" + param, value);
    return {file, YAML::Load(text)};
}

// Each call passes the same key, so rlottie's cache is turned off with `false`; otherwise one
// skin's animation could come back for another.
Image photograph(const std::string& json, float second, int size) {
    const auto animation = rlottie::Animation::loadFromData(json, {}, {}, false);
    if (!animation) throw std::runtime_error("the animation can't be played");
    std::vector<uint32_t> pixels(size_t(size) * size);
    // Seconds become a frame number: 0.5 at 30 frames a second is frame 15.
    animation->renderSync(size_t(second * animation->frameRate()),
                          rlottie::Surface(pixels.data(), size, size, size * sizeof pixels[0]));
    Image image(size, size);
    for (size_t i = 0; i < pixels.size(); ++i) {
        const uint32_t pixel = pixels[i];  // its colours are multiplied by its alpha
        const glm::vec3 colour(pixel >> 16 & 255, pixel >> 8 & 255, pixel & 255);
        // Red 64 at alpha 128 becomes 0.5 at alpha 0.502. Clear pixels are skipped, as they would
        // divide by zero.
        if (const float alpha = float(pixel >> 24)) image.pixels[i] = glm::vec4(colour / alpha, alpha / 255);
    }
    return image;
}

// The JSON of each pose is kept, since the thumbnail and the onBoard copy below reuse it. Naming
// an unknown pose there makes `at` throw.
void make(Fields puppet, const std::string& skin, const std::string& content, const std::string& media) {
    std::map<std::string, std::string> poses;
    for (auto& [name, pose] : puppet.mapping("poses").entries()) {
        poses[name] = animate(puppet, pose).dump();
        const std::string file = filled(filled(puppet.text("files"), "{skin}", skin), "{pose}", name);
        std::ofstream(prepared(media + "/" + file)) << poses[name];
    }
    if (puppet.has("thumbnails")) {
        Fields small = puppet.mapping("thumbnails");
        writePng(
            photograph(poses.at(small.text("pose")), small.number("at", 0), int(small.number("size", 0))),
            prepared(media + "/" + filled(small.text("files"), "{skin}", skin)));
    }
    // main calls this for each skin, but just the named one is written to the content folder.
    if (puppet.has("onBoard"))
        if (Fields own = puppet.mapping("onBoard"); own.text("skin") == skin)
            std::ofstream(prepared(content + "/" + own.text("file"))) << poses.at(own.text("pose"));
}

}  // namespace

// An error stops the remaining skins, while files already written stay.
int main(int count, char** arguments) try {
    if (count != 5) throw std::runtime_error("puppet_tool PUPPET SKINS CONTENT MEDIA");
    for (const auto& [name, skin] : skinsOf(arguments[1], arguments[2]))
        make(dressed(arguments[1], skin), name, arguments[3], arguments[4]);
} catch (const std::exception& error) {
    std::cerr << error.what() << "\n";
    return 1;
}
