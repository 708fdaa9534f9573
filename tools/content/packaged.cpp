/*
 * Turns pictures from installed packages into folders of readably named files. For emoji, the
 * names of the picture files and the emoji of a JSON table are both brought to one hexadecimal
 * spelling, and where they meet the picture is copied under the table's slug. Icons need no such
 * match: each SVG body is wrapped, drawn as a silhouette and written as a PNG by several threads.
 * Both ways delete the target folder before they write, so nothing else can be kept there.
 */
#include "tools/content/packaged.h"

#include "tools/content/image.h"

#include <nlohmann/json.hpp>

#include <algorithm>
#include <atomic>
#include <filesystem>
#include <fstream>
#include <map>
#include <sstream>
#include <thread>

namespace fs = std::filesystem;
using nlohmann::json;

namespace {

constexpr int iconSize = 256;

json readJson(const std::string& path) {
    std::ifstream file(path);
    if (!file) throw std::runtime_error(path + " is missing: run tools/setup");
    return json::parse(file);
}

// "🐶" → "1f436". Without the sign that asks for a coloured picture: file names use it at will.
std::string code(const std::string& emoji) {
    std::string code;
    for (size_t i = 0; i < emoji.size();) {
        const auto lead = uint8_t(emoji[i]);
        // The lead byte tells the length of the UTF-8 sequence, and the shifted mask keeps its
        // payload bits. For 🐶, F0 9F 90 B6, the length is 4 and the lead gives 0; the others add
        // 1f, 10 and 36 in steps of six bits, which makes 1f436.
        const int length = lead < 0x80 ? 1 : lead < 0xE0 ? 2 : lead < 0xF0 ? 3 : 4;
        uint32_t sign = length == 1 ? lead : lead & (0x7F >> length);
        for (int k = 1; k < length; ++k) sign = sign << 6 | (uint8_t(emoji[i + k]) & 0x3F);
        i += length;
        char digits[12];
        std::snprintf(digits, sizeof digits, "%x", sign);
        if (sign != 0xFE0F) code += (code.empty() ? "" : "-") + std::string(digits);
    }
    return code;
}

// "0031-fe0f-20e3" → "31-20e3"
std::string codeOfFile(std::string name) {
    std::replace(name.begin(), name.end(), '_', '-');
    std::string code;
    std::istringstream parts(name);
    // Leading zeros go because "%x" in code() writes none, but the last digit stays: "0031"
    // becomes "31", "0000" becomes "0".
    for (std::string part; std::getline(parts, part, '-');)
        if (part != "fe0f")
            code += (code.empty() ? "" : "-") +
                    part.substr(std::min(part.find_first_not_of('0'), part.size() - 1));
    return code;
}

}  // namespace

void nameEmoji(const std::string& packages, const std::string& folder) {
    std::map<std::string, fs::path> files;
    for (const auto& file : fs::directory_iterator(packages + "/@lobehub/fluent-emoji-3d/assets"))
        files[codeOfFile(file.path().stem())] = file.path();

    fs::remove_all(folder);
    fs::create_directories(folder);
    const auto names = readJson(packages + "/unicode-emoji-json/data-by-emoji.json");
    for (const auto& [emoji, facts] : names.items()) {
        std::string name = facts.at("slug");
        std::replace(name.begin(), name.end(), '_', '-');
        // An emoji without a picture is passed over.
        if (const auto file = files.find(code(emoji)); file != files.end())
            fs::copy_file(file->second, folder + "/" + name + ".webp");
    }
}

void drawIcons(const std::string& packages, const std::string& folder) {
    const auto set = readJson(packages + "/@iconify-json/game-icons/icons.json");
    std::vector<std::pair<std::string, std::string>> icons;
    for (const auto& [name, icon] : set.at("icons").items())
        icons.emplace_back(name, R"(<svg xmlns="http://www.w3.org/2000/svg" width="512" height="512">)" +
                                     icon.at("body").get<std::string>() + "</svg>");

    fs::remove_all(folder);
    fs::create_directories(folder);
    std::atomic<size_t> next = 0;
    // Declared after `icons` and `next`, so the threads are joined before what they refer to is
    // destroyed.
    std::vector<std::jthread> workers;
    for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); ++i)
        workers.emplace_back([&] {
            // Reading and advancing the index is one atomic step, so no two threads draw the same
            // icon.
            for (size_t icon; (icon = next++) < icons.size();)
                writePng(drawSilhouette(icons[icon].second, iconSize),
                         folder + "/" + icons[icon].first + ".png");
        });
}
