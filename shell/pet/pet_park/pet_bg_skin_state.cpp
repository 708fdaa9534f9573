#include "shell/pet/pet_park/pet_bg_skin_state.h"

#include "core/web/web_task_client.h"
#include "shell/pet/pet_park/pet_port_controller.h"

namespace pet::pet_park {

void ComBgSkinItem::SetBgSkinItem(const BgSkinConfig::AttributeList& atr) {
    std::string name = "背景" + atr.nameValue;
    if (!atr.animation.empty()) GetAnimator(name, atr.animation);
    else if (!atr.img.empty()) GetTextureLoad(name, atr.img);
}

Routine ComBgSkinItem::GetAnimator(std::string name, std::string url) {
    const int turn = ++latest;
    std::string json = co_await PetPortController::GetChickenAnimator(name, url);
    if (turn != latest || json.empty()) co_return;
    if (!co_await PlayerV2->InitVectorAnim(name, std::move(json)) || turn != latest) co_return;
    PlayerV2->setOn(true);
    get<Image>()->setOn(true);
}

Routine ComBgSkinItem::GetTextureLoad(std::string name, std::string url) {
    const int turn = ++latest;
    HttpFromConfig answer = co_await WebTaskClient::GetTexture({.Name = name + "\n", .Url = url});
    if (turn != latest || !answer.Texture2D) co_return;
    PlayerV2->setOn(false);
    get<Image>()->picture = answer.Texture2D;
    get<Image>()->setOn(true);
}

void PetBgSkinState::InitBgSkinState() { InitBgSkinPanel(PetParkManager::GetInstance().AttributeList); }

void PetBgSkinState::InitOtherBgSkinState() {
    InitBgSkinPanel(PetParkManager::GetInstance().HelloContentCallOnId.bgSkinItemList);
}

void PetBgSkinState::InitBgSkinPanel(const std::vector<BgSkinConfig::AttributeList>& bgSkinItemList) {
    for (const auto& attribute : bgSkinItemList)
        if (Ref<ComBgSkinItem> layer = FindObjImages(attribute.nameValue)) layer->SetBgSkinItem(attribute);
}

Ref<ComBgSkinItem> PetBgSkinState::FindObjImages(const std::string& name) const {
    for (const auto& layer : BgSkinTrans)
        if (layer->object().name == name) return layer;
    return {};
}

void PetBgSkinState::InitBgBowlState(bool isNull) {
    BowlNull->setOn(isNull);
    Bowl->setOn(!isNull);
}

}  // namespace pet::pet_park
