#pragma once
// What the pinyin screens teach, as their data files tell it.
#include "engine/draw/picture.h"
#include "engine/media/sound.h"
#include "engine/world/content.h"
#include "shell/courses/pinyin_tables/spelling.h"

namespace courses::pinyin_tables {

// The voices are cut close, so each counts with a breath after it: time for the child to say it too.
float spokenLength(const Sound& clip);

// A word of the lists, named by its characters.
struct KnownWord {
    const Word* word = nullptr;
    void read(const Node& node, ContentReader& reader);
};

struct PinYinDataAssets {
    // One initial, final, whole syllable or letter.
    struct Entry {
        std::string letters, tones, tip;
        Picture card;
        KnownWord Phrase;
        Sound Pronounce;  // only for a letter that is no pinyin
        Sound PronunciationEssentials;
        RECORD(letters, tones, tip, card, Phrase, Pronounce, PronunciationEssentials)

        std::string capital;  // in the alphabet

        std::string shown() const { return capital + letters; }
        Example example() const;
        std::vector<Syllable> inFourTones() const;  // none for a letter that is no pinyin
        Sound sound() const;
        std::vector<Sound> Clips() const;  // its sound, the phrase, how to make it, the tones
    };
    enum class Table { initials, finals, wholeSyllables, alphabet, textbook };

    std::vector<Entry> Entries;
    RECORD(Entries)

    std::vector<Entry> table(Table which) const;
};
using Entry = PinYinDataAssets::Entry;

struct ShengDiaoBiaoData {
    struct ShengDiaoModule {
        Picture ItemSprite;
        std::vector<std::string> rows;
        RECORD(ItemSprite, rows)

        std::vector<Syllable> ShengDiaoArray() const;  // row by row
    };
    std::vector<ShengDiaoModule> ShengDiaoModuleList;
    RECORD(ShengDiaoModuleList)
};

struct CombinedPhonicsData {
    struct CombinedModule {
        std::string Name;  // the initial
        Picture Sprite;
        std::vector<KnownWord> DoubleWords, TripleWords;
        RECORD(Name, Sprite, DoubleWords, TripleWords)

        std::vector<Example> examples(bool isTriple) const;
    };
    std::vector<CombinedModule> CombinedList;
    RECORD(CombinedList)
};

struct YiCuoDuiBiData {
    struct PinYin {
        std::string first, second;
        std::vector<std::vector<KnownWord>> Words;  // pairs, at least one
        RECORD(first, second, Words)

        Example example(int pair, int side) const;
    };
    struct YiCuoGroup {
        std::string GroupName;
        Picture GroupHeadTip, card;
        std::vector<PinYin> PinYins;
        RECORD(GroupName, GroupHeadTip, card, PinYins)
    };
    std::vector<YiCuoGroup> YiCuoList;
    RECORD(YiCuoList)
};

}  // namespace courses::pinyin_tables

template <>
struct FieldType<courses::pinyin_tables::KnownWord> {
    using KnownWord = courses::pinyin_tables::KnownWord;
    static void read(KnownWord& field, const Node& node, ContentReader& reader) { field.read(node, reader); }
    static void copy(KnownWord& to, const KnownWord& from, const CopyMap&) { to = from; }
};
