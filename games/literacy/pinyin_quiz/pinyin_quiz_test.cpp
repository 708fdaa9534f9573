#include <set>

#include "core/session/preschool_class_manager.h"
#include "engine/base/text.h"
#include "games/kit/game_test.h"
#include "games/kit/test_play.h"
#include "games/literacy/pinyin_quiz/choose_games.h"
#include "games/literacy/pinyin_quiz/eliminate.h"

namespace literacy::pinyin_quiz {
namespace {

class PinyinQuiz : public GameTest {
protected:
    ~PinyinQuiz() override { PreschoolClassManager::GetInstance().PreschoolClassroomResult = {}; }

    ChooseLetterUIManager& screen() { return *findOne<ChooseLetterUIManager>(); }
    BaseChooseGameManager& quiz() { return *findOne<BaseChooseGameManager>(); }
    QuizPanel& panel() { return *findOne<QuizPanel>(); }
    ChooseLetterBtnLevel& levelButton(int level) {
        const auto all = findAll<ChooseLetterBtnLevel>();
        return **std::ranges::find(all, formatText("第{0}关", level),
                                   [](auto& one) { return one->LevelText->text; });
    }
    void press(const std::string& button) {
        tapButton(button);
        runSeconds(0.4);  // or the next would be a second tap
    }
    void choose(int button) { tapOn(quiz().BtnChooses[button]->object()); }

