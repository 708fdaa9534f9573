/*
 * Runs the course of the game: which level is in play, how a throw ends and what comes next.
 * SetUpLevel starts a routine that lays the current level; the launcher's signal starts a clock,
 * and the controller's frame watches the ball until it is a miss, unless OnLevelCompletion has
 * come first. The current level counts from 0 and is shared through the manager, while themes,
 * tiles and the title count from 1. The stored progress decides how far the buttons and the list
 * lead.
 */
#include "games/physics_drawing/box_throw/box_throw.h"

#include "core/state/local_prefs.h"
#include "engine/base/format.h"
#include "engine/base/log.h"
#include "games/kit/figure.h"
#include "games/kit/game_shell.h"
#include "games/kit/host_level.h"
#include "games/kit/in_world.h"
#include "games/kit/levels_in_order.h"

namespace physics_drawing::box_throw {
namespace {
constexpr const char* reachedKey = "levelNos";  // the highest one, from 0
constexpr int levelsInColor = 10;
constexpr float longestFlight = 7;                // seconds; by then it has missed
constexpr float creeps = 0.5f, creepsFor = 0.4f;  // units a second; seconds
}  // namespace

// ---- The room

void TBThemeController::setTheme(int LevelNo) {
    logInfo("LevelNo   {}", LevelNo);
    const Picture* colors[] = {&TBlue, &TGreen, &TPink, &TPurple, &TYellow};
    const int ten = (LevelNo - 1) / levelsInColor;
    // Level 50 gives 4, the last color, and 51 gives 5, which is dark. Level 0 needs its own test,
    // since -1 / 10 is 0 in whole numbers.
    const bool dark = LevelNo < 1 || ten >= int(std::size(colors));
    BGRenderer->own().picture = dark ? TBlack : *colors[ten];
    // Past the last room, that one stays.
    for (int room = 0; room < int(rooms.size()); room++)
        rooms[room]->setOn(room == std::min(ten, int(rooms.size()) - 1));
}

void TBThemeController::cheer(bool glad) {
    for (const Ref<Object>& room : rooms)
        if (room->on()) room->getBelow<Figure>()->setPose(glad ? Figure::Pose::cheer : Figure::Pose::idle);
}

// ---- The list

void TBScrollViewController::onLevelOpen() { object().setOn(true); }
void TBScrollViewController::onLevelClose() { object().setOn(false); }

void TBScrollViewController::enabled() {
    islevelOpen = true;
    const TBGameController& game = *TBGameController::GControlManager;
    LevelGrid& grid = *get<LevelGrid>();
    grid.show(int(game.levels->size()), levelsInOrder(game.reached()));
    grid.showPage(TBGameManager::instance().CurrentLevel / grid.perPage);
}

void TBScrollViewController::OnLevelBtnClick(int level) {
    TBGameController& game = *TBGameController::GControlManager;
    // Set before either way of starting, because both go by the current level.
    TBGameManager::instance().CurrentLevel = level - 1;
    onLevelClose();
    if (game.running()) game.SetUpLevel();
    else game.shell().play();
}

// ---- The levels

void TBGameController::created() {
    GControlManager = *this;
    if (!LocalPrefs::HasKey(reachedKey)) LocalPrefs::SetInt(reachedKey, 0);
    const int last = int(levels->size()) - 1;
    // Progress from a longer list is brought back to the last level.
    if (reached() > last) LocalPrefs::SetInt(reachedKey, last);
    int& number = TBGameManager::instance().CurrentLevel;
    number = std::max(reached(), 0);
    // The exchange empties the request, so it counts for one start.
    if (levelAsked) number = std::min(*std::exchange(levelAsked, {}), last);
    launcher->onThrow.add(*this, [this] { flownFor = slowFor = 0; });
}

bool TBGameController::aims() const {
    return running() && stage->box &&
           TBGameManager::instance().CurrentGameState != TBGameState::CompletedState;
}
int TBGameController::reached() const { return LocalPrefs::GetInt(reachedKey); }
void TBGameController::reach(int level) {
    if (reached() < level) LocalPrefs::SetInt(reachedKey, level);
}
const Level& TBGameController::level() const { return (*levels)[TBGameManager::instance().CurrentLevel]; }

void TBGameController::begin(int) { SetUpLevel(); }
// Ending the round first also drops a next level still waiting after a hit; otherwise it would
// come on top of the level chosen meanwhile.
void TBGameController::SetUpLevel() { ofLevel.end(), ofLevel.add(SetUpGame(0)); }

Routine TBGameController::SetUpGame(float waitTime) {
    TBGameManager& state = TBGameManager::instance();
    state.CurrentGameState = TBGameState::PlayState;
    levelPlayed = state.CurrentLevel;
    levelText->text = formatText("第{0}关", state.CurrentLevel + 1);
    co_await seconds(waitTime);
    launcher->removeBall();
    flownFor = -1;
    stage->lay(level(), state.CurrentLevel + 1);
    TBBoxScript::isBoxOpenReady = true;
    // The theme comes before the pose, since cheer() reaches just the room that is on.
    TBThemeController::InstanceTheme->setTheme(state.CurrentLevel + 1);
    TBThemeController::InstanceTheme->cheer(false);
}

void TBGameController::OnLevelCompletion() {
    TBGameManager& state = TBGameManager::instance();
    // Once the state is completed, aims() is false, so a second report of the same hit changes
    // nothing.
    if (!aims()) return;
    state.CurrentGameState = TBGameState::CompletedState;
    TBBoxScript::isBoxCloseReady = true;
    // Stops the clock; otherwise the ball coming to rest in the box would count as a miss.
    flownFor = -1;
    reach(state.CurrentLevel + 1);  // at once: the course may end before the next level comes
    playOnce(hits);
    TBThemeController::InstanceTheme->cheer(true);
    ofLevel.add(after(nextAfter, [this] { onNextLevel(); }));
}

void TBGameController::onNextLevel() {
    int& number = TBGameManager::instance().CurrentLevel;
    // Before the wrap, so that the number past the last level is stored and not 0.
    reach(++number);
    if (number >= int(levels->size())) number = 0;
    SetUpLevel();
}

void TBGameController::onPreviousLevel() {
    int& number = TBGameManager::instance().CurrentLevel;
    number = std::max(number - 1, 0);
    SetUpLevel();
}

void TBGameController::onNextClick() {
    int& number = TBGameManager::instance().CurrentLevel;
    // Unlike onNextLevel this unlocks nothing; it leads as far as the child has come.
    if (number >= reached()) return;
    if (++number >= int(levels->size())) number = 0;
    SetUpLevel();
}

void TBGameController::leaving(bool) {
    ofLevel.end();
    launcher->removeBall();
    if (launcher->shadowBall) destroy(launcher->shadowBall);
    stage->clear();
}

// ---- While it is played

void TBGameController::frame() {
    const int number = TBGameManager::instance().CurrentLevel;
    before->setOn(number > 0);
    next->setOn(number < reached());
    welcome->setOn(shell().startPage->on());
    watchBall();
    // After watchBall(), so that the waiting ball is back in the very frame of a miss.
    waitingBall->setOn(aims() && !launcher->aiming() && flownFor < 0);
}

void TBGameController::watchBall() {
    if (flownFor < 0) return;
    const bool impatient = launcher->aiming() || !launcher->ballObj;  // a press has taken it away
    flownFor += frameTime();
    const bool slow = !impatient && glm::length(launcher->ballObj->get<Body3D>()->velocity) < creeps;
    // The slowness must last. At the top of a steep throw the ball is below 0.5 for about 2 * 0.5
    // / 9.81 = 0.1 seconds, less than the 0.4 needed.
    slowFor = slow ? slowFor + frameTime() : 0;
    if (!impatient && slowFor < creepsFor && flownFor < longestFlight) return;
    flownFor = -1;
    // The child has already gone on to another ball, so no sound and no crying box.
    if (impatient) return;
    playOnce(misses);
    stage->box->cry();
}

}  // namespace physics_drawing::box_throw
