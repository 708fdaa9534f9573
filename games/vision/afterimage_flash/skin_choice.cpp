/*
 * Fills a dropdown with the names of the common skins, and fetches the chosen one with a message
 * that asks for another skin.
 */
#include "games/vision/afterimage_flash/skin_choice.h"

#include "core/state/local_data.h"
#include "games/kit/headset_choice.h"
#include "games/kit/skins.h"

namespace vision::afterimage_flash {

void listSkins(Dropdown& choice) { choice.setOptions(LocalDataManager::GetInstance().SkinListNames); }

Task<bool> fetchChosenSkin(Dropdown& choice) {
    choice.setSilently(chosenOrDrawn(choice, int(choice.options.size())));
    return fetchSkin(choice.chosen, "非常抱歉，小主人！有资源走丢了\n芽芽邀请您请换个皮肤玩吧！");
}

}  // namespace vision::afterimage_flash
