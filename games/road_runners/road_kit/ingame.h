#pragma once
// A run in play, inside the common shell. A game derives its manager from it and lays out its road in
// begin():
//
//     void ZT_IngameManager::begin(int level) {
//         IngameManager::begin(level);              // nobody moves yet
//         build();
//     }
//     void ZT_IngameManager::PlayingGame() { …; IngameManager::PlayingGame(); }    // 0.15 s later, and when
//     it goes on
//
// It ends with GameOver() or CompletedLevel().
#include "engine/draw/particles.h"
#include "games/kit/game_shell.h"

namespace road_runners {

class ItemController;

enum class IngameState : unsigned char { Playing, Pause, Revive, GameOver, CompleteLevel };

class IngameManager : public KitGame {
public:
    static inline Ref<IngameManager> any;  // the scene's

    int testingLevel = 0;  // for trials: it is played in place of the stored one, which stays as it is
    Ref<Object> player;
    Ref<Text> levelText;  // may be missing
    std::string levelForm = "{0}";
    Ref<Text> coinText;  // of this run; may be missing
    Sound levelCompleted, levelFailed;
    std::vector<Ref<Particles>> confettiEffects;

    Signal<IngameState> IngameStateChanged;
    IngameState state() const { return ingameState; }
    void enter(IngameState state);  // the same one again changes nothing, and nobody hears of it
    bool playing() const { return ingameState == IngameState::Playing && running(); }
    int CurrentLevel = 1;  // known as soon as the scene is made
    bool IsRevived = false;

    virtual void PlayingGame() { enter(IngameState::Playing); }
    virtual void GameOver();  // the level is lost; a game without levels just ends
    virtual void CompletedLevel();
    void SetContinueGame();  // back into the run that has just ended

    // What the end page shows and the host hears. By default the stored level: after a win that is the next.
    virtual int score() const;

    // ---- Pick-ups
    virtual void pickedUp(ItemController& item);         // by default a coin
    virtual bool magnetic() const { return false; }      // whether a magnet pulls now
    virtual bool leftBehind(const Object& thing) const;  // nobody needs it any more

    void created() override;
    void begin(int level) override;
    void frame() override;
    void leaving(bool toStartPage) override;
    FIELDS_OF(KitGame, testingLevel, player, levelText, levelForm, coinText, levelCompleted, levelFailed,
              confettiEffects, IngameStateChanged, GameOver, CompletedLevel, SetContinueGame)

protected:
    void finish(IngameState state, const Sound& sound, float pageAfter);

private:
    IngameState ingameState = IngameState::GameOver;
};

}  // namespace road_runners
