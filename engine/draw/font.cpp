/*
 * Turns styled text into placed letters, and letters into distance fields on shared pages.
 * TextLayout::set calls layOut when something that moves letters has changed; layOut reads the
 * tags into signs, has the one FontBook choose a font and shape each word with HarfBuzz, and cuts
 * the resulting row into lines. Fonts open at first use, and shaped words are kept for later
 * texts. Laying out only makes empty Glyph records; FreeType draws one when readyGlyph finds that
 * it wasn't drawn for the present generation of pages. Glyph pointers stay good because the book
 * never lets go of a font.
 */
#include "engine/draw/font.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include <hb-ot.h>

#include <cmath>
#include <deque>
#include <memory>
#include <unordered_map>

#include "engine/base/files.h"
#include "engine/base/json.h"
#include "engine/base/log.h"
#include "engine/base/text.h"
#include "engine/draw/glyph.h"
#include "engine/draw/letter_field.h"
#include "engine/draw/picture_data.h"

namespace {
// Of the size: a line's height, and the middle of letters above the baseline.
constexpr float lineHeight = 1.2f, letterMiddle = 0.36f;

// One row of fonts.json. Rows may share a name, and then have to follow each other: fontFor stops
// at the first other name.
struct FontEntry {
    std::string name, file;
    int face = 0;
    RECORD(name, file, face)
};

// ---- Fonts

FT_Library library() {
    static FT_Library made = [] {
        FT_Library made;
        FT_Init_FreeType(&made);
        return made;
    }();
    return made;
}

class Font {
public:
    explicit Font(const FontEntry& entry) : name(entry.name) {
        std::string path = contentFolder() + "/" + entry.file;
        hb_blob_t* blob = hb_blob_create_from_file_or_fail(path.c_str());
        // After a failure both face and shaper are null, so has() finds no sign and shape() gives
        // a word without parts.
        if (!blob || FT_New_Face(library(), path.c_str(), entry.face, &face)) {
            logError("The font {} can't be read", path);
            face = nullptr;
            return;
        }
        hb_face_t* shape = hb_face_create(blob, unsigned(entry.face & 0xffff));
        // HarfBuzz counts references: the face holds the blob and the font holds the face, so our
        // own references can go at once.
        hb_blob_destroy(blob);
        shaper = hb_font_create(shape);
        hb_face_destroy(shape);
        // With this scale an advance of 32768 means half the size; shape() divides by 65536 to get
        // measures for size 1.
        hb_font_set_scale(shaper, 65536, 65536);
    }

    bool has(char32_t sign) { return face && FT_Get_Char_Index(face, sign) != 0; }

    // Gives the record without drawing it. The pointer survives growth of the map, since the map
    // holds only unique_ptrs. Every size but glyphSize shares largeGlyphs under the number alone,
    // so a second large size would get the record of the first.
    const Glyph* glyph(unsigned number, int size = glyphSize) {
        std::unique_ptr<Glyph>& glyph = (size == glyphSize ? glyphs : largeGlyphs)[number];
        if (!glyph) {
            glyph = std::make_unique<Glyph>();
            glyph->number = number;
            glyph->font = this;
            glyph->size = size;
        }
        return glyph.get();
    }

    void draw(Glyph& glyph) {
        // Noted before anything can fail, so that a blank or unreadable letter isn't tried again
        // until the pages change.
        glyph.drawnFor = letterPages().generation;
        if (!face || FT_Set_Pixel_Sizes(face, 0, unsigned(glyph.size)) ||
            FT_Load_Glyph(face, glyph.number, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP))
            return;
        LetterField field = letterField(face->glyph->outline, glyphSpread);
        if (field.distances.empty()) return;
        glyph.width = field.width;
        glyph.height = field.height;
        glyph.left = field.left;
        glyph.top = field.top;
        // The lambda owns the bytes, because field ends with this call.
        glyph.place = letterPages().add(field.width, field.height,
                                        [bytes = std::move(field.distances)] { return bytes; });
    }

