#pragma once
// What is still wanted, the moves that are left, and the bar that fills while a line grows.
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "games/sorting/link_blocks/blocks.h"

namespace sorting::link_blocks {

class FruitTowerObjectiveItemPanel : public Component {
public:
    Ref<Image> Icon;
    Ref<Text> counText;
    Ref<Object> tick;

    void Initialize(Objective objective);
    void InitializeWithDelay(Objective objective);  // shown when the flying fruit has arrived
    FIELDS(Icon, counText, tick)

private:
    void UpdateTexts();
    Objective _myObjective;
};

class FruitTowerFlayingBlockUI : public Component {
public:
    Ref<Image> image;

    void Initialize(Vec3 start, Vec3 target, const Picture& sprite);  // from the world to the screen
    FIELDS(image)

private:
    Tween flight;
};

class FruitTowerObjectiveManager : public Manager<FruitTowerObjectiveManager> {
public:
    static constexpr int startOrder = -5;  // ready before play begins

    Ref<FruitTowerObjectiveItemPanel> _objectiveItemPanelTemplate;
    Ref<Object> _objectiveItemPanelsParent;
    Ref<Text> _movesText, superComboCountText;
    Ref<Image> superComboBar, superComboStar;
    int countForSuperCombo = superComboLine;

    std::vector<Ref<FruitTowerObjectiveItemPanel>> _createdObjectiveItemPanels;
    std::vector<Objective> _currentObjectives;
    int _currentMoves = 0;  // lines may still be drawn until the loss is found, so it can go below 0

    void BlockIsPopable(FruitTowerBlock& block);
    void UseMoves();
    void AddMoves(int amount);

    bool SuperCombo() const { return superCombo; }
    void UpdateSuperComboBar(int count);
    void UpdateSuperComboBarSprite(const Picture& sprite);

    void started() override;
    FIELDS(_objectiveItemPanelTemplate, _objectiveItemPanelsParent, _movesText, superComboCountText,
           superComboBar, superComboStar, countForSuperCombo, AddMoves)

private:
    void CreateUI();
    void SpawnBlockUI(FruitTowerBlock& block, Object& target);
    void UpdateMovesText();
    Routine CheckFail();
    void CheckWinStatus();

    Tween startSequence, barFilling;
    bool superCombo = false;
};

}  // namespace sorting::link_blocks
