/*
 * Runs a game with a limited number of moves and rolls its two numbers. RunGame() takes the grid
 * through choosing, removal, fall and refill, strictly one after another, and counts the move
 * right after the removal. Meanwhile the grid's signal carries the length of the growing chain to
 * the canvas, which previews its points.
 */
#include "games/match/colour_chain/colour_chain.h"

#include "games/kit/score.h"

namespace match::colour_chain {

namespace {
constexpr float previewSeconds = 0.5f, scoreSeconds = 1;
constexpr float endAfter = 0.5f;
}  // namespace

// ---- The numbers

void GameGridUICanvas::OnSelectionChanged(int length) {
    previewRoll.end();
    if (length < 2) return TextGameAddScore->text.clear();
    // Counts on from `current` and not from 0, so a chain that grows does not start its preview
    // over.
    previewRoll = count(*this, std::trunc(current), pointsFor(length), previewSeconds, [this](float points) {
        current = points;
        TextGameAddScore->text = "+ " + toText(int(points));
    });
}

void GameGridUICanvas::OnScoreChanged(int oldScore, int newScore) {
    scoreRoll.end();
    scoreRoll = count(*this, oldScore, newScore, scoreSeconds,
                      [this](float points) { TextGameScore->text = toText(int(points)); });
}

void GameGridUICanvas::ResetPreview() {
    previewRoll.end();
    TextGameAddScore->text.clear();
    current = 0;
}

// ---- The game

void GameGridManager::begin(int) {
    grid->SetUpGrid();
    grid->OnSelectionChanged.add(*this, [this](int length) { canvas->OnSelectionChanged(length); });
    counterText->text = toText(movesAvailable);
    RunGame();
}

Routine GameGridManager::RunGame() {
    while (movesAvailable > 0) {
        co_await grid->WaitForSelection();
        co_await grid->DespawnSelection();
        // The removal leaves the chain as it was; only the next WaitForSelection() empties it.
        OnElementsDespawned(grid->chain.length());
        co_await grid->WaitForMovement();
        co_await grid->RespawnElements();
    }
    co_await seconds(endAfter);
    end(Score);
}

void GameGridManager::OnElementsDespawned(int count) {
    counterText->text = toText(--movesAvailable);
    // exchange() hands back the old score, where the roll has to start: 12 points on top of 30
    // give before = 30 and Score = 42.
    const int before = std::exchange(Score, Score + pointsFor(count));
    reportProgress(Score);
    canvas->ResetPreview();
    canvas->OnScoreChanged(before, Score);
}

}  // namespace match::colour_chain
