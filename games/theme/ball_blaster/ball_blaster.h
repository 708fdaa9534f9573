#pragma once
// The ball blaster: a cannon follows the finger and shoots at bouncing stones until one of them touches it.
// Before each game coins buy upgrades; the first press starts it.
#include "engine/draw/picture.h"
#include "engine/ui/dropdown.h"
#include "engine/world/signal.h"
#include "games/kit/kit_game.h"
#include "games/theme/ball_blaster/ball_data.h"

namespace theme::ball_blaster {

class Ball_Player;
class Ball_UniversalInput;

class Ball_GameManager : public KitGame {
public:
    static constexpr int startOrder = -10;  // all its parts ask for it
    static inline Ref<Ball_GameManager> Instance;

    std::string SceneType;  // stands before its stored keys
    Ref<Ball_UniversalInput> UniversalInput;
    Ref<Ball_Player> Player;
    std::vector<Picture> SkinSprites, CoinSprites, BulletSprites;  // the first are the stones'
    Ref<Object> PanelHome;                                         // upgrades and hint, until the first press
    Ref<Dropdown> DropdownSkin;                                    // none: the cannon's first skin
    Signal<> GameStartedEvent, GameFinishedEvent;

    bool IsGameStarted = false, IsGameFinished = false;

    Ball_Data data() const { return {SceneType}; }
    bool inPlay() const { return IsGameStarted && running(); }
    void BulletHitStone(int damage);
    void FinishGame();

    void created() override;
    void begin(int level) override;
    void frame() override;
    FIELDS_OF(KitGame, SceneType, UniversalInput, Player, SkinSprites, CoinSprites, BulletSprites, PanelHome,
              DropdownSkin)

protected:
    virtual void dress();

private:
    void StartGame();

    int _currentScore = 0;
};

// In a theme course the companion rides the cannon.
class ThemeBallGameManager : public Ball_GameManager {
public:
    FIELDS_OF(Ball_GameManager)

protected:
    void dress() override;
};

// On the camera: it rises from the upgrades to the field.
class Ball_CameraFollowOnGameStarted : public Component {
public:
    Vec3 _desiredPosition{0};  // as its parent sees it
    float _followSpeed = 1;

    void started() override;
    FIELDS(_desiredPosition, _followSpeed)
};

// On the camera: the two side walls, which rise with it.
class Ball_BoundsGenerator : public Component {
public:
    static constexpr int startOrder = -5;  // before the cannon measures the view

    Ref<Object> _boundTemplate;

    void created() override;
    FIELDS(_boundTemplate)
};

}  // namespace theme::ball_blaster
