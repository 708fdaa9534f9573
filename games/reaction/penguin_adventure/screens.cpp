/*
 * Runs the pages around a level and the menu that leads to it. Choosing a world sets the global
 * world, fills its grid from saved progress and loads the chosen scene. Within the level, the
 * pages read the game manager each frame, and a timer takes hearts away until the game is over.
 * Every way out through the level's buttons passes through leaveFor, which clears the checkpoint
 * and restores time.
 */
#include "games/reaction/penguin_adventure/screens.h"

#include "engine/base/format.h"
#include "games/kit/score.h"
#include "games/reaction/penguin_adventure/player.h"

namespace reaction::penguin_adventure {
namespace {
constexpr const char* menuScene = "PenguinAdventureMenu";
constexpr const char* worldNames[] = {"田园 {0}", "荒漠 {0}", "幽林 {0}"};
constexpr float pageAfter = 1;  // seconds from the goal
constexpr float countingTime = 1.5f;
constexpr int pointsForStar = 10;  // that the host gets

PA_GameManager& game() { return *PA_GameManager::instance; }
}  // namespace

// ---- The ways from a level

void PA_MenuManager::created() {
    instance = *this;
    // Remembered so that Restart can load the same scene again.
    SetActiveScene = sceneName();
    for (const Ref<Object>& panel : {UI, Controller}) panel->setOn(true);
    for (const Ref<Object>& panel : {LevelComplete, GamePause}) panel->setOn(false);
}

void PA_MenuManager::started() {
    // The world must be 1 to 3, as it indexes the three names from 0.
    TextWorld->text = formatText(worldNames[PA_GlobalValue::worldPlaying - 1], PA_GlobalValue::levelPlaying);
}

void PA_MenuManager::Pause() {
    // The time scale itself is the pause state: at exactly 1 the game is held, at anything else it
    // goes on.
    const bool hold = timeScale() == 1;
    GamePause->setOn(hold);
    setTimeScale(hold ? 0 : 1);
}

void PA_MenuManager::leaveFor(const std::string& scene) {
    PA_GlobalValue::forgetCheckpoint();
    // After Pause the scale is still 0, and the next scene would begin with time standing still.
    setTimeScale(1);
    loadScene(scene);
}

void PA_MenuManager::Restart() { leaveFor(SetActiveScene); }
void PA_MenuManager::MainMenu() { leaveFor(menuScene); }

void PA_MenuManager::NextLevel() {
    const int world = PA_GlobalValue::worldPlaying, next = PA_GlobalValue::levelPlaying + 1;
    // After level 15 of world 1, next is 16, above levelsOf(1), so the menu is loaded instead.
    leaveFor(next > levelsOf(world) ? menuScene : sceneOf(world, next));
}

void PA_MenuManager::ShowLevelComplete() { ShowMenu(pageAfter, LevelComplete); }

Routine PA_MenuManager::ShowMenu(float time, Ref<Object> menu) {
    co_await seconds(time);
    Controller->setOn(false);
    menu->setOn(true);
}

// ---- Hearts and numbers

void PA_Menu_UI::started() {
    showHearts();
    // Hunger takes hearts only during play, but the check for none left runs on every tick, so
    // hearts lost in other ways count too. Cancelling keeps this timer from calling GameOver
    // again.
    hunger = every(reduceHeartTime, [this] {
        if (game().playing()) game().addHearts(-1);
        if (game().heart > 0) return;
        game().GameOver();
        hunger.cancel();
    });
}

void PA_Menu_UI::showHearts() {
    for (size_t i = 0; i < hearts.size(); i++) hearts[i]->setOn(game().heart > int(i));
}

void PA_Menu_UI::frame() {
    stars->text = toText(game().stars);
    bullets->text = toText(game().bullets);
    showHearts();
    tutorial->setOn(game().waiting());
}

// ---- The last page

void PA_Menu_Complete::created() {
    for (const Ref<Object>& button : {Menu, Restart, Next}) button->setOn(false);
    stars->set(0);
}

void PA_Menu_Complete::enabled() {
    Best->text = formatText("历史最佳：{0}", bestScore());
    // The host gets points for stars picked up, not the level score: 7 stars report 70.
    reportScore(game().stars * pointsForStar);
}

void PA_Menu_Complete::frame() {
    if (finishCounting) return;
    counted += frameTime();
    // Counts up over 1.5 seconds: a score of 200 shows 100 after 0.75. The cap at 1 makes the last
    // frame land on the full score.
    const int score = int(float(game().score) * std::min(counted / countingTime, 1.0f));
    // The limits are strict, so a score equal to star1 earns nothing yet.
    const int earned = int(score > game().star1) + int(score > game().star2) + int(score > game().star3);
    // Only a rise gets through, so the sound and the punch don't repeat in each frame.
    if (earned > stars->won) {
        stars->set(earned);
        punchScale(stars->object().child(earned - 1), Vec3(0.3f), 0.4f);
        PA_SoundManager::PlaySfx("fx/star");
    }
    Score->text = formatText("本场得分：{0}", score);
    if (counted < countingTime) return;
    finishCounting = true;
    Menu->setOn(true);
    Restart->setOn(true);
    Next->setOn(!game().isFinishWorld);
}

void PA_Menu_GameOver::enabled() {
    Next->setOn(PA_GlobalValue::levelPlaying < highestLevel() && !game().isFinishWorld);
}

// ---- The menu

void PA_Menu_HomeScreen::created() {
    instance = *this;
    Menu();
}

void PA_Menu_HomeScreen::turnTo(const Ref<Object>& page) {
    for (const Ref<Object>& one : {MainMenu, WorldChoose, World1, World2, World3}) one->setOn(one == page);
}

void PA_Menu_HomeScreen::Play() { turnTo(WorldChoose); }
void PA_Menu_HomeScreen::Menu() { turnTo(MainMenu); }

void PA_Menu_HomeScreen::showWorld(int world) {
    // Must come before the grid is filled, since the saved values read there are looked up by this
    // world.
    PA_GlobalValue::worldPlaying = world;
    const Ref<Object> page = std::array{World1, World2, World3}[size_t(world - 1)];
    turnTo(page);
    const Ref<LevelGrid> levels = page->get<LevelGrid>();
    levels->show(levelsOf(world), [](int level) {
        // The highest level may lie past the last one; 16 in world 1 marks 15.
        const int next = std::min(highestLevel(), levelsOf(PA_GlobalValue::worldPlaying));
        return LevelState{
            .open = true, .stars = bestScore(level) > 0 ? bestStars(level) : -1, .marked = level == next};
    });
    // Without this, opening a world twice would leave two listeners, and one choice would load
    // twice.
    levels->onChoose.removeAllOf(*this);
    levels->onChoose.add(*this, [this, world](int level) { LoadLevel(sceneOf(world, level)); });
}

void PA_Menu_HomeScreen::LoadLevel(const std::string& nameScene) {
    PA_GlobalValue::forgetCheckpoint();
    PA_MenuManager::SetActiveScene = nameScene;
    loadScene(nameScene);
}

}  // namespace reaction::penguin_adventure
