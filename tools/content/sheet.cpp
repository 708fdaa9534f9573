/*
 * Draws chosen pictures from a content folder onto one PNG, ten to a row. writeSheet first
 * collects the matches in a map, whose sorted keys fix both the places on the sheet and the order
 * of the printed names. Then paste shrinks each picture into its cell and blends it over the
 * background colour.
 */
#include "tools/content/sheet.h"

#include "tools/content/image.h"

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <iostream>
#include <map>

namespace fs = std::filesystem;

namespace {

constexpr int cell = 160, columns = 10;
constexpr glm::vec4 behind{0.42f, 0.62f, 0.78f, 1};

// Shrunk to fit the cell, each pixel the mean of those it stands for.
void paste(Image& sheet, const Image& picture, int left, int top) {
    // At least 1, so a small picture keeps its size, and the longer side decides for a large one:
    // 640 by 320 gives 4 and is drawn 160 by 80.
    const float step = std::max({1.f, float(picture.width) / cell, float(picture.height) / cell});
    for (int y = 0; y < int(picture.height / step); ++y)
        for (int x = 0; x < int(picture.width / step); ++x) {
            glm::vec4 sum(0);
            int count = 0;
            for (int v = int(y * step); v < std::min(int(std::ceil((y + 1) * step)), picture.height); ++v)
                for (int u = int(x * step); u < std::min(int(std::ceil((x + 1) * step)), picture.width);
                     ++u, ++count)
                    sum += glm::vec4(glm::vec3(picture.at(u, v)) * picture.at(u, v).a, picture.at(u, v).a);
            // The colours were summed times their alpha, so clear pixels lend no tint to the mean.
            sum /= float(count);
            auto& under = sheet.at(left + x, top + y);
            under = glm::vec4(glm::vec3(sum) + glm::vec3(under) * (1 - sum.a), 1);
        }
}

}  // namespace

void writeSheet(const std::string& content, const std::string& path, const std::vector<std::string>& words) {
    const fs::path root = content + "/pictures";
    std::map<std::string, fs::path> found;
    for (const auto& file : fs::recursive_directory_iterator(root)) {
        const auto name = (file.path().lexically_relative(root).replace_extension()).string();
        if (!file.is_directory() && std::any_of(words.begin(), words.end(), [&](const auto& word) {
                return name.find(word) != name.npos;
            }))
            found[name] = file.path();
    }
    // Without a match the sheet would have no rows.
    if (found.empty()) throw std::runtime_error("no picture has such a name");
    // Rows are rounded up: 23 pictures give (23 + 9) / 10 = 3.
    Image sheet(columns * cell, (int(found.size()) + columns - 1) / columns * cell);
    std::fill(sheet.pixels.begin(), sheet.pixels.end(), behind);
    int i = 0;
    for (const auto& [name, file] : found) {
        // Picture 12 goes to column 2 of row 1, counted from 0. i may only grow after this.
        paste(sheet, readPicture(file), i % columns * cell, i / columns * cell);
        std::cout << name << (++i % columns ? "  " : "\n");
    }
    std::cout << "\n";
    writePng(sheet, path);
}
