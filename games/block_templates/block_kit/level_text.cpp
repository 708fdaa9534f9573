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
    for (char& letter : word) letter = char(std::tolower(static_cast<unsigned char>(letter)));
    if (word != "true" && word != "false")
        throw std::runtime_error("expected True or False, not \"" + token + "\"");
    return word == "true";
}

std::string stampOf(const std::string& text) { return digestText(Digest::md5, text).substr(0, 6); }

std::string packEntry(const std::string& packId, const std::vector<std::string>& levelFiles) {
    std::string entry = formatText("- packId: {0}\n  levelFiles:\n", packId);
    for (const std::string& text : levelFiles)
        entry += formatText("    - \"{0}\"\n", replaced(replaced(text, "\"", "\\\""), "\n", "\\n"));
    return entry;
}

}  // namespace block_templates
