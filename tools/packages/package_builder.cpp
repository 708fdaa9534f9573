/*
 * Sorts the project's files into content packages and writes those that have changed.
 * `findFolders` reads each scenes.tsv, `Shares` notes what each folder holds and which names its
 * texts mention, and a `PackageMaker` follows these names from folder to folder to gather one
 * package. A stamp of the gathered files decides whether `writePackage` runs. The files go out
 * under their hashes, with a list and a version that points to it. The scene table and the files
 * on board are made from the same tree.
 */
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
// Code is read for the names in it but never packed.
const std::set<std::string> codeEndings = {".cpp", ".h", ".md"};
// Compared with the path inside the folder, so only files at its top are meant.
const std::set<std::string> forTheBuild = {"scenes.tsv", "theme.yaml", "covers.data"};
const std::set<std::string> onBoardEndings = {".scene", ".template", ".data",
                                              ".clip",  ".states",   ".material"};
constexpr char kitFolder[] = "games/kit";                     // what all games share is on board
const std::set<std::string> collections = {"emoji", "icon"};  // large: each package takes what it names

struct SceneRow {
    // `music` stays the text of its column, where only "1" means yes; `kind` is an index into
    // `kinds`.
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
    bool IsPlayGameMusic = false, IsScreen = false;
    RECORD(ChinaSceneName, SceneName, PackageName, SceneFilePath, SubcontractingName, type, IsPlayGameMusic,
           IsScreen)
};
struct SceneTable {
    std::vector<SceneEntry> Configs;
    RECORD(Configs)
};

// Keeps empty parts: "a,,b" split at commas gives three, and an empty text gives one empty part.
// So a row whose last column is empty still has its five fields.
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
        // Counted before lines are skipped, so that messages name the true line.
        ++number;
        auto fail = [&](const std::string& problem) {
            throw std::runtime_error(file.string() + ":" + std::to_string(number) + ": " + problem);
        };
        if (line.empty() || line.starts_with("key\t")) continue;
        auto fields = split(line, '\t');
        if (fields.size() != 5)
            fail("expected key, display name, kind, package and music, with tabs between");
        auto kind = std::find(kinds.begin(), kinds.end(), fields[2]);
        if (kind == kinds.end()) fail("unknown kind " + fields[2]);
        // The columns are key, display, kind, package, music; the struct has the kind last.
        rows.push_back({fields[0], fields[1], fields[3], fields[4], int(kind - kinds.begin())});
    }
    return rows;
}

std::vector<fs::path> filesBelow(const fs::path& folder, bool withFolders = true) {
    std::vector<fs::path> files;
    if (fs::exists(folder))
        for (fs::recursive_directory_iterator entry(folder), end; entry != end; ++entry) {
            if (entry->is_regular_file()) files.push_back(entry->path());
            // Said anew at each entry, since it only keeps the next step from going into this one.
            if (!withFolders) entry.disable_recursion_pending();
        }
    // The order in which a directory is listed is not fixed; sorting makes each run go the same
    // way.
    std::sort(files.begin(), files.end());
    return files;
}

// In no fixed order; `Shares` puts the results into maps.
std::vector<fs::path> foldersIn(const fs::path& folder) {
    std::vector<fs::path> folders;
    if (fs::exists(folder))
        for (const auto& entry : fs::directory_iterator(folder))
            if (entry.is_directory()) folders.push_back(entry.path());
    return folders;
}

