#pragma once
// What nearly every game has around it: start page, levels, settings, end page, best score and restart. A
// scene takes it from the template ui/game, says here what is special about its game, and holds one KitGame.
#include "core/state/game_const.h"
#include "engine/media/sound.h"
#include "engine/ui/dropdown.h"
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
        always,           // it has no start page: a menu scene comes before
        never,
    };
    Start startsAtOnce = Start::afterRestart;
    bool padStarts = false;  // at once, too, while the child holds a gamepad
    float startDelay = 0;    // seconds, when it starts at once

    // ---- Levels. The host's one counts; when it gives none, the child chooses.
    int levels = 0;               // 0: the game has none
    std::string levelKey;         // where the last one is stored
    bool hostLevelFirst = false;  // after a restart, too, the host's one comes before the stored one

    // ---- Score
    bool reportsScore = true;
    std::string bestKey = "{0}History";  // with the scene's name; empty: the game keeps none
    std::string scoreText = "本次得分：{0}", bestText = "历史最佳：{0}";

    // ---- Ways out
    Restart restart = Restart::held;
    std::string restartScene, homeScene;  // empty: this one

    // ---- The switch in the settings
    bool toggleMutes = false;  // it is on when there is no sound
    std::string soundKey;      // where the game keeps its own choice: "{0}Audio"

    // ---- After the end it may begin again by itself, where nobody can press a button.
    enum class Again { byButton, inHeadset, withPad, inHeadsetOrWithPad, always };
    Again again = Again::byButton;
    float againAfter = GameConst::VRGameOverTime;
    bool againInRealTime = false;

    // ---- Its pages and what is on them
    Ref<Object> startPage, levelPage, playPage, settings, overPage;
    Ref<Text> badge;            // the host's level
    Ref<Object> levelCards;     // one for each level
    Ref<Dropdown> levelChoice;  // on the start page, in place of the level page
    Ref<Object> settingsWays;   // home and restart: only during play
    Ref<Object> wonSign, lostSign;
    Ref<Text> time, score, overScore, overBest;
    Ref<Toggle> sound;
    Ref<Text> soundLabel;
    Sound wonSound, lostSound;

    // What the buttons do.
    void play();
    void choose(int level);
    void leave(bool toStartPage);
    void setSound(bool toggle);
    void openSettings();

    // For the game: see KitGame.
    bool running() const;
    virtual void end(int points, bool won);

    void created() override;
    void started() override;

    FIELDS(startsAtOnce, padStarts, startDelay, levels, levelKey, hostLevelFirst, reportsScore, bestKey,
           scoreText, bestText, restart, restartScene, homeScene, toggleMutes, soundKey, again, againAfter,
           againInRealTime, startPage, levelPage, playPage, settings, overPage, badge, levelCards,
           levelChoice, settingsWays, wonSign, lostSign, time, score, overScore, overBest, sound, soundLabel,
           wonSound, lostSound, play, choose, leave, setSound, openSettings)

protected:
    virtual bool playsAtOnce() const;
    virtual Task<bool> prepare() { return game->prepare(); }
    Routine begin(int level, float delay = 0);

    Ref<KitGame> game;
    bool inPlay = false;

private:
    int levelAtOnce() const;
    Routine beginAgain();

    Routine beginning;
};
FIELDS_IN_SOURCE(GameShell)
