#include "games/kit/words.h"

#include <algorithm>
#include <map>
#include <sstream>

#include "engine/base/files.h"
#include "engine/base/log.h"

namespace {
constexpr std::string_view ending = ".json";

std::string folder() { return contentFolder() + "/words/"; }
}  // namespace

std::vector<Syllable> Word::syllables() const {
    std::vector<Syllable> all;
    std::istringstream parts(pinyin);
    for (std::string part; parts >> part;)
        if (const auto syllable = parseSyllable(part)) all.push_back(*syllable);
    return all;
}

const std::vector<Word>& wordList(const std::string& name) {
    static std::map<std::string, std::vector<Word>> lists;
    const auto [list, isNew] = lists.try_emplace(name);
    if (isNew) {
        const std::string text = readText(folder() + name + std::string(ending));
        if (text.empty()) logError("There is no word list {}", name);
        else list->second = fromJson<std::vector<Word>>(text);
    }
    return list->second;
}

const std::vector<Word>& allWords() {
    static const std::vector<Word> all = [] {
        std::vector<Word> words;
        for (const std::string& file : listFiles(folder()))
            for (const Word& word : wordList(file.substr(0, file.size() - ending.size())))
                words.push_back(word);
        return words;
    }();
    return all;
}

const Word* findWord(std::string_view text) {
    const auto found = std::ranges::find(allWords(), text, &Word::text);
    return found == allWords().end() ? nullptr : &*found;
}
