#include "games/theme/ball_blaster/ball_game_manager.h"

#include "core/state/local_prefs.h"
#include "core/tools/input_tool.h"
#include "core/tools/utility_tool.h"
#include "engine/draw/camera.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "games/kit/game_shell.h"
#include "games/kit/glasses.h"
#include "games/kit/in_world.h"
#include "games/kit/played_with.h"
#include "games/theme/ball_blaster/ball_player.h"
#include "games/theme/ball_blaster/ball_stone.h"
#include "games/theme/framework/theme_asset_load.h"

namespace theme::ball_blaster {

namespace {
using UtilityTool::StringUtility::ToKMB;

constexpr float handAfter = 1, handAfterBehindGlasses = 2;  // seconds without a hit
constexpr double knowsHow = 300;                            // points, in the best game so far
constexpr float ahead = 0.6f;                               // seconds that a child is behind the hand
constexpr float isThere = 0.8f;                             // units
constexpr float room = 3.5f;                                // units to where a stone comes down
constexpr float dangerous = 1.2f;                           // of a stone above the cannon
constexpr float wallsAt = 0.9f, wallsInHeadsetAt = 0.65f;   // of half the view's width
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
    sinceHit += frameTime();
    showHold();
}

bool Ball_GameManager::isNew() const { return shell().best() < knowsHow; }

// It goes along with a stone, for a child that is new or hits none. Behind glasses each eye shall find its
// stones by itself.
void Ball_GameManager::showHold() {
    if (!inPlay() || withPad() || inHeadset()) return hand->hide();
    const Vec2 cannon = flat(Player->object().position()), place(goodPlace(), cannon.y);
    const bool isAway = !input.pointer.held || std::abs(place.x - cannon.x) > isThere;
    const float patience = behindGlasses() ? handAfterBehindGlasses : isNew() ? 0 : handAfter;
    if (!isAway || sinceHit < patience) return hand->hide();
    if (hand->object().on()) hand->aim({pointOnScreen(place)});
    else hand->tap(pointOnScreen(place));
}

// Out of the way of what comes down there.
float Ball_GameManager::beside(float landing) const {
    const float cannon = Player->object().position().x, side = cannon < landing ? -room : room;
    const float place = landing + side;
    return Player->CheckBounds(place) == place ? place : Player->CheckBounds(landing - side);
}

// Under the nearest stone that breaks before it comes down, or else far from the first that does.
float Ball_GameManager::goodPlace() const {
    const Vec2 cannon = flat(Player->object().position());
    float best = cannon.x, nearest = 100, away = cannon.x, soonest = 100;
    for (auto& stone : findAll<Ball_Stone>()) {
        const Vec2 place = flat(stone->object().position()), speed = stone->get<Body>()->velocity;
        const float height = std::max(place.y - cannon.y - dangerous, 0.0f), g = -gravity().y;
        const float lands = (speed.y + std::sqrt(speed.y * speed.y + 2 * g * height)) / g;
        const float x = Player->CheckBounds(place.x + speed.x * ahead);
        if (lands < soonest) soonest = lands, away = beside(place.x + speed.x * lands);
        const bool breaks = float(stone->_hp) < (lands - ahead) * Player->hitsASecond();
        if (!breaks || std::abs(x - cannon.x) >= nearest) continue;
        nearest = std::abs(x - cannon.x);
        best = x;
    }
    return nearest < 100 ? best : away;
}

void Ball_GameManager::StartGame() {
    IsGameStarted = true;
    PanelHome->setOn(false);
    GameStartedEvent();
}

void Ball_GameManager::BulletHitStone(int damage) {
    sinceHit = 0;
    _currentScore = wholePart(double(_currentScore) + damage);
    shell().score->text = ToKMB(_currentScore);
}

// A theme's canvas keeps a second best score under its own key.
void Ball_GameManager::FinishGame() {
    IsGameFinished = true;
    GameFinishedEvent();
    const std::string key = data().SceneName("BestScore");
    end(_currentScore, earnsStars(LocalPrefs::GetInt(key)));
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
