#pragma once
// A text lacks a character, or two. The child chooses what belongs there, by a tap or a direction key.
#include "engine/ui/layout.h"
#include "games/literacy/texts/text_game.h"

namespace literacy::text_select {

// One character of the text.
class TextCell : public Component {
public:
    Ref<Object> tile;
    Ref<Text> sign;
    Ref<Object> gap;  // seen in place of the tile

    void setBlank(bool blank);
    FIELDS(tile, sign, gap)
};

// One of the options.
class TS_Item : public Component {
public:
    Ref<Text> label, offer;
    Ref<Object> arrow;  // the gamepad's direction for it
    bool IsAsner = false;

    void But_Item();
    FIELDS(label, offer, arrow, But_Item)
};

class TS_GameManager : public texts::TextGame {
public:
    Ref<Grid> cells;
    Ref<Object> options;
    Data<std::vector<std::string>> HanZi;  // in lines

    TS_Item& option(int place) const { return *options->child(place).get<TS_Item>(); }
    void ButAnswer(int place) { option(place).But_Item(); }
    void TextLineTrue(TS_Item& chosen);

    void begin(int level) override;
    void frame() override;
    FIELDS_OF(TextGame, cells, options, HanZi)

private:
    void GameStart() override;
    void TextSet() override;

    std::vector<std::string> DiSanZhe;        // what wrong options are made of
    std::vector<Ref<TextCell>> SaveGridText;  // the blank ones
};

}  // namespace literacy::text_select
