#pragma once
// The two kinds of pages of the atlas.
#include "core/media/url_loaders.h"
#include "engine/ui/button.h"
#include "shell/pet/kept_tabs.h"
#include "shell/pet/magic_atlas/exchange_atlas_config.h"

namespace pet::magic_atlas {

using Pictures = std::vector<ExchangeAtlasConfig::Collection>;

// The thumbnail of a puzzle or a gift.
class ExchangeItem : public Component {
public:
    Ref<LoadTextureUrl> SmallImg;

    void InitItem(const ExchangeAtlasConfig::Collection& picture);
    FIELDS(SmallImg)

protected:
    ExchangeAtlasConfig::Collection _config;
};

class ExchangeGiftItem : public ExchangeItem {
public:
    Ref<Object> SuccessLight;  // the large view
    Ref<LoadTextureUrl> BigImg;

    void BtnSelect();
    FIELDS_OF(ExchangeItem, SuccessLight, BigImg, BtnSelect)
};

class ExchangeAtlasGift : public Component {
public:
    Ref<Object> GiftItem, GiftItemParent;

    void InitPanel(const Pictures& trains);
    FIELDS(GiftItem, GiftItemParent)
};

class ExchangeAtlasPuzzle : public Component {
public:
    Ref<KeptTabs> PuzzleItemParent;
    Ref<LoadTextureUrl> BigImg;
    Ref<Object> LightImg, LightImgParent;  // the tiles over the picture
    Ref<Button> ButtonLight;
    Ref<Text> TextPrice;
    Ref<Object> Finished;

    void InitPanel(const Pictures& trains);
    void SetPuzzleItem();
    void ButtonLightClick();
    FIELDS(PuzzleItemParent, BigImg, LightImg, LightImgParent, ButtonLight, TextPrice, Finished,
           SetPuzzleItem, ButtonLightClick)

private:
    void SetBigImg();
    void celebrate();

    Pictures pictures;
    ExchangeAtlasConfig::Collection _config;  // the chosen one
};

// Where a tile lies, in parts of the picture from its lower left. Any number of them covers it whole, row by
// row from the top.
Bounds2D tileArea(int tile, int tiles);

}  // namespace pet::magic_atlas
