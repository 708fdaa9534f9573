/*
 * Runs the course of a game as routines held in round, with CURRENT_STATE as the gate: drags and
 * magnets start only in PLAY, and the routines for both set WATING first and PLAY when the board
 * is at rest. A move comes from blockDrag to BlockSetup, which slides the block, clears rows,
 * raises new ones and then checks for the end. Restarts and the tutorial go through ReSetGame,
 * whose halt stops whatever still runs before the board is emptied. The tutorial shares this path,
 * but brings its own rows and limits what blockDrag accepts.
 */
#include "games/puzzle/mystery_circle/mystery_circle.h"

#include "games/kit/game_shell.h"
#include "games/kit/in_world.h"
#include "games/puzzle/mystery_circle/sound_manager.h"

namespace puzzle::mystery_circle {

using enum MysteryCircle_GAME_STATE;

namespace {
constexpr int startRises = 4;  // two rows on the board, and two that wait
constexpr float beforeRestart = 0.5f, afterRestart = 1, afterFinal = 0.9f;
constexpr float finishedAlpha = 0.4f;
constexpr float continueFade = 1, continueFlight = 0.5f;
constexpr int firstKnockedRow = 2, lastKnockedRow = 7;  // what a continue takes away
constexpr int freeMagnets = 2;

struct TutorialTurn {
    Cell lit;       // of the block to move
    int column;     // where it must go
    int rows;       // that rise after the move: the tutorial's,
    int otherRows;  // and then ordinary ones
};
// The third turn, for one, moves the block at column 2 of row 1 to column 3, and then six tutorial
// rows and two ordinary ones rise.
constexpr TutorialTurn tutorial[] = {
    {{5, 1}, 3, 1, 0}, {{0, 1}, 4, 3, 0}, {{2, 1}, 3, 6, 2}, {{6, 4}, 4, 0, 0}};

// The lit block; or, when the child has moved others so far, any that can go to the column.
std::optional<Move> moveFor(const TutorialTurn& turn, const Board& board) {
    // The first block that can reach the column is kept, and only the lit one may replace it. A
    // block already standing there is passed over, since staying put is no move.
    std::optional<Move> found;
    for (const Block& one : board.blocks()) {
        const auto [first, last] = board.range(one.id);
        if (one.column == turn.column || turn.column < first || turn.column > last) continue;
        if (!found || one.id == board.at(turn.lit)) found = {one.id, turn.column};
    }
    return found;
}
}  // namespace

void MysteryCircle_GameController::created() {
    blockDrag->onMove.add(*this, [this](Move move) { round.add(BlockSetup(move)); });
}

void MysteryCircle_GameController::frame() {
    if (CURRENT_STATE == PLAY && running()) blockDrag->Controller();
    const bool teaches = shownMove && CURRENT_STATE == PLAY && !blockDrag->holds();
    hand->follow(teaches ? wayOf(*shownMove) : std::vector<HintHand::Spot>());
}

std::vector<HintHand::Spot> MysteryCircle_GameController::wayOf(Move move) const {
    const Vec3 from = well->piece(move.id)->middle();
    // A column is one unit wide in the world, so a move from column 5 to 3 gives (-2, 0, 0). It
    // starts at the bar's middle, not at its leftmost cell.
    const Vec3 way(move.column - well->board.block(move.id).column, 0, 0);
    return {pointOnScreen(from), pointOnScreen(from + way)};
}

// ---- Start and restart

void MysteryCircle_GameController::StartGame() { round.add(StartHurdleUpdate()); }

// The state stays NONE until the last step, so nothing can be dragged while the first rows rise.
Routine MysteryCircle_GameController::StartHurdleUpdate() {
    for (int i = 0; i < startRises; i++) co_await well->HurdleUpdate();
    co_await well->DeleteRowAgain();
    co_await well->AllClearAgain();
    CURRENT_STATE = PLAY;
}

// Ends whatever is under way, and takes no more input.
void MysteryCircle_GameController::halt() {
    // The round ends first, so that no waiting routine goes on with a board that is about to be
    // emptied. The rest is dropped one by one, because a routine that is cut short does not tidy
    // up after itself.
    round.end();
    blockDrag->cancel();
    magnet->putAway();
    screen_manager->hideGameOver();
    shownMove.reset();
    CURRENT_STATE = NONE;
}

void MysteryCircle_GameController::ReStart() {
    // Halting here already, and not just in ReSetGame, keeps input out during the wait and while
    // the blocks fly off.
    halt();
    round.add(ReStartAction());
}

Routine MysteryCircle_GameController::ReStartAction() {
    co_await seconds(beforeRestart);
    co_await well->knockOffAll();
    co_await seconds(afterRestart);
    // This ends the round that the routine itself belongs to, so it has to stay the last step.
    ReSetGame(true);
}

// With now false the board stays empty and the state NONE, ready for the tutorial to raise its own
// rows.
void MysteryCircle_GameController::ReSetGame(bool now) {
    halt();
    well->clear();
    well->score->reset();
    magnet->reset();
    IsContinue = true;
    Tutorial_Flag = false;
    Tutorial_Turn_Counter = 0;
    blockDrag->onlyFrom = blockDrag->onlyTo = std::nullopt;
    Level.ResetTutorial();
    if (now) StartGame();
}

// ---- A move

Routine MysteryCircle_GameController::BlockSetup(Move move) {
    ScoreBoard& score = *well->score;
    // Kept to tell whether this move cleared anything. From 3, two cleared rows make 5 and the
    // streak lives on; if it is still 3 at the end, it drops to 0.
    const int comboBefore = score.ComboCounter;
    CURRENT_STATE = WATING;
    // The light goes off while the piece surely exists, as the clearing below may remove it.
    if (shownMove) well->piece(std::exchange(shownMove, {})->id)->light->object().setOn(false);
    well->board.slide(move.id, move.column);
    co_await well->DeleteRowAgain();

    if (Tutorial_Flag) {
        const TutorialTurn& turn = tutorial[Tutorial_Turn_Counter];
        co_await TutorialHurdleUpdate(turn.rows);
        for (int i = 0; i < turn.otherRows; i++) co_await well->HurdleUpdate();
    } else {
        co_await well->HurdleUpdate();
    }
    co_await well->DeleteRowAgain();
    if (!Tutorial_Flag) co_await well->AllClearAgain();
    if (score.ComboCounter <= comboBefore) score.endCombo();

    well->WarningCheck();
    if (well->EndCheck()) {
        EndAction();
    } else {
        if (!Tutorial_Flag) co_await magnet->rewardCombo(score.ComboCounter);
        CURRENT_STATE = PLAY;
    }
    if (!Tutorial_Flag) co_return;
    // The counter advances even when the move ended the game; the next turn then begins in
    // ContinueYesAction. The fourth move makes it 4 and starts an ordinary game.
    if (++Tutorial_Turn_Counter == std::ssize(tutorial)) ReSetGame(true);
    else if (CURRENT_STATE == PLAY) beginTutorialTurn();
}

// ---- Magnets

void MysteryCircle_GameController::Item_Magnetic() {
    if (CURRENT_STATE != PLAY) return;
    if (magnet->Item_Magnetic_Total == 0) {
        play(Cue::refused);
        magnet->Magnetic_Explain();
    } else if (!well->board.blocks().empty()) {
        round.add(Item_Magnetic_Act());
    }
}

Routine MysteryCircle_GameController::Item_Magnetic_Act() {
    CURRENT_STATE = WATING;
    // The child may still be holding a block when the button is tapped.
    blockDrag->cancel();
    co_await magnet->pull();
    co_await well->DeleteRowAgain();
    co_await well->AllClearAgain();
    well->WarningCheck();
    CURRENT_STATE = PLAY;
}

void MysteryCircle_GameController::Item_Get_Magnetic() {
    round.add(magnet->Item_Get_Magnetic_Act(freeMagnets));
}

// ---- The end

void MysteryCircle_GameController::EndAction() {
    CURRENT_STATE = FINISH;
    well->UI_WarningArea->setOn(false);
    if (IsContinue) {
        // The blocks only fade, because a continue needs them back.
        well->fadeAll(finishedAlpha);
        screen_manager->GameOver(well->score->isNewBest());
    } else {
        round.add(GameFinalActive());
    }
}

void MysteryCircle_GameController::DoContinue() {
    if (CURRENT_STATE == FINISH && IsContinue) round.add(ContinueYesAction());
}

Routine MysteryCircle_GameController::ContinueYesAction() {
    // The state remains FINISH until this routine is nearly done, so it is this flag that stops a
    // second tap, or GameFinal, from starting another routine beside it.
    IsContinue = false;
    screen_manager->hideGameOver();
    well->fadeAll(1);
    co_await seconds(continueFade);
    well->knockOffRows(firstKnockedRow, lastKnockedRow);
    co_await seconds(continueFlight);
    co_await well->DeleteRowAgain();
    if (well->board.blocks().empty()) co_await well->AllClearAgain();  // or nothing could ever be moved again
    CURRENT_STATE = PLAY;
    if (Tutorial_Flag) beginTutorialTurn();
}

void MysteryCircle_GameController::GameFinal() {
    if (CURRENT_STATE == FINISH && IsContinue) round.add(GameFinalActive());
}

Routine MysteryCircle_GameController::GameFinalActive() {
    IsContinue = false;
    screen_manager->hideGameOver();
    co_await well->knockOffAll();
    co_await seconds(afterFinal);
    screen_manager->GameOver(well->score->isNewBest());
}

// ---- The tutorial

void MysteryCircle_GameController::DoTutorial() {
    shell().play();  // from the start page
    // Comes after play, so that any game begun there is ended before the tutorial's rows rise.
    ReSetGame(false);
    round.add(StartToturialHurdleUpdate());
}

Routine MysteryCircle_GameController::StartToturialHurdleUpdate() {
    Level.MakeTutorialBlock();
    Tutorial_Flag = true;
    co_await TutorialHurdleUpdate(startRises);
    co_await well->DeleteRowAgain();
    CURRENT_STATE = PLAY;
    beginTutorialTurn();
}

Routine MysteryCircle_GameController::TutorialHurdleUpdate(int rows) {
    for (int i = 0; i < rows; i++) co_await well->rise(Level.TutorialLineReturn());
}

void MysteryCircle_GameController::beginTutorialTurn() {
    const TutorialTurn& turn = tutorial[Tutorial_Turn_Counter];
    shownMove = moveFor(turn, well->board);
    if (!shownMove) return ReSetGame(true);  // no move would ever be accepted
    well->piece(shownMove->id)->light->object().setOn(true);
    // Only the first turn insists on the block, the one at column 5. Later turns accept any block
    // that can reach the column.
    blockDrag->onlyFrom = Tutorial_Turn_Counter == 0 ? std::optional(turn.lit.x) : std::nullopt;
    blockDrag->onlyTo = turn.column;
}

}  // namespace puzzle::mystery_circle
