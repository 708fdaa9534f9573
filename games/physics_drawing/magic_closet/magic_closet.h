#pragma once
// Magic closet: the child takes clothes out of a wardrobe and puts them on a doll, for as long as it likes.
#include "engine/base/json.h"
#include "engine/draw/sprite.h"
#include "engine/ui/image.h"
#include "games/kit/camera_hand.h"
#include "games/kit/draggable.h"
#include "games/kit/kit_game.h"

namespace physics_drawing::magic_closet {

// A piece of clothing that the child has taken out. It is worn at its parent's middle.
class MagicCloseDragged : public Component {
public:
    bool fits() const { return glm::length(object().localPosition()) < nearEnough; }

    void started() override;
    FIELDS()

private:
    static constexpr float nearEnough = 0.55f;  // units
};

// One kind of clothes.
struct Skin {
    std::string Name;
    int Order = 0;  // the higher lie in front
    std::vector<Picture> Sprites;
    std::vector<Color> colors;  // which they take in turn
    RECORD(Name, Order, Sprites, colors)
};

class MagicClosetManager : public KitGame {
public:
    std::vector<Skin> Skins;
    Ref<Object> Item;     // the template of a picture on the palette
    Ref<Object> Connect;  // the palette
    Ref<Object> Left, Right, Bottom, Player;
    Ref<Sprite> ownHair;  // the doll's, as far in front as that from the wardrobe
    Ref<CameraHand> cameraHand;
    Ref<Object> stickerButtons, cameraButtons;

    void CreatItem(int index);
    void AddSkinObject(Ref<Object> sticker);
    void RemoveSkinObject();
    void RemoveAllSkinObject();
    void ToggleShow(bool toggle);
    void ToggleWabei(bool toggle);  // on: the camera moves, and the stickers keep still

    void begin(int level) override;
    void frame() override;
    FIELDS_OF(KitGame, Skins, Item, Connect, Left, Right, Bottom, Player, ownHair, cameraHand, stickerButtons,
              cameraButtons, CreatItem, RemoveSkinObject, RemoveAllSkinObject, ToggleShow, ToggleWabei)

private:
    bool wearsOtherHair() const;

    std::vector<Ref<Object>> _skinObject;  // the oldest first
};

// A picture on the palette: a tap takes the piece out.
class MagicCloseItem : public Component {
public:
    Ref<Image> Renderer;
    Ref<Object> Item;     // the template of a sticker
    Ref<Object> Connect;  // on the doll
    Ref<MagicClosetManager> Manager;

    void SetItem(int order, const Picture& picture, Color color);
    void CreatItem();

    FIELDS(Renderer, Item, Connect, Manager, CreatItem)

private:
    int _order = 0;
};

}  // namespace physics_drawing::magic_closet
