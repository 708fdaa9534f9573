#pragma once
// What a version of a content package consists of. On the server, "version" names the newest one,
// "<version>.json" is its list, and each file is stored under its own hash: a new version costs only what
// changed.
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/hash.h"
#include "engine/base/json.h"

struct PackageFile {
    std::string path;  // "Assets/Scenes/Amblyopia/StarTap.scene"
    std::string hash;  // SHA-256
    int64_t size = 0;
    std::string folder;  // in the project; it tells whose classes a scene names
    RECORD(path, hash, size, folder)
};

struct PackageList {
    std::vector<PackageFile> files;
    RECORD(files)
};

// A version is named by what it holds.
inline std::string packageVersion(std::string_view listText) {
    return digestText(Digest::sha256, listText).substr(0, 12);
}
