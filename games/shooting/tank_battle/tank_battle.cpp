/*
 * Runs a stage from its making to its end. Choosing a level builds the bases and the map at once,
 * and a routine starts the battle shortly after. The battle's events then lead to finish, which
 * stores stars and closes the round, and ended sets the buttons to match. CurrentLevel and the
 * list of bases are shared by all these steps.
 */
#include "games/shooting/tank_battle/tank_battle.h"

#include "engine/base/format.h"
#include "games/kit/game_shell.h"

namespace shooting::tank_battle {

namespace {
constexpr float beforeStart = 0.1f;  // seconds from a stage's making to its start
}  // namespace

void BTB_GameController::created() {
    Battle::now->gameOver.add(*this, [this] { finish(false); });
    Battle::now->enemyBaseDestroy.add(*this, [this](Object&) { CheckWinGame(); });
}

void BTB_GameController::started() {
    // SaveStageStatus drops any stage above this limit, and it is 0 until it is set here.
    persistentData->LimitStage = mapdata->stages();
    shell().levels = mapdata->stages();
    map->CheckUnlock(mapdata->stages());
}

// ---- A stage

void BTB_GameController::begin(int level) {
    level = std::clamp(level, 1, mapdata->stages());
    // This must be asked before LoadLevel, which overwrites CurrentLevel.
    const bool again = level == CurrentLevel;
    LoadLevel(level);
    round.add(LevelStart(again));
}

// Once more the same one begins with a score of 0; the next one goes on with it.
void BTB_GameController::LoadLevel(int level) {
    if (level == CurrentLevel) persistentData->setCurrentScore(0);
    CurrentLevel = level;
    // The list is emptied before the first base is destroyed, so nothing that runs meanwhile finds
    // dead bases in it.
    for (Ref<Object>& base : std::exchange(bases, {})) destroyNow(base);
    const Stage& stage = (*stages)[size_t(level - 1)];
    for (const BaseSettings& settings : stage.bases) {
        Ref<Object> base = copy(enemyBase, deep(settings.at));
        base->get<BTB_BaseEnemy>()->settings = settings;
        base->get<BTB_BaseEnemy>()->tutorial = stage.tutorial;
        bases.push_back(base);
    }
    // The remainder keeps the index within the list, which must hold at least one picture.
    ground->picture = grounds[size_t(stage.ground) % grounds.size()];
    mapdata->DeactiveAllMap();
    mapdata->ActiveMap(level);
    stageText->text = formatText("第{0}关", level);
}

Routine BTB_GameController::LevelStart(bool again) {
    co_await seconds(beforeStart);
    Battle::now->SetStateGame(BTB_GAME_STATE::GameStart);
    if ((*stages)[size_t(CurrentLevel - 1)].tutorial) tutorial->begin(again);
}

void BTB_GameController::CheckWinGame() {
    // With two bases the first one to fall returns here, and the second ends the stage.
    for (const Ref<Object>& base : bases)
        if (!base->get<BTB_BaseEnemy>()->isBaseDead()) return;
    finish(true);
}

void BTB_GameController::finish(bool won) {
    // The first ending counts; a star or base lost after it must not turn the result round.
    if (!Battle::now->fights()) return;
    Battle::now->SetStateGame(won ? BTB_GAME_STATE::GameEnd : BTB_GAME_STATE::GameOver);
    for (auto& drop : findAll<BTB_BulletController>()) Battle::Despawn(drop->object());
    setTimeScale(1);  // a nuke may have slowed it
    if (won) {
        persistentData->SaveStageStatus(CurrentLevel, false);
        // This opens the next stage with 0 stars and leaves any it already has. After the last
        // stage the limit turns the call into nothing.
        persistentData->SaveStageStatus(CurrentLevel + 1, true);
    }
    end(persistentData->CurrentScore(), won);
}

void BTB_GameController::ended(bool won) {
    overStars->set(persistentData->CurrentStar);
    // After a loss or the last stage nothing follows, so the large again button stands alone.
    const bool goesOn = won && CurrentLevel < mapdata->stages();
    BtnOverNext->setOn(goesOn);
    smallAgainButton->setOn(goesOn);
    againButton->setOn(!goesOn);
}

void BTB_GameController::NextLevel() { shell().choose(CurrentLevel + 1); }

}  // namespace shooting::tank_battle
