#pragma once
// Paying: in another app of the phone, or by a code that a second phone scans.
#include "core/media/url_loaders.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/text.h"
#include "engine/ui/toggle.h"
#include "engine/world/timers.h"
#include "shell/home/mall/mall_shop_config.h"

namespace home::mall {

using Product = MallShopConfig::MemberProductListResult;
using PayMethod = MallShopConfig::ProductCounterpartPayResult;

// Shows the code, and asks after the order for as long as it is open.
class ShopPayCode : public Component {
public:
    Ref<LoadTextureUrl> Code;
    Ref<Text> TextAmount, TextDeadline, TextHint;

    void OpenShopPayCode(const Product& product, const MallShopConfig::PayResult& payResult,
                         const PayMethod& method);
    void CloseShopPayCode();

    void disabled() override { nextQuestion.cancel(); }
    FIELDS(Code, TextAmount, TextDeadline, TextHint, CloseShopPayCode)

private:
    // `order` tells an answer that comes late, when the panel is closed or shows the next order.
    void PostGetOrderStatus();
    void OnGetOrderStatus(int order);
    void answerLost(int order);
    bool waitsFor(int order) const { return active() && order == ordersShown; }
    void askAgainSoon();

    std::string orderId;
    int ordersShown = 0;
    int64_t deadline = 0;
    Timer nextQuestion;
};

class ShopPayItem : public Component {
public:
    Ref<LoadTextureUrl> Icon;
    Ref<Text> TextTitle;
    PayMethod method;

    void SetPayItem(const PayMethod& method);
    FIELDS(Icon, TextTitle)
};

// One product with its ways to pay.
class ShopPayment : public Component {
public:
    Ref<Object> Content, PayItem, NoMethod;
    Ref<Text> TextName, TextPrice;
    Ref<LoadTextureUrl> Detail;
    Ref<ScrollView> DetailScroll;
    Ref<ShopPayCode> PayCode;

    void OpenShopPayment(const Product& product);
    void MethodPayment(Ref<Toggle> toggle);
    void ButtonPay();
    void CloseShopPayment();

    void frame() override;
    FIELDS(Content, PayItem, NoMethod, TextName, TextPrice, Detail, DetailScroll, PayCode, MethodPayment,
           ButtonPay, CloseShopPayment)

private:
    void pay();

    Product product;
    std::optional<PayMethod> method;
};

// The phone's payment helpers answer to an object of this name.
class MemberAndroidBridge : public Component {
public:
    void ALiPayResult(std::string text);
    void WeChatPayResult(std::string text);
    FIELDS(ALiPayResult, WeChatPayResult)

private:
    void PayResult(const std::string& text);
};

}  // namespace home::mall
