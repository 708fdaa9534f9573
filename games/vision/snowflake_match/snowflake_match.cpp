/*
 * Deals snowflakes, two of which are wanted, and scores each one that is dragged into the centre.
 * A deal shuffles the pictures, shows the two wanted ones in the centre and marks their pieces
 * with IsRange. entered() then clears the mark of each one found, and once no mark is left it
 * deals again. The marks alone say how far a deal has got.
 */
#include "games/vision/snowflake_match/snowflake_match.h"

#include "games/kit/glasses.h"
#include "games/kit/pops.h"

namespace vision::snowflake_match {

namespace {
constexpr float settleSeconds = 0.3f, settleFrom = 0.3f;  // a deal's pictures grow into place
constexpr float answerSeconds = 0.35f;
}  // namespace

void SFGameManager::created() {
    SFMoveItems = object().getAllBelow<SFMoveItem>(true);
    for (int i = 0; i < std::ssize(SFMoveItems); i++) {
        Draggable& piece = *SFMoveItems[i]->get<Draggable>();
        // The centre is the only target, so onEnter needs no look at what was entered; the
        // captured index tells which piece it was.
        piece.targets = {CenterItem->object()};
        piece.onEnter.add(*this, [this, i](Ref<Object>) { entered(i); });
    }
}

void SFGameManager::InitGameItem() {
    SnowSprites = shuffled(SnowSprites);
    const int half = int(SFMoveItems.size()) / 2;
    // The upper bound is exclusive: with 16 pieces `top` is 0 to 7 and `down` 8 to 15, so the two
    // are never the same piece. There must be at least as many pictures as pieces, or at() throws.
    const int top = randomInt(0, half), down = randomInt(half, 2 * half);
    CenterItem->show(SnowSprites.at(top), SnowSprites.at(down));
    for (int i = 0; i < std::ssize(SFMoveItems); i++)
        SFMoveItems[i]->show(SnowSprites.at(i), i == top || i == down);
}

// A wrong one stays in the hand, and costs again each time that it comes in.
void SFGameManager::entered(int place) {
    SFMoveItem& item = *SFMoveItems[place];
    if (!item.IsRange) {
        playOnce(ClipWrong);
        CenterItem->refuse();
        return ScoreSet(-1);
    }
    item.IsRange = false;
    // The piece goes home before it is hidden, so that the next deal, which may follow within this
    // very call, shows it in its place and not in the centre.
    item.get<Draggable>()->goHomeNow();
    item.object().setOn(false);
    CenterItem->accept();
    ScoreSet(1);
    // Asked after this piece's own mark is cleared; otherwise the pair would never be complete.
    const bool bothFound = std::ranges::none_of(SFMoveItems, [](auto& other) { return other->IsRange; });
    playOnce(bothFound ? ClipWin : ClipRight);
    if (bothFound) InitGameItem();
}

void SFCenterItem::show(const Picture& top, const Picture& down) {
    const auto colors = eyeColorPair();
    TopSprite->picture = top;
    TopSprite->color = colors[0];
    DownSprite->picture = down;
    DownSprite->color = colors[1];
    for (auto& half : {TopSprite, DownSprite}) growIn(half->object(), settleFrom, settleSeconds);
}

void SFCenterItem::accept() { punchScale(*globe, Vec3(0.08f), answerSeconds, 5); }
void SFCenterItem::refuse() { punchTurn(*globe, {0, 0, 8}, answerSeconds); }

void SFMoveItem::show(const Picture& flake, bool wanted) {
    IsRange = wanted;
    Sprite->picture = flake;
    // Wanted or not, a flake gets its colour in the same way, so the colour doesn't give the
    // answer away.
    Sprite->color = randomEyeColor();
    object().setOn(true);
    growIn(Sprite->object(), settleFrom, settleSeconds);
}

}  // namespace vision::snowflake_match
