#include "shell/pet/magic_atlas/atlas_pages.h"

#include <cmath>

#include "core/media/media_caches.h"
#include "core/tools/other_tool.h"
#include "engine/ui/fill_list.h"
#include "shell/pet/magic_atlas/exchange_atlas.h"

namespace pet::magic_atlas {
namespace {

using ExchangeAtlasConfig::Collection;

constexpr float fadeTime = 0.6f;  // of a tile that was just lit

void showPicture(LoadTextureUrl& loader, const char* name, const std::string& url) {
    loader.SuccessObj->object().setOn(false);  // or an entry without a picture would keep another's
    loader.LoadImage(name, url);
}

}  // namespace

void ExchangeItem::InitItem(const Collection& picture) {
    auto& cache = TextureDataManager::GetInstance();
    if (_config.smallImg != picture.smallImg) cache.ClearTexture(_config.smallImg);
    if (_config.bigImg != picture.bigImg) cache.ClearTexture(_config.bigImg);
    _config = picture;
    showPicture(*SmallImg, "小图", picture.smallImg);
}

// ---- Gifts

void ExchangeAtlasGift::InitPanel(const Pictures& trains) {
    fillList(*GiftItemParent, GiftItem, trains,
             [](Object& item, auto& gift) { item.get<ExchangeItem>()->InitItem(gift); });
}

void ExchangeGiftItem::BtnSelect() {
    openPanel(SuccessLight);
    showPicture(*BigImg, "大图", _config.bigImg);
}

// ---- Puzzles

Bounds2D tileArea(int tile, int tiles) {
    int rows = int(std::sqrt(tiles)), row = 0;
    auto columns = [&] { return tiles / rows + (row < tiles % rows); };
    for (; tile >= columns(); row++) tile -= columns();
    Vec2 grid(columns(), rows);
    return {Vec2(tile, rows - row - 1) / grid, Vec2(tile + 1, rows - row) / grid};
}

void ExchangeAtlasPuzzle::InitPanel(const Pictures& trains) {
    pictures = trains;
    PuzzleItemParent->show(pictures, [](KeptTab& tab, const Collection& picture) {
        tab.get<ExchangeItem>()->InitItem(picture);
        tab.TextName->text = formatText("{}/{}", picture.lightedCount, picture.totalCount);
    });
}

void ExchangeAtlasPuzzle::SetPuzzleItem() {
    Collection before = std::exchange(_config, PuzzleItemParent->chosenOf(pictures));
    SetBigImg();
    if (_config.bigImg == before.bigImg && _config.lightedCount == before.lightedCount + 1) celebrate();
}

void ExchangeAtlasPuzzle::SetBigImg() {
    bool covered = _config.lightedCount < _config.totalCount;
    ButtonLight->object().setOn(covered);
    ButtonLight->usable = covered;
    Finished->setOn(!covered);
    TextPrice->text = toText(_config.rewardCount);
    showPicture(*BigImg, "大图集", _config.bigImg);

    int tiles = std::max(_config.totalCount, 0);
    fillList(*LightImgParent, LightImg, tiles, [&](Object& tile, int number) {
        Bounds2D area = tileArea(number, tiles);
        tile.rectangle()->setAnchors(area.min, area.max);
        tile.rectangle()->setOffsets(Vec2(-0.5f), Vec2(0.5f));  // nothing shines through between two of them
        OpacityGroup& opacity = *tile.get<OpacityGroup>();
        endTweens(opacity);
        opacity.alpha = number < _config.lightedCount ? 0 : 1;
    });
}

void ExchangeAtlasPuzzle::celebrate() {
    int tile = _config.lightedCount - 1;
    if (tile < 0 || tile >= _config.totalCount) return;
    OpacityGroup& opacity = *LightImgParent->child(tile).get<OpacityGroup>();
    opacity.alpha = 1;
    change(opacity, opacity.alpha, 0, fadeTime);
    playOnce(findSound(Finished->on() ? "fx/win" : "fx/magic"));
}

void ExchangeAtlasPuzzle::ButtonLightClick() {
    if (!OtherTool::IsBackLoginRegist()) return;
    if (ExchangeAtlasMgr::GetInstance().ImgCollectionResult.points < _config.rewardCount)
        return OtherTool::WarningTip("您的星星数量不足！\n无法点亮下一个碎片");
    ButtonLight->usable = false;
    ExchangeAtlasCtr::Instance->PostTaskReceive(_config.taskId, _config.ruleId);
}

}  // namespace pet::magic_atlas
