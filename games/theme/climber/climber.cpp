/*
 * Holds the state and the score of a climb, while the tower makes the pieces and the player moves.
 * Pieces report back here: a tile that is given back brings a new one, points and a higher chance
 * of enemies, and a beaten enemy brings points. GameInit starts a run and EndGame closes it; the
 * theme's manager differs in its pictures, its fixed rates and a second record.
 */
#include "games/theme/climber/climber.h"

#include "core/tools/utility_tool.h"
#include "games/kit/score.h"
#include "games/kit/stored_choice.h"
#include "games/theme/framework/theme_asset_load.h"

namespace theme::climber {

namespace {
constexpr float themeEnemyStep = 0.02f;
constexpr float stepPause = 0.1f;  // tiles that come in a rush count as one
constexpr int enemyPoints = 10;
constexpr int sparkCount = 8;

float enemyStepAt(int level) { return level == 2 ? 0.04f : level == 1 ? 0.02f : 0.01f; }
}  // namespace

void Scribblehop_GameManager::created() {
    Instance = *this;
    // The theme's scene has no choice of skins, so the dropdown may be missing.
    if (DropdownSkin) UtilityTool::UIUtility::SetDropdown(DropdownSkin, namesOf(PlayerSkins));
}

void Scribblehop_GameManager::begin(int level) {
    const Skin& skin = PlayerSkins.at(DropdownSkin->chosen);
    // One picture serves both directions, and the last value has it mirrored for the left. Level 0
    // gives 1 point a tile, level 2 gives 3.
    GameInit({skin.PlatFormSkin, skin.MoveSkin, skin.MoveSkin, true}, level + 1, enemyStepAt(level));
}

void Scribblehop_GameManager::GameInit(Scribblehop_Player::Poses poses, int pointsEach, float enemyStep) {
    tilePoints = pointsEach;
    enemyProbabillity = enemyStep;
    tower->build();
    Player->object().setOn(true);
    Player->SetInitConfig(std::move(poses));
    // Comes last: until the state is RUNNING, addScore drops all points.
    gameState = Scribblehop_GameState::RUNNING;
}

void Scribblehop_GameManager::AddInActiveObjectToPool(Object& piece, Scribblehop_ObjectType type) {
    tower->pool(type).giveBack(piece);
    // One tile out, one tile in, so the number of tiles in the tower stays the same.
    if (type == Scribblehop_ObjectType::Tile) CreateTile();
}

void Scribblehop_GameManager::CreateTile() {
    if (gameState == Scribblehop_GameState::GAMEOVER) return;
    tower->grow();
    // Of two tiles at 5.00 and 5.05 seconds only the first raises the chance of enemies, but both
    // give points.
    if (gameTime() - lastTime > stepPause) {
        lastTime = gameTime();
        tower->Advance.enemyProbabillity += enemyProbabillity;
    }
    addScore(tilePoints);
}

void Scribblehop_GameManager::CoinTaken(Vec3 place) {
    TextGameCoin->text = std::to_string(++Coin);
    PlaySound(coinSound);
    sparkle(place);
}

void Scribblehop_GameManager::EnemyShot(Vec3 place) {
    addScore(enemyPoints);
    sparkle(place);
}

// A shot that is still under way at the end changes no result.
void Scribblehop_GameManager::addScore(int points) {
    if (gameState == Scribblehop_GameState::RUNNING) showScore(Score += points);
}

void Scribblehop_GameManager::sparkle(Vec3 place) {
    sparks->object().setPosition(place);
    sparks->emit(sparkCount);
}

void Scribblehop_GameManager::EndGame() {
    // Several enemies can touch the player at once; only the first call may report the end.
    if (gameState == Scribblehop_GameState::GAMEOVER) return;
    gameState = Scribblehop_GameState::GAMEOVER;
    PlaySound(coinSound);
    sparkle(Player->object().position());
    Player->object().setOn(false);
    end(Score);
}

// ---- In a theme

void ThemeScribblehopGameManager::begin(int) {
    auto sprite = [](const char* name) { return ThemeAssetLoad::Instance->GetGameSprite(name); };
    tower->bullet->get<Sprite>()->picture = BulletBtnImage->picture = sprite("Bullet");
    GameInit({sprite("Jump"), sprite("LeftJump"), sprite("RightJump")}, 1, themeEnemyStep);
}

// Kept under a key of its own, beside the record that the scene's name gives.
void ThemeScribblehopGameManager::ended(bool) { keepBest("TScribblehophistory", Score); }

}  // namespace theme::climber
