#include "games/runners/submarine/submarine.h"

#include "core/tools/input_tool.h"
#include "engine/physics/events.h"
#include "engine/world/time.h"
#include "games/kit/game_shell.h"
#include "games/kit/played_with.h"
#include "games/kit/score.h"
#include "games/runners/submarine/shop.h"

namespace runners::submarine {

namespace {
constexpr int coinsAtFirst = 1500;
constexpr float stopTime = 2, crashScreenAfter = 2.5f, offerTime = 3, reviveWait = 0.75f;
constexpr int hourDistance = 150;
constexpr const char* stockKeys[] = {"IRT_ExtraSpeed", "IRT_Shield", "IRT_SonicWave", "IRT_Revive"};
constexpr const char* bestDistanceKey = "IRT_BestDistance";
}  // namespace

Purse coinPurse() { return Purse("IRT_Coinammount", coinsAtFirst); }
Purse stock(Powerup kind) { return Purse(stockKeys[int(kind)]); }

// ---- A run

void IRT_GUIManager::started() {
    missionManager->LoadData();
    missionManager->onCompleted.add(*this, [this](const Mission& mission) {
        missionSign->show(mission.description);
        playOnce(missionCompleteClip);
    });
    ChangeSkin(submarineShop().chosen());
    playerManager->onCoin.add(*this, [this](Object& coin) { CoinCollected(coin); });
    playerManager->onObstacle.add(*this, [this](Object& obstacle) {
        levelGenerator->particleLayer->AddExplosion(obstacle.position());
        missionManager->CollisionEvent(obstacle.name);
    });
    playerManager->onPowerup.add(*this, [this](Object& pickup) { ShowPowerup(pickup); });
    playerManager->onShieldLost.add(*this, [this] { ShowAvailablePowerups(); });
    playerManager->onCrash.add(*this, [this] {
        levelGenerator->StopGeneration(stopTime);
        round.add(after(crashScreenAfter, [this] { ShowCrashScreen(); }));
    });
    levelGenerator->onStopped.add(*this, [this](int distance) { missionManager->CrashEvent(distance); });
    sonicBlast->onHit.add(*this, [this](Object& obstacle) {
        levelGenerator->particleLayer->AddExplosion(obstacle.position());
    });
    sonicBlast->onEnd.add(*this, [this] { ShowAvailablePowerups(); });
}

void IRT_GUIManager::ChangeSkin(int id) {
    playerManager->ChangeSkin(id);
    for (auto& look : looks) look->picture = playerManager->subTextures.at(size_t(id) * 2 + 1);
}

void IRT_GUIManager::begin(int) {
    collectedCoins = 0;
    powerupUsed = held = false;
    levelGenerator->Reset();
    playerManager->Reset();
    sonicBlast->Reset();
    playerManager->EnableSubmarine();
    playerManager->flip();
    levelGenerator->StartToGenerate();
    missionManager->LoadData();
    for (auto& button : powerupButtons) button->setOn(false);
    ShowAvailablePowerups();
    showCoins();
    showScore(0);
}

void IRT_GUIManager::frame() {
    if (!running()) return;
    steer();
    playerManager->advance();
    levelGenerator->advance();
    const int distance = levelGenerator->CurrentDistance();
    showScore(distance);
    hours->show(distance / hourDistance);
    missionManager->DistanceEvent(distance, collectedCoins, powerupUsed);
}

void IRT_GUIManager::steer() {
    const bool released = std::exchange(held, InputTool::Tap()) && !held;
    if (held) playerManager->rise();
    else if (released) playerManager->flip();
}

void IRT_GUIManager::CoinCollected(Object& coin) {
    collectedCoins++;
    coinPurse().add(1);
    showCoins();
    levelGenerator->particleLayer->AddCoinParticle(coin.position());
    missionManager->CoinEvent(collectedCoins);
}

void IRT_GUIManager::showCoins() { coinText->text = toText(collectedCoins); }

// ---- The end

void IRT_GUIManager::ShowCrashScreen() {
    if (inHeadset() || stock(Powerup::Revive).amount() < 1) return ShowFinishMenu();
    showButton(Powerup::Revive, true);
    offer = round.add(after(offerTime, [this] {
        showButton(Powerup::Revive, false);
        ShowFinishMenu();
    }));
}

void IRT_GUIManager::ShowFinishMenu() {
    const int distance = levelGenerator->CurrentDistance();
    keepBest(bestDistanceKey, distance);
    missionManager->LoadData();
    collectedCoins = 0;
    playerManager->rest();
    end(distance);
}

// ---- Power-ups

void IRT_GUIManager::showButton(Powerup kind, bool visible) {
    Object& button = *powerupButtons.at(size_t(kind));
    button.setOn(visible && !inHeadset());  // where nobody could press it
    if (visible) button.getBelow<Text>(true)->text = stock(kind).text();
}

void IRT_GUIManager::ShowAvailablePowerups() {
    for (Powerup kind : {Powerup::ExtraSpeed, Powerup::Shield, Powerup::SonicBlast})
        if (stock(kind).amount() > 0) showButton(kind, true);
}

void IRT_GUIManager::use(Powerup kind) {
    if (!running() || !playerManager->powerupUsage || !stock(kind).spend(1)) return;
    powerupUsed = true;
    playOnce(powerupUsedClip);
    showButton(kind, false);
    if (kind == Powerup::Shield) return playerManager->RaiseShield();
    if (kind == Powerup::SonicBlast) return sonicBlast->Activate();
    levelGenerator->StartExtraSpeed(extraSpeedFactor);
    playerManager->ActivateExtraSpeed();
    round.add(after(extraSpeedLength, [this] {
        levelGenerator->EndExtraSpeed();
        playerManager->DisableExtraSpeed();
        ShowAvailablePowerups();
    }));
}

void IRT_GUIManager::RevivePlayer() {
    if (!running() || !offer.pending() || !stock(Powerup::Revive).spend(1)) return;
    offer.cancel();
    showButton(Powerup::Revive, false);
    playOnce(reviveClip);
    powerupUsed = true;
    sonicBlast->Activate();
    playerManager->Revive();
    round.add(after(reviveWait, [this] { levelGenerator->ContinueGeneration(); }));
}

void IRT_GUIManager::ShowPowerup(Object& pickup) {
    const std::string& kind = pickup.get<IRT_Powerup>()->kind;
    missionManager->CollisionEvent(kind);
    levelGenerator->particleLayer->AddCoinParticle(pickup.position());
    const std::vector<std::string> kinds{"ExtraSpeed", "Shield", "SonicBlast", "Revive"};
    for (int i = 0; i < int(kinds.size()); i++) {
        if (kinds[size_t(i)] != kind) continue;
        stock(Powerup(i)).add(1);
        if (Powerup(i) != Powerup::Revive) showButton(Powerup(i), true);
    }
}

// ---- The blast

void IRT_SonicBlast::Activate() {
    lastObstacle = {};
    if (object().on()) return;  // one is spent in vain while another still runs
    progress = 0;
    object().setLocalPosition(deep(startPosition));
    object().setOn(true);
}

void IRT_SonicBlast::Reset() { object().setOn(false); }

void IRT_SonicBlast::frame() {
    progress += frameTime() / time;
    object().setLocalPosition(deep(mix(startPosition, endPosition, std::min(progress, 1.0f))));
    if (progress >= 1) Disable();
}

void IRT_SonicBlast::overlapEnter(const Overlap& overlap) {
    Object& other = overlap.other;
    if (other.tag != "Finish" || !other.on()) return;
    takeAway(other);
    if (other.name != "Torpedo") lastObstacle = other;
    onHit(other);
}

// What is left of the group that it struck last goes as well.
void IRT_SonicBlast::Disable() {
    if (lastObstacle)
        for (auto& thing : lastObstacle->parent()->children())
            if (thing->tag == "Finish") takeAway(*thing);
    Reset();
    onEnd();
}

}  // namespace runners::submarine
