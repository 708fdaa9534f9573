#pragma once
// The home page with the 3D pet.
#include "shell/home/home/home_view.h"
#include "shell/pet/scenery/pet_model.h"

namespace home::home {

class Home3DPageController : public HomePageCtr {
public:
    void ButtonOpenObject(Ref<Object> go) { OpenObject(go); }
    void ButtonCloseObject(Ref<Object> go) { CloseObject(go); }

    void started() override;
    void destroyed() override;
    FIELDS_OF(HomePageCtr, ButtonOpenObject, ButtonCloseObject)
};

// The way into the training.
class Home3DRightMottonGroup : public Component {
public:
    Ref<Object> TrainModel, LockTrainModel;  // one of the two buttons shows
    Ref<Object> Customizing;                 // tells that the plan is being made
    bool CanTrain = false;

    void InitButtonState();
    void SetTrainModel();
    void ButtonLoadModel();
    void EnterModelScene();
    FIELDS(TrainModel, LockTrainModel, Customizing, ButtonLoadModel)
};

// The pet, and what it says about the training.
class Home3DChickenState : public Component {
public:
    Ref<pet::PetModel> ChickenPosParent;
    Ref<Object> DefaultChicken;
    Ref<Object> DialogGroup;  // one bubble for each state, by its name

    Routine InitPetStates();
    void LocalityChickenState() { ChickenPosParent->SetChicken(DefaultChicken); }
    FIELDS(ChickenPosParent, DefaultChicken, DialogGroup)
};

class Home3DModelView : public Component {
public:
    std::vector<Ref<Object>> ToonRenderers;  // with all below them

    void InitModel();
    FIELDS(ToonRenderers)
};

class Home3DPage : public HomeView {
public:
    Ref<Home3DRightMottonGroup> RightMottonGroup;
    Ref<Home3DChickenState> ChickenState;
    Ref<Home3DModelView> ModelView;

    Routine InitHomePageView() override;
    void SetModel() { ModelView->InitModel(); }
    FIELDS_OF(HomeView, RightMottonGroup, ChickenState, ModelView)
};

}  // namespace home::home
