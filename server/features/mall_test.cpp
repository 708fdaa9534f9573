#include "server/test_server.h"

namespace server {

class MallRules : public ServerTest {
protected:
    Json order() {
        return get("/order/unificationCreateOrder",
                   {{"productId", "1001"}, {"payConfigId", "1"}, {"effectiveTime", 15}});
    }
    int status(const Json& made) { return get("/order/getOrderStatus", made)["status"]; }
    std::string choose(const Json& made, const std::string& choice) {
        std::string code = made["payResult"]["qrCode"];
        return local.page("/pay", {{"ticket", code.substr(code.find('=') + 1)}, {"choice", choice}});
    }
};

TEST_F(MallRules, AnOrderIsDecidedOnce) {
    Json paid = order(), refused = order(), late = order();
    EXPECT_NE(choose(paid, "").find("¥19.90"), std::string::npos);
    EXPECT_EQ(status(paid), 0) << "looking pays nothing";
    for (const char* choice : {"pay", "pay", "refuse"}) choose(paid, choice);
    for (const char* choice : {"refuse", "pay"}) choose(refused, choice);
    local.passDays(16.0 / (24 * 60));
    choose(late, "pay");
    local.restart();
    EXPECT_EQ(std::vector({status(paid), status(refused), status(late)}), std::vector({2, 1, 1}));

    Json second = get("/order/orderPage", {{"pageSize", 2}, {"limit", 2}});
    ASSERT_EQ(second["list"].size(), 1u);
    EXPECT_EQ(second["list"][0]["id"], paid["orderId"]) << "the oldest is the last";

    choose(order(), "pay");
    local.change(phone, [](Call& call) { EXPECT_EQ(call.account().count("yuanPaid"), 39) << "of 39.80"; });
}

TEST_F(MallRules, KnowsNoOrderOfOthers) {
    Json made = order();
    EXPECT_NE(local.page("/pay", {{"ticket", made["orderId"]}, {"choice", "pay"}}).find("没有这个订单"),
              std::string::npos);
    phone = "13900000000";
    EXPECT_EQ(refusal("/order/getOrderStatus", made), "没有这个订单");
    EXPECT_EQ(get("/order/orderPage", {{"pageSize", 1}, {"limit", 100}})["total"], 0);
    EXPECT_NE(refusal("/order/unificationCreateOrder", {{"productId", "7"}, {"payConfigId", "1"}}), "");
}

}  // namespace server
