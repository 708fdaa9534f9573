#pragma once
#include <fcntl.h>
#include <sys/file.h>

#include "engine/base/files.h"

// Whether this program is the only one on its data folder; it stays so until it ends. Two would overwrite
// each other's progress.
inline bool claimDataFolder() {
    createFolder(dataFolder());
    int file = ::open((dataFolder() + "/in-use").c_str(), O_CREAT | O_RDWR | O_CLOEXEC, 0600);
    return file < 0 || ::flock(file, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK;
}
