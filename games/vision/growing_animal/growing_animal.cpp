/*
 * Cuts the animals in two for the eyes, grows the player's animal with the score and deals columns
 * of animals to choose from. A meeting changes the score, grow() reads it to choose PlayerData,
 * and deal() puts that same animal into the next column. One column object is used again and
 * again, going back to the right edge once it has left the view.
 */
#include "games/vision/growing_animal/growing_animal.h"

#include <numeric>

#include "engine/physics/events.h"
#include "games/vision/simultaneous/play_field.h"
#include "games/vision/simultaneous/white_picture.h"

namespace vision::growing_animal {

namespace {
constexpr int pointsPerFamily = 6;  // it grows at 1, 3 and 5 of them
constexpr float stageSize[] = {1.3f, 1.42f, 1.54f};
constexpr float playerFromEdge = 2;
constexpr float growthSeconds = 0.5f, growthFrom = 0.5f;
}  // namespace

Layers layersOf(const Picture& animal) {
    Pixels upper = whitened(animal), lower = upper;
    std::vector<int> downTo(upper.height);  // how much of the animal lies down to each row
    for (int y = 0; y < upper.height; y++)
        for (int x = 0; x < upper.width; x++) downTo[y] += upper.at(x, y)[3];
    std::partial_sum(downTo.begin(), downTo.end(), downTo.begin());
    // The first row where the sum reaches half opens the lower part. Rows of 10, 20, 30 and 40 add
    // up to 10, 30, 60 and 100; half is 50, so the cut is 2 and the parts hold 30 and 70. The
    // picture must have at least one row.
    const int cut = int(std::ranges::lower_bound(downTo, downTo.back() / 2) - downTo.begin());

    std::fill_n(upper.at(0, cut), (upper.height - cut) * upper.width * 4, 0);
    std::fill_n(lower.at(0, 0), cut * lower.width * 4, 0);
    return {Picture::fromPixels(std::move(upper)), Picture::fromPixels(std::move(lower))};
}

// ---- The game

void AnimalGrowsGameManager::created() {
    for (Skins& family : SkinList)
        for (const Picture& picture : family.stages)
            family.Players.push_back({layersOf(picture), int(family.Players.size())});
}

void AnimalGrowsGameManager::GameStart() {
    // Must come before deal(), which takes PlayerData for the column.
    grow();
    PlayeObj->object().setPosition(Vec2(playerFromEdge - viewCorner().x, 0));
    deal();
}

void AnimalGrowsGameManager::grow() {
    const int points = Score() % pointsPerFamily;
    if (points % 2 == 0) return;
    if (points == 1) SkinsInGame = randomInt(0, int(SkinList.size()));
    // Points 1, 3 and 5 give stages 0, 1 and 2. A loss from 6 to 5 thus leads back to the last
    // stage of the same family, as only 1 draws a new one.
    PlayerData = SkinList[SkinsInGame].Players.at(points / 2);
    PlayeObj->animal->show(PlayerData);
    PlayeObj->showGrowth();
}

void AnimalGrowsGameManager::deal() {
    Object& column = MovingObj->object();
    column.setPosition(Vec2(viewCorner().x + 1, 0));
    // The player's own animal is sure to be in one lane; the others are random.
    std::vector<Player> animals{PlayerData};
    while (std::ssize(animals) < laneCount) animals.push_back(pick(pick(SkinList).Players));
    animals = shuffled(std::move(animals));
    for (int i = 0; i < laneCount; i++) {
        column.child(i).get<AnimalLooks>()->show(animals[i]);
        column.child(i).setOn(true);
    }
}

// ---- The animals

void AnimalLooks::show(const AnimalGrowsGameManager::Player& animal) {
    top->picture = animal.Sprites[0];
    bottom->picture = animal.Sprites[1];
    top->size = bottom->size = Vec2(stageSize[animal.stage]);
}

void AGMoving::frame() {
    if (Manager->IsPause()) return;
    object().move({-Speed * frameTime(), 0, 0});
    if (object().position().x < -1 - viewCorner().x) Manager->deal();
}

void AGPlayer::overlapEnter(const Overlap& overlap) {
    Ref<AnimalLooks> met = overlap.other.get<AnimalLooks>();
    if (!met || !Manager->inPlay()) return;
    const bool same = met->top->picture == animal->top->picture;
    playOnce(same ? ClipChick : ClipError);
    if (same) rejoice();
    else flinch();
    overlap.other.setOn(false);
    Manager->setScore(Manager->Score() + (same ? 1 : -1));
    // Comes after the comparison and the new score, because grow() reads the score and may replace
    // the picture that was compared.
    Manager->grow();
}

void AGPlayer::showGrowth() {
    growth->setOn(true);
    scaleTo(*growth, 1.0f, growthSeconds).from(growthFrom).ease(Ease::OutQuad).alone();
    // An earlier timer would otherwise hide the new effect too soon.
    growthShown.cancel();
    growthShown = after(growthSeconds, [this] { growth->setOn(false); });
}

}  // namespace vision::growing_animal
