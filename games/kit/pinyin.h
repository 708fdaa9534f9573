#pragma once
// Syllables as schools teach them. The content tool speaks by the same rules, so this uses nothing else.
//
//     Syllable gua = *parseSyllable("guā");     // or "gua1"
//     gua.parts();                              // g, u, ā
//     source->play(findSound(gua.withTone(4).sound()));
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// Also an initial or a final alone.
struct Syllable {
    std::string initial, rhyme;  // as they are written: "ju" is j and u, "lü" is l and ü
    int tone = 0;                // 1 to 4; 0: neutral, or none

    std::string plain() const { return initial + rhyme; }
    std::string marked() const;              // "mǎ"
    std::vector<std::string> parts() const;  // as it is spelled out: initial, medial, marked final
    std::string sound() const;               // "pinyin/ma3", "pinyin/lv4", "pinyin/zh"; no tone is the first
    Syllable withTone(int other) const { return {initial, rhyme, other}; }
    bool operator==(const Syllable&) const = default;
};

// "mǎ", "ma3", "lü4", "lv4", "zh", "ang". Empty when it is no pinyin.
std::optional<Syllable> parseSyllable(std::string_view text);

// The three tables of the first school year, in their order.
const std::vector<std::string>& pinyinInitials();  // 23
const std::vector<std::string>& pinyinFinals();    // 24
const std::vector<std::string>& wholeSyllables();  // 16, read without being spelled out
// The finals that begin with a medial, such as "iao".
const std::vector<std::string>& medialFinals();
