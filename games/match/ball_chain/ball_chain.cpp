/*
 * Drives a scene in which a launcher shoots balls into a chain rolling along a path.
 * ZoomerGameSceneConfig lays out the level and hands the manager its Chain; each frame the manager
 * steps that chain together with the list of shots, turns its news into sounds and bursts, and
 * ends the game once the chain's state is no longer Game. What is drawn is kept apart from the
 * rules: sprites are looked up by ball id and follow the positions in the chain. The managers find
 * each other through static Instance references set in created(), so they are first used in
 * started() or later.
 */
#include "games/match/ball_chain/ball_chain.h"

#include "core/state/local_prefs.h"
#include "engine/base/curves.h"
#include "engine/base/format.h"
#include "engine/base/heading.h"
#include "engine/device/input.h"
#include "engine/draw/camera.h"
#include "engine/draw/particles.h"
#include "games/kit/game_shell.h"
#include "games/kit/host_level.h"
#include "games/kit/in_world.h"
#include "games/kit/sound_named.h"

namespace match::ball_chain {
namespace {
constexpr int ballsReady = 10, shotsReady = 3, effectsReady = 10;
constexpr float reloadSeconds = 0.2f, effectSeconds = 0.5f;
constexpr float glideSpeed = 18;   // balls a second: quicker than all rolling, so it only softens the jumps
constexpr float fadingRim = 0.3f;  // of the field, in which a shot that missed dwindles away

// The path without the corners that its points leave in tight bends.
std::vector<Vec3> softLine(const ZoomerMapConfig& path) {
    std::vector<Vec3> corners, line;
    for (Vec2 point : path.pathPointList) corners.push_back(deep(point));
    // Two steps for each stretch between points: 5 points give 8 steps and so 9 points on the
    // line. At least two points are needed, as the fraction below divides by the steps.
    const size_t steps = 2 * (corners.size() - 1);
    for (size_t i = 0; i <= steps; i++) line.push_back(pointOnPath(corners, float(i) / float(steps)));
    return line;
}
}  // namespace

// ---- The chain

void ZoomerGameManager::created() {
    Instance = *this;
    balls = BallLooks(makePool(ballTemplate, *ballParent, ballsReady));
}

void ZoomerGameManager::started() { ZoomerSoundManager::Instance->Play("FastMove"); }

Picture ZoomerGameManager::GetSpriteByBallType(ZoomerBallType type) const {
    // The cast also turns a negative type into a huge index, so whatever lies outside the list
    // gets an empty picture.
    return size_t(type) < ballTypeSpriteList.size() ? ballTypeSpriteList[size_t(type)] : Picture();
}

void ZoomerGameManager::StartBack() {
    // Play can be taken up again after a loss, but not after a win.
    if (chain.gameState == ZoomerGameState::Succ) return;
    chain.StartBack();
    ZoomerSoundManager::Instance->Play("FastMove");
    shell().play();
}

void ZoomerGameManager::frame() {
    if (running()) {
        const Chain::News news = chain.step(frameTime(), ZoomerShootBallManager::Instance->shootBallList);
        for (const std::string& sound : news.sounds) ZoomerSoundManager::Instance->Play(sound);
        for (const ZoomerBall& ball : news.removed)
            ZoomerFXManager::Instance->ShowDestroyFX(chain.mapConfig.GetPosition(ball.progress),
                                                     ball.ballType);
        if (chain.gameState != ZoomerGameState::Game) end(0, chain.gameState == ZoomerGameState::Succ);
    }
    // Also runs when the game does not, so that the balls finish gliding to their places.
    showChain();
}

void ZoomerGameManager::showChain() {
    for (const Chain::Piece& piece : chain.ballSegmentList)
        for (const ZoomerBall& ball : piece) {
            BallLooks::Look& look = balls.of(ball.id, ball.progress);
            // The gap sets the pace once it exceeds one ball: half a ball behind moves at 18 balls
            // a second, four behind at 72. Since progress is what glides, the sprite follows the
            // bends of the path.
            const float speed = glideSpeed * std::max(1.0f, std::abs(ball.progress - look.progress));
            look.progress = stepTowards(look.progress, ball.progress, speed * frameTime());
            look.sprite->picture = GetSpriteByBallType(ball.ballType);
            look.sprite->object().setPosition(chain.mapConfig.GetPosition(look.progress));
        }
    // Has to follow the loop: looks that no ball asked for in it belong to balls that are gone.
    balls.returnTheRest();
}

// ---- The level

void ZoomerGameSceneConfig::created() {
    int& level = ZoomerGameData::LevelIndex;
    // A level asked for counts once and is then forgotten; without one the last level stays. The
    // clamp turns a request for 12 among ten levels into 9, the last index, and needs at least one
    // level.
    level = std::clamp(std::exchange(levelAsked, {}).value_or(level), 0, int(mapConfigArr->size()) - 1);
    levelPlayed = level;
    for (Ref<Text>& text : levelTexts) text->text = formatText("第 {0} 关", level + 1);

    const size_t skin = LocalPrefs::GetInt(ZoomerGameData::skinKey);
    // A stored number outside the list, even a negative one, falls back to the first theme.
    const Theme& theme = (*zhutiSpriteArr)[skin < zhutiSpriteArr->size() ? skin : 0];
    zhuti->picture = findPicture(theme.picture);
    rim->color = theme.rim;
    groove->color = theme.groove;

    const Course& course = (*mapConfigArr)[level];
    const ZoomerMapConfig path = ZoomerMapConfig::of(course);
    gameManager->chain = Chain(path, level);
    shooter->setPosition(onField(course.launcher));
    cave->setPosition(path.GetPosition(0));
    hole->setPosition(path.pathPointList.back());
    // The three lines share the same points, so they lie exactly on each other.
    groove->points = arrows->points = rim->points = softLine(path);
}

// ---- The launcher and its shots

void ZoomerShooter::RefrashBallType() {
    // The + 1 lets Bomb itself be drawn, as the upper end is left out.
    curBallType = ZoomerBallType(randomInt(0, int(ZoomerBallType::Bomb) + 1));
    shootBall->picture = ZoomerGameManager::Instance->GetSpriteByBallType(curBallType);
    shootBall->object().setOn(true);
}

void ZoomerShooter::frame() {
    if (!ZoomerGameManager::Instance->running()) return;
    if (input.pointer.held) {
        const Vec2 way = pointerInWorld() - flat(object().position());
        // Shots leave along the launcher's up direction, hence the 90 degrees: a finger straight
        // above gives 90 - 90 = 0, no turn.
        object().setLocalAngles({0, 0, angleOf(way) - 90});
        shootBall->object().setTurn(mainCamera()->object().turn());  // its sign stays upright
    }
    if (input.pointer.up) Shoot();
}

void ZoomerShooter::Shoot() {
    // The visible ball doubles as the sign of being loaded. It is hidden by a shot and comes back
    // after 0.2 seconds, and lifting the finger in between does nothing.
    if (!shootBall->object().on()) return;
    ZoomerSoundManager::Instance->Play("Shoot");
    ZoomerShootBallManager::Instance->Shoot(curBallType, object());
    shootBall->object().setOn(false);
    punch(*body, {0, -0.08f, 0}, reloadSeconds, 2);
    after(reloadSeconds, [this] { RefrashBallType(); });
}

void ZoomerShootBallManager::created() {
    Instance = *this;
    shots = BallLooks(makePool(shotTemplate, object(), shotsReady));
}

void ZoomerShootBallManager::Shoot(ZoomerBallType type, const Object& launcher) {
    // The growing number gives each shot an id of its own, by which lateFrame finds its sprite.
    shootBallList.push_back({++fired, type, flat(launcher.position()), flat(launcher.up())});
}

void ZoomerShootBallManager::frame() {
    for (ZoomerShootBall& shot : shootBallList) shot.Move(frameTime());
    std::erase_if(shootBallList, [](const ZoomerShootBall& shot) { return shot.IsOutOfBounds(); });
}

void ZoomerShootBallManager::lateFrame() {
    for (const ZoomerShootBall& shot : shootBallList) {
        Sprite& sprite = *shots.of(shot.id).sprite;
        // The distance to the nearest edge on each axis; the smaller one sets the size. At 0.15
        // from an edge, half of the rim, the shot is drawn at half size.
        const Vec2 room = ZoomerShootBall::field - glm::abs(shot.position);
        sprite.picture = ZoomerGameManager::Instance->GetSpriteByBallType(shot.ballType);
        sprite.object().setPosition(shot.position);
        sprite.object().setLocalScale(partOf(0, fadingRim, std::min(room.x, room.y)));
    }
    shots.returnTheRest();
}

// ---- Effects and sounds

void ZoomerFXManager::created() {
    Instance = *this;
    destroyFXPool = makePool(effect, object(), effectsReady);
}

void ZoomerFXManager::ShowDestroyFX(Vec2 pos, ZoomerBallType type) {
    Ref<Object> burst = destroyFXPool.take([&](Object& one) {
        one.setPosition(pos);
        // Indexed without a check, so colors needs an entry for each type that can be removed from
        // the chain.
        one.get<Particles>()->setColor(colors[size_t(type)]);
    });
    destroyFXPool.giveBackAfter(burst, effectSeconds);
}

void ZoomerSoundManager::Play(const std::string& clipName) { playOnce(soundNamed(audioClips, clipName)); }

}  // namespace match::ball_chain
