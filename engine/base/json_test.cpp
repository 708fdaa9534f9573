#include "engine/base/json.h"

#include <gmock/gmock.h>

#include "engine/base/files.h"

using testing::ElementsAre;

namespace {

enum class Eye { both, left, right };

struct Item {
    std::string id = "none";
    float price = 1;
    RECORD(id, price)
};

struct Order {
    int64_t time = 0;
    std::vector<Item> list;
    OrderedMap<int> coins;
    std::optional<std::string> note;
    ObjectOrText<Item> pay;
    Eye eye = Eye::both;
    bool paid = true;
    Json extra;
    RECORD(time, list, coins, note, pay, eye, paid, extra)
};

std::string problemOf(std::string_view text) {
    try {
        fromJson<Order>(text);
    } catch (const std::exception& error) {
        return error.what();
    }
    return "none";
}

}  // namespace

TEST(Json, WritesRecordsAsDeclaredAndReadsThemBack) {
    Order order;
    EXPECT_EQ(toJson(order),
              R"({"time":0,"list":[],"coins":{},"note":null,"pay":"","eye":0,"paid":true,"extra":null})");
    order.time = 1700000000000;
    order.list = {{"a\"\n\x01", 19.9f}, {"词", 20}};
    order.coins["z"] = 2;
    order.coins["a"] = 1;
    order.note = "";
    order.pay.object = Item();
    order.eye = Eye::right;
    order.extra.set("x", 0.5);
    order.extra.set("y", Json());
    std::string text = toJson(order);
    EXPECT_EQ(text,
              R"({"time":1700000000000,"list":[{"id":"a\"\n\u0001","price":19.9},{"id":"词","price":20}],)"
              R"("coins":{"z":2,"a":1},"note":"","pay":{"id":"none","price":1},"eye":2,"paid":true,)"
              R"("extra":{"x":0.5,"y":null}})");
    EXPECT_EQ(toJson(fromJson<Order>(text)), text);
}

TEST(Json, ReadsWhatServersSend) {
    auto order = fromJson<Order>(R"({"unknown":[{}],"list":[{"id":12,"price":3},{"price":null}],"paid":null,
                                     "pay":"alipay=1","note":null,"time":2.0})");
    EXPECT_EQ(order.list[0].id, "12");
    EXPECT_EQ(order.list[0].price, 3);
    EXPECT_EQ(order.list[1].id, "none");
    EXPECT_EQ(order.pay.text, "alipay=1");
    EXPECT_TRUE(order.paid);
    EXPECT_FALSE(order.note);
    EXPECT_EQ(fromJson<int>("5000000000"), INT32_MAX);
}

TEST(Json, NamesThePlaceOfAnError) {
    EXPECT_EQ(problemOf(R"({"list":[{},{"price":"3"}]})"), "list[1].price: expected a number");
    EXPECT_EQ(problemOf(R"({"coins":{"a":1.5}})"), "coins.a: expected a whole number");
    EXPECT_EQ(problemOf(R"({"pay":[]})"), "pay: expected an object");
    EXPECT_EQ(problemOf("[]"), "expected an object");
    EXPECT_EQ(problemOf("{\n \"a\": nul}"), "not JSON: line 2, column 10");
    EXPECT_EQ(problemOf(""), "not JSON: line 1, column 1");
    EXPECT_EQ(problemOf(std::string(100000, '[')), "not JSON: nested too deeply");
}

TEST(Json, ADamagedSaveIsPutAside) {
    std::string path = dataFolder() + "/game.json";
    EXPECT_EQ(readSave<Item>(path).id, "none");
    writeFile(path, R"({"id":"a"})");
    EXPECT_EQ(readSave<Item>(path).id, "a");
    writeFile(path, R"({"id":)");
    EXPECT_EQ(readSave<Item>(path).id, "none");
    EXPECT_FALSE(fileExists(path));
    EXPECT_EQ(readText(path + ".damaged"), R"({"id":)");
}
