/*
 * Lists the content files of four source folders once, at construction, and finds them by the end
 * of their path. Both read and folderOf go through pathOf, so they agree on which file is meant
 * and throw alike when it is ambiguous.
 */
#include "engine/world/project_files.h"

#include <filesystem>
#include <set>

#include "engine/base/files.h"

namespace fs = std::filesystem;

ProjectFiles::ProjectFiles(const std::string& root) : root(root) {
    for (const char* part : {"content", "host", "shell", "games"}) {
        // The directory iterator throws on a missing folder.
        if (!fs::exists(fs::path(root) / part)) continue;
        for (const auto& entry : fs::recursive_directory_iterator(fs::path(root) / part)) {
            fs::path file = entry.path();
            static const std::set<fs::path> endings = {".scene", ".template", ".data",
                                                       ".clip",  ".states",   ".material"};
            if (endings.contains(file.extension()))
                paths.emplace(file.filename(), file.lexically_relative(root));
        }
    }
}

std::optional<std::string> ProjectFiles::pathOf(const std::string& file) const {
    std::vector<std::string> found;
    // Without a slash rfind gives npos, and adding 1 wraps to 0, so a bare name is looked up
    // whole.
    auto [from, to] = paths.equal_range(file.substr(file.rfind('/') + 1));
    for (auto at = from; at != to; ++at)
        if (at->second == file || at->second.ends_with("/" + file)) found.push_back(at->second);
    if (found.empty()) return {};
    if (found.size() > 1) throw ContentError(file, 0, "could be " + found[0] + " or " + found[1]);
    return found[0];
}

std::optional<std::string> ProjectFiles::read(const std::string& file) {
    auto path = pathOf(file);
    return path ? std::optional(readText(root + "/" + *path)) : std::nullopt;
}

std::string ProjectFiles::folderOf(const std::string& file) {
    // An unknown file gives an empty folder.
    return fs::path(pathOf(file).value_or("")).parent_path();
}

std::vector<std::string> ProjectFiles::files() const {
    std::vector<std::string> all;
    for (const auto& [name, path] : paths) all.push_back(path);
    std::sort(all.begin(), all.end());
    return all;
}
