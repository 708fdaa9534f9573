#include "tools/content/lettering.h"

#include "tools/content/reading.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_STROKER_H

#include <algorithm>
#include <stdexcept>

namespace {

constexpr const char* fontFiles[] = {"/usr/share/fonts/truetype/andika/Andika-Bold.ttf", CHINESE_FONT};
constexpr float lineHeight = 1.3f, baseline = 1, outlineWidth = 0.1f;  // of the size

FT_Library library() {
    static FT_Library made = nullptr;
    if (!made) FT_Init_FreeType(&made);
    return made;
}

// The sign's shape, in the first font that has it.
FT_GlyphSlot load(char32_t sign, float size) {
    static FT_Face faces[std::size(fontFiles)];
    for (size_t i = 0; i < std::size(fontFiles); ++i) {
        if (!faces[i] && FT_New_Face(library(), fontFiles[i], 0, &faces[i]))
            throw std::runtime_error(std::string(fontFiles[i]) + " is missing: run tools/setup");
        if (!FT_Get_Char_Index(faces[i], sign)) continue;
        FT_Set_Pixel_Sizes(faces[i], 0, FT_UInt(size));
        FT_Load_Char(faces[i], sign, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP);
        return faces[i]->glyph;
    }
    throw std::runtime_error("no font has the sign number " + std::to_string(sign));
}

float widthOf(std::u32string_view line, float size) {
    float width = 0;
    for (const char32_t sign : line) width += float(load(sign, size)->advance.x) / 64;
    return width;
}

// What is too wide breaks after a mark or a space, if there is one beyond its first third.
std::vector<std::u32string> linesOf(const std::u32string& text, const Lettering& look) {
    constexpr std::u32string_view marks = U"，。！？、：；” ";
    std::vector<std::u32string> lines(1);
    for (const char32_t sign : text) {
        std::u32string& line = lines.back();
        if (sign == '\n') {
            lines.emplace_back();
            continue;
        }
        line += sign;
        if (look.widest <= 0 || marks.find(sign) != marks.npos || widthOf(line, look.size) <= look.widest)
            continue;
        const size_t mark = line.find_last_of(marks);
        const size_t cut = mark != line.npos && mark >= line.size() / 3 ? mark + 1 : line.size() - 1;
        std::u32string rest = line.substr(cut);
        line.resize(cut);
        lines.push_back(std::move(rest));
    }
    return lines;
}

void stamp(Image& image, FT_GlyphSlot slot, glm::ivec2 pen, glm::vec4 colour, float grown) {
    FT_Glyph glyph;
    FT_Get_Glyph(slot, &glyph);
    if (grown > 0) {
        FT_Stroker stroker;
        FT_Stroker_New(library(), &stroker);
        FT_Stroker_Set(stroker, FT_Fixed(grown * 64), FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
        FT_Glyph_Stroke(&glyph, stroker, true);
        FT_Stroker_Done(stroker);
    }
    FT_Glyph_To_Bitmap(&glyph, FT_RENDER_MODE_NORMAL, nullptr, true);
    const auto* drawn = reinterpret_cast<FT_BitmapGlyph>(glyph);
    for (int row = 0; row < int(drawn->bitmap.rows); ++row)
        for (int column = 0; column < int(drawn->bitmap.width); ++column) {
            const int x = pen.x + drawn->left + column, y = pen.y - drawn->top + row;
            const float alpha = colour.a * drawn->bitmap.buffer[row * drawn->bitmap.pitch + column] / 255;
            if (alpha <= 0 || x < 0 || y < 0 || x >= image.width || y >= image.height) continue;
            glm::vec4& under = image.at(x, y);
            const float sum = alpha + under.a * (1 - alpha);
            under = glm::vec4(glm::mix(glm::vec3(under), glm::vec3(colour), alpha / sum), sum);
        }
    FT_Done_Glyph(glyph);
}

}  // namespace

Image drawText(const std::string& text, const Lettering& look) {
    const auto lines = linesOf(signsOf(text), look);
    const float rim = look.size * outlineWidth, step = look.size * lineHeight;
    float widest = 0;
    for (const auto& line : lines) widest = std::max(widest, widthOf(line, look.size));
    Image image(int(widest + 4 * rim), int(step * float(lines.size()) + 2 * rim));
    for (const bool outline : {true, false})
        for (size_t i = 0; i < lines.size() && (!outline || look.outline.a > 0); ++i) {
            glm::vec2 pen((float(image.width) - widthOf(lines[i], look.size)) / 2,
                          rim + step * float(i) + look.size * baseline);
            for (const char32_t sign : lines[i]) {
                const FT_GlyphSlot slot = load(sign, look.size);
                stamp(image, slot, pen, outline ? look.outline : look.fill, outline ? rim : 0);
                pen.x += float(slot->advance.x) / 64;
            }
        }
    return image;
}
