#pragma once
// Link pairs behind red and blue glasses. Each tile goes to either eye, the difficulty sets the pictures
// turning, and a won board is followed by the next at once.
#include "engine/base/json.h"
#include "engine/media/sound.h"
#include "engine/world/content.h"
#include "games/match/link_pairs/link_pairs.h"

namespace match::link_pairs {

struct FoodChainConfig {
    struct Config {
        std::string name;
        int X = 4, Y = 2;    // tiles across and down
        int SpawnCount = 3;  // different pictures
        int Size = 200;      // of a tile
        RECORD(name, X, Y, SpawnCount, Size)
    };
    std::vector<Config> Configs;
    RECORD(Configs)
};

class FoodChainGameManager : public LinkGame {
public:
    Data<FoodChainConfig> FConfig;
    std::vector<std::string> SpritesList;  // by name: only those that are dealt are read
    std::vector<Sound> SoundList;

    void created() override;
    void begin(int diff) override;
    void ended(bool won) override;
    FIELDS_OF(LinkGame, FConfig, SpritesList, SoundList)

private:
    void pairRemoved() override;
    void pairFailed() override;
    void noPairLeft() override;
    void animateTiles(int diff);
    void playSound(const std::string& name) const;
};

}  // namespace match::link_pairs
