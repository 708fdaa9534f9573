#include "shell/home/mall/mall_port_controller.h"

#include "core/tools/other_tool.h"
#include "shell/home/task_post.h"

namespace home::mall {

using namespace MallShopConfig;

namespace {
template <class Result>
void read(const std::string& text, Result& result) {
    result = fromJson<Answer<Result>>(text).result;
}

auto keptBy(void (MallShopManager::*init)(const std::string&)) {
    return [init](const std::string& text) { (MallShopManager::GetInstance().*init)(text); };
}
}  // namespace

void MallShopManager::InitMemberProductList(const std::string& text) { read(text, MemberProductList); }
void MallShopManager::InitProductCounterpartPay(const std::string& text) {
    read(text, ProductCounterpartPay);
}
void MallShopManager::InitUnificationCreateOrder(const std::string& text) { read(text, order); }

void MallShopManager::InitGetOrderStatus(const std::string& text) {
    GetOrderStatus = fromJson<Answer<GetOrderStatusResult>>(text).result.status;
}

void MallShopManager::InitOrderPage(const std::string& text) {
    OrderPagelist = fromJson<Answer<OrderPageResult>>(text).result.list;
}

PayResult MallShopManager::InitPayResult() const { return order.payResult.object.value_or(PayResult()); }

AlieUnificationCreateOrderResult MallShopManager::InitAliePayResult() const {
    return {order.payResult.text, order.orderId};
}

void MallPortController::PostMemberProductList(const MemberProductListPlugin& plugin, Callback<> callback) {
    post(*this, {"获取商品列表\n", HttpsConfig::MemberProductList, toJson(plugin),
                 keptBy(&MallShopManager::InitMemberProductList), callback});
}

void MallPortController::PostProductCounterpartPay(const ProductCounterpartPayPlugin& plugin,
                                                   Callback<> callback) {
    post(*this, {"商品对应支付方式\n", HttpsConfig::ProductCounterpartPay, toJson(plugin),
                 keptBy(&MallShopManager::InitProductCounterpartPay), callback});
}

void MallPortController::PostUnificationCreateOrder(const UnificationCreateOrderPlugin& plugin,
                                                    Callback<> callback) {
    post(*this, {"统一下单接口\n", HttpsConfig::UnificationCreateOrder, toJson(plugin),
                 keptBy(&MallShopManager::InitUnificationCreateOrder), callback});
}

void MallPortController::PostGetOrderStatus(const GetOrderStatusPlugin& plugin, Callback<> callback,
                                            Callback<> failed) {
    post(*this, {.name = "订单状态查询\n",
                 .path = HttpsConfig::GetOrderStatus,
                 .body = toJson(plugin),
                 .keep = keptBy(&MallShopManager::InitGetOrderStatus),
                 .callback = callback,
                 .failed = failed,
                 .isPopup = false});
}

void MallPortController::PostOrderPage(const OrderPagePlugin& plugin, Callback<> callback) {
    post(*this, {.name = "订单分页列表\n",
                 .path = HttpsConfig::OrderPage,
                 .body = toJson(plugin),
                 .keep = keptBy(&MallShopManager::InitOrderPage),
                 .callback = callback,
                 .failed = [] { OtherTool::WarningTip("订单没有取到，请稍后再试"); },
                 .isPopup = false});
}

}  // namespace home::mall
