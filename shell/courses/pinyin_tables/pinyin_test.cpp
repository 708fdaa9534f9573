/*
 * Plays the pinyin screens as a child would, by pressing controls and letting time pass, and
 * compares what is heard with a written-out line of clip names. heard() does the listening for the
 * screen tests, and it also moves the clock, so each call goes on from where the last one ended.
 * Two tests open no screen: one checks how syllables are spelled out, the other walks the data
 * files to see that examples have their syllable, sounds and picture.
 */
#include "engine/base/text.h"
#include "engine/device/window.h"
#include "shell/courses/pinyin_tables/combined_phonics.h"
#include "shell/courses/pinyin_tables/tables.h"
#include "shell/courses/pinyin_tables/yi_cuo_dui_bi.h"
#include "shell/test_shell.h"

namespace courses::pinyin_tables {

// The lessons are shown upright, so the window is turned for each test and laid down again after
// it.
class PinyinScreens : public ShellTest {
protected:
    PinyinScreens() { setOrientation(Orientation::portrait); }
    ~PinyinScreens() override { setOrientation(Orientation::landscape); }

    // The voices that begin within so many seconds, or sound already: "b ba1 菠萝".
    static std::string heard(double seconds) {
        std::string all, last;
        // Looks once a frame and writes down a change, not a frame: a clip that sounds for two
        // seconds is listed once. Clips that sound together are joined, as in "a1+o1", and looping
        // sources are left out.
        for (double time = 0; time < seconds; time += oddFrame, pass(oddFrame)) {
            std::string now;
            for (auto& source : findAll<SoundSource>())
                if (source->playing() && !source->loop && source->clip)
                    now += (now.empty() ? "" : "+") + split(source->clip.name(), "/").back();
            if (!now.empty() && now != last) all += (all.empty() ? "" : " ") + now;
            // Silence is remembered too, so the same clip counts again after a gap.
            last = now;
        }
        return all;
    }
};

// Covers the ü that returns after j, q and x ("jú" gives "j ǘ"), the u that stays after l, and
// syllables read whole, such as "yuán".
TEST(PinyinSpelling, SyllablesAreReadAsInClass) {
    const std::pair<const char*, const char*> cases[] = {
        {"bà", "b à"},   {"guā", "g u ā"}, {"xióng", "x i óng"}, {"jiǔ", "j iǔ"},
        {"nǚ", "n ǚ"},   {"jú", "j ǘ"},    {"xuě", "x üě"},      {"quán", "q ü án"},
        {"qún", "q ǘn"}, {"lún", "l ún"},  {"yuán", "yuán"},     {"shī", "shī"}};
    for (const auto& [syllable, wanted] : cases) {
        std::string parts;
        for (const Syllable& part : spelledOut(*parseSyllable(syllable))) parts += " " + part.marked();
        EXPECT_EQ(parts.substr(1), wanted);
    }
}

TEST_F(PinyinScreens, EveryExampleHasItsSoundAndEverythingAVoice) {
    const auto check = [](const Example& example) {
        // A failed ASSERT leaves only this lambda, so the walk goes on with the next example.
        ASSERT_GE(example.place, 0) << example.word->text << " has no " << example.letters;
        EXPECT_TRUE(findSound(example.word->voice) && findPicture(example.word->picture))
            << example.word->text;
        EXPECT_TRUE(findSound(example.syllable().sound())) << example.word->text;
        for (const Syllable& part : spelledOut(example.syllable())) EXPECT_TRUE(findSound(part.sound()));
    };
    for (const Entry& entry : loadData<PinYinDataAssets>("pinyin_tables/letters.data")->Entries) {
        check(entry.example());
        for (const Sound& clip : entry.Clips()) EXPECT_TRUE(clip) << entry.letters;
        // Seven clips are the sound, the phrase, how to make it and the four tones; v is let off.
        EXPECT_TRUE(entry.letters == "v" || entry.Clips().size() == 7) << entry.letters;
    }
    for (const auto& module : loadData<CombinedPhonicsData>("pinyin_tables/spelling.data")->CombinedList)
        for (bool isTriple : {false, true})
            for (const Example& example : module.examples(isTriple)) check(example);
    for (const auto& group : loadData<YiCuoDuiBiData>("pinyin_tables/confused.data")->YiCuoList)
        for (const auto& pinyin : group.PinYins)
            for (int pair = 0; pair < int(pinyin.Words.size()); pair++)
                for (int side : {0, 1}) check(pinyin.example(pair, side));
}

TEST_F(PinyinScreens, TheLoopGoesRoundUntilACellIsTapped) {
    open("ShengMuBiao");
    press("循环播放");
    const std::string round = heard(30);
    // All 23 cells, then b and p again, which shows that the loop begins anew.
    EXPECT_TRUE(round.starts_with("b p m f d t n l g k h j q x zh ch sh r z c s y w b p")) << round;
    auto table = findOne<PinYinCtr>();
    table->PinYinContent->child(2).get<Button>()->press();
    EXPECT_FALSE(table->LoopToggle->checked);
    EXPECT_EQ(heard(3), "m");
    EXPECT_FALSE(findObject("Selected"));
}

TEST_F(PinyinScreens, TheLettersOfTheAlphabetHaveNames) {
    std::set<std::string> names;
    const auto alphabet =
        loadData<PinYinDataAssets>("pinyin_tables/letters.data")->table(PinYinDataAssets::Table::alphabet);
    for (const Entry& letter : alphabet) names.insert(letter.sound().name());
    // A set drops duplicates, so 26 names mean that no two letters share a recording.
    EXPECT_EQ(names.size(), 26u);
    EXPECT_TRUE(names.contains("letter/y") && names.contains("letter/w"));
}

// The second cell is pressed while the first still sounds. An initial is cut off by it, a final is
// heard along with it.
TEST_F(PinyinScreens, OnlyAFinalRingsOn) {
    for (const auto& [scene, wanted] : {std::pair{"ShengMuBiao", "p"}, {"YunMuBiao", "a1+o1"}}) {
        open(scene);
        for (int cell : {0, 1}) findOne<PinYinCtr>()->PinYinContent->child(cell).get<Button>()->press();
        EXPECT_EQ(heard(0.1), wanted);
    }
}

TEST_F(PinyinScreens, APagePlaysItsRecordingsAndTurnsRound) {
    open("ShengMuBiao");
    press("BtnAnalysis");
    pass(0.3);
    auto page = findOne<PinYinAnalysisView>();
    press("自动播放");
    EXPECT_EQ(heard(30), "b 菠萝 say-b ba1 ba2 ba3 ba4");
    EXPECT_FALSE(page->AutoPlayToggle->checked);

    press("自动播放");
    // Tapping a tone during the automatic round ends the round: ba3 is heard and nothing follows.
    press("bǎ");
    EXPECT_EQ(heard(5), "ba3");
    press("自动播放");
    // Going back from b, the first page, leads to w, the last one, and the turn silences the page.
    press("BtnPrevious");
    EXPECT_EQ(page->Letters->text, "w");
    EXPECT_EQ(heard(3), "");
    HostTest::press(Key::escape);
    EXPECT_TRUE(findControl("循环播放"));
}

TEST_F(PinyinScreens, TonesBeginEachPassWithTheirIntro) {
    open("ShengDiaoBiao");
    press("复韵母");
    EXPECT_TRUE(canRead("üè"));
    press("单韵母");
    // Six finals in four tones each.
    EXPECT_EQ(findAll<PinYinItem>().size(), 24u);
    press("循环播放");
    const std::string round = heard(40);
    EXPECT_TRUE(round.starts_with("four-tones a1 a2 a3 a4 o1")) << round;
    EXPECT_NE(round.find("v4 four-tones a1"), round.npos) << round;
    // Pressing the tab that is already chosen changes no cells but still ends the loop.
    press("单韵母");
    EXPECT_EQ(heard(3), "");
}

TEST_F(PinyinScreens, PagesStayInTheirLesson) {
    open("TextbookPhonics");
    auto book = findOne<TextbookPhonicsCtr>();
    std::string pages;
    for (auto& lesson : book->PinYinContent->children()) {
        lesson->get<Button>()->press();
        const std::string first = book->AnalysisView->Letters->text;
        // Turns pages until the first letters come back, so it relies on the pages going round
        // within their lesson. The last space then becomes the bar that closes the lesson.
        do {
            pages += book->AnalysisView->Letters->text + " ";
            book->AnalysisView->BtnChangePage(true);
        } while (book->AnalysisView->Letters->text != first);
        pages.back() = '|';
        book->AnalysisView->BackOnClick();
    }
    EXPECT_EQ(pages,
              "a o e|i u ü|b p m f|d t n l|g k h|j q x|z c s|zh ch sh r|y w|ai ei ui|ao ou iu|ie üe er|"
              "an en in un ün|ang eng ing ong|");
}

TEST_F(PinyinScreens, AWordIsSpelledOutOnce) {
    open("CombinedPhonics");
    press("q");
    EXPECT_EQ(heard(8), "q i4 qi4 气球");
    press("三拼音节");
    press("BtnPrevious");
    // The parts come first, then the syllable, then the word. The ü of "quán" is heard as v1, in
    // the first tone, and the tone of the syllable falls on its last part.
    EXPECT_EQ(heard(8), "q v1 an2 quan2 喷泉");
    press("qiān");
    EXPECT_EQ(heard(8), "q i1 an1 qian1 铅笔");
    press("BtnBack");

    press("f");
    EXPECT_EQ(heard(8), "f a1 fa1 沙发") << "each initial opens on its double words";
    press("三拼音节");
    press("BtnNext");
    press("再听一遍");
    EXPECT_TRUE(canRead("没有三拼音节"));
    // f has no triple words, so listening again has nothing to say.
    EXPECT_EQ(heard(3), "");
}

TEST_F(PinyinScreens, APairIsHeardInOrderUntilOneWordIsTapped) {
    open("YiCuoDuiBi");
    press("b · d");
    EXPECT_EQ(heard(5), "爸爸 大象");
    press("BtnPrevious");
    EXPECT_EQ(heard(5), "面包 剪刀");
    press("BtnNext");
    // Pressed before the pair has begun to sound, so the single word takes the place of both.
    press("Left");
    EXPECT_EQ(heard(5), "爸爸");
    press("BtnBack");
    EXPECT_TRUE(findControl("p · q"));
}

}  // namespace courses::pinyin_tables
