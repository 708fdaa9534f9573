/*
 * Parses single fields of level texts, stamps whole texts, and writes a pack's entry for
 * levels.data.
 */
#include "games/block_templates/block_kit/level_text.h"

#include <stdexcept>

#include "engine/base/hash.h"
#include "engine/base/text.h"

namespace block_templates {

int numberIn(const std::string& token) {
    const std::optional<int> number = parseInt(token);
    if (!number) throw std::runtime_error("expected a whole number, not \"" + token + "\"");
    return *number;
}

bool truthIn(const std::string& token) {
    std::string word = trimmed(token);
    // tolower needs a value that fits an unsigned char; with a negative char its result would be
    // undefined.
    for (char& letter : word) letter = char(std::tolower(static_cast<unsigned char>(letter)));
    if (word != "true" && word != "false")
        throw std::runtime_error("expected True or False, not \"" + token + "\"");
    return word == "true";
}

std::string stampOf(const std::string& text) { return digestText(Digest::md5, text).substr(0, 6); }

std::string packEntry(const std::string& bundle, int number, int levels, const LevelMaking& makeLevel) {
    const std::string packId = formatText("{0}{1}", bundle, number);
    // Seeded by the pack's name, so the same name gives the same draws each time. One source
    // serves all the pack's levels: if one draws more, those after it change.
    Random random(static_cast<uint32_t>(nameHash(packId)));
    std::string entry = formatText("- packId: {0}\n  levelFiles:\n", packId);
    for (int index = 0; index < levels; index++) {
        const std::string text = makeLevel(packId, index, random);
        // Quotes and line breaks are escaped to keep each level in one quoted line.
        entry += formatText("    - \"{0}\"\n", replaced(replaced(text, "\"", "\\\""), "\n", "\\n"));
    }
    return entry;
}

}  // namespace block_templates
