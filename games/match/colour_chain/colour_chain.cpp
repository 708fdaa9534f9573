#include "games/match/colour_chain/colour_chain.h"

#include "games/kit/answer_hand.h"

namespace match::colour_chain {

namespace {
constexpr float previewSeconds = 0.5f, scoreSeconds = 1;
constexpr float endAfter = 0.5f;
constexpr int shownLength = 4;  // of the chain that the hand draws
}  // namespace

// ---- The numbers

void GameGridUICanvas::OnSelectionChanged(int length) {
    previewRoll.end();
    if (length < 2) return TextGameAddScore->text.clear();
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
    showHow();
    RunGame();
}

void GameGridManager::showHow() {
    std::vector<HintHand::Spot> way;
    for (Cell cell : someChain(grid->board, shownLength).cells)
        way.emplace_back(grid->Elements[cell]->object());
    showAnswer(*hand, Score, std::move(way));
}

Routine GameGridManager::RunGame() {
    while (movesAvailable > 0) {
        co_await grid->WaitForSelection();
        hand->hide();
        co_await grid->DespawnSelection();
        OnElementsDespawned(grid->chain.length());
        co_await grid->WaitForMovement();
        co_await grid->RespawnElements();
        showHow();
    }
    co_await seconds(endAfter);
    end(Score, true);
}

void GameGridManager::OnElementsDespawned(int count) {
    counterText->text = toText(--movesAvailable);
    const int before = std::exchange(Score, Score + pointsFor(count));
    canvas->ResetPreview();
    canvas->OnScoreChanged(before, Score);
}

}  // namespace match::colour_chain
