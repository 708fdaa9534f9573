#pragma once
// What the child has bought, as it is stored: a record of everything, and beside it two packed lists with the
// characters and whether each is open. The coins have a key of their own, which counts.
#include "engine/base/json.h"
#include "games/kit/purse.h"

namespace jump::colour_split {

struct CS_CharacterInfo {
    std::string id;
    bool isUnlocked = false;
    int price = 0;  // the shop asks twice as much
    bool isSelected = false;
    RECORD(id, isUnlocked, price, isSelected)
};

struct CS_LevelItem {
    std::string Id;
    int Value = 0;
    bool IsLocked = true;
    RECORD(Id, Value, IsLocked)
};

struct CS_GameInfo {
    int coins = 0;
    std::vector<CS_CharacterInfo> charInfos;
    std::vector<CS_LevelItem> splitLevels;
    RECORD(coins, charInfos, splitLevels)
};

class Save {
public:
    static constexpr const char* chosenKey = "CS_CurrentCharId";

    Save();  // reads it, and begins afresh where there is none or a damaged one

    const std::vector<CS_CharacterInfo>& characters() const { return info.charInfos; }
    int coins() const { return purse.amount(); }
    void earn(int count);
    bool buy(int character);  // false, and nothing is taken, when the coins don't suffice
    int price(int character) const { return 2 * info.charInfos[character].price; }

    int chosen() const;
    void choose(int character) const;

private:
    void store();

    Purse purse{"Coin"};
    CS_GameInfo info;
};

std::string packTexts(const std::vector<std::string>& texts);  // each 1 to 255 long
std::string packFlags(const std::vector<bool>& flags);
std::vector<bool> unpackFlags(const std::string& packed);  // empty for a damaged one

}  // namespace jump::colour_split
