#include "tools/packages/package_builder.h"

#include <algorithm>
#include <cctype>
#include <filesystem>
#include <map>
#include <set>
#include <stdexcept>

#include "engine/base/files.h"
#include "engine/base/hash.h"
#include "engine/net/package_list.h"

namespace fs = std::filesystem;

namespace {

// In the order of the app's scene types.
const std::vector<std::string> kinds = {"Amblyopia",   "Afterimage",   "Disinhibition", "FineVision",
                                        "FusedVision", "Stereoscopic", "Other",         "PictureBook",
                                        "Theme",       "Simultaneous", "Enlightenment", "PreschoolClass"};
const std::set<std::string> codeEndings = {".cpp", ".h", ".md"};
const std::set<std::string> collections = {"emoji", "icon"};  // large: each package takes what it names

struct SceneRow {
    std::string key, display, package, music;
    int kind = 0;
};

struct Folder {
    fs::path path;
    std::vector<SceneRow> scenes;  // those that exist
};

// The field names are the app's.
struct SceneEntry {
    std::string ChinaSceneName, SceneName, PackageName, SceneFilePath, SubcontractingName;
    int type = 0;
    bool IsPlayGameMusic = false;
    RECORD(ChinaSceneName, SceneName, PackageName, SceneFilePath, SubcontractingName, type, IsPlayGameMusic)
};
struct SceneTable {
    std::vector<SceneEntry> Configs;
    RECORD(Configs)
};

std::vector<std::string> split(const std::string& text, char separator) {
    std::vector<std::string> parts(1);
    for (char c : text) {
        if (c == separator) parts.emplace_back();
        else parts.back() += c;
    }
    return parts;
}

std::vector<SceneRow> readRows(const fs::path& file) {
    std::vector<SceneRow> rows;
    int number = 0;
    for (const std::string& line : split(readText(file), '\n')) {
        ++number;
        auto fail = [&](const std::string& problem) {
            throw std::runtime_error(file.string() + ":" + std::to_string(number) + ": " + problem);
        };
        if (line.empty() || line.starts_with("key\t")) continue;
        auto fields = split(line, '\t');
        if (fields.size() < 5) fail("expected key, display name, kind, package and music, with tabs between");
        auto kind = std::find(kinds.begin(), kinds.end(), fields[2]);
        if (kind == kinds.end()) fail("unknown kind " + fields[2]);
        rows.push_back({fields[0], fields[1], fields[3], fields[4], int(kind - kinds.begin())});
    }
    return rows;
}

std::vector<fs::path> filesBelow(const fs::path& folder) {
    std::vector<fs::path> files;
    if (fs::exists(folder))
        for (const auto& entry : fs::recursive_directory_iterator(folder))
            if (entry.is_regular_file()) files.push_back(entry.path());
    std::sort(files.begin(), files.end());
    return files;
}

std::vector<Folder> findFolders(const fs::path& root) {
    std::vector<Folder> folders;
    std::map<std::string, fs::path> owner;
    for (const char* group : {"shell", "host", "games"}) {
        for (const fs::path& file : filesBelow(root / group)) {
            if (file.filename() != "scenes.tsv") continue;
            Folder folder{file.parent_path(), readRows(file)};
            std::erase_if(folder.scenes, [&](const SceneRow& row) {
                return !fs::exists(folder.path / (row.key + ".scene"));
            });
            for (const SceneRow& row : folder.scenes)
                if (auto [other, fresh] = owner.emplace(row.key, file); !fresh)
                    throw std::runtime_error(file.string() + ": " + row.key + " is also in " +
                                             other->second.string());
            folders.push_back(std::move(folder));
        }
    }
    return folders;
}

// Everything in a text that could name a picture or a sound: "emoji/star".
void collectNames(std::string_view text, std::set<std::string>& names) {
    auto inName = [](unsigned char c) { return std::isalnum(c) || c == '_' || c == '-'; };
    for (std::size_t slash = text.find('/'); slash != text.npos; slash = text.find('/', slash + 1)) {
        std::size_t begin = slash, end = slash + 1;
        while (begin > 0 && inName(text[begin - 1])) --begin;
        while (end < text.size() && inName(text[end])) ++end;
        if (begin < slash && end > slash + 1) names.emplace(text.substr(begin, end - begin));
    }
}

// What the content build tells about its pictures or sounds, by name.
using Index = std::map<std::string, Json>;

Index readIndex(const std::string& file) {
    Index index;
    std::string text = readText(file);
    if (text.empty()) return index;
    Json json = Json::parse(text);
    for (int i = 0; i < json.size(); ++i) index[json.keys()[i]] = json[i];
    return index;
}

struct Content {
    explicit Content(const std::string& folder)
        : folder(folder),
          pictures(readIndex(folder + "/pictures.json")),
          sounds(readIndex(folder + "/sounds.json")) {}
    fs::path folder;
    Index pictures, sounds;
};

class PackageMaker {
public:
    PackageMaker(const Content& content, const std::vector<Folder>& folders) : content_(content) {
        for (const Folder& folder : folders) games_.insert(folder.path.filename());
    }