    std::string name;
    hb_font_t* shaper = nullptr;

private:
    FT_Face face = nullptr;
    std::unordered_map<unsigned, std::unique_ptr<Glyph>> glyphs, largeGlyphs;
};

// A word in one font: its letters, measured for size 1.
struct Shaped {
    struct Part {
        const Glyph* glyph;
        Vec2 offset;
        float advance;
        int letter;  // sign of the word that it belongs to
    };
    std::vector<Part> parts;
};

// Holds all fonts by their number in fonts.json, and remembers which font has a sign and how each
// word was shaped.
class FontBook {
public:
    FontBook() {
        std::string list = readText(contentFolder() + "/fonts.json");
        if (list.empty()) logError("There are no fonts");
        else entries = fromJson<std::vector<FontEntry>>(list);
        fonts.resize(entries.size());
    }

    // The first font that has the sign; those of the wanted name are asked before all others.
    int fontFor(char32_t sign, int wanted) {
        // A wanted font of -1 skips this loop. What it finds isn't put into bySign, because it
        // holds for this wanted name only.
        for (int i = wanted; i >= 0 && i < count() && entries[i].name == entries[wanted].name; i++)
            if (open(i).has(sign)) return i;
        // -1 stands for a sign not looked for yet. The search goes through the list in order, so
        // earlier fonts win.
        int& known = bySign.try_emplace(sign, -1).first->second;
        if (known >= 0) return known;
        for (int i = 0; i < int(entries.size()); i++)
            if (open(i).has(sign)) return known = i;
        logWarning("No font has the sign {}", fromCodes({&sign, 1}));
        // Remembering font 0 for a sign that no font has also keeps the warning from being
        // repeated.
        return known = 0;
    }

    int byName(const std::string& name) {
        if (name.empty()) return -1;
        for (size_t i = 0; i < entries.size(); i++)
            if (entries[i].name == name) return int(i);
        logWarning("There is no font {}", name);
        return -1;
    }

    // The result is a reference into the cache. A later call for the same font may clear that
    // cache, so use it up before shaping the next word.
    const Shaped& shape(int font, std::u32string_view word) {
        Words& words = shaped[font];
        if (auto found = words.find(word); found != words.end()) return found->second;
        if (words.size() > 4000) {  // texts that count or tick leave many behind
            // Both go together, since the keys of words are views into the strings in kept.
            words.clear();
            kept[font].clear();
        }
        Shaped made;
        Font& with = open(font);
        if (with.shaper) {
            hb_buffer_reset(buffer);
            hb_buffer_add_utf32(buffer, reinterpret_cast<const uint32_t*>(word.data()), int(word.size()), 0,
                                int(word.size()));
            hb_buffer_set_direction(buffer, HB_DIRECTION_LTR);
            // Fills in only what is still unset, so the direction given above stays.
            hb_buffer_guess_segment_properties(buffer);
            hb_shape(with.shaper, buffer, nullptr, 0);
            unsigned count;
            const hb_glyph_info_t* glyphs = hb_buffer_get_glyph_infos(buffer, &count);
            const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer, &count);
            // The cluster is the index of a sign in the word, as add_utf32 counted them. Several
            // glyphs can have the same one, and a ligature has only that of its first sign.
            for (unsigned i = 0; i < count; i++)
                made.parts.push_back({with.glyph(glyphs[i].codepoint),
                                      Vec2(places[i].x_offset, places[i].y_offset) / 65536.0f,
                                      places[i].x_advance / 65536.0f, int(glyphs[i].cluster)});
        }
        // The caller's word is a buffer that it reuses, so the key needs a copy. A deque doesn't
        // move its strings when it grows at the end, which keeps the older views good.
        const std::u32string& key = kept[font].emplace_back(word);
        return words.emplace(key, std::move(made)).first->second;
    }

    int count() const { return int(entries.size()); }

private:
    using Words = std::unordered_map<std::u32string_view, Shaped>;
    Font& open(int number) {
        if (!fonts[number]) fonts[number] = std::make_unique<Font>(entries[number]);
        return *fonts[number];
    }

    std::vector<FontEntry> entries;
    std::vector<std::unique_ptr<Font>> fonts;
    std::unordered_map<char32_t, int> bySign;
    std::unordered_map<int, Words> shaped;
    std::unordered_map<int, std::deque<std::u32string>> kept;  // what the keys point to
    hb_buffer_t* buffer = hb_buffer_create();
};

FontBook& book() {
    static FontBook& all = *new FontBook;  // until the app ends: nobody need close the fonts
    return all;
}

