/*
 * Takes the child from the map of levels through a level to the end page, and stores the result.
 * When the scene starts, it either builds the map or goes straight into a level. The level steps
 * through its questions and reports back here, where the score is kept and the next level
 * unlocked. Playing again reloads the scene, so the level and the wish to start at once are kept
 * in static fields.
 */
#include "games/literacy/pinyin_quiz/pinyin_quiz.h"

#include "core/packages/package_request.h"
#include "core/session/preschool_class_manager.h"
#include "core/state/local_prefs.h"
#include "core/tools/utility_tool.h"
#include "engine/base/format.h"
#include "engine/base/text.h"
#include "engine/ui/layout.h"
#include "engine/ui/parts/motions.h"
#include "games/kit/score.h"
#include "host/overlays/set_active_request.h"

namespace literacy::pinyin_quiz {

namespace {
constexpr int levelsInRow = 4;
constexpr float newestSways = 0.05f;

std::string levelName(int level) { return formatText("第{0}关", level); }
std::string outOf(int count, int all) { return formatText("{0}/{1}", count, all); }
// The prefix "Quiz" and level 3 give "Quiz_Score3". Changing the form would lose the scores
// already stored.
std::string scoreKey(const std::string& prefix, int level) {
    return formatText("{0}_Score{1}", prefix, level);
}
std::string unlockKey(const std::string& prefix) { return prefix + "_UnlockLevel"; }
}  // namespace

// ---- What is kept

int Progress::best(int level) const { return LocalPrefs::GetInt(scoreKey(prefix, level)); }

// Level 1 is open even if nothing, or a number below 1, is stored.
int Progress::unlocked() const { return std::max(LocalPrefs::GetInt(unlockKey(prefix), 1), 1); }

void Progress::finish(int level, int rightCount) const {
    keepBest(scoreKey(prefix, level), rightCount);
    // Reaching the end is enough, whatever the score. After the last level this passes TotalLevel,
    // which the map has to allow for.
    keepBest(unlockKey(prefix), level + 1);
}

// ---- A level

void QuizPanel::UpdateProgress(int index, int count) {
    ProgressText->text = outOf(index + 1, count);
    ProgressSlider->value = float(index + 1) / float(count);
    BtnNext->usable = false;
}

ChooseLetterUIManager& QuizLevel::screen() const { return *get<ChooseLetterUIManager>(); }

void QuizLevel::ShowQuestion() {
    panel().UpdateProgress(CurIndex, screen().QuestionCount);
    setUpQuestion();
}

void QuizLevel::BtnNextQuestion() {
    CurIndex++;
    ShowQuestion();
}

bool QuizLevel::isLastQuestion() const { return CurIndex + 1 >= screen().QuestionCount; }

// ---- The map

void ChooseLetterBtnLevel::InitItem(int level, ChooseLetterUIManager& screen) {
    // A row has a fixed number of places, so those past the last level are hidden: with 30 levels,
    // places 31 and 32.
    if (level > screen.TotalLevel) return object().setOn(false);
    const Progress progress = screen.progress();
    // Finished means every question right, not merely played to the end.
    const bool finished = progress.best(level) == screen.QuestionCount, open = level <= progress.unlocked();
    LevelText->text = levelName(level);
    ScoreText->text = outOf(progress.best(level), screen.QuestionCount);
    if (finished) {
        get<ButtonLook>()->up = FinishedSprite;
        LevelText->outlineColor = screen.finishedOutline;
    }
    crown->setOn(finished);
    lock->setOn(!open);
    ScoreText->object().setOn(open);
    Btn->usable = open;
    Btn->onClick.add(screen, [&screen, level] { screen.BtnLevel(level); });
    // Once all levels are done, the unlocked number lies past the last button and none sways.
    if (level == progress.unlocked()) object().add<Sway>().size = newestSways;
}

void ChooseLetterPath::InitItem(int row, ChooseLetterUIManager& screen) {
    for (int place = 0; place < levelsInRow; place++)
        BtnLevels[place]->InitItem(row * levelsInRow + place + 1, screen);
    bend->setOn(row > 0);
    // Odd rows are mirrored about x = 0. The buttons keep their numbers, so the levels there run
    // the other way.
    if (row % 2 == 0) return;
    const auto mirror = [](Object& part) { part.setLocalPosition(part.localPosition() * Vec3(-1, 1, 1)); };
    for (auto& button : BtnLevels) mirror(button->object());
    mirror(*bend);
}

void ChooseLetterUIManager::InitMainPanel() {
    // Rounds up: 32 levels take 8 rows, 33 take 9.
    const int rows = (TotalLevel + levelsInRow - 1) / levelsInRow;
    // The highest row is copied first, so the row with level 1 comes last.
    for (int row = rows - 1; row >= 0; row--)
        copy(PathItem, PathParent)->get<ChooseLetterPath>()->InitItem(row, *this);

    // It opens where the child has got to.
    layOutNow(object());
    // With level 10 unlocked, (10 - 1) / 4 is row 2, and of 8 rows that scrolls to 2/7. The lower
    // bound of 1 avoids dividing by zero when there is a single row.
    const int reached = (std::min(progress().unlocked(), TotalLevel) - 1) / levelsInRow;
    map->setVertical(float(reached) / float(std::max(rows - 1, 1)));
    MainPanel->get<SoundSource>()->play(instruction);
}

// ---- From the map to the end page and back

Progress ChooseLetterUIManager::progress() const { return {sceneKey(keyPrefix)}; }

void ChooseLetterUIManager::started() {
    if (PreschoolClassManager::GetInstance().PreschoolClassroomResult.whetherShowGrating)
        for (auto& background : backgrounds) background->setOn(false);
    if (SetActiveRequest::Instance)
        SetActiveRequest::Instance->OpenWithBack(
            object(), {*this, [this] { MainPanel->on() ? BackBtnOnClick() : BtnRestart(false); }});

    // The flag is cleared as it is read, so it serves for one load only.
    if (std::exchange(_isStart, false)) StartGame();
    else InitMainPanel();
}

void ChooseLetterUIManager::BtnLevel(int level) {
    CurLevelIndex = level;
    StartGame();
}

void ChooseLetterUIManager::StartGame() {
    MainPanel->setOn(false);
    GamePanel->setOn(true);
    playedLevelText->text = levelName(CurLevelIndex);
    get<QuizLevel>()->StartGame();
}

void ChooseLetterUIManager::GameOver(int rightCount, int wrongCount) {
    RightCountText->text = toText(rightCount);
    WrongCountText->text = toText(wrongCount);
    endLevel(rightCount);
}

void ChooseLetterUIManager::timedGameOver(float elapsedTime) {
    TimeText->text = minutesText(elapsedTime);
    // A board is cleared only when all is matched, so the level counts as fully right and gets its
    // crown.
    endLevel(QuestionCount);
}

void ChooseLetterUIManager::endLevel(int rightCount) {
    LevelText->text = levelName(CurLevelIndex);
    OverPanel->setOn(true);
    playOnce(overSound);
    progress().finish(CurLevelIndex, rightCount);
}

void ChooseLetterUIManager::BtnRestart(bool isRestart) {
    // The load stands first so that it also runs when isRestart is false. The flag is set only if
    // the load answers true.
    _isStart = UtilityTool::ScenesUtility::LoadLocalScene(false) && isRestart;
}

void ChooseLetterUIManager::BtnNextLevel() {
    // After the last level it goes round to level 1.
    CurLevelIndex = CurLevelIndex < TotalLevel ? CurLevelIndex + 1 : 1;
    BtnRestart(true);
}

void ChooseLetterUIManager::BackBtnOnClick() { PackageRequest::openScene("PreschoolClass"); }

}  // namespace literacy::pinyin_quiz
