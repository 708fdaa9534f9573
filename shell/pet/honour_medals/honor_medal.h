#pragma once
// Medals to earn, to buy and to wear. What a tap on one does is the server's word.
#include "core/state/singletons.h"
#include "engine/ui/button.h"
#include "shell/guide_panel.h"
#include "shell/pet/honour_medals/honor_medal_config.h"
#include "shell/pet/kept_tabs.h"

namespace pet::honour_medals {

// The last answer.
class HonorMedalManager : public Singleton<HonorMedalManager> {
public:
    HonorMedalConfig::PetMarketMedalResult PetMarketMedalResult;

    void InitPetMarketMedal(const std::string& json);
};

class HonorMedalCtr : public ComponentSingleton<HonorMedalCtr> {
public:
    Task<HttpFromConfig> PostPetMarketMedal();
    void PostPetWearMedal(const std::string& qexStarMedalId, const std::string& wearMedalType);

    void started() override;
    void destroyed() override { forgetPanels(); }
    FIELDS()
};

class HonorMedalView : public Component {
public:
    Ref<KeptTabs> TypeContent;
    Ref<Object> TaskItem, TaskContent, NoData;
    Ref<Text> TextStar;
    Ref<GuidePanel> Rule;

    void InitHonorMedalView();
    void SetTypeItem();
    void ButtonRule();
    void ButtonBack();
    FIELDS(TypeContent, TaskItem, TaskContent, NoData, TextStar, Rule, SetTypeItem, ButtonRule, ButtonBack)
};

class HonorMedalExchange : public Component {
public:
    Ref<Object> Exchange, NotExchange;  // its two faces
    Ref<Text> TextExchange, TextNotExchange, TextStar;
    Ref<LoadTextureUrl> Medal;
    Ref<Button> Confirm;

    void OpenExchangePanel(const HonorMedalConfig::MarketMedal& medal) { open(medal, true); }
    void OpenNotExchangePanel(const HonorMedalConfig::MarketMedal& medal) { open(medal, false); }
    void ButtonExchange();
    void ClosePanel();
    FIELDS(Exchange, NotExchange, TextExchange, TextNotExchange, TextStar, Medal, Confirm, ButtonExchange,
           ClosePanel)

private:
    void open(const HonorMedalConfig::MarketMedal& medal, bool affordable);
    Routine celebrate(On scene);

    HonorMedalConfig::MarketMedal _config;
};

class HonorTaskItem : public Component {
public:
    Ref<LoadTextureUrl> MedalImgLoad;
    Ref<Object> BGGroup, Price, Percentage;
    Ref<Text> TextConsumptionStar, TextPercentage;
    Ref<HonorMedalExchange> Exchange;

    void InitItem(const HonorMedalConfig::MarketMedal& medal);
    void ButtonOnClick();
    FIELDS(MedalImgLoad, BGGroup, Price, Percentage, TextConsumptionStar, TextPercentage, Exchange,
           ButtonOnClick)

private:
    HonorMedalConfig::MarketMedal _config;
};

}  // namespace pet::honour_medals