// ---- Breaking lines

bool isWide(char32_t c) {
    // layOut makes each of these signs a word of its own, and lines may break on either side of
    // it.
    return (c >= 0x2E80 && c <= 0x9FFF) || (c >= 0xAC00 && c <= 0xD7AF) || (c >= 0xF900 && c <= 0xFAFF) ||
           (c >= 0xFE30 && c <= 0xFE4F) || (c >= 0xFF00 && c <= 0xFFEF) || c >= 0x20000;
}
bool neverFirst(char32_t c) {
    return std::u32string_view(U"，。！？、：；）》」』】”’…%,.!?:;)]}％～·").find(c) !=
           std::u32string_view::npos;
}
bool neverLast(char32_t c) {
    return std::u32string_view(U"（《「『【“‘([{¥$").find(c) != std::u32string_view::npos;
}
// Between 你 and 好 a line may break; between 你 and ， it may not, nor between a and b. Breaks after
// spaces are up to layOut.
bool mayBreak(char32_t before, char32_t after) {
    if (neverFirst(after) || neverLast(before)) return false;
    return isWide(before) || isWide(after);
}

// ---- Reading tagged text

struct Sign {
    char32_t code;
    float size;
    Color color;
    bool colored;
};

// The tag that starts here, without its brackets; empty when it is none that we know.
std::string tagAt(std::u32string_view text) {
    // The closing bracket must be among the first 40 signs, so a lone < doesn't cause a search
    // through the whole text.
    size_t end = text.substr(0, 40).find(U'>');
    if (end == text.npos) return {};
    std::string tag(text.begin() + 1, text.begin() + long(end));
    // Cuts off a leading slash and the value: "color=red" gives "color", and "/size" gives "size".
    std::string name = tag.substr(tag.starts_with('/'), tag.find('=') - tag.starts_with('/'));
    return name == "color" || name == "size" || name == "b" || name == "i" ? tag : "";
}

std::vector<Sign> readSigns(std::string_view text, const TextStyle& style) {
    std::u32string codes = toCodes(text);
    std::vector<Sign> signs;
    signs.reserve(codes.size());
    // Stacks of what open tags have set. The lowest entry comes from the style and is never
    // popped, so surplus closing tags do nothing.
    std::vector<float> sizes{style.size};
    std::vector<std::optional<Color>> colors{std::nullopt};
    for (size_t i = 0; i < codes.size(); i++) {
        if (style.tags && codes[i] == '<') {
            if (std::string tag = tagAt(std::u32string_view(codes).substr(i)); !tag.empty()) {
                size_t sign = tag.find('=');
                std::string value = sign == tag.npos ? "" : replaced(tag.substr(sign + 1), "\"", "");
                if (tag.starts_with("color")) colors.push_back(parseColor(value));
                else if (tag.starts_with("size"))
                    sizes.push_back(std::max(1.0f, parseFloat(value).value_or(style.size)));
                else if (tag == "/color" && colors.size() > 1) colors.pop_back();
                else if (tag == "/size" && sizes.size() > 1) sizes.pop_back();
                // Goes to the closing bracket, and the loop steps over it: <b> has a tag of 1
                // sign, so i moves by 2 and then 1.
                i += tag.size() + 1;
                continue;
            }
        }
        // Makes "\r\n" a single line end.
        if (codes[i] == '\r') continue;
        if (codes[i] == U'￥') codes[i] = U'¥';  // the same, in the font of the digits beside it
        // Letters outside colour tags get white and colored = false, which tells them from letters
        // that a tag made white.
        signs.push_back(
            {codes[i], sizes.back(), colors.back().value_or(Color::white), colors.back().has_value()});
    }
    return signs;
}
}  // namespace

// The layouts hold glyphs as const, but their Font owns them as changeable ones; that makes the
// cast possible.
void readyGlyph(const Glyph& glyph) {
    if (glyph.drawnFor != letterPages().generation)
        static_cast<Font*>(glyph.font)->draw(const_cast<Glyph&>(glyph));
}

// The same letter of the same font at the larger size. It too needs readyGlyph before it has a
// place on a page.
const Glyph& largeGlyph(const Glyph& glyph) {
    return *static_cast<Font*>(glyph.font)->glyph(glyph.number, largeGlyphSize);
}

