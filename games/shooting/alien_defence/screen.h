#pragma once
// What lies over the field: numbers, lessons, medals, and the two weapons that have a button.
#include "engine/media/sound.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "games/shooting/alien_defence/events.h"

namespace shooting::alien_defence {

class AD_UIManager : public Component, public AD_Singleton<AD_UIManager> {
public:
    Ref<Text> stageTxt, coinBoardTxt, wallHPTxt;
    Ref<Object> fadeImg;
    std::vector<Ref<Object>> tutorials;    // 0 and 1 for level 1, then for levels 2, 3, 6 and 10
    std::vector<Ref<Object>> medalsArray;  // one for each medal
    Sound medalSound;
    Ref<Object> missileBtn, grenadeBtn;  // shown once they may be used
    Ref<Image> missileCoolDownImg, GrenadeCoolDownImg;
    float missileTimeCoolDown = 3, grenadeTimeCoolDown = 3;  // seconds, before upgrades
    Ref<Text> againText;                                     // on the end page

    int grenadeUsed = 0;

    void UpdateCoin(float total) const;
    void UpdateWallHP(int hp) const;
    void StageNotify(int stage) const;
    bool ShowTutorials(int currentLevel);  // whether it has one
    bool teaches() const { return fadeImg->on(); }
    void GetMedal(int index);
    void ended(bool won);

    // What the controls do.
    void CheckTutorial(int tutorial);
    void MissileAttack();
    void GrenadeAttack();

    void created() override;
    void started() override;
    void frame() override;
    FIELDS(stageTxt, coinBoardTxt, wallHPTxt, fadeImg, tutorials, medalsArray, medalSound, missileBtn,
           grenadeBtn, missileCoolDownImg, GrenadeCoolDownImg, missileTimeCoolDown, grenadeTimeCoolDown,
           againText, CheckTutorial, MissileAttack, GrenadeAttack)

private:
    void CheckUnlock();
    void OffNotify() const;
};

// Hides its object at the end of a clip.
class AD_Disappear : public Component {
public:
    void TurnOff() { object().setOn(false); }
    FIELDS(TurnOff)
};

}  // namespace shooting::alien_defence
