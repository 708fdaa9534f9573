#include "shell/pet/honour_medals/honor_medal.h"

#include "core/packages/package_request.h"
#include "core/tools/other_tool.h"
#include "engine/ui/fill_list.h"
#include "shell/ask_server.h"
#include "shell/claim.h"
#include "shell/show_only.h"
#include "shell/try_again.h"

namespace pet::honour_medals {
namespace {

using namespace HonorMedalConfig;

constexpr float admireFor = 1;  // seconds, before the panel of a bought medal closes

const PetMarketMedalResult& medals() { return HonorMedalManager::GetInstance().PetMarketMedalResult; }

const char* backgroundOf(int state) {
    switch (state) {
        case tooDear:
            return "NotExchange";
        case forSale:
            return "CanExchange";
        case owned:
            return "ClickToWear";
        case worn:
            return "CancelWear";
        case notForSale:
            return "CanNotExchange";
        default:
            return "Tourist";
    }
}

void showMedal(LoadTextureUrl& loader, const MarketMedal& medal, bool lit) {
    loader.SuccessObj->object().setOn(false);  // or a medal without a picture would keep another's
    loader.LoadImage("勋章：" + medal.id, lit ? medal.litImg : medal.notLitImg);
}

}  // namespace

// ---- Requests

void HonorMedalManager::InitPetMarketMedal(const std::string& json) {
    PetMarketMedalResult = fromJson<Answer<HonorMedalConfig::PetMarketMedalResult>>(json).result;
}

void HonorMedalCtr::started() { orTryAgain(*this, PostPetMarketMedal(), "HonorMedal/Page"); }

Task<HttpFromConfig> HonorMedalCtr::PostPetMarketMedal() {
    return askServer(*this, "勋章列表", HttpsConfig::PetMarketMedal, [this](const std::string& answer) {
        HonorMedalManager::GetInstance().InitPetMarketMedal(answer);
        object().find("HonorMedal")->get<HonorMedalView>()->InitHonorMedalView();
    });
}

void HonorMedalCtr::PostPetWearMedal(const std::string& qexStarMedalId, const std::string& wearMedalType) {
    askServer(*this, "勋章佩戴", HttpsConfig::PetWearMedal, WearMedalPlugin{qexStarMedalId, wearMedalType},
              [this](const std::string&) {
                  ignoreSecondTap();  // it would take the medal off again
                  PostPetMarketMedal();
              });
}

// ---- The screen

void HonorMedalView::InitHonorMedalView() {
    TextStar->text = toText(medals().point);
    TypeContent->show(medals().medalList, [](KeptTab& tab, auto& category) {
        tab.TextName->text = category.name;
        bool forStars = category.name.find("卡通") != std::string::npos;
        showOnly(tab.object().find("Marker"), forStars ? "Exchange" : "NotExchange");
    });
}

void HonorMedalView::SetTypeItem() {
    for (const Ref<KeptTab>& tab : TypeContent->object().getAllBelow<KeptTab>())
        tab->TextName->color = tab->Chosen->on() ? Color::white : Color::black;
    const auto& list = TypeContent->chosenOf(medals().medalList).list;
    NoData->setOn(list.empty());
    fillList(*TaskContent, TaskItem, list,
             [](Object& item, auto& medal) { item.get<HonorTaskItem>()->InitItem(medal); });
}

void HonorMedalView::ButtonRule() {
    const PetMarketMedal& category = TypeContent->chosenOf(medals().medalList);
    Rule->open(category.img, category.audio);
}

void HonorMedalView::ButtonBack() { PackageRequest::openScene("TaskSystem"); }

// ---- A medal

void HonorTaskItem::InitItem(const MarketMedal& medal) {
    _config = medal;
    showMedal(*MedalImgLoad, medal, medal.light);
    showOnly(BGGroup, backgroundOf(medal.statusReturn));
    Price->setOn(medal.statusReturn == tooDear || medal.statusReturn == forSale);
    TextConsumptionStar->text = toText(medal.redeemConsumptionStar);
    Percentage->setOn(medal.process);
    TextPercentage->text = formatText("{0}%", medal.redeemableProbability);
}

void HonorTaskItem::ButtonOnClick() {
    if (!OtherTool::IsBackLoginRegist()) return;
    switch (_config.statusReturn) {
        case tooDear:
            return Exchange->OpenNotExchangePanel(_config);
        case forSale:
            return Exchange->OpenExchangePanel(_config);
        case owned:
            return HonorMedalCtr::Instance->PostPetWearMedal(_config.qexStarMedalId, "1");
        case worn:
            return HonorMedalCtr::Instance->PostPetWearMedal(_config.qexStarMedalId, "0");
        case needsDays:
            return OtherTool::WarningTip("我的小主人！\n您的训练天数不足呦！");
    }
}

// ---- Buying one

void HonorMedalExchange::open(const MarketMedal& medal, bool affordable) {
    _config = medal;
    openPanel(object());
    Exchange->setOn(affordable);
    NotExchange->setOn(!affordable);
    Confirm->usable = true;
    showMedal(*Medal, medal, true);
    TextStar->text = toText(medals().point);
    TextExchange->text =
        formatText("是否使用<color=#FF5500>{0}</color>颗星星兑换", medal.redeemConsumptionStar);
    TextNotExchange->text =
        formatText("本次兑换需使用<color=#FF5500>{0}</color>颗星星", medal.redeemConsumptionStar);
}

void HonorMedalExchange::ButtonExchange() {
    Confirm->usable = false;
    postTaskReceive(
        *this, "领取任务", _config.taskId, _config.qexStarMedalId,
        [this] { celebrate(On{HonorMedalCtr::Instance->object()}); }, [this] { Confirm->usable = true; });
}

// The list is asked for anew even if the child has closed the panel meanwhile, and opened another medal's.
Routine HonorMedalExchange::celebrate(On) {
    OtherTool::WarningTip(
        formatText("使用<color=#FF5500>{0}</color>颗星星兑换成功！", _config.redeemConsumptionStar));
    playOnce(findSound("fx/unlock"));
    punchScale(Medal->object(), Vec3(0.2f), 0.5f);
    const std::string bought = _config.id;
    co_await seconds(admireFor);
    if (_config.id == bought) ClosePanel();
    HonorMedalCtr::Instance->PostPetMarketMedal();
}

void HonorMedalExchange::ClosePanel() { closePanel(object()); }

}  // namespace pet::honour_medals