bool TextLayout::set(std::string_view text, const TextStyle& style, Vec2 room) {
    // Color, outline and shadow aren't compared, as they move no letter; they still reach look. A
    // text that isn't empty but placed no letters is laid out again each time.
    bool same = text == source && room == box && style.size == look.size && style.align == look.align &&
                style.vertical == look.vertical && style.lineSpacing == look.lineSpacing &&
                style.letterSpacing == look.letterSpacing && style.wrap == look.wrap &&
                style.tags == look.tags && style.font == look.font && !(placed.empty() && !text.empty());
    if (!same) source = text;
    look = style;
    box = room;
    if (!same) layOut();
    return !same;
}

// Places all signs in one endless row first, then moves each line's share of it into the box.
// Heights count downwards from 0 until the last step turns them into places around the middle.
void TextLayout::layOut() {
    placed.clear();
    lines.clear();
    carets.clear();
    extent = Vec2(0);
    FontBook& fonts = book();
    if (fonts.count() == 0) return;
    std::vector<Sign> signs = readSigns(source, look);
    count = int(signs.size());

    // Words in one font and size, one after the other from x = 0; then lines are cut out of that row.
    int wanted = fonts.byName(look.font), font = 0;
    // The extra entry at the end is the row's right edge, so sign i reaches from starts[i] to
    // starts[i + 1].
    std::vector<float> starts(signs.size() + 1);  // left edge of each sign
    // Index into placed: the letters of signs a up to b are those from firstLetter[a] up to
    // firstLetter[b].
    std::vector<size_t> firstLetter(signs.size() + 1);
    std::u32string word;
    float x = 0;
    for (size_t i = 0; i < signs.size();) {
        if (signs[i].code == '\n') {
            firstLetter[i] = placed.size();
            starts[i++] = x;
            continue;
        }
        size_t first = i;
        word.clear();
        bool space = signs[i].code == ' ';
        // A space keeps the font of the word before it, and font 0 at the start of the text.
        if (!space) font = fonts.fontFor(signs[i].code, wanted);
        // Takes at least one sign, so i moves on in every round.
        do word += signs[i++].code;
        while (i < signs.size() && !space && signs[i].code != ' ' && signs[i].code != '\n' &&
               !isWide(signs[i].code) && !isWide(signs[i - 1].code) && signs[i].size == signs[first].size &&
               fonts.fontFor(signs[i].code, wanted) == font);
        float size = signs[first].size;
        size_t next = first;
        for (const Shaped::Part& part : fonts.shape(font, word).parts) {
            size_t sign = first + part.letter;
            // Also fills signs that have no glyph of their own. If "fi" becomes one glyph, f
            // starts at its left edge and i, set after this loop, at its right edge.
            for (; next <= sign; next++) starts[next] = x, firstLetter[next] = placed.size();
            if (!space)
                placed.push_back({part.glyph, Vec2(x, 0) + part.offset * size, size, int(sign),
                                  signs[sign].color, signs[sign].colored});
            x += part.advance * size + (part.advance > 0 ? look.letterSpacing : 0);  // accents stay on
        }
        for (; next < i; next++) starts[next] = x, firstLetter[next] = placed.size();
    }
    starts[signs.size()] = x;
    firstLetter[signs.size()] = placed.size();

    // Lines: up to a line end, or as much as fits.
    float room = look.wrap ? box.x : 0;
    float top = 0;
    // Must be called in the order of the text: it appends to lines and carets, and shifts each
    // letter once.
    auto addLine = [&](size_t first, size_t end) {
        // An empty line is as high as the line end that closes it, or as the style's size at the
        // end of the text.
        float size = first == end ? (first < signs.size() ? signs[first].size : look.size) : 0;
        for (size_t i = first; i < end; i++) size = std::max(size, signs[i].size);
        size_t last = end;
        while (last > first && signs[last - 1].code == ' ') last--;  // spaces at the end have no width
        // Every letter added its spacing behind it; the last one's doesn't count towards the
        // width.
        float width = starts[last] - starts[first] - (last > first ? look.letterSpacing : 0);
        // Line spacing acts from the second line on and adds room above the letters. At size 40
        // and spacing 1.5 the first line is 48 high and the second 72.
        float height = size * lineHeight * (lines.empty() ? 1 : look.lineSpacing);
        lines.push_back({top, top + height, int(first), int(end)});
        extent.x = std::max(extent.x, width);
        float left = look.align == Align::left    ? -box.x / 2
                     : look.align == Align::right ? box.x / 2 - width
                                                  : -width / 2;
        // The middle of the letters lies half an unspaced line above the line's bottom, and the
        // baseline below that middle. At size 40 the first baseline is at -(48 - 24) - 14.4 =
        // -38.4.
        Vec2 shift(left - starts[first], -(top + height - size * lineHeight / 2) - size * letterMiddle);
        for (size_t i = firstLetter[first]; i < firstLetter[end]; i++) placed[i].place += shift;
        // A line of n signs leaves n + 1 carets. caret() and letterAt() count on that when they
        // skip lines.
        for (size_t i = first; i < end; i++) carets.push_back(starts[i] + shift.x);
        carets.push_back(starts[last] + shift.x);
        top += height;
    };
    // mark is the last place where the present line may break; equal to first, it means there is
    // none.
    size_t first = 0, mark = 0;
    for (size_t i = 0; i < signs.size(); i++) {
        if (signs[i].code == '\n') {
            addLine(first, i);
            first = mark = i + 1;
            continue;
        }
        if (i > first && (signs[i - 1].code == ' ' || mayBreak(signs[i - 1].code, signs[i].code))) mark = i;
        // Spaces may hang over the edge. With signs 30 wide and room 100, "ab cd" overflows at c,
        // where 120 > 100; mark is 3 there, so the first line is "ab " with width 60.
        if (room > 0 && i > first && signs[i].code != ' ' && starts[i + 1] - starts[first] > room + 0.01f) {
            // A word too long for the line is cut before sign i. Since i > first, each line keeps
            // at least one sign.
            size_t cut = mark > first ? mark : i;
            addLine(first, cut);
            first = mark = cut;
        }
    }
    // Runs for an empty rest too, so an empty text or one that ends in a line end still gets its
    // last line.
    addLine(first, signs.size());

    extent.y = top;
    // Moves the text's upper edge from 0 to its place. With a box 200 high and text 48 high that
    // is 100 for top, 24 for middle and -52 for bottom.
    float rise = look.vertical == VerticalAlign::top      ? box.y / 2
                 : look.vertical == VerticalAlign::bottom ? top - box.y / 2
                                                          : top / 2;
    for (Letter& letter : placed) letter.place.y += rise;
    for (Line& line : lines) line.top = rise - line.top, line.bottom = rise - line.bottom;
}

