#include "games/physics_drawing/archer_rescue/game.h"

#include "core/state/local_prefs.h"
#include "engine/base/format.h"
#include "engine/device/input.h"
#include "engine/device/window.h"
#include "engine/physics/collider.h"
#include "games/kit/game_shell.h"
#include "games/kit/host_level.h"
#include "games/kit/on_screen.h"
#include "games/physics_drawing/archer_rescue/aim.h"

namespace physics_drawing::archer_rescue {
namespace {
constexpr const char* reachedKey = "RTMlevelReached";
constexpr const char* totalKey = "RTMtotalLevel";
std::string perfectKey(int level) { return formatText("RTMperfectLevel{}", level); }

constexpr float perfectScore = 350;  // for each friend, of 500 at most
constexpr float outOfArrowsAfter = 0.5f, pageAfter = 1.5f;
const Vec2 handBegins{0.82f, 0.42f};                // parts of the screen
constexpr float handFirst = 0.6f, handReturns = 4;  // seconds; it leaves time to try alone
constexpr int triesAlone = 2;
constexpr float handAfterTries = 0.3f;
constexpr float isAway = 2;  // from where a thing stood

bool anyFlies() {
    return std::ranges::any_of(findAll<RTMArrow>(), [](const auto& one) { return one->isFiring; });
}
}  // namespace

// ---- The menu

void RTMLevelChoose::started() {
    const int total = int(levels->size()), reached = LocalPrefs::GetInt(reachedKey, 1);
    LocalPrefs::SetInt(totalKey, total);
    int stars = 0;
    for (int level = 1; level <= total; level++) stars += LocalPrefs::GetInt(perfectKey(level)) == 1;
    totalStarText->text = formatText("{}/{}", stars, total);
    grid->show(total, [reached](int level) {
        const bool perfect = LocalPrefs::GetInt(perfectKey(level)) == 1;
        return LevelState{.open = true, .stars = perfect ? 1 : level < reached ? 0 : -1};
    });
    for (auto& tile : grid->tiles->getAllBelow<LevelTile>(true))
        if (tile->number->text == toText(reached)) hand->tap(tile->object());
}

void RTMLevelChoose::frame() {
    if (input.pointer.down && grid->object().shown()) hand->hide();
}

void RTMLevelChoose::LoadLevel(int level) {
    RTMGameManager::levelNumber = level;
    loadScene("RTMLoadScene");
}

// ---- A level

void RTMGameManager::created() {
    instance = *this;
    if (levelAsked) levelNumber = *std::exchange(levelAsked, {}) + 1;
    levelNumber = std::clamp(levelNumber, 1, int(levels->size()));
}

void RTMGameManager::begin(int) {
    levelPlayed = levelNumber;
    arrowCurrent = level().arrows;
    RemainMonsters = int(level().friends.size());
    levelText->text = formatText("第{0}关", levelNumber);
    stage->lay(level(), levelNumber);
    showScore(0);
    helps = levelNumber == 1 || bringsNewThing() || losses.stuckAt(levelNumber);
    if (levelNumber == 1) voice->restart();
}

void RTMGameManager::frame() {
    arrow->text = toText(arrowCurrent);
    if (helps) showHowToPull();
}

void RTMGameManager::Rescued(int points) {
    if (!running()) return;
    score += points;
    showScore(score);
    if (--RemainMonsters == 0) finish(true);
}

// Lost once the last arrow lies still. It may have set off another one, which still can win.
void RTMGameManager::ArrowFinish() {
    if (arrowCurrent > 0 || !running()) return;
    round.add(after(outOfArrowsAfter, [this] {
        if (anyFlies()) return;
        OutOfArrow->setOn(true);
        Fail();
    }));
}

void RTMGameManager::Fail() { finish(false); }

void RTMGameManager::finish(bool won) {
    if (!running()) return;
    losses.add(levelNumber, won);
    if (won) {
        if (float(score) >= perfectScore * float(level().friends.size()))
            LocalPrefs::SetInt(perfectKey(levelNumber), 1);
        if (levelNumber < int(levels->size()) && levelNumber >= LocalPrefs::GetInt(reachedKey, 1))
            LocalPrefs::SetInt(reachedKey, levelNumber + 1);
    }
    nextBtn->setOn(won && levelNumber < int(levels->size()));
    againBtn->setOn(!nextBtn->on());
    shell().reportsScore = won;
    if (!won) {
        shell().bestKey = "";
        for (Ref<Image>& face : faces) face->picture = worried;
    }
    shell().overAfter = pageAfter;
    end(score, won);
}

void RTMGameManager::NextLevel() {
    levelNumber++;
    LoadScene(false);
}

// ---- The hand

bool RTMGameManager::bringsNewThing() const {
    auto isKnown = [&](const Thing& thing) {
        return std::any_of(levels->begin(), levels->begin() + levelNumber - 1, [&](const Level& before) {
            return std::ranges::count(before.things, thing.kind, &Thing::kind) > 0;
        });
    };
    return !std::ranges::all_of(level().things, isKnown);
}

bool RTMGameManager::isDone(const Shot& shot) const {
    if (shot.rope >= 0) return stage->friends[shot.rope]->isRescued;
    const Ref<Object>& thing = stage->things[shot.thing];
    return !thing || !thing->get<Collider>()->on() ||
           glm::distance(flat(thing->position()), level().things[shot.thing].at) > isAway;
}

Vec2 RTMGameManager::placeOf(const Shot& shot) const {
    if (shot.thing >= 0) return flat(stage->things[shot.thing]->position());
    const Object& rope = *stage->friends[shot.rope]->object().find("rope");
    return flat(rope.toWorld({0, (shot.part - 0.5f) * rope.get<BoxCollider>()->size.y, 0}));
}

const Shot* RTMGameManager::nextShot() const {
    if (!running() || arrowCurrent == 0 || bow->isPulled()) return nullptr;
    const std::vector<Shot>& shots = level().solution;
    auto next = std::ranges::find_if(shots, [this](const Shot& shot) { return !isDone(shot); });
    return next == shots.end() ? nullptr : &*next;
}

// The bow follows the hand, as it would follow the child's finger.
void RTMGameManager::showHowToPull() {
    const Shot* next = nextShot();
    if (next != std::exchange(shown, next)) {
        hand->hide();
        bow->relax();
        if (!next) return;
        const Vec2 way = placeOf(*next) - flat(bow->object().position());
        const Vec2 from = handBegins * screenSize();
        tries = std::exchange(tried, next) == next ? tries + 1 : 0;
        hand->waitFirst = !firedFirstShoot ? handFirst : tries < triesAlone ? handReturns : handAfterTries;
        hand->slide(from, from + pullTowards(angleTo(way).value_or(45)));
    } else if (next && hand->hand->on() && !bow->isTouched()) {
        bow->relax();
        bow->pull(handBegins - placeOnScreen(hand->object()) / screenSize());
    }
}

}  // namespace physics_drawing::archer_rescue
