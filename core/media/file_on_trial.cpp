/*
 * Finds files whose decoding ended the app. A mark lies beside the file during the trial and goes
 * with the last FileOnTrial for it; a mark left without a running trial makes dropIfItEndedTheApp
 * delete both.
 */
#include "core/media/file_on_trial.h"

#include <filesystem>
#include <fstream>
#include <set>

#include "engine/base/log.h"

namespace {
std::multiset<std::string>& onTrial() {
    // Never destroyed, so trials that end while the program shuts down can still use it.
    static auto& files = *new std::multiset<std::string>;
    return files;
}

std::string markOf(const std::string& file) { return file + ".trial"; }

// A full or locked disk must not keep a picture from showing, so nothing here throws.
bool removeQuietly(const std::string& file) {
    std::error_code ignored;
    return std::filesystem::remove(file, ignored);
}
}  // namespace

FileOnTrial::FileOnTrial(std::string path) : file(std::move(path)) {
    if (file.empty()) return;
    onTrial().insert(file);
    std::ofstream mark(markOf(file));
}

FileOnTrial::~FileOnTrial() {
    if (file.empty()) return;
    // Erases one entry by its iterator; erasing by value would end every trial of this file at
    // once.
    onTrial().erase(onTrial().find(file));
    if (!onTrial().contains(file)) removeQuietly(markOf(file));
}

bool FileOnTrial::keepIf(bool good) const {
    if (!good && !file.empty()) removeQuietly(file);
    return good;
}

void FileOnTrial::dropIfItEndedTheApp(const std::string& file) {
    if (onTrial().contains(file) || !removeQuietly(markOf(file))) return;
    logWarning("The app ended while it decoded {}", file);
    removeQuietly(file);
}
