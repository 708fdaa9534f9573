#pragma once
// Touch ball: the child shoots a ball from a sling, until no milk bottle stands.
#include "engine/ui/parts/level_grid.h"
#include "engine/world/content.h"
#include "games/kit/kit_game.h"
#include "games/physics_drawing/touch_ball/stage.h"

namespace physics_drawing::touch_ball {

// The first five levels are open, and each further one once the level before it was won.
class TBLevelSelctionCanvas : public Component {
public:
    Ref<LevelGrid> levelContainer;

    void play();  // goes on where it was left
    void GoToLevel(int levelNumber);
    void ParticularLevel();
    void UnlockAll();

    void started() override;
    FIELDS(levelContainer, play, GoToLevel, UnlockAll)
};

class TBGameManagerNew : public KitGame {
public:
    static inline Ref<TBGameManagerNew> instance;

    float popupDelay = 2;  // seconds from a win or a loss to what follows
    Data<std::vector<Level>> levels;
    Ref<TBLevelManager> stage;
    Ref<Object> confetti, losePanel, freeball;
    std::vector<Ref<Text>> levelText;  // in play and on the page of a win
    Ref<Text> ballText, quote;
    std::vector<std::string> quotsText;  // to cheer up who has lost
    Ref<Object> infoPanel;               // tells how many pins stand; a tap puts it away
    Sound clears, fails, saved;

    int noOfBalls = 3, noOfPins = 0;
    bool gameOver = false;  // a bomb went off
    bool stop = false;      // no pin stands any more

    bool aims() const { return running() && !stop && !lost.pending(); }
    bool ballSpent();  // whether another one comes
    void AddPins() { noOfPins++; }
    void MinusPins();
    void CheckStatus();
    void ShowFreeBall();
    void ShowPlayerInfo();
    void Next();
    const Level& level() const { return (*levels)[TBLevelManager::levelnumber - 1]; }

    void created() override;
    void begin(int) override;
    void frame() override;
    void leaving(bool toStartPage) override;
    FIELDS_OF(KitGame, popupDelay, levels, stage, confetti, losePanel, freeball, levelText, ballText, quote,
              quotsText, infoPanel, clears, fails, saved, Next, ShowPlayerInfo)

private:
    void OnWin();
    void OnLose();

    float timer = 0;  // since the level began
    Timer lost;
};

}  // namespace physics_drawing::touch_ball
