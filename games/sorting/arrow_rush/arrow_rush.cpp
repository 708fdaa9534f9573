#include "games/sorting/arrow_rush/arrow_rush.h"

#include "engine/base/format.h"
#include "engine/ui/layout.h"
#include "engine/world/single.h"
#include "games/kit/score.h"
#include "games/sorting/arrow_rush/helper.h"
#include "games/sorting/arrow_rush/user_data.h"

namespace sorting::arrow_rush {
namespace {
constexpr float readyAfter = 0.1f;
constexpr float judgeAfter = 0.5f, winAfter = 1.15f;
constexpr float hurry = 2;
constexpr float movesSwell = 1.5f;
constexpr int priceOfMoves = 500, leastPrize = 50;
constexpr float tipTime = 2;
constexpr const char* audioKey = "ArrowRushAudio";
}  // namespace

// ---- Moves

void ArrowRushMovesHandler::SetUp(int moves) {
    _moves = moves;
    moveText->text = toText(_moves);
}

void ArrowRushMovesHandler::AddMoves(int moves) {
    SetUp(_moves + moves);
    moveText->object().setLocalScale(movesSwell);
}

void ArrowRushMovesHandler::frame() { ArrowRushHelper::settleScale(moveText->object()); }

// ---- The level

float ArrowRushLevelManager::SpeedFactor() { return I && I->_isGameFinished ? hurry : 1; }

bool ArrowRushLevelManager::CanClick() const {
    return _isGameStarted && !movesHandler->IsOutOfMoves() && !_isGameFinished && !_isPaused;
}

void ArrowRushLevelManager::created() {
    I = *this;
    level = std::exchange(again, {}).value_or(ArrowRushUserData::GetLastLevel());
}

void ArrowRushLevelManager::frame() {
    _stateTimer += frameTime();
    if (!_isGameReady) {
        if (_stateTimer >= readyAfter) OnGameReady();
        return;
    }
    const bool won = levelEntity->goalHandler->IsFinished();
    if (won) keepWin();
    if (!_isGameFinished && (won || movesHandler->IsOutOfMoves())) GameFinish();
}

int ArrowRushLevelManager::prize() const { return std::max(_collectedCoins, leastPrize); }

// At once, and what later arrows add as it comes: the course may end before the win's page.
void ArrowRushLevelManager::keepWin() {
    if (_paidCoins == prize()) return;
    keepBest(ArrowRushUserData::LAST_LEVEL, level + 1);
    ArrowRushUserData::AddCoins(float(prize() - std::exchange(_paidCoins, prize())));
}

void ArrowRushLevelManager::OnGameReady() {
    _isGameReady = true;
    _collectedCoins = 0;
    collectedCoinsText->text = "0";
}

void ArrowRushLevelManager::OnGameStart() {
    if (!_isGameReady || _isGameStarted) return;
    _isGameStarted = true;
    ArrowRushUIManager::Instance->showGame();
}

void ArrowRushLevelManager::AddCoins(int coins, Vec3 wp, Vec3 randomOffsetPos) {
    if (coins <= 0) return;
    for (int i = 0; i < coins; i++) copy(coinRewardTemplate)->Add(wp + randomOffsetPos * randomFloat());
    _collectedCoins += coins;
    collectedCoinsText->text = toText(_collectedCoins);
}

void ArrowRushLevelManager::GameFinish() {
    _isGameFinished = true;
    finish();
}

// The arrows of the last move may still win the level.
Routine ArrowRushLevelManager::finish() {
    while (levelEntity->goalHandler->busy()) co_await nextFrame();
    co_await seconds(judgeAfter);
    if (levelEntity->goalHandler->IsFinished()) {
        co_await seconds(winAfter);
        ArrowRushUIManager::Instance->ShowWin(prize());
    } else ArrowRushUIManager::Instance->MovePanel->setOn(true);
}

void ArrowRushLevelManager::OnAddMoreMoves(int moves) {
    ArrowRushUIManager& screen = *ArrowRushUIManager::Instance;
    if (ArrowRushUserData::GetCoins() < priceOfMoves) return screen.showTip();
    ArrowRushUserData::AddCoins(-priceOfMoves);
    movesHandler->AddMoves(moves);
    _isGameFinished = false;
    screen.MovePanel->setOn(false);
    playOnce(screen.buySound);
}

// ---- Panels

void ArrowRushUIManager::created() { claim(Instance, *this, Newcomer::leaves); }

void ArrowRushUIManager::started() {
    SetAudio();
    if (std::exchange(isStart, false)) startAtOnce();
}

Routine ArrowRushUIManager::startAtOnce() {
    MainPanel->setOn(false);
    co_await until([] { return ArrowRushLevelManager::I->IsGameReady(); });
    ArrowRushLevelManager::I->OnGameStart();
}

void ArrowRushUIManager::UpdateLevelText() {
    levelText->text = formatText("第{0}关", ArrowRushLevelManager::I->level + 1);
}

void ArrowRushUIManager::showGame() {
    UpdateLevelText();
    MainPanel->setOn(false);
    GamePanel->setOn(true);
}

void ArrowRushUIManager::showTip() {
    tipping.stop();
    tipping = tip();
}

Routine ArrowRushUIManager::tip() {
    TipText->setOn(false);  // so that it pops and sounds at each try
    TipText->setOn(true);
    co_await seconds(tipTime);
    TipText->setOn(false);
}

// The coins are paid already, and only fly.
void ArrowRushUIManager::ShowWin(int prize) {
    prizeText->text = "+" + toText(prize);
    WinPanel->setOn(true);
    layOutNow(object().root());
    coinCollectHandler->AddObjs(prize, NextButton->position(), Vec3(0));
}

void ArrowRushUIManager::BackHome(bool restart) {
    isStart = reopenScene(!restart) && restart;
    if (isStart) ArrowRushLevelManager::again = ArrowRushLevelManager::I->level;
}

void ArrowRushUIManager::NextLevel() {
    BackHome(true);
    ArrowRushLevelManager::again.reset();
}

void ArrowRushUIManager::SetAudio() {
    const bool heard = LocalPrefs::GetInt(audioKey, 1) == 1;
    setAppVolume(heard ? 1 : 0);
    ToggleMusic->setSilently(heard);
}

void ArrowRushUIManager::AudioControll() {
    LocalPrefs::SetInt(audioKey, ToggleMusic->checked);
    SetAudio();
}

}  // namespace sorting::arrow_rush
