#pragma once
// The line that the child draws, and the lesson of the first level.
#include "engine/draw/line.h"
#include "games/sorting/link_blocks/blocks.h"

namespace sorting::link_blocks {

class FruitTowerInputController : public Manager<FruitTowerInputController> {
public:
    Ref<Line> line;
    Blocks curSelectedBlocks;

    void frame() override;
    FIELDS(line)

private:
    void CheckInput();
    void passOver(FruitTowerGrid& cell);
    bool continuesLine(FruitTowerGrid& cell) const;
    void AddBlockToList(FruitTowerGrid& cell);
    void lineChanged();
    void release(bool pops);
    void UpdateLine();
    Routine ClearLine();

    Routine clearing;
};

// On level 1, until that is won. Its first child is the overlay.
class FruitTowerTutorialManager : public Component {
public:
    std::vector<Ref<Object>> deactiveObjects;

    static bool TutorialCompleted();
    void StartTutorial();
    void CompleteTutorial();

    FIELDS(deactiveObjects, StartTutorial, CompleteTutorial)

private:
    static bool due();
    void show(bool tutorial);
};

}  // namespace sorting::link_blocks
