#pragma once
#include "games/runner_templates_a/road_kit/characters.h"

namespace runner_templates_a::blocky_snake {

// A snake of the shop. In play its head goes first, and its body is on each parcel.
class B_S_CharacterInfor : public CharacterInforController {
public:
    Ref<Object> head, body;
    FIELDS_OF(CharacterInforController, head, body)
};

Ref<B_S_CharacterInfor> chosenSkin();  // of the scene's list

// Shields have the shape of the snake, all in one colour.
void showAsShield(const Ref<Object>& part, const Ref<Object>& shield, Color color);

}  // namespace runner_templates_a::blocky_snake
