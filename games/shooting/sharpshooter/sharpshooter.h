#pragma once
// Tin figures pop up on the shelves of a stall for a moment. A cork on a rascal gains points, one on a friend
// costs as many, and whoever has none left is out.
#include "engine/base/json.h"
#include "engine/media/sound.h"
#include "engine/ui/dropdown.h"
#include "engine/ui/image.h"
#include "engine/ui/parts/picture_row.h"
#include "games/kit/kit_game.h"
#include "games/shooting/sharpshooter/cork_gun.h"

namespace shooting::sharpshooter {

struct GameSkin {
    std::string Name;  // of its picture; the one after a hit ends in -hit
    bool IsDiRen = false;
    RECORD(Name, IsDiRen)
};

struct SkinXiLie {
    std::string Name;
    std::vector<GameSkin> Skins;
    RECORD(Name, Skins)
};

class SharpshooterSkins;

class SharpshooterManager : public KitGame {
public:
    std::vector<Ref<SharpshooterSkins>> SkinsList;
    std::vector<SkinXiLie> SkinXiLieList;
    Ref<Dropdown> DropdownSkin;
    std::vector<Sound> SoundCilps;  // for rascals, for a friend, when time is up, when no points are left
    Ref<Text> ImageLianJI;          // hits in a row
    Ref<Object> fallen;             // where those who were hit tumble down
    Ref<Object> stars, cross;       // for a rascal and a friend
    Ref<CorkGun> gun;
    Ref<PictureRow> startPictures;
    Ref<Image> overFriend, overRascal;

    void SetScore(bool isDiRen);
    void CreatSkins();  // one more target, somewhere else

    void created() override;
    void begin(int level) override;
    void frame() override;
    void ended(bool won) override;
    FIELDS_OF(KitGame, SkinsList, SkinXiLieList, DropdownSkin, SoundCilps, ImageLianJI, fallen, stars, cross,
              gun, startPictures, overFriend, overRascal)

private:
    const SkinXiLie& series() const;
    void showChoice();
    void showStreak();
    void finish(int clip);

    int shownSeries = -1;  // on the start page
    int difficulty = 0, score = 0, streak = 0;
    float timeLeft = 0;
    Timer streakShown;
};

// One place on a shelf. It is free while it is hidden.
class SharpshooterSkins : public Component {
public:
    Ref<Image> picture;

    void SetInit(const GameSkin& skin, float seconds);
    bool isUp() const { return object().shown() && canBeHit; }
    const GameSkin& skin() const { return shown; }
    float timeLeft() const { return left; }

    void frame() override;
    void pointerDown(const Pointer&) override;
    FIELDS(picture)

private:
    Routine popUp();
    Routine fall();
    void tumble();

    Ref<SharpshooterManager> manager;
    GameSkin shown;
    float left = 0;
    bool countsDown = false, canBeHit = false;
};

}  // namespace shooting::sharpshooter
