/*
 * Writes the crossword levels as text, drawn at random from the shared word lists. For each level
 * it takes the words of one subject, lays out many trial crosswords and keeps the best, judged by
 * its number of words and then by how seldom earlier levels used them. A trial starts with one
 * word across and lets a further one in only where it crosses a placed word and the grid still
 * fits the screen. The random source and the tally of used words run on through all levels, so
 * each level depends on those before it.
 */
#include "games/literacy/crossword/level_maker.h"

#include <map>

#include "engine/base/format.h"
#include "engine/base/random.h"
#include "games/kit/words.h"

namespace literacy::crossword {
namespace {
using Words = std::vector<ConjunctionsWordVector>;

constexpr int tries = 300;  // for each level; the one whose words are freshest is kept

struct Stage {
    int levels, words, longest;
};
// wordsOf refuses words under three letters, so the first stage has only words of exactly three.
// The word count must not fall from one row to the next, as the test of the levels expects it
// never to drop.
constexpr Stage stages[]{{6, 2, 3}, {6, 2, 4}, {12, 3, 5}, {18, 4, 6}, {24, 5, 6}, {30, 6, 8}};

struct Subject {
    const char* name;
    std::vector<const char*> lists;
};
// Levels take these in turn. The number of levels in each stage is a multiple of six, so within a
// stage every subject comes equally often.
const Subject subjects[]{{"动物园", {"animals"}},
                         {"好吃的", {"food", "fruit", "vegetables"}},
                         {"我的家", {"things", "toys"}},
                         {"大自然", {"nature", "animals"}},
                         {"我和你", {"body", "people", "clothes", "actions"}},
                         {"去郊游", {"vehicles", "places", "nature"}}};

std::vector<ConjunctionsWordHintPair> wordsOf(const Subject& subject, int longest) {
    std::vector<ConjunctionsWordHintPair> pairs;
    for (const char* list : subject.lists)
        for (const Word& word : wordList(list))
            if (!word.picture.empty() && word.english.size() >= 3 && int(word.english.size()) <= longest &&
                std::ranges::all_of(word.english, [](char sign) { return sign >= 'a' && sign <= 'z'; }))
                pairs.push_back({word.english, word.text, word.picture, word.englishVoice});
    return pairs;
}

// The first word begins at (0, 0), so the grid has no empty rim.
bool fitsTheScreen(const Words& words) {
    const ConjunctionsLayout layout(words);
    return layout.width <= mostColumns && layout.height <= mostRows;
}

// Tries, in random order, each way to lay the word at right angles through a cell of a placed one,
// and leaves the crossword as it was if none fits. With cat across from (0, 0), bat can meet the a
// at (1, 0) with i = 1, so it starts at (1, 1) and runs down.
void addWhereItFits(Words& words, const ConjunctionsWordHintPair& pair, Random& chance) {
    Words ways;
    for (const auto& placed : words) {
        if (placed.WordHintPair.Word == pair.Word) return;
        for (Cell crossing : placed.OccupiedPositions())
            for (int i = 0; i < int(pair.Word.size()); i++)
                ways.push_back(placed.IsDown
                                   ? ConjunctionsWordVector{crossing.x - i, crossing.y, false, pair}
                                   : ConjunctionsWordVector{crossing.x, crossing.y + i, true, pair});
    }
    for (const auto& way : shuffled(ways, chance)) {
        if (!fitsAmong(way, words)) continue;
        words.push_back(way);
        if (fitsTheScreen(words)) return;
        words.pop_back();
    }
}

Words drawWords(const std::vector<ConjunctionsWordHintPair>& pairs, int count, Random& chance) {
    Words words;
    for (const auto& pair : shuffled(pairs, chance)) {
        if (words.empty()) words.push_back({0, 0, false, pair});
        else if (int(words.size()) < count) addWhereItFits(words, pair, chance);
    }
    // As one reads: from the top down, and from the left.
    std::ranges::sort(words, {}, [](const auto& word) { return std::tuple(-word.y, word.x, word.IsDown); });
    return words;
}

std::string lineOf(const ConjunctionsWordVector& word) {
    const auto& [Word, Hint, picture, voice] = word.WordHintPair;
    return formatText(
               "    - {{x: {0}, y: {1}, {2}WordHintPair: {{Word: {3}, Hint: {4}, picture: {5}, voice: {6}",
               word.x, word.y, word.IsDown ? "IsDown: true, " : "", Word, Hint, picture, voice) +
           "}}\n";
}
}  // namespace

// Straight words at right angles share at most one cell, so the first shared one decides. For bat
// down from (1, 1) and cat across from (0, 0) it is (1, 0), the second letter of both, an a each
// time. With nothing placed the answer is false, so drawWords puts its first word down without
// asking.
bool fitsAmong(const ConjunctionsWordVector& word, const Words& placed) {
    const std::vector<Cell> own = word.OccupiedPositions();
    bool crosses = false;
    for (const auto& other : placed) {
        if (!word.CheckForOverlap(other)) continue;
        const std::vector<Cell> theirs = other.OccupiedPositions();
        const auto shared = std::ranges::find_first_of(own, theirs);
        if (other.IsDown == word.IsDown || shared == own.end()) return false;
        const char theirLetter = other.WordHintPair.Word[std::ranges::find(theirs, *shared) - theirs.begin()];
        if (word.WordHintPair.Word[shared - own.begin()] != theirLetter) return false;
        crosses = true;
    }
    return crosses;
}

std::string levelsFile() {
    std::string file =
        "# Written by level_maker.cpp. Progress is stored by place: add new levels at the end.\n";
    // The seed is fixed, but a change to the tries or to an early stage shifts the draws of the
    // levels after it, and stored progress goes by their place.
    Random chance(1);
    std::map<std::string, int> used;
    int number = 0;
    for (const Stage& stage : stages)
        for (int i = 0; i < stage.levels; i++, number++) {
            const Subject& subject = subjects[number % std::size(subjects)];
            const auto pairs = wordsOf(subject, stage.longest);
            // Pairs compare by their first part, so three words with four earlier uses between
            // them still beat two fresh ones.
            auto rank = [&](const Words& words) {
                int repeats = 0;
                for (const auto& word : words) repeats += used[word.WordHintPair.Word];
                return std::pair(int(words.size()), -repeats);
            };
            Words best;
            for (int attempt = 0; attempt < tries; attempt++)
                if (Words words = drawWords(pairs, stage.words, chance); rank(words) > rank(best))
                    best = words;

            file += formatText("- CrosswordName: 第{0}关 {1}\n  WordVectors:\n", number + 1, subject.name);
            for (const auto& word : best) {
                file += lineOf(word);
                used[word.WordHintPair.Word]++;
            }
        }
    return file;
}

}  // namespace literacy::crossword
