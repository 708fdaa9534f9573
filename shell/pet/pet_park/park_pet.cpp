#include "shell/pet/pet_park/park_pet.h"

#include "core/state/path_static.h"
#include "engine/base/files.h"
#include "shell/pet/pet_park/pet_port_controller.h"

namespace pet::pet_park {

using BgSkinConfig::PetSkin;

namespace {
constexpr const char* petName = "宠物乐园";
}  // namespace

// ---- Flat

void FlatPet::created() {
    PlayerV2->OnAnimationFinished.add(*this, [this](const std::string&) { OnAnimationFinished(); });
}

void FlatPet::showOwn() {
    PetPortController::PostBgSkin({"pet_paradise", "bg"},
                                  {*this, [this] { BgSkinState->InitBgSkinState(); }});
    PetPortController::PostBgSkin({"pet", ""}, {*this, [this] { InitChickenState(); }});
}

void FlatPet::showVisited() {
    InitChickenState();
    BgSkinState->InitOtherBgSkinState();
}

Routine FlatPet::InitChickenState() {
    const int turn = ++latest;
    std::string url = PetParkManager::GetInstance().GetTypeToUrl(GameStatic::PetSkin);
    std::string json = co_await PetPortController::GetChickenAnimator(petName, url);
    if (turn != latest) co_return;
    if (json.empty()) LocalityChickenState();
    else SetChickenAnimation(std::move(json));
}

// The pet that the app has on board only waves, but that counts as the action's run.
void FlatPet::LocalityChickenState() {
    SetChickenAnimation(readText(contentFolder() + "/" + PathStatic::LocalPath::ChickenBeckons + ".json"));
}

Routine FlatPet::SetChickenAnimation(std::string json) {
    const int turn = latest;
    const PetSkin pose = GameStatic::PetSkin;
    bool plays = co_await PlayerV2->InitVectorAnim(petName, std::move(json));
    if (turn != latest) co_return;
    PlayerV2->time = 0;
    if (!plays) GameStatic::PetSkin = PetSkin::beckon;  // no end will come to wait for
    IsOtherAnim = plays && pose != PetSkin::beckon;
    if (IsOtherAnim) Source->play(noises[size_t(pose) - 1]);
}

void FlatPet::OnAnimationFinished() {
    if (!IsOtherAnim) return;
    IsOtherAnim = false;
    PlayerV2->playing = false;  // no second run while the next pose is on its way
    GameStatic::PetSkin = PetSkin::beckon;
    InitChickenState();
}

// ---- Solid

void Pet3DModelView::started() {
    for (const Ref<Object>& thing : MeshRenderers) shadeAsCartoon(*thing);
}

void Pet3DModelView::showOwn() {
    PetPortController::Post3DConfig({*this, [this] { Pet3DAssetBundleRequest(); }});
}

void Pet3DModelView::Pet3DAssetBundleRequest() {
    ChickenPosParent->load(PetParkManager::GetInstance().Model3DResult.modelName3d);
}

void Pet3DModelView::SetPet3DAni() {
    switch (GameStatic::PetSkin) {
        case PetSkin::eat:
            return ChickenPosParent->act("Eat");
        case PetSkin::play:
            return ChickenPosParent->act("Play");
        case PetSkin::bathe:
            return ChickenPosParent->act("Wash");
        case PetSkin::beckon:
            return;
    }
}

}  // namespace pet::pet_park
