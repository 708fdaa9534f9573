// theme_tool COMMON THEME CONTENT SERVED: makes what the content server has of one theme: its companions'
// pictures and voices. COMMON describes what all themes have, and the theme's own file fills in its
// names: $hero stands for a whole value, $things.0 for the first of a list, {hero} for a part of a text. An
// entry in the theme's file replaces the common one of its name.
//
// theme_tool backgrounds COMMON THEME CONTENT SERVED GAME...: draws the theme's backgrounds, and lays them
// into the folder of each game that these theme.yaml name.
//
// theme_tool game GAME COMMON CONTENT SERVED THEME: makes the sprites of the game whose theme.yaml is GAME.
//
// theme_tool list SERVED: lists the bundles of all themes. The app fetches them before they are needed.
#include <nlohmann/json.hpp>

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <iterator>

#include "engine/base/bundle.h"
#include "tools/content/compose.h"
#include "tools/content/drawing.h"
#include "tools/content/sound.h"

namespace fs = std::filesystem;

namespace {

std::string lowerCase(std::string text) {
    std::transform(text.begin(), text.end(), text.begin(), [](unsigned char c) { return std::tolower(c); });
    return text;
}

BundleFile readFile(const fs::path& path, const std::string& name) {
    std::ifstream file(path, std::ios::binary);
    if (!file) throw std::runtime_error(path.string() + " is missing");
    return {name, Bytes(std::istreambuf_iterator<char>(file), {})};
}

// In light grey, since a pure tint would turn most colours black. Most of the picture becomes nearly white,
// and what is darker than that, eyes and stripes, stays darker.
Image lightGrey(Image image) {
    constexpr float darkest = 0.2f, darkBelow = 0.3f, shareBelowWhite = 0.6f;
    auto lightOf = [](glm::vec4 pixel) { return glm::dot(glm::vec3(pixel), {0.299f, 0.587f, 0.114f}); };
    std::vector<float> solid;
    for (const glm::vec4& pixel : image.pixels)
        if (pixel.a > 0.9f) solid.push_back(lightOf(pixel));
    std::sort(solid.begin(), solid.end());
    const float white = solid.empty() ? 1 : std::max(solid[size_t(solid.size() * shareBelowWhite)], 0.01f);
    for (glm::vec4& pixel : image.pixels) {
        const float grey = std::clamp((lightOf(pixel) / white - darkBelow) / (1 - darkBelow), darkest, 1.0f);
        pixel = {grey, grey, grey, pixel.a};
    }
    return image;
}

class Theme {
public:
    Theme(const fs::path& commonFile, const fs::path& file, const fs::path& content, const fs::path& served)
        : describing(commonFile),
          common(YAML::LoadFile(commonFile)),
          own(YAML::LoadFile(file)),
          name(file.stem()),
          pictures(content / "pictures"),
          textures(served / "Texture/Theme" / name),
          bundles(served / "AssetBundle/Theme/Android"),
          aside(served / ("making-" + name)) {
        for (const auto& folder : {textures, bundles, aside}) fs::create_directories(folder);
    }
    ~Theme() { fs::remove_all(aside); }

    void make() {
        for (const auto& part : filled(section("character")))
            writePng(drawn(part.second), textureFile("Character", part.first.Scalar()));
        writeBundle("sounds", voices());
    }

    void layBackgrounds(const std::vector<std::string>& gameFiles) const {
        const fs::path once = aside / "background.png";
        for (const auto& part : filled(section("game"))) {
            writePng(drawn(part.second), once);
            for (const std::string& gameFile : gameFiles)
                for (const auto& game : YAML::LoadFile(gameFile)) {
                    const std::string key = game.first.Scalar();
                    fs::copy_file(once, textureFile(key, key + part.first.Scalar()),
                                  fs::copy_options::overwrite_existing);
                }
        }
    }

    void dress(const std::string& gameFile) {
        const YAML::Node games = YAML::LoadFile(gameFile), replaced = own["sprites"];
        describing = gameFile;
        for (const auto& game : games) {
            const std::string key = game.first.Scalar();
            writeBundle(key, sprites(replaced && replaced[key] ? replaced[key] : game.second));
        }
    }

private:
    // ---- The description

    YAML::Node value(const YAML::Node& at, const std::string& key) const {
        if (const auto found = own[key]) return found;
        if (const size_t dot = key.find('.'); dot != key.npos) {
            const YAML::Node list = value(at, key.substr(0, dot));
            const size_t index = std::stoul(key.substr(dot + 1));
            if (list.IsSequence() && index < list.size()) return list[index];
        }
        throw ContentError(describing, at, name + " has no \"" + key + "\"");
    }

    YAML::Node filled(const YAML::Node& from) const {
        if (from.IsScalar()) {
            std::string text = from.Scalar();
            if (text.starts_with('$')) return value(from, text.substr(1));
            for (size_t open; (open = text.find('{')) != text.npos;) {
                const size_t close = text.find('}', open);
                text.replace(open, close - open + 1,
                             value(from, text.substr(open + 1, close - open - 1)).Scalar());
            }
            return YAML::Node(text);
        }
        YAML::Node to(from.Type());
        for (const auto& part : from) {
            if (from.IsSequence()) to.push_back(filled(part));
            else to[part.first.Scalar()] = filled(part.second);
        }
        return to;
    }

