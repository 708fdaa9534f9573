#pragma once
#include "engine/draw/animator.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "host/gratings/raster_all_manager.h"

class RasterManager;

// Draws and moves one grating: stripes that run, a square that turns, or pictures that change into each
// other.
class TypeRunRaster : public Component {
public:
    Ref<RasterManager> Manager;
    std::vector<Ref<Image>> ImagePosteriors;
    Ref<Canvas> RasterCanvas;                // its pixelsPerUnit says how fine the pictures are tiled
    Ref<Rectangle> RasterUiRect;             // the whole screen
    std::vector<Ref<Object>> TypeTransform;  // for stripes, for turning, for changing pictures

    void InitSet(const RasterTypeConfig::OldRaster& oldRaster);
    void StartInit();
    void SetColorA(float a);

    void frame() override;
    FIELDS(Manager, ImagePosteriors, RasterCanvas, RasterUiRect, TypeTransform)

private:
    bool IsSwitch();
    bool IsUDLR();
    bool IsForwardReverse();
    void IsGrade();
    void PlayPictureSwitch(const std::string& textName);
    void PlayAnimation(const std::string& name);
    void show(int child, const std::string& textureName);
    void run(float way);

    std::string _textureName = "oblique_blackandwhite";
    int _bGTypeId = 0;  // a SportsType
    float _bGSpeed = 100, _canvasScalerSpeed = -1;
    Ref<Object> _trageRect;  // the layer in use
    bool _isPictureswitch = false, _isBGTypeId = false;
};
