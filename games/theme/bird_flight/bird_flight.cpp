#include "games/theme/bird_flight/bird_flight.h"

#include "core/tools/utility_tool.h"
#include "games/kit/headset_choice.h"
#include "games/kit/stored_choice.h"
#include "games/kit/tapped_game.h"
#include "games/theme/framework/theme_asset_load.h"

namespace theme::bird_flight {

namespace {
// The view runs ahead of the bird, and rises only when the bird flies high.
constexpr float viewAhead = 1.99f, viewBelow = 3.5f, viewRange = 2.4f, viewLift = 2, viewDepth = -10;
constexpr int themeGapLevel = 1;
constexpr int shownGaps = 5;
constexpr float soon = 0.35f, aboveGap = 0.3f;  // seconds, and units
constexpr int freeTries = 3;
constexpr float beforeGap = 2.5f, pauseTime = 0.7f;  // of a new try
}  // namespace

void Bird_GameManager::created() {
    Instance = *this;
    if (DropdownSkin) UtilityTool::UIUtility::SetDropdown(DropdownSkin, namesOf(SkinList));
}

void Bird_GameManager::begin(int level) {
    GameInit(SkinList.at(chosenOrDrawn(DropdownSkin, int(SkinList.size()))), level, level + 1);
}

void Bird_GameManager::GameInit(const Skin& skin, int gapLevel, int pointsEach) {
    _diffent = pointsEach;
    Player->SetSkinChar(skin.SkinList);
    for (auto& landscape : findAll<Landscape>()) landscape->dress(skin.Back);
    view->background = Landscape::skyOf(skin.Back);
    for (auto& pair : findAll<Bird_Pipe>()) {
        pair->dress(skin.Pipe);
        pair->SetUpOrDown(gapLevel);
    }
    GameState = Bird_GameState::GAMESTATE_MENU;
    tapHint->tap(*tapHint->way.front());
}

void Bird_GameManager::frame() {
    if (GameState == Bird_GameState::GAMESTATE_None) return;

    // The bird waits for the first tap, and hangs in the air while the settings are open.
    const bool waits = GameState == Bird_GameState::GAMESTATE_MENU;
    if (waits && running() && tappedGame()) {
        GameState = Bird_GameState::GAMESTATE_PLAYING;
        tapHint->hide();
    } else if (waits || !running()) {
        return Player->Freeze();
    }

    if (Player->frozen()) Player->GetLife();
    if (!flying()) return;
    Player->Animate();
    if (tappedGame()) Player->Flap();
    const bool shows = _score < shownGaps * _diffent && sinksTooLow();
    tapHint->keepTapping(shows ? tapHint->way.front() : nullptr);
}

// Soon, for the next gap: a child needs a moment to follow the hand.
bool Bird_GameManager::sinksTooLow() const {
    const float height = Player->rbSprite->object().position().y;
    return height + Player->rb->velocity.y * soon < nextPair()->object().position().y + aboveGap;
}

Ref<Bird_Pipe> Bird_GameManager::nextPair() const {
    const float bird = Player->rbSprite->object().position().x;
    Ref<Bird_Pipe> next;
    for (auto& pair : findAll<Bird_Pipe>())
        if (const float x = pair->object().position().x;
            x > bird - 1 && (!next || x < next->object().position().x))
            next = pair;
    return next;
}

void Bird_GameManager::lateFrame() {
    if (flying() && running()) followBird();
}

void Bird_GameManager::followBird() {
    const Vec3 bird = Player->rbSprite->object().position();
    const float height = std::clamp(bird.y - viewBelow, -viewRange, viewRange) + viewLift;
    view->object().setPosition(Vec3(bird.x + viewAhead, height, viewDepth));
}

void Bird_GameManager::AddScore() {
    _score += _diffent;
    showScore(_score);
}

void Bird_GameManager::Crash() {
    if (!flying()) return;
    Player->Tumble();
    if (_score == 0 && tries++ < freeTries) return tryAgain();
    GameState = Bird_GameState::GAMESTATE_END;
    round.add(SoundCrash());
}

// Before the first gap is flown through, a crash only leads back to the front of it.
void Bird_GameManager::tryAgain() {
    playOnce(hitMusic);
    GameState = Bird_GameState::GAMESTATE_None;
    Player->Freeze();
    tapHint->hide();
    round.add(after(pauseTime, [this] {
        Player->object().setPosition(nextPair()->object().position() - Vec3(beforeGap, 0, 0));
        followBird();
        GameState = Bird_GameState::GAMESTATE_MENU;
        tapHint->tap(*tapHint->way.front());
    }));
}

Routine Bird_GameManager::SoundCrash() {
    playOnce(hitMusic);
    co_await seconds(hitMusic.length());
    playOnce(dieMusic);
    co_await seconds(dieMusic.length());
    GameOver();
}

// ---- In a theme

void AdventurerGameManager::begin(int) {
    auto sprite = [](const char* name) { return ThemeAssetLoad::Instance->GetGameSprite(name); };
    GameInit({.SkinList = {sprite("Fly1"), sprite("Fly2"), sprite("Fly3")},
              .Back = sprite("Glass"),
              .Pipe = sprite("Pillar")},
             themeGapLevel, 1);
}

Routine AdventurerGameManager::SoundCrash() {
    co_await seconds(hitMusic.length());
    playOnce(hitMusic);
    co_await seconds(dieMusic.length());
    playOnce(dieMusic);
    GameOver();
}

}  // namespace theme::bird_flight
