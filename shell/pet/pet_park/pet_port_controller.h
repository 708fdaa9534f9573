#pragma once
#include "engine/world/routine.h"
#include "shell/pet/pet_park/pet_park_manager.h"

namespace pet::pet_park {

// The requests of both parks. `then` runs after a good answer, which PetParkManager holds by then. Without
// this component nothing is sent, and what comes after its scene is gone is dropped.
class PetPortController : public ComponentSingleton<PetPortController> {
public:
    static void PostBgSkin(const BgSkinConfig::BgSkinPlugin& plugin, Callback<> then);
    static void Post3DConfig(Callback<> then);
    static void PosSkinList(const PetParkConfig::SkinListPlugin& plugin, Callback<> then);
    static void PostypeDefaultSkin(const PetParkConfig::SkinListPlugin& plugin, Callback<> then);
    static void PosChangeSkin(const PetParkConfig::ChangeSkinPlugin& plugin, Callback<> then);
    static void PostSayHelloList(Callback<> then);
    static void PostLoveList(Callback<> then);
    static Task<HttpFromConfig> PostParkLevelInformation(Callback<> then);
    static void PostHelloContentCallOnId(Callback<> then);
    static void PostUpdateUserInfo(const UpdateUserInfoConfig::UpdateUserInfo& plugin, Callback<> then);

    // These leave the screen uncovered, so their senders hold back a second tap while the task runs.
    using Quiet = Task<HttpFromConfig>;
    static Quiet PostCollectHearts(const PetParkConfig::CollectHeartsPlugin& plugin, Callback<> then);
    static Quiet PostUserPetInteraction(const std::string& action, Callback<> then);
    static Quiet PostGoOtherUidInteract(const PetParkConfig::GoOtherUidInteractPlugin& plugin,
                                        Callback<> then);
    static Quiet PostSayHello(const PetParkConfig::SayHelloPlugin& plugin, Callback<> then);

    static Task<std::string> GetChickenAnimator(std::string name, std::string url);  // empty: it can't be had

    FIELDS()
};

}  // namespace pet::pet_park
