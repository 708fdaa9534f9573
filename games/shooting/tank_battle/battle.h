#pragma once
// What everything in a battle shares: its state, what its parts tell each other, and the stock of things that
// come and go.
#include <map>

#include "engine/base/json.h"
#include "engine/world/pool.h"
#include "engine/world/signal.h"
#include "engine/world/timers.h"

namespace shooting::tank_battle {

enum class BTB_GAME_STATE { GameStart, GameOver, GameEnd };  // fought, lost or left, won

class Battle : public Component {
public:
    static constexpr int startOrder = -100;  // the others listen to it from their creation on
    static inline Ref<Battle> now;

    struct Stock {
        int quantify = 0;  // copies made ahead of the fight
        std::vector<Ref<Object>> objectTemplates;
        RECORD(quantify, objectTemplates)
    };
    std::vector<Stock> stocks;

    BTB_GAME_STATE gameState = BTB_GAME_STATE::GameEnd;
    Signal<> OnStateGameStart, OnStageGameEnd;
    void SetStateGame(BTB_GAME_STATE state);
    bool fights() const { return gameState == BTB_GAME_STATE::GameStart; }

    Signal<> gameOver, playerBaseDead, playerDead;
    Signal<Object&> enemyDead, enemySpecialDead;  // the tank
    Signal<Object&> enemySpecialSpawn, itemsCarSpawn;
    Signal<Object&> enemyBaseDestroy;  // the base
    Signal<Object&> itemSpawn;         // the items car, as it bursts

    // A copy of the template, named like it with a number: "Drop_00".
    Ref<Object> Spawn(const Ref<Object>& source, Vec2 place, float turn = 0);
    // The same as a part of something that moves, until it has its time.
    Ref<Object> spawnOn(Object& carrier, const Ref<Object>& source);
    static void Despawn(Object& copy);  // what no stock has made is only hidden

    void created() override { now = *this; }
    void started() override;
    FIELDS(stocks)

private:
    Pool& poolOf(const Ref<Object>& source);
    std::map<const Object*, Pool> pools;
};

// Gives an effect back when it has had its time, also if what carries it was hidden meanwhile.
class BTB_FX_Deactive : public Component {
public:
    float timeDeactive = 2;  // seconds

    void enabled() override;
    FIELDS(timeDeactive)

private:
    Timer end;
};

}  // namespace shooting::tank_battle
