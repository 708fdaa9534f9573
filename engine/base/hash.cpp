#include "engine/base/hash.h"

#include <openssl/evp.h>

#include <fstream>
#include <memory>
#include <stdexcept>

#include "engine/base/text.h"

namespace {

class Digester {
public:
    explicit Digester(Digest kind) : context(EVP_MD_CTX_new(), EVP_MD_CTX_free) {
        const EVP_MD* method = kind == Digest::md5    ? EVP_md5()
                               : kind == Digest::sha1 ? EVP_sha1()
                                                      : EVP_sha256();
        check(EVP_DigestInit_ex(context.get(), method, nullptr));
    }
    void add(std::string_view data) { check(EVP_DigestUpdate(context.get(), data.data(), data.size())); }
    std::string text() {
        unsigned char bytes[EVP_MAX_MD_SIZE];
        unsigned size = 0;
        check(EVP_DigestFinal_ex(context.get(), bytes, &size));
        std::string result;
        for (unsigned i = 0; i < size; i++) {
            result += "0123456789abcdef"[bytes[i] >> 4];
            result += "0123456789abcdef"[bytes[i] & 15];
        }
        return result;
    }

private:
    static void check(int good) {
        if (!good) throw std::runtime_error("the digest is not available");
    }
    std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)> context;
};

}  // namespace

std::string digestText(Digest kind, std::string_view data) {
    Digester digester(kind);
    digester.add(data);
    return digester.text();
}

std::string fileDigest(Digest kind, const std::string& path) {
    Digester digester(kind);
    std::ifstream file(path, std::ios::binary);
    if (!file) throw std::runtime_error("cannot read " + path);
    std::string block(1 << 16, 0);
    while (file.read(block.data(), block.size()), file.gcount() > 0)
        digester.add(std::string_view(block).substr(0, file.gcount()));
    if (file.bad()) throw std::runtime_error("cannot read " + path);
    return digester.text();
}

int32_t nameHash(std::string_view name) {
    uint32_t halves[] = {5381, 5381};
    int place = 0;
    auto add = [&](uint32_t unit) { halves[place & 1] = halves[place & 1] * 33 ^ unit, place++; };
    for (char32_t code : toCodes(name)) {  // by UTF-16 units
        if (code == 0) break;
        if (code >= 0x10000) add(0xD7C0 + (code >> 10)), code = 0xDC00 | (code & 0x3FF);
        add(code);
    }
    return static_cast<int32_t>(halves[0] + halves[1] * 1566083941u);
}

std::string toBase64(std::string_view data) {
    std::string text((data.size() + 2) / 3 * 4, 0);
    EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()),
                    reinterpret_cast<const unsigned char*>(data.data()), static_cast<int>(data.size()));
    return text;
}

std::optional<std::string> fromBase64(std::string_view text) {
    size_t padding = text.ends_with("==") ? 2 : text.ends_with("=") ? 1 : 0;
    if (text.empty()) return "";
    if (text.size() % 4 || text.find('=') < text.size() - padding) return std::nullopt;
    std::string data(text.size() / 4 * 3, 0);
    int size =
        EVP_DecodeBlock(reinterpret_cast<unsigned char*>(data.data()),
                        reinterpret_cast<const unsigned char*>(text.data()), static_cast<int>(text.size()));
    if (size != static_cast<int>(data.size())) return std::nullopt;
    data.resize(data.size() - padding);
    return data;
}

std::string urlEncoded(std::string_view text) {
    std::string result;
    for (unsigned char c : text) {
        bool plain = (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') ||
                     std::string_view("-_.~").find(c) != std::string_view::npos;
        if (plain) result += static_cast<char>(c);
        else ((result += '%') += "0123456789ABCDEF"[c >> 4]) += "0123456789ABCDEF"[c & 15];
    }
    return result;
}
