/*
 * Asks the scene's character list for its current entry and returns its snake component.
 */
#include "games/runner_templates_a/blocky_snake/skins.h"

namespace runner_templates_a::blocky_snake {

Ref<B_S_CharacterInfor> chosenSkin() {
    return findOne<RunnerCharacters>(true)->current()->get<B_S_CharacterInfor>();
}

}  // namespace runner_templates_a::blocky_snake
