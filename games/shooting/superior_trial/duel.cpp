/*
 * Runs a duel from placing both duellists to the end page. They are copied in disabled, the
 * countdown then enables them and resets the counter, and each frame adds to the time until
 * EndGame() is called. During the fight the counter only gathers sums; GameEnded() turns them into
 * points and needs the winner to be set by then.
 */
#include "games/shooting/superior_trial/duel.h"

#include "core/state/game_static.h"
#include "engine/base/format.h"
#include "engine/base/text.h"
#include "games/kit/score.h"
#include "games/shooting/superior_trial/pond.h"

namespace shooting::superior_trial {
namespace {
constexpr const char* bestKey = "SuperiorTrialHistory";
}  // namespace

// ---- The score

void SuperiorTrialPlayerScoreCounter::GameStarted() {
    player = findOne<SuperiorTrialPlayerPlayer>();
    enemy = findOne<SuperiorTrialPlayerEnemy>();
    // Both fill their health 0.2 seconds after they start, well before a countdown of three
    // seconds is over, so these are full values and can serve as divisors.
    health = player->health;
    enemyHealth = enemy->health;
    won = false;
    timer = damageDealt = damageTaken = damageRatio = damageTakenRatio = timeInZone = totalZoneTime = 0;
}

void SuperiorTrialPlayerScoreCounter::DamageDealt(float value) { damageDealt += value; }

void SuperiorTrialPlayerScoreCounter::GameEnded() {
    // Damage beyond the enemy's health earns nothing more.
    damageRatio = damageDealt > enemyHealth ? 1 : damageDealt / enemyHealth;
    damageTakenRatio = damageTaken > health ? 0 : (health - damageTaken) / health;
    // If no zone was ever counted this part is 0, which also avoids a division by zero.
    const float inZone = totalZoneTime > 0 ? std::min(timeInZone / totalZoneTime, 1.0f) : 0;
    // With the default figures, a win after 60 seconds with all damage dealt, 30 of 100 health
    // lost and half the zone time used gives 25000 + 25000 + 8750 + 6250 = 65000.
    score = maxScoreForTime / (timer / 60 + 1) + damageRatio * maxScoreForDealtDamage +
            damageTakenRatio * maxScreForTakenDamage + inZone * maxScoreForStayingInPowerupZone;
    if (!won) score *= losingScoreMultiplier;
    TextOverScore->text = toText(int(score));
    reportScore(int(score));
    TextOverHistory->text = formatText("历史最佳：{0}", keepBest(bestKey, int(score)));
}

// ---- The flow

void SuperiorTrialPlayerGameManager::StartGame() {
    scoreCounter = get<SuperiorTrialPlayerScoreCounter>();
    powerUps = findOne<SuperiorTrialPlayerPowerUpManager>();
    howToText->text = "准备开始！";
    const Quat turn = object().turn();
    const Ref<Object> around = object().parent();

    player = copy(characterPlayer, findObject("LeftSpawnPoint")->position(), turn, around)
                 ->get<SuperiorTrialPlayerPlayer>();
    player->object().name = "Player";
    player->isEnabled = false;

    const int roster = int(settings().scriptableCharacters.size());
    const int mine = chosenCharacter();
    // With five characters and mine = 2, a draw of 2 becomes 3 and 3 becomes 4, so the child's own
    // never comes up. This must be settled before the copy below, whose StartGame() reads the
    // index.
    settings().enemyIndex = randomInt(0, roster - 1);  // of the others
    if (settings().enemyIndex >= mine) settings().enemyIndex++;
    enemy = copy(characterEnemy, findObject("RightSpawnPoint")->position(), turn, around)
                ->get<SuperiorTrialPlayerEnemy>();
    enemy->isEnabled = false;
    countDown();
}

Routine SuperiorTrialPlayerGameManager::countDown() {
    countdownText->text = toText(countdownTime);
    playOnce(count);
    // From 3 the text goes to 2 and 1 at one second each. The 0 is cleared at once by
    // StartingGame().
    while (countdownTime >= 1) {
        co_await seconds(1);
        DecreaseCountdown();
    }
    StartingGame();
}

void SuperiorTrialPlayerGameManager::DecreaseCountdown() {
    countdownText->text = toText(--countdownTime);
    playOnce(countdownTime > 0 ? count : go);
}

void SuperiorTrialPlayerGameManager::StartingGame() {
    howToText->text = countdownText->text = "";
    player->isEnabled = enemy->isEnabled = true;
    gameEnded = false;
    scoreCounter->GameStarted();
}

void SuperiorTrialPlayerGameManager::frame() {
    if (gameEnded) return;
    scoreCounter->timer += frameTime();
    if (powerUps->holds(*player)) scoreCounter->timeInZone += frameTime();
}

void SuperiorTrialPlayerGameManager::EndGame() {
    // A second call would report the score again and raise the pond number twice.
    if (gameEnded) return;
    gameEnded = true;
    for (const Ref<Missile>& missile : findAll<Missile>()) missile->Destroy();
    findOne<SuperiorTrialPlayerRandomEvents>()->StopEventsForTutorial();
    powerUps->StopPowerUps();
    // If both are at zero, the child has won.
    const bool won = enemy->health <= 0;
    // Must come before GameEnded(), which cuts the score of a loser.
    scoreCounter->GameEnding(won);
    scoreCounter->GameEnded();
    playOnce(won ? wonSound : lostSound);
    PanelSet->setOn(false);
    Pond::number++;
    after(overAfter, [this] { showEnd(); });
}

void SuperiorTrialPlayerGameManager::showEnd() {
    WinBG->setOn(scoreCounter->won);
    LoseBG->setOn(!scoreCounter->won);
    portraits[0]->show(settings().scriptableCharacters[chosenCharacter()]);
    portraits[1]->show(settings().scriptableCharacters[settings().enemyIndex]);
    PanelOver->setOn(true);
}

void SuperiorTrialPlayerGameManager::Replay() {
    findOne<SuperiorTrialPlayerLoadingManager>()->Load(level::duel);
}

void SuperiorTrialPlayerGameManager::ExitToMenu() {
    GameStatic::IsGameMain = true;  // or the menu would lead straight back
    findOne<SuperiorTrialPlayerLoadingManager>()->Load(level::menu);
}

void SuperiorTrialPlayerGameManager::LoadScene(bool mian) { reopenScene(mian, Restart::byName); }

// The player's frame() returns early when no time passes, so taps on the settings fire no shots.
void SuperiorTrialPlayerGameManager::hold(bool still) { setTimeScale(still ? 0 : 1); }

}  // namespace shooting::superior_trial
