#include <numeric>

#include "engine/base/text.h"
#include "games/kit/game_test.h"
#include "games/kit/test_play.h"
#include "games/math/brain_trainer/brain_trainer.h"

namespace math::brain_trainer {
namespace {
using Store = MAPlayerDataManager;
using Taps = std::vector<std::string>;

// Works out a line as school does. Nothing where a division leaves a rest or a step goes below 0.
std::optional<int> valueOf(const std::string& line) {
    std::istringstream in(line);
    int sum = 0, sign = 1, term = 0, number = 0;
    in >> term;
    for (char op; in >> op >> number;) {
        if (op == '/' && (number == 0 || term % number != 0)) return {};
        if (op == 'x') term *= number;
        else if (op == '/') term /= number;
        else if ((sum += sign * term) < 0) return {};
        else sign = op == '-' ? -1 : 1, term = number;
    }
    sum += sign * term;
    return sum < 0 ? std::nullopt : std::optional(sum);
}

bool holds(const std::string& equation) {
    const auto sides = split(equation, "=");
    return valueOf(sides[0]) && valueOf(sides[0]) == valueOf(sides[1]);
}

// Plays by what is on the screen alone.
class BrainTrainerTest : public GameTest {
protected:
    MAGameManager& game() { return *findOne<MAGameManager>(); }
    Object& screen() { return *game().parentScreen->find(type->screen); }
    std::string counter() { return game().txt_currenLevelNumberInGame->text; }
    int stars() { return game().starParentObject->won; }
    std::string line() { return withoutTags(screen().getBelow<Text>()->text); }
    static std::string withoutTags(std::string text) {
        for (size_t at; (at = text.find('<')) != text.npos;) text.erase(at, text.find('>') - at + 1);
        return text;
    }

    void preview(std::string_view key, int level = 1) {
        type = findTaskType(key);
        Store::SetLevelOpening(key, level);
        tapButton(std::string(type->title));
        tapLevel(level);
    }
    void tapLevel(int level) { tapOn(game().levelsList->tiles->child(level - 1)); }
    void confirm() {
        tapButton("开始");
        runSeconds(2.5);
    }
    void play(std::string_view key, int level = 1) {
        open("BrainGames");
        preview(key, level);
        confirm();
    }
    void tapAll(const Taps& taps) {
        for (const std::string& name : taps) tapOn(*game().buttons->object().find(name));
    }
    void answer(bool right) {
        const int before = stars();
        const auto ways = solutions();
        ASSERT_FALSE(ways.empty()) << readable(screen());
        Taps taps = ways[0];
        for (std::string_view name : AnswerButtons::names)
            if (!right && !std::ranges::count(ways, Taps{std::string(name)})) taps = {std::string(name)};
        tapAll(taps);
        EXPECT_EQ(stars(), right ? before : std::max(before - 1, 0)) << readable(screen());
        runSeconds(0.4);
    }

    // All that make the task true.
    std::vector<Taps> solutions() {
        std::vector<Taps> found;
        const std::string task = taskAsLine();
        auto filled = [](std::string text, std::string_view value) {
            return text.replace(text.find('?'), 1, value);
        };
        for (std::string_view name : AnswerButtons::names) {
            const std::string value = game().buttons->textOf(name);
            if (type->key == "Equation") {
                for (std::string_view second : AnswerButtons::names)
                    if (holds(filled(filled(task, value), game().buttons->textOf(second))))
                        found.push_back({std::string(name), std::string(second)});
            } else if (holds(type->key == "Choose 2 symbols"
                                 ? filled(filled(task, value.substr(0, 1)), value.substr(1))
                                 : filled(task, value))) {
                found.push_back({std::string(name)});
            }
        }
        return found;
    }

    // The buttons that the game takes for an answer, or for a part of one.
    std::set<std::string> judgedRight() {
        std::set<std::string> right;
        const Question& asked = game().question;
        for (std::string_view one : AnswerButtons::names) {
            const std::string value = game().buttons->textOf(one);
            if (asked.numberOfCorrectAnswers == 1 && asked.solvedBy(value)) right.emplace(one);
            for (std::string_view other : AnswerButtons::names)
                if (asked.numberOfCorrectAnswers == 2 && asked.solvedBy(value, game().buttons->textOf(other)))
                    right.insert({std::string(one), std::string(other)});
        }
        return right;
    }

