#pragma once
// What the quizzes ask, and how they draw the wrong choices. A wrong choice never sounds or reads like the
// right one: a child who picks it would be right, and told otherwise.
#include "engine/media/sound.h"
#include "engine/world/content.h"
#include "games/kit/quiz_draws.h"
#include "games/kit/words.h"

namespace literacy::pinyin_quiz {

constexpr int choiceCount = 4;

// A letter or a syllable; data files write just its text.
struct Letter {
    std::string LetterStr;
    Syllable syllable;

    void read(const Node& node, ContentReader& reader);
    Sound Clip() const { return findSound(syllable.sound()); }
    std::string heardAs() const;  // the same for "y", "i" and "yi"
};

struct ChooseLetterData {
    std::vector<Letter> Letters;
    RECORD(Letters)
};

struct ErrorExercisesData {
    std::vector<std::vector<Letter>> CoupleWords;  // groups that are easily confused
    RECORD(CoupleWords)
};

// Which of the shared words a quiz asks.
struct WordChoice {
    int longest = 2;  // characters
    bool withPicture = true;
    RECORD(longest, withPicture)

    std::vector<Word> words() const;
};

// A syllable as it is spelled out, with one part left blank.
struct MissingPart {
    std::vector<std::string> PinYinParts;
    int blank = 0;
    Choices<std::string> choices;
};
MissingPart missingPartOf(const Syllable& syllable);

// ---- The board of pairs

constexpr int PairCount = 8;
enum class BlockType { Word, Pinyin };

struct BlockInfo {
    int PairId = 0;
    BlockType Type = BlockType::Word;
    Word word;

    bool matches(const BlockInfo& other) const { return PairId == other.PairId && Type != other.Type; }
};
std::vector<BlockInfo> GenerateBlocks(const std::vector<Word>& words);

}  // namespace literacy::pinyin_quiz

template <>
struct FieldType<literacy::pinyin_quiz::Letter> {
    using Letter = literacy::pinyin_quiz::Letter;
    static void read(Letter& field, const Node& node, ContentReader& reader) { field.read(node, reader); }
    static void copy(Letter& to, const Letter& from, const CopyMap&) { to = from; }
};
