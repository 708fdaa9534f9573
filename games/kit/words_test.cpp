#include "games/kit/words.h"

#include <gtest/gtest.h>

#include <set>

#include "engine/base/text.h"
#include "engine/draw/font.h"
#include "engine/draw/picture.h"
#include "engine/media/sound.h"

namespace {

TEST(Pinyin, IsMarkedAndSpelledOutAsAtSchool) {
    struct Case {
        const char *written, *marked, *sound;
        std::vector<std::string> parts;
    };
    const Case cases[] = {
        {"ma3", "mǎ", "pinyin/ma3", {"m", "ǎ"}},
        {"gua1", "guā", "pinyin/gua1", {"g", "u", "ā"}},
        {"zhuàng", "zhuàng", "pinyin/zhuang4", {"zh", "u", "àng"}},
        {"liu2", "liú", "pinyin/liu2", {"l", "iú"}},
        {"shui3", "shuǐ", "pinyin/shui3", {"sh", "uǐ"}},
        {"lv4", "lǜ", "pinyin/lv4", {"l", "ǜ"}},
        {"xue2", "xué", "pinyin/xue2", {"x", "ué"}},
        {"yuan2", "yuán", "pinyin/yuan2", {"yuán"}},
        {"ong", "ong", "pinyin/ong1", {"ong"}},
        {"zh", "zh", "pinyin/zh", {"zh"}},
    };
    for (const auto& [written, marked, sound, parts] : cases) {
        const Syllable syllable = parseSyllable(written).value();
        EXPECT_EQ(syllable.marked(), marked);
        EXPECT_EQ(syllable.sound(), sound);
        EXPECT_EQ(syllable.parts(), parts);
    }
    for (const char* wrong : {"", "3", "cat", "mǎmā", "妈"}) EXPECT_FALSE(parseSyllable(wrong)) << wrong;
}

TEST(Words, EachStandsOnceAndCanBeSeenAndHeard) {
    ASSERT_GT(allWords().size(), 400u);
    std::set<std::string> texts;
    for (const Word& word : allWords()) {
        SCOPED_TRACE(word.text);
        EXPECT_TRUE(texts.insert(word.text).second);
        EXPECT_EQ(word.syllables().size(), characters(word.text).size());
        for (const Syllable& syllable : word.syllables()) EXPECT_TRUE(findSound(syllable.sound()));
        EXPECT_TRUE(findSound(word.voice));
        EXPECT_TRUE(word.english.empty() || findSound(word.englishVoice));
    }
    EXPECT_EQ(findWord("银行")->pinyin, "yín háng");
    EXPECT_TRUE(findPicture(findWord("猫")->picture));
    for (const auto* table : {&pinyinInitials(), &pinyinFinals(), &wholeSyllables(), &medialFinals()})
        for (const std::string& entry : *table)
            for (int tone = 1; tone <= 4; ++tone)
                EXPECT_TRUE(findSound(parseSyllable(entry)->withTone(tone).sound())) << entry << tone;
}

TEST(Words, TheTextbookFaceHasLettersAndCharactersOfItsOwn) {
    TextLayout usual, textbook;
    usual.set("aǚ猫", {});
    textbook.set("aǚ猫", {.font = "textbook"});
    for (size_t i = 0; i < 3; ++i) EXPECT_NE(textbook.letters()[i].glyph, usual.letters()[i].glyph);
}

}  // namespace