    void add(const Folder& folder, const std::string& package) {
        std::string game = folder.path.filename();
        std::map<std::string, const SceneRow*> scenes;
        for (const SceneRow& row : folder.scenes) scenes[row.key + ".scene"] = &row;

        for (const fs::path& file : filesBelow(folder.path)) {
            std::string inside = file.lexically_relative(folder.path);
            bool source = inside.starts_with("pictures/") || inside.starts_with("sounds/");
            if (source || inside == "scenes.tsv") continue;  // what is made of them goes in
            collectNames(readText(file), names_);
            if (codeEndings.count(file.extension())) continue;
            auto scene = scenes.find(inside);
            if (scene == scenes.end() && file.extension() == ".scene")
                throw std::runtime_error(file.string() + ": no row in scenes.tsv");
            if (scene == scenes.end()) files[game + "/" + inside] = file;
            else if (scene->second->package == package)
                files["Assets/Scenes/" + kinds[scene->second->kind] + "/" + inside] = file;
        }
        for (const auto& entry : fs::directory_iterator(folder.path.parent_path()))  // what the family shares
            if (entry.is_regular_file()) collectNames(readText(entry.path()), names_);

        for (const fs::path& file : filesBelow(content_.folder / "pictures" / game))
            names_.insert(game + "/" + file.stem().string());
        for (const auto& [name, facts] : content_.sounds)
            if (name.starts_with(game + "/")) names_.insert(name);
    }

    // Pictures and sounds, but for those that ship with the app.
    void addNamed() {
        for (const std::string& name : names_) {
            std::string group = name.substr(0, name.find('/'));
            if (!collections.count(group) && !games_.count(group)) continue;
            for (const char* ending : {".webp", ".png"}) {
                std::string file = "pictures/" + name + ending;
                if (!fs::exists(content_.folder / file)) continue;
                files[file] = content_.folder / file;
                if (auto facts = content_.pictures.find(name); facts != content_.pictures.end())
                    indexes["pictures.json"].set(name, facts->second);
            }
            if (auto facts = content_.sounds.find(name); facts != content_.sounds.end()) {
                std::string file = facts->second["file"].asText();
                files[file] = content_.folder / file;
                indexes["sounds.json"].set(name, facts->second);
            }
        }
    }

    std::map<std::string, fs::path> files;  // by their path in the package
    std::map<std::string, Json> indexes;    // written for the package

private:
    const Content& content_;
    std::set<std::string> games_, names_;
};

// Changes whenever the package has to be made anew.
std::string stampOf(const PackageMaker& package) {
    std::string stamp;
    for (const auto& [inside, file] : package.files)
        stamp += inside + "\t" + std::to_string(fs::file_size(file)) + "\t" +
                 std::to_string(fs::last_write_time(file).time_since_epoch().count()) + "\n";
    for (const auto& [name, index] : package.indexes) stamp += name + "\t" + toJson(index) + "\n";
    return stamp;
}

void writePackage(const std::string& folder, const PackageMaker& package, const fs::path& root) {
    PackageList list;
    std::set<std::string> used = {"version"};
    auto add = [&](const std::string& inside, std::string_view content) {
        std::string hash = digestText(Digest::sha256, content);
        if (!fileExists(folder + "/" + hash)) writeFile(folder + "/" + hash, content);
        list.files.push_back({inside, hash, int64_t(content.size())});
        used.insert(hash);
    };
    for (const auto& [inside, file] : package.files) {
        Bytes bytes = readBytes(file);
        add(inside, {reinterpret_cast<const char*>(bytes.data()), bytes.size()});
        if (!inside.starts_with("pictures/") && !inside.starts_with("sounds/"))
            list.files.back().folder = file.parent_path().lexically_relative(root);
    }
    for (const auto& [name, index] : package.indexes) add(name, toJson(index));

    std::string text = toJson(list), version = packageVersion(text);
    writeFile(folder + "/" + version + ".json", text);
    writeFile(folder + "/version", version);  // last: from now on apps ask for it
    used.insert(version + ".json");
    for (const std::string& name : listFiles(folder))
        if (!used.count(name)) deleteFile(folder + "/" + name);
}

}  // namespace

std::vector<std::string> buildPackages(const PackageBuild& build) {
    std::vector<Folder> folders = findFolders(build.root);
    Content content(build.content);
    std::map<std::string, std::vector<const Folder*>> packages;
    for (const Folder& folder : folders) {
        for (const SceneRow& row : folder.scenes) {
            auto& parts = packages[row.package];
            if (parts.empty() || parts.back() != &folder) parts.push_back(&folder);
        }
    }

    std::vector<std::string> changed;
    for (const auto& [name, parts] : packages) {
        PackageMaker package(content, folders);
        for (const Folder* folder : parts) package.add(*folder, name);
        package.addNamed();
        std::string stamp = stampOf(package), stampFile = build.stamps + "/" + name;
        if (readText(stampFile) == stamp && fileExists(build.output + "/" + name + "/version")) continue;
        writePackage(build.output + "/" + name, package, build.root);
        writeFile(stampFile, stamp);
        changed.push_back(name);
    }
    return changed;
}

std::string joinedSceneTable(const std::string& root) {
    SceneTable table;
    for (const Folder& folder : findFolders(root))
        for (const SceneRow& row : folder.scenes)
            table.Configs.push_back(
                {row.display, row.key, row.package, row.key + ".scene", "", row.kind, row.music == "1"});
    return toJson(table);
}
