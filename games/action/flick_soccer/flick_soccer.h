#pragma once
// Flick soccer: two teams of buttons on a felt table. In turns a side pulls one of its five back and lets it
// go at the ball.
#include "engine/draw/sprite.h"
#include "engine/media/sound.h"
#include "engine/physics/body.h"
#include "engine/ui/text.h"
#include "games/kit/held_finger.h"
#include "games/kit/kit_game.h"

namespace action::flick_soccer {

constexpr int formations = 5, teamSize = 5;
// Of the team that defends the goal on the left.
Vec2 getPositionInFormation(int formation, int place);

// On a disc or the ball: what they knock against is heard.
class FSK_Knock : public Component {
public:
    void contactEnter(const Contact& contact) override;
    FIELDS()
};

class FSK_GlobalGameManager : public KitGame {
public:
    Ref<Object> disc, cheer;  // templates
    Ref<Object> crowd;
    Ref<Sprite> pitch;
    std::vector<Picture> tables;  // on which it is played, one after the other
    Ref<Object> ball, trail;
    std::vector<Picture> skins, rims;  // of the discs; of each team
    Ref<Object> arrow;
    Ref<Text> Text_RenTime, Text_RenTimeScore1, Text_RenTimeScore2;
    Ref<Object> config;  // opens before a match
    std::vector<Sound> hits, wins, loses, overs;
    Sound whistle, post;
    float timeStepToAdvanceRound = 3;  // seconds
    int goalLimit = 5;
    float shootPower = 40;  // of the computer
    float gameTimer = 180;  // seconds

    int turn() const { return goalHappened ? 0 : side; }
    int goals(int team) const { return scored[team - 1]; }
    const std::vector<Ref<Object>>& team(int number) const { return teams[number - 1]; }

    void But_DanrenGame() { play(0); }
    void But_SuarenGame() { play(1); }
    void But_StartGame() { configured = true; }

    void created() override;
    Task<> intro() override;
    void begin(int level) override;
    void ended(bool won) override;
    void leaving(bool toStartPage) override;
    void frame() override;
    FIELDS_OF(KitGame, disc, cheer, crowd, pitch, tables, ball, trail, skins, rims, arrow, Text_RenTime,
              Text_RenTimeScore1, Text_RenTimeScore2, config, hits, wins, loses, overs, whistle, post,
              timeStepToAdvanceRound, goalLimit, shootPower, gameTimer, But_DanrenGame, But_SuarenGame,
              But_StartGame)

private:
    void play(int mode);
    Routine kickOff();
    Routine changeFormation(float speed);
    Routine managePostGoal(int by);
    Routine shoot();
    void RoundTurnManager();
    void markTheSide();
    void managePostShoot();
    void ManageGameFinishState();
    void pullBack();
    void roll();
    bool isByHand(int number) const { return number == 1 || twoPlayers; }

    std::vector<Ref<Object>> teams[2];
    HeldFinger finger;
    Ref<Object> pulled;
    int scored[2] = {0, 0};
    int side = 0, nextSide = 1;  // whose turn it is, 0: nobody's; who comes next
    float timer = 0, untilTurn = -1;
    bool goalHappened = false, canShoot = false, twoPlayers = false, configured = false;
};

}  // namespace action::flick_soccer
