/*
 * Checks accounts through a local server: that a refused request leaves no trace, how limits and
 * streaks behave as days pass, and that erasing an account really empties it.
 */
#include "server/test_server.h"

namespace server {
namespace {

struct TestGarden {
    int flowers = 0;
    STORED(TestGarden, flowers)
};

class AccountTest : public ServerTest {
protected:
    // Each call is a request of its own for the current phone, so a test can change the phone to
    // become another child.
    void with(const std::function<void(Account&)>& work) {
        local.change(phone, [&](Call& call) { work(call.account()); });
    }
};

TEST_F(AccountTest, ARefusalUndoesTheWholeRequest) {
    auto buy = [&](int price) {
        with([&](Account& account) {
            account.state<TestGarden>().flowers++;
            account.note("planted");
            account.spend(price, "兑换", "花");
        });
    };
    // The child begins with 20 stars: 15 go here and 5 are left, one too few for the next price of
    // 6. That second try has already added a flower and a deed when it is refused, and both must
    // vanish.
    buy(15);
    EXPECT_ANY_THROW(buy(6));
    // After a restart the values can only come from what was stored.
    local.restart();
    with([](Account& account) {
        EXPECT_EQ(account.state<TestGarden>().flowers, 1);
        EXPECT_EQ(account.count("planted"), 1);
        EXPECT_EQ(account.stars(), 5);
        ASSERT_EQ(account.starRecords().size(), 2u);
        EXPECT_EQ(account.starRecords()[0].count, -15);
    });
    phone = "13900000000";
    with([](Account& account) { EXPECT_EQ(account.state<TestGarden>().flowers, 0); });
}

TEST_F(AccountTest, LimitsRefillAndDaysAreCounted) {
    auto signIn = [&] { with([](Account& account) { account.daily("signIn", 1, "签过啦"); }); };
    auto claim = [&] { with([](Account& account) { account.once("gift"); }); };
    claim();
    // The sign-ins fall on days 0, 1, 2, 4 and 5. Day 3 is left out, so on day 4 the streak is 0
    // before signing in, and on day 5 it is 1.
    for (auto [daysLater, streakBefore] : {std::pair{0, 0}, {1, 1}, {1, 2}, {2, 0}, {1, 1}}) {
        local.passDays(daysLater);
        with([expected = streakBefore](Account& account) { EXPECT_EQ(account.streak("signIn"), expected); });
        signIn();
        EXPECT_ANY_THROW(signIn());
        EXPECT_ANY_THROW(claim());
    }
    local.change(phone, [](Call& call) {
        EXPECT_EQ(call.account().daysWith("signIn").size(), 5u);
        // Five days have passed since Monday, 2 June, which makes it Saturday the 7th, still in
        // the same week.
        EXPECT_EQ(mondayOf(call.today), dayOf(Date{2025, 6, 2}));
        EXPECT_EQ(timeText(call.now, "%m-%d"), "06-07");
    });
}

TEST_F(AccountTest, AnErasedAccountLeavesNothing) {
    local.train(phone);
    // The uid is fetched first, as the same phone gets a new account afterwards.
    std::string uid = get("/appUser/homeNew")["uid"];
    with([](Account& account) { account.erase(); });
    local.change(phone, [&](Call& call) {
        EXPECT_FALSE(call.accountOf(uid));
        EXPECT_TRUE(call.account().trainings().empty());
    });
}

}  // namespace
}  // namespace server
