#pragma once
// Catch doll: grandpa swings a hook over the depths of a sofa, and a tap casts it. What is heavy comes up
// slowly. Enough money in a minute wins the level, and buys something for the next one.
#include "engine/draw/line.h"
#include "engine/draw/sprite.h"
#include "engine/media/sound.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/parts/level_grid.h"
#include "engine/ui/text.h"
#include "engine/world/content.h"
#include "games/action/catch_doll/layout.h"
#include "games/kit/kit_game.h"

namespace action::catch_doll {

// One of the three things that the shop offers between two levels.
class CatchDollItem : public Component {
public:
    Ref<Image> picture;
    Ref<Text> name, price;
    Ref<Button> buy;
    FIELDS(picture, name, price, buy)
};

class CatchDollGamePlayScript : public KitGame {
public:
    enum class TypeAction { Nghi, ThaCau, KeoCau };  // swings, goes out, comes back
    enum Ware { bomb, bookStone, clock, clover, diamond, power };

    Data<std::vector<Layout>> levels;
    float speed = 1.1f, angleMax = 70;  // of the swing
    float speedBegin = 4, unit = 1.4f;  // of the hook; units a second for each
    Ref<Object> dayCau, luoiCau;        // the line's upper end, the hook
    Ref<Line> line;
    Picture hook, halfHook;                        // open, and closed round a catch
    Ref<Object> thing, fire, halo, gain, boomFly;  // templates
    Ref<Sprite> sofa;
    std::vector<Picture> sofas;  // one after the other
    std::vector<Picture> looks;  // by kind
    Ref<Text> timeText, levelText, scoreText, boomText;
    Ref<Object> boomObject;
    Ref<Object> NextPanel;
    Ref<Text> textTarget, textLevel;
    Ref<LevelGrid> LevelPanel;
    Ref<Object> ShopPanel;
    Ref<Text> shopLevel, shopDollar;
    std::vector<Ref<CatchDollItem>> offers;
    std::vector<Picture> warePictures;
    std::vector<std::string> wareNames;
    Ref<Object> againButton, nextButton, onceMoreButton;
    Sound lowValue, normalValue, highValue, explosive, pull, lose, win, enough, bought, tooDear;

    // What controls are bound to.
    void playOn();
    void LevelLoad();
    void LevelLoadTemplate(int level);
    void Boom();
    void Shop();
    void Buy(int offer);
    void NextGame();

    TypeAction action() const { return typeAction; }
    int money() const { return score; }
    int target() const { return scoreTarget; }
    struct Lying {
        Thing is;
        Ref<Object> object;
        float way = -1;  // of a mouse: −1 to the left
    };
    const std::vector<Lying>& lying() const { return things; }
    void lay(const Layout& layout);

    void created() override;
    void started() override;
    Task<> intro() override;
    void begin(int level) override;
    void ended(bool won) override;
    void leaving(bool toStartPage) override;
    void frame() override;
    FIELDS_OF(KitGame, levels, speed, angleMax, speedBegin, unit, dayCau, luoiCau, line, hook, halfHook,
              thing, fire, halo, gain, boomFly, sofa, sofas, looks, timeText, levelText, scoreText, boomText,
              boomObject, NextPanel, textTarget, textLevel, LevelPanel, ShopPanel, shopLevel, shopDollar,
              offers, warePictures, wareNames, againButton, nextButton, onceMoreButton, lowValue, normalValue,
              highValue, explosive, pull, lose, win, enough, bought, tooDear, playOn, LevelLoad,
              LevelLoadTemplate, Boom, Shop, Buy, NextGame)

private:
    void openShop();
    void travel(float seconds);
    void meet();
    void hang(float seconds);
    void deliver();
    void judge();
    void openGift();
    void earn(int amount);
    void Happy();
    void puff(Vec2 place, Color color);
    void burst(Vec2 place);
    void giveBomb();
    void run(float seconds);
    void showMoney();
    void showBombs();
    Vec2 direction() const;

    std::vector<Lying> things;
    std::optional<Lying> caught;
    TypeAction typeAction = TypeAction::Nghi;
    float angle = 0, length = 0, hookSpeed = 0;
    bool cameraOut = false;  // it comes back empty
    float velocity = 1;      // so many times its speed
    int score = 0, scoreTarget = 0;
    float countDown = 0, sincePull = 0;
    bool powerCurrent = false;
    bool isLaidOut = false;       // from the beginning of a level until the child leaves it
    std::optional<bool> victory;  // once time was up
    bool goesOn = false;          // from the shop
    int wares[3] = {0, 0, 0}, prices[3] = {0, 0, 0};
};

}  // namespace action::catch_doll