    std::string taskAsLine() {
        if (type->key == "Flashing numbers") return watchFlashes();
        if (type->screen == "SimpleScreen") return replaced(line(), "[ ]", "?");
        Numbers numbers;
        std::string sign = "+";
        for (auto& text : screen().getAllBelow<Text>()) {
            const auto number = parseInt(text->text);
            if (number && counts(*text)) numbers.push_back(*number);
            if (!number && !text->text.empty()) sign = text->text;
        }
        if (type->key == "Counting pictures")
            return formatText("{0}{1}{2}=?", picturesIn("LeftGroup"), sign, picturesIn("RightGroup"));
        if (type->key == "Min and Max" || type->key == "Moving numbers")
            return formatText("{0}{1}{2}=?", std::ranges::max(numbers), sign, std::ranges::min(numbers));
        return toText(std::accumulate(numbers.begin(), numbers.end(), 0)) + "=?";
    }
    bool counts(const Text& text) {
        if (type->key == "Shining numbers") return text.object().parent()->get<Image>()->color.a == 1;
        if (type->key != "Colorful numbers") return true;
        for (auto [word, name] : {std::pair{"红", "red"}, {"黄", "yellow"}, {"绿", "green"}, {"蓝", "blue"}})
            if (game().txt_Assignment->text.find(word) != std::string::npos)
                return text.color == Secondary::GetColorForGame(name);
        return false;
    }
    int picturesIn(const char* group) {
        return std::ranges::count_if(screen().find(group)->children(),
                                     [](auto& cell) { return cell->template get<Image>()->color.a > 0; });
    }
    std::string watchFlashes() {
        if (!game().buttons->textOf("Up").empty()) return flashed;
        flashed = "0";
        for (std::string last; game().buttons->textOf("Up").empty(); runFrame(0.25, false))
            if (std::exchange(last, line()) != line() && !last.empty()) flashed += "+" + last;
        return flashed += "=?";
    }

