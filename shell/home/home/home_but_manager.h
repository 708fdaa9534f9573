#pragma once
#include "engine/ui/toggle.h"

namespace home::home {

// The buttons of both home pages. Most ways need a user; who isn't logged in is sent to the login.
class HomeButManager : public Component {
public:
    void BtnSpecialTeam();
    void BtnTaskSystem();
    void BtnLoginRegist();
    void ButTrain(Ref<Toggle> toggle);  // on: training is locked
    void BtnPetPark();
    void BtnMallShop();
    void BtuParent();
    void ButMineSet();
    void ButAddWeChat();
    void ButRestScene();
    void ButStatement(Ref<Object> go);
    void ButCheckUpdates();
    void ButLaterUpdates(Ref<Object> go);
    void BtnEnlightenment();
    void ButVRExperience();
    void ButClassHome();
    FIELDS(BtnSpecialTeam, BtnTaskSystem, BtnLoginRegist, ButTrain, BtnPetPark, BtnMallShop, BtuParent,
           ButMineSet, ButAddWeChat, ButRestScene, ButStatement, ButCheckUpdates, ButLaterUpdates,
           BtnEnlightenment, ButVRExperience, ButClassHome)
};

}  // namespace home::home
