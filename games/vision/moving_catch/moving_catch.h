#pragma once
// Fish swim all over the screen; the child catches those that look like the picture at the top, with a
// catcher that follows the finger. Fish and catcher are drawn once for each eye.
#include "engine/base/json.h"
#include "engine/media/sound.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "games/kit/kit_game.h"
#include "games/vision/moving_catch/catcher_shop.h"
#include "games/vision/moving_catch/fish.h"

namespace vision::moving_catch {

class DT_Manager : public KitGame {
public:
    struct Skin {
        std::string Name;
        std::vector<Picture> Sprites;  // at least two
        RECORD(Name, Sprites)
    };

    std::vector<Skin> Skins;        // the first one is never drawn
    std::vector<Sound> SoundClips;  // of a catch
    Ref<Object> Player;             // the catcher
    Ref<Sprite> ImageLeft, ImageRight;
    Ref<DT_ShopBuy> Shop;
    Ref<DT_Movement> Movement;  // the template of a fish
    Ref<Object> Splash;         // the template of the bubbles that a caught one leaves
    Ref<Text> TextGameCoin, TextWeiYICount;
    Ref<Image> ImageWeiYI;    // the wanted picture
    std::string counterText;  // {0}: the other fish, {1}: those still to catch, {2}: all that were to catch

    void StartInit(int diff);  // one wave
    void AddScore();
    void caught(DT_Movement& fish);

    void begin(int level) override;
    void ended(bool won) override;
    void frame() override;
    FIELDS_OF(KitGame, Skins, SoundClips, Player, ImageLeft, ImageRight, Shop, Movement, Splash, TextGameCoin,
              TextWeiYICount, ImageWeiYI, counterText)

private:
    void addFish(const Picture& picture, bool wanted);
    Vec2 freePlace() const;
    void followFinger();
    void showCounter();

    int level = 0;
    float _timer = 300;  // for all waves together
    int _score = 0;
    int _trueCount = 0;  // still to catch in this wave
    std::vector<Ref<Object>> _moveObject;
};

}  // namespace vision::moving_catch
