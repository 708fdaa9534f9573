#include "games/theme/bird_flight/bird_flight.h"

#include "core/tools/input_tool.h"
#include "core/tools/utility_tool.h"
#include "games/kit/headset_choice.h"
#include "games/kit/stored_choice.h"
#include "games/theme/framework/theme_asset_load.h"

namespace theme::bird_flight {

namespace {
// The view runs ahead of the bird, and rises only when the bird flies high.
constexpr float viewAhead = 1.99f, viewBelow = 3.5f, viewRange = 2.4f, viewLift = 2, viewDepth = -10;
constexpr int themeGapLevel = 1;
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
}

void Bird_GameManager::frame() {
    if (GameState == Bird_GameState::GAMESTATE_None) return;

    // The bird waits for the first tap, and hangs in the air while the settings are open.
    const bool waits = GameState == Bird_GameState::GAMESTATE_MENU;
    if (waits && running() && InputTool::TapDown()) GameState = Bird_GameState::GAMESTATE_PLAYING;
    else if (waits || !running()) return Player->Freeze();

    if (Player->frozen()) Player->GetLife();
    if (!flying()) return;
    Player->Animate();
    if (InputTool::TapDown()) Player->Flap();
}

void Bird_GameManager::lateFrame() {
    if (!flying() || !running()) return;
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
    GameState = Bird_GameState::GAMESTATE_END;
    round.add(SoundCrash());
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
