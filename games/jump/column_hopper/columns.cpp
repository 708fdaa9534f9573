/*
 * Gives the columns their movement, note and landing test, and the items their prizes. A touch
 * from above makes a column take the hopper on, sound its note and, the first time, have the
 * landing scored through the hopper. Movement depends on the scene's time alone, so a later height
 * can be asked for in advance.
 */
#include "games/jump/column_hopper/columns.h"

#include <cmath>

#include "engine/base/random.h"
#include "engine/physics/any_collider.h"
#include "engine/physics/events.h"
#include "games/jump/column_hopper/column_hopper.h"
#include "games/kit/glasses.h"

namespace jump::column_hopper {

namespace {
constexpr int tokensEach = 2;
constexpr float fromAbove = 0.7f;                         // of the direction in which it is touched
constexpr int scale[] = {0, 2, 4, 7, 9, 12, 14, 16, 19};  // semitones
constexpr float lowest = -4, noteStep = 0.6f;

// Each 0.6 of height is one step of the scale: -2 gives step 3, 7 semitones, a pitch of about 1.5.
// Heights beyond either end keep the outermost note.
float pitchAt(float place) {
    const int step = std::clamp(int((place - lowest) / noteStep), 0, int(std::size(scale)) - 1);
    return std::exp2(float(scale[step]) / 12);
}
}  // namespace

void VAColumn::created() {
    startingHeight = randomFloat(-1, 1);
    sp = object().child(0).get<Sprite>();
    sp->color = randomEyeColor();
}

float VAColumn::topAt(float time) const {
    if (!movingColumn) return top();
    const float middle = (moveRange.x + moveRange.y) / 2, reach = (moveRange.y - moveRange.x) / 2;
    // startingHeight serves as a phase in radians, so columns don't swing together. A range of -4
    // to 0 puts the top between -1 and 3.
    return middle + reach * std::sin(moveSpeed * time + startingHeight) + height;
}

void VAColumn::frame() {
    if (movingColumn) object().setPosition(Vec2(object().position().x, topAt(float(sceneTime())) - height));
}

// Who grazed the corner first may still come to stand on top.
void VAColumn::land(const Contact& contact) {
    Ref<VAPlayer> player = contact.collider.bearer().get<VAPlayer>();
    if (!player || player->isDead || player->isLanded || player->rises()) return;
    if (contact.normal.y > -fromAbove) return;
    player->standOn(*this);
    // Sets isLanded, so the contacts that follow while it stands here return early above.
    player->PlayerLanded();
    playOnce(note, 1, pitchAt(object().position().y));
    if (giveBonus) player->ChangeScore(*this);
    giveBonus = false;
}

void VAItem::overlapEnter(const Overlap& overlap) {
    if (overlap.other.tag != hitTargetTag) return;
    Ref<VAGameController> game = findOne<VAGameController>();
    if (PrefsType == Prize::token) tokens().add(tokensEach);
    if (PrefsType == Prize::tenPoints) game->score += 10;
    if (PrefsType == Prize::twentyPoints) game->score += 20;
    onHit();
    // The speaker is shared with the hopper, whose charging bends its pitch.
    game->speaker->pitch = 1;
    game->speaker->playOnce(soundHit);
    destroy(object());
}

}  // namespace jump::column_hopper
