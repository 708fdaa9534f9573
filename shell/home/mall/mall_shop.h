#pragma once
// The mall: its goods, the user's orders, and how a payment went.
#include "core/state/singletons.h"
#include "shell/home/mall/shop_payment.h"

namespace home::mall {

class ShopVipItem : public Component {
public:
    Ref<LoadTextureUrl> Picture;
    Ref<Object> NoPicture;
    Ref<Text> TextName, TextPrice;
    Ref<ShopPayment> Payment;

    void SetVipItem(const Product& product);
    void ButtonBuy();
    FIELDS(Picture, NoPicture, TextName, TextPrice, Payment, ButtonBuy)

private:
    Product product;
};

class ShopDownGroup : public Component {
public:
    Ref<Object> Content, VipItem, NullObj;

    void InitShopVipItemPanel();
    FIELDS(Content, VipItem, NullObj)
};

class ShopOrderItem : public Component {
public:
    Ref<LoadTextureUrl> Picture;
    Ref<Text> TextName, TextId, TextCreateTime, TextBuyTime, TextPayType, TextPrice;
    Ref<Object> PaidObj, UnpaidObj;

    void SetOrderItem(const MallShopConfig::OrderPage& order);
    void ButtonCopyId();
    FIELDS(Picture, TextName, TextId, TextCreateTime, TextBuyTime, TextPayType, TextPrice, PaidObj, UnpaidObj,
           ButtonCopyId)

private:
    std::string id;
};

class ShopUserOrder : public Component {
public:
    Ref<ScrollView> Scroll;
    Ref<Object> OrderItem, NullObj;

    void OpenShopUserOrderPanel();
    void CloseShopUserOrderPanel();
    FIELDS(Scroll, OrderItem, NullObj, CloseShopUserOrderPanel)
};

class ShopOrderState : public Component {
public:
    Ref<Object> SuccessObj, FailObj;

    void OpenShopOrderStatePanel(bool ok);
    void CloseShopOrderStatePanel();
    void ButtonQiWei();
    void ButtonBlackHome();
    void ButtonBlackComeZOV();
    FIELDS(SuccessObj, FailObj, CloseShopOrderStatePanel, ButtonQiWei, ButtonBlackHome, ButtonBlackComeZOV)
};

class MallShopView : public Component {
public:
    Ref<ShopDownGroup> DownGroup;
    Ref<ShopUserOrder> UserOrder;
    Ref<ShopOrderState> OrderState;
    Ref<ShopPayment> Payment;

    void InitInstrumentView();
    void PostMemberProductList() { DownGroup->InitShopVipItemPanel(); }
    void ButtonOrder();
    void OnOrderPage();
    void ButtonBlackHome();
    void ButtonRefresh();
    FIELDS(DownGroup, UserOrder, OrderState, Payment, InitInstrumentView, ButtonOrder, ButtonBlackHome,
           ButtonRefresh)
};

class MallShopController : public ComponentSingleton<MallShopController> {
public:
    void OpenShopOrderStatePanel(bool ok);

    void started() override;
    void destroyed() override;
    FIELDS()

private:
    Ref<MallShopView> view;
};

}  // namespace home::mall
