#include "games/literacy/pinyin_quiz/questions.h"

#include <map>

#include "engine/base/text.h"

namespace literacy::pinyin_quiz {

namespace {
// Initials and finals are named by the whole syllable that they make alone.
const std::map<std::string, std::string> namedAs{
    {"zh", "zhi"}, {"ch", "chi"}, {"sh", "shi"}, {"r", "ri"},   {"z", "zi"},    {"c", "ci"},
    {"s", "si"},   {"y", "yi"},   {"i", "yi"},   {"w", "wu"},   {"u", "wu"},    {"ü", "yu"},
    {"ie", "ye"},  {"üe", "yue"}, {"in", "yin"}, {"ün", "yun"}, {"ing", "ying"}};

// After these ü is written without its dots, so either spelling is right to the ear.
bool dropsDots(const std::string& initial) {
    return initial == "j" || initial == "q" || initial == "x" || initial == "y";
}

std::string withoutDots(const std::string& part) {
    Syllable bare = *parseSyllable(part);
    if (bare.rhyme.starts_with("ü")) bare.rhyme = "u" + subText(bare.rhyme, 1, 2);
    return bare.marked();
}

// All in the tone of the missing part, or its mark would give it away.
std::vector<std::string> finalsLike(const std::string& part) {
    std::vector<std::string> finals;
    for (const std::string& rhyme : pinyinFinals())
        finals.push_back(Syllable{"", rhyme, parseSyllable(part)->tone}.marked());
    return finals;
}
}  // namespace

void Letter::read(const Node& node, ContentReader& reader) {
    LetterStr = reader.readText(node);
    const auto parsed = parseSyllable(LetterStr);
    if (!parsed) reader.fail(node, LetterStr + " is no pinyin");
    else syllable = *parsed;
}

std::string Letter::heardAs() const {
    const auto name = namedAs.find(syllable.plain());
    return (name == namedAs.end() ? syllable.plain() : name->second) +
           std::to_string(std::max(syllable.tone, 1));
}

std::vector<Word> WordChoice::words() const {
    std::vector<Word> chosen;
    for (const Word& word : allWords())
        if (int(characters(word.text).size()) <= longest && !(withPicture && word.picture.empty()))
            chosen.push_back(word);
    return chosen;
}

MissingPart missingPartOf(const Syllable& syllable) {
    const std::vector<std::string> parts = syllable.parts();
    const int blank = randomInt(0, int(parts.size()));
    const auto pool = blank == 0 ? pinyinInitials() : finalsLike(parts[blank]);
    const auto heard = [&](const std::string& part) {
        return dropsDots(syllable.initial) ? withoutDots(part) : part;
    };
    return {parts, blank, choicesFor(parts[blank], pool, choiceCount, heard)};
}

std::vector<BlockInfo> GenerateBlocks(const std::vector<Word>& words) {
    std::vector<BlockInfo> blocks;
    int pair = 0;
    for (const Word& word : choicesFor(pick(words), words, PairCount, &Word::pinyin).options) {
        blocks.push_back({pair, BlockType::Word, word});
        blocks.push_back({pair++, BlockType::Pinyin, word});
    }
    return shuffled(std::move(blocks));
}

}  // namespace literacy::pinyin_quiz
