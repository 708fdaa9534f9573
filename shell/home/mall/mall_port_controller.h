#pragma once
// The mall's requests and their last answers.
#include "core/state/singletons.h"
#include "core/web/callback.h"
#include "shell/home/mall/mall_shop_config.h"

namespace home::mall {

// A later answer replaces an earlier one: read them in the request's own callback.
class MallShopManager : public Singleton<MallShopManager> {
public:
    std::vector<MallShopConfig::MemberProductListResult> MemberProductList;
    std::vector<MallShopConfig::ProductCounterpartPayResult> ProductCounterpartPay;
    int GetOrderStatus = MallShopConfig::unpaid;
    std::vector<MallShopConfig::OrderPage> OrderPagelist;

    void InitMemberProductList(const std::string& text);
    void InitProductCounterpartPay(const std::string& text);
    void InitUnificationCreateOrder(const std::string& text);
    void InitGetOrderStatus(const std::string& text);
    void InitOrderPage(const std::string& text);

    // The last order, as each way to pay needs it.
    MallShopConfig::PayResult InitPayResult() const;
    MallShopConfig::AlieUnificationCreateOrderResult InitAliePayResult() const;

private:
    MallShopConfig::UnificationCreateOrderResult order;
};

// `callback` runs after a good answer only.
class MallPortController : public ComponentSingleton<MallPortController> {
public:
    void PostMemberProductList(const MallShopConfig::MemberProductListPlugin& plugin, Callback<> callback);
    void PostProductCounterpartPay(const MallShopConfig::ProductCounterpartPayPlugin& plugin,
                                   Callback<> callback);
    void PostUnificationCreateOrder(const MallShopConfig::UnificationCreateOrderPlugin& plugin,
                                    Callback<> callback);
    void PostGetOrderStatus(const MallShopConfig::GetOrderStatusPlugin& plugin, Callback<> callback,
                            Callback<> failed);
    void PostOrderPage(const MallShopConfig::OrderPagePlugin& plugin, Callback<> callback);
    FIELDS()
};

}  // namespace home::mall
