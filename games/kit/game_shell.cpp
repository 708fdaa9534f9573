#include "games/kit/game_shell.h"

#include "core/state/game_static.h"
#include "core/state/local_prefs.h"
#include "core/tools/input_tool.h"
#include "core/tools/utility_tool.h"
#include "engine/base/format.h"
#include "games/kit/host_level.h"
#include "games/kit/stored_choice.h"

FIELDS_HERE(GameShell)

namespace {
std::string restartedScene;  // set by a scene's own restart, until it has begun again

void show(const Ref<Object>& page, bool on) {
    if (page) page->setOn(on);
}
void write(const Ref<Text>& label, const std::string& pattern, int number) {
    if (label) label->text = formatText(pattern, number);
}
}  // namespace

void GameShell::created() {
    game = findOne<KitGame>(true);
    for (auto& page : {levelPage, playPage, settings, overPage}) show(page, false);
    show(startPage, true);
}

void GameShell::started() {
    if (badge) {
        if (levels > 0) showHostLevel(*badge);
        else badge->object().setOn(false);
    }
    if (levelChoice) levelChoice->object().setOn(!hostGivesLevel());
    if (levelCards)
        for (int i = 0; i < levelCards->childCount(); i++) levelCards->child(i).setOn(i < levels);
    if (!soundKey.empty()) setAppVolume(LocalPrefs::GetInt(sceneKey(soundKey), 1) == 1 ? 1 : 0);
    if (sound) sound->setSilently((appVolume() == 0) == toggleMutes);
    if (soundLabel && toggleMutes) soundLabel->text = "静音";
    if (playsAtOnce()) beginning = begin(levelAtOnce(), startDelay);
}

// ---- The way into play

bool GameShell::playsAtOnce() const {
    bool restarted = std::exchange(restartedScene, {}) == sceneName();
    if (UtilityTool::ScenesUtility::IsVR() || startsAtOnce == Start::always) return true;
    if (padStarts && GameStatic::InputModel == InputModel::Gamepad) return true;
    if (startsAtOnce == Start::afterOwnRestart) return restarted;
    return startsAtOnce == Start::afterRestart && !GameStatic::IsGameMain;
}

int GameShell::levelAtOnce() const {
    if (levels == 0) return 0;
    if (hostGivesLevel() && (hostLevelFirst || levelKey.empty())) return GameStatic::GameTrainDifficulty;
    return levelChoice ? levelChoice->chosen : LocalPrefs::GetInt(levelKey);
}

void GameShell::play() {
    if (levels == 0) choose(0);
    else if (hostGivesLevel()) choose(GameStatic::GameTrainDifficulty);
    else if (levelChoice) choose(levelChoice->chosen);
    else show(levelPage, true);
}

void GameShell::choose(int level) {
    if (beginning.running() || inPlay) return;
    if (!levelKey.empty()) LocalPrefs::SetInt(levelKey, level);
    for (auto& choice : object().getAllBelow<StoredChoice>()) choice->store();
    beginning = begin(level);
}

Routine GameShell::begin(int level, float delay) {
    if (delay > 0) co_await seconds(delay);
    if (!co_await prepare()) {
        show(levelPage, false);
        co_return;
    }
    show(levelPage, false);
    show(startPage, false);
    co_await game->intro();
    show(overPage, false);
    show(playPage, true);
    game->round.end();
    inPlay = true;
    game->begin(level);
}

// ---- The way out

bool GameShell::running() const { return inPlay && !(settings && settings->on()); }

void GameShell::end(int points, bool won) {
    if (!inPlay) return;
    inPlay = false;
    game->round.end();
    if (reportsScore) GameStatic::GameTrainScore = std::to_string(points);
    write(overScore, scoreText, points);
    if (!bestKey.empty()) write(overBest, bestText, keepBest(sceneKey(bestKey), points));
    playOnce(won ? wonSound : lostSound);
    show(wonSign, won);
    show(lostSign, !won);
    show(settings, false);
    show(overPage, true);
    game->ended(won);
    beginAgain();
}

Routine GameShell::beginAgain() {
    bool headset = UtilityTool::ScenesUtility::IsVR(), pad = GameStatic::InputModel == InputModel::Gamepad;
    bool byItself = again == Again::always ||
                    (headset && (again == Again::inHeadset || again == Again::inHeadsetOrWithPad)) ||
                    (pad && (again == Again::withPad || again == Again::inHeadsetOrWithPad));
    if (!byItself) co_return;
    if (againInRealTime) co_await realSeconds(againAfter);
    else co_await seconds(againAfter);
    co_await until([] { return !GameStatic::IsGameVRPause; });  // or it would stand still after the break
    leave(false);
}

void GameShell::leave(bool toStartPage) {
    if (restart != Restart::inPlace) {
        bool goes = reopenScene(toStartPage, restart, toStartPage ? homeScene : restartScene);
        if (goes && !toStartPage) restartedScene = restartScene.empty() ? sceneName() : restartScene;
        return;
    }
    GameStatic::IsGameMain = toStartPage;
    inPlay = false;
    game->round.end();
    for (auto& page : {levelPage, playPage, settings, overPage}) show(page, false);
    show(startPage, toStartPage);
    if (!toStartPage) beginning = begin(levelAtOnce());
}

void GameShell::openSettings() {
    show(settingsWays, inPlay);
    show(settings, true);
}

void GameShell::setSound(bool toggle) {
    bool heard = toggle != toggleMutes;
    setAppVolume(heard ? 1 : 0);
    if (!soundKey.empty()) LocalPrefs::SetInt(sceneKey(soundKey), heard);
}
