#pragma once
// How a sound is found in a word, and how a syllable is spelled out aloud.
#include "games/kit/words.h"

namespace courses::pinyin_tables {

// The parts in which a child reads it: g, u, ā. After j, q, x and y the ü gets its dots back.
std::vector<Syllable> spelledOut(const Syllable& syllable);

// A word that stands for an initial, a final or a whole syllable.
struct Example {
    // Takes the first stressed syllable that has these letters and, unless `parts` is 0, so many parts.
    Example(const Word& word, std::string letters, size_t parts = 0);

    const Word* word;
    std::string letters;
    int place = -1;  // of that syllable; -1: the word has none

    Syllable syllable() const;
    std::string colored() const;  // the syllable as a text, with the letters in another colour
};

}  // namespace courses::pinyin_tables
