#pragma once
// An explorer changes lanes and shoots stars, while chests, monsters, obstacles and new stars drift towards
// him. Each of them is there for one eye only.
#include "engine/base/json.h"
#include "engine/ui/text.h"
#include "games/kit/kit_game.h"
#include "games/vision/lane_explorer/explorer.h"
#include "games/vision/lane_explorer/item.h"

namespace vision::lane_explorer {

class WobbletarnManager : public KitGame {
public:
    struct Skins {
        WobbletarnItem::ItemType Type = WobbletarnItem::ItemType::BaoXiang;
        std::vector<Picture> Sprites;
        RECORD(Type, Sprites)
    };

    Ref<WobbletarnItem> ItemPre;
    Ref<WobbletarnPlayer> Player;
    Ref<Object> Finish;            // where items end, behind the explorer
    Ref<Object> Pool;              // holds the items, and nothing else
    std::vector<float> Heights;    // of the lanes, from the top; the third one is at 0
    std::vector<Skins> SkinsList;  // chest, monster, obstacle, weapon
    Ref<Text> TextGameCount;
    Ref<Object> controls;  // on the screen
    Ref<Object> Burst;     // the template of what a thing leaves when it goes

    int WuQiCount = 0;  // ammunition

    Ref<WobbletarnItem> spawn();  // none while all lanes are taken
    void AddScore(int score);
    void burstAt(Vec3 place, Color eye, const std::string& gain = {});
    void GameOver();

    void started() override;
    void begin(int level) override;
    void frame() override;
    FIELDS_OF(KitGame, ItemPre, Player, Finish, Pool, Heights, SkinsList, TextGameCount, controls, Burst)

private:
    bool isFree(float height) const;
    float entrance() const;
    Routine beginAgain();

    bool IsGame = false;  // stays on behind the end page
    float _width = 0;     // x of the view's left edge
    float Timer = 3;      // seconds from item to item
    float _timer = 0;
    int _score = 0;
};

}  // namespace vision::lane_explorer
