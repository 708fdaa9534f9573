#include "games/vision/rotating_jigsaw/rotating_jigsaw.h"

#include "engine/ui/canvas.h"
#include "games/kit/answer_hand.h"
#include "games/kit/game_shell.h"
#include "games/kit/pops.h"

namespace vision::rotating_jigsaw {

namespace {
constexpr int across = 3;  // fragments to a side
constexpr int picturePoints = 25;
constexpr int scatterX = 500, scatterY = 300;  // from the table's middle
constexpr float turnSeconds = 0.15f, settleSeconds = 0.3f;
constexpr float admireSeconds = 1, flightSeconds = 0.4f;  // of a finished picture

Bounds2D cellOf(int number) {
    const Vec2 corner(number % across, across - 1 - number / across);
    return {corner / float(across), (corner + 1.0f) / float(across)};
}
}  // namespace

void JigsawPuzzleManager::GameStart() {
    InitializationMap();
    SetFragments();
    const int shown = easiest();
    hand->slide(MapFragments[shown]->object(), *slots[shown]);
}

bool JigsawPuzzleManager::isOnTop(const Object& piece) const {
    return std::ranges::none_of(MapFragments, [&](auto& one) {
        const Object& other = one->object();
        return other.place() > piece.place() && other.rectangle()->contains(piece.position());
    });
}

// One that lies on top; if there is any, one whose place no other covers: there it may have to be turned.
int JigsawPuzzleManager::easiest() const {
    int found = *FMap.begin(), best = -1;
    for (int number : FMap) {
        const Object& piece = MapFragments[number]->object();
        const bool isPlaceFree = std::ranges::none_of(MapFragments, [&](auto& one) {
            return &one->object() != &piece && one->object().rectangle()->contains(slots[number]->position());
        });
        const int worth = isOnTop(piece) ? 1 + isPlaceFree : 0;
        if (worth > best) best = worth, found = number;
    }
    return found;
}

void JigsawPuzzleManager::helpOn() {
    hand->hide();  // it waits anew
    if (FMap.empty()) return;
    const int next = easiest();
    Object& piece = MapFragments[next]->object();
    if (MapFragments[next]->slot == next) return showAnswer(*hand, Score(), {piece});
    // What lies in its place must come out first, so it goes to a free one, or beside a full board.
    for (int i = 0; i < across * across; i++) {
        Object& goal = *slots[(next + i) % (across * across)];
        if (freeSlotUnder(goal.position())) return showAnswer(*hand, Score(), {piece, goal});
    }
    const Vec2 beside(board->rectangle()->width() * 0.75f, 0);
    showAnswer(*hand, Score(), {piece, screenPoint(*board, beside)});
}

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
    celebrate();
    SetFragments();
}

void JigsawPuzzleManager::celebrate() {
    Object& whole = finished->object();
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
    piece.onLift.add(*this, [this] { lifted(); });
    piece.onDrop.add(*this, [this](Ref<Object>) { putDown(false); });
    piece.onTap.add(*this, [this] { putDown(true); });
}

void JigsawPuzzleFargmentMove::SetFragment(const Map& map, Vec2 place) {
    Image->show(map);
    object().setLocalPosition(deep(place));
    slot.reset();
    quarterTurns = randomInt(0, 4);
    rim->setOn(true);
    Object& face = Image->object();
    endTweens(face);
    face.setLocalAngles({0, 0, 90.0f * float(quarterTurns)});
    scaleTo(face, 1.0f, settleSeconds).from(0.3f).ease(Ease::OutBack);
}

void JigsawPuzzleFargmentMove::lifted() {
    slot.reset();
    object().setLast();
    report();
}

void JigsawPuzzleFargmentMove::putDown(bool tapped) {
    slot.reset();
    AbsorbMapFragments();
    if (tapped) RotatingFragments();
    // With the first picture, a child who hesitates is shown how to turn it.
    const bool isToTurn = slot == FargmentNumber && !IsRight();
    if (isToTurn && Manager->Score() == 0 && Manager->isOnTop(object())) Manager->hand->tap(object());
    else if (!IsRight()) Manager->helpOn();
    report();
}

void JigsawPuzzleFargmentMove::AbsorbMapFragments() {
    slot = Manager->freeSlotUnder(object().position());
    if (!slot) return;
    get<Draggable>()->settle(*Manager->slots[*slot]);
    object().setFirst();  // no loose one may be buried under it
    playOnce(slot == FargmentNumber ? Clip : slotSound);
}

void JigsawPuzzleFargmentMove::RotatingFragments() {
    quarterTurns = (quarterTurns + 1) % 4;
    turnTo(Image->object(), Vec3(0, 0, 90.0f * float(quarterTurns)), turnSeconds).ease(Ease::OutQuad).alone();
    playOnce(turnSound);
}

void JigsawPuzzleFargmentMove::report() {
    rim->setOn(!IsRight());
    Manager->JudgeIsComplete(FargmentNumber, IsRight());
    if (!IsRight()) return;
    Manager->hand->hide();
    Manager->helpOn();
}

}  // namespace vision::rotating_jigsaw
