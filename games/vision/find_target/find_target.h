#pragma once
// One picture is wanted. The child finds it among the others again and again for three minutes, while the
// grid is shuffled after each tap and whenever the search takes too long.
#include "engine/base/json.h"
#include "engine/media/sound.h"
#include "engine/ui/dropdown.h"
#include "engine/ui/image.h"
#include "engine/ui/layout.h"
#include "games/kit/kit_game.h"

namespace vision::find_target {

class ClickHappy_ItemVo;

class ClickHappy_GameManager : public KitGame {
public:
    struct LevelConfig {
        std::string Name;
        int CreatCount = 4, GridCount = 2;  // pictures, columns
        int GridSize = 200, GridSpace = 16;
        int AddScore = 1;
        RECORD(Name, CreatCount, GridCount, GridSize, GridSpace, AddScore)
    };
    struct DiffentConfig {
        int AddScore = 1;
        float ReshTime = 5;  // seconds until the grid shuffles by itself
        RECORD(AddScore, ReshTime)
    };

    std::vector<LevelConfig> HappyConfigs;
    std::vector<DiffentConfig> DiffConfig;
    Ref<Dropdown> DropdownSkin, DropdownLevel;
    Ref<Object> PanelTip, PanelGame;
    Ref<Image> PanelTipImage;  // the wanted picture, before the search alone
    Ref<Grid> GridLayoutGroup;
    Ref<ClickHappy_ItemVo> cellTemplate;
    Ref<Object> starTemplate;  // stays behind where the picture was found
    std::vector<Sound> rightSounds, wrongSounds;
    Sound shuffleSound;

    void search();  // the button below the wanted picture
    void ConfirmUI(ClickHappy_ItemVo& cell);

    void created() override;
    Task<bool> prepare() override;
    void begin(int level) override;
    void frame() override;
    FIELDS_OF(KitGame, HappyConfigs, DiffConfig, DropdownSkin, DropdownLevel, PanelTip, PanelGame,
              PanelTipImage, GridLayoutGroup, cellTemplate, starTemplate, rightSounds, wrongSounds,
              shuffleSound, search)

private:
    void LoadLevelSprite();
    void RefreshListSpriteUI();
    int DiffLevelScore() const { return _diffentConfig.AddScore + _levelConfig.AddScore; }
    void leaveStarAt(const Object& cell);

    LevelConfig _levelConfig;
    DiffentConfig _diffentConfig;
    std::vector<Ref<ClickHappy_ItemVo>> cells;
    float CountDown = 180;
    float timer = 0;  // since the last find, or the last shuffle by itself
    int CurrentScore = 100;
};

class ClickHappy_ItemVo : public Component {
public:
    Ref<ClickHappy_GameManager> manager;
    Ref<Image> image;
    bool IsImage = false;  // the wanted one

    void SetItem(bool isImage, const Picture& sprite);
    void OnClickItem() { manager->ConfirmUI(*this); }
    FIELDS(manager, image, OnClickItem)
};

}  // namespace vision::find_target
