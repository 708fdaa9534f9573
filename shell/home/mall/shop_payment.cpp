/*
 * Takes a product from its price panel to the result of a payment. ButtonPay has an order made on
 * the server, and pay then goes by the name of the chosen way: it shows a code for a second phone,
 * or hands the order to a payment app. The code panel asks for the order's status, waits two
 * seconds after an unpaid or lost answer and asks again, while the result from an app arrives
 * through MemberAndroidBridge. Both ways read the order from MallShopManager and report through
 * showResult.
 */
#include "shell/home/mall/shop_payment.h"

#include "core/tools/other_tool.h"
#include "engine/base/clock.h"
#include "engine/device/payment.h"
#include "engine/ui/fill_list.h"
#include "shell/home/mall/mall_port_controller.h"
#include "shell/home/mall/mall_shop.h"
#include "shell/panels.h"

namespace home::mall {

namespace {
constexpr float askingPause = 2;
// In milliseconds like utcNow, to which it is added: 15 minutes would be 900'000.
constexpr int64_t timeToPay = MallShopConfig::minutesToPay * 60'000;
constexpr float detailWidth = 1011;

void showResult(bool ok) {
    // A result can arrive when the shop is gone, and is then dropped.
    if (MallShopController::Instance) MallShopController::Instance->OpenShopOrderStatePanel(ok);
}

// Whether the phone's helper took the last order.
bool handOver(bool toAlipay) {
    const MallShopManager& store = MallShopManager::GetInstance();
    if (toAlipay)
        return callPayment("com.dorvekalin.pay.AlipayUtils", "pay", {store.InitAliePayResult().payResult});
    // The five fields are passed by position, so their order is part of the agreement with the
    // helper.
    MallShopConfig::PayResult order = store.InitPayResult();
    return callPayment("com.dorvekalin.pay.WXPayUtils", "pay",
                       {order.partnerid, order.prepayid, order.noncestr, order.timestamp, order.sign});
}
}  // namespace

// ---- The product

void ShopPayment::OpenShopPayment(const Product& chosen) {
    product = chosen;
    openPanel(object());
    TextName->text = product.name;
    TextPrice->text = formatText("￥{0}", yuan(product.price));
    Detail->replaceImage(product.name, product.detailImage, false, false);
    // Movement left over from the last product would carry the new picture away from the top.
    DetailScroll->stop();
    DetailScroll->toTop();

    const auto& methods = MallShopManager::GetInstance().ProductCounterpartPay;
    fillList(*Content, PayItem, methods,
             [](Object& row, const PayMethod& one) { row.get<ShopPayItem>()->SetPayItem(one); });
    NoMethod->setOn(methods.empty());
    // Must come before the early return: with an empty list ButtonPay then finds no method and
    // orders nothing.
    method.reset();
    if (methods.empty()) return;
    // ButtonPay reads only the method, so the toggle that is set and the method must belong to the
    // same row.
    Content->child(0).get<Toggle>()->set(true);
    method = methods[0];
}

// The picture is as wide as its column, and scrolls.
void ShopPayment::frame() {
    Image& picture = *Detail->SuccessObj;
    Vec2 size = picture.object().on() ? picture.nativeSize() : Vec2(0);
    // Keeps the proportions: 2022 by 3000 becomes 1011 by 1500. Without a picture the height is 0,
    // which also avoids dividing by a width of 0.
    picture.object().rectangle()->setSize({detailWidth, size.x > 0 ? size.y * detailWidth / size.x : 0});
}

void ShopPayment::MethodPayment(Ref<Toggle> toggle) {
    // A toggle that goes off may call this too, and must not put its method back.
    if (toggle->checked) method = toggle->get<ShopPayItem>()->method;
}

void ShopPayment::ButtonPay() {
    if (!method || !MallPortController::Instance) return;
    MallPortController::Instance->PostUnificationCreateOrder(
        {.productId = product.id, .payConfigId = method->id}, {*this, [this] { pay(); }});
}

void ShopPayment::pay() {
    const std::string& name = method->name;
    // These texts come from the server's list and are compared letter for letter.
    if (name == "支付宝扫码支付" || name == "微信扫码支付") {
        PayCode->OpenShopPayCode(product, MallShopManager::GetInstance().InitPayResult(), *method);
    } else if ((name == "支付宝支付" || name == "微信支付") && !handOver(name == "支付宝支付")) {
        // Reached only when no helper took the order. If one did, nothing is shown until it
        // answers.
        logError("安卓支付失败:{}", "这台设备不能打开" + name);
        showResult(false);
    }
}

void ShopPayment::CloseShopPayment() { closePanel(object()); }

void ShopPayItem::SetPayItem(const PayMethod& shown) {
    method = shown;
    Icon->replaceImage("支付订单", method.icon);
    TextTitle->text = method.name;
}

// ---- The code

void ShopPayCode::OpenShopPayCode(const Product& product, const MallShopConfig::PayResult& payResult,
                                  const PayMethod& method) {
    openPanel(object());
    // A new number for each showing: an answer asked for under 1 no longer passes waitsFor when
    // the panel is at 2.
    ordersShown++;
    deadline = utcNow() + timeToPay;
    // Never from the device: a code that was kept under the same name would pay another order.
    Code->replaceImage("支付二维码", payResult.qrCode, false, false);
    TextAmount->text = formatText("支付金额：¥{0}", yuan(product.price));
    TextDeadline->text =
        formatText("请在 {0} 前完成付款", dateText("yyyy-MM-dd HH:mm:ss", localCalendar(deadline)));
    TextHint->text = "请使用" + method.name;
    // The number is read from here for both kinds of code. When it is empty the code is still
    // shown, but no question is sent.
    orderId = MallShopManager::GetInstance().InitAliePayResult().orderId;
    if (!orderId.empty()) PostGetOrderStatus();
}

void ShopPayCode::CloseShopPayCode() { closePanel(object()); }

void ShopPayCode::PostGetOrderStatus() {
    if (!MallPortController::Instance) return;
    // Copied now, because ordersShown may have moved on before the answer comes.
    int order = ordersShown;
    MallPortController::Instance->PostGetOrderStatus({orderId},
                                                     {*this, [this, order] { OnGetOrderStatus(order); }},
                                                     {*this, [this, order] { answerLost(order); }});
}

void ShopPayCode::OnGetOrderStatus(int order) {
    int status = MallShopManager::GetInstance().GetOrderStatus;
    if (status == MallShopConfig::paid) {  // however late: or it would be paid again
        // The number is not checked here, so a late answer about an earlier order also closes the
        // code of a newer one.
        showResult(true);
        CloseShopPayCode();
    } else if (status == MallShopConfig::expired && order == ordersShown) {
        OtherTool::WarningTip("您长时间未支付!\n请重新下单支付吧！");
        showResult(false);
        CloseShopPayCode();
    } else if (status == MallShopConfig::unpaid && waitsFor(order)) {
        askAgainSoon();
    }
}

void ShopPayCode::answerLost(int order) {
    if (!waitsFor(order)) return;
    // Before the deadline a lost answer costs one pause. After it the panel stays open and points
    // to the order list, since it is not known whether the order was paid.
    if (utcNow() < deadline) askAgainSoon();
    else TextDeadline->text = "没有查到付款结果，请到“我的订单”里查看";
}

void ShopPayCode::askAgainSoon() {
    // Planned only once an answer has come or is lost, so a showing never has two questions under
    // way. Kept in the field so that disabled can cancel it.
    nextQuestion = after(askingPause, [this] { PostGetOrderStatus(); });
}

// ---- The phone's helpers

void MemberAndroidBridge::ALiPayResult(std::string text) {
    logInfo("支付宝支付结果:{}", text);
    PayResult(text);
}

void MemberAndroidBridge::WeChatPayResult(std::string text) {
    logInfo("微信支付结果:{}", text);
    PayResult(text);
}

void MemberAndroidBridge::PayResult(const std::string& text) {
    // Only this exact word is a success; an empty or unknown text counts as failed.
    showResult(text == "成功");
    if (text == "未安装微信") OtherTool::WarningTip("检测您未安装微信\n订单支付失败！");
    else if (text != "成功" && text != "失败") OtherTool::WarningTip("订单支付失败！\n信息:" + text);
}

}  // namespace home::mall
