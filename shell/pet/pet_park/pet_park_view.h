#pragma once
// The pet park's screen, flat or 3D by its pet.
#include "shell/pet/pet_park/park_pet.h"
#include "shell/pet/pet_park/pet_groups.h"

namespace pet::pet_park {

class PetParkView;

// What the child may do with the pet, once a day and after the training.
class PetRightGroup : public Component {
public:
    Ref<PetParkView> View;
    Ref<Object> DropRound, Greet, Feeding, Clean, Play;  // marks on the buttons that are closed
    Ref<SoundSource> Source;
    std::vector<Sound> Audios;  // greetings

    void InitButtonState();
    void InitOtherButtonState();
    void ButtonOnClick(Ref<Object> go);  // one of the marks
    void ButtonGreet();
    FIELDS(View, DropRound, Greet, Feeding, Clean, Play, Source, Audios, ButtonOnClick, ButtonGreet)

private:
    void showButtons(bool own);
    std::string refusal(const std::string& label, const Object& mark) const;  // empty: it may be done
    void OnUserPetInteraction(BgSkinConfig::PetSkin pose);
    void OnParkLevelInformation();
    void OnPostSayHello();

    bool _isUser = true;
    PetPortController::Quiet interacting, greeting;
};

class PetParkView : public Component {
public:
    Ref<ParkPet> pet;
    Ref<PetCenterGroup> CenterGroup;
    Ref<PetTopGroup> TopGroup;
    Ref<PetBottomGroup> BottomGroup;
    Ref<PetRightGroup> RightGroup;
    Ref<PetLeftGroup> LeftGroup;

    void InitUserParkViewPanel();
    void InitOtherParkViewPanel();  // the server picks whom to visit
    FIELDS(pet, CenterGroup, TopGroup, BottomGroup, RightGroup, LeftGroup)

private:
    void OnParkLevelInformation();
    void OnSayHelloList() { BottomGroup->InitBottomGroupPanel(); }
    void OnPostLoveList() { CenterGroup->InitLoveLestPanel(); }
    void OnHelloContentCallOnId();
};

class PetParkController : public ComponentSingleton<PetParkController> {
public:
    void InitParkView() { _petParkView->InitUserParkViewPanel(); }
    void ButtonOpenObject(Ref<Object> panel);
    void ButtonCloseObject(Ref<Object> panel);

    void started() override;
    void destroyed() override;
    FIELDS(InitParkView, ButtonOpenObject, ButtonCloseObject)

private:
    Ref<PetParkView> _petParkView;
};

}  // namespace pet::pet_park
