#pragma once
// Link pairs for everybody, with the app's common skins. A won board offers the next one.
#include "engine/base/json.h"
#include "engine/media/sound.h"
#include "engine/world/content.h"
#include "games/match/link_pairs/link_pairs.h"

namespace match::link_pairs {

class LainLianKan_GameManager : public LinkGame {
public:
    struct GameData {
        std::string Name;
        int Hang = 4, Lie = 2;  // tiles across and down
        int Size = 200;         // of one
        int SpawnCount = 3;     // different pictures
        int DaoJiShi = 30;      // seconds at the hardest difficulty
        RECORD(Name, Hang, Lie, Size, SpawnCount, DaoJiShi)
    };

    Data<std::vector<GameData>> DataList;
    Ref<Dropdown> DropdownSkin;
    std::vector<Sound> pairSounds;  // one of them, by chance
    Sound failSound;
    Ref<Object> BtnNext, lostWays;  // the rows of buttons on the end page

    void NextLevel();

    void created() override;
    Task<bool> prepare() override;
    void begin(int dif) override;
    void ended(bool won) override;
    FIELDS_OF(LinkGame, DataList, DropdownSkin, pairSounds, failSound, BtnNext, lostWays, NextLevel)

private:
    void pairRemoved() override;
    void pairFailed() override;
    void noPairLeft() override { GameOver(false); }
    void colorMarker(LainLianKan_DrawLine& line) override;

    int _diffent = 1;  // points for a pair
};

}  // namespace match::link_pairs
