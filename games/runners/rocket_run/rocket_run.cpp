/*
 * Leads a run from start to end: touches and gauges become points, coins, boosts or a crash. After
 * a crash comes PreGameover, which offers to go on if the purse allows it; ContinueClicked resumes
 * with the score kept, and an offer that runs out leads to finish(). begin() resets score and
 * gauges but not the field, and counts on ResetScene having run in started() or ended(). As
 * ResetScene also grounds the rocket and hides the rows, takeOff has to come after it.
 */
#include "games/runners/rocket_run/rocket_run.h"

#include "core/state/local_prefs.h"
#include "games/kit/game_shell.h"
#include "games/kit/name_has.h"
#include "games/runners/rocket_run/coins.h"

namespace runners::rocket_run {

namespace {
constexpr int coinPoints = 1, boostPoints = 2, rockPoints = 10, shipPoints = 50;
constexpr float bulletCosts = 10;  // hundredths of the fuel
constexpr float explosionTime = 1, offerTime = 3;
}  // namespace

void RR_GameManager::created() { LocalPrefs::SetInt(coinsKey, coinsOfAVisit); }

void RR_GameManager::started() {
    player->onTouch.add(*this, [this](Object& other) { touch(other); });
    player->onSolidCollision.add(*this, [this] {
        // The rocket has already hidden itself, so the offer comes at once, without the second
        // that explode() waits.
        stopBoosts();
        PreGameover();
    });
    fuelManager->onEmpty.add(*this, [this] { explode(); });
    shieldManager->onActive.add(*this, [this](bool on) {
        player->shieldActive = on;
        player->shieldParticles->setOn(on);
        on ? shieldSource->restart() : shieldSource->stop();
    });
    powerManager->onActive.add(*this, [this](bool on) {
        player->powerActive = on;
        player->powerParticles->setOn(on);
        on ? powerSource->restart() : powerSource->stop();
    });
    ResetScene();
}

void RR_GameManager::begin(int) {
    inRun = true;
    currentScore = 0;
    showScore(0);
    fuelManager->ResetFill();
    stopBoosts();
    takeOff();
}

void RR_GameManager::takeOff() {
    field->showRows(true);
    player->takeOff();
}

void RR_GameManager::frame() {
    shell().place->color = mainCam->sky();
    if (!player->active()) return;
    for (auto& gauge : {fuelManager, powerManager, shieldManager}) gauge->advance();
}

// ---- What the rocket meets

void RR_GameManager::touch(Object& other) {
    const bool ship = other.tag == "Finish";
    // The order decides: power smashes ships and small obstacles even under a shield, items are
    // collected with or without one, and only then does the shield let the rest pass.
    if (player->powerActive && (ship || other.tag == "SmallObstacle")) return smash(other);
    if (Ref<RR_Item> item = other.get<RR_Item>()) return collect(*item);
    if (player->shieldActive) return;
    if (nameHas(other, "Bullet")) {
        fuelManager->ReduceFill(bulletCosts);
        destroy(other);
        playOnce(playerHit);
        player->flicker();
    } else if (ship || other.tag == "Respawn" || nameHas(other, "ObstacleOrWall")) {
        explode();
    }
}

void RR_GameManager::smash(Object& other) {
    const bool ship = other.tag == "Finish";
    playOnce(rocketExplode);
    player->burst();
    UpdateScore(ship ? shipPoints : rockPoints);
    ship ? field->removeEnemy(other) : destroy(other);
}

void RR_GameManager::collect(RR_Item& item) {
    if (item.collected()) return;
    item.CollectItem();
    // Whatever its type, an item brings one coin besides its effect.
    coinPurse().add(1);
    playOnce(coin);
    UpdateScore(item.itemType == RR_ItemType::COIN ? coinPoints : boostPoints);
    if (item.itemType == RR_ItemType::POWER) powerManager->FillIndic();
    if (item.itemType == RR_ItemType::SHIELD) shieldManager->FillIndic();
    if (item.itemType != RR_ItemType::FUEL) return;
    fuelManager->FillIndic();
    playOnce(windUp);
}

void RR_GameManager::UpdateScore(int more) {
    currentScore += more;
    showScore(currentScore);
}

// ---- The end, and the way on

void RR_GameManager::explode() {
    player->explode();
    playOnce(rocketExplode);
    stopBoosts();
    round.add(after(explosionTime, [this] { PreGameover(); }));
}

void RR_GameManager::PreGameover() {
    field->clearEnemies();
    if (!coinPurse().covers(continuePlayPrice)) return finish();
    menuPreGameover->setOn(true);
    countdown = round.add(count(*this, 1, 0, offerTime, [this](float left) { clockSand->amount = left; }));
    countdown.then(*this, [this] { finish(); });
}

void RR_GameManager::ContinueClicked() {
    // Paying comes last, so nothing is spent once the offer is over. It can still fail, because a
    // boost bought during the offer may have taken the coins.
    if (!running() || !countdown.running() || !coinPurse().spend(continuePlayPrice)) return;
    // Ended here, or its follow-up would call finish() in the midst of the new flight.
    countdown.end();
    playOnce(addMoney);
    ResetScene();
    takeOff();
}

void RR_GameManager::finish() {
    if (currentScore > shell().best()) playOnce(highScore);
    end(currentScore);
}

void RR_GameManager::ended(bool) {
    // Cleared so that leaving() doesn't report an ended run a second time.
    inRun = false;
    stopBoosts();
    ResetScene();
}

// Whoever goes home in the midst of a run has ended it.
void RR_GameManager::leaving(bool toStartPage) {
    if (!inRun) return;
    if (toStartPage) {
        reportScore(currentScore);
        keepBest(shell().bestKey, currentScore);
    }
    ended(false);
}

void RR_GameManager::stopBoosts() {
    // empty() signals onActive(false) even for an idle gauge, so particles and sounds of both
    // boosts are off afterwards.
    for (auto& boost : {powerManager, shieldManager}) boost->empty();
}

void RR_GameManager::ResetScene() {
    menuPreGameover->setOn(false);
    player->ResetPlayer();
    mainCam->ResetCameraPosition();
    field->InitObstacles();
    field->showRows(false);  // nothing peeps out behind the buttons
    fuelManager->ResetFill();
}

}  // namespace runners::rocket_run
