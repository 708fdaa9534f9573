#pragma once
// Digests and codes for servers, packages and stored records.
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

enum class Digest : unsigned char { md5, sha1, sha256 };

// Lowercase hexadecimal.
std::string digestText(Digest kind, std::string_view data);
std::string fileDigest(Digest kind, const std::string& path);  // throws when the file can't be read

// The number under which records of this name are stored; it must never change.
int32_t nameHash(std::string_view name);

std::string toBase64(std::string_view data);
std::optional<std::string> fromBase64(std::string_view text);

// For one value of a query: everything but letters, digits and -_.~
std::string urlEncoded(std::string_view text);