    YAML::Node section(const std::string& key) const {
        YAML::Node all = YAML::Clone(common[key]);
        for (const auto& entry : own[key]) all[entry.first.Scalar()] = entry.second;
        return all;
    }

    // ---- What is made of it

    fs::path pictureFile(const std::string& picture) const {
        const fs::path drawnOne = pictures + "/" + picture + ".png";
        return fs::exists(drawnOne) ? drawnOne : fs::path(pictures + "/" + picture + ".webp");
    }

    // Shapes, and ready pictures on them.
    Image drawn(YAML::Node description) const {
        const YAML::Node parts = description["pictures"];
        description.remove("pictures");
        Fields ground(describing, description);
        const glm::ivec2 clear = Fields(ground).pair("size", {256, 256});
        Image image = ground.has("draw") || ground.has("face") ? draw(ground).image : Image(clear.x, clear.y);
        for (const auto& part : parts) {
            Fields fields(describing, part);
            Image picture = readPicture(pictureFile(fields.text("picture")));
            if (fields.text("light") == "yes") picture = lightGrey(std::move(picture));
            glm::vec2 size = fields.pair("size", {256, 256});
            if (fields.text("mirrored") == "yes") size.x = -size.x;
            paste(image, picture, fields.pair("at", {0, 0}), size, fields.number("turn", 0));
            fields.finish();
        }
        return image;
    }

    fs::path textureFile(const std::string& folder, const std::string& part) const {
        fs::create_directories(textures / folder);
        return textures / folder / (name + part + ".png");
    }

    void writeBundle(const std::string& part, const std::vector<BundleFile>& files) const {
        const Bytes bytes = packBundle(files);
        std::ofstream(bundles / lowerCase(name + part), std::ios::binary)
            .write(reinterpret_cast<const char*>(bytes.data()), std::streamsize(bytes.size()));
    }

    // A ready picture, or a drawing.
    BundleFile sprite(const std::string& called, const YAML::Node& description) const {
        fs::path file = aside / "sprite.png";
        if (description.IsScalar()) file = pictureFile(description.Scalar());
        else writePng(drawn(description), file);
        return readFile(file, called + file.extension().string());
    }

    // A list of pictures; or sprites that the game asks for by name, then a drawing for each picture of a
    // list.
    std::vector<BundleFile> sprites(const YAML::Node& description) {
        std::vector<BundleFile> files;
        auto nameOf = [](const YAML::Node& picture) {
            return fs::path(picture.Scalar()).filename().string();
        };
        if (!description.IsMap()) {
            for (const auto& picture : filled(description)) files.push_back(sprite(nameOf(picture), picture));
            return files;
        }
        for (const auto& entry : description["named"])
            files.push_back(sprite(entry.first.Scalar(), filled(entry.second)));
        if (!description["each"]) return files;
        YAML::Node drawing = YAML::Clone(description);
        drawing.remove("each");
        drawing.remove("named");
        for (const auto& picture : filled(description["each"])) {
            own["each"] = picture.Scalar();
            files.push_back(sprite(nameOf(picture), filled(drawing)));
        }
        return files;
    }

    std::vector<BundleFile> voices() const {
        std::vector<BundleFile> files;
        for (auto& [clip, line] : Fields(describing, filled(section("sounds"))).entries()) {
            writeSound(makeSound(line), aside / "voice.ogg");
            files.push_back(readFile(aside / "voice.ogg", clip + ".ogg"));
        }
        return files;
    }

    std::string describing;  // the file that mistakes are laid to
    const YAML::Node common;
    YAML::Node own;
    const std::string name, pictures;
    const fs::path textures, bundles, aside;
};

void listBundles(const fs::path& served) {
    std::vector<std::string> names;
    for (const auto& file : fs::directory_iterator(served / "AssetBundle/Theme/Android"))
        names.push_back(file.path().filename());
    std::sort(names.begin(), names.end());
    fs::create_directories(served / "TextAsset/Other");
    const fs::path list = served / "TextAsset/Other/Theme.txt";
    fs::remove(list);  // it may be a link to what other checkouts have, too
    std::ofstream(list) << nlohmann::json{{"AbNames", names}}.dump();
}

}  // namespace

int main(int count, char** words) {
    try {
        if (count == 7 && words[1] == std::string("game"))
            Theme(words[3], words[6], words[4], words[5]).dress(words[2]);
        else if (count > 6 && words[1] == std::string("backgrounds"))
            Theme(words[2], words[3], words[4], words[5]).layBackgrounds({words + 6, words + count});
        else if (count == 5) Theme(words[1], words[2], words[3], words[4]).make();
        else if (count == 3 && words[1] == std::string("list")) listBundles(words[2]);
        else
            return std::fprintf(stderr,
                                "usage: theme_tool COMMON THEME CONTENT SERVED\n"
                                "       theme_tool backgrounds COMMON THEME CONTENT SERVED GAME...\n"
                                "       theme_tool game GAME COMMON CONTENT SERVED THEME\n"
                                "       theme_tool list SERVED\n"),
                   2;
    } catch (const std::exception& mistake) {
        return std::fprintf(stderr, "%s\n", mistake.what()), 1;
    }
}
