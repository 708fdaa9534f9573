#pragma once
// Bubble merge: the child flicks bubbles at their like, which makes the ingredients of a potion.
#include "games/kit/hint_hand.h"
#include "games/tile_templates/bubble_merge/board.h"
#include "games/tile_templates/bubble_merge/combos.h"

namespace tile_templates::bubble_merge {

class MCPIceSpecialEffect;
class MCPCrateSpecialEffect;
class MCPCageSpecialEffect;
class MCPUIGame;

// The level in play: it counts the moves and decides on win and loss.
class MCPLevelController : public Component {
public:
    static inline Ref<MCPLevelController> instance;

    MCPLevelDatabase database;
    MCPComboDatabase comboDatabase;
    MCPBubblesPhysicsData bubblesPhysicsData;
    MCPControlsData controlsData;
    Ref<Object> bubbleTemplate, bombTemplate, bombPUTemplate;
    Ref<BoardOutline> shapeTemplate;
    Ref<MCPIceSpecialEffect> iceSpecialEffect;
    Ref<MCPCrateSpecialEffect> crateSpecialEffect;
    Ref<MCPCageSpecialEffect> cageSpecialEffect;
    Ref<HintHand> HandAnim;
    Ref<MCPTrajectoryController> trajectoryController;
    Ref<MCPUIGame> gameScreen;

    Ref<MCPLevelBehavior> LevelBehavior;
    MCPLevel Level;
    bool IsGameplayActive = false;  // the finger works, and the level can be won and lost
    Signal<> OnTurnChanged;

    void Init();
    void LoadLevel(int levelId);
    void StartLevel(const MCPLevel& level, int levelId);
    void ClearLevel();
    void setPaused(bool paused);

    int Turn() const { return turn; }
    int TurnsLimit() const { return turnsLimit; }
    void AdjustTurnsLimit(int amount);
    float effectOfPull(float distance) const;

    MCPGeneralLevelTarget& GeneralLevelTargets() { return Level.requirements; }
    void OnRequirementDone(int index) { GeneralLevelTargets().OnRequirementDone(index); }
    void UpdateRequirements();
    void OnSpecialEffectAdded();  // soon looks whether any bubble can still be moved

    const MCPAttractionSettings& ActiveAttractionSettings() const { return activeAttractionSettings; }
    void SetAttractionSettings(const MCPAttractionSettings& settings);
    void ResetAttractionSettings() { SetAttractionSettings(bubblesPhysicsData.attractionSettings); }

    void created() override;
    FIELDS(database, comboDatabase, bubblesPhysicsData, controlsData, bubbleTemplate, bombTemplate,
           bombPUTemplate, shapeTemplate, iceSpecialEffect, crateSpecialEffect, cageSpecialEffect, HandAnim,
           trajectoryController, gameScreen)

private:
    void TurnMade();
    void armLoss();
    void Tapped();
    void showHand();
    bool isStuck() const;
    void LevelComplete();
    void LevelFail();
    void endPlay();

    MCPAttractionSettings activeAttractionSettings;
    int turn = 0, turnsLimit = 0;
    bool undecided = false;  // a level is in play, or paused
    Timer gameOverCase, effectCheckTweenCase;
};

inline MCPLevelController& controller() { return *MCPLevelController::instance; }
inline MCPLevelBehavior& board() { return *controller().LevelBehavior; }

}  // namespace tile_templates::bubble_merge