// Where a line was wrapped, the same number is the end of one line and the start of the next; the
// earlier line wins. Numbers out of range give the start or end of the text.
Vec2 TextLayout::caret(int letter) const {
    size_t at = 0;
    for (const Line& line : lines) {
        if (letter <= line.end || &line == &lines.back()) {
            size_t place = at + size_t(std::clamp(letter, line.first, line.end) - line.first);
            return {carets[place], (line.top + line.bottom) / 2};
        }
        at += size_t(line.end - line.first) + 1;
    }
    return {0, 0};
}

// y grows upwards and lines go down, so the first line whose bottom isn't above the place is the
// one. Places above or below the text get the first or last line.
int TextLayout::letterAt(Vec2 place) const {
    size_t at = 0;
    for (const Line& line : lines) {
        if (place.y >= line.bottom || &line == &lines.back()) {
            // A letter's right half counts as the next letter: with carets 0, 20 and 44, x = 9
            // gives the first letter and x = 11 the second.
            int letter = line.first;
            while (letter < line.end && place.x > (carets[at] + carets[at + 1]) / 2) letter++, at++;
            return letter;
        }
        at += size_t(line.end - line.first) + 1;
    }
    return 0;
}

// Without a box only line ends break the text, so this is the width of its widest line.
float preferredWidth(std::string_view text, const TextStyle& style) {
    TextLayout layout;
    layout.set(text, style);
    return layout.size().x;
}

float preferredHeight(std::string_view text, const TextStyle& style, float width) {
    TextLayout layout;
    layout.set(text, style, {width, 0});
    return layout.size().y;
}
