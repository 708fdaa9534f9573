#pragma once
// The child slides blocks within their rows so that they fall and fill whole rows. Here is the course of a
// game: start, moves, the one continue, the end, and the tutorial.
#include "games/kit/hint_hand.h"
#include "games/kit/kit_game.h"
#include "games/puzzle/mystery_circle/block_drag.h"
#include "games/puzzle/mystery_circle/leveling.h"
#include "games/puzzle/mystery_circle/magnet.h"
#include "games/puzzle/mystery_circle/screen_manager.h"

namespace puzzle::mystery_circle {

enum class MysteryCircle_GAME_STATE : uint8_t {
    NONE,    // before a game
    WATING,  // the board is busy
    PLAY,
    FINISH,
};

class MysteryCircle_GameController : public KitGame {
public:
    Ref<Well> well;
    Ref<BlockDrag> blockDrag;
    Ref<Magnet> magnet;
    Ref<MysteryCircle_ScreenManager> screen_manager;
    Ref<HintHand> hand;  // of the tutorial

    MysteryCircle_GAME_STATE CURRENT_STATE = MysteryCircle_GAME_STATE::NONE;
    bool IsContinue = true;  // the one continue is still to be had
    bool Tutorial_Flag = false;

    void StartGame();
    void ReStart();
    void ReSetGame(bool now);
    void DoTutorial();
    void DoContinue();
    void GameFinal();
    void Item_Magnetic();
    void Item_Get_Magnetic();

    void created() override;
    void begin(int) override { StartGame(); }
    void frame() override;
    FIELDS_OF(KitGame, well, blockDrag, magnet, screen_manager, hand, DoTutorial, DoContinue, GameFinal,
              Item_Magnetic, Item_Get_Magnetic)

private:
    void halt();
    Routine StartHurdleUpdate();
    Routine ReStartAction();
    Routine BlockSetup(Move move);
    Routine Item_Magnetic_Act();
    void EndAction();
    Routine ContinueYesAction();
    Routine GameFinalActive();

    Routine StartToturialHurdleUpdate();
    Routine TutorialHurdleUpdate(int rows);
    void beginTutorialTurn();
    std::vector<HintHand::Spot> wayOf(Move move) const;

    MysteryCircle_Leveling Level;
    int Tutorial_Turn_Counter = 0;  // moves made
    std::optional<Move> shownMove;  // by the tutorial, until the child makes one
};

}  // namespace puzzle::mystery_circle
