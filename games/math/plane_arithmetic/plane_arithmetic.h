#pragma once
// The child loads the wings of planes with two equations of the same value, against a clock, in a hundred
// levels.
#include "engine/ui/parts/level_grid.h"
#include "engine/world/content.h"
#include "games/kit/quiz.h"
#include "games/math/plane_arithmetic/play_field.h"

namespace math::plane_arithmetic {

// The level page, which stands in for a start page. Levels count from 1.
class AirLevelManager : public Component {
public:
    Data<std::vector<AirConfiguration>> _levelConfigs;
    int _totalCount = 100;
    Ref<LevelGrid> grid;

    const AirConfiguration& GetConfiguration(int levelIndex) const;
    void OnMinigameFinished(int levelIndex);

    void enabled() override;
    FIELDS(_levelConfigs, _totalCount, grid)
};

class AirGameUI : public QuizGame {
public:
    float _totalTime = 100;
    Ref<AirGameManager> _gameManager;
    Ref<AirLevelManager> _levelManager;
    Ref<Object> nextButton, againButton, smallAgainButton;  // the orange one leads on after a win

    void NextLevel();

    void created() override;
    void begin(int level) override;
    void timeIsUp() override { end(0, false); }
    void ended(bool won) override;
    FIELDS_OF(QuizGame, _totalTime, _gameManager, _levelManager, nextButton, againButton, smallAgainButton,
              NextLevel)

private:
    int LevelIndex = 1;
};

}  // namespace math::plane_arithmetic
