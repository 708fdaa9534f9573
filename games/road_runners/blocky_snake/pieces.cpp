#include "games/road_runners/blocky_snake/pieces.h"

#include "engine/physics/any_collider.h"
#include "engine/physics/events.h"
#include "engine/world/pool.h"
#include "games/road_runners/blocky_snake/blocky_snake.h"

namespace road_runners::blocky_snake {

namespace {
constexpr float textAbove = 0.1f, textRise = 5;
constexpr float readFrom = 32, readFade = 8;  // units ahead
constexpr float shrinkTime = 0.15f;
constexpr float risesTo = 0.5f;  // of a knock's pitch, with the last one
constexpr float pushedIn = 0.8f, pushTime = 0.12f;

B_S_IngameManager& game() { return static_cast<B_S_IngameManager&>(*IngameManager::any); }
}  // namespace

void hideWhenFar(WorldText& text) {
    const float away = text.object().position().z - game().snake->object().position().z;
    text.color.a = text.outlineColor.a = 1 - partOf(readFrom, readFrom + readFade, away);
}

// ---- Crates

void B_S_BlockController::InitValues(int blockNumber) {
    currentBrokenNumber = blockNumber;
    textMesh->text = std::to_string(blockNumber);
}

void B_S_BlockController::CountDownBrokenNumber() {
    currentBrokenNumber--;
    textMesh->text = std::to_string(std::max(currentBrokenNumber, 0));
    game().AddCurrentScore(1);
    game().play(game().sounds->knockBlock, 1 + risesTo / float(currentBrokenNumber + 1));
    look->setLocalScale(pushedIn);
    scaleTo(*look, 1, pushTime);
    if (currentBrokenNumber < 1) Explode();
}

void B_S_BlockController::Explode() {
    const Vec3 place = object().position();
    Pool::giveBackToItsPool(object());
    game().CreateBlockExplode(blockType, place + Vec3(0, height / 2, 0));
    game().CreateFadingText(place + Vec3(0, height + textAbove, 0), blockType);
}

// ---- Parcels

void B_S_BodyPartAdder::InitValues(int number) {
    bodyPartNumber = number;
    isHitPlayer = false;
    textMesh->text = formatText("+{0}", number);
}

void B_S_BodyPartAdder::overlapEnter(const Overlap& overlap) {
    if (isHitPlayer || !game().playing() || overlap.collider.bearer().tag != "Player") return;
    isHitPlayer = true;
    textMesh->object().setOn(false);
    game().collected(*this);
    scaleTo(object(), 0, shrinkTime).then(*this, [this] { Pool::giveBackToItsPool(object()); });
}

// ---- Texts

void B_S_FadingTextController::SetTextAndMoveUp(const std::string& text, float movingUpSpeed,
                                                Color textColor) {
    WorldText& words = *get<WorldText>();
    words.text = text;
    words.color = textColor;
    const float seconds = textRise / movingUpSpeed;
    moveTo(object(), object().position() + Vec3(0, textRise, 0), seconds);
    change(words, words.outlineColor.a, 0, seconds).ease(Ease::InCubic);
    change(words, words.color.a, 0, seconds).ease(Ease::InCubic).then(*this, [this] {
        Pool::giveBackToItsPool(object());
    });
}

// ---- Meshes in turn

void B_S_MeshLooper::enabled() { loop(); }

Routine B_S_MeshLooper::loop() {
    for (size_t i = 0; !meshs.empty(); i = (i + 1) % meshs.size()) {
        get<Model>()->mesh = meshs[i];
        co_await seconds(delay);
    }
}

}  // namespace road_runners::blocky_snake