std::vector<Folder> findFolders(const fs::path& root) {
    std::vector<Folder> folders;
    std::map<std::string, fs::path> owner;
    for (const char* group : {"shell", "host", "games"}) {
        for (const fs::path& file : filesBelow(root / group)) {
            if (file.filename() != "scenes.tsv") continue;
            Folder folder{file.parent_path(), readRows(file)};
            // Before the search for duplicates: a key may stand in two tables as long as only one
            // of the folders has the scene's file.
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
    // Takes unsigned char because `isalnum` is undefined for negative values, such as the bytes of
    // Chinese text may have.
    auto inName = [](unsigned char c) { return std::isalnum(c) || c == '_' || c == '-'; };
    // Each slash is looked at by itself, so "a/b/c" gives "a/b" and "b/c".
    for (std::size_t slash = text.find('/'); slash != text.npos; slash = text.find('/', slash + 1)) {
        std::size_t begin = slash, end = slash + 1;
        while (begin > 0 && inName(text[begin - 1])) --begin;
        while (end < text.size() && inName(text[end])) ++end;
        // Something must stand before the slash, but nothing need follow it: "farm/", to which
        // code adds the rest, still names the group "farm".
        if (begin < slash) names.emplace(text.substr(begin, end - begin));
    }
}

// What the content build tells about its pictures or sounds, by name.
using Index = std::map<std::string, Json>;

Index readIndex(const std::string& file) {
    Index index;
    std::string text = readText(file);
    // Without a text there is nothing to parse, and the index stays empty.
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

bool isCode(const fs::path& file) { return codeEndings.count(file.extension()); }

// What one folder of a game, a screen or a family brings into a package, and what it names.
struct Share {
    std::string group;            // of its pictures and sounds
    std::vector<fs::path> files;  // without its scenes
    std::vector<fs::path> scenes;
    std::set<std::string> names;

    // A family is read without its subfolders, as each of its games has a share of its own.
    Share(const fs::path& folder, bool withFolders) : group(folder.filename()) {
        for (const fs::path& file : filesBelow(folder, withFolders)) {
            const std::string inside = file.lexically_relative(folder), stem = file.stem();
            // What is made of these goes in, or is served beside the package.
            if (inside.starts_with("pictures/") || inside.starts_with("sounds/") || forTheBuild.count(inside))
                continue;
            // Left out before the names are collected, or a test would pull folders into the
            // package that the game does not need.
            if (isCode(file) && (stem.ends_with("_test") || stem.ends_with("_bench"))) continue;
            collectNames(readText(file), names);
            // Scenes are kept apart because their rows say which package they go to, while the
            // other files go wherever the folder goes.
            if (!isCode(file)) (file.extension() == ".scene" ? scenes : files).push_back(file);
        }
    }
};

// All folders that packages are made of.
struct Shares {
    // `byGroup` and `PackageMaker` point to the shares in here. A map never moves its elements, so
    // they may be added one by one.
    std::map<fs::path, Share> byPath;
    std::multimap<std::string, const Share*> byGroup;

    Shares(const fs::path& root, const std::vector<Folder>& folders) {
        for (const char* part : {"shell", "games"})
            for (const fs::path& family : foldersIn(root / part)) {
                if (family == root / kitFolder) continue;
                byPath.try_emplace(family, family, false);
                for (const fs::path& game : foldersIn(family)) byPath.try_emplace(game, game, true);
            }
        // Adds folders that the walk above did not meet, such as those in "host". `try_emplace`
        // leaves a share that is already there as it was.
        for (const Folder& folder : folders) byPath.try_emplace(folder.path, folder.path, true);
        for (const auto& [path, share] : byPath) byGroup.emplace(share.group, &share);
    }
};

class PackageMaker {
public:
    // `content` and `shares` are kept by reference and must outlive the maker.
    PackageMaker(const fs::path& root, const Content& content, const Shares& shares)
        : root_(root), content_(content), shares_(shares) {}

    // May be called for several folders of one package. A folder whose rows name two packages
    // brings its other files into both, but each scene only into its own.
    void add(const Folder& folder, const std::string& package) {
        const Share& share = shares_.byPath.at(folder.path);
        for (const fs::path& file : share.scenes) {
            auto row = std::find_if(folder.scenes.begin(), folder.scenes.end(), [&](const SceneRow& one) {
                return file == folder.path / (one.key + ".scene");
            });
            // A scene that no row names stops the build. The whole path is compared, so this also
            // meets scenes in subfolders.
            if (row == folder.scenes.end())
                throw std::runtime_error(file.string() + ": no row in scenes.tsv");
            if (row->package == package)
                files["Assets/Scenes/" + kinds[row->kind] + "/" + row->key + ".scene"] = file;
        }
        take(share);
        // A folder right below "games" has no family: its parent is not among the shares.
        if (auto family = shares_.byPath.find(folder.path.parent_path()); family != shares_.byPath.end())
            take(family->second);
    }

    std::map<std::string, fs::path> files;  // by their path in the package
    std::map<std::string, Json> indexes;    // written for the package

private:
    // Another folder comes whole or not at all: code may put names together from pieces.
    void take(const Share& share) {
        // Also ends the circle when two folders name each other.
        if (!taken_.insert(&share).second) return;
        for (const fs::path& file : share.files) files[file.lexically_relative(root_)] = file;
        // The slash keeps "cat" from taking what belongs to "cats". As the index is sorted, the
        // names with this prefix stand together from `lower_bound` on.
        const std::string prefix = share.group + "/";
        for (const Index* index : {&content_.pictures, &content_.sounds})
            for (auto at = index->lower_bound(prefix); at != index->end() && at->first.starts_with(prefix);
                 ++at)
                addMade(at->first);
        // Follows what the folder's texts mention. Scenes of the folders reached this way are not
        // added, only their other files and their pictures and sounds.
        for (const std::string& name : share.names) {
            const std::string group = name.substr(0, name.find('/'));
            if (collections.count(group)) addMade(name);
            // Folders in different families may have the same name; then each of them is taken.
            for (auto [other, end] = shares_.byGroup.equal_range(group); other != end; ++other)
                take(*other->second);
        }
    }

    // `collectNames` also finds words that are no names, such as "and/or". What is neither a
    // picture file nor a known sound adds nothing.
    void addMade(const std::string& name) {
        for (const char* ending : {".webp", ".png"}) {
            std::string file = "pictures/" + name + ending;
            if (!fs::exists(content_.folder / file)) continue;
            files[file] = content_.folder / file;
            if (auto facts = content_.pictures.find(name); facts != content_.pictures.end())
                indexes["pictures.json"].set(name, facts->second);
        }
        if (auto facts = content_.sounds.find(name); facts != content_.sounds.end()) {
            // Unlike a picture, a sound has its file named in its facts, not made from its name.
            std::string file = facts->second["file"].asText();
            files[file] = content_.folder / file;
            indexes["sounds.json"].set(name, facts->second);
        }
    }

    const fs::path root_;
    const Content& content_;
    const Shares& shares_;
    std::set<const Share*> taken_;
};

// Changes whenever the package has to be made anew.
std::string stampOf(const PackageMaker& package) {
    // Size and time stand for a file's content, which is not read here. The indexes go in as text,
    // since facts can change while the files stay the same. Both maps are sorted, so the same
    // package gives the same stamp.
    std::string stamp;
    for (const auto& [inside, file] : package.files)
        stamp += inside + "\t" + std::to_string(fs::file_size(file)) + "\t" +
                 std::to_string(fs::last_write_time(file).time_since_epoch().count()) + "\n";
    for (const auto& [name, index] : package.indexes) stamp += name + "\t" + toJson(index) + "\n";
    return stamp;
}

void writePackage(const std::string& folder, const PackageMaker& package, const fs::path& root) {
    PackageList list;
    // What the clearing at the end must spare.
    std::set<std::string> used = {"version"};
    auto add = [&](const std::string& inside, std::string_view content) {
        std::string hash = digestText(Digest::sha256, content);
        // The name is the hash of the content, so a file that exists needs no writing, and equal
        // files in a package share one.
        if (!fileExists(folder + "/" + hash)) writeFile(folder + "/" + hash, content);
        list.files.push_back({inside, hash, int64_t(content.size())});
        used.insert(hash);
    };
    for (const auto& [inside, file] : package.files) {
        Bytes bytes = readBytes(file);
        add(inside, {reinterpret_cast<const char*>(bytes.data()), bytes.size()});
        // `add` has just put this file at the end of the list. Its folder is the one in the
        // project, such as "games/animals/farm"; pictures and sounds get none.
        if (!inside.starts_with("pictures/") && !inside.starts_with("sounds/"))
            list.files.back().folder = file.parent_path().lexically_relative(root);
    }
    for (const auto& [name, index] : package.indexes) add(name, toJson(index));

    // Made from the list, so the version follows from the paths, hashes and folders in it.
    std::string text = toJson(list), version = packageVersion(text);
    writeFile(folder + "/" + version + ".json", text);
    writeFile(folder + "/version", version);  // last: from now on apps ask for it
    used.insert(version + ".json");
    // Only now, when "version" names the new list, does what the old one used go away.
    for (const std::string& name : listFiles(folder))
        if (!used.count(name)) deleteFile(folder + "/" + name);
}

}  // namespace

std::vector<std::string> buildPackages(const PackageBuild& build) {
    std::vector<Folder> folders = findFolders(build.root);
    const Content content(build.content);
    const Shares shares(build.root, folders);
    // The pointers lead into `folders`, which must not change from here on.
    std::map<std::string, std::vector<const Folder*>> packages;
    for (const Folder& folder : folders) {
        for (const SceneRow& row : folder.scenes) {
            auto& parts = packages[row.package];
            // The rows of a folder come one after another, so a look at the last part is enough to
            // enter it once.
            if (parts.empty() || parts.back() != &folder) parts.push_back(&folder);
        }
    }

    std::vector<std::string> changed;
    for (const auto& [name, parts] : packages) {
        PackageMaker package(build.root, content, shares);
        for (const Folder* folder : parts) package.add(*folder, name);
        std::string stamp = stampOf(package), stampFile = build.stamps + "/" + name;
        // The stamps lie outside the output, so a matching stamp alone does not show that the
        // package is still there.
        if (readText(stampFile) == stamp && fileExists(build.output + "/" + name + "/version")) continue;
        writePackage(build.output + "/" + name, package, build.root);
        // After the package: if writing it throws, the old stamp stays and the next build tries
        // again.
        writeFile(stampFile, stamp);
        changed.push_back(name);
    }
    return changed;
}

// Makes `target` mirror the chosen files. Whatever else lies in it is deleted, so it must be a
// folder of its own.
void copyFilesOnBoard(const std::string& root, const std::string& target) {
    std::set<fs::path> wanted;
    for (const char* part : {"content", "host", kitFolder})
        for (const fs::path& file : filesBelow(fs::path(root) / part)) {
            // A folder with a scenes.tsv travels in packages instead. Only the file's own folder
            // is asked, not those above it.
            if (!onBoardEndings.count(file.extension()) || fs::exists(file.parent_path() / "scenes.tsv"))
                continue;
            const fs::path copy = *wanted.insert(target / file.lexically_relative(root)).first;
            const std::string text = readText(file);
            // An unchanged copy is left alone and keeps its file time.
            if (!fileExists(copy) || readText(copy) != text) writeFile(copy, text);
        }
    for (const fs::path& file : filesBelow(target))
        if (!wanted.count(file)) fs::remove(file);
}

std::string joinedSceneTable(const std::string& root) {
    SceneTable table;
    for (const Folder& folder : findFolders(root)) {
        // The first part of the path decides: "shell" and "host" hold screens, "games" does not.
        bool isScreen = *folder.path.lexically_relative(root).begin() != "games";
        for (const SceneRow& row : folder.scenes)
            table.Configs.push_back({row.display, row.key, row.package, row.key + ".scene", "", row.kind,
                                     row.music == "1", isScreen});
    }
    return toJson(table);
}
