/*
 * Takes syllables apart for reading aloud and finds the one in a word that an example is about.
 * Example looks for its letters once, when it is made, and keeps the place for syllable() and
 * colored().
 */
#include "shell/courses/pinyin_tables/spelling.h"

#include "engine/base/text.h"

namespace courses::pinyin_tables {

namespace {
constexpr const char* stressTag = "<color=E8590C>";

Syllable withDots(Syllable syllable) {
    const std::string& initial = syllable.initial;
    const bool hidesDots = initial == "j" || initial == "q" || initial == "x" || initial == "y";
    // "juan" is written with u but said with ü, so its rhyme becomes "üan".
    if (hidesDots && syllable.rhyme.starts_with('u')) syllable.rhyme.replace(0, 1, "ü");
    return syllable;
}

bool has(const Syllable& syllable, const std::string& letters) {
    if (syllable.plain() == letters || syllable.initial == letters) return true;
    // "quán" thus answers to "an", its last part, and to "üan", its whole rhyme.
    return spelledOut(syllable).back().rhyme == letters || withDots(syllable).rhyme == letters;
}
}  // namespace

std::vector<Syllable> spelledOut(const Syllable& syllable) {
    if (syllable.parts().size() == 1) return {syllable};
    std::vector<Syllable> parts;
    for (const std::string& part : withDots(syllable).parts()) parts.push_back(parseSyllable(part).value());
    return parts;
}

Example::Example(const Word& word, std::string wanted, size_t parts)
    : word(&word), letters(std::move(wanted)) {
    const std::vector<Syllable> all = word.syllables();
    // The first match wins, and a syllable without a tone is passed over.
    for (size_t i = 0; i < all.size() && place < 0; i++)
        if (all[i].tone && has(all[i], letters) && (!parts || all[i].parts().size() == parts)) place = int(i);
}

Syllable Example::syllable() const { return word->syllables().at(std::max(place, 0)); }

std::string Example::colored() const {
    const Syllable own = syllable();
    const std::string text = own.marked();
    // In "guā" the letter a starts at 3 - 1 = 2, while the initial g starts at 0.
    const int count = textLength(letters), from = own.initial == letters ? 0 : textLength(text) - count;
    return subText(text, 0, from) + stressTag + subText(text, from, count) + "</color>" +
           subText(text, from + count);
}

}  // namespace courses::pinyin_tables
