/*
 * Moves, clears and restacks the plates of one stack, and opens its cover. Items changes at once
 * while tweens bring the plates after it, so the list tells where plates belong and not where they
 * are. Every motion raises motions and lowers it at its end; the game loop will not check for a
 * missing move until the count is zero everywhere. A run goes from TransferMyItems to receive, may
 * clear on landing, and an emptied stack takes itself off the level.
 */
#include "games/sorting/plate_stacking/stack.h"

#include "engine/physics/search3d.h"
#include "games/sorting/plate_stacking/effects.h"
#include "games/sorting/plate_stacking/plate_stacking.h"
#include "games/sorting/sorting_kit/easing.h"

namespace sorting::plate_stacking {
namespace {
constexpr float bottomHeight = -0.675f;
constexpr float landingGap = tileSize / 4;
constexpr float liftTime = 0.2f;

// A move. The gaps lie between one plate's start and the next one's.
constexpr float flipTime = 0.1f, flipGap = 0.065f;
constexpr float hopTime = 0.15f, hopGap = 0.1f, hopHeight = 1.5f;
constexpr float followTime = 0.15f, followGap = 0.0625f;
constexpr float landedScale = 1.15f, landedTime = 0.1f;
constexpr float popGap = 0.08f;

constexpr float shrinkTime = 0.06f, shrinkGap = 0.05f, goneAfter = 0.01f;
constexpr float restackTime = 0.25f, restackGap = 0.05f, restackHeight = 2;
constexpr float slideTime = 0.5f, unlockTime = 0.25f;

// Where the lowest plate of a stack above would be.
constexpr Vec3 aboveMiddle{0, 0.9f, 0}, aboveSize{0.9f, 0.4f, 0.9f};

float heightOf(size_t platesBelow) { return bottomHeight + tileSize * float(platesBelow); }

// Head over heels along the way.
Vec3 flipAlong(Vec3 way) {
    if (std::abs(way.x) < std::abs(way.z)) return {way.z > 0 ? 180 : -180, 0, 0};
    return {0, 0, way.x > 0 ? -180 : 180};
}

// To a height of its own, so that quick taps never leave it hanging.
void lift(PlateStackedItem& plate, float by) {
    eased(moveLocalTo(plate.object(), Axis::y, plate.restHeight + by, liftTime)).alone();
}

PlateStackedGameLoop& loop() { return *PlateStackedGameLoop::Instance(); }
}  // namespace

// Stops at the first other colour, so a same-coloured plate further down is not part of the run.
// The result is top first, as Items is.
Plates PlateStackedCubeGroup::GetTopItems() const {
    Plates run;
    for (const Ref<PlateStackedItem>& plate : Items) {
        if (!plate->object().on()) continue;
        if (plate->ItemColor != Items[0]->ItemColor) break;
        run.push_back(plate);
    }
    return run;
}

bool PlateStackedCubeGroup::CorrectTopItems(const PlateStackedCubeGroup& other) const {
    return !Items.empty() && !other.Items.empty() && Items[0]->ItemColor == other.Items[0]->ItemColor;
}

void PlateStackedCubeGroup::putOnTop(Ref<PlateStackedItem> plate) {
    // The size before the insertion is the number of plates below: with three of them, -0.675 + 3
    // * 0.135 = -0.27.
    plate->restHeight = heightOf(Items.size());
    plate->object().setLocalPosition({0, plate->restHeight, 0});
    Items.insert(Items.begin(), plate);
}

// ---- Lifting

void PlateStackedCubeGroup::Click() { loop().SelectOrReleaseCubeGroup(*this); }

void PlateStackedCubeGroup::SelectMe() {
    if (selected || IsBusy()) return;
    selected = true;
    for (const Ref<PlateStackedItem>& plate : GetTopItems()) {
        plate->ActiveOutline();
        lift(*plate, tileSize);
    }
    if (!Items.empty()) PlateSounds::Instance()->PlayClickSound();
}

void PlateStackedCubeGroup::ReleaseMe(bool doMove) {
    // A second release does nothing, so callers need not know whether the stack is lifted.
    if (!std::exchange(selected, false)) return;
    for (const Ref<PlateStackedItem>& plate : GetTopItems()) {
        plate->DeactiveOutline();
        if (doMove) lift(*plate, 0);
    }
    if (!Items.empty()) PlateSounds::Instance()->PlayClickSound();
}

// ---- Moving

void PlateStackedCubeGroup::TransferMyItems(PlateStackedCubeGroup& newCubeGroup) {
    // Only the giving stack must be at rest. The other may still be receiving a run, which
    // arriving takes care of.
    if (IsBusy() || !CorrectTopItems(newCubeGroup)) return;
    const Plates run = GetTopItems();
    if (run.empty()) return;
    for (const Ref<PlateStackedItem>& plate : run) std::erase(Items, plate);
    PlayTransferSound(int(run.size()));
    newCubeGroup.receive(run, *this);
}

void PlateStackedCubeGroup::PlayTransferSound(int count) {
    for (int i = 0; i < count; i++) PlateSounds::Instance()->PlayPopSound(i, popGap * float(i));
}

void PlateStackedCubeGroup::receive(const Plates& run, PlateStackedCubeGroup& from) {
    motions++;
    arriving++;
    const Vec3 flip = flipAlong(object().position() - from.object().position());
    Tween hop;
    for (size_t i = 0; i < run.size(); i++) {
        Ref<Object> plate = run[i]->object();
        // The lift may still be running and would pull the plate to a height on its old stack.
        endTweens(*plate);
        plate->setParent(object());
        run[i]->DeactiveOutline();
        // Items already holds the plates that are still flying, so a second run gets its places
        // above the first.
        run[i]->restHeight = heightOf(Items.size()) + landingGap;
        Items.insert(Items.begin(), run[i]);

        // While it waits for its turn it draws level with the one before.
        if (i > 0)
            eased(moveLocalTo(*plate, Axis::y, run[i - 1]->restHeight, followTime))
                .delay(followGap * float(i - 1));
        // Starts from zero each time, because the last move left the plate turned by 180 degrees.
        eased(turnTo(*plate, flip, flipTime)).from(Vec3(0)).delay(flipGap * float(i));
        hop = eased(jumpLocalTo(*plate, {0, run[i]->restHeight, 0}, hopHeight, hopTime))
                  .delay(hopGap * float(i));
        hop.then(*this,
                 [plate] { eased(scaleTo(*plate, landedScale, landedTime)).from(1.0f).loop(2, true); });
    }
    // Here hop is the tween of the last plate, so this runs once for the whole run; five plates
    // take 0.4 + 0.15 seconds. The run must not be empty.
    hop.then(*this, [this, from = Ref<PlateStackedCubeGroup>(from)] {
        // Comes first, as CheckFail does nothing while a stack is busy. If ten clear, the next
        // line makes the stack busy again.
        motions--;
        if (--arriving == 0) CheckAndDestroyTopItems();  // no plate clears in mid-air
        loop().CheckAllCubeGroupsTop();
        loop().CheckFail();
        from->DestroyMe();
    });
}

// ---- Clearing

void PlateStackedCubeGroup::CheckAndDestroyTopItems() {
    const Plates run = GetTopItems();
    if (run.empty()) return;
    showCount(*run.back(), std::min(int(run.size()), MaxItemCount));
    if (run.size() < MaxItemCount) return;
    motions++;
    // Takes the top ten and no more: of twelve, two stay. They leave Items now, so a later run
    // cannot count them again.
    for (int i = 0; i < MaxItemCount; i++) {
        std::erase(Items, run[i]);
        clearAway(*run[i], i);
    }
}

void PlateStackedCubeGroup::clearAway(PlateStackedItem& plate, int number) {
    auto gone = [this, &plate, number] {
        plate.object().setOn(false);  // it no longer counts as standing on the stack below
        // The delays grow with the number, so the tenth plate is the last to go. It ends the
        // motion for all ten, opens covers and only then asks for a move.
        if (number == MaxItemCount - 1) {
            motions--;
            loop().CheckAllCubeGroupsTop();
            loop().CheckFail();
            DestroyMe();
        }
        loop().AddScore(plate.ItemColor);
        destroyAfter(plate.object(), goneAfter);
    };
    // Its little bounce of landing ends first.
    eased(scaleTo(plate.object(), Vec3(0.5f, 1, 0.5f), shrinkTime))
        .alone()
        .delay(shrinkGap * float(number))
        .onStart(plate, [&plate, number] { puffOfSmoke(plate, number); })
        .then(plate, [this, &plate, gone] {
            eased(scaleTo(plate.object(), 0.0f, shrinkTime)).startAtOnce().then(*this, gone);
        });
}

void PlateStackedCubeGroup::DestroyMe() {
    if (!Items.empty()) return;
    object().setOn(false);
    // Changes the level's own list, so no caller may be looping over that list itself.
    std::erase(loop().GetCurrentLevel().CubeGroups, Ref<PlateStackedCubeGroup>(*this));
    if (loop().CurCubeGroup == this) loop().releaseSelection();
}

// ---- After a deal

void PlateStackedCubeGroup::ReSort() {
    // Expects the bottom plate first and leaves the top one first. A second call therefore turns
    // the stack over.
    if (Items.empty()) return;
    motions++;
    drawPlates(true);  // some may come out of a cover
    for (size_t k = 0; k < Items.size(); k++) {
        Items[k]->restHeight = heightOf(k);
        eased(jumpLocalTo(Items[k]->object(), {0, heightOf(k), 0}, restackHeight, restackTime))
            .delay(restackGap * float(k));
    }
    std::ranges::reverse(Items);
    // Busy until the last plate is down: for five plates 4 * 0.05 + 0.25 = 0.45 seconds.
    pauseFor(*this, restackGap * float(Items.size() - 1) + restackTime).then(*this, [this] { motions--; });
}

Tween PlateStackedCubeGroup::slideTo(Vec3 place) {
    motions++;
    return eased(moveTo(object(), place, slideTime)).then(*this, [this] { motions--; });
}

// ---- The cover

void PlateStackedCubeGroup::CheckUp() {
    if (isUnlocked) return;
    // The next stack stands 1.5 higher and its lowest plate at -0.675 from there, which is 0.825
    // above this middle and inside the box. Plates that have cleared are switched off and do not
    // hold the cover shut.
    const auto above = collidersInBox(object().position() + aboveMiddle, aboveSize);
    if (std::ranges::any_of(above,
                            [](auto& collider) { return bool(collider->template get<PlateStackedItem>()); }))
        cover();
    else Unlock();
}

void PlateStackedCubeGroup::cover() {
    if (lockObject->object().on()) return;
    lockObject->object().setOn(true);
    drawPlates(false);
}

// Nearly half the plates of a large level lie in covers, where drawing them only costs time.
void PlateStackedCubeGroup::drawPlates(bool drawn) {
    for (const Ref<PlateStackedItem>& plate : Items)
        for (const Ref<Model>& look : plate->object().getAllBelow<Model>(true)) look->setOn(drawn);
}

void PlateStackedCubeGroup::Unlock() {
    // There is no way back to locked. The stack counts as open at once, while its cover is still
    // fading.
    if (std::exchange(isUnlocked, true)) return;
    drawPlates(true);
    count(*lockObject, 1, 0, unlockTime, [this](float alpha) {
        lockObject->own().color.a = alpha;
    }).thenHide();
}

}  // namespace sorting::plate_stacking
