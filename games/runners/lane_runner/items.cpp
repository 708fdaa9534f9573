#include "games/runners/lane_runner/items.h"

#include "engine/world/tween.h"
#include "games/runners/lane_runner/lane_runner.h"
#include "games/runners/lane_runner/runner.h"

namespace runners::lane_runner {

namespace {
constexpr float caught = 0.6f;        // so near a pulled coin is taken
constexpr float effectHeight = 0.5f;  // above the runner's feet
constexpr float effectTime = 1;
constexpr float swing = 50, swingTime = 0.6f;  // a coin never shows its edge alone, which can't be seen
}  // namespace

void ER_Item::ItemGet(ER_Controller& runner) {
    ER_GameController& game = *runner.game;
    if (!game.running()) return;
    useAbsorb = false;
    stopRoutines();
    switch (typeItem) {
        case TypeItem::Null:
            return;
        case TypeItem::Coin:
            HitCoin(runner);
            object().setOn(false);
            return;
        case TypeItem::Obstacle_Roll:
            if (runner.isRoll()) return;
            [[fallthrough]];
        case TypeItem::Obstacle:
        case TypeItem::Moving_Obstacle:
            return HitObstacle(runner);
        case TypeItem::ItemJump:
            runner.JumpDouble(duration);
            break;
        case TypeItem::ItemSprint:
            runner.Sprint(itemEffectValue, duration);
            break;
        case TypeItem::ItemMagnet:
            runner.Magnet(duration);
            break;
        case TypeItem::ItemMultiply:
            game.multiplyValue = itemEffectValue;
            runner.Multiply(duration);
            break;
    }
    game.PlayingSound("GetItem");
    initEffect(runner);
    object().setOn(false);
}

void ER_Item::HitCoin(ER_Controller& runner) {
    ER_GameController& game = *runner.game;
    game.PlayingSound("GetCoin");
    game.addCoins(runner.isMultiply() ? scoreAdd * game.multiplyValue : scoreAdd);
    initEffect(runner);
}

// While the runner sprints it flies out of the way.
void ER_Item::HitObstacle(ER_Controller& runner) {
    ER_GameController& game = *runner.game;
    game.PlayingSound("HitOBJ");
    if (runner.timeSprint > 0) object().setOn(false);
    else game.life -= float(decreaseLife);
    game.cameraFol->ActiveShake();
}

void ER_Item::initEffect(ER_Controller& runner) {
    if (!effectHit) return;
    Ref<Object> effect = copy(effectHit, runner.object().position() + Vec3(0, effectHeight, 0));
    effect->setParent(Ref<Object>(runner.object()));
    destroyAfter(effect, effectTime);
}

void ER_Item::disabled() {
    useAbsorb = false;
    endTweens(object());
}

void ER_Item::UseAbsorb(ER_Controller& runner, Ref<Object> target) {
    if (std::exchange(useAbsorb, true)) return;
    pull(Ref<ER_Controller>(runner), target);
}

Routine ER_Item::pull(Ref<ER_Controller> runner, Ref<Object> target) {
    while (runner->game->running()) {
        const Vec3 gap = target->position() - object().position();
        object().move(gap * std::min(runner->game->speed * 2 * frameTime(), 1.0f));
        if (length(target->position() - object().position()) < caught) break;
        co_await nextFrame();
    }
    if (!runner->game->running()) co_return;
    HitCoin(*runner);
    object().setOn(false);
}

void ER_Magnet::overlapEnter(const Overlap& hit) {
    Ref<ER_Item> item = hit.other.get<ER_Item>();
    if (item && item->typeItem == TypeItem::Coin)
        item->UseAbsorb(*object().getAbove<ER_Controller>(), Ref<Object>(object()));
}

void ER_CoinRotation::overlapEnter(const Overlap& hit) {
    Ref<ER_Item> item = hit.other.get<ER_Item>();
    if (!item || item->typeItem != TypeItem::Coin || hasTweens(hit.other)) return;
    turnTo(hit.other, Axis::y, swing, swingTime).from(-swing).ease(Ease::InOutSine).loop(-1, true);
}

}  // namespace runners::lane_runner
