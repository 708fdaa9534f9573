// Goods and orders. No money moves: an order's QR code leads to a page on which it is paid or refused.
#include <cstdio>

#include "server/api/feature.h"
#include "server/api/qr_code.h"
#include "server/api/secrets.h"

namespace server {
namespace {

constexpr int physicalGoods = 2;
constexpr int longestWait = 24 * 60;  // minutes
constexpr int ticketLength = 24;

enum OrderStatus { unpaid = 0, expired = 1, paid = 2 };

struct Order {
    std::string id, productId, name, method;
    int price = 0;  // fen
    Time made = 0, deadline = 0, paidAt = 0;
    bool refused = false;

    OrderStatus status(Time now) const {
        return paidAt ? paid : refused || now >= deadline ? expired : unpaid;
    }
    STORED(Order, id, productId, name, method, price, made, deadline, paidAt, refused)
};

struct Orders {
    std::vector<Order> list;  // oldest first
    STORED(Orders, list)
};

// Kept under a number that can't be guessed. Whoever has it may pay that one order, without a login.
struct PayTicket {
    std::string uid, orderId;
    STORED(PayTicket, uid, orderId)
};

const Json* withId(const Json& list, const std::string& id) {
    for (const Json& one : list)
        if (one.at("id") == id) return &one;
    return nullptr;
}

const Json& askedProduct(Call& call) {
    const Json* product = withId(call.data("mall").at("goods"), call.text("productId"));
    if (!product) refuse("这件商品已经下架了");
    return *product;
}

Order& orderOf(Account* account, const std::string& id) {
    if (account)
        for (Order& order : account->state<Orders>().list)
            if (order.id == id) return order;
    refuse("没有这个订单");
}

Json products(Call& call) {
    if (call.integer("type") != physicalGoods) return Json::array();
    Json goods = call.data("mall").at("goods");
    for (Json& one : goods) one["type"] = physicalGoods;
    return goods;
}

Json methods(Call& call) {
    askedProduct(call);
    return call.data("mall").at("methods");
}

std::string payAddress(Call& call, const std::string& ticket) {
    return call.address("/pay?ticket=" + ticket);
}

// What the app needs to pay in this way.
Json payResult(Call& call, const Json& method, const Order& order) {
    if (method.at("type") == "text") return "stand-in&order=" + order.id;
    if (method.at("type") == "fields")
        return {{"partnerid", "stand-in"},
                {"prepayid", order.id},
                {"noncestr", randomDigits(8)},
                {"timestamp", std::to_string(order.made)},
                {"sign", "stand-in"}};
    std::string ticket = randomDigits(ticketLength);
    call.shared<PayTicket>(ticket) = {call.account().uid, order.id};
    std::printf("Order %s is paid at %s\n", order.id.c_str(), payAddress(call, ticket).c_str());
    std::fflush(stdout);
    return {{"qrCode", call.address("/pay-code.png?ticket=" + ticket)},
            {"deadline", timeText(order.deadline)}};
}

Json createOrder(Call& call) {
    const Json& product = askedProduct(call);
    const Json* method = withId(call.data("mall").at("methods"), call.text("payConfigId"));
    if (!method) refuse("不支持这种支付方式");
    int minutes = call.integer("effectiveTime");
    if (minutes <= 0 || minutes > longestWait) refuse("付款时间不正确", malformed);

    Order order{.id = timeText(call.now, "%Y%m%d") + randomDigits(10),
                .productId = product.at("id"),
                .name = product.at("name"),
                .method = method->at("name"),
                .price = product.at("price"),
                .made = call.now,
                .deadline = call.now + minutes * 60};
    call.account().state<Orders>().list.push_back(order);
    return {{"orderId", order.id}, {"payResult", payResult(call, *method, order)}};
}

Json orderStatus(Call& call) {
    const Order& order = orderOf(&call.account(), call.text("orderId"));
    return {{"orderId", order.id}, {"status", order.status(call.now)}};
}

// The newest first. `pageSize` is the number of the page, from 1, and `limit` its length.
Json orderPage(Call& call) {
    const auto& orders = call.account().state<Orders>().list;
    const long page = call.integer("pageSize"), limit = call.integer("limit"), total = long(orders.size());
    if (page < 1 || limit < 1) refuse("页码不正确", malformed);
    Json list = Json::array();
    for (long place = (page - 1) * limit; place < std::min(page * limit, total); place++) {
        const Order& order = orders[total - 1 - place];
        const Json* product = withId(call.data("mall").at("goods"), order.productId);
        list.push_back({{"id", order.id},
                        {"status", order.status(call.now)},
                        {"productId", order.productId},
                        {"productType", physicalGoods},
                        {"orderName", order.name},
                        {"orderImg", product ? product->at("image") : Json()},
                        {"originalPrice", order.price},
                        {"price", order.price},
                        {"count", 1},
                        {"payTypeName", order.method},
                        {"createTime", timeText(order.made)},
                        {"buyTime", order.paidAt ? Json(timeText(order.paidAt)) : Json()}});
    }
    return {{"total", total}, {"totalPages", (total + limit - 1) / limit}, {"list", list}};
}

const PayTicket& ticketOf(Call& call) { return call.shared<PayTicket>(call.text("ticket")); }
Account* buyer(Call& call) { return call.accountOf(ticketOf(call).uid); }
Order& ticketOrder(Call& call) { return orderOf(buyer(call), ticketOf(call).orderId); }

std::string payCode(Call& call) {
    ticketOrder(call);
    return qrCodePng(payAddress(call, call.text("ticket")));
}

std::string payPage(Call& call) {
    Order& order = ticketOrder(call);
    if (order.status(call.now) == unpaid) {
        if (call.text("choice") == "pay") {
            order.paidAt = call.now;
            int fen = 0;
            for (const Order& one : buyer(call)->state<Orders>().list) fen += one.paidAt ? one.price : 0;
            buyer(call)->note("yuanPaid", fen / 100 - buyer(call)->count("yuanPaid"));
        }
        if (call.text("choice") == "refuse") order.refused = true;
    }
    const char* states[] = {"等待付款", order.refused ? "已拒绝付款" : "订单已过期", "支付成功"};
    char price[16];
    std::snprintf(price, sizeof price, "%d.%02d", order.price / 100, order.price % 100);
    return call.page("pay", {{"name", order.name},
                             {"price", price},
                             {"id", order.id},
                             {"method", order.method},
                             {"ticket", call.text("ticket")},
                             {"state", states[order.status(call.now)]},
                             {"over", order.status(call.now) == unpaid ? "" : "hidden"}});
}

const Path paths[] = {
    {"/mall/memberProductList", products},
    {"/mall/productCounterpartPay", methods},
    {"/order/unificationCreateOrder", createOrder},
    {"/order/getOrderStatus", orderStatus},
    {"/order/orderPage", orderPage},
};
const Page pages[] = {{"/pay", payPage}, {"/pay-code.png", payCode, "image/png"}};

}  // namespace
}  // namespace server
