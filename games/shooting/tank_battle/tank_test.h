#pragma once
// For this game's tests and its stage maker: a child who knows the way, more or less quickly.
#include "games/kit/game_test.h"
#include "games/kit/level_proof.h"
#include "games/kit/test_thumb.h"
#include "games/shooting/tank_battle/tank_battle.h"
#include "games/shooting/tank_battle/tank_pilot_test.h"

namespace shooting::tank_battle {

class TankTest : public GameTest {
protected:
    static BTB_GameController& game() { return *findOne<BTB_GameController>(); }
    static Battle& battle() { return *Battle::now; }
    static BTB_TankPlayer& tank() { return *findOne<BTB_TankPlayer>(true); }
    static BTB_BasePlayer& home() { return *findOne<BTB_BasePlayer>(); }
    static BTB_BaseEnemy& rival() { return *findOne<BTB_BaseEnemy>(); }

    void openStage(int number) {
        LocalPrefs::SetInt("BlockTankBattleLevel", number);
        open("BlockTankBattle");
        runSeconds(0.3);
    }

    // One that was only drawn.
    void openStage(const Stage& stage, const std::string& layout) {
        LocalPrefs::SetInt("BlockTankBattleLevel", 1);
        open("BlockTankBattle");
        game().stages = std::make_shared<std::vector<Stage>>(1, stage);
        game().mapdata->textAssets = std::make_shared<std::vector<std::string>>(1, layout);
        runSeconds(0.5);
    }

    // A field without blocks, and the child's tank on it. Unless told otherwise, nobody comes.
    void openEmpty(BaseSettings base = {
                       .spawnPoints = {{3.5f, 3.5f}}, .weights = {1}, .NumberEnemyEachTurn = 0}) {
        base.percentageToShieldEnemy = 0;
        openStage(Stage{.bases = {base}}, "");
        runSeconds(1.2);
    }
    static constexpr double sinceStart = 1.35;  // seconds of the fight, after that

    struct Result {
        bool over = false, won = false;
        int lives = 0;
        float seconds = 0;
    };
    // Plays until the stage is over.
    static Result play(HandKind kind = {"exact"}, float atMost = 300) {
        Thumb thumb;
        Random chance(7);
        const double start = realTime();
        auto seconds = [&] { return float(realTime() - start); };
        while (game().running() && seconds() < atMost) {
            const std::optional<Pilot::Order> order = Pilot(tank()).next();
            runSeconds(0.05 + kind.late);
            if (!game().running()) break;
            if (!order || timeScale() == 0) {
                thumb.lift();
                runSeconds(0.1);
            } else if (order->fire) {
                thumb.lift();
                tapOn(*findObject("Play/Page/Attack"));
            } else thumb.push(normalized(order->push + randomInCircle(chance) * kind.tremble / 100.0f));
        }
        thumb.lift();
        return {!game().running(), battle().gameState == BTB_GAME_STATE::GameEnd,
                home().Current_base_health(), seconds()};
    }
};

}  // namespace shooting::tank_battle
