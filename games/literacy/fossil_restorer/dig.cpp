#include "games/literacy/fossil_restorer/dig.h"

#include "engine/base/random.h"
#include "engine/world/tween.h"

namespace literacy::fossil_restorer {
namespace {
constexpr float brushTime = 0.6f, brushAngle = 22, brushWay = 50;
constexpr float buryTime = 0.25f;
}  // namespace

void Dig::goOn() {
    if (!covering.empty()) return;
    const int count = int(fossils.size());
    shown = shown < 0 ? randomInt(0, count) : (shown + 1) % count;
    fossil->picture = findPicture(fossils[shown]);
    stars->setOn(false);
    covering = shuffled(clods->children());
    for (auto& clod : covering) scaleTo(*clod, 1, buryTime).alone();
}

void Dig::brush() {
    if (covering.empty()) return;
    Object& clod = *covering.back();
    covering.pop_back();
    scaleTo(clod, 0, brushTime).ease(Ease::InBack).alone();

    const Vec3 rest = tool->localPosition();
    sequence(*this)
        .add(moveLocalTo(*tool, clod.localPosition(), brushTime / 4))
        .add(punchTurn(*tool, {0, 0, brushAngle}, brushTime, 8))
        .with(punch(*tool, {brushWay, 0, 0}, brushTime, 8))
        .call([this] { stars->setOn(covering.empty()); })
        .add(moveLocalTo(*tool, rest, brushTime / 3));
}

}  // namespace literacy::fossil_restorer
