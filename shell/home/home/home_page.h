#pragma once
// The flat home page.
#include "core/media/url_loaders.h"
#include "core/media/vector_anim.h"
#include "core/state/singletons.h"
#include "engine/ui/text.h"
#include "engine/ui/toggle.h"

namespace home::home {

class HomePageView;

class HomePageCtr : public ComponentSingleton<HomePageCtr> {
public:
    void PostHomePage();
    void OpenObject(Ref<Object> go);
    void CloseObject(Ref<Object> go);

    void started() override;
    void destroyed() override;
    FIELDS(OpenObject, CloseObject)

private:
    Ref<HomePageView> view;
};

// The pet, and what it says about the training.
class HomePetStates : public Component {
public:
    Ref<Object> Group;  // one bubble for each state, by its name
    Ref<LoadVectorAnim> Animation;

    void InitPetStates();
    FIELDS(Group, Animation)
};

class HomePageView : public Component {
public:
    Ref<Text> TextAmblyopiaType, TextAge;  // what was chosen in the question about the eyes
    Ref<Toggle> ToggleTrain;               // on: training is locked
    Ref<Toggle> ToggleGender;              // on: a boy
    Ref<LoadGifUrl> EnlightenmentGif, TaskSystemGif, WearMedalGif;
    Ref<HomePetStates> PetStates;
    Ref<Object> ActivityIco;
    Ref<Object> LoginObj;          // for guests
    Ref<Object> StatementObj;      // asks to accept the agreement
    Ref<Object> ViewStatusObj;     // asks about the user's eyes
    Ref<Object> VersionUpdateObj;  // tells of a newer version

    Routine InitHomePageView();  // from the answer that the manager keeps
    void InitVersionUpdate();
    void ContactTeacher(Ref<LoadTextureUrl> load);
    void ButViewStatus();
    FIELDS(TextAmblyopiaType, TextAge, ToggleTrain, ToggleGender, EnlightenmentGif, TaskSystemGif,
           WearMedalGif, PetStates, ActivityIco, LoginObj, StatementObj, ViewStatusObj, VersionUpdateObj,
           ContactTeacher, ButViewStatus)
};

}  // namespace home::home
