#pragma once
// One game on the screen: a row of planes, one for each round, and the tray from which the child loads them.
#include "engine/media/sound.h"
#include "games/math/plane_arithmetic/plane.h"

namespace math::plane_arithmetic {

class AirGameManager : public Component {
public:
    Signal<> Started;
    Signal<> Finish, Finished;  // in this order, so that progress is stored before any page shows it
    AirConfiguration CurrentConfiguration;
    std::optional<AirGameFlowTracker> GameFlowTracker;

    void StartGame(const AirConfiguration& config);
    FIELDS()

private:
    void OnEquationSolved();
};

class AirDemo : public Component {
public:
    Ref<AirGameManager> _gameManager;
    Ref<AirNumberBox> boxTemplate;
    std::vector<Ref<AirPlane>> planeTemplates;
    Ref<Object> _numberBoxContainer, _targetsContainer;  // the tray's boxes, and the row that they follow
    Ref<Object> _planeContainer;
    Ref<AirPanBehaviour> _panBehaviour;
    Sound ClickClip, solvedSound, flyOffSound;

    std::vector<Ref<AirNumberBox>> _numberBoxes;  // of this round
    Ref<AirPlane> _currentPlane;
    int _currentRound = 0;

    void created() override;
    FIELDS(_gameManager, boxTemplate, planeTemplates, _numberBoxContainer, _targetsContainer, _planeContainer,
           _panBehaviour, ClickClip, solvedSound, flyOffSound)

private:
    void OnGameStarted();
    void FocusPlane(int roundNumber);
    void StartRound(int roundIndex);
    void addBox(int number);
    void ClearItems();
    void OnPointerDown(AirNumberBox& box);
    void OnPointerUp(AirNumberBox& box, Ref<Object> target);
    void putIntoTray(AirNumberBox& box);
    void OnValueAssigned();
    const AirEquation& roundEquation() const;

    std::vector<Ref<AirPlane>> _planes;
};

}  // namespace math::plane_arithmetic
