/*
 * Runs the levels: it sets a goal, deals a board, and turns the board's events into points,
 * sounds, sparks and the end of a level. created() subscribes to the board once; begin() then sets
 * up whichever level currentLevel names. A pop raises the score and lowers the goal, and the last
 * event of a level compares what is left of the goal with zero. The labels count towards their
 * values frame by frame, so they may lag behind the real numbers.
 */
#include "games/match/group_popping/group_popping.h"

#include "games/kit/game_shell.h"
#include "games/kit/glasses.h"
#include "games/kit/interval.h"
#include "games/kit/score.h"
#include "games/kit/stored_choice.h"

namespace match::group_popping {

namespace {
constexpr int pointsAnItem = 10;
constexpr int sparedALevel = 4;   // items that may be left over
constexpr int bonusAnItem = 5;    // beyond the goal, times the level
constexpr int emptiedFactor = 5;  // of that bonus, when nothing is left
constexpr int explosionsAhead = 10;
constexpr float stepsPerSecond = 60;  // of a number that counts
constexpr float swellTime = 0.25f, swellTo = 1.5f, explodeTime = 0.6f;
}  // namespace

void P_S_GameLogic::created() {
    GameBoard->OnGameBoardChange.add(*this, [this](const auto& eventData) { HandleBoardChange(eventData); });
    explosions = Pool(ExplodeParticle, ExploderContainer, {.pick = Pool::Pick::lastReturned});
    explosions.fill(explosionsAhead);
    DropdownSkin->setOptions(namesOf(GameSpritesManager->GSList));
    currentLevel = StartingLevel;
}

// A new game opens the scene anew, so whatever begins a second time is a next level and keeps the score.
void P_S_GameLogic::begin(int) {
    ScoreValue->SetValue(score);
    LevelValue->SetValue(currentLevel);
    GameboardSetup();
}

void P_S_GameLogic::NextLevel() {
    // Raised before play, since begin() takes the label, the goal and the number of kinds from it.
    currentLevel++;
    shell().play();
}

void P_S_GameLogic::GameboardSetup() {
    // On a board of 13 by 11, level 1 asks for 143 - 4 = 139 items and level 2 for 135. From level
    // 36 on the goal starts below 0, hence the limit on the label.
    goal = GameBoard->BoardWidth * GameBoard->BoardHeight - sparedALevel * currentLevel;
    GoalValue->SetValue(std::max(goal, 0));
    GameBoard->SetupBoard(GameSpritesManager->GSList.at(DropdownSkin->chosen).SpritesList, currentLevel + 1);
}

void P_S_GameLogic::HandleBoardChange(const P_S_GameBoardEventData& eventData) {
    switch (eventData.EventType) {
        case P_S_GameBoardEventType::GAME_ITEMS_MATCHED:
            return pop(eventData.RelatedItems);
        case P_S_GameBoardEventType::LEVEL_CLEARED:
            return finishLevel();
        case P_S_GameBoardEventType::GAME_ITEMS_NO_MATCH:
            punchTurn(eventData.ClickedItem->sprite->object(), {0, 0, 20}, 0.4f);
            soundManager->PlaySound("matchfail");
    }
}

void P_S_GameLogic::pop(const std::vector<Ref<P_S_GameBoardItem>>& items) {
    // Three items bring 30 points and lower the goal by 3. The goal itself may fall below 0, and
    // finishLevel() pays the bonus from that surplus; just the label stops at 0.
    score += pointsAnItem * int(items.size());
    ScoreValue->SetValue(score);
    reportProgress(score);
    goal -= int(items.size());
    GoalValue->SetValue(std::max(goal, 0));
    for (auto& item : items)
        explosions.take(item->object().position())->get<P_S_SpriteExplodeFX>()->burst(*item->sprite);
    soundManager->PlaySound("matchsuccess");
}

void P_S_GameLogic::finishLevel() {
    if (goal < 0) {
        const bool emptied = GameBoard->GetRemainingItemCount() == 0;
        // With the goal at -5 on level 2 the bonus is 5 * 5 * 2 = 50. An emptied board of that
        // level ends at -8 and brings 8 * 5 * 2 * 5 = 400. A goal of exactly 0 passes without a
        // bonus.
        score += -goal * bonusAnItem * currentLevel * (emptied ? emptiedFactor : 1);
        ScoreValue->SetValue(score);
    }
    const bool passed = goal <= 0;
    soundManager->PlaySound(passed ? "levelsuccess" : "gameover");
    GameOver(passed);
}

void P_S_GameLogic::GameOver(bool tf) {
    Button_Next->setOn(tf);
    lostWays->setOn(!tf);
    end(score, tf);
}

// ---- Labels, sounds and sparks

void P_S_LabelValueIndicator::SetValue(int newValue) {
    targetIntValue = newValue;
    // In other cases frame() moves the shown number.
    if (newValue == 0 || IntIncrement == 0) show(newValue);
}

void P_S_LabelValueIndicator::frame() {
    if (currIntValue == targetIntValue) return;
    const int next = currIntValue + IntIncrement * timesDue(sinceStep, stepsPerSecond);
    // The limit stops the count at its target and also makes the jump against the sign: from 139
    // to 136 a step of 1 gives min(140, 136) = 136 at once, while a step of -1 passes through 138.
    show(IntIncrement < 0 ? std::max(next, targetIntValue) : std::min(next, targetIntValue));
}

void P_S_LabelValueIndicator::show(int value) {
    currIntValue = value;
    if (ValueText) ValueText->text = std::to_string(value);
}

void P_S_SoundManager::PlaySound(std::string_view soundid) {
    Ref<SoundSource> audioSource = get<SoundSource>();
    // Without a source on this object the game stays silent; an unknown id plays nothing either.
    if (!audioSource) return;
    if (soundid == "matchsuccess") audioSource->play(MatchSuccessSound);
    else if (soundid == "matchfail") audioSource->play(MatchFailSound);
    else if (soundid == "levelsuccess") audioSource->play(LevelSuccessSound);
    else if (soundid == "gameover") audioSource->play(GameOverSound);
}

void P_S_SpriteExplodeFX::burst(const Sprite& item) {
    giveToEye(object(), item.color);
    sprite->picture = item.picture;
    // Sets the alpha again too, which the fade of an earlier burst took to 0.
    sprite->color = item.color;
    scaleTo(sprite->object(), swellTo, swellTime).ease(Ease::OutQuad);
    change(*sprite, sprite->color.a, 0, swellTime);
    sparks->play();
    // Longer than the swelling and fading, so that the sparks have time to fly before the object
    // goes back to its pool.
    after(explodeTime, [this] { Disable(); });
}

}  // namespace match::group_popping
