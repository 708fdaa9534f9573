/*
 * Lets the child browse the animals, shows how many tokens a locked one still lacks, and fills in
 * the statistics page. Each change goes through SetPlayer, which redraws the choice and stores it
 * only if the animal is unlocked.
 */
#include "games/jump/column_hopper/menu.h"

#include "core/state/local_prefs.h"
#include "engine/device/input.h"
#include "games/jump/column_hopper/records.h"
#include "games/kit/group_of.h"

namespace jump::column_hopper {

namespace {
constexpr float dim = 0.3f;
}

void VAPlayerSelection::started() {
    // Read before SetPlayer, which compares it with each price.
    tokens = column_hopper::tokens().amount();
    currentPlayer = LocalPrefs::GetInt(keyOf("CurrentPlayer"), currentPlayer);
    // A stored index may not fit this list. The list must hold at least one animal, or the bounds
    // would be reversed.
    currentPlayer = std::clamp(currentPlayer, 0, int(playerList.size()) - 1);
    SetPlayer(currentPlayer);
}

void VAPlayerSelection::frame() {
    if (const int way = arrowDown()) ChangePlayer(way);
    if (input.button("Submit").down) start->press();
}

void VAPlayerSelection::ChangePlayer(int change) {
    const int count = int(playerList.size());
    // Adding count keeps the step back from 0 positive: with 4 animals, (0 - 1 + 4) % 4 is 3.
    currentPlayer = (currentPlayer + change + count) % count;
    SetPlayer(currentPlayer);
}

void VAPlayerSelection::SetPlayer(int index) {
    TextCharacters =
        int(std::ranges::count_if(playerList, [&](auto& one) { return tokens >= one.tokensToUnlock; }));
    for (int i = 0; i < int(playerList.size()); i++) playerList[i].playerIcon->setOn(i == index);

    const VAPlayerUnlock& shown = playerList[index];
    const int missing = shown.tokensToUnlock - tokens;
    groupOf(*shown.playerIcon).alpha = missing > 0 ? dim : 1;
    tokenIcon->setOn(missing > 0);
    if (missing > 0) {
        tokenIcon->find("Text")->get<Text>()->text = std::to_string(missing);
        // A locked animal is shown dimmed but not stored, so the last unlocked one stays the saved
        // choice.
        return;
    }
    LocalPrefs::SetInt(keyOf("CurrentPlayer"), index);
    LocalPrefs::SetInt(keyOf("CharactersUnlocked"), index);
}

void VAStatistics::enabled() {
    auto write = [&](const char* label, int number) {
        for (auto& text : object().getAllBelow<Text>(true))
            if (text->object().name == label) text->text = std::to_string(number);
    };
    // Counted by SetPlayer, so the selection must have started before this page opens.
    write("TextCharacters", findOne<VAPlayerSelection>()->TextCharacters);
    write("TextDistance", LocalPrefs::GetInt(keyOf("LongestDistance")));
    write("TextTokens", tokens().amount());
    write("TextPowerups", LocalPrefs::GetInt(keyOf("HighScore")));
}

}  // namespace jump::column_hopper
