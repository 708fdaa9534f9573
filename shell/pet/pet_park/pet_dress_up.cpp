#include "shell/pet/pet_park/pet_dress_up.h"

#include "core/tools/other_tool.h"
#include "core/tools/utility_tool.h"
#include "core/web/web_task_client.h"
#include "engine/ui/fill_list.h"
#include "shell/panels.h"
#include "shell/pet/pet_park/pet_port_controller.h"

namespace pet::pet_park {

// ---- The panel

void PetDressUpView::OpenPetDressUpPanel() {
    openPanel(object(), {*this, [this] { ButtonClosePanel(); }});
    TextUserLevel->text =
        formatText("您当前等级Lv.{0}", PetParkManager::GetInstance().ParkLevelInformation.rank);
    DressUpList->InitPetDressUpList();
}

void PetDressUpView::ButtonClosePanel() { UtilityTool::ScenesUtility::LoadLocalScene(false); }

// ---- Its tabs

void PetDressUpList::InitPetDressUpList() {
    TogglePet->setSilently(true);
    UpRestPetDressUpItem(TogglePet);
}

void PetDressUpList::UpRestPetDressUpItem(Ref<Toggle> tg) {
    if (!tg->checked) return;
    if (tg == TogglePet)
        PetPortController::PostypeDefaultSkin({"pet", ""}, {*this, [this] { OpenTypeDefaultSkinList(); }});
    else PetPortController::PosSkinList({"pet", GameStatic::SkinType}, {*this, [this] { OpenSkinList(); }});
}

void PetDressUpList::OpenTypeDefaultSkinList() {
    CreatPetDressUpItem(PetParkManager::GetInstance().TypeDefaultSkinList);
}

void PetDressUpList::OpenSkinList() { CreatPetDressUpItem(PetParkManager::GetInstance().SkinList); }

void PetDressUpList::CreatPetDressUpItem(const std::vector<PetParkConfig::SkinList>& list) {
    select({});
    fillList(*Content, DressUpItem, list, [](Object& card, const PetParkConfig::SkinList& skin, int number) {
        card.get<PetDressUpItem>()->InitItem(skin, number == 0);
    });
    nothing->setOn(list.empty());
    layOutNow(*Content);
    scroll->toTop();
}

void PetDressUpList::select(Ref<PetDressUpItem> item) {
    if (_item) _item->Selset->setOn(false);
    _item = item;
    if (_item) _item->Selset->setOn(true);
}

void PetDressUpList::ButtonSaveSkinAnim() {
    if (_item) _item->SaveSkinAnim();
    else logWarning("PetDressUpItem 空数据");
}

// ---- A card

void PetDressUpItem::InitItem(const PetParkConfig::SkinList& config, bool isDefault) {
    _config = config;
    latest++;
    _json.clear();
    thumbnail->picture = standIn;
    object().setOn(true);
    if (isDefault) DressUpList->select(*this);
    Unlocked->setOn(!config.whetherUnlocked);
    Textlevel->text = config.level;
    TextName->text = config.skinName;
    if (!config.img.empty()) GetAnimator();
    if (!config.skinPreviewImage.empty()) GetTextureLoad();
}

Routine PetDressUpItem::GetAnimator() {
    const int turn = latest;
    std::string json =
        co_await PetPortController::GetChickenAnimator("背景" + _config.nameValue, _config.img);
    if (turn != latest) co_return;
    _json = std::move(json);
    if (Selset->on()) preview();
}

Routine PetDressUpItem::GetTextureLoad() {
    const int turn = latest;
    std::string name = DressUpList->thumbnailLabel + _config.nameValue + "\n";
    HttpFromConfig answer =
        co_await WebTaskClient::GetTexture({.Name = name, .Url = _config.skinPreviewImage});
    if (turn == latest && answer.Texture2D) thumbnail->picture = answer.Texture2D;
}

void PetDressUpItem::preview() {
    if (!_json.empty()) DressUpList->InitRightAnim(_json);
}

void PetDressUpItem::ButtonOnClick() {
    if (!_config.whetherUnlocked)
        return OtherTool::WarningTip("很抱歉，我的小主人！\n您的等级没达到！无法使用该皮肤！");
    DressUpList->select(*this);
    GameStatic::SkinType = _config.skinType;
    preview();
}

void PetDressUpItem::SaveSkinAnim() {
    auto saved = [this] {
        OtherTool::WarningTip("我的小主人！\n使用该皮肤成功！");
        preview();
        if (DressUpList->reloadAfterSave) UtilityTool::ScenesUtility::LoadLocalScene(false);
    };
    PetPortController::PosChangeSkin({_config.skinId}, {*this, saved});
}

}  // namespace pet::pet_park
