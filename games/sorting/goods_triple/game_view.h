#pragma once
#include "engine/device/pointer.h"
#include "engine/draw/camera.h"
#include "engine/draw/model.h"
#include "engine/ui/canvas.h"
#include "engine/world/signal.h"

namespace sorting::goods_triple {
class GoodsTripleBaseHud;

// Lies over the shelves and under all panels, which so keep presses from the goods.
class GoodsTripleTouchManager : public Component {
public:
    Signal<const Pointer&> ON_DOWN, ON_DRAG, ON_UP;

    void pointerDown(const Pointer& pointer) override { ON_DOWN(pointer); }
    void drag(const Pointer& pointer) override { ON_DRAG(pointer); }
    void pointerUp(const Pointer& pointer) override { ON_UP(pointer); }
    FIELDS()
};

// The shop around the shelves. Its wall takes each colour once before any comes again.
class GoodsTripleEnvironmentView : public Component {
public:
    Ref<Model> _wallRenderer;
    std::vector<Color> _wallColors;

    Color GetNextColor();
    void ChangeColor() { _wallRenderer->own().color = GetNextColor(); }

    void created() override { AddColorsToTempList(); }
    FIELDS(_wallRenderer, _wallColors, ChangeColor)

private:
    void AddColorsToTempList();

    std::vector<Color> _wallColorsTemp;  // still to come
    Color _wallColor = Color::clear;
};

class GoodsTripleGameView : public Component {
public:
    std::vector<Ref<GoodsTripleBaseHud>> Huds;
    Ref<GoodsTripleTouchManager> TouchManager;
    Ref<::Camera> Camera;
    Ref<::Canvas> Canvas;
    Ref<GoodsTripleEnvironmentView> Environment;
    FIELDS(Huds, TouchManager, Camera, Canvas, Environment)
};
}  // namespace sorting::goods_triple
