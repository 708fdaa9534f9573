/*
 * Runs a match of button football in turns, for one player against the computer or for two.
 * begin() builds the teams and kicks off; frame() then drives the clock, the wait for the next
 * turn, the goal check and the finger. A turn leads from RoundTurnManager() through a shot, by
 * pullBack() or shoot(), to managePostShoot(), which starts the wait for the next
 * RoundTurnManager(). goalHappened interrupts this circle: while it is set, managePostGoal()
 * decides who comes next and when. The menu's choices arrive through LocalPrefs.
 */
#include "games/action/flick_soccer/flick_soccer.h"

#include "core/state/local_prefs.h"
#include "engine/base/heading.h"
#include "engine/physics/collider.h"
#include "engine/physics/events.h"
#include "games/action/flick_soccer/menu.h"
#include "games/kit/effect_at.h"
#include "games/kit/game_shell.h"
#include "games/kit/holds.h"
#include "games/kit/in_world.h"
#include "games/kit/name_has.h"

namespace action::flick_soccer {

namespace {
// Written for the left team and around y = 0: getPositionInFormation() adds the shift to the
// middle, and changeFormation() mirrors x for the right team.
constexpr Vec2 places[formations][teamSize] = {
    {{-15, 0}, {-10, 5}, {-10, -5}, {-4.5f, 2}, {-4.5f, -2}},
    {{-14, 0}, {-9.5f, 0}, {-7, 3.5f}, {-7, -3.5f}, {-3, 0}},
    {{-15, 0}, {-11, 3.5f}, {-11, -3.5f}, {-6, 0}, {-3, 0}},
    {{-14, 0}, {-11, 5.5f}, {-11, 2}, {-11, -2}, {-11, -5.5f}},
    {{-15, 0}, {-12.5f, 2.5f}, {-9, 4.5f}, {-5, 5.5f}, {-1.5f, 5.5f}},
};
constexpr float middle = -0.75f;
constexpr Vec2 kickOffPlace{0, -0.81f};
constexpr float lengths[] = {180, 300, 480};  // seconds

constexpr float discRadius = 1.3f, ballRadius = 0.8f;
constexpr float goalLine = 17;
constexpr float maxDistance = 3, leastDistance = 0.75f, powerEach = 12;
constexpr float slow = 0.5f, slowDrag = 2, usualDrag = 0.9f;

constexpr size_t winsEach = 3;  // on a table

float speedOf(const Ref<Object>& one) { return glm::length(one->get<Body>()->velocity); }
void halt(const Ref<Object>& one) {
    one->get<Body>()->velocity = Vec2(0);
    one->get<Body>()->spin = 0;
}
}  // namespace

Vec2 getPositionInFormation(int formation, int place) {
    if (formation < 0 || formation >= formations || place < 0 || place >= teamSize) return Vec2(0);
    return places[formation][place] + Vec2(0, middle);
}

void FSK_Knock::contactEnter(const Contact& contact) {
    const auto game = findOne<FSK_GlobalGameManager>();
    if (nameHas(contact.other, "gatePost")) playOnce(game->post);
    else if (&contact.other == game->ball.get()) playOnce(pick(game->hits));
}

// ---- A match

void FSK_GlobalGameManager::created() {
    // Reads what leaving() stored, so that a replay skips the pages and intro() returns at once.
    shell().startsAtOnce =
        LocalPrefs::GetInt("FSK_LoadSceneAsync") == 1 ? GameShell::Start::always : GameShell::Start::never;
}

void FSK_GlobalGameManager::play(int mode) {
    LocalPrefs::SetInt(modeKey, mode);
    shell().play();
}

Task<> FSK_GlobalGameManager::intro() {
    if (shell().beganAtOnce()) co_return;
    configured = false;
    shell().playPage->setOn(true);
    config->setOn(true);
    // But_StartGame() sets the flag; it is cleared above, before the page opens, so an earlier
    // press cannot count.
    co_await until([this] { return configured; });
    config->setOn(false);
}

void FSK_GlobalGameManager::begin(int) {
    twoPlayers = chosen(modeKey, 2) == 1;
    gameTimer = lengths[chosen(timeKey, std::size(lengths))];
    const int won = std::max(LocalPrefs::GetInt("FSK_PlayerWins"), 0);
    // Moves on after three wins: 0 to 2 give the first table, 3 to 5 the second, and after the
    // last one it starts again.
    pitch->picture = tables[size_t(won) / winsEach % tables.size()];
    for (int number : {1, 2}) {
        const Picture skin = skins[chosen(skinKeys[number - 1], skins.size())];
        for (int i = 0; i < teamSize; i++) {
            Ref<Object> made = copy(*disc);
            made->setPosition(Vec2(number == 1 ? -8 - i : 8 + i, middle));
            made->find("Rim")->get<Sprite>()->picture = rims[size_t(number - 1)];
            made->find("Face")->get<Sprite>()->picture = skin;
            teams[number - 1].push_back(made);
        }
    }
    ball->setOn(true);
    round.add(changeFormation(1));
    round.add(kickOff());
}

Routine FSK_GlobalGameManager::kickOff() {
    // Outlasts changeFormation(1), which takes 0.3 s of pause and 1 s of sliding, so the discs
    // stand before the first turn.
    co_await seconds(1.4f);
    RoundTurnManager();
    playOnce(whistle);
}

// They stand still first, and touch nothing on their way.
Routine FSK_GlobalGameManager::changeFormation(float speed) {
    co_await seconds(0.3f);
    struct Move {
        Ref<Object> disc;
        Vec2 from, to;
    };
    // Start and end are fixed once, before anything moves, since each frame blends between them
    // anew.
    std::vector<Move> moves;
    for (int number : {1, 2}) {
        const int formation = int(chosen(formationKeys[number - 1], formations));
        for (int i = 0; i < teamSize; i++) {
            const Ref<Object>& one = teams[number - 1][size_t(i)];
            const Vec2 place = getPositionInFormation(formation, i);
            moves.push_back({one, one->position(), number == 1 ? place : Vec2(-place.x, place.y)});
            halt(one);
            // Discs cross each other's way while sliding, so they must not collide until all have
            // arrived.
            one->get<CircleCollider>()->setOn(false);
        }
    }
    for (float t = 0; t < 1;) {
        // The cap makes the last step exactly 1, so each disc ends exactly on its place. speed is
        // the inverse of the duration: 0.6 takes about 1.7 s.
        t = std::min(t + frameTime() * speed, 1.0f);
        for (Move& one : moves) one.disc->setPosition(glm::mix(one.from, one.to, t * t * (3 - 2 * t)));
        co_await nextFrame();
    }
    for (Move& one : moves) one.disc->get<CircleCollider>()->setOn(true);
}

void FSK_GlobalGameManager::RoundTurnManager() {
    // A goal may fall while a turn is due; managePostGoal() calls this again once it has cleared
    // the flag.
    if (goalHappened) return;
    side = nextSide;
    canShoot = true;
    markTheSide();
    if (!isByHand(side)) round.add(shoot());
}

void FSK_GlobalGameManager::markTheSide() {
    for (int number : {1, 2})
        for (auto& one : team(number)) one->find("Marker")->setOn(number == turn());
}

void FSK_GlobalGameManager::managePostShoot() {
    canShoot = false;
    if (goalHappened) return;  // that decides who comes next
    nextSide = side == 1 ? 2 : 1;
    // frame() counts this down, which gives the discs and the ball time to roll before the other
    // side may shoot.
    untilTurn = timeStepToAdvanceRound;
}

void FSK_GlobalGameManager::frame() {
    if (!running()) return;
    timer += frameTime();
    // Rounded up, so 0 appears just when the time has really run out: 59.2 s left still shows 01 :
    // 00.
    const int left = std::max(int(std::ceil(gameTimer - timer)), 0);
    Text_RenTime->text = formatText("{0:00} : {1:00}", left / 60, left % 60);
    Text_RenTimeScore1->text = toText(scored[0]);
    Text_RenTimeScore2->text = toText(scored[1]);
    if (left <= 0) return ManageGameFinishState();
    // A negative value means that no turn is pending. The countdown crosses zero once and stays
    // below it, so the turn changes a single time.
    if (untilTurn >= 0 && !goalHappened && (untilTurn -= frameTime()) < 0) RoundTurnManager();
    roll();
    pullBack();
}

void FSK_GlobalGameManager::roll() {
    // Stronger drag below the slow speed brings a creeping ball to rest sooner.
    ball->get<Body>()->drag = speedOf(ball) < slow ? slowDrag : usualDrag;
    // The whole ball must be over the line, so its centre has to pass 17 + 0.8 = 17.8. The right
    // goal counts for team 1.
    if (!goalHappened && std::abs(ball->position().x) > goalLine + ballRadius)
        round.add(managePostGoal(ball->position().x > 0 ? 1 : 2));
}

Routine FSK_GlobalGameManager::managePostGoal(int by) {
    // From here turn() is 0, which blocks shots by hand and lets markTheSide() switch off all
    // markers. It must be set before that call.
    goalHappened = true;
    untilTurn = -1;
    markTheSide();
    scored[by - 1]++;
    nextSide = by == 1 ? 2 : 1;
    playOnce(pick(by == 1 ? wins : loses));
    punchScale((by == 1 ? Text_RenTimeScore1 : Text_RenTimeScore2)->object(), Vec3(0.6f), 0.6f);
    effectAt(cheer, ball->position(), 2);
    for (auto& one : crowd->children())
        jumpTo(*one, one->position(), randomFloat(0.8f, 1.6f), randomFloat(0.35f, 0.5f)).loop(4);
    co_await seconds(1);
    trail->setOn(false);
    halt(ball);
    ball->setPosition(kickOffPlace);
    ball->get<CircleCollider>()->setOn(false);  // else a disc that is there pushes it away
    co_await seconds(1);
    trail->setOn(true);
    round.add(changeFormation(0.6f));
    // Longer than the slide just begun, about 2 s with its pause, so the ball's collider comes
    // back when the discs are in place.
    co_await seconds(3);
    if (std::max(scored[0], scored[1]) > goalLimit) co_return ManageGameFinishState();
    ball->get<CircleCollider>()->setOn(true);
    // Must be cleared before RoundTurnManager(), which returns at once while it is set.
    goalHappened = false;
    RoundTurnManager();
    playOnce(whistle);
}

void FSK_GlobalGameManager::ManageGameFinishState() {
    const bool isWin = scored[0] > scored[1];
    // A draw counts like a defeat and takes one win away, but the count stays at 0 or above.
    const int won = std::max(LocalPrefs::GetInt("FSK_PlayerWins") + (isWin ? 1 : -1), 0);
    LocalPrefs::SetInt("FSK_PlayerWins", won);
    playOnce(pick(overs));
    end(won, isWin);
}

void FSK_GlobalGameManager::ended(bool) {
    arrow->setOn(false);
    for (auto& team : teams)
        for (auto& one : team) halt(one);
    halt(ball);
    // Nobody has lost to the computer.
    if (twoPlayers) shell().lostSign->get<Text>()->text = scored[0] < scored[1] ? "红队赢了！" : "打成平手！";
}

void FSK_GlobalGameManager::leaving(bool toStartPage) {
    LocalPrefs::SetInt("FSK_LoadSceneAsync", toStartPage ? 0 : 1);
}

// ---- Shots by hand

void FSK_GlobalGameManager::pullBack() {
    const Press press = finger.read();
    const Vec2 pointer = pointerInWorld();
    if (press.down)  // maybe before its turn has come
        for (int number : {1, 2})
            for (auto& one : team(number))
                if (isByHand(number) && glm::distance(pointer, Vec2(one->position())) < discRadius * 1.25f)
                    pulled = one;
    // The disc stays grabbed from press to release, so one taken early can still be shot if its
    // turn comes while the finger holds it.
    if (!pulled) return;
    const Vec2 place = pulled->position(), way = place - pointer;
    // The pull counts up to 3 units, so the strongest impulse is 3 * 12 = 36 however far the
    // finger goes.
    const float distance = glm::length(way), safe = std::min(distance, maxDistance);
    const bool isShot = canShoot && turn() != 0 && holds(team(turn()), pulled) && distance >= leastDistance;
    arrow->setOn(isShot && press.held);
    arrow->setPosition(place);
    arrow->setLocalAngles({0, 0, angleOf(way)});
    // Grows fast at first and then slower: a pull of 2 gives (1 + 2.2 * 1) * 0.5 = 1.6.
    arrow->setLocalScale(Vec3(1 + 2.2f * std::log2(1 + safe / 2)) * 0.5f);
    if (press.held) return;
    if (isShot && press.up) {
        pulled->get<Body>()->addImpulse(normalized(way) * safe * powerEach);
        managePostShoot();
    }
    pulled = {};
}

// ---- Shots of the computer

Routine FSK_GlobalGameManager::shoot() {
    co_await seconds(1);
    const Vec2 target = ball->position();
    Ref<Object> shooter;
    float best = 1000;
    for (auto& one : teams[1]) {
        const float away = glm::distance(Vec2(one->position()), target);
        // The computer shoots to the left, so a disc must stand more than 1.5 to the right of the
        // ball to drive it forwards. The nearest of these wins.
        if (one->position().x <= target.x + 1.5f || away > best) continue;
        best = away;
        shooter = one;
    }
    // No disc is behind the ball, so a random one shoots.
    if (!shooter) shooter = pick(teams[1]);

    const Vec2 from = shooter->position(), toGoal = normalized(Vec2(-goalLine, middle) - from),
               toBall = normalized(target - from);
    // Rounding can push the dot product just beyond 1, where acos gives no number; hence the
    // clamp.
    const float angle = glm::degrees(std::acos(std::clamp(glm::dot(toGoal, toBall), -1.0f, 1.0f)));
    const float gap = from.y - target.y, height = std::abs(gap), width = 2 * discRadius;
    const float beside = height <= 1   ? width / 2.5f
                         : height <= 2 ? width * 0.5f
                         : height <= 3 ? width / 1.6f
                                       : width / 1.25f;
    const bool isStraight = angle <= 10 || height <= 0.5f;
    // Aiming past the ball on the far side from the disc turns its push back towards the goal. A
    // disc 1.5 above the ball aims 2.6 * 0.5 = 1.3 below its centre.
    const Vec2 aim = isStraight ? target : target - Vec2(0, std::copysign(beside, gap));
    shooter->get<Body>()->addImpulse(normalized(aim - from) * shootPower);
    managePostShoot();
}

}  // namespace action::flick_soccer
