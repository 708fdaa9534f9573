/*
 * Picks the kind of grating from marks in GameStatic::RasterCNName and brings it onto the screen.
 * Single gratings and the steps of a combination go through run() to TypeRun, which asks back here
 * for its pictures; an animation goes to the player instead. Fetching may outlast this component
 * or the grating, so the coroutines hold a Ref and compare a count or the name after waiting.
 */
#include "host/gratings/raster_manager.h"

#include "core/media/asset_bundle.h"
#include "core/media/file_on_trial.h"
#include "core/packages/native_scene_config.h"
#include "core/state/game_static.h"
#include "core/state/path_static.h"
#include "core/tools/other_tool.h"
#include "core/web/https_config.h"
#include "core/web/web_task_client.h"
#include "engine/base/files.h"
#include "engine/base/random.h"
#include "host/hot_update_controller.h"

namespace {
constexpr float animationWidth = 1536;  // animations are as wide on a canvas of this width
constexpr int inFront = 50;             // order among the canvases
constexpr int mostTries = 3;            // gratings whose pictures can't be fetched: then there is no network

bool isNamed(const char* kind) { return GameStatic::RasterCNName.find(kind) != std::string::npos; }
}  // namespace

void RasterManager::created() { _rasterImg = object().getAllBelow<Image>(true); }

void RasterManager::started() {
    if (!IsSuperimposed) InitRaster();
}

// The marks are looked for before the table, so a name that has both counts as a combination. If
// the table is still empty it is fetched first, and GetRasterText then carries on with
// SetTypeRunInit.
void RasterManager::InitRaster() {
    logWarning("VR配置:{0}", enumNames<InputModel>[size_t(GameStatic::InputModel)]);
    logWarning("光栅配置:{}", GameStatic::RasterCNName);
    if (isNamed("光栅组合")) SetTypeRunOrderInit();
    else if (isNamed("动画")) GetRasterJson(true);
    else if (RasterAllManager::GetInstance().IsOldAllRaster()) SetTypeRunInit();
    else GetRasterText();
}

// The count goes up before InitSet, since the pictures requested in there note it as their turn.
void RasterManager::run(const RasterTypeConfig::OldRaster& step) {
    shown++;
    TypeRun->InitSet(step);
}

// ---- A single one

void RasterManager::SetTypeRunInit() {
    const auto& all = RasterAllManager::GetInstance();
    const std::string& name = GameStatic::RasterCNName;
    RasterReceiveData row = name.empty() ? all.RandomRaster() : all.FindCNNameRaster(name);
    run({row.RasterCNName, row.RasterName, row.RasterTypeID, row.RasterSpeed});
}

Task<> RasterManager::GetRasterText() {
    Ref<RasterManager> self(*this);
    auto& all = RasterAllManager::GetInstance();
    HttpFromConfig answer = co_await WebTaskClient::GetText(
        {.Name = "旧版光栅数据文本\n",
         .Url = HttpsConfig::ResourceUrl + "/Resources/TextAsset/Other/OldAllRasterData.txt"});
    all.InitOldAllRaster(answer.TextContent);
    if (!all.IsOldAllRaster()) {  // nothing came, or something else, which must not stay
        FileOnTrial(answer.Url.starts_with("file://") ? answer.Url.substr(7) : "").keepIf(false);
        all.InitOldAllRaster(
            readText(contentFolder() + "/" + PathStatic::LocalPath::OLDALLRASTERDATA + ".txt"));
    }
    // The table belongs to the singleton, so it is filled for later scenes even if this component
    // is gone by now.
    if (self) SetTypeRunInit();
}

Task<> RasterManager::RasterAssetBundleRequest(Ref<Image> image, std::string textureName) {
    Ref<RasterManager> self(*this);
    int turn = shown;
    image->setOn(false);  // without its picture it would be a white sheet
    bool here = co_await fetchBundle(AssetBundleText::Common, textureName, "单个光栅\n");
    // A late answer for an older grating changes nothing, not even the count of failures.
    if (!self || turn != shown) co_return;
    if (here) {
        failed = 0;
        image->picture = AssetBundleManager::GetInstance().SingLoadAB<Picture>(textureName);
        image->setOn(true);
    } else if (++failed < mostTries) {
        // Without a name SetTypeRunInit draws at random; a kept one would lead to the same row on
        // each try. This happens after the first and second failure in a row, the third switches
        // the grating off.
        GameStatic::RasterCNName.clear();
        SetTypeRunInit();
    } else {
        // Outdates the other pictures of this grating that are still on their way.
        shown++;
        TypeRun->object().setOn(false);
    }
}

// ---- A combination

void RasterManager::SetTypeRunOrderInit() {
    _nameFindOldRasterOrder =
        RasterAllManager::GetInstance().NameFindOldRasterOrder(GameStatic::RasterCNName);
    if (_nameFindOldRasterOrder.empty()) return SetTypeRunInit();
    _rasterOrderindex = size_t(randomInt(0, int(_nameFindOldRasterOrder.size())));
    nextInOrder();
}

void RasterManager::nextInOrder() {
    const auto& step = _nameFindOldRasterOrder[_rasterOrderindex];
    TypeRunOrderTime = step.Timer;
    run(step);
}

void RasterManager::frame() {
    // An empty list means that no combination runs. Time that a step runs over is not taken off
    // the next one. With three steps, index 2 is followed by (2 + 1) % 3 = 0.
    if (_nameFindOldRasterOrder.empty() || (TypeRunOrderTime -= frameTime()) > 0) return;
    _rasterOrderindex = (_rasterOrderindex + 1) % _nameFindOldRasterOrder.size();
    nextInOrder();
}

// ---- An animation

Task<> RasterManager::GetRasterJson(bool isFallbackUrl) {
    Ref<RasterManager> self(*this);
    auto& all = RasterAllManager::GetInstance();
    std::string name = GameStatic::RasterCNName;
    if (auto known = all.IsRasterJson()) co_return SetRasterJson(*known);
    HttpFromConfig answer =
        co_await WebTaskClient::GetAnimationText({.Name = "动画光栅\n",
                                                  .Url = OtherTool::ReturnMainOfPairUrl(isFallbackUrl) +
                                                         HttpsConfig::RasterAnimator + name + ".json"});
    if (name != GameStatic::RasterCNName) co_return;  // another course began
    if (!answer.TextContent.empty()) {
        // Stored even if the component is gone, for the next scene with this name. AddRasterJson
        // is given no name, so the check above has to come first.
        all.AddRasterJson(answer.TextContent);
        if (self) SetRasterJson(answer.TextContent);
    } else if (self && isFallbackUrl) {
        // The second address is the last: if it gives nothing either, no animation is shown.
        GetRasterJson(false);
    }
}

void RasterManager::SetRasterJson(std::string json) {
    // On a sheet of 1920 by 1080 the scale is 1.25: the player gets 1536 by 864 and is enlarged to
    // fill the sheet.
    Vec2 sheet = RasterCanvasRect->size();
    float scale = sheet.x / animationWidth;
    player->object().rectangle()->setSize(sheet / scale);
    player->object().setLocalScale(scale);
    player->InitVectorAnim("新的动画光栅", std::move(json));
}

// ---- Among other canvases

void RasterManager::RasterLocation(bool isForm, float alpha) {
    get<Canvas>()->order = isForm ? inFront : -inFront;
    // Behind the canvases the pictures become opaque again, whatever alpha is passed.
    for (auto& image : _rasterImg)
        if (image) image->color = Color::white.withAlpha(isForm ? alpha : 1);
}
