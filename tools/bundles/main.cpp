// bundle_tool LIST CONTENT OUTPUT: puts the bundles of content/bundles/*.yaml together from made pictures and
// sounds.
//
//     animals: [emoji/cat, emoji/dog]      # holds cat.webp and dog.webp
//     bgm1: {bgm1: music/play}             # holds bgm1.ogg
//     hen: {use: pets/chicken}             # a model: holds these lines as the template hen.txt
#include <yaml-cpp/yaml.h>

#include <cstdio>
#include <filesystem>
#include <stdexcept>

#include "engine/base/bundle.h"
#include "engine/base/json.h"

namespace fs = std::filesystem;

namespace {
// Tries each ending in both folders before the next ending, so cat.webp wins over cat.png. Without
// a name the file takes the last part of its source: emoji/cat becomes cat.webp. With the name
// bgm1, music/play.ogg becomes bgm1.ogg.
BundleFile findFile(const std::string& content, const std::string& source, std::string name) {
    for (const char* ending : {".webp", ".png", ".ogg", ".wav"}) {
        for (const char* kind : {"/pictures/", "/sounds/"}) {
            std::string path = content + kind + source + ending;
            if (!fs::exists(path)) continue;
            if (name.empty()) name = fs::path(source).filename();
            return {name + ending, readBytes(path)};
        }
    }
    throw std::runtime_error("there is no picture or sound \"" + source + "\"");
}

std::vector<BundleFile> filesOf(const std::string& name, const YAML::Node& entries,
                                const std::string& content) {
    bool named = entries.IsMap();
    // The key "use" marks a model, whose lines are packed as text without looking for any file. No
    // sound or picture in a map can therefore be named "use".
    if (named && entries["use"]) {
        std::string text = YAML::Dump(entries);
        return {{name + ".txt", Bytes(text.begin(), text.end())}};
    }
    std::vector<BundleFile> files;
    // A map gives name and source, a plain list only sources.
    for (const auto& entry : entries)
        files.push_back(findFile(content, (named ? entry.second : entry).as<std::string>(),
                                 named ? entry.first.as<std::string>() : ""));
    return files;
}
}  // namespace

int main(int count, char** words) {
    if (count != 4) return std::fprintf(stderr, "usage: bundle_tool LIST CONTENT SERVED\n"), 2;
    try {
        // The list's file name without its ending names the set, in the bundles' folder and in the
        // list of names.
        std::string served = words[3], set = fs::path(words[1]).stem();
        OrderedMap<std::vector<std::string>> list;
        // Refers into the list, so the names added below are in what is written at the end.
        auto& names = list["AbNames"];
        for (const auto& bundle : YAML::LoadFile(words[1])) {
            names.push_back(bundle.first.as<std::string>());
            writeFile(served + "/AssetBundle/" + set + "/Android/" + names.back(),
                      packBundle(filesOf(names.back(), bundle.second, words[2])));
        }
        // Written last: if a bundle fails, the old list of names stays, though bundles already
        // written remain.
        writeFile(served + "/TextAsset/Other/" + set + ".txt", toJson(list));
    } catch (const std::exception& error) {
        return std::fprintf(stderr, "%s: %s\n", words[1], error.what()), 1;
    }
}
