#include "engine/base/folders.h"

#include <unistd.h>

#include <cstdlib>
#include <filesystem>
#include <stdexcept>

namespace fs = std::filesystem;

const std::string& programFolder() {
    static const std::string folder = [] {
        fs::path beside = fs::read_symlink("/proc/self/exe").parent_path();
        fs::path library = beside.parent_path() / "lib/eyes";
        return beside.filename() == "bin" && fs::exists(library) ? library : beside;
    }();
    return folder;
}

bool installed() { return !fs::exists(programFolder() + "/CMakeCache.txt"); }

std::string sourceFolder() { return fs::path(programFolder()).parent_path(); }

std::string userFolder() {
    const char* data = std::getenv("XDG_DATA_HOME");
    const char* home = std::getenv("HOME");
    return data && *data ? std::string(data) : std::string(home ? home : "/tmp") + "/.local/share";
}

std::string localServerFolder() { return userFolder() + "/eyes-server"; }

int localServerPort() { return 8999 + getuid() % 20'000; }  // 9999 for Debian's first user, who is 1000

std::string newFolder(const std::string& name) {
    std::string folder = fs::temp_directory_path() / (name + "-XXXXXX");
    if (!mkdtemp(folder.data())) throw std::runtime_error("can't make " + folder);
    return folder;
}