    const TaskType* type = nullptr;
    std::string flashed;
};

TEST_F(BrainTrainerTest, DrawsKeepToTheirRanges) {
    struct Case {
        int bound, right, lowest, highest;
    };
    for (const Case& one :
         {Case{20, 7, 2, 12}, {20, 0, 1, 11}, {20, 15, 6, 20}, {10, 60, 51, 69}, {7, 1, 2, 7}}) {
        std::set<int> seen;
        for (int i = 0; i < 300; i++) {
            const Numbers wrong = Secondary::CreateRandomNumbersForWrongAnswer(3, one.bound, one.right);
            EXPECT_EQ(std::set(wrong.begin(), wrong.end()).size(), 3u);
            seen.insert(wrong.begin(), wrong.end());
        }
        EXPECT_FALSE(seen.contains(one.right));
        EXPECT_EQ(*seen.begin(), one.lowest);
        EXPECT_EQ(*seen.rbegin(), one.highest);
    }
    EXPECT_EQ(Secondary::CreateRandomNumbersForWrongAnswer(3, 4, 3), (Numbers{0, 0, 2}));
    EXPECT_EQ(Secondary::CreateRandomNumbers(2, 1, true), (Numbers{1, 1}));
    EXPECT_EQ(Secondary::SearchForIntegerDivisors(12), (Numbers{2, 3, 4, 6, 12}));
    EXPECT_EQ(Secondary::SearchForIntegerDivisors(0), Numbers{1});
    EXPECT_EQ(Secondary::TranslateDoubleOperatorCodeToString(21), "-+");
    EXPECT_EQ(Secondary::TranslateOperatorCodeToOperatorString(5), "+");
    EXPECT_EQ(Secondary::TranslateOperatorStringToOperatorCode("?"), 1);
}

TEST_F(BrainTrainerTest, NoTaskIsEverWrong) {
    open("BrainGames");
    for (const TaskType& one : taskTypes()) {
        preview(one.key);
        InterfacePlaceholder& placeholder = game().interfacePlaceholder_Manager->of(one.key);
        const int draws = one.key == "Flashing numbers" ? 20 : 1000;
        for (int level = 1; level <= one.levels->totalStagesInGame(); level++)
            for (int i = 0; i < draws; i++) {
                placeholder.StartWork((*one.levels)(level));
                std::set<std::string> fitting;
                for (const Taps& taps : solutions()) fitting.insert(taps.begin(), taps.end());
                const std::set<std::string> right = judgedRight();
                ASSERT_TRUE(!right.empty() && std::ranges::includes(fitting, right))
                    << one.key << " " << level << ": " << readable(*game().stage);
                if (one.key.find("symbol") != one.key.npos)
                    ASSERT_EQ(right, fitting) << one.key << " " << level << ": " << readable(*game().stage);
                if (i % 20 == 0) runFrame(0.3, false);
            }
        tapButton("BtnBack");
        tapButton("BtnHome");
    }
}

TEST_F(BrainTrainerTest, EveryKindIsPlayedThroughInEverySet) {
    for (const char* scene : {"BrainGames", "FuseBrainGames", "DisBrainGames"}) {
        open(scene);
        for (const TaskType& one : taskTypes()) {
            for (int level : {1, one.levels->totalStagesInGame()}) {
                SCOPED_TRACE(formatText("{0}, {1}, level {2}", scene, one.key, level));
                preview(one.key, level);
                confirm();
                for (int task = 1; task <= 10; task++) {
                    ASSERT_EQ(counter(), toText(task) + "/10");
                    answer(true);
                }
                EXPECT_TRUE(canRead("问题中的10个。你的回答很快，所以你应该得到所有的5颗星！"));
                EXPECT_EQ(Store::GetGamesData(one.key, level).points, 5);
                EXPECT_EQ(Store::GetGamesData(one.key, level + 1).open, level == 1);
                tapButton("继续");
                tapButton("BtnHome");
            }
        }
    }
}

TEST_F(BrainTrainerTest, EachEyeGetsItsOwnPartOfATask) {
    for (const char* scene : {"FuseBrainGames", "DisBrainGames"}) {
        for (const TaskType& one : taskTypes()) {
            if (one.key == "Flashing numbers") continue;  // one eye at a time
            open(scene);
            preview(one.key, one.levels->totalStagesInGame());
            confirm();
            // The board alone has something for each eye, unless its colours are the task's or few are drawn.
            game().buttons->object().setOn(one.key == "Colorful numbers" || one.key == "Min and Max");
            EXPECT_TRUE(eyesApart({"Answers", "Screens"})) << scene << ", " << one.key;
        }
    }
}

TEST_F(BrainTrainerTest, MistakesAndTimeCostStarsButEndNothing) {
    play("Calculation");
    answer(false);
    answer(false);
    runSeconds(32, 0.25);
    EXPECT_EQ(stars(), 3);
    runSeconds(1);
    EXPECT_EQ(stars(), 2);
    for (int task = 3; task <= 10; task++) answer(true);
    EXPECT_TRUE(canRead("问题中的8个。虽然你的答案并不太慢，但你的两个答案是错误的。"));
    EXPECT_FALSE(game().panelLevelCompleted->find("BG")->get<Toggle>()->checked);
    EXPECT_EQ(LocalPrefs::GetInt("Key_Calculation.Level_1_TotalPoints"), 2);

    tapButton("继续");
    tapLevel(3);  // locked
    EXPECT_FALSE(game().gameScreen->on());
    tapLevel(2);
    confirm();
    int left = 5;
    double played = 0;
    for (double at : {33.3, 60.0, 86.7, 113.3, 165.0}) {
        runSeconds(at - 0.5 - played, 0.1);
        EXPECT_EQ(stars(), left);
        runSeconds(1, 0.1);
        EXPECT_EQ(stars(), --left);
        played = at + 0.5;
    }
    runSeconds(5);
    EXPECT_EQ(game().timeBar->TextTimer->text, "0");
    for (int task = 1; task <= 10; task++) answer(false);
    EXPECT_TRUE(canRead("您只正确回答测试问题中的0个"));
    EXPECT_EQ(Store::GetGamesData("Calculation", 2), (LevelData{true, 0}));
    EXPECT_EQ(LocalPrefs::GetString("Key_Calculation.Level_3_Availability"), "yes");
}

TEST_F(BrainTrainerTest, LeavingALevelLeavesNothingBehind) {
    play("Calculation");
    answer(false);
    tapAll(solutions()[0]);
    tapOn(*game().gameScreen->find("BtnBack"));  // before the next task comes
    runSeconds(1);
    EXPECT_FALSE(game().gameScreen->on());

    tapLevel(1);
    tapButton("开始");
    runSeconds(1);
    EXPECT_EQ(readable(*game().countdown), "2");
    tapButton("BtnBack");
    runSeconds(3);
    tapLevel(1);
    EXPECT_EQ(counter(), "0/10");
    confirm();
    for (int task = 1; task <= 10; task++) answer(true);
    EXPECT_EQ(Store::GetGamesData("Calculation", 1).points, 5);
    EXPECT_TRUE(game().panelLevelCompleted->find("BG")->get<Toggle>()->checked);
}

TEST_F(BrainTrainerTest, HelpShowsAnExampleAndCostsNothing) {
    play("Moving numbers");
    for (bool right : {true, false, true}) answer(right);
    tapButton("BtnHelp");
    const float time = game().timeBar->size;
    EXPECT_EQ(counter(), "3/10");
    EXPECT_FALSE(solutions().empty());
    tapAll({"Up", "Down"});
    runSeconds(20);
    for (auto& item : screen().children()) EXPECT_TRUE(screen().rectangle()->contains(item->position()));
    tapButton("开始");
    tapAll({"Up", "Down"});
    EXPECT_EQ(game().timeBar->size, time);
    runSeconds(2.5);
    EXPECT_EQ(counter(), "4/10");
    EXPECT_EQ(stars(), 4);

    // A task that has its answer stays counted.
    tapAll(solutions()[0]);
    tapOn(*game().gameScreen->find("Playing/BtnHelp"));
    confirm();
    for (int task = 5; task <= 10; task++) answer(true);
    EXPECT_TRUE(canRead("问题中的9个"));
}

TEST_F(BrainTrainerTest, AnEquationTakesTwoTapsAndForgetsOneLeftAlone) {
    for (const char* scene : {"BrainGames", "FuseBrainGames"}) {
        open(scene);
        preview("Equation");
        confirm();
        tapAll({"Up"});
        EXPECT_TRUE(line().starts_with(game().buttons->textOf("Up") + " + [ ] = ")) << line();
        tapButton("BtnHelp");
        confirm();
        tapAll(solutions()[0]);
        EXPECT_TRUE(holds(line())) << line();
        tapAll({"Up", "Up"});  // too soon for the next
        EXPECT_EQ(stars(), 5);
    }
    const Question division{.correctAnswerForTask = 15, .currentOperator = "/"};
    EXPECT_TRUE(division.solvedBy("60", "4"));
    EXPECT_FALSE(division.solvedBy("61", "4") || division.solvedBy("60", "0"));
}

TEST_F(BrainTrainerTest, NoTimePassesWhileNumbersFlashOrTheSettingsAreOpen) {
    open("BrainGames");
    preview("Flashing numbers");
    runSeconds(11);
    tapAll({"Up", "Down"});
    confirm();
    runSeconds(9.9);
    tapAll({"Up"});
    EXPECT_EQ(game().buttons->textOf("Up"), "");
    EXPECT_EQ(game().timeBar->size, 1);
    EXPECT_EQ(stars(), 5);
    runSeconds(0.5);
    EXPECT_NE(game().buttons->textOf("Up"), "");
    tapButton("BtnSetting");
    const float time = game().timeBar->size;
    EXPECT_LT(time, 1);
    runSeconds(5);
    EXPECT_EQ(game().timeBar->size, time);
}

TEST_F(BrainTrainerTest, TheSetsShareProgressAndSwitches) {
    LocalPrefs::SetInt("PopHistory", 7);
    open("FuseBrainGames", 3, true);
    EXPECT_EQ(LocalPrefs::GetString("Key_Choose2Symbols.Level_10_Availability"), "no");
    for (int points : {4, 3}) Store::SetPointsPerLevel("Min and Max", 1, points);
    tapButton("BtnSetting");
    tapOn(*game().panelset->find("Panel/Tunes/Toggle"));
    tapOn(*game().panelset->find("Panel/Effects/Toggle"));
    EXPECT_FALSE(game().soundManager->audioSource_Music->playing());
    tapButton("BtnAgain");
    EXPECT_TRUE(game().gameTypeSelectScreen->on());

    open("BrainGames");
    EXPECT_EQ(Store::GetGamesData("Min and Max", 1), (LevelData{true, 4}));
    EXPECT_EQ(Store::GetGamesData("Min and max", 1), LevelData());
    MASoundManager& sound = *game().soundManager;
    EXPECT_FALSE(sound.fxEnable || sound.musicPlays);
    sound.ToggleMusic();
    preview("Calculation");
    EXPECT_EQ(sound.audioSource_Music->clip, sound.music_inGameTheme);
    EXPECT_TRUE(sound.audioSource_Music->playing());
    EXPECT_FALSE(sound.voice->playing());

    Store::DeleteAllPlayerData();
    EXPECT_FALSE(Store::initialized() || Store::GetGamesData("Calculation", 1).open);
    EXPECT_EQ(LocalPrefs::GetInt("PopHistory"), 7);
}

}  // namespace
}  // namespace math::brain_trainer
