/*
 * Deals out a picture as nine turned fragments, follows them into their slots and brings on the
 * next picture when all are right. The slots and fragments are copied once and then reused for
 * each picture. A drop or a tap runs through the fragment's putDown, which asks the manager for a
 * free slot and then reports to JudgeIsComplete. FMap holds what is still wrong, and the picture
 * is finished when it is empty.
 */
#include "games/vision/rotating_jigsaw/rotating_jigsaw.h"

#include "games/kit/game_shell.h"
#include "games/kit/pops.h"

namespace vision::rotating_jigsaw {

namespace {
constexpr int across = 3;  // fragments to a side
constexpr int picturePoints = 25;
constexpr int scatterX = 500, scatterY = 300;  // from the table's middle
constexpr float turnSeconds = 0.15f, settleSeconds = 0.3f;
constexpr float admireSeconds = 1, flightSeconds = 0.4f;  // of a finished picture

// Numbers run from the top left, but the window counts from the lower left, so the row is flipped:
// 5 gives column 2, row 1, which is x from 2/3 to 1 and y from 1/3 to 2/3.
Bounds2D cellOf(int number) {
    const Vec2 corner(number % across, across - 1 - number / across);
    return {corner / float(across), (corner + 1.0f) / float(across)};
}
}  // namespace

void JigsawPuzzleManager::GameStart() {
    InitializationMap();
    SetFragments();
}

// Both lists must be empty before this, since the copy just added is reached by its index i.
void JigsawPuzzleManager::InitializationMap() {
    for (int i = 0; i < across * across; i++) {
        slots.push_back(copy(slot, board));
        slots[i]->name = std::to_string(i);
        slots[i]->setLocalPosition(deep((cellOf(i).center() - 0.5f) * board->rectangle()->size()));
        MapFragments.push_back(copy(fragment, table));
        MapFragments[i]->FargmentNumber = i;
        MapFragments[i]->Image->window = cellOf(i);
    }
}

void JigsawPuzzleManager::SetFragments() {
    _nowMap = randomInt(0, int(Maps->size()));
    HintImage->show(Maps->at(_nowMap));
    for (auto& one : MapFragments) {
        FMap.insert(one->FargmentNumber);
        const Vec2 place{randomInt(-scatterX, scatterX), randomInt(-scatterY, scatterY)};
        one->SetFragment(Maps->at(_nowMap), place);
    }
}

// The fragment that asks must have given up its own slot first, or that slot would count as taken.
std::optional<int> JigsawPuzzleManager::freeSlotUnder(Vec3 point) const {
    for (int i = 0; i < std::ssize(slots); i++)
        if (slots[i]->rectangle()->contains(point) &&
            std::ranges::none_of(MapFragments, [i](auto& one) { return one->slot == i; }))
            return i;
    return std::nullopt;
}

void JigsawPuzzleManager::JudgeIsComplete(int number, bool isRight) {
    if (isRight) FMap.erase(number);
    else FMap.insert(number);
    if (!FMap.empty()) return;
    playOnce(Clip);
    setScore(Score() + picturePoints);
    // Must come before SetFragments, which draws a new _nowMap; the finished picture is still
    // shown from the old one.
    celebrate();
    SetFragments();
}

void JigsawPuzzleManager::celebrate() {
    Object& whole = finished->object();
    // The last picture's flight may still be running and would carry this one off.
    endTweens(whole);
    finished->show(Maps->at(_nowMap));
    whole.setOn(true);
    whole.setPosition(board->position());
    scaleTo(whole, 1.08f, admireSeconds).from(1.0f).ease(Ease::OutElastic);
    flyInto(whole, shell().score->object(), admireSeconds, flightSeconds);
}

// ---- A fragment

void JigsawPuzzleFargmentMove::created() {
    Draggable& piece = *get<Draggable>();
    piece.onLift.add(*this, [this] { object().setLast(); });
    piece.onDrop.add(*this, [this](Ref<Object>) { putDown(false); });
    piece.onTap.add(*this, [this] { putDown(true); });
    // A drag that is broken off judges nothing and leaves slot as it was. Lifting had put the
    // fragment on top, so one that lies in a slot goes back below the loose ones.
    piece.onCancel.add(*this, [this] {
        if (slot) object().setFirst();
    });
}

void JigsawPuzzleFargmentMove::SetFragment(const Map& map, Vec2 place) {
    Image->show(map);
    object().setLocalPosition(deep(place));
    slot.reset();
    quarterTurns = randomInt(0, 4);
    Object& face = Image->object();
    // A turn still running from the last tap would overwrite the new angle.
    endTweens(face);
    face.setLocalAngles({0, 0, 90.0f * float(quarterTurns)});
    scaleTo(face, 1.0f, settleSeconds).from(0.3f).ease(Ease::OutBack);
}

// A tap on a fragment in its slot frees the slot and finds it again, so it stays there and turns.
// Judging comes last, as it needs both the slot and the turn.
void JigsawPuzzleFargmentMove::putDown(bool tapped) {
    slot.reset();
    AbsorbMapFragments();
    if (tapped) RotatingFragments();
    Manager->JudgeIsComplete(FargmentNumber, IsRight());
}

void JigsawPuzzleFargmentMove::AbsorbMapFragments() {
    slot = Manager->freeSlotUnder(object().position());
    if (!slot) return;
    get<Draggable>()->settle(*Manager->slots[*slot]);
    object().setFirst();  // no loose one may be buried under it
    playOnce(slot == FargmentNumber ? Clip : slotSound);
}

void JigsawPuzzleFargmentMove::RotatingFragments() {
    // Counts at once, while the picture takes a moment to follow; after 3 comes 0, which is
    // upright.
    quarterTurns = (quarterTurns + 1) % 4;
    turnTo(Image->object(), Vec3(0, 0, 90.0f * float(quarterTurns)), turnSeconds).ease(Ease::OutQuad).alone();
    playOnce(turnSound);
}

}  // namespace vision::rotating_jigsaw
