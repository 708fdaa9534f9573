// One object of names and bytes, as CBOR.
#include "engine/base/bundle.h"

#include <nlohmann/json.hpp>

using Packed = nlohmann::ordered_json;

Bytes packBundle(const std::vector<BundleFile>& files) {
    Packed packed = Packed::object();
    for (const BundleFile& file : files) packed[file.name] = Packed::binary(file.bytes);
    return Packed::to_cbor(packed);
}

// By hand: the library's reader calls itself for every level that a damaged file claims to have.
std::optional<std::vector<BundleFile>> unpackBundle(const Bytes& bundle) {
    enum Type { bytes = 2, text = 3, map = 5 };
    size_t at = 0;
    // How long the next item is; each of its parts takes a byte at least.
    auto lengthOf = [&](Type type) -> std::optional<size_t> {
        constexpr int firstLongForm = 24, lastLongForm = 27;
        if (at == bundle.size() || bundle[at] >> 5 != type) return {};
        uint64_t length = bundle[at++] & 31;
        if (length > lastLongForm) return {};
        if (length >= firstLongForm) {
            size_t digits = size_t(1) << (length - firstLongForm);
            if (digits > bundle.size() - at) return {};
            for (length = 0; digits > 0; digits--) length = length << 8 | bundle[at++];
        }
        return length <= bundle.size() - at ? std::optional(length) : std::nullopt;
    };
    auto take = [&](Type type, auto& to) {
        auto length = lengthOf(type);
        if (!length) return false;
        to.assign(bundle.data() + at, bundle.data() + at + *length);
        at += *length;
        return true;
    };

    auto count = lengthOf(map);
    if (!count) return {};
    std::vector<BundleFile> files;
    while (files.size() < *count) {
        BundleFile& file = files.emplace_back();
        if (!take(text, file.name) || !take(bytes, file.bytes)) return {};
    }
    if (at != bundle.size()) return {};
    return files;
}
