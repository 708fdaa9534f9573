/*
 * Plays rounds in which the monkey's wish is filled from baskets. ResetRound gives each basket and
 * each icon a kind; a drop on the plate makes putOnPlate copy the fruit there and count it on the
 * icon of that kind. FinishRoundGame compares these counts with the wish and never looks at the
 * plate itself, so plate and counts must change together. Right or wrong, a new round follows
 * after the result.
 */
#include "games/math/fruit_count/fruit_count.h"

#include "engine/base/format.h"
#include "engine/ui/layout.h"
#include "games/kit/quiz_draws.h"

namespace math::fruit_count {
namespace {
constexpr float totalTime = 100, resultTime = 2;
constexpr int mostKinds = 3, mostOfAKind = 5;
constexpr int pointsForPlate = 10;
// Indexed by the number of kinds less one: the fewer baskets, the larger they are.
constexpr float basketSize[mostKinds] = {320, 280, 250}, gridSpace[mostKinds] = {120, 120, 50};
constexpr float hopHeight = 30, hopTime = 0.2f;
enum Mood { waiting, pleased, sad };
}  // namespace

void FruitIcon::ask(int newKind, Picture picture, int count) {
    kind = newKind;
    wanted = count;
    fruit->picture = picture;
    label->text = toText(count);
    mark->hide();
}

void FruitBasket::fill(int newKind, Picture picture, float size) {
    kind = newKind;
    held->picture = picture;
    for (auto& fruit : heap->children()) fruit->get<Image>()->picture = picture;
    object().rectangle()->setSize(Vec2(size));
}

// A new round calls this too, so that a finger still holding the grip can't carry its fruit over.
void FruitBasket::letGo() {
    grip->goHomeNow();
    held->object().setOn(false);
}

// ---- The game

void LookPicTakeObj::created() {
    setAppVolume(1);
    // A drop beside the plate arrives as null. putOnPlate has to run before letGo, as it takes the
    // fruit's place from the grip, which letGo sends home.
    for (auto& basket : ObjRenderLst)
        basket->grip->onDrop.add(*this, [this, basket](Ref<Object> plate) {
            if (plate) putOnPlate(*basket);
            else playOnce(missSound);
            basket->letGo();
        });
}

void LookPicTakeObj::begin(int) {
    startQuiz(totalTime);
    ResetRound();
}

void LookPicTakeObj::ResetRound() {
    const int count = _typeSingleNum = randomInt(1, mostKinds + 1);
    // Different kinds are needed, so ObjSpriteLst must hold at least three pictures.
    const auto kinds = drawDistinct(count, [this] { return randomInt(0, int(ObjSpriteLst.size())); });
    for (int i = 0; i < mostKinds; i++) {
        ObjRenderLst[i]->letGo();
        ObjRenderLst[i]->object().setOn(i < count);
        FruitIcons[i]->object().setOn(i < count);
        if (i >= count) continue;
        // With kinds 4, 0, 2 the baskets hold 4, 0, 2 and the wish reads 2, 0, 4.
        const int asked = kinds[count - 1 - i];  // the other way round, so that the child has to look
        FruitIcons[i]->ask(asked, ObjSpriteLst[asked], randomInt(1, mostOfAKind + 1));
        ObjRenderLst[i]->fill(kinds[i], ObjSpriteLst[kinds[i]], basketSize[count - 1]);
    }
    FruitIcons[0]->object().parent()->get<Row>()->spacing = gridSpace[count - 1];
    MonKeyImg->picture = MonkeySprLst[waiting];
    // ask leaves the old counts standing; they go here, together with the old fruit.
    ToRubbish();
}

void LookPicTakeObj::putOnPlate(const FruitBasket& basket) {
    playOnce(dropSound);
    // An icon hidden in this round may still carry an earlier kind and count along. That does no
    // harm, since only the first _typeSingleNum icons are judged.
    for (auto& icon : FruitIcons)
        if (icon->kind == basket.kind) icon->dropped++;

    const Ref<Object> fruit = copy(fruitTemplate, plateObj);
    fruit->get<Image>()->picture = basket.held->picture;
    fruit->setPosition(basket.grip->object().position());
    const Ref<Draggable> drag = fruit->get<Draggable>();
    drag->onLift.add(*this, [fruit] { fruit->setLast(); });
    // Moving a fruit about leaves dropped alone. One let go beside the plate isn't kept there, so
    // the count still holds.
    drag->onDrop.add(*this, [this, drag](Ref<Object> plate) {
        playOnce(plate ? dropSound : missSound);
        if (plate) drag->stay();
    });
}

void LookPicTakeObj::ToRubbish() {
    for (auto& fruit : plateObj->children()) destroy(fruit);
    for (auto& icon : FruitIcons) icon->dropped = 0;
}

// Nothing is locked while the result shows: the same plate may be handed in again.
void LookPicTakeObj::FinishRoundGame() {
    if (!running()) return;
    bool allRight = true;
    for (int i = 0; i < _typeSingleNum; i++) {
        // One too many is as wrong as one too few.
        const bool right = FruitIcons[i]->dropped == FruitIcons[i]->wanted;
        FruitIcons[i]->mark->show(right);
        allRight = allRight && right;
    }
    MonKeyImg->picture = MonkeySprLst[allRight ? pleased : sad];
    if (allRight) {
        setScore(score() + pointsForPlate);
        praise();
        moveBy(MonKeyImg->object(), {0, hopHeight, 0}, hopTime).ease(Ease::OutQuad).loop(4, true);
    } else {
        warn();
    }
    round.add(after(resultTime, [this] { ResetRound(); }));
}

}  // namespace math::fruit_count
