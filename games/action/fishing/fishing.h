#pragma once
// Fishing: a line swings below the ice. A tap casts it, and what bites is pulled up, if no pike gets it
// first.
#include "engine/draw/sprite.h"
#include "engine/media/sound.h"
#include "engine/ui/dropdown.h"
#include "engine/ui/image.h"
#include "games/action/fishing/rope.h"
#include "games/kit/hours.h"
#include "games/kit/kit_game.h"

namespace action::fishing {

class FishingHome : public KitGame {
public:
    static constexpr int startOrder = 60;  // the role is chosen as the last time

    Ref<FishingRope> Rope;
    Ref<Object> Fish, Bone, Bubble, splash;  // templates
    std::vector<Ref<Object>> Blackfish;      // one for each of the scores from which they come
    Drift swim{1.2f, 1.2f, 1.1f}, hunt{0.9f, 0.9f, 0.8f};
    int fishes = 5;
    std::vector<Picture> Sprites;
    std::vector<Color> colors;  // of fish; each look comes in each
    Ref<Dropdown> Dropdown_role;
    std::vector<Picture> SpritesRole;
    Ref<Sprite> RoleRender;
    Ref<Image> roleShown;  // on the start page
    Ref<Hours> sky;        // its lights change with the catch
    Sound castSound, biteSound, Eror, Eat, Coin, Globe;

    void BTUFishing();
    void showRole();

    struct Swimmer {
        Ref<Object> object;
        Drift drift;
        float busy = 0;  // seconds, in which it eats
    };
    const std::vector<Swimmer>& free() const { return fish; }
    bool mayCast() const;
    int score() const { return Score; }
    bool hasCatch() const { return bool(hooked); }

    void started() override;
    void begin(int level) override;
    void ended(bool won) override;
    void frame() override;
    FIELDS_OF(KitGame, Rope, Fish, Bone, Bubble, splash, Blackfish, swim, hunt, fishes, Sprites, colors,
              Dropdown_role, SpritesRole, RoleRender, roleShown, sky, castSound, biteSound, Eror, Eat, Coin,
              Globe, showRole)

private:
    void addFish(float x, bool toTheLeft);
    void pass(Swimmer& one, float seconds) const;
    void wakeHunters();
    void bite();
    void pullUp();
    void lose();
    void bubble();

    std::vector<Swimmer> fish, hunters;
    Ref<Object> hooked;
    int Score = 0;
    float PlayTime = 300, time = 0, bubbleIn = 3;
    bool bites = false;  // the hook, until it has caught something or is cast anew
};

}  // namespace action::fishing
