#include "games/road_runners/blocky_snake/skins.h"

#include "games/kit/silhouette.h"

namespace road_runners::blocky_snake {

Ref<B_S_CharacterInfor> chosenSkin() {
    return findOne<RunnerCharacters>(true)->current()->get<B_S_CharacterInfor>();
}

void showAsShield(const Ref<Object>& part, const Ref<Object>& shield, Color color) {
    Ref<Object> shape = copy(part, shield);
    shape->setLocalPosition(Vec3(0));
    Silhouette().cover(*shape, color);
}

}  // namespace road_runners::blocky_snake
