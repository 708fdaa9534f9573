#include "games/physics_drawing/line_rescue/line_rescue.h"

#include "core/state/game_static.h"
#include "core/state/local_prefs.h"
#include "engine/base/format.h"
#include "games/kit/game_shell.h"
#include "games/kit/host_level.h"

namespace physics_drawing::line_rescue {
namespace {
constexpr int hintPrice = 100;
constexpr float signSeconds = 1.5f;

constexpr int usualBonus = 10;  // paid at the win; the page after it may give more
constexpr float pointReached = 0.02f;
constexpr float gemFlight = 0.15f, gemInterval = 0.1f, afterGems = 0.5f;

Purse gems() { return Purse(gemsKey); }
}  // namespace

void LineRescueGameManager::created() {
    instance = *this;
    if (levelAsked) LocalPrefs::SetInt(currentLevelKey, *std::exchange(levelAsked, {}));
    levelIndex = std::max(LocalPrefs::GetInt(currentLevelKey), 0);
    if (levelIndex >= int(Levels->size())) LocalPrefs::SetInt(currentLevelKey, levelIndex = 0);
}

void LineRescueGameManager::begin(int) {
    levelPlayed = levelIndex;
    timer = cownDownTimer;
    mLevel->lay(level(), levelIndex);
    if (!mLevel->levelQuestion.empty()) questionTxt->text = mLevel->levelQuestion;
    levelTxt->text = formatText("第{0}关", levelIndex + 1);
    ShowGems(gems().amount());
    drawing->setOn(true);
}

void LineRescueGameManager::frame() {
    if (!running() || !startTimer || isWin) return;
    timer -= frameTime();
    timerText->text = toText(int(std::ceil(std::max(timer, 0.0f))));
    if (timer <= 0) CheckResult();
}

void LineRescueGameManager::StartToCheckWin() {
    startTimer = true;
    questionTxt->object().setOn(false);
    timerText->object().setOn(true);
}

void LineRescueGameManager::CheckResult() {
    isWin = true;
    timerText->object().setOn(false);
    const bool lost = mLevel->failTrigger ? mLevel->failTrigger->failLevel : mLevel->mainPlayer->isDie;
    playOnce(lost ? failAudio : winAudio);
    if (lost) {
        ShowFailIE();
        return;
    }
    LocalPrefs::SetInt(currentLevelKey, levelIndex + 1);
    gems().add(usualBonus);
    winTick->setOn(true);
    round.end();
    mLevel->mainPlayer->rejoice();
    end(0, true);
}

Routine LineRescueGameManager::ShowFailIE() {
    failTick->setOn(true);
    co_await seconds(signSeconds);
    failTick->setOn(false);
    co_await until([] { return !GameStatic::IsGameVRPause; });
    LoadScene(false);
}

// The same level with a fresh line.
void LineRescueGameManager::Continue() {
    if (!startTimer) LoadScene(false);
}

// Nobody pays for it twice, or once the line is drawn.
void LineRescueGameManager::ShowHint() {
    if (startTimer || mLevel->hintObj->object().on() || !gems().spend(hintPrice)) return;
    ShowGems(gems().amount());
    playOnce(CoinGet);
    mLevel->hintObj->object().setOn(true);
}

void LineRescueGameManager::ShowGems(int count) {
    for (Ref<Text>& text : gemsTxt) text->text = toText(count);
}

// ---- The page after a win

float LineRescueUIWin::ratioAt(float x) {
    struct Part {
        float until, ratio;
    };
    constexpr Part parts[] = {{-227, 1}, {-126, 1.5f}, {-40, 2}, {38.5f, 3}, {125.5f, 2}, {226.5f, 1.5f}};
    for (const Part& part : parts)
        if (x <= part.until) return part.ratio;
    return 1;
}

void LineRescueUIWin::started() { bonusIndify->setLocalPosition(deep(points[startingPoint])); }

void LineRescueUIWin::frame() {
    const Vec2 at = flat(bonusIndify->localPosition());
    if (glm::distance(at, points[i]) <= pointReached) i = (i + 1) % int(points.size());
    const Vec2 way = points[i] - at;
    const float left = glm::length(way), step = std::min(speed * frameTime(), left);
    if (step > 0) bonusIndify->setLocalPosition(deep(at + way / left * step));
    ratioBonus = ratioAt(bonusIndify->localPosition().x);
    UpdateBonusCoin();
}

void LineRescueUIWin::UpdateBonusCoin() {
    bonusCoin = int(std::ceil(ratioBonus * usualBonus));
    bonusCoinTxt->text = "+" + toText(bonusCoin);
}

// Stored at once: a course may end before the last gem has landed.
void LineRescueUIWin::NextLevel() {
    if (std::exchange(collected, true)) return;
    nextBtn->get<Button>()->usable = false;
    speed = 0;
    gems().add(bonusCoin - usualBonus);
    SpawnGemsIE();
}

Routine LineRescueUIWin::SpawnGemsIE() {
    const int had = gems().amount() - bonusCoin;
    for (int count = 1; count <= bonusCoin; count++) {
        Ref<Object> gem = copy(uiGemTemplate, gemRoot);
        gem->setLocalPosition(deep(gemPoints[0]));
        moveLocalTo(*gem, deep(gemPoints[1]), gemFlight)
            .then(*this,
                  [this, shown = had + count] {
                      LineRescueGameManager::instance->ShowGems(shown);
                      playOnce(gemSound);
                  })
            .thenDestroy();
        co_await seconds(gemInterval);
    }
    co_await seconds(afterGems);
    co_await until([] { return !GameStatic::IsGameVRPause; });
    LineRescueGameManager::instance->LoadScene(false);
}

}  // namespace physics_drawing::line_rescue
