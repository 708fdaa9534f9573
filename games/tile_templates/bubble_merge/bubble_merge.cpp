#include "games/tile_templates/bubble_merge/bubble_merge.h"

#include "engine/world/single.h"
#include "games/kit/in_world.h"
#include "games/tile_templates/bubble_merge/obstacles.h"
#include "games/tile_templates/bubble_merge/screens.h"
#include "games/tile_templates/bubble_merge/sounds.h"

namespace tile_templates::bubble_merge {
namespace {
constexpr float lastMoveTime = 2;  // in which it may still finish the recipe
constexpr float stuckTime = 1.5f;
constexpr float handPull = 1.3f;
}  // namespace

void MCPLevelController::created() {
    if (claim(instance, *this, Newcomer::leaves)) ResetAttractionSettings();
}

void MCPLevelController::Init() {
    LevelBehavior = makeObject("Level Behavior")->add<MCPLevelBehavior>();
    LevelBehavior->Init(bubbleTemplate);
    LevelBehavior->OnBubbleLaunched.add(*this, [this](auto) { TurnMade(); });
    LevelBehavior->OnBubbleSelected.add(*this, [this](auto) { HandAnim->hide(); });
    LevelBehavior->OnTapHappened.add(*this, [this] { Tapped(); });
}

// ---- Levels

void MCPLevelController::LoadLevel(int levelId) {
    ClearLevel();
    StartLevel(database.GetLevel(levelId), levelId);
}

void MCPLevelController::StartLevel(const MCPLevel& level, int levelId) {
    Level = level;
    Level.Init();
    LevelBehavior->ChangeShape(*database.GetShape(Level.levelShapeType));
    LevelBehavior->SetLevelItems(Level.items, Level.requirements.bombsData);
    turnsLimit = Level.turnsLimit;
    turn = 0;
    OnTurnChanged();
    GeneralLevelTargets().PrepareVariables();
    LevelBehavior->InitialiseRequirements(GeneralLevelTargets().GetActiveRequirements());
    gameScreen->OnLevelStarted(levelId);
    HandAnim->hide();
    LevelBehavior->InitialSpawn([this, levelId] {
        if (levelId == 0) showHand();
    });
    IsGameplayActive = undecided = true;
}

// It pulls the first bubble back, away from its twin.
void MCPLevelController::showHand() {
    const BubbleData& data = LevelBehavior->GetBubbles().front()->Data;
    const auto pair = LevelBehavior->GetPair(data.branch, data.stageId, false);
    if (!pair) return;  // like ones that lie close merge by themselves
    const MCPBubbleBehavior &first = *pair->bubbleBehavior1, &twin = *pair->bubbleBehavior2;
    const Vec2 way = normalized(twin.place() - first.place());
    HandAnim->slide(first.object(), pointOnScreen(first.place() - way * handPull));
}

void MCPLevelController::ClearLevel() {
    endPlay();
    LevelBehavior->Clear();
    PUController::Instance->ResetBehaviors();
}

void MCPLevelController::endPlay() {
    IsGameplayActive = undecided = false;
    gameOverCase.cancel();
    effectCheckTweenCase.cancel();
    HandAnim->hide();
}

// Bubbles and icons fly on in a pause, so what they decided meanwhile is looked at afterwards.
void MCPLevelController::setPaused(bool paused) {
    IsGameplayActive = undecided && !paused;
    if (!IsGameplayActive) return;
    armLoss();
    UpdateRequirements();
}

// ---- Moves

float MCPLevelController::effectOfPull(float distance) const {
    const float most = bubblesPhysicsData.ForceMax();
    return controlsData.controlsCurve.at(most == 0 ? 0
                                                   : partOf(0, most, distance * controlsData.controlsPower));
}

void MCPLevelController::TurnMade() {
    turn++;
    OnTurnChanged();
    armLoss();
}

void MCPLevelController::AdjustTurnsLimit(int amount) {
    turnsLimit += amount;
    OnTurnChanged();
}

void MCPLevelController::armLoss() {
    gameOverCase.cancel();
    if (turn >= turnsLimit) gameOverCase = after(lastMoveTime, [this] { Tapped(); });
}

void MCPLevelController::Tapped() {
    if (turn >= turnsLimit) LevelFail();
}

// ---- Win and loss

void MCPLevelController::UpdateRequirements() {
    const MCPGeneralLevelTarget& target = GeneralLevelTargets();
    if (target.TotalDoneRequirements >= target.TotalRequirementsAmount) LevelComplete();
    LevelBehavior->SetRequirements(target.GetActiveRequirements());
    // The last free bubbles may just have left the board.
    if (undecided) OnSpecialEffectAdded();
}

void MCPLevelController::OnSpecialEffectAdded() {
    effectCheckTweenCase.cancel();
    effectCheckTweenCase = after(stuckTime, [this] {
        if (!isStuck()) return;
        // An icon brings new bubbles when it lands, and a blast may free some.
        const bool helpComes =
            std::ranges::any_of(LevelBehavior->GetRequirements(),
                                [](auto& line) { return line->iconInFlight; }) ||
            std::ranges::any_of(findAll<MCPBombBehavior>(), [](auto& bomb) { return bomb->isExploded; });
        if (helpComes) OnSpecialEffectAdded();
        else LevelFail();
    });
}

bool MCPLevelController::isStuck() const {
    const auto& bubbles = LevelBehavior->GetBubbles();
    return !bubbles.empty() &&
           std::ranges::all_of(bubbles, [](auto& one) { return bool(one->bubbleSpecialEffect); });
}

void MCPLevelController::LevelComplete() {
    if (!IsGameplayActive) return;
    endPlay();
    MCPGameController::OnLevelCompleted();
    playSound("win");
}

// Not while the icons that finish the recipe are on their way.
void MCPLevelController::LevelFail() {
    const auto& lines = LevelBehavior->GetRequirements();
    if (!IsGameplayActive || std::ranges::all_of(lines, [](auto& line) { return line->IsDone(); })) return;
    endPlay();
    MCPGameController::OnLevelFailed();
    playSound("lose");
}

void MCPLevelController::SetAttractionSettings(const MCPAttractionSettings& settings) {
    activeAttractionSettings = settings;
    if (!LevelBehavior) return;
    for (const auto& bubble : LevelBehavior->GetBubbles()) bubble->OnAttractionSettingsChanged(settings);
}

}  // namespace tile_templates::bubble_merge
