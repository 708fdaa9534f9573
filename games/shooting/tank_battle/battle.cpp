/*
 * Keeps a pool of copies for each template, made on first use, and tells listeners when a stage
 * starts or ends. Copies go back to their pool through Despawn, which BTB_FX_Deactive calls by
 * timer.
 */
#include "games/shooting/tank_battle/battle.h"

namespace shooting::tank_battle {

void Battle::started() {
    for (const Stock& stock : stocks)
        for (const Ref<Object>& source : stock.objectTemplates) poolOf(source).fillUpTo(stock.quantify);
}

void Battle::SetStateGame(BTB_GAME_STATE state) {
    // Set before the signals, since listeners such as BTB_BasePlayer::Reset read it. GameOver and
    // GameEnd both raise OnStageGameEnd.
    gameState = state;
    state == BTB_GAME_STATE::GameStart ? OnStateGameStart() : OnStageGameEnd();
}

Pool& Battle::poolOf(const Ref<Object>& source) {
    auto found = pools.find(source.get());
    if (found != pools.end()) return found->second;
    auto name = [source](Object& copy, int number) {
        copy.name = source->name + (number < 10 ? "_0" : "_") + std::to_string(number);
    };
    Pool pool(source, object(), {.pick = Pool::Pick::lastReturned, .backToParent = true, .made = name});
    return pools.emplace(source.get(), pool).first->second;
}

Ref<Object> Battle::Spawn(const Ref<Object>& source, Vec2 place, float turn) {
    return poolOf(source).take(deep(place), turnAbout({0, 0, 1}, turn));
}

Ref<Object> Battle::spawnOn(Object& carrier, const Ref<Object>& source) {
    return poolOf(source).takeUnder(carrier);
}

void Battle::Despawn(Object& copy) {
    if (!Pool::giveBackToItsPool(copy)) copy.setOn(false);
}

void BTB_FX_Deactive::enabled() {
    // A copy may be shown again before its old timer runs out, which would cut the new showing
    // short.
    end.cancel();
    end = after(timeDeactive, [this] { Battle::Despawn(object()); });
}

}  // namespace shooting::tank_battle
