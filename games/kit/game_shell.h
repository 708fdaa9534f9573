#pragma once
// What nearly every game has around it: start page, levels, settings, end page, best score and restart. A
// scene takes it from the template ui/game, says here what is special about its game, and holds one KitGame.
// In all keys "{0}" stands for the scene's name. A game may change any of this in its own hooks.
#include "core/state/game_const.h"
#include "engine/media/sound.h"
#include "engine/ui/dropdown.h"
#include "engine/ui/image.h"
#include "engine/ui/parts/page.h"
#include "engine/ui/text.h"
#include "engine/ui/toggle.h"
#include "games/kit/kit_game.h"
#include "games/kit/score.h"

class GameShell : public Component {
public:
    static constexpr int startOrder = 100;  // the game has made itself ready

    // ---- Start. In a headset every game plays at once.
    enum class Start {
        afterRestart,     // at once when the host's flag says so
        afterOwnRestart,  // at once when this very scene was restarted
        untilHome,        // so, and in later courses too, until the child goes back to the start page
        always,           // it has no start page: a menu scene comes before
        never,
    };
    Start startsAtOnce = Start::afterRestart;
    bool padStarts = false;  // at once, too, while the child holds a gamepad
    float startDelay = 0;    // seconds to see the world, when it starts at once; not in a headset

    // ---- Levels. The host's one counts; when it gives none, the child chooses. Play that begins at once
    // takes the stored one, unless one of the three switches says otherwise.
    int levels = 0;                    // 0: the game has none
    int hostLevels = 3;                // so many of them the host may give; 0: the child always chooses
    std::string levelKey;              // where the last one is stored
    bool hostLevelFirst = false;       // the host's one comes before the stored one
    bool storesHostLevel = false;      // as soon as the scene opens
    bool hostLevelUnattended = false;  // a headset, or a start by the gamepad, takes and stores it, also a 3

    // ---- Score
    std::string scoreText = "{0}";  // also "本场得分：{0}", or "" without a score
    std::string bestText = "历史最佳：{0}";
    std::string bestKey = "{0}History";  // empty: the game keeps none
    bool floatBest = false;              // it is stored with its decimals
    bool showsFormerBest = false;        // the end page shows the best score from before this game
    // To the host, while it grows and at the end; see reportScore() for other times and numbers.
    bool reportsScore = true;
    float overAfter = 0;  // seconds from the end to its page

    // ---- Ways out
    Restart restart = Restart::held;
    std::optional<Restart> home;  // the way to the start page, where it is another one
    std::string homeScene;        // empty: this one

    // ---- Settings. While they are open no input reaches the game.
    bool settingsHoldTime = false;  // physics, tweens and waits stand still as well
    bool toggleMutes = false;       // the switch is on when there is no sound
    std::string soundKey;           // where the game keeps its own choice: "{0}Audio"

    // ---- After the end it may go on by itself, where nobody can press a button.
    enum class Again { byButton, inHeadset, withPad, inHeadsetOrWithPad, always };
    Again again = Again::byButton;
    float againAfter = GameConst::VRGameOverTime;
    bool againInRealTime = false;
    bool againAtStartPage = false;  // as the home button does, not as the one for another game

    // ---- Its pages and what is on them
    Ref<Object> startPage, levelPage, playPage, settings, overPage;
    Ref<Image> place;            // the picture behind play; without one the game draws its place itself
    bool inWorld = false;        // it lies behind all that the camera shows, and not on the page
    Ref<Text> badge, playBadge;  // the host's level: on the start page, and for a moment when play begins
    Ref<Object> levelCards;      // one for each level
    Ref<Dropdown> levelChoice;   // on the start page, in place of the level page
    Ref<Object> settingsWays;    // home and restart: only during play
    Ref<Object> wonSign, lostSign, plainSign;  // the last where nothing is won or lost
    Ref<Object> newBestSign;
    Ref<Text> time, score, overScore, overBest;
    Ref<Toggle> sound;
    Sound wonSound, lostSound, overSound;  // the last where nothing is won or lost

    // What the buttons do.
    void play();
    void choose(int level);
    void leave(bool toStartPage);
    void setSound(bool toggle);
    void openSettings();

    // For the game: see KitGame.
    bool running() const;
    bool inPlay = false;  // to read: begun and not over, also while the settings are open
    virtual void end(double points, std::optional<bool> won);
    void showScore(int points);
    int level() const { return chosen; }         // from prepare() on
    bool beganAtOnce() const { return atOnce; }  // without the start page
    double best() const;                         // as it is stored

    // For games that go on with a new board in a fresh scene: it plays at once, at the same level, and finds
    // what was handed over in carried(). Any other start finds nothing there.
    struct Carried {
        int stage = 0, score = 0;
    };
    void nextStage(Carried carry);
    // From the end page back into the game that has just ended, as after a revive. It may end once more.
    void resume();
    const std::optional<Carried>& carried() const { return brought; }

    void created() override;
    void started() override;
    void frame() override;

    FIELDS(startsAtOnce, padStarts, startDelay, levels, hostLevels, levelKey, hostLevelFirst, storesHostLevel,
           hostLevelUnattended, scoreText, bestText, bestKey, floatBest, showsFormerBest, reportsScore,
           overAfter, restart, home, homeScene, settingsHoldTime, toggleMutes, soundKey, again, againAfter,
           againInRealTime, againAtStartPage, startPage, levelPage, playPage, settings, overPage, place,
           inWorld, badge, playBadge, levelCards, levelChoice, settingsWays, wonSign, lostSign, plainSign,
           newBestSign, time, score, overScore, overBest, sound, wonSound, lostSound, overSound, play, choose,
           leave, setSound, openSettings)

protected:
    virtual Task<bool> prepare() { return game->prepare(); }

    Ref<KitGame> game;

private:
    std::optional<int> hostLevel() const;
    bool unattended() const;
    bool playsAtOnce(bool restarted) const;
    int levelAtOnce();
    void storeLevel(int level) const;
    Routine begin(int level, float delay = 0);
    void showLevelTag(const Ref<Text>& tag) const;
    Routine openOverPage(Sound sound);
    Routine beginAgain();
    void clear();

    Routine beginning;
    Round afterEnd;
    Timer tagShown;
    int chosen = 0;
    int shownPoints = 0;
    std::optional<int> startPoints;  // once play has begun
    bool atOnce = false, holdsTime = false;
    std::optional<Carried> brought;
};
FIELDS_IN_SOURCE(GameShell)
