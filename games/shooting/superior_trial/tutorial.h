#pragma once
// Shows the child how to shoot, then all events and powers, one at a time. Nobody can lose here.
#include "engine/media/sound.h"
#include "engine/ui/button.h"
#include "games/shooting/superior_trial/events.h"
#include "games/shooting/superior_trial/power_ups.h"

namespace shooting::superior_trial {

class SuperiorTrialPlayerTutorialManager : public Component, public SuperiorTrialPlayerIStartable {
public:
    enum class TutorialState {
        None,
        Shooting,
        RandomWalls,
        NoWalls,
        BouncyBullets,
        RandomExplosions,
        Volcano,
        DamageIncrease,
        HealthRegen,
        CooldownReduction,
        TripleShooting,
        Shield,
    };

    TutorialState tutorialState = TutorialState::None;
    bool alreadyShot = false;
    Ref<Text> instructionText;
    Ref<Button> proceedButton;
    std::vector<std::string> instructions;
    std::vector<Sound> voices;  // that read them out
    int instructionNum = 0;
    Ref<SuperiorTrialPlayerRandomEvents> randomEvents;
    Ref<SuperiorTrialPlayerPowerUpManager> powerUps;
    Ref<SoundSource> speaker;

    void StartGame() override;
    void Proceed();              // to the next instruction
    void ChangeProceedButton();  // shown or hidden
    void StartShooting();
    void ChangeToShooting();
    void Exit();
    void press();  // of the button

    void frame() override;
    FIELDS(instructionText, proceedButton, instructions, voices, instructionNum, randomEvents, powerUps,
           speaker, Proceed, ChangeProceedButton, ChangeToShooting, press)

private:
    void tell();

    int lesson = -1;  // in the list of all
};

}  // namespace shooting::superior_trial
