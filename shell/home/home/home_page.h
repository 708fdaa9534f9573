#pragma once
// The flat home page.
#include "core/media/vector_anim.h"
#include "engine/ui/text.h"
#include "engine/ui/toggle.h"
#include "shell/home/home/home_view.h"

namespace home::home {

// The pet, and what it says about the training.
class HomePetStates : public Component {
public:
    Ref<Object> Group;  // one bubble for each state, by its name
    Ref<LoadVectorAnim> Animation;

    void InitPetStates();
    void RoundTrainStates();  // tells when the next round begins
    FIELDS(Group, Animation, RoundTrainStates)

private:
    int64_t since = 0;  // when the home answer told how long that is
};

class HomePageView : public HomeView {
public:
    Ref<Text> TextAmblyopiaType, TextAge;  // what was chosen in the question about the eyes
    Ref<Toggle> ToggleTrain;               // on: training is locked
    Ref<Toggle> ToggleGender;              // on: a boy
    Ref<LoadGifUrl> EnlightenmentGif;
    Ref<HomePetStates> PetStates;
    Ref<Object> StatementObj;   // asks to accept the agreement
    Ref<Object> ViewStatusObj;  // asks about the user's eyes

    void beforeAnswer() override;
    Routine InitHomePageView() override;
    void ButViewStatus();
    FIELDS_OF(HomeView, TextAmblyopiaType, TextAge, ToggleTrain, ToggleGender, EnlightenmentGif, PetStates,
              StatementObj, ViewStatusObj, ButViewStatus)
};

}  // namespace home::home
