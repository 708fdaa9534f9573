#include "games/kit/pinyin.h"

#include <algorithm>
#include <cctype>

namespace {

// Each vowel bare and in its four tones, in the order in which they get the mark.
constexpr std::string_view vowels[][5] = {
    {"a", "ā", "á", "ǎ", "à"}, {"o", "ō", "ó", "ǒ", "ò"}, {"e", "ē", "é", "ě", "è"},
    {"i", "ī", "í", "ǐ", "ì"}, {"u", "ū", "ú", "ǔ", "ù"}, {"ü", "ǖ", "ǘ", "ǚ", "ǜ"},
};

bool holds(const std::vector<std::string>& table, const std::string& entry) {
    return std::ranges::find(table, entry) != table.end();
}

bool replaceOnce(std::string& text, std::string_view from, std::string_view to) {
    const size_t at = text.find(from);
    if (at != text.npos) text.replace(at, from.size(), to);
    return at != text.npos;
}

std::string withMark(std::string rhyme, int tone) {
    if (rhyme == "iu") return "i" + std::string(vowels[4][tone]);  // of i and u, the later one has it
    for (const auto& vowel : vowels)
        if (replaceOnce(rhyme, vowel[0], vowel[tone])) break;
    return rhyme;
}

}  // namespace

std::string Syllable::marked() const { return initial + withMark(rhyme, tone); }

std::vector<std::string> Syllable::parts() const {
    if (initial.empty() || rhyme.empty() || holds(wholeSyllables(), plain())) return {marked()};
    if (!holds(medialFinals(), rhyme)) return {initial, withMark(rhyme, tone)};
    const size_t medial = rhyme.starts_with("ü") ? 2 : 1;  // bytes
    return {initial, rhyme.substr(0, medial), withMark(rhyme.substr(medial), tone)};
}

std::string Syllable::sound() const {
    std::string name = "pinyin/" + plain();
    replaceOnce(name, "ü", "v");
    return rhyme.empty() ? name : name + std::to_string(std::max(tone, 1));
}

std::optional<Syllable> parseSyllable(std::string_view text) {
    std::string letters(text);
    for (char& letter : letters) letter = char(std::tolower(static_cast<unsigned char>(letter)));
    Syllable syllable;
    if (!letters.empty() && letters.back() >= '0' && letters.back() <= '5') {
        syllable.tone = (letters.back() - '0') % 5;
        letters.pop_back();
    }
    replaceOnce(letters, "v", "ü");
    int marks = 0;
    for (const auto& vowel : vowels)
        for (int tone = 1; tone <= 4; ++tone)
            if (replaceOnce(letters, vowel[tone], vowel[0])) syllable.tone = tone, ++marks;
    if (letters.empty() || marks > 1) return {};

    for (const std::string& initial : pinyinInitials())
        if (letters.starts_with(initial) && initial.size() > syllable.initial.size())
            syllable.initial = initial;
    const std::string& rhyme = syllable.rhyme = letters.substr(syllable.initial.size());
    if (rhyme.empty() || rhyme == "ue" || holds(pinyinFinals(), rhyme) || holds(medialFinals(), rhyme))
        return syllable;
    return {};
}

const std::vector<std::string>& pinyinInitials() {
    static const std::vector<std::string> all{"b", "p", "m",  "f",  "d",  "t", "n", "l", "g", "k", "h", "j",
                                              "q", "x", "zh", "ch", "sh", "r", "z", "c", "s", "y", "w"};
    return all;
}

const std::vector<std::string>& pinyinFinals() {
    static const std::vector<std::string> all{"a",  "o",  "e",  "i",  "u",   "ü",   "ai",  "ei",
                                              "ui", "ao", "ou", "iu", "ie",  "üe",  "er",  "an",
                                              "en", "in", "un", "ün", "ang", "eng", "ing", "ong"};
    return all;
}

const std::vector<std::string>& wholeSyllables() {
    static const std::vector<std::string> all{"zhi", "chi", "shi", "ri",  "zi",   "ci",  "si",  "yi",
                                              "wu",  "yu",  "ye",  "yue", "yuan", "yin", "yun", "ying"};
    return all;
}

const std::vector<std::string>& medialFinals() {
    static const std::vector<std::string> all{"ia", "iao", "ian", "iang", "iong", "ua",
                                              "uo", "uai", "uan", "uang", "üan"};
    return all;
}
