/*
 * Keeps the bought gulls and the record around them in LocalPrefs. The constructor takes the
 * stored record or a fresh one, opens whatever the packed flags call open, and writes everything
 * back if either was unusable. Later changes go through earn() and buy(), which alter the purse
 * first and then call store(). The coins in the record are a copy of the purse, refreshed there.
 */
#include "games/jump/colour_split/save.h"

#include <algorithm>

#include "core/state/local_prefs.h"
#include "engine/base/hash.h"
#include "engine/base/log.h"

namespace jump::colour_split {

namespace {
constexpr const char *savedKey = "CS_Huebolt", *idsKey = "CS_CharacterID", *flagsKey = "CS_CharacterUnlocked";
constexpr int characterCount = 20, levelCount = 500;
constexpr int firstPrice = 20, priceStep = 5;
constexpr char textsMark = 3, flagsMark = 2;
constexpr int flagsHeader = 5, longestText = 255;

CS_GameInfo freshInfo() {
    CS_GameInfo fresh;
    // Only the first is open. Prices run from 20 to 115, and the shop doubles them.
    for (int i = 0; i < characterCount; i++)
        fresh.charInfos.push_back({std::to_string(i + 1), i == 0, firstPrice + priceStep * i, false});
    for (int i = 1; i <= levelCount; i++) fresh.splitLevels.push_back({std::to_string(i), i, true});
    return fresh;
}

std::optional<CS_GameInfo> storedInfo() {
    if (!LocalPrefs::HasKey(savedKey)) return {};
    try {
        CS_GameInfo stored = fromJson<CS_GameInfo>(LocalPrefs::GetString(savedKey));
        // Other code indexes charInfos up to characterCount, so a record of another length counts
        // as none.
        if (int(stored.charInfos.size()) == characterCount) return stored;
        logWarning("colour split: the saved game has {} characters", stored.charInfos.size());
    } catch (const std::exception& fault) {
        logWarning("colour split: the saved game is damaged: {}", fault.what());
    }
    return {};
}
}  // namespace

Save::Save() {
    std::optional<CS_GameInfo> stored = storedInfo();
    info = stored.value_or(freshInfo());
    // What was bought outlasts a damaged record.
    const std::vector<bool> flags = unpackFlags(LocalPrefs::GetString(flagsKey));
    if (int(flags.size()) == characterCount)
        for (int i = 0; i < characterCount; i++)
            info.charInfos[i].isUnlocked = info.charInfos[i].isUnlocked || flags[i];
    info.coins = coins();
    if (!stored || int(flags.size()) != characterCount) store();
}

void Save::store() {
    std::vector<std::string> ids;
    std::vector<bool> flags;
    for (const CS_CharacterInfo& one : info.charInfos) ids.push_back(one.id), flags.push_back(one.isUnlocked);
    LocalPrefs::SetString(idsKey, packTexts(ids));
    LocalPrefs::SetString(flagsKey, packFlags(flags));
    info.coins = coins();
    LocalPrefs::SetString(savedKey, toJson(info));
}

void Save::earn(int count) {
    purse.add(count);
    store();
}

bool Save::buy(int character) {
    // Doesn't ask whether the gull is open already; CS_LevelManager::press() does that before.
    if (!purse.spend(price(character))) return false;
    info.charInfos[character].isUnlocked = true;
    store();
    choose(character);
    return true;
}

int Save::chosen() const {
    const int stored = std::clamp(LocalPrefs::GetInt(chosenKey), 0, characterCount - 1);
    // A locked choice falls back to the first gull, and so does a negative number, through the
    // clamp.
    return info.charInfos[stored].isUnlocked ? stored : 0;
}

void Save::choose(int character) const { LocalPrefs::SetInt(chosenKey, character); }

// ---- Packed lists

std::string packTexts(const std::vector<std::string>& texts) {
    // One byte for each length follows the mark. For "1" and "12" the bytes are 3, 1, 2, and after
    // the bar comes "112". One text that is empty or too long for a byte makes the whole result
    // empty.
    std::string lengths(1, textsMark), all;
    for (const std::string& text : texts) {
        if (text.empty() || text.size() > longestText) return {};
        lengths += char(text.size());
        all += text;
    }
    return toBase64(lengths) + "|" + all;
}

std::string packFlags(const std::vector<bool>& flags) {
    // Rounded up to whole bytes: 20 flags take 3 and the header 5, so 8. The count follows the
    // mark, lowest byte first; flag 9 is bit 1 of byte 6.
    std::string bytes((flags.size() + 7) / 8 + flagsHeader, '\0');
    bytes[0] = flagsMark;
    for (int i = 0; i < 4; i++) bytes[1 + i] = char(flags.size() >> (8 * i));
    for (size_t i = 0; i < flags.size(); i++)
        if (flags[i]) bytes[flagsHeader + i / 8] = char(bytes[flagsHeader + i / 8] | 1 << (i % 8));
    return toBase64(bytes);
}

std::vector<bool> unpackFlags(const std::string& packed) {
    const std::string bytes = fromBase64(packed).value_or("");
    if (bytes.size() < flagsHeader || bytes[0] != flagsMark) return {};
    size_t count = 0;
    // Where char is signed, a byte from 128 up would otherwise be negative and set all the higher
    // bits of the count.
    for (int i = 0; i < 4; i++) count |= size_t((unsigned char)bytes[1 + i]) << (8 * i);
    // A count that is larger than the bytes can hold would make the loop below read past the end.
    if (count > (bytes.size() - flagsHeader) * 8) return {};
    std::vector<bool> flags(count);
    for (size_t i = 0; i < count; i++) flags[i] = bytes[flagsHeader + i / 8] >> (i % 8) & 1;
    return flags;
}

}  // namespace jump::colour_split
