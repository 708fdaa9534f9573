// Rules for the sources that neither compiler nor linker checks.
#include <gtest/gtest.h>

#include <filesystem>
#include <map>
#include <regex>

#include "engine/base/files.h"
#include "engine/base/text.h"

namespace fs = std::filesystem;

namespace {
std::vector<std::string> sourcesIn(const std::vector<std::string>& folders) {
    std::vector<std::string> files;
    for (const std::string& folder : folders)
        for (const auto& entry : fs::recursive_directory_iterator(folder))
            if (entry.path().extension() == ".h" || entry.path().extension() == ".cpp")
                files.push_back(entry.path());
    return files;
}

struct Line {
    std::string text;
    std::string space;  // "board::chess"; ends with "?" inside an unnamed namespace
};

// Relies on the one layout: namespaces open and close on lines of their own.
std::vector<Line> linesOf(const std::string& file) {
    std::vector<Line> lines;
    std::vector<std::string> open{""};
    for (std::string& text : split(readText(file), "\n")) {
        if (text.starts_with("namespace ") && text.ends_with("{")) {
            std::string name = text == "namespace {" ? "?" : text.substr(10, text.size() - 12);
            open.push_back(open.size() == 1 ? name : open.back() + "::" + name);
        } else if (text.starts_with("}  // namespace") && open.size() > 1) {
            open.pop_back();
        } else {
            lines.push_back({std::move(text), open.back()});
        }
    }
    return lines;
}

bool hasScenes(const fs::path& folder) {
    for (const auto& entry : fs::directory_iterator(folder))
        if (entry.path().extension() == ".scene") return true;
    return false;
}

bool isInside(const std::string& space, const std::string& outer) {
    return space == outer || space.starts_with(outer + "::");
}
}  // namespace

// Of two classes or inline functions with one name the linker silently takes one for both.
TEST(SourceRules, EveryGameAndScreenHasItsOwnNamespace) {
    for (const std::string& file : sourcesIn({"games", "shell"})) {
        std::vector<std::string> path = split(file, "/");
        if (path.size() < 3 || path[1] == "kit") continue;
        const std::string& family = path[1];
        std::string own = path.size() == 3 ? family : family + "::" + path[2];
        // A folder without scenes may hold what its family shares.
        bool shares = path.size() > 3 && !hasScenes(fs::path(path[0]) / family / path[2]);
        for (const auto& [text, space] : linesOf(file)) {
            if (isInside(space, own) || space.starts_with("?")) continue;
            if (shares && (space == family || isInside(space, family + "::?"))) continue;
            bool mustBeOutside = text.starts_with("FIELDS_") || text.starts_with("template <>") ||
                                 text.starts_with("struct FieldType<");
            if (text.empty() || !std::isalpha(static_cast<unsigned char>(text[0])) || mustBeOutside) continue;
            ADD_FAILURE() << file << ": this belongs into namespace " << own << ": " << text;
            break;
        }
    }
}

TEST(SourceRules, NoTwoClassesOfANamespaceShareAName) {
    const std::regex definition(R"(^(?:class|struct|enum class) (\w+)(?: final)?(?: : .*)? \{.*)");
    std::map<std::string, std::string> known;
    for (const std::string& file : sourcesIn({"engine", "core", "host", "shell", "games", "app"})) {
        for (const auto& [text, space] : linesOf(file)) {
            std::smatch found;
            if (space.find('?') != space.npos || !std::regex_match(text, found, definition)) continue;
            auto [other, fresh] = known.emplace(space + "::" + found[1].str(), file);
            EXPECT_TRUE(fresh) << found[1] << " is in " << file << " and in " << other->second;
        }
    }
}

TEST(SourceRules, AFolderUsesOnlyThoseBelowIt) {
    const std::vector<std::string> layers = {
        "engine/base/",  "engine/world/", "engine/device/", "engine/draw/", "engine/physics/", "engine/ui/",
        "engine/media/", "engine/net/",   "core/",          "host/",        "games/kit/"};
    for (size_t layer = 0; layer < layers.size(); layer++) {
        for (const std::string& file : sourcesIn({layers[layer]})) {
            if (file.find("test") != file.npos || file.ends_with("_bench.cpp")) continue;
            std::vector<std::string> above(layers.begin() + layer + 1, layers.end());
            above.push_back("shell/");
            std::string text = readText(file);
            for (const std::string& folder : above)
                EXPECT_EQ(text.find("#include \"" + folder), text.npos) << file << " uses " << folder;
        }
    }
}
