#pragma once
#include "core/media/vector_anim.h"
#include "host/gratings/type_run_raster.h"

// Lays the moving grating over a scene that the server named for it: GameStatic::RasterCNName. It may be a
// single one, a combination whose gratings take turns, or an animation. Without a name any will do.
//
// Games get one by themselves while a course runs. Others bring their own: `Raster: {use: host/grating}`.
class RasterManager : public Component {
public:
    Ref<TypeRunRaster> TypeRun;
    Ref<VectorAnimPlayer> player;
    Ref<Rectangle> RasterCanvasRect;
    bool IsSuperimposed = false;  // stays as the scene shows it

    void InitRaster();
    void RasterLocation(bool isForm, float alpha);  // in front of the other canvases, or behind them

    // Shows a picture of a grating, as soon as it is here.
    Task<> RasterAssetBundleRequest(Ref<Image> image, std::string textureName);

    void created() override;
    void started() override;
    void frame() override;
    FIELDS(TypeRun, player, RasterCanvasRect, IsSuperimposed)

private:
    void SetTypeRunInit();
    void SetTypeRunOrderInit();
    void nextInOrder();
    Task<> GetRasterText();
    Task<> GetRasterJson(bool isFallbackUrl);
    void SetRasterJson(std::string json);
    void run(const RasterTypeConfig::OldRaster& step);

    std::vector<Ref<Image>> _rasterImg;
    std::vector<RasterTypeConfig::OldRaster> _nameFindOldRasterOrder;  // of the running combination
    size_t _rasterOrderindex = 0;
    float TypeRunOrderTime = 0;
    int shown = 0;   // gratings so far: pictures that come too late belong to an older one
    int failed = 0;  // one after the other
};
