/*
 * Moves the belt and its dolls to the right and keeps the stream going. Each call of run shifts
 * the seats of all active dolls, gives those far beyond the right end back to the pool and adds a
 * new one on the left once there is room. Initialize has to come first, since it makes the pool
 * from which SetCurrentCharacters fills the belt.
 */
#include "games/literacy/doll_packing/conveyor.h"

#include "engine/base/random.h"

namespace literacy::doll_packing {
namespace {
constexpr int firstDolls = 5;
constexpr float goneAfter = 100;  // beyond the end of the stream
}  // namespace

void SPDoll::Initialize(const std::string& character, bool isCorrect) {
    characterText->text = character;
    IsCorrect = isCorrect;
    skinGroup1->setOn(randomChance(0.5f));
    skinGroup2->setOn(!skinGroup1->on());
}

void SPConveyor::Initialize(std::function<void(SPDoll&)> onNewDoll) {
    dollPool =
        Pool(dollTemplate, dollParent,
             {.pick = Pool::Pick::longestFree, .restore = false, .made = [onNewDoll](Object& seat, int) {
                  onNewDoll(*seat.getBelow<SPDoll>(true));
              }});
    placeImages();
}

void SPConveyor::SetCurrentCharacters(std::string correctChar, std::vector<std::string> confusionChars) {
    currentCorrectCharacter = std::move(correctChar);
    currentConfusionCharacters = std::move(confusionChars);
    while (!activeDolls.empty()) RemoveDoll(activeDolls.back());
    for (int i = 0; i < firstDolls; i++) SpawnDollAt(spawnStartX() + float(i) * dollSpacing);
}

void SPConveyor::SpawnDollAt(float xPos) {
    // Without confusing characters every doll is a right one, so pick is never asked to choose
    // from an empty list.
    const bool isCorrect = randomChance(RightTextProbability) || currentConfusionCharacters.empty();
    const Ref<Object> seat = dollPool.take();
    seat->setLocalPosition({xPos, 0, 0});
    activeDolls.push_back(seat->getBelow<SPDoll>(true));
    activeDolls.back()->Initialize(isCorrect ? currentCorrectCharacter : pick(currentConfusionCharacters),
                                   isCorrect);
}

void SPConveyor::RemoveDoll(Ref<SPDoll> doll) {
    doll->get<Draggable>()->goHomeNow();  // out of the hand, too
    std::erase(activeDolls, doll);
    dollPool.giveBack(doll->seat);
}

void SPConveyor::run(float seconds) {
    const float way = scrollSpeed * seconds;
    totalMovedDistance += way;
    placeImages();

    float last = spawnEndX();
    // Goes through a copy, because RemoveDoll erases from activeDolls. A doll in the hand is
    // spared until it is let go, however far its seat has ridden.
    for (auto& doll : std::vector(activeDolls)) {
        doll->seat->setLocalPosition({doll->x() + way, 0, 0});
        last = std::min(last, doll->x());
        if (doll->x() > spawnEndX() + goneAfter && !doll->get<Draggable>()->carried()) RemoveDoll(doll);
    }
    // The new place is measured from the leftmost doll, not from the start, so a long frame does
    // not spoil the spacing: with the start at -1460 and the last doll at -1155, the next one goes
    // to -1455.
    if (last - spawnStartX() >= dollSpacing) SpawnDollAt(last - dollSpacing);
}

// Side by side from beyond the left edge. They look alike, so all can jump back by one width at once.
void SPConveyor::placeImages() {
    // Only the first image is measured, so there must be one and all must be equally wide. With a
    // width of 1000 and 2300 travelled, the row stands 300 to the right of its starting place.
    const float conveyorWidth = conveyorImages.front()->rectangle()->width();
    float x = std::fmod(totalMovedDistance, conveyorWidth) - screenHalfWidth() - conveyorWidth / 2;
    for (auto& image : conveyorImages) {
        image->setLocalPosition({x, 0, 0});
        x += conveyorWidth;
    }
}

}  // namespace literacy::doll_packing
