#pragma once
// The magic atlas: pictures that are uncovered with stars, and gifts to look at.
#include "core/state/singletons.h"
#include "shell/guide_panel.h"
#include "shell/pet/magic_atlas/atlas_pages.h"

namespace pet::magic_atlas {

// The last answer.
class ExchangeAtlasMgr : public Singleton<ExchangeAtlasMgr> {
public:
    ExchangeAtlasConfig::ImgCollectionResult ImgCollectionResult;

    void InitImgCollection(const std::string& json);
};

class ExchangeAtlasCtr : public ComponentSingleton<ExchangeAtlasCtr> {
public:
    Task<HttpFromConfig> PostMagicGuide();
    void PostTaskReceive(const std::string& taskId,
                         const std::string& ruleId);  // and asks for the atlas anew
    void CloseObject(Ref<Object> panel) { closePanel(panel); }

    void started() override;
    void destroyed() override;
    FIELDS(CloseObject)
};

class ExchangeAtlasMagic : public Component {
public:
    Ref<KeptTabs> LeftContent;
    Ref<ExchangeAtlasGift> GiftView;
    Ref<ExchangeAtlasPuzzle> PuzzleView;
    Ref<Object> NoData;
    Ref<Text> CoinText;
    Ref<GuidePanel> ActivityGuide;

    void InitView();
    void SetTypeView();
    void BtnBack();
    void BtnGuide();
    void OpenURLAddingMicro();
    FIELDS(LeftContent, GiftView, PuzzleView, NoData, CoinText, ActivityGuide, SetTypeView, BtnBack, BtnGuide,
           OpenURLAddingMicro)
};

}  // namespace pet::magic_atlas
