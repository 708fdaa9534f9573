#include "games/jump/helix_drop/tower.h"

#include <numeric>

#include "core/tools/input_tool.h"
#include "engine/base/random.h"
#include "engine/device/window.h"
#include "engine/draw/animator.h"
#include "engine/physics/collider3d.h"
#include "engine/physics/physics.h"
#include "games/kit/played_with.h"

namespace jump::helix_drop {

namespace {
constexpr float blockAngle = 30;
constexpr float ballAngle = 180;               // it bounces on the viewer's side
constexpr float ballReach = 11;                // to either side, as seen from the pole
constexpr float burrReach = 42;                // with its rolling, to where it touches the ball
constexpr float angleStep = 3, leastWay = 15;  // for a hand that trembles
constexpr float breakTime = 1;                 // seconds
constexpr float breakSpeed = 100;              // outward
constexpr Vec3 breakSpin{45, 90, 20};
constexpr float easyStep = 15, midStep = 17.5f, hardStep = 18;  // from layer to layer
constexpr float poleWidth = 9.9f, poleTop = 90;
constexpr float slowing = 5, swing = 6;
constexpr size_t rememberedSteps = 4;
constexpr int layersInSight = 3;
}  // namespace

// ---- A layer

void Ring::created() {
    for (size_t i = 0; i < blocks.size(); i++) {
        const char kind = blocks[i];
        const Ref<Object> block = kind == 'o'   ? wood
                                  : kind == 'x' ? thorns
                                  : kind == 'b' ? burr
                                                : Ref<Object>();
        if (block) copy(block, Ref<Object>(object()))->setLocalAngles({0, blockAngle * float(i), 0});
    }
}

std::string Ring::under(float angle) const {
    std::string found;
    for (float side : {-ballReach, 0.0f, ballReach}) {
        const float place = ballAngle - angle - object().localAngles().y + side;
        found += blocks[size_t(wrapped(place + blockAngle / 2, 360) / blockAngle) % blocks.size()];
    }
    return found;
}

bool Ring::opensAt(float angle) const { return under(angle) == "..."; }

bool Ring::carriesAt(float angle) const {
    const float place = ballAngle - angle - object().localAngles().y;
    for (size_t i = 0; i < blocks.size(); i++)
        if (blocks[i] == 'b' && std::abs(wrapped(place - blockAngle * float(i) + 180, 360) - 180) < burrReach)
            return false;
    return under(angle).find_first_of(".x") == std::string::npos;
}

Routine Ring::breakApart() {
    for (auto& player : object().getAllBelow<ClipPlayer>()) player->setOn(false);
    for (auto& collider : object().getAllBelow<Collider3D>()) collider->setOn(false);
    const std::vector<Ref<Object>> pieces = object().children();
    for (const auto& piece : pieces) piece->setParent({});
    float fall = 0;
    for (float time = 0; time < breakTime; time += frameTime()) {
        co_await nextFrame();
        fall += frameTime() * gravity3D().y;
        for (const auto& piece : pieces) {
            const Vec3 out = piece->forward() * breakSpeed;
            piece->move(Vec3(out.x, fall, out.z) * frameTime());
            piece->rotate(breakSpin * frameTime());
        }
    }
    for (const auto& piece : pieces) destroy(piece);
    object().setOn(false);
}

// ---- The tower

void SpiraldropBase::CreateLevel(int level) {
    const size_t at = size_t(level);
    const int begin = beginCountConfig[at], easy = begin + easyCountConfig[at],
              mid = easy + midCountConfig[at], all = mid + hardCountConfig[at];
    for (int i = 0; i < all; i++) {
        if (i < begin) {
            add(pick(beginModels));
            turnOn(20, 60);
            currentYOffset -= easyStep;
        } else if (i < easy) {
            add(pick(easyModels));
            turnOn(60, 80);
            currentYOffset -= easyStep;
        } else if (i < mid) {
            turnOn(80, 120);
            add(pick(midModels));
            currentYOffset -= midStep;
        } else {
            turnOn(90, 180);
            add(pick(hardModels));
            currentYOffset -= hardStep;
        }
    }
    turnOn(90, 180);
    add(finish);
    mainBranch->setLocalPosition({0, currentYOffset * 0.5f + poleTop / 2, 0});
    mainBranch->setLocalScale({poleWidth, (poleTop - currentYOffset) * 0.5f, poleWidth});
    showAround(0);
}

void SpiraldropBase::turnOn(int least, int most) {
    const int sign = randomInt(-5, 5) < 0 ? -1 : 1;
    constructAngle += float(sign * randomInt(least, most));
}

// Below each gap there is wood to land on, or the ring is turned on, block by block, until there is.
void SpiraldropBase::add(const Ref<Ring>& model) {
    Ref<Ring> ring = copy(model, Ref<Object>(object()));
    ring->object().setLocalPosition({0, currentYOffset, 0});
    ring->object().setLocalAngles({0, constructAngle, 0});
    const auto isFair = [&] {
        float way = 0;
        for (float angle = 0; angle < 360; angle += angleStep)
            if (platforms.back()->opensAt(angle) && ring->carriesAt(angle)) way += angleStep;
        return way >= leastWay;
    };
    for (size_t i = 0; i < ring->blocks.size() && !platforms.empty() && !isFair(); i++)
        ring->object().setLocalAngles({0, constructAngle += blockAngle, 0});
    platforms.push_back(ring);
}

void SpiraldropBase::Revive(int index) {
    currentAngle = currentAngleSpeed = 0;
    const float height = index < 0 ? easyStep : platforms[size_t(index)]->object().localPosition().y;
    Ref<Ring> ring = copy(reviveBlock, Ref<Object>(object()));
    ring->object().setLocalPosition({0, height, 0});
    ring->object().setLocalAngles({0, 50, 0});
    platforms.insert(platforms.begin() + std::max(index, 0), ring);
}

void SpiraldropBase::showAround(int index) {
    for (int i = index; i < int(platforms.size()); i++)
        platforms[size_t(i)]->object().setOn(i < index + layersInSight);
}

// ---- Turning it

void SpiraldropBase::turn(bool listens) {
    if (listens) listen();
    currentAngleSpeed = mix(currentAngleSpeed, 0, slowing * frameTime());
    currentAngle += frameTime() * currentAngleSpeed;
    object().setLocalAngles({0, currentAngle, 0});
}

void SpiraldropBase::listen() {
    const float way = input.pointer.movement.x;
    const float most = maxRotateSpeed * std::max(frameTime() * 60, 1.0f);
    const float distance = std::min(std::abs(way), most), part = distance / screenSize().x;
    if (input.pointer.down || InputTool::LeftArrowDown() || InputTool::RightArrowDown()) {
        speedHistory.clear();
        currentAngleSpeed = 0;
    } else if (input.pointer.held) {
        turnBy(rotateSpeed * part * (way >= 0 ? -1.0f : 1.0f), part > minSwipeDistX);
    } else if ((input.pointer.up && distance > minSwipeDistX) || InputTool::LeftArrowUp() ||
               InputTool::RightArrowUp()) {
        currentAngleSpeed = swing * std::accumulate(speedHistory.begin(), speedHistory.end(), 0.0f);
    }
    if (!inHeadset()) return;
    if (InputTool::LeftArrow()) turnBy(-GamePadRotateSpeed * frameTime(), true);
    if (InputTool::RightArrow()) turnBy(GamePadRotateSpeed * frameTime(), true);
}

void SpiraldropBase::turnBy(float step, bool swings) {
    currentAngleSpeed = 0;
    const float frames = std::max(frameTime() * 60, 0.1f);  // that a fast machine draws meanwhile
    speedHistory.push_back(swings ? step / frames : 0);
    if (speedHistory.size() > rememberedSteps) speedHistory.erase(speedHistory.begin());
    currentAngle += step;
}

}  // namespace jump::helix_drop
