#pragma once
// The child picks an animal, and sees how each one shoots.
#include "engine/ui/slider.h"
#include "games/shooting/superior_trial/duellist.h"

namespace shooting::superior_trial {

class SuperiorTrialPlayerCharacterSelectStats : public Component {
public:
    Ref<Text> healthText, damageText, speedText, bulSpeedText;
    Ref<Slider> healthSlider, damageSlider, speedSlider, bulSpeedSlider;
    void ChangeTexts(int index);
    FIELDS(healthText, damageText, speedText, bulSpeedText, healthSlider, damageSlider, speedSlider,
           bulSpeedSlider)
};

class SuperiorTrialPlayerSelectCharacter : public Component, public SuperiorTrialPlayerIStartable {
public:
    std::vector<Ref<Object>> Names, Characters;  // one of each for everyone in the roster
    int CharacterID = 0;
    Ref<SuperiorTrialPlayerCharacterSelectStats> CharacterSelectStats;
    Ref<Object> ButtonStart;

    void StartGame() override;
    void ChangeCharacterRight();
    void ChangeCharacterLeft();
    void UpdateUI();
    void SelectCharacterButton();
    void LoadLevel(const std::string& levelName);
    void ActivateChangeButtons();
    FIELDS(Names, Characters, CharacterID, CharacterSelectStats, ButtonStart, ChangeCharacterRight,
           ChangeCharacterLeft, SelectCharacterButton, LoadLevel, ActivateChangeButtons)

private:
    void step(int by);
};

class SuperiorTrialPlayerCharacterSelectSwipe : public Component, public SuperiorTrialPlayerIStartable {
public:
    Vec3 StartPos{0}, EndPos{0};
    Ref<SuperiorTrialPlayerSelectCharacter> cs;
    float threshold = 1.5f;  // in the world

    void StartGame() override { cs = get<SuperiorTrialPlayerSelectCharacter>(); }

    void dragBegin(const Pointer& pointer) override;
    void dragEnd(const Pointer& pointer) override;
    FIELDS(threshold)
};

// A heavy animal that stays where it is and shoots to either side.
class SuperiorTrialPlayerCharacterSelectTemplates : public Component {
public:
    Ref<Object> firePoint, bulletTemplate;
    float bulletSpeed = 10;
    Ref<Animator> anim;
    float time = 0;
    Vec2 left{0}, right{0}, current{0};
    int count = 0;
    bool canSwitchCharacters = false;

    void RotateToShoot(Vec2 mouseWorldPos);
    void Shoot();
    void ShootCallback(Vec2 shootDirection, Vec2 from);

    void started() override;
    void frame() override;
    FIELDS(firePoint, bulletTemplate, bulletSpeed, Shoot)
};

// On a light one, which its shots push about.
class SuperiorTrialPlayerCharacterSelectShooting : public Component {
public:
    Vec2 left{0}, right{0}, current{0};
    Ref<SuperiorTrialPlayerPlayer> pl;

    Routine ShootIt(On level);  // also while another one is shown

    void started() override;
    FIELDS()
};

}  // namespace shooting::superior_trial