    // The first so many wrongly.
    void answerAll(int mistakes) {
        runSeconds(0.4);  // or the first answer would be a second tap
        for (int question = 0; question < 30; question++) {
            choose((quiz().rightButton() + (question < mistakes)) % choiceCount);
            runSeconds(1.3);
            if (question < 29) tapOn(panel().BtnNext->object());
        }
    }
};

TEST_F(PinyinQuiz, EveryListFillsALevelAndCanBeHeard) {
    const auto check = [](const std::vector<Letter>& letters) {
        std::set<std::string> texts;
        for (const Letter& letter : letters) {
            SCOPED_TRACE(letter.LetterStr);
            EXPECT_TRUE(texts.insert(letter.LetterStr).second);
            EXPECT_EQ(letter.syllable.marked(), letter.LetterStr);
            EXPECT_TRUE(letter.Clip());
            for (const char* rough : {"zen", "jiong", "fou", "ruan"})
                EXPECT_NE(letter.syllable.plain(), rough);
        }
    };
    for (const char* file : {"pinyin_quiz/letters.data", "pinyin_quiz/syllables.data"}) {
        EXPECT_GE(loadData<ChooseLetterData>(file)->Letters.size(), 60u);
        check(loadData<ChooseLetterData>(file)->Letters);
    }
    const auto confused = loadData<ErrorExercisesData>("pinyin_quiz/confused.data");
    EXPECT_GE(confused->CoupleWords.size(), 60u);
    for (const auto& group : confused->CoupleWords) {
        EXPECT_EQ(group.size(), size_t(choiceCount));
        check(group);
    }
}

TEST_F(PinyinQuiz, NoWrongChoiceIsRightAsWell) {
    const auto letter = [](const char* text) { return Letter{text, *parseSyllable(text)}; };
    for (auto [one, other] : {std::pair{"y", "i"}, {"w", "u"}, {"zh", "zhi"}, {"ün", "yun"}})
        EXPECT_EQ(letter(one).heardAs(), letter(other).heardAs());
    EXPECT_NE(letter("mā").heardAs(), letter("mà").heardAs());

    const std::vector<Word> words = WordChoice().words();
    for (int draw = 0; draw < 300; draw++) {
        const MissingPart missing = missingPartOf(*parseSyllable("jú"));
        const auto& options = missing.choices.options;
        EXPECT_EQ(options.at(missing.choices.right), missing.blank == 0 ? "j" : "ú");
        EXPECT_EQ(std::set(options.begin(), options.end()).size(), size_t(choiceCount));
        for (const std::string& option : options) {
            EXPECT_NE(option, "ǘ");
            EXPECT_EQ(parseSyllable(option)->tone, missing.blank == 0 ? 0 : 2);
            EXPECT_EQ(parseSyllable(option)->rhyme.empty(), missing.blank == 0);
        }
        std::set<std::string> readings;  // 他 and 她 have the same
        for (const BlockInfo& block : GenerateBlocks(words)) readings.insert(block.word.pinyin);
        EXPECT_EQ(readings.size(), size_t(PairCount));
    }
}

TEST_F(PinyinQuiz, EachQuizCountsAndKeepsItsOwnProgress) {
    for (const std::string scene : {"ChooseLetter", "ChoosePinyin", "ErrorExercises", "WritePinyin",
                                    "PinyinRecognizesWords", "PinyinLiteracy", "PronunceFillPinYin"}) {
        SCOPED_TRACE(scene);
        const std::string prefix = scene == "PronunceFillPinYin" ? "PFP" : scene;
        open(scene);
        EXPECT_FALSE(levelButton(2).Btn->usable);
        EXPECT_FALSE(levelButton(2).ScoreText->object().on());
        press("第1关");
        answerAll(4);
        EXPECT_TRUE(screen().OverPanel->shown());
        EXPECT_EQ(screen().RightCountText->text + " " + screen().WrongCountText->text, "26 4");
        EXPECT_FALSE(panel().BtnNext->usable);
        EXPECT_EQ(LocalPrefs::GetInt(prefix + "_Score1"), 26);
        EXPECT_EQ(LocalPrefs::GetInt(prefix + "_UnlockLevel"), 2);
        press("BtnMap");
        EXPECT_EQ(levelButton(1).ScoreText->text, "26/30");
        EXPECT_TRUE(levelButton(2).Btn->usable);
    }
    EXPECT_EQ(GameStatic::GameTrainScore, "0");
}

TEST_F(PinyinQuiz, WhatIsSpokenStandsOnTheRightButtonAndAnAnswerLocksAll) {
    for (const char* scene : {"ChooseLetter", "ErrorExercises"}) {
        open(scene);
        press("第1关");
        const int right = quiz().rightButton(), wrong = (right + 1) % choiceCount;
        runSeconds(2);
        press("BtnListen");
        EXPECT_TRUE(panel().AudioSource->playing());
        EXPECT_EQ(panel().AudioSource->clip.name(),
                  parseSyllable(quiz().BtnChooses[right]->letterText->text)->sound());

        choose(wrong);
        choose(right);
        runSeconds(1);
        EXPECT_EQ(std::pair(quiz().RightCount, quiz().WrongCount), std::pair(0, 1));
        EXPECT_TRUE(quiz().BtnChooses[wrong]->mark->wrong->shown());
        EXPECT_TRUE(quiz().BtnChooses[right]->mark->right->shown());
        EXPECT_FALSE(panel().BtnNext->usable);
        press("下一题");
        EXPECT_EQ(panel().ProgressText->text, "2/30");
        EXPECT_FALSE(quiz().BtnChooses[right]->mark->right->shown());
    }
}

TEST_F(PinyinQuiz, TheBestRunStaysAndTheLastLevelLeadsToTheFirst) {
    LocalPrefs::SetInt("WritePinyin_UnlockLevel", 32);
    LocalPrefs::SetInt("WritePinyin_Score32", 30);
    PreschoolClassManager::GetInstance().PreschoolClassroomResult.whetherShowGrating = true;
    open("WritePinyin");
    EXPECT_FALSE(screen().backgrounds[0]->on());
    EXPECT_EQ(levelButton(32).LevelText->outlineColor, Color::hex(0x415606));
    press("第32关");
    answerAll(1);
    const auto words = findOne<WritePinyinGamaManager>();
    EXPECT_EQ(words->written->text, findWord(words->asked->text)->pinyin);
    EXPECT_EQ(LocalPrefs::GetInt("WritePinyin_Score32"), 30);
    press("下一关");
    EXPECT_EQ(screen().playedLevelText->text, "第1关");
    EXPECT_EQ(quiz().RightCount, 0);
}

TEST_F(PinyinQuiz, PairsGoAndTheEndPageShowsTheTime) {
    open("PinyinEliminate");
    tapButton("第1关");
    const double start = gameTime() - 2.0 / 60;  // when the finger rose
    const auto blocks = findOne<PinyinEliminateGameController>()->BtnChooses;
    const auto block = [&](int pair, BlockType type) -> Object& {
        return (*std::ranges::find_if(
                    blocks, [&](auto& one) { return one->info.PairId == pair && one->info.Type == type; }))
            ->object();
    };
    const auto left = [&] {
        return std::ranges::count(blocks, false, [](auto& one) { return one->IsEliminated(); });
    };
    runSeconds(0.5);

    // A wrong pair comes back, and taps meanwhile select nothing.
    for (auto [pair, type] : {std::pair{0, BlockType::Word}, {1, BlockType::Pinyin}, {1, BlockType::Word}})
        tapOn(block(pair, type));
    runSeconds(3);
    EXPECT_EQ(left(), 16);

    for (int board = 0; board < 5; board++) {
        for (int pair = 0; pair < PairCount; pair++) {
            EXPECT_FALSE(panel().BtnNext->usable);
            for (BlockType type : {BlockType::Pinyin, BlockType::Pinyin, BlockType::Word})
                tapOn(block(pair, type));
            runSeconds(1);
            ASSERT_EQ(left(), 16 - 2 * pair);
            for (int frame = 0; frame < 120 && left() == 16 - 2 * pair; frame++) runSeconds(1.0 / 60);
        }
        if (board == 4) break;
        press("下一组");
        runSeconds(0.3);
    }
    EXPECT_EQ(screen().TimeText->text, minutesText(float(gameTime() - start)));
    EXPECT_EQ(LocalPrefs::GetInt("PinyinEliminate_Score1"), 5);
    press("BtnMap");
    EXPECT_EQ(levelButton(1).LevelText->outlineColor, Color::hex(0xFF5B1A));
}

}  // namespace
}  // namespace literacy::pinyin_quiz
