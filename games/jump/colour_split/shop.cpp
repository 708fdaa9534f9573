/*
 * Shows the gulls for sale and handles a press on one. started() reads the save and fills the
 * list; press() then buys or chooses and has show() draw coins, locks and the chosen mark anew
 * from the save.
 */
#include "games/jump/colour_split/shop.h"

#include "engine/ui/button.h"
#include "engine/ui/fill_list.h"
#include "engine/ui/image.h"

namespace jump::colour_split {

void CS_LevelManager::started() {
    save.emplace();
    show();
}

void CS_LevelManager::open() { PanelShop->setOn(true); }
void CS_LevelManager::close() { PanelShop->setOn(false); }

void CS_LevelManager::show() {
    TextCoin->text = std::to_string(save->coins());
    fillList(*UIPanel, uiButton, save->characters(), [&](Object& slot, const CS_CharacterInfo& who, int i) {
        slot.find("Face/bg/PlayerImage")->get<Image>()->picture = CharacterSprites[i];
        slot.find("Face/bg/Chosen")->setOn(i == save->chosen());
        slot.find("Face/LockPanel")->setOn(!who.isUnlocked);
        slot.find("Face/LockPanel/Price")->get<Text>()->text = std::to_string(save->price(i));
        Signal<>& onClick = slot.get<Button>()->onClick;
        // show() runs after every press. A second handler on a slot would make one press both buy
        // the gull and choose it, which closes the shop.
        if (onClick.empty()) onClick.add(*this, [this, i] { press(i); });
    });
    for (auto& gull : PlayerSprites) gull->picture = CharacterSprites[save->chosen()];
}

void CS_LevelManager::press(int character) {
    if (save->characters()[character].isUnlocked) {
        save->choose(character);
        close();
    } else playOnce(save->buy(character) ? bought : tooDear);
    show();
}

}  // namespace jump::colour_split
