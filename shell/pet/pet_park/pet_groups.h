#pragma once
// What stands around the pet. Each group has one look for the child's own park and one for a visited park.
#include "core/media/url_loaders.h"
#include "engine/ui/parts/motions.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"
#include "shell/pet/pet_park/pet_port_controller.h"

namespace pet::pet_park {

// Whose park it is, and how far it has grown.
class PetTopGroup : public Component {
public:
    Ref<Text> TextNickname, TextRank, TextLove, TextShenLove;
    Ref<Object> ImageLove;
    Ref<ProgressBar> progress;

    void InitTopGroupPanel();
    void InitOtherTopGroupPanel();
    FIELDS(TextNickname, TextRank, TextLove, TextShenLove, ImageLove, progress)

private:
    void showOwner(const std::string& name, const std::string& rank);
};

// The ways out of the park.
class PetLeftGroup : public Component {
public:
    Ref<Object> GoHomeObj, DressUpObj, ChickenDefenseObj;
    Ref<Object> ChangeBackGroundObj;  // in the 3D park only

    void InitLeftGroup() { show(true); }
    void InitOtherLeftGroup() { show(false); }
    void ButtonBlackHome();
    void ButtonGoHome();
    void ButChickenDefense();  // the pet's daily course
    FIELDS(GoHomeObj, DressUpObj, ChickenDefenseObj, ChangeBackGroundObj, ButtonBlackHome, ButtonGoHome,
           ButChickenDefense)

private:
    void show(bool own);
};

// The medal that the child wears.
class PetLeftTop : public Component {
public:
    Ref<LoadTextureUrl> MedalIcon;
    Ref<Image> ImageGif;

    Routine SetMedalState();

    void started() override { SetMedalState(); }
    FIELDS(MedalIcon, ImageGif)
};

class PetGreetItem : public Component {
public:
    Ref<Text> TextGreet;

    void SetGreetItem(const PetParkConfig::SayHelloList& say, float widest);
    FIELDS(TextGreet)
};

// The greetings of other children, which scroll by when they are many.
class PetBottomGroup : public Component {
public:
    Ref<Object> Content, Item;

    void InitBottomGroupPanel();
    void InitOtherBottomGroupPanel() { object().setOn(false); }
    FIELDS(Content, Item)
};

// A heart that waits for a tap.
class PetLoveItem : public Component {
public:
    Ref<PetTopGroup> TopGroup;
    Ref<Sway> animator;
    Ref<Text> worth;
    Ref<SoundSource> collected;  // outside the heart, which is gone by then

    void SetLoveIte(const PetParkConfig::LoveList& love);
    void ButtonOnClick();
    FIELDS(TopGroup, animator, worth, collected, ButtonOnClick)

private:
    Routine WaitAnimatoe();
    void OnCollectHearts();
    void OnParkLevelInformation();

    PetParkConfig::LoveList _love;
    PetPortController::Quiet collecting;
};

// What the pet says, and the hearts around it.
class PetCenterGroup : public Component {
public:
    Ref<Text> TextDialogue;
    Ref<Object> bubble;
    Ref<SoundSource> Source;
    std::vector<Sound> Audios;  // welcome, hungry, come and play, come back tomorrow, train first
    Ref<Object> Loves;

    void InitCenterGroupPanel();
    void InitOtherCenterGroupPanel();
    void InitLoveLestPanel();
    FIELDS(TextDialogue, bubble, Source, Audios, Loves)

private:
    enum Line { welcome, hungry, comeAndPlay, comeTomorrow, trainFirst };
    void say(Line line);
};

}  // namespace pet::pet_park
