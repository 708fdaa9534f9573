#pragma once
// What a child chooses before the run: the difficulty, and the car's wheels and paint, bought with coins.
#include "engine/draw/line.h"
#include "engine/draw/sprite.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "engine/ui/toggle.h"
#include "games/kit/coin_shop.h"

namespace physics_drawing::line_driving {

Purse drivingPurse();

class LD_WheelChanger : public Component {
public:
    int wheelIndex = 0, carIndex = 0;  // shown in the shop
    std::vector<Picture> wheelSprites, colors;
    std::vector<int> wheelsPrice, paintPrice;

    // ---- The menu
    Ref<Text> TextPrige, ToloCoinText;
    Ref<Image> CarBody, FrontWheel, BackWheel;  // of the car in the shop
    Ref<Object> Shop, Body, Wheel;              // the shop with its pages for paint and wheels
    Ref<Object> PanelChoose;
    int _diff = 0;
    Ref<Object> LeftTopLevelGroup;  // a sign for each difficulty

    // ---- The run
    Ref<Sprite> CarBodyRenderer, FrontWheelRenderer, BackWheelRenderer;

    void OnPlayButtonOnClick();
    void StartGame(int diff);
    void OpenShopPanel();
    void ToggleCar(Ref<Toggle> toggle);
    void LeftWheelButton() { browseWheels(-1); }
    void RightWheelButton() { browseWheels(1); }
    void LeftPaintButton() { browsePaint(-1); }
    void RightPaintButton() { browsePaint(1); }
    void ConfirmCar(Ref<Toggle> toggle);
    void ConfirmWheelButton();
    void ConfirmPaintButton();

    void started() override;
    void frame() override;
    FIELDS(wheelSprites, colors, wheelsPrice, paintPrice, TextPrige, ToloCoinText, CarBody, FrontWheel,
           BackWheel, Shop, Body, Wheel, PanelChoose, LeftTopLevelGroup, CarBodyRenderer, FrontWheelRenderer,
           BackWheelRenderer, OnPlayButtonOnClick, StartGame, OpenShopPanel, ToggleCar, LeftWheelButton,
           RightWheelButton, LeftPaintButton, RightPaintButton, ConfirmCar, ConfirmWheelButton,
           ConfirmPaintButton)

private:
    void browseWheels(int by);
    void browsePaint(int by);
    void showCar();
    void showPrice(bool paint);
    void confirm(const CoinShop& shop, int ware);
    CoinShop wheelShop() const;
    CoinShop paintShop() const;
};

// One of several landscapes. One scene draws a new one each time it opens, the other takes the same.
class LD_EnvironmentManager : public Component {
public:
    std::vector<Ref<Sprite>> grounds, rocksUp, rocksDown;
    std::vector<Picture> groundSprites, rockUpSprites, rockDownSprites;
    Ref<Object> line;        // the template of the drawn road
    Ref<Line> startingLine;  // the piece that the car stands on
    std::vector<Picture> lineMaterials;
    Ref<Image> backdrop;
    std::vector<std::string> backdrops;  // by name: they are large, and only one is shown
    bool newEnvironment = false;
    int spriteIndex = 0, materialIndex = 0;

    void started() override;
    FIELDS(grounds, rocksUp, rocksDown, groundSprites, rockUpSprites, rockDownSprites, line, startingLine,
           lineMaterials, backdrop, backdrops, newEnvironment)

private:
    void apply();
};

}  // namespace physics_drawing::line_driving
