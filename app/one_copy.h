#pragma once
#include <fcntl.h>
#include <sys/file.h>

#include <filesystem>

#include "engine/base/files.h"
#include "engine/base/folders.h"

// Whether this program is the only one on its data folder; it stays so until it ends. Two would overwrite
// each other's progress. Where nothing can be written, as in a read-only home, it moves to a new folder and
// takes the settings along, and with them the levels.
inline bool claimDataFolder() {
    namespace fs = std::filesystem;
    std::error_code failed;
    fs::create_directories(dataFolder(), failed);
    fs::permissions(dataFolder(), fs::perms::owner_all, failed);  // it tells about a child
    int file = ::open((dataFolder() + "/in-use").c_str(), O_CREAT | O_RDWR | O_CLOEXEC, 0600);
    if (file < 0) {
        const std::string other = newFolder("eyes");
        fs::copy_file(dataFolder() + "/settings.json", other + "/settings.json", failed);
        setDataFolder(other);
    }
    return file < 0 || ::flock(file, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK;
}
