#include "games/vision/cake_baking/picking.h"

#include "games/kit/glasses.h"

namespace vision::cake_baking {

namespace {
constexpr float doneAlpha = 0.3f;  // a mark has the colour of its picture, and must stand out from it
constexpr float answerSeconds = 0.35f;
}  // namespace

void Picking::started() {
    for (const OneFood& one : shuffled(FoodData)) {
        addToTray(one);
        if (!one.Right) continue;
        Ref<Image> listed = Checklist[one.ID] = copy(entry, list);
        listed->picture = one.Sprite;
        listed->color = randomEyeColor();
    }
}

void Picking::addToTray(const OneFood& one) {
    Ref<BackCakeFood> food = copy(Food, FoodGroup);
    food->FoodID = one.ID;
    food->isRight = one.Right;
    food->Subscript->picture = one.Right ? TrueSpr : FalseSpr;
    food->get<Image>()->picture = one.Sprite;
    food->get<Image>()->color = randomEyeColor();
    food->get<Button>()->onClick.add(*this, [this, food] { picked(*food); });
}

void Picking::picked(BackCakeFood& food) {
    if (Manager->IsPause()) return;
    food.Subscript->object().setOn(true);
    food.get<Button>()->usable = false;
    food.get<Image>()->color.a = doneAlpha;
    playOnce(food.isRight ? food.ClipTrue : food.ClipFalse);
    if (!food.isRight) {
        punchTurn(food.object(), {0, 0, 14}, answerSeconds);
        return Manager->setBlood(Manager->Blood() - 1);
    }
    Image& listed = *Checklist.at(food.FoodID);
    listed.color.a = doneAlpha;
    listed.object().find("Tick")->setOn(true);
    Checklist.erase(food.FoodID);
    if (Checklist.empty()) PickingNext->setOn(true);
}

}  // namespace vision::cake_baking
