#pragma once
// The shop on the start page, where coins buy other gulls.
#include <optional>

#include "engine/draw/sprite.h"
#include "engine/media/sound.h"
#include "engine/ui/text.h"
#include "games/jump/colour_split/save.h"

namespace jump::colour_split {

class CS_LevelManager : public Component {
public:
    Ref<Object> uiButton;  // one slot: "Face/bg" shows its gull, "Face/LockPanel" the price
    std::vector<Picture> CharacterSprites;
    std::vector<Ref<Sprite>> PlayerSprites;  // on the gulls that play
    Ref<Text> TextCoin;
    Ref<Object> PanelShop, UIPanel;
    Sound bought, tooDear;

    void open();
    void close();
    void started() override;
    FIELDS(uiButton, CharacterSprites, PlayerSprites, TextCoin, PanelShop, UIPanel, bought, tooDear, open,
           close)

private:
    void show();
    void press(int character);

    std::optional<Save> save;
};

}  // namespace jump::colour_split
