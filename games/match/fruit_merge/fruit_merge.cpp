/*
 * Judges the pile, fits the box to the screen and runs clock, score and coins. A game ends in one
 * of two ways: ComGameManager::frame() finds the pile too high for too long, freezes the fruits
 * and calls GameOver(true), or ComUIManager::frame() counts down to 0 and calls GameOver(false).
 * Only the second can lead to an offer of more time, and BuyCoin() then starts the clock again.
 */
#include "games/match/fruit_merge/fruit_merge.h"

#include "engine/base/format.h"
#include "engine/device/input.h"
#include "engine/draw/camera.h"
#include "games/kit/game_shell.h"
#include "games/kit/in_world.h"
#include "games/kit/interval.h"
#include "games/kit/stored_choice.h"
#include "games/match/fruit_merge/fruits.h"

namespace match::fruit_merge {

namespace {
constexpr float JUDGE_GAME_OVER_WARNING_TIME_LENGHT = 0.5f;
constexpr float JUDGE_GAME_OVER_TIME_LENGHT = 3;
constexpr float GAME_OVER_WARNING_LINE_DISTANCE = 1.5f;
constexpr int timePrice = 200, boughtSeconds = 300;
constexpr int pointsACoin = 100;
}  // namespace

// ---- The pile

void ComGameManager::frame() {
    if (m_IsGameOVer) return;
    Ref<ComFruitManager> _fruitManager = get<ComFruitManager>();
    bool near = false, above = false;
    for (auto& fruit : _fruitManager->fruits()) {
        if (!fruit->live()) continue;
        // Free height between the fruit's top and the line. With the line at 3, a centre at 1.8
        // and a radius of 0.5 it is 0.7: near, but not above.
        const float room = m_Warningline->position().y - fruit->object().position().y - fruit->GetRadius();
        // A dropped fruit stays the current one until the next hangs, so its way down past the
        // line gives no warning.
        near |= room < GAME_OVER_WARNING_LINE_DISTANCE && fruit != _fruitManager->CurFruit();
        above |= room <= 0;
    }

    m_WarningTimer = near ? m_WarningTimer + frameTime() : 0;
    m_IsGameOverWarning = m_WarningTimer >= JUDGE_GAME_OVER_WARNING_TIME_LENGHT;
    // Both have to hold without a break: a single frame with a lower pile sets the count back to
    // 0.
    m_OverTimer = near && above ? m_OverTimer + frameTime() : 0;
    if (m_OverTimer < JUDGE_GAME_OVER_TIME_LENGHT) return;
    m_IsGameOVer = true;
    _fruitManager->OnGameOver();
    get<ComUIManager>()->GameOver(true);
}

// ---- Lines

void ComLineManager::frame() {
    Ref<ComFruitManager> _fruitManager = get<ComFruitManager>();
    // A half screen width of 4 puts the walls at -2 and 2. RightX starts at 0, so the first frame
    // fits the box, and later ones do so when the view changes.
    if (const float half = mainCamera()->halfSize().x / 2; half != _fruitManager->RightX) fitTheBox(half);
    m_Warningline->setOn(get<ComGameManager>()->GameOverWarning());

    Ref<ComFruit> current = _fruitManager->CurFruit();
    m_Aimline->setOn(current && input.pointer.held);
    if (current) m_Aimline->setPosition(Vec2(current->object().position().x, m_Aimline->position().y));
}

void ComLineManager::fitTheBox(float halfWidth) {
    get<ComFruitManager>()->LeftX = -halfWidth;
    get<ComFruitManager>()->RightX = halfWidth;
    m_BorderLine_Left->setPosition(Vec2(-halfWidth, m_BorderLine_Left->position().y));
    m_BorderLine_Right->setPosition(Vec2(halfWidth, m_BorderLine_Right->position().y));
    for (auto& part : across) part->get<Sprite>()->size.x = 2 * halfWidth;
}

// ---- Clock, score and coins

void ComUIManager::created() { DropdownSkin->setOptions(namesOf(*get<ComFruitManager>()->Skins)); }

void ComUIManager::begin(int) {
    showClockAndCoins();
    get<ComFruitManager>()->GameInit(DropdownSkin->chosen);
    _isGame = true;
}

void ComUIManager::showClockAndCoins() const {
    shell().time->text = std::to_string(Timer);
    TextGameCoin->text = std::to_string(_coin.amount());
}

void ComUIManager::AddScore(int score) { showScore(_score += score); }

void ComUIManager::frame() {
    // intervalOver() comes last, so its timer is not touched while the clock stands still.
    if (!_isGame || !running() || !intervalOver(_timer, 1)) return;
    Timer = std::max(Timer - 1, 0);
    showClockAndCoins();
    if (Timer == 0) GameOver(false);
}

// The fruits roll on after a time-out, so this may come more than once, each time with the score by then.
void ComUIManager::GameOver(bool IsAction) {
    _isGame = false;
    const bool offersTime = !IsAction && _coin.covers(timePrice);
    // Also takes an open offer away when the pile reaches the line in the meantime.
    BuyPanel->setOn(offersTime);
    if (offersTime) playOnce(timeUpSound);
    else end(_score);

    reportScore(_score);
    shell().overScore->text = std::to_string(_score);
    shell().overBest->text = formatText(shell().bestText, keepBest(shell().bestKey, _score));
}

void ComUIManager::BuyCoin() {
    // The panel is asked first, so a call without an open offer spends nothing.
    if (!BuyPanel->on() || !_coin.spend(timePrice)) return;
    BuyPanel->setOn(false);
    playOnce(buySound);
    Timer += boughtSeconds;
    showClockAndCoins();
    _isGame = true;
}

void ComUIManager::declineOffer() {
    BuyPanel->setOn(false);
    end(_score);
}

// Whole coins only: 250 points bring 2. GameOver() can come more than once in a game, so the coins
// are not paid there.
void ComUIManager::destroyed() { _coin.add(_score / pointsACoin); }

}  // namespace match::fruit_merge
