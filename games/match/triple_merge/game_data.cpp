#include "games/match/triple_merge/game_data.h"

#include <charconv>

#include "core/state/local_prefs.h"
#include "games/kit/score.h"

namespace match::triple_merge {
namespace {
constexpr int firstCoins = 1000, firstBestJew = 4;
constexpr const char *boardKey = "RododevEvozjewMap", *scoreKey = "RododevEvozscore";
constexpr const char *currentKey = "RododevEvozcjew", *previewKey = "RododevEvozcpreview";
constexpr const char* readyKeys[] = {"RododevEvozready1", "RododevEvozready2"};
constexpr const char *stepsKey = "RododevEvozgameStep", *toolUsesKey = "RododevEvozitemUsed";
constexpr const char* bestJewKey = "RododevEvozbestjew";

std::string madeKey(int code) { return "RododevEvoznj" + std::to_string(code); }

int64_t counter(const std::string& key) {
    const std::string text = LocalPrefs::GetString(key);
    int64_t count = 0;
    std::from_chars(text.data(), text.data() + text.size(), count);
    return std::clamp<int64_t>(count, 0, INT64_MAX - 1);
}

void countUp(const std::string& key) { LocalPrefs::SetString(key, std::to_string(counter(key) + 1)); }

int heldCode(const char* key) {
    const int code = LocalPrefs::GetInt(key);
    return Code::canBeHeld(code) ? code : Code::empty;
}

void saveBesideBoard(const ItemCodes& items, int score) {
    LocalPrefs::SetInt(scoreKey, score);
    LocalPrefs::SetInt(currentKey, items.cJewNo);
    LocalPrefs::SetInt(previewKey, items.cPreviewNo);
    for (size_t i = 0; i < items.ready.size(); i++) LocalPrefs::SetInt(readyKeys[i], items.ready[i]);
}
}  // namespace

StoredGame TF_GameData::load() {
    const std::optional<Farm> farm = Farm::fromText(LocalPrefs::GetString(boardKey));
    if (!farm) return {};
    return {*farm,
            {heldCode(currentKey), heldCode(previewKey), {heldCode(readyKeys[0]), heldCode(readyKeys[1])}},
            std::max(LocalPrefs::GetInt(scoreKey), 0)};
}

void TF_GameData::save(const StoredGame& game) {
    LocalPrefs::SetString(boardKey, game.farm.text());
    saveBesideBoard(game.items, game.cScore);
}

void TF_GameData::ClearGame() {
    for (int code = 1; code <= Code::reward; code++)
        if (Code::isItem(code)) LocalPrefs::SetString(madeKey(code), "0");
    LocalPrefs::SetString(stepsKey, "0");
    LocalPrefs::SetString(toolUsesKey, "0");
    LocalPrefs::SetString(boardKey, "");
    saveBesideBoard({}, 0);
}

Purse TF_GameData::coins() { return Purse("RododevEvozcoin", firstCoins); }
Purse TF_GameData::owned(int tool) {
    return Purse(tool == Code::bomb ? "RododevEvoznBomb" : "RododevEvoznShove");
}
int TF_GameData::GetBestScore(int score) { return keepBest("RododevEvoznBestScore", score); }

int64_t TF_GameData::made(int code) { return counter(madeKey(code)); }

void TF_GameData::AddJewNo(int code) {
    if (Code::isItem(code)) countUp(madeKey(code));
    if (code <= Code::maxN && code >= LocalPrefs::GetInt(bestJewKey, firstBestJew))
        LocalPrefs::SetInt(bestJewKey, code);
}

void TF_GameData::AddStep() { countUp(stepsKey); }
void TF_GameData::AddItemUse() { countUp(toolUsesKey); }

}  // namespace match::triple_merge
