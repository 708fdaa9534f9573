#include "games/tile_templates/hex_arrows/screens.h"

#include "engine/world/single.h"
#include "games/kit/levels_in_order.h"
#include "games/tile_templates/hex_arrows/hex_arrows.h"

namespace tile_templates::hex_arrows {
namespace {
constexpr int flyingCoins = 10, coinScatter = 15;
constexpr float coinFlightTime = 1.5f;

StrongestUIController& ui() { return *StrongestUIController::Instance; }
}  // namespace

void PlaySound(Clip clip) { ui().get<SoundSource>()->playOnce(ui().Clips.at(size_t(clip))); }

void StrongestUIController::created() { claim(Instance, *this, Newcomer::leaves); }

void StrongestUIController::started() {
    if (!std::exchange(isRestart, false)) return;
    MainPanel->setOn(false);
    GamePanel->setOn(true);
}

void StrongestUIController::showEnd(bool won) {
    // The last tile may arrive while one of these is open.
    SettingPanel->setOn(false);
    PurchasePanel->setOn(false);
    (won ? WinPanel : OverPanel)->setOn(true);
}

void StrongestUIController::UpdateCoinText() {
    AmountText->text = toText(game().puController->coins().amount());
}

void StrongestUIController::BtnRestartGame(bool isStart) {
    if (game().LoadGame()) isRestart = isStart;
}

void StrongestSelectPanel::started() {
    get<LevelGrid>()->show(game().LevelDatabase->AmountOfLevels(),
                           levelsInOrder(StrongestLevelController::LevelId()));
}

void StrongestSelectPanel::BtnSelectLevel(int number) {
    StrongestLevelController::CurrentLevelIndex = number - 1;
    object().setOn(false);
    ui().GamePanel->setOn(true);
}

void StrongestUIGame::started() {
    game().Init();
    game().puController->OnLevelStarted(StrongestLevelController::CurrentLevelIndex);
    ui().UpdateCoinText();
    levelText->text = formatText("第{0}关", StrongestLevelController::CurrentLevelIndex + 1);
    UpdateMovesText(level().MovesCount);
    level().MovesCountChanged.add(*this, [this](int moves) { UpdateMovesText(moves); });
}

void StrongestUIComplete::OnNextLevelButtonClicked() {
    nextLevelButton->usable = false;
    PlaySound(Clip::nextLevel);
    const int next = ++StrongestLevelController::CurrentLevelIndex;
    AnimateCoinsFlyAndCallback(
        [next] { ui().BtnRestartGame(next < game().LevelDatabase->AmountOfLevels()); });
}

void StrongestUIComplete::AnimateCoinsFlyAndCallback(std::function<void()> onAllAnimationsFinished) {
    Tween flight;
    for (int i = 0; i < flyingCoins; i++) {
        Ref<Object> flying = copy(coin, object());
        const Vec3 scatter(randomInt(-coinScatter, coinScatter), randomInt(-coinScatter, coinScatter), 0);
        flying->setLocalPosition(startPos->localPosition() + scatter * float(i));
        flight = moveTo(*flying, targetPos->position(), coinFlightTime).ease(Ease::OutQuad).thenDestroy();
    }
    flight.then(*this, std::move(onAllAnimationsFinished));
}

}  // namespace tile_templates::hex_arrows
