#pragma once
#include "engine/base/json.h"
#include "games/kit/shop_page.h"

namespace runners::ball_evasion {

// The balls that coins buy; beside the ShopPage. Each scene has its own.
class BallEvasionPlayerSelectUI : public Component {
public:
    struct PlayerInfo {
        Ref<Object> playerTemplate;
        std::string name;
        int unlockAmount = 0;  // coins; 0: unlocked from the start
        Picture buyIcon;
        RECORD(playerTemplate, name, unlockAmount, buyIcon)
    };

    std::vector<PlayerInfo> playerInfos;

    CoinShop shop() const;
    const PlayerInfo& chosen() const { return playerInfos.at(shop().chosen()); }

    void open();
    void swapPlayer(int ball) { shop().choose(ball); }  // what was bought plays at once

    FIELDS(playerInfos, open, swapPlayer)
};

}  // namespace runners::ball_evasion
