#pragma once
// The pet and its surroundings: all that differs between the two parks.
#include "core/media/vector_anim.h"
#include "shell/pet/pet_park/pet_bg_skin_state.h"
#include "shell/pet/scenery/pet_model.h"

namespace pet::pet_park {

class ParkPet : public Component {
public:
    virtual void showOwn() = 0;  // asks the server for it
    virtual void showVisited() {}
    virtual void act() = 0;  // what GameStatic::PetSkin says
    virtual bool busy() const = 0;
    virtual void showBowl(bool /*empty*/) {}
    FIELDS()
};

// A vector animation for each pose, among the server's layers.
class FlatPet : public ParkPet {
public:
    Ref<VectorAnimPlayer> PlayerV2;
    Ref<PetBgSkinState> BgSkinState;
    Ref<SoundSource> Source;
    std::vector<Sound> noises;  // of eating, playing and bathing

    void showOwn() override;
    void showVisited() override;
    void act() override { InitChickenState(); }
    bool busy() const override { return IsOtherAnim; }
    void showBowl(bool empty) override { BgSkinState->InitBgBowlState(empty); }

    void created() override;
    FIELDS_OF(ParkPet, PlayerV2, BgSkinState, Source, noises)

private:
    Routine InitChickenState();
    void LocalityChickenState();
    Routine SetChickenAnimation(std::string json);
    void OnAnimationFinished();

    bool IsOtherAnim = false;
    int latest = 0;  // of the poses that were asked for
};

// A model that stays as it is during a visit, like its scenery.
class Pet3DModelView : public ParkPet {
public:
    Ref<PetModel> ChickenPosParent;
    std::vector<Ref<Object>> MeshRenderers;  // of the park, to be shaded like the pet

    void showOwn() override;
    void act() override { SetPet3DAni(); }
    bool busy() const override { return ChickenPosParent->busy(); }

    void started() override;
    FIELDS_OF(ParkPet, ChickenPosParent, MeshRenderers)

private:
    void Pet3DAssetBundleRequest();
    void SetPet3DAni();
};

}  // namespace pet::pet_park
