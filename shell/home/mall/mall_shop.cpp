#include "shell/home/mall/mall_shop.h"

#include "core/packages/package_request.h"
#include "core/session/login_regist_mgr.h"
#include "core/state/game_static.h"
#include "core/tools/other_tool.h"
#include "core/tools/utility_tool.h"
#include "engine/device/device.h"
#include "engine/ui/fill_list.h"
#include "shell/home/mall/mall_port_controller.h"
#include "shell/panels.h"

namespace home::mall {

// ---- The scene

void MallShopController::started() {
    LoginRegistMgr::GetInstance();  // the first request already goes out as the remembered user
    view = object().find("MallShop")->get<MallShopView>();
    view->InitInstrumentView();
}

void MallShopController::destroyed() { forgetPanels(); }

void MallShopController::OpenShopOrderStatePanel(bool ok) {
    if (ok) view->Payment->CloseShopPayment();  // nothing invites to pay again
    view->OrderState->OpenShopOrderStatePanel(ok);
}

void MallShopView::InitInstrumentView() {
    if (MallPortController::Instance)
        MallPortController::Instance->PostMemberProductList({}, {*this, [this] { PostMemberProductList(); }});
}

void MallShopView::ButtonOrder() {
    if (MallPortController::Instance)
        MallPortController::Instance->PostOrderPage({}, {*this, [this] { OnOrderPage(); }});
}

void MallShopView::OnOrderPage() {
    // Nothing covers the screen while the orders are on their way: the user may be paying by now.
    if (!Payment->active()) UserOrder->OpenShopUserOrderPanel();
}

void MallShopView::ButtonBlackHome() { LoginRegistMgr::openHome(); }
void MallShopView::ButtonRefresh() { UtilityTool::ScenesUtility::LoadLocalScene(); }

// ---- The goods

void ShopDownGroup::InitShopVipItemPanel() {
    const auto& products = MallShopManager::GetInstance().MemberProductList;
    NullObj->setOn(products.empty());
    fillList(*Content, VipItem, products,
             [](Object& card, const Product& product) { card.get<ShopVipItem>()->SetVipItem(product); });
}

void ShopVipItem::SetVipItem(const Product& shown) {
    product = shown;
    TextName->text = product.name;
    TextPrice->text = formatText("￥{0}", yuan(product.price));
    Picture->clear();
    NoPicture->setOn(product.image.empty());
    if (!product.image.empty()) Picture->LoadImage(product.name, product.image);
}

void ShopVipItem::ButtonBuy() {
    if (!MallPortController::Instance) return;
    MallPortController::Instance->PostProductCounterpartPay(
        {product.id}, {*this, [this] { Payment->OpenShopPayment(product); }});
}

// ---- The orders

void ShopUserOrder::OpenShopUserOrderPanel() {
    openPanel(object());
    const auto& orders = MallShopManager::GetInstance().OrderPagelist;
    NullObj->setOn(orders.empty());
    fillList(*Scroll->content, OrderItem, orders, [](Object& row, const MallShopConfig::OrderPage& order) {
        row.get<ShopOrderItem>()->SetOrderItem(order);
    });
    Scroll->stop();
    Scroll->toTop();
}

void ShopUserOrder::CloseShopUserOrderPanel() { closePanel(object()); }

void ShopOrderItem::SetOrderItem(const MallShopConfig::OrderPage& order) {
    id = order.id;
    PaidObj->setOn(order.status == MallShopConfig::paid);
    UnpaidObj->setOn(order.status != MallShopConfig::paid);
    Picture->replaceImage(order.orderName, order.orderImg);
    TextName->text = order.orderName;
    TextId->text = "订单编号：" + order.id;
    TextCreateTime->text = "创建时间：" + order.createTime;
    TextBuyTime->text = "成交时间：" + order.buyTime;
    TextPayType->text = "支付方式：" + order.payTypeName;
    TextPrice->text = formatText("¥{0}", yuan(order.originalPrice));
}

void ShopOrderItem::ButtonCopyId() {
    copyToClipboard(id);
    OtherTool::WarningTip("订单编号复制到粘贴板成功！");
}

// ---- The result

void ShopOrderState::OpenShopOrderStatePanel(bool ok) {
    openPanel(object());
    SuccessObj->setOn(ok);
    FailObj->setOn(!ok);
}

void ShopOrderState::CloseShopOrderStatePanel() { closePanel(object()); }
void ShopOrderState::ButtonQiWei() { openInBrowser(GameStatic::AddWeCom); }
void ShopOrderState::ButtonBlackHome() { LoginRegistMgr::openHome(); }
void ShopOrderState::ButtonBlackComeZOV() { PackageRequest::openScene("SpecialTeam"); }

}  // namespace home::mall
