#pragma once
// The characters of a text lie mixed in a row. The child drags one onto another to swap them, until it reads
// right.
#include "engine/ui/layout.h"
#include "games/kit/draggable.h"
#include "games/literacy/texts/text_game.h"

namespace literacy::text_line {

// On each tile, beside its Draggable.
class TL_ChangeEquip : public Component {
public:
    Ref<Object> face;
    Ref<Text> sign;
    Ref<Object> originalParent;  // its cell, also while it is carried

    void swapWith(TL_ChangeEquip& other);  // in a drop
    FIELDS(face, sign)
};

class TL_GameManager : public texts::TextGame {
public:
    std::vector<Ref<Grid>> GridObjs;  // one for each level; the last one is for arithmetic
    Ref<Object> canvas;               // carries the tile in the hand, above all others

    std::vector<Ref<TL_ChangeEquip>> tiles() const;  // as they lie, from the left
    std::string reading() const;

    void started() override;
    void destroyed() override;
    FIELDS_OF(TextGame, GridObjs, canvas)

private:
    void GameStart() override;
    void TextSet() override;
    void TextLineTrue();
    void setChangeable(bool IsChange);

    Ref<Grid> GridObj;
};

}  // namespace literacy::text_line
