/*
 * A round is run here from the prepare panel to the crash: points are counted, levels rise with
 * them, and walls, texts, voice and slow motion follow. intro() sets the mode, which decides which
 * of the two scores counts; begin() resets the scores and announces the start to the obstacles.
 * Points come in through collect(), SetProgresivePoint() or the timer, and passes() then moves
 * lastLevel on, by which speed, progress and texts are found. GameOver() sets the level back for
 * the next round.
 */
#include "games/jump/speed_box/speed_box.h"

#include "engine/base/random.h"
#include "engine/ui/parts/motions.h"
#include "games/jump/speed_box/effects.h"
#include "games/jump/speed_box/events.h"
#include "games/jump/speed_box/obstacles.h"
#include "games/jump/speed_box/touches.h"
#include "games/jump/speed_box/tunnel.h"

namespace jump::speed_box {

namespace {
constexpr float firstTimePoints = 1;  // seconds
constexpr float voiceAfter = 1;       // real seconds
constexpr float firstTextFor = 1.5f, textFor = 3;
constexpr float fadeLong = 2, fadeShort = 1.5f;
constexpr float slowFor = 2, slowScale = 0.1f;  // at each new level
constexpr float pressedSize = 0.88f;            // of a sign
enum Shake { passed = 0, crashed = 1, collected = 4 };

Tween fade(Text& text, float goal, float seconds) {
    // Starts from the present alpha, so a fade that is interrupted goes on without a jump. Slow
    // motion begins together with a level's text and mustn't stretch it.
    return change(text, text.color.a, goal, seconds).unscaled().alone();
}
}  // namespace

void SpeedBox_GameManager::created() {
    // GameOver() puts the box back here.
    startPlace = SpeedBox_PlayerController::Instance().object().position();
    for (auto& text : {LevelText, SubLevelText}) text->color.a = 0;
    SpeedBox_Stylish::Instance().WallHorizonatalMatTexyrue();
}

Task<> SpeedBox_GameManager::intro() {
    // Has to be known before AwakeInit(), which asks for the mode to choose the space between
    // sequences.
    mode = shell().level() == 1 ? SpeedBox_GameMode::PickUp : SpeedBox_GameMode::Free;
    SpeedBox_Stylish::Instance().WallHorizonatalMatTexyrue();
    SpeedBox_ObstaclesManager::Instance().AwakeInit();
    PanelPrepare->open();
    co_await until([page = PanelPrepare] { return !page->object().on(); });
}

void SpeedBox_GameManager::StartGame() { PanelPrepare->close(); }

void SpeedBox_GameManager::begin(int) {
    const bool collecting = mode == SpeedBox_GameMode::PickUp;
    shell().bestKey = collecting ? "SpeedBoxPickUpHistory" : "SpeedBoxFreeHistory";
    SpeedBox_PlayerController::Instance().object().setOn(true);
    SpeedBox_Event::Global.OnStartPlay();
    SpeedBox_ChangerManager::Instance().Change(SpeedBox_LevelSides::Down, false, false);
    points = progresiveScore = 0;
    VoiceSource->clip = Levels.front().m_AudioClip;
    VoiceSource->restartAfter(voiceAfter);
    // Only free play gives points for time.
    if (!collecting) round.add(every(firstTimePoints, RateTimeScore, [this] { addTimePoints(); }));
    showScore(0);
    shell().score->get<HopOnChange>()->setOn(collecting);  // it grows all the time in free play
    showProgress();
    // Sets the obstacles' score back to 0, and also counts as one step towards their next
    // sequence.
    SpeedBox_Event::Global.OnPoint(0);
    SpeedBox_Stylish::Instance().ChangeStyle(0);
    ShowLevelText(firstTextFor);
}

void SpeedBox_GameManager::frame() {
    const float way =
        SpeedBox_ObstaclesManager::Instance().unitsPerSecond(GetLevelSpeed()) * frameTime() / pictureLength;
    for (Material& wall : LevelMats) wall->pictureOffset.y = std::fmod(wall->pictureOffset.y + way, 1.0f);
    showTouches();
}

void SpeedBox_GameManager::showTouches() {
    // All are set back each frame, so a lifted finger needs no handling of its own. signs must
    // have the order of Third.
    for (auto& sign : signs) sign->setLocalScale(1);
    if (!SpeedBox_PlayerController::Instance().CanControll) return;
    for (Third third : thirdsHeld()) signs[size_t(third)]->setLocalScale(pressedSize);
}

// ---- Points

void SpeedBox_GameManager::collect() {
    if (!running()) return;
    showScore(++points);
    SpeedBox_Event::Global.OnPoint(points);
    playOnce(pointSound);
    if (passes(&SpeedBox_LevelInfo::PointsNeeded)) OnSpeedLevel();
    // Comes after passes(), since a new level changes both ends of the bar.
    showProgress();
    SpeedBox_Shaker::Instance().Do(Shake::collected);
}

void SpeedBox_GameManager::addTimePoints() {
    // The fraction is dropped, so 6.9 counts as 6.
    addProgress(int(randomFloat(PerSecondPoints.x, PerSecondPoints.y)));
}

void SpeedBox_GameManager::SetProgresivePoint(int more) {
    if (!running() || mode != SpeedBox_GameMode::Free) return;
    playOnce(progresivePointSound);
    addProgress(more);
    SpeedBox_Shaker::Instance().Do(Shake::passed);
}

void SpeedBox_GameManager::addProgress(int more) {
    progresiveScore += more;
    showScore(progresiveScore);
    if (passes(&SpeedBox_LevelInfo::ProgresiveNeeded)) OnSpeedLevel();
    showProgress();
}

// ---- Levels

// The last level has no next one.
bool SpeedBox_GameManager::passes(int SpeedBox_LevelInfo::*needed) {
    // Exactly the needed points aren't enough: with 5 needed, the sixth point ends the level. One
    // call moves on by one level at most, however many points came at once.
    if (lastLevel + 1 >= int(Levels.size()) || Levels[lastLevel].*needed >= score()) return false;
    lastLevel++;
    return true;
}

void SpeedBox_GameManager::OnSpeedLevel() {
    const SpeedBox_LevelInfo& level = Levels[lastLevel];
    SpeedBox_Stylish::Instance().WallHorizonatalMatTexyrue();
    // A level with a smaller number doesn't bring easier obstacles back.
    obstacleLevel = std::max(obstacleLevel, level.ObstaclesLevel);
    ShowLevelText(textFor);
    SpeedBox_SlowMotion::Instance().DoSlow(slowFor, slowScale, true);
    // begin() has set style 0, so the first new level gets style 1.
    if (level.isNewLevel) SpeedBox_Stylish::Instance().ChangeStyle(++CurrentCompleteLevel);
    // Without a clip of its own, a level lets the earlier one play on.
    if (!level.m_AudioClip) return;
    VoiceSource->clip = level.m_AudioClip;
    VoiceSource->restartAfter(voiceAfter);
}

// While collecting, the speed of a level comes when its own points are passed.
int SpeedBox_GameManager::GetLevelSpeed() const {
    // With 5 and 10 points needed, six points make the second level but keep the first one's
    // speed; eleven bring the second's. The search below relies on PointsNeeded rising from level
    // to level.
    if (mode == SpeedBox_GameMode::Free) return Levels[lastLevel].Speed;
    int speed = Levels.front().Speed;
    for (const SpeedBox_LevelInfo& level : Levels)
        if (level.PointsNeeded < points) speed = level.Speed;
    return speed;
}

void SpeedBox_GameManager::showProgress() {
    const auto needed = mode == SpeedBox_GameMode::Free ? &SpeedBox_LevelInfo::ProgresiveNeeded
                                                        : &SpeedBox_LevelInfo::PointsNeeded;
    const int from = lastLevel > 0 ? Levels[lastLevel - 1].*needed : 0;
    const int length = Levels[lastLevel].*needed - from;
    // With 5 needed before and 15 now, a score of 9 gives (9 - 5) / 10 = 0.4. A level without
    // length shows a full bar instead of dividing by zero.
    toNextLevel->value = length > 0 ? std::clamp(float(score() - from) / float(length), 0.0f, 1.0f) : 1;
}

void SpeedBox_GameManager::ShowLevelText(float seconds) {
    const SpeedBox_LevelInfo& level = Levels[lastLevel];
    const bool alone = level.SubName.empty();
    LevelText->text = level.Name;
    fade(*LevelText, 1, alone ? fadeLong : fadeShort);
    // The old words stay when there are no new ones, as they may still be fading out.
    if (!alone) SubLevelText->text = level.SubName;
    fade(*SubLevelText, alone ? 0 : 1, fadeLong);
    // The timer of an earlier text would hide this one too soon.
    hiding.stop();
    hiding = hideIn(seconds);
}

Routine SpeedBox_GameManager::hideIn(float seconds) {
    co_await realSeconds(seconds);
    HideLevelText();
}

void SpeedBox_GameManager::HideLevelText() {
    fade(*LevelText, 0, fadeLong);
    fade(*SubLevelText, 0, fadeShort);
}

// ---- The end

void SpeedBox_GameManager::GameOver() {
    // Of several crashes in one round, the first one counts.
    if (!running()) return;
    auto& player = SpeedBox_PlayerController::Instance();
    // Read before the points are cleared below; while collecting, it would be 0 afterwards.
    const int reached = score();
    playOnce(crashSound);
    SpeedBox_Event::Global.OnFailGame();
    SpeedBox_Shaker::Instance().Do(Shake::crashed);
    lastLevel = points = CurrentCompleteLevel = 0;
    player.object().setPosition(startPlace);
    HideLevelText();
    end(reached);
}

}  // namespace jump::speed_box
