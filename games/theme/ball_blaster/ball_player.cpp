#include "games/theme/ball_blaster/ball_player.h"

#include "core/tools/input_tool.h"
#include "engine/device/pointer.h"
#include "engine/draw/camera.h"
#include "engine/physics/body.h"
#include "engine/physics/events.h"
#include "games/kit/glasses.h"
#include "games/kit/in_world.h"
#include "games/kit/played_with.h"
#include "games/theme/ball_blaster/ball_blaster.h"
#include "games/theme/ball_blaster/ball_coin.h"
#include "games/theme/ball_blaster/ball_stone.h"

namespace theme::ball_blaster {

namespace {
constexpr float heightPart = -0.8f;
constexpr float breathSize = 0.04f, breathsASecond = 0.7f, pumpSize = 0.07f, pumpsASecond = 6;
constexpr float crashSeconds = 0.5f, crashTurn = 14;

Ball_GameManager& game() { return *Ball_GameManager::Instance; }
}  // namespace

// ---- Steering

void Ball_UniversalInput::frame() {
    _isPressed = input.pointer.held;
    if (_isPressed) _touchPositionX = pointerInWorld().x;
    if (!withPad() || !game().IsGameStarted) return;
    if (const float way = InputTool::LeftArrow() ? -1 : InputTool::RightArrow() ? 1 : 0) {
        _touchPositionX = game().Player->CheckBounds(_touchPositionX + way * MoveSpeed * frameTime());
        _isPressed = true;
    }
}

// ---- The cannon

void Ball_Player::created() {
    Ref<Camera> camera = mainCamera();
    const float reach = camera->halfSize().x - _boundOffset;
    _cameraBounds = camera->object().position().x + Vec2(-reach, reach);
    PosY = heightPart * camera->size / camera->aspect();
    stage->setPosition(Vec2(0, PosY));

    _bullets = Pool(_bulletTemplate, {},
                    {.pick = Pool::Pick::longestFree, .empty = Pool::Empty::giveNothing, .restore = false});
    _bullets.fill(_generatedBulletsCount);
    game().GameStartedEvent.add(*this, [this] { OnGameStarted(); });
}

void Ball_Player::Reloading(int skin) {
    if (behindGlasses()) barrel->color = randomEyeColor();  // its base is for both eyes
    Player_Base->picture = SkinGun.at(skin);
}

void Ball_Player::OnGameStarted() {
    if (_useInspectorValues) return;
    _shootPower = game().data().GetShootPower();
    _shootSpeed = game().data().GetShootSpeed();
}

void Ball_Player::frame() {
    if (!game().inPlay()) return;
    const float x =
        mix(object().position().x, game().UniversalInput->GetTouchPointX(), _movementSpeed * frameTime());
    object().setPosition(Vec2(CheckBounds(x), PosY));
    untilShot = untilShot > 0 ? untilShot - frameTime() : 0;  // what a slow frame runs over isn't lost
    if (game().UniversalInput->IsShootPressed() || (withPad() && InputTool::Tap())) Shoot();
}

void Ball_Player::Shoot() {
    if (untilShot > 0) return;
    // The game is balanced for whole frames at 60 a second.
    untilShot += (std::ceil(_shootSpeed * 60) + 1) / 60;
    _audioSource->play(_shotClip);
    if (_bullets.size() - _bullets.inUse().size() < _bulletPositions.size()) return;
    for (auto& point : _bulletPositions)
        _bullets.take(point->position())->get<Ball_Bullet>()->EnableMovement(_shootPower);
}

void Ball_Player::hitBy(Ball_Stone& stone) {
    stone.DisableMovement();
    _audioSource->play(_gameOverClip);
    punchTurn(object(), {0, 0, crashTurn}, crashSeconds);
    game().FinishGame();
}

void Ball_Player::overlapEnter(const Overlap& overlap) {
    if (game().IsGameFinished) return;
    if (Ref<Ball_Stone> stone = overlap.other.get<Ball_Stone>()) hitBy(*stone);
    else if (Ref<Ball_Coin> coin = overlap.other.get<Ball_Coin>()) {
        playOnce(_pickedUpCoinClip);
        CointPickedUpEvent(*coin);
        coin->OnPickedUp();
    }
}

void Ball_PlayerBase::frame() {
    IsShooting = game().inPlay() && game().UniversalInput->IsShootPressed();
    time += frameTime();
    auto wave = [&](float size, float aSecond) { return size * std::sin(2 * pi * aSecond * time); };
    const float stretch = IsShooting             ? wave(pumpSize, pumpsASecond)
                          : game().IsGameStarted ? 0
                                                 : wave(breathSize, breathsASecond);
    object().setLocalScale({1 - stretch, 1 + stretch, 1});
}

// ---- Bullets

void Ball_Bullet::EnableMovement(int power) {
    ShootPower = power;
    Ref<Sprite> sprite = get<Sprite>();
    if (!sprite->picture) sprite->picture = pick(game().BulletSprites);
    sprite->color = randomEyeColor();
    get<Body>()->velocity = _bulletVelocity;
}

void Ball_Bullet::overlapEnter(const Overlap& overlap) {
    if (overlap.other.tag == "Finish") Pool::giveBackToItsPool(object());
}

}  // namespace theme::ball_blaster
