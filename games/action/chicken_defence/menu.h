#pragma once
// The way into a level: the latest one, or any other that is open.
#include "engine/ui/parts/level_grid.h"
#include "games/action/chicken_defence/progress.h"

namespace action::chicken_defence {

class PeotectChickenGameNormalLevelPanel : public Component {
public:
    Ref<LevelGrid> levels;

    void ToGamePanel();  // the latest
    void ToLevel(int level);

    void created() override;
    FIELDS(levels, ToGamePanel, ToLevel)

private:
    PeotectChickenPlayerManager playerManager;
};

}  // namespace action::chicken_defence
