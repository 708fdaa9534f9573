#include "games/theme/ball_blaster/ball_blaster.h"

#include "core/tools/input_tool.h"
#include "core/tools/utility_tool.h"
#include "engine/draw/camera.h"
#include "engine/physics/collider.h"
#include "games/kit/game_shell.h"
#include "games/kit/glasses.h"
#include "games/kit/in_world.h"
#include "games/kit/played_with.h"
#include "games/theme/ball_blaster/ball_player.h"
#include "games/theme/framework/theme_asset_load.h"

namespace theme::ball_blaster {

namespace {
using UtilityTool::StringUtility::ToKMB;

constexpr float wallsAt = 0.9f, wallsInHeadsetAt = 0.65f;  // of half the view's width
}  // namespace

void Ball_GameManager::created() { Instance = *this; }

void Ball_GameManager::begin(int) {
    PanelHome->setOn(true);
    dress();
}

void Ball_GameManager::dress() { Player->Reloading(DropdownSkin ? DropdownSkin->chosen : 0); }

void ThemeBallGameManager::dress() {
    Player->Player_Base->picture = ThemeAssetLoad::Instance->GetGameSprite("Player");
    BulletSprites = {ThemeAssetLoad::Instance->GetGameSprite("Bullet")};
}

void Ball_GameManager::frame() {
    const bool pressed = UniversalInput->IsPointerDown() || (inHeadset() && InputTool::TapDown());
    if (pressed && running() && !IsGameStarted) StartGame();
}

void Ball_GameManager::StartGame() {
    IsGameStarted = true;
    PanelHome->setOn(false);
    GameStartedEvent();
}

void Ball_GameManager::BulletHitStone(int damage) {
    _currentScore = wholePart(double(_currentScore) + damage);
    shell().score->text = ToKMB(_currentScore);
    reportProgress(_currentScore);
}

// A theme's canvas keeps a second best score under its own key.
void Ball_GameManager::FinishGame() {
    IsGameFinished = true;
    GameFinishedEvent();
    const std::string key = data().SceneName("BestScore");
    end(_currentScore);
    shell().overScore->text = ToKMB(_currentScore);
    shell().overBest->text = formatText(shell().bestText, ToKMB(keepBest(key, _currentScore)));
}

void Ball_CameraFollowOnGameStarted::started() {
    Ball_GameManager::Instance->GameStartedEvent.add(*this, [this] {
        const float way = glm::distance(object().localPosition(), _desiredPosition);
        moveLocalTo(object(), _desiredPosition, way / _followSpeed);
    });
}

void Ball_BoundsGenerator::created() {
    Ref<Camera> camera = get<Camera>();
    const Vec2 half = camera->halfSize();
    const float thickness = _boundTemplate->get<BoxCollider>()->size.x;
    const float x = (inHeadset() ? wallsInHeadsetAt : wallsAt) * (half.x + thickness / 2);
    for (float side : {-1.0f, 1.0f}) {
        Ref<Object> wall = copy(_boundTemplate, object());
        wall->get<BoxCollider>()->size.y = 2 * half.y;
        wall->setPosition(deep(flat(object().position()) + Vec2(side * x, 0)));
    }
    // An eye has only half a screen, so it looks closely at what lies between the walls.
    if (inHeadset()) camera->size *= x / half.x;
}

}  // namespace theme::ball_blaster
