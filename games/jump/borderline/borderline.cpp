/*
 * Runs the bead game: lays the thread in stretches, counts stars and ends the round. started()
 * fills a pool for each template, and begin() lays the first stretch before it starts the Player.
 * From then on GetPoint() drives the supply: past the middle of a stretch it lays the next one,
 * and at its end the two change roles. So there are at most two stretches at once, the current one
 * and the buffer.
 */
#include "games/jump/borderline/borderline.h"

#include "engine/draw/camera.h"
#include "engine/world/time.h"
#include "engine/world/tween.h"
#include "games/jump/borderline/player.h"
#include "games/kit/stored_choice.h"
#include "games/kit/toss.h"

namespace jump::borderline {

namespace {
constexpr float smoothStep = 1 / 60.0f;  // one for each frame, or the thread trembles as it passes
constexpr float straightUp = 90;
constexpr float speeds[] = {0.5f, 0.8f, 1};
constexpr int starClips = 5;
constexpr int keptReady = 2;  // of each template
constexpr int sparkCount = 10, burstCount = 18;
constexpr float dyeTime = 3;
constexpr float weave = 2;  // units after which the cloth's picture repeats
}  // namespace

void Borderline_GameManager::started() {
    setStepTime(smoothStep);
    DropdownSkin->options = namesOf(Skins);
    // Pools are pushed in the order of objectTemplates, and GetObjectForType() relies on equal
    // indices in both.
    for (const Ref<Object>& source : objectTemplates) {
        pools.push_back(Pool(source, containerObject,
                             {.pick = Pool::Pick::longestFree, .cloneNames = false, .backToParent = true}));
        pools.back().fill(keptReady);
    }
}

void Borderline_GameManager::begin(int level) {
    diff = level;
    dye = randomInt(0, int(clothColors.size()));
    currentLineSegment = nextSegment({0, 0}, straightUp);
    // Needs the stretch laid above, as GetPoint() reads currentLineSegment. Levels beyond 2 run at
    // the last speed.
    Player->StartInit(bead(), speeds[std::clamp(diff, 0, 2)]);
}

const Picture& Borderline_GameManager::bead() const { return Skins.at(size_t(DropdownSkin->chosen)).picture; }

// ---- The thread

Ref<Object> Borderline_GameManager::GetObjectForType(std::string_view objectType) {
    for (size_t i = 0; i < pools.size(); i++)
        if (objectTemplates[i]->name == objectType) return pools[i].take();
    return {};
}

Ref<Object> Borderline_GameManager::templateOf(std::string_view objectType) const {
    // Unlike GetObjectForType(), which returns an empty Ref for an unknown name, this one
    // dereferences the result, so the name must exist.
    return *std::ranges::find(objectTemplates, objectType, [](auto& source) { return source->name; });
}

Ref<Borderline_LineManager> Borderline_GameManager::nextSegment(Vec2 from, float angle) {
    Ref<Borderline_LineManager> segment = GetObjectForType("LineSegment")->get<Borderline_LineManager>();
    segment->GenCustomPath(*this, from, angle, currentLineSegment);
    const Color color = clothColors[size_t(dye++) % clothColors.size()];
    // Only the first stretch finds no current one, and its colour shows at once. Later ones blend
    // in over dyeTime.
    if (!currentLineSegment) cloth->color = color;
    else change(*cloth, cloth->color, color, dyeTime);
    return segment;
}

Vec2 Borderline_GameManager::GetPoint(int& index) {
    const int count = int(currentLineSegment->stretch.points.size());
    // With 200 points this holds from index 101, and only until the next stretch is laid. The
    // stretch behind the bead is given back here rather than at the swap, so it stays in place
    // until the bead is well past it.
    if (index > count / 2 && (BottomBuffer || !bufferLineSegment)) {
        if (bufferLineSegment) bufferLineSegment->giveBack();
        const Stretch& now = currentLineSegment->stretch;
        bufferLineSegment = nextSegment(now.points.back(), now.lastAngle());
        BottomBuffer = false;
    }
    // The block above has laid the buffer by now, even if index came here in one leap. index is
    // the caller's own and starts again at 0, where the new stretch takes up the old one's last
    // point.
    if (index >= count) {
        std::swap(currentLineSegment, bufferLineSegment);
        BottomBuffer = true;
        index = 0;
    }
    return currentLineSegment->stretch.points[size_t(index)];
}

// ---- What the bead meets

void Borderline_GameManager::AddScore(Object& star) {
    PlayClip(randomInt(0, starClips));
    // 10, 13 or 16 points a star on levels 0, 1 and 2.
    points += diff * 3 + 10;
    showScore(points);
    sparks->object().setPosition(flat(star.position()));
    sparks->emit(sparkCount);
}

void Borderline_GameManager::GameOver(Vec2 place) {
    // The clip for the end comes right after those for stars, so their count is its index.
    PlayClip(starClips);
    burst->object().setPosition(place);
    burst->emit(burstCount);
    Ref<Object> lost = copy(Player->CircleSR->object(), deep(place));
    toss(*lost->get<Sprite>(), {.velocity = {2.5f, 5}, .spin = -400, .gravity = 16});
    end(points);
}

void Borderline_GameManager::frame() {
    const Vec2 seen = flat(mainCamera()->object().position());
    // Moves the cloth in whole repeats of its picture, so it fills the view yet seems to lie
    // still: a camera at x = 5.3 puts it at 6.
    cloth->object().setPosition(Vec2(std::round(seen.x / weave), std::round(seen.y / weave)) * weave);
    // Set each frame, so a new choice in the dropdown shows at once.
    startPictures->pictures.at(1) = bead();
}

}  // namespace jump::borderline
