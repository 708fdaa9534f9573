#include "games/runners/ball_rescue/ball_rescue.h"

#include "core/state/local_prefs.h"
#include "engine/base/format.h"
#include "engine/ui/canvas.h"
#include "games/kit/game_shell.h"
#include "games/kit/on_screen.h"
#include "games/kit/pops.h"

namespace runners::ball_rescue {

namespace {
constexpr const char* levelKey = "BallRescue_CURRENT_LEVEL";
constexpr float messageTime = 1, messageRise = 130, messagePlace = 150;
constexpr float coinTime = 0.67f, coinSwing = 160;

int currentLevel() { return std::max(LocalPrefs::GetInt(levelKey), 0); }
}  // namespace

void BallRescueGameView::started() {
    tower->scored.add(*this, [this](int points) { UpdateScore(points); });
    tower->coins.add(*this, [this](Vec3 from, int count) { take(from, count); });
    tower->failed.add(*this, [this] { end(score, false); });
    tower->won.add(*this, [this](bool isLocked) { GameWin(isLocked); });
    tower->shown.add(*this, [this] { goesOn ? shell().nextStage({}) : end(score, true); });
    ballRescue().coinsChanged.add(*this, [this](int) { UpdateCoins(); });
    tower->build(currentLevel(), m_Reward);
    tower->setPlaying(false);
    for (const auto& control : levelOnly) control->setOn(!m_Reward);
    txtCurrentLevel->text = startLevel->text = toText(currentLevel() + 1);
    txtNextLevel->text = toText(currentLevel() + 2);
    txtBestScore->text = formatText(shell().bestText, int(shell().best()));
    UpdateCoins();
}

void BallRescueGameView::StartGame() { shell().play(); }

void BallRescueGameView::begin(int) {
    if (!m_Reward) cars().SetNextCar();  // the one in the cage may have been bought
    const int id = cars().currentCar();
    if (id != tower->ballId()) tower->wear(id);
    tower->setPlaying(true);
    showScore(0);
}

void BallRescueGameView::frame() { imgProgress->value = 1 - tower->standing(); }

// ---- Points and coins

void BallRescueGameView::UpdateScore(int points) {
    showScore(score += points);
    keepBest(shell().bestKey, score);
    ShowMessage("+" + toText(points));
}

void BallRescueGameView::ShowMessage(const std::string& text) {
    if (lastMessage)
        destroy(Ref<Object>(lastMessage->object()));  // several in one fall would cover each other
    Ref<Text> made = lastMessage = copy(message, message->object().parent());
    made->text = text;
    made->object().setOn(true);
    const Vec2 place = placeOnScreen(tower->ballController->object()) + Vec2(messagePlace, 0);
    made->object().setPosition(worldPoint(made->object(), place));
    growIn(made->object(), 0.4f, 0.25f);
    moveBy(made->object(), {0, messageRise, 0}, messageTime).ease(Ease::OutQuad).thenDestroy();
}

// They are the child's at once; the counter shows them when they have arrived.
void BallRescueGameView::take(Vec3 from, int count) {
    flying += count;
    ballRescue().addCoins(count);
    Ref<Object> made = copy(coin, coin->parent());
    made->setOn(true);
    const Vec3 start = worldPoint(*made, flat(mainCamera()->toScreen(from))),
               goal = txtCoins.front()->object().find("Picture")->position();
    const Vec3 swing{(goal.x - start.x) * 0.5f + coinSwing, (goal.y - start.y) * 0.5f, 0};
    made->setPosition(start);
    moveAlong(*made, {start, start + swing, goal}, coinTime)
        .then(*this,
              [this, count] {
                  flying -= count;
                  UpdateCoins();
              })
        .thenDestroy();
}

void BallRescueGameView::UpdateCoins() {
    for (const auto& text : txtCoins) text->text = toText(ballRescue().coins() - flying);
}

// ---- The end

void BallRescueGameView::GameWin(bool isLocked) {
    BallRescueCarManager& manager = cars();
    if (!m_Reward) {
        LocalPrefs::SetInt(levelKey, currentLevel() + 1);
    } else if (const std::optional<int> freed = manager.nextCar(); freed && !manager.Locked(*freed)) {
        manager.SelectCar(*freed);
    }
    goesOn = m_Reward = isLocked;
}

void BallRescueGameView::ended(bool won) {
    if (won) againText->text = "下一关";
}

}  // namespace runners::ball_rescue
