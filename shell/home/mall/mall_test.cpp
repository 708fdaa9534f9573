/*
 * Drives the shop the way a buyer does: the fixture logs in and opens it, and the tests press
 * captions, let time pass and compare the requests sent with the texts shown. A choice on the pay
 * page goes to the server over HTTP, so the client learns of it only through its next status
 * question. Server faults and prepared answers bring in refused, lost, late and odd replies. The
 * parameterised test at the end also checks the server's own list of orders.
 */
#include "engine/base/text.h"
#include "engine/device/payment.h"
#include "shell/home/mall/mall_shop.h"
#include "shell/test_faults.h"

namespace home::mall {

namespace {
// As the parent who has scanned the code.
void chooseOnPayPage(const std::string& choice) {
    // The address of the code's picture leads to the pay page of the same order once its ending is
    // swapped, so the choice always concerns the code that is on screen.
    std::string address = replaced(findOne<ShopPayCode>(true)->Code->ImgUrl(), "/pay-code.png", "/pay");
    http().send({.url = address + "&choice=" + choice}, [](HttpAnswer answer) { EXPECT_TRUE(answer.ok()); });
}
}  // namespace

class MallTest : public ShellTest {
protected:
    MallTest() {
        logIn();
        press("商城");
    }
    void orderByCode() {
        // The product panel may still be open from an earlier round. No way to pay is pressed,
        // because OpenShopPayment has already chosen the first one.
        if (!findOne<ShopPayment>()) press("红蓝训练眼镜");
        press("立即支付");
    }
    // Counts from the start of the test, so later expectations include the questions of earlier
    // steps.
    size_t questions() { return sent(HttpsConfig::GetOrderStatus).size(); }
};

TEST_F(MallTest, PaysByCode) {
    press("我的订单");
    EXPECT_TRUE(canRead("还没有订单"));
    press("BtnClose");
    EXPECT_TRUE(canRead("￥19.9"));
    press("红蓝训练眼镜");
    press("支付宝扫码支付");
    press("立即支付");
    EXPECT_EQ(sent(HttpsConfig::UnificationCreateOrder).at(0).dump(),
              R"({"effectiveTime":15,"payConfigId":"2","productId":"1001","userAddressId":""})");
    EXPECT_TRUE(canRead("支付金额：¥19.9"));
    EXPECT_TRUE(canRead("请在 2024-06-01 09:15:00 前完成付款")) << "by the device's clock";
    EXPECT_TRUE(findOne<ShopPayCode>()->Code->SuccessObj->active());
    // Questions go out at 0, 2 and 4 seconds, which makes three within 4.5.
    pass(4.5);
    EXPECT_EQ(questions(), 3u);

    chooseOnPayPage("pay");
    // The next question is due at about 6 seconds, and this wait reaches 6.7.
    pass(2.2);
    EXPECT_TRUE(canRead("支付成功"));
    EXPECT_FALSE(canRead("支付失败"));
    HostTest::press(Key::escape);
    EXPECT_FALSE(findControl("立即支付")) << "nothing invites to pay again";
    press("我的订单");
    EXPECT_TRUE(canRead("已支付"));
    EXPECT_TRUE(
        canRead("订单编号：" + sent(HttpsConfig::GetOrderStatus).at(0)["orderId"].get<std::string>()));
}

TEST_F(MallTest, AnOrderEndsWhenItIsRefusedOrTooOld) {
    // 0.02 days are 28.8 minutes, longer than the 15 the order was given. The panel shows the same
    // warning for a refused order as for one that is too old.
    std::function<void()> ends[] = {[] { chooseOnPayPage("refuse"); }, [&] { server.passDays(0.02); }};
    for (auto& end : ends) {
        orderByCode();
        end();
        pass(2.2);
        EXPECT_TRUE(canRead("您长时间未支付!"));
        EXPECT_FALSE(findOne<ShopPayCode>());
        press("Again");
    }
}

TEST_F(MallTest, AsksOnlyWhileThePanelWaits) {
    orderByCode();
    HostTest::press(Key::escape);
    // More than two pauses long, yet closing the panel has cancelled the timer, so the first
    // question stays the only one.
    pass(5);
    EXPECT_EQ(questions(), 1u);

    answerWith(HttpsConfig::UnificationCreateOrder, {{"payResult", {{"qrCode", "x"}}}});
    orderByCode();
    pass(5);
    EXPECT_EQ(questions(), 1u) << "an order without a number";
    HostTest::press(Key::escape);

    // One question was counted before; those at 0 and 2 seconds make three, although their answers
    // are lost.
    server.setFaults({{HttpsConfig::GetOrderStatus}});
    orderByCode();
    pass(2.2);
    EXPECT_EQ(questions(), 3u) << "a lost answer is not the end";
    // Reaches the deadline on the device. The question already planned still goes out as the
    // fourth, and its lost answer ends the asking.
    moveVirtualClock(15 * 60);
    pass(10);
    EXPECT_EQ(questions(), 4u);
    EXPECT_TRUE(canRead("没有查到付款结果"));
}

TEST_F(MallTest, ALateAnswerAboutTheLastOrderLeavesTheNextOneAlone) {
    press("红蓝训练眼镜");
    server.setFaults({{HttpsConfig::GetOrderStatus, ServerFault::slow, 0.5, 200, 1}});
    findOne<ShopPayment>()->ButtonPay();
    waitFor([] { return bool(findOne<ShopPayCode>()); });
    // Ends the first order on the server. Its answer belongs to showing 1 while the panel is at
    // showing 2, so the expired status must be dropped.
    server.passDays(1);
    findOne<ShopPayCode>()->CloseShopPayCode();
    findOne<ShopPayment>()->ButtonPay();
    settle();
    EXPECT_TRUE(findOne<ShopPayCode>());
    EXPECT_FALSE(canRead("支付失败"));
}

TEST_F(MallTest, TellsHowPayingInAnotherAppWent) {
    // Handing over an order passes its signature to a helper, and none of the lines logged
    // meanwhile may contain it.
    LogHandle listening = logListen([](LogLevel, const std::string& text, const std::string&) {
        for (const char* signature : {R"("sign":"stand-in")", "stand-in&order"})
            EXPECT_EQ(text.find(signature), text.npos) << text;
    });
    press("红蓝训练眼镜");
    for (const char* method : {"微信支付", "支付宝支付"}) {
        press(method);
        press("立即支付");
        EXPECT_TRUE(findOne<ShopOrderState>()->FailObj->on()) << "no helper takes it on a desktop";
        press("Again");
    }
    // A text that PayResult does not know is shown as it came, behind "信息:".
    std::pair<const char*, const char*> answers[] = {{"失败", "支付失败"},
                                                     {"未安装微信", "检测您未安装微信"},
                                                     {"余额不足", "信息:余额不足"},
                                                     {"成功", "支付成功"}};
    for (auto& [text, shown] : answers) {
        answerPayment("MemberAndroidBridge", "WeChatPayResult", text);
        EXPECT_TRUE(canRead(shown)) << text;
        EXPECT_EQ(findOne<ShopOrderState>()->SuccessObj->on(), std::string(text) == "成功");
    }
}

TEST_F(MallTest, StandsOddLists) {
    press("红蓝训练眼镜");
    press("BtnClose");
    // The first product has left a chosen method behind. Opening the next one with an empty list
    // must clear it, or the button would order with the old id.
    answerWith(HttpsConfig::ProductCounterpartPay, nlohmann::json::array());
    press("星星遮盖眼罩");
    press("立即支付");
    EXPECT_TRUE(sent(HttpsConfig::UnificationCreateOrder).empty()) << "the last product's way to pay is gone";
    press("BtnClose");

    for (int count : {100, 0}) {
        nlohmann::json goods = nlohmann::json::array();
        // Prices are in hundredths: the first item costs 1, shown as ￥0.01, and the others 2000,
        // shown as ￥20.
        for (int i = 0; i < count; i++) goods.push_back({{"name", "贴纸"}, {"price", i ? 2000 : 1}});
        answerWith(HttpsConfig::MemberProductList, goods);
        press("Refresh");
        EXPECT_EQ(findAll<ShopVipItem>().size(), size_t(count));
        EXPECT_EQ(canRead("￥0.01") && canRead("￥20"), count > 0);
        EXPECT_EQ(canRead("货架还空着"), count == 0);
    }
}

TEST_P(server_faults, NeitherPayNorHideAPayment) {
    logIn();
    press("商城");
    press("红蓝训练眼镜");
    spoil(HttpsConfig::UnificationCreateOrder);
    press("立即支付");
    EXPECT_FALSE(findOne<ShopPayCode>());
    EXPECT_FALSE(canRead("支付成功"));
    closePanels();

    mend();
    logIn();
    press("商城");
    press("红蓝训练眼镜");
    spoil(HttpsConfig::GetOrderStatus);
    press("立即支付");
    mend();
    // The first question met the fault, so the payment can only be noticed if the panel goes on
    // asking.
    chooseOnPayPage("pay");
    pass(2.2);
    EXPECT_EQ(canRead("支付成功"), GetParam().fault.kind != ServerFault::expired)
        << "unless the login has ended";
    auto orders =
        server.ask(phone, HttpsConfig::OrderPage, {{"pageSize", 1}, {"limit", 9}})["result"]["list"];
    // Just one order was paid, also if the spoiled request at the start left an unpaid one in the
    // list.
    EXPECT_EQ(std::ranges::count_if(orders, [](auto& order) { return order["status"] == 2; }), 1);
}

}  // namespace home::mall
