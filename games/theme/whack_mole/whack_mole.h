#pragma once
// Pictures come up out of holes for a moment. A tap on a rascal gains points, a tap on a friend costs as
// many.
#include "engine/base/json.h"
#include "engine/media/sound.h"
#include "engine/ui/dropdown.h"
#include "engine/ui/image.h"
#include "engine/ui/parts/picture_row.h"
#include "games/kit/kit_game.h"

namespace theme::whack_mole {

struct WhackMoleConfig {
    int DaoTime = 0;          // seconds of play
    int AddScore = 0;         // for a hit, before the map's bonus
    float RandTimeRange = 0;  // the longest that a hole stays empty
    float ClickWaitTime = 0;  // how long a picture stays up
    RECORD(DaoTime, AddScore, RandTimeRange, ClickWaitTime)
};

// Who lives in the holes: the rascals first, then the friends.
struct Cast {
    std::vector<Picture> Asprites, Bsprites;  // as they come up, and after a hit
    int targets = 0;
    float size = 1;
};

class WhackMoleGame : public KitGame {
public:
    std::vector<Ref<Object>> mapObjList;
    Ref<Dropdown> Dropdown_Level;      // the map
    std::vector<Sound> SoundClipList;  // for a wrong hit, then for good ones
    Ref<Object> sign;                  // on the start page: whom to hit, and whom not
    Ref<PictureRow> rascals, friends;

    WhackMoleConfig _WhackMoleConfig;
    Cast cast;
    bool IsStartGame = false;  // the holes go on behind the settings
    int Score = 0, Timer = 0;

    int points() const;  // that a hit gains or costs
    void UpdateScore(bool isAdd);

    void frame() override;
    FIELDS_OF(KitGame, mapObjList, Dropdown_Level, SoundClipList, sign, rascals, friends)

protected:
    virtual Cast chosenCast() const = 0;
    void InitGame(const WhackMoleConfig& config);

private:
    void OpenLevel();
    void showCast(const Cast& chosen);
    void GameOver(bool won);

    float _timer = 0;
};

class WhackMole_GameManager : public WhackMoleGame {
public:
    Ref<Dropdown> Dropdown_Skin;
    std::vector<std::vector<std::string>> skins;  // by name: only the chosen one is read
    std::vector<WhackMoleConfig> WhackMoleConfigs;

    void begin(int level) override;
    FIELDS_OF(WhackMoleGame, Dropdown_Skin, skins, WhackMoleConfigs)

protected:
    Cast chosenCast() const override;
};

class ThemeWhackMoleManager : public WhackMoleGame {
public:
    WhackMoleConfig Config;
    Ref<Image> lawn;

    void begin(int level) override;
    FIELDS_OF(WhackMoleGame, Config, lawn)

protected:
    Cast chosenCast() const override;
};

// One hole.
class WhackMole_Item : public Component {
public:
    Ref<Image> sr;
    Ref<Graphic> box;  // takes the taps, while the picture is fully up and not yet hit
    Ref<Object> hammer, effect, stars, cross;
    Ref<Text> pointsText;

    int Id = 0;  // of the picture, in the cast
    bool IsRandStart = false, IsClickWait = false;

    void started() override;
    void frame() override;
    void pointerDown(const Pointer&) override;
    FIELDS(sr, box, hammer, effect, stars, cross, pointsText)

private:
    void Init();
    void SetOpenColorImage();
    void SetCloseColorImage();
    void swingHammer(bool rascal);

    Ref<WhackMoleGame> _GameManager;
    float timer = 0, randTime = 0;
    Vec3 hammerInitPos{0};
};

}  // namespace theme::whack_mole
