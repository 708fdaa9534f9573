/*
 * Animates the pieces, and makes pieces and explosions from the looks. Pictures and sounds are
 * found by name, so a code becomes a name first, as 3 becomes j3. The animations run on after the
 * methods return, and open(), mergeInto() and floatAway() end by destroying the piece.
 */
#include "games/match/triple_merge/pieces.h"

#include "engine/world/timers.h"

namespace match::triple_merge {
namespace {
constexpr float pulseSize = 0.7f, pulseTime = 0.5f;
constexpr float walkTime = 0.5f;
constexpr float floatHeight = 120, floatTime = 1, floatSeen = 0.5f, floatAlpha = 0.5f;
constexpr float explosionTime = 1;

template <class Entry>
Entry named(const std::vector<Entry>& list, const std::string& name) {
    // A missing name is logged and yields a default entry rather than stopping the game.
    auto found = std::ranges::find(list, name, &Entry::name);
    if (found != list.end()) return *found;
    logWarning("没有找到{0}", name);
    return {};
}
}  // namespace

void TF_Jew::SetZoom(bool isZoom) {
    // The pulse loops without an end of its own, so it is ended before the scale is reset, or it
    // would go on changing it.
    mySeq.end();
    sp->object().setLocalScale(1);
    if (isZoom) mySeq = scaleTo(sp->object(), pulseSize, pulseTime).loop(-1, true);
}

void TF_Jew::DelayShow() {
    sp->object().setOn(false);
    after(glideTime, [this] { sp->object().setOn(true); });
}

void TF_Jew::glideTo(Vec3 place, float size) {
    sp->object().setOn(true);
    moveTo(object(), place, glideTime).alone();
    scaleTo(object(), size, glideTime).alone();
}

void TF_Jew::walkTo(Vec3 place) {
    const Vec3 way = place - object().position();
    if (std::abs(way.x) > std::abs(way.y)) sp->flipX = way.x > 0;
    // Only a way that leads up and is steeper than it is wide shows the back; a way straight down
    // keeps the last flip.
    get<Animator>()->trigger(way.y > std::abs(way.x) ? "back" : "walk");
    moveTo(object(), place, walkTime).alone();
}

void TF_Jew::open() {
    get<Animator>()->trigger("open");
    destroyAfter(object(), glideTime);
}

void TF_Jew::mergeInto(Vec3 place) {
    moveTo(object(), place, glideTime).ease(Ease::InBack).alone().thenDestroy();
}

void TF_Jew::floatAway() {
    object().setLast();
    sp->color.a = floatAlpha;
    moveBy(object(), {0, floatHeight, 0}, floatTime);
    // Destroyed after 0.5 seconds of a 1 second rise, so it vanishes on the way up.
    destroyAfter(object(), floatSeen);
}

Picture FarmLooks::picture(const std::string& name) const { return named(pieces, name).picture; }
Picture FarmLooks::pictureOf(int code) const { return picture("j" + toText(code)); }
Sound FarmLooks::LoadClips(const std::string& name) const { return named(SoundList, name).clip; }

Ref<TF_Jew> TF_Resources::makePiece(int code, Object& parent, Vec3 place, float size) const {
    Ref<TF_Jew> made = copy(piece, Ref(parent));
    made->sp->picture = looks->pictureOf(code);
    made->object().setPosition(place);
    made->object().setLocalScale(size);
    return made;
}

void TF_Resources::explodeAt(Vec3 place) const {
    Ref<Object> effect = copy(Explodeanim, Ref(object()));
    effect->name = "texplode";
    effect->setPosition(place);
    destroyAfter(effect, explosionTime);
}

}  // namespace match::triple_merge
