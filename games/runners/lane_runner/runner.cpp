/*
 * Turns at most one command a frame into the runner's movement and looks. CheckLane() picks the
 * lane and the speed sideways, then MoveForward() adds jump, drop and gravity and moves the body
 * once with all of it, so this order matters. The looks are a state machine of their own: the
 * controller enters a state, and most states end by time or on landing. Powers are counted down
 * last, and each is ended by the same method that began it, called with zero.
 */
#include "games/runners/lane_runner/runner.h"

#include "core/tools/input_tool.h"
#include "games/runners/lane_runner/lane_runner.h"

namespace runners::lane_runner {

using State = ER_AnimationManager::State;

namespace {
constexpr float sideSpeed = 6;                     // units a second
constexpr float inLane = 0.05f;                    // so near the middle of a lane it has arrived
constexpr float secondJump = 1.15f, fastDrop = 3;  // times the jump's speed
constexpr float blockedTime = 1;                   // after a bump
constexpr float stepBack = 0.5f, stepBackSpeed = 2, fallSpeed = 4;  // when it has hit something

constexpr float jumpUpTime = 0.3f, turnTime = 0.25f, rollTime = 0.8f;
constexpr float lean = 16;  // degrees, in a change of lane
constexpr float usualSpeed = 5;
}  // namespace

// ---- Looks

void ER_AnimationManager::enter(State state) {
    animationState = state;
    time = 0;
    // A tumble or lean may be cut short by the next state; without these two lines the figure
    // would stay tilted.
    endTweens(*pivot);
    pivot->setLocalAngles({0, 0, 0});
    auto tumble = [&] { turnBy(*pivot, {360, 0, 0}, rollTime).ease(Ease::OutQuad); };
    switch (state) {
        case State::Run:
            figure->setPose(Figure::Pose::run);
            break;
        case State::Jump:
        case State::JumpLoop:
            figure->setPose(Figure::Pose::jump);
            break;
        case State::JumpSecond:
            tumble();
            break;
        case State::TurnLeft:
        case State::TurnRight:
            figure->setPose(Figure::Pose::run);
            turnTo(*pivot, Axis::z, state == State::TurnLeft ? lean : -lean, turnTime / 2).loop(2, true);
            break;
        case State::Roll:
            figure->setPose(Figure::Pose::sit);
            tumble();
            break;
        case State::Dead:
            figure->setPose(Figure::Pose::fall);
            break;
    }
}

void ER_AnimationManager::frame() {
    time += frameTime();
    const float speed = controller->game->speed / usualSpeed;
    figure->setPace(animationState == State::Run ? speed : 1);
    switch (animationState) {
        case State::Jump:
            // For the first 0.3 seconds the ground isn't asked for, so a runner that still stands
            // at take-off isn't taken for one that has landed.
            if (time > jumpUpTime) enter(State::JumpLoop);
            break;
        case State::JumpSecond:
            if (time > rollTime) enter(State::JumpLoop);
            break;
        case State::JumpLoop:
            if (controller->onGround()) enter(State::Run);
            break;
        case State::TurnLeft:
        case State::TurnRight:
            if (time > turnTime) enter(State::Run);
            break;
        case State::Roll:
            if (time > rollTime) enter(State::Run);
            break;
        default:
            break;
    }
}

// ---- The way along the road

float ER_Controller::laneOf(Position position) {
    return position == Position::Middle ? 0 : position == Position::Left ? -laneWidth : laneWidth;
}

void ER_Controller::Reset() {
    positionStand = Position::Middle;
    isDoubleJump = jumpSecond = checkSideCollision = dead = false;
    sideways = upward = 0;
    timeSprint = timeMagnet = timeJump = timeMultiply = 0;
    Parkour_AnimationManager->enter(State::Run);
}

void ER_Controller::frame() {
    if (!game->running() || dead) return;
    if (game->life <= 0) {
        die();
        return;
    }
    // Both methods get the same command: Down starts the roll in CheckLane() and, in the air, the
    // fast drop in MoveForward().
    const DirectionInput command = readInput();
    CheckLane(command);
    MoveForward(command);
    passPowers();
}

// After a bump no swipe counts for a moment; one that the finger still makes then does.
ER_Controller::DirectionInput ER_Controller::readInput() {
    using enum DirectionInput;
    // Keys come before swipes and aren't held back by a bump.
    if (keyInput) {
        if (InputTool::LeftArrowDown()) return Left;
        if (InputTool::RightArrowDown()) return Right;
        if (InputTool::UpArrowDown()) return Up;
        if (InputTool::DownArrowDown()) return Down;
    }
    std::optional<Swipe> swipe = touchInput ? swipes.read() : std::nullopt;
    if (swipe && checkSideCollision) {
        swipes.state.spent = false;
        return Null;
    }
    if (!swipe) return Null;
    switch (swipe->ofFour()) {
        case Swipe::right:
            return Right;
        case Swipe::left:
            return Left;
        case Swipe::up:
            return Up;
        default:
            return Down;
    }
}

void ER_Controller::CheckLane(DirectionInput command) {
    // A full lane of 1.8 takes about 0.3 seconds at speed 6. With 0.1 left and a frame of 0.02
    // seconds the speed falls to 5, which lands just in the middle.
    const float way = laneOf(positionStand) - object().position().x;
    if (std::abs(way) > inLane) {
        // Never past it, or it would tremble to and fro in a slow frame.
        sideways = std::copysign(std::min(sideSpeed, std::abs(way) / std::max(frameTime(), 0.001f)), way);
    } else {
        sideways = 0;
        checkSideCollision = false;
        // Here the product is a share of the rest, 12% in a frame of 0.02 seconds; the limit of 1
        // keeps a slow frame from going past the middle.
        object().move({way * std::min(sideSpeed * frameTime(), 1.0f), 0, 0});
    }

    if (command == DirectionInput::Left || command == DirectionInput::Right) {
        const bool left = command == DirectionInput::Left;
        const Position side = left ? Position::Left : Position::Right;
        if (positionStand == side) return;
        // positionStand is the goal, not the place, so a second Left on the way from Right to
        // Middle already leads on to Left.
        positionStand = positionStand == Position::Middle ? side : Position::Middle;
        game->PlayingSound("Step");
        if (onGround()) Parkour_AnimationManager->enter(left ? State::TurnLeft : State::TurnRight);
    } else if (command == DirectionInput::Down) {
        Parkour_AnimationManager->enter(State::Roll);
        game->PlayingSound("Step");
    }
}

void ER_Controller::Jump() {
    game->PlayingSound("Step");
    Parkour_AnimationManager->enter(State::Jump);
    // MoveForward() has just set upward to 0, so this gives 7.8: about 1.8 units high and 0.9
    // seconds long under a gravity of 17.
    upward += jumpValue;
    jumpSecond = isDoubleJump;
}

void ER_Controller::MoveForward(DirectionInput command) {
    CharacterMover& feet = *get<CharacterMover>();
    if (feet.onGround()) {
        // Otherwise gravity would add up while the runner stands, and a jump would begin with that
        // debt.
        upward = 0;
        if (command == DirectionInput::Up) Jump();
    } else {
        if (command == DirectionInput::Up && jumpSecond) {
            Parkour_AnimationManager->enter(State::JumpSecond);
            // Added to the speed of the moment: at the top it gives about 9 upwards, but in a fall
            // at 5 only about 4.
            upward += secondJump * jumpValue;
            jumpSecond = false;
        } else if (command == DirectionInput::Down) {
            upward -= fastDrop * jumpValue;
        }
        // Catches a fall without a jump, and a roll or turn that has run out in the air and gone
        // back to Run.
        const State state = Parkour_AnimationManager->animationState;
        if (state != State::Jump && state != State::JumpSecond && state != State::Roll &&
            state != State::JumpLoop)
            Parkour_AnimationManager->enter(State::JumpLoop);
    }
    upward -= gravity * frameTime();
    CheckSideCollision();
    feet.move(Vec3(sideways, upward, game->speed) * frameTime());
}

void ER_Controller::CheckSideCollision() {
    const int touched = get<CharacterMover>()->touched;
    const float x = object().position().x;
    if (checkSideCollision) {
        countDeleyInput += frameTime();
        if (countDeleyInput >= blockedTime) checkSideCollision = false;
    } else if (touched == CharacterMover::side || touched == (CharacterMover::side | CharacterMover::below)) {
        // Who is already in the middle of the lane isn't changing lanes, so a touch at the side
        // doesn't count as a bump.
        if (std::abs(laneOf(positionStand) - x) <= inLane) return;
        if (positionStand != Position::Middle) turnBack(Position::Middle);
        else turnBack(x < 0 ? Position::Left : Position::Right);
    }
}

void ER_Controller::turnBack(Position to) {
    positionStand = to;
    // While this is set no further bump is taken, or the same touch would send the runner to and
    // fro. It ends after blockedTime or on arrival in the lane.
    checkSideCollision = true;
    countDeleyInput = 0;
    game->cameraFol->ActiveShake();
}

Routine ER_Controller::die() {
    dead = true;
    Parkour_AnimationManager->enter(State::Dead);
    game->playDeathSound();
    game->GameOver();
    const float goal = object().position().z - stepBack;
    // Each frame covers a share of what is left, so the step back slows down; it stops within 0.05
    // of the goal, as it would never quite get there. The fall meanwhile brings down a runner that
    // was hit in the air.
    for (float way = -stepBack; way < -inLane; way = goal - object().position().z) {
        const float back = way * std::min(stepBackSpeed * frameTime(), 1.0f);
        get<CharacterMover>()->move({0, -fallSpeed * frameTime(), back});
        co_await nextFrame();
    }
}

void ER_Controller::overlapEnter(const Overlap& hit) {
    if (Ref<ER_Item> item = hit.other.get<ER_Item>()) item->ItemGet(*this);
}

// ---- Powers

void ER_Controller::Sprint(float speed, float time) {
    game->speed = speed;
    timeSprint = time;
    // At the end of a sprint the speed passed in doesn't count; the usual one for this point comes
    // back.
    if (time <= 0) game->speed = game->speedHere();
    wind->setOn(time > 0);
}
void ER_Controller::Magnet(float time) {
    timeMagnet = time;
    magnet->setOn(time > 0);
}
void ER_Controller::JumpDouble(float time) {
    timeJump = time;
    // jumpSecond is left alone: a power taken in the air helps from the next take-off, and one
    // that ends in the air still leaves the second jump.
    isDoubleJump = time > 0;
    springs->setOn(isDoubleJump);
}
void ER_Controller::Multiply(float time) {
    timeMultiply = time;
    glitter->setOn(time > 0);
}

void ER_Controller::passPowers() {
    // True only in the frame in which the time runs out. A power that is off gives false, so its
    // method isn't called again each frame.
    auto ends = [](float& time) {
        if (time <= 0) return false;
        time -= frameTime();
        return time <= 0;
    };
    if (ends(timeMagnet)) Magnet(0);
    if (ends(timeJump)) JumpDouble(0);
    if (ends(timeMultiply)) Multiply(0);
    if (ends(timeSprint)) Sprint(0, 0);
}

}  // namespace runners::lane_runner
