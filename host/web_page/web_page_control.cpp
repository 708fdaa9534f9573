#include "host/web_page/web_page_control.h"

#include "core/packages/package_request.h"
#include "core/session/login_regist_mgr.h"
#include "core/state/game_static.h"
#include "core/tools/utility_tool.h"
#include "core/web/web_parts.h"
#include "engine/device/device.h"

namespace {
constexpr float turnTime = 1;  // until a turned screen has settled
constexpr float pageDetail = 2.5f;
}  // namespace

Routine WebPageControl::begin() {
    if (GameStatic::IsPortrait) {
        before = orientation();
        setOrientation(Orientation::portrait);
        co_await seconds(turnTime);
    }
    if (!GameStatic::WebPageUrl.empty()) page->OpenWebPage(GameStatic::WebPageUrl);
}

void WebPageControl::ButtonSceneBack() {
    page->CloseWebView();
    IsPortraitSet();
    if (!PackageRequest::Instance) return;
    PackageRequest::Instance->UpdatePackage(GameStatic::PackageName.empty() ? "SpecialTeam"
                                                                            : GameStatic::PackageName);
}

void WebPageControl::IsPortraitSet() {
    if (!std::exchange(GameStatic::IsPortrait, false)) return;
    setOrientation(before);
}

void WebPageControl::destroyed() { GameStatic::PackageName = ""; }

void STWebPageView::OpenWebPage(const std::string& url) {
    logWarning("开始加载网址\n{}", withoutSecrets(url));
    object().setOn(true);
    view = object().add<WebView>();
    view->finished.add(*this, [this] {
        GameStatic::IsSetActiveRequest = true;
        WebPageControl::Instance->back->setOn(view->elsewhere());
    });
    view->message.add(*this, [this](const WebMessage& message) { OnMessageReceived(message); });
    view->closeWished.add(*this, [this] { leave(); });
    view->failed.add(*this, [this](int code, const std::string& text) {
        logError("加载网址报错：{0}\n{1}", code, text);
        leave();
    });
    view->detail = pageDetail;
    WebView::clearData();  // of a page that was still open when its scene ended
    view->open(url);
}

void STWebPageView::OnMessageReceived(const WebMessage& message) {
    if (message.path != "action") return;
    std::string key = message.argument("key");
    auto asks = [&](const char* code) { return key.find(code) != std::string::npos; };
    if (asks("000")) leave();
    else if (message.fromElsewhere) return;
    else if (asks("001")) UtilityTool::SystemUtility::QuitSoftware();
    else if (asks("002")) openInBrowser(GameStatic::AddWeCom);
    else if (asks("401")) {
        CloseWebView();
        if (WebPageControl::Instance) WebPageControl::Instance->IsPortraitSet();
        LoginRegistMgr::GetInstance().DeleteMyUserInfoGameStatic();
    }
}

void STWebPageView::leave() {
    if (WebPageControl::Instance) WebPageControl::Instance->ButtonSceneBack();
}

void STWebPageView::CloseWebView() {
    if (!view) return;
    view->close();
    WebView::clearData();
}

void STWebPageView::destroyed() { GameStatic::IsSetActiveRequest = false; }
