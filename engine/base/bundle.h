#pragma once
// Several files in one, in a fixed order, as the content server hands them out.
#include <optional>
#include <string>
#include <vector>

#include "engine/base/files.h"

struct BundleFile {
    std::string name;  // "cat.webp"
    Bytes bytes;
};

Bytes packBundle(const std::vector<BundleFile>& files);
std::optional<std::vector<BundleFile>> unpackBundle(const Bytes& bundle);  // nothing when it is damaged
