#pragma once
// Basketball: a flick throws the ball nearly straight up, and on its way down it should meet the hoop.
#include "engine/draw/line.h"
#include "engine/media/sound.h"
#include "engine/ui/text.h"
#include "games/action/basketball/baskets.h"
#include "games/kit/held_finger.h"
#include "games/kit/kit_game.h"
#include "games/kit/shop_page.h"

namespace action::basketball {

class BKBBall : public Component {
public:
    bool isPerfect = true, fire = false;  // has touched nothing; is under way
    void contactEnter(const Contact& contact) override;
    FIELDS()
};

class BKBGameManager : public KitGame {
public:
    enum Mode { Endless, Sliding, TimeChallenge };

    float force = 420;  // for one step, on a ball of mass 1: it just clears the hoop
    float mulDistaceDrag = 1.5f, allowFireDistance = 2;
    std::vector<Vec2> SpawnPoint;
    Ref<Object> theBall, Star, FloatingText, swish;  // templates
    std::vector<Ref<BKBMover>> baskets;              // one for each mode
    std::vector<Picture> places;                     // the same
    float rim = 1.4f;                                // half of the hoop's width
    Ref<Line> neck;
    Ref<Object> shoulders;  // where the neck begins
    float percentShowStar = 20;
    Ref<Object> StarMenu;  // to which stars fly
    Ref<Text> TextGameMode, TextGameCoin, TextTime;
    Ref<ShopPage> shop;
    std::vector<Picture> ItemImages;
    std::vector<int> prices;
    Sound fireSound, bounceSound, perfectSound, starSound, missSound;

    void OpenShop();
    void repaint();

    BKBMover& basket() const { return *baskets[size_t(mode)]; }
    const Ref<Object>& waiting() const { return Ball; }
    int points() const { return Point; }

    void created() override;
    void begin(int level) override;
    void ended(bool won) override;
    void frame() override;
    FIELDS_OF(KitGame, force, mulDistaceDrag, allowFireDistance, SpawnPoint, theBall, Star, FloatingText,
              swish, baskets, rim, places, neck, shoulders, percentShowStar, StarMenu, TextGameMode,
              TextGameCoin, TextTime, shop, ItemImages, prices, fireSound, bounceSound, perfectSound,
              starSound, missSound)

private:
    CoinShop wares() const;
    void SpawnBall(Vec2 place);
    void Fire(Vec2 pointer);
    void SpawnTheStar();
    void aimBall();
    void watch();  // the balls that are under way
    void score(Object& ball);
    void miss();
    void stretchNeck();

    Mode mode = Endless;
    Ref<Object> Ball, _Star;
    struct Flying {
        Ref<Object> ball;
        float above;  // the hoop, a frame ago
    };
    std::vector<Flying> flying;
    int Point = 0, hits = 0;
    HeldFinger finger;
    bool isDragging = false, touchTheBall = false;
};

}  // namespace action::basketball
