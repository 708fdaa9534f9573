// One object of names and bytes, as CBOR.
#include "engine/base/bundle.h"

#include <nlohmann/json.hpp>

using Packed = nlohmann::ordered_json;

Bytes packBundle(const std::vector<BundleFile>& files) {
    Packed packed = Packed::object();
    for (const BundleFile& file : files) packed[file.name] = Packed::binary(file.bytes);
    return Packed::to_cbor(packed);
}

std::optional<std::vector<BundleFile>> unpackBundle(const Bytes& bundle) {
    Packed packed = Packed::from_cbor(bundle, true, false);
    if (!packed.is_object()) return {};
    std::vector<BundleFile> files;
    for (auto& [name, bytes] : packed.items()) {
        if (!bytes.is_binary()) return {};
        files.push_back({name, std::move(bytes.get_binary())});
    }
    return files;
}
