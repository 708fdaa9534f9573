#pragma once
// Balloon balance: the child hangs balloons on a bar until they lift its cargo over the finish line.
#include "engine/media/sound.h"
#include "engine/ui/parts/level_grid.h"
#include "engine/world/content.h"
#include "games/kit/kit_game.h"
#include "games/match/balloon_balance/stage.h"

namespace match::balloon_balance {

constexpr const char* unlockKey = "BalanceMasterLevelUnlock";  // the highest level that may be chosen

class BalanceMasterMainMenuUI : public Component {
public:
    Ref<LevelGrid> grid;

    void BtnLevels(int level);

    void started() override;
    FIELDS(grid, BtnLevels)
};

class BalanceMasterGameControl : public KitGame {
public:
    enum class State { playing, won, lost };

    static inline Ref<BalanceMasterGameControl> Current;
    static inline int LevelNumber = 0;  // from 0

    Data<std::vector<Level>> Levels;
    Ref<Stage> stage;
    std::vector<Ref<Text>> levelTexts;
    Ref<Object> nextButton, againButton, confetti;
    State m_GameState = State::playing;

    void HandleWin() { finish(State::won); }
    void HandleLose() { finish(State::lost); }
    void Continue();

    void created() override { Current = *this; }
    void started() override;
    void begin(int) override {}
    FIELDS_OF(KitGame, Levels, stage, levelTexts, nextButton, againButton, confetti, Continue)

private:
    void finish(State state);
    int nextLevel() const { return (playing + 1) % int(Levels->size()); }

    int playing = 0;  // this level
};

class BalanceMasterSoundManager : public Component {
public:
    enum Clip { win = 1, lose, fall, hang };

    static inline Ref<BalanceMasterSoundManager> instance;

    Ref<SoundSource> audioSound;
    Sound Win, Lose, Fall, Hang, pick;

    void PlaySound(int i);
    void playPick() { audioSound->playOnce(pick); }

    void created() override { instance = *this; }
    FIELDS(audioSound, Win, Lose, Fall, Hang, pick)
};

}  // namespace match::balloon_balance
