#pragma once
// Planes come down the sky, some for the red eye and some for the green one. All look alike but one, and the
// child taps that one before it is gone.
#include "engine/base/json.h"
#include "engine/draw/sprite.h"
#include "engine/media/sound.h"
#include "engine/ui/dropdown.h"
#include "engine/ui/image.h"
#include "games/kit/kit_game.h"
#include "games/vision/odd_plane/progress.h"

namespace vision::odd_plane {

class PlaneAlliance_GameManager;

class PlaneAlliance_Item : public Component {
public:
    Ref<PlaneAlliance_GameManager> gameManager;
    Ref<Sprite> GreenSprite, RedSprite;
    Ref<Object> look;              // all that is seen of it
    Ref<Object> cheer;             // hidden until it is found
    bool IsPlaneAlliance = false;  // the odd one

    void SetItem(const Picture& sp2, bool isPlane, float drag);
    Sprite& shown() const { return RedSprite->on() ? *RedSprite : *GreenSprite; }

    void pointerDown(const Pointer&) override;
    void overlapEnter(const Overlap&) override;  // the catch line is the only trigger
    FIELDS(gameManager, GreenSprite, RedSprite, look, cheer)
};

class PlaneAlliance_GameManager : public KitGame {
public:
    struct Skin {
        std::string Name;
        std::vector<std::string> Skins;  // at least two; by name, since a wave shows no more
        RECORD(Name, Skins)
    };

    Ref<Image> BgSpriteRenderer;
    std::vector<std::string> BGSprites;
    Ref<Object> DownCall;  // the catch line
    Ref<Object> Planes;
    Ref<PlaneAlliance_Item> Item;
    Ref<Dropdown> DropdownSkin;
    std::vector<Skin> SkinList;
    std::vector<Sound> SuceClip, LoseClip;

    bool IsStartGame = false;  // a wave is under way
    Vec2 PointRect{0};         // half the view

    void GameOver(bool isOver);  // true: the odd plane was found

    void created() override;
    void begin(int level) override;
    FIELDS_OF(KitGame, BgSpriteRenderer, BGSprites, DownCall, Planes, Item, DropdownSkin, SkinList, SuceClip,
              LoseClip)

private:
    Routine sendPlanes(float drag);
    Routine nextWave();

    Progress progress;
};

}  // namespace vision::odd_plane
