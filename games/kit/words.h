#pragma once
// The words that children learn here, each with its reading, picture and voices. They are written in
// content/words/; content/README.md tells how.
//
//     const Word& word = wordList("animals")[0];
//     label->text = word.pinyin;
//     source->play(findSound(word.voice));
#include "engine/base/json.h"
#include "games/kit/pinyin.h"

struct Word {
    std::string text, pinyin;  // "苹果", "píng guǒ": one syllable for each character
    std::string list;
    std::string voice;
    std::string english, englishVoice, picture;  // empty where it has none
    RECORD(text, pinyin, list, voice, english, englishVoice, picture)

    std::vector<Syllable> syllables() const;
};

// A shared list, "animals", or a game's own, "word_train/sentences". Empty when there is none; that is
// logged.
const std::vector<Word>& wordList(const std::string& name);

// Of all shared lists. No text stands twice among them, but readings and English words do (他, 她).
const std::vector<Word>& allWords();
const Word* findWord(std::string_view text);
