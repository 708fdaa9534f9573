#pragma once
// What the flat and the 3D home page have in common.
#include "core/media/url_loaders.h"
#include "core/state/singletons.h"
#include "shell/home/home/activities.h"

namespace home::home {

class HomeView : public Component {
public:
    Ref<LoadGifUrl> TaskSystemGif, WearMedalGif;
    Ref<HomeFullScreenPop> FullScreenPop;
    Ref<Object> ActivityIco;
    Ref<Object> LoginObj;          // for guests
    Ref<Object> VersionUpdateObj;  // tells of a newer version
    Ref<Object> LockedObj, Again;  // the way into the training, and what takes its place without an answer

    virtual void beforeAnswer();
    void noAnswer();
    virtual Routine InitHomePageView() = 0;  // from the answer that the manager keeps
    void InitVersionUpdate();
    void ContactTeacher(Ref<LoadTextureUrl> load);
    FIELDS(TaskSystemGif, WearMedalGif, FullScreenPop, ActivityIco, LoginObj, VersionUpdateObj, LockedObj,
           Again, ContactTeacher)

protected:
    Routine showMedalAndNews();
    static void playMusic();
};

// Asks for the home answer, and hands it to the view of its child "HomePage".
class HomePageCtr : public ComponentSingleton<HomePageCtr> {
public:
    Routine PostHomePage();
    void OpenObject(Ref<Object> go);
    void CloseObject(Ref<Object> go);

    void started() override;
    void destroyed() override;
    FIELDS(OpenObject, CloseObject)

protected:
    Ref<HomeView> view;
};

bool canTrain();  // in the mode of the last home answer

// Shows the one of the pet's bubbles that tells how the user stands with the training.
void showPetBubble(Object& bubbles);

}  // namespace home::home
