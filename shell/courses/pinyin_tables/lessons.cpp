#include "shell/courses/pinyin_tables/lessons.h"

#include "engine/base/text.h"

namespace courses::pinyin_tables {

namespace {
constexpr float breath = 0.45f;  // seconds

constexpr const char* alphabet = "a b c d e f g h i j k l m n o p q r s t u v w x y z";
constexpr const char* textbook =
    "a o e i u ü b p m f d t n l g k h j q x z c s zh ch sh r y w "
    "ai ei ui ao ou iu ie üe er an en in un ün ang eng ing ong";

std::vector<std::string> lettersOf(PinYinDataAssets::Table which) {
    using Table = PinYinDataAssets::Table;
    if (which == Table::initials) return pinyinInitials();
    if (which == Table::finals) return pinyinFinals();
    if (which == Table::wholeSyllables) return wholeSyllables();
    return split(which == Table::alphabet ? alphabet : textbook, " ");
}

std::vector<Syllable> fourTonesOf(const std::string& letters) {
    const Syllable plain = parseSyllable(letters).value();
    return {plain.withTone(1), plain.withTone(2), plain.withTone(3), plain.withTone(4)};
}
}  // namespace

float spokenLength(const Sound& clip) { return clip.length() + breath; }

// Keyboards write ü as v.
Example Entry::example() const { return {*Phrase.word, letters == "v" ? "ü" : letters}; }

std::vector<Syllable> Entry::inFourTones() const {
    return Pronounce ? std::vector<Syllable>() : fourTonesOf(tones.empty() ? letters : tones);
}

// A letter of the alphabet goes by its name: as initials, y and w sound like i and u.
Sound Entry::sound() const {
    if (!capital.empty()) return findSound("letter/" + letters);
    return Pronounce ? Pronounce : findSound(parseSyllable(letters).value().sound());
}

std::vector<Sound> Entry::Clips() const {
    std::vector<Sound> clips{sound(), findSound(Phrase.word->voice), PronunciationEssentials};
    for (const Syllable& tone : inFourTones()) clips.push_back(findSound(tone.sound()));
    return clips;
}

std::vector<Entry> PinYinDataAssets::table(Table which) const {
    std::vector<Entry> found;
    for (const std::string& letters : lettersOf(which)) {
        const auto entry = std::ranges::find(Entries, letters, &Entry::letters);
        if (entry == Entries.end()) throw std::runtime_error("There is no page for " + letters);
        found.push_back(*entry);
        if (which == Table::alphabet) found.back().capital = char(letters[0] - 'a' + 'A');
    }
    return found;
}

std::vector<Syllable> ShengDiaoBiaoData::ShengDiaoModule::ShengDiaoArray() const {
    std::vector<Syllable> all;
    for (const std::string& row : rows)
        for (const Syllable& tone : fourTonesOf(row)) all.push_back(tone);
    return all;
}

std::vector<Example> CombinedPhonicsData::CombinedModule::examples(bool isTriple) const {
    std::vector<Example> all;
    for (const KnownWord& known : isTriple ? TripleWords : DoubleWords)
        all.emplace_back(*known.word, Name, isTriple ? 3 : 2);
    return all;
}

Example YiCuoDuiBiData::PinYin::example(int pair, int side) const {
    return {*Words.at(pair).at(side).word, side == 0 ? first : second};
}

void KnownWord::read(const Node& node, ContentReader& reader) {
    const std::string& text = reader.readText(node);
    const std::vector<Word>& own = wordList("pinyin_tables/examples");
    const auto found = std::ranges::find(own, text, &Word::text);
    word = found != own.end() ? &*found : findWord(text);
    if (!word || word->picture.empty()) reader.fail(node, "no list has a picture of " + text);
}

}  // namespace courses::pinyin_tables
