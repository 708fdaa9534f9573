#include "shell/pet/magic_atlas/exchange_atlas.h"

#include "core/media/media_caches.h"
#include "core/packages/package_request.h"
#include "core/state/game_static.h"
#include "engine/device/device.h"
#include "shell/ask_server.h"
#include "shell/claim.h"
#include "shell/try_again.h"

namespace pet::magic_atlas {
namespace {

const auto& atlas() { return ExchangeAtlasMgr::GetInstance().ImgCollectionResult; }

}  // namespace

// ---- Requests

void ExchangeAtlasMgr::InitImgCollection(const std::string& json) {
    ImgCollectionResult = fromJson<Answer<ExchangeAtlasConfig::ImgCollectionResult>>(json).result;
}

void ExchangeAtlasCtr::started() { orTryAgain(*this, PostMagicGuide(), "MagicGuide/Page"); }

Task<HttpFromConfig> ExchangeAtlasCtr::PostMagicGuide() {
    return askServer(*this, "魔法图鉴", HttpsConfig::PetImgCollection, [this](const std::string& answer) {
        ExchangeAtlasMgr::GetInstance().InitImgCollection(answer);
        object().find("MagicGuide")->get<ExchangeAtlasMagic>()->InitView();
    });
}

void ExchangeAtlasCtr::PostTaskReceive(const std::string& taskId, const std::string& ruleId) {
    postTaskReceive(*this, "兑换奖励", taskId, ruleId, [this] { PostMagicGuide(); });
}

void ExchangeAtlasCtr::destroyed() { TextureDataManager::GetInstance().ClearTexture(); }

// ---- The screen

void ExchangeAtlasMagic::InitView() {
    CoinText->text = toText(atlas().points);
    LeftContent->show(atlas().type, [](KeptTab& tab, auto& category) { tab.TextName->text = category.name; });
}

void ExchangeAtlasMagic::SetTypeView() {
    const auto& category = LeftContent->chosenOf(atlas().type);
    bool empty = category.trains.empty();
    NoData->setOn(empty);
    GiftView->object().setOn(!empty && category.sign);
    PuzzleView->object().setOn(!empty && !category.sign);
    if (empty) return;
    if (category.sign) GiftView->InitPanel(category.trains);
    else PuzzleView->InitPanel(category.trains);
}

void ExchangeAtlasMagic::BtnBack() { PackageRequest::openScene("TaskSystem"); }
void ExchangeAtlasMagic::BtnGuide() { ActivityGuide->open(atlas().ruleImg, atlas().audio); }
void ExchangeAtlasMagic::OpenURLAddingMicro() { openInBrowser(GameStatic::AddWeCom); }

}  // namespace pet::magic_atlas
