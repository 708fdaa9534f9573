/*
 * Runs one level from its choice in the menus to the dialog at its end. The loader finds the
 * template by the static LevelName, lays board and hint, and then only reacts to the ball: stars
 * raise a counter, the goal stores the result and later opens the dialog with that count.
 */
#include "games/puzzle/ball_sliding/ball_sliding.h"

#include "core/state/local_prefs.h"
#include "games/kit/score.h"
#include "games/puzzle/ball_sliding/menus.h"

namespace puzzle::ball_sliding {
namespace {
using Chosen = BS_GameManager;
constexpr float dialogAfter = 1.2f;  // seconds from the goal
}  // namespace

void BS_LevelLoader::started() {
    const auto chosen = std::ranges::find(*LevelTemplates, Chosen::LevelName, &LevelTemplate::name);
    // Must come before the template is read, as there is none at the end of the list. An unknown
    // name leads back to the choice of levels.
    if (chosen == LevelTemplates->end()) return get<BS_GameManager>()->LoadSelectLevelScene();
    level = *chosen;
    logInfo("{}       加载成功", level.name);
    LoadLevel();
}

void BS_LevelLoader::LoadLevel() {
    LevelPackText->text = formatText("关卡{}", Chosen::currentPack);
    LevelText->text = formatText("第{}关", Chosen::currentLevel);
    board->LoadLevel(level.board());
    // Uses the board's layout, so the board has to be loaded first.
    hint->layPath(level.solved(), board->layout);
    board->ball->onStar.add(*this, [this] { starsText->text = toText(++stars); });
    board->ball->onGoal.add(*this, [this] { FinishLevel(); });
}

void BS_LevelLoader::FinishLevel() {
    playOnce(goalSound);
    // Stored at once and not with the dialog, so leaving during the delay loses nothing.
    storeFinish(Chosen::levelMode, Chosen::currentPack, Chosen::currentLevel, stars);
    board->throwOffLooseTiles();
    after(dialogAfter, [this] { ShowLevelCompletedDialog(); });
}

void BS_LevelLoader::ShowLevelCompletedDialog() {
    settings->setOn(false);
    dialog->object().setOn(true);
    dialog->ShowStars(stars);
}

void BS_LevelCompletedDialog::ShowStars(int count) {
    // The count is part of the key: 3 stars in level 1 of pack 1 of mode LP are stored under
    // BallSlidingLP113Score.
    LocalPrefs::SetInt(formatText("BallSliding{0}{1}{2}{3}Score", Chosen::levelMode.key, Chosen::currentPack,
                                  Chosen::currentLevel, count),
                       count);
    reportScore(count);
    ScoreText->text = toText(count);
    HistoryText->text = formatText("历史最佳：{0}", keepBest("BallSlidingHistoryScore", count));
    PlayStarEffect(count);
}

Routine BS_LevelCompletedDialog::PlayStarEffect(int count) {
    // Three stars come at 0, 0.5 and 1 second with the default step; a count of 0 shows none.
    // There must be a sound for each star, or at() throws.
    for (int star = 0; star < count; star++) {
        stars->set(star + 1);
        punchScale(stars->object().child(star), Vec3(0.3f), timeStep, 4);
        playOnce(starSounds.at(star));
        co_await seconds(timeStep);
    }
}

}  // namespace puzzle::ball_sliding
