#include "server/test_server.h"

namespace server {

class PetParkRules : public ServerTest {
protected:
    Json level() { return get("/appUser/parkLevelInformation"); }
    Json hearts() { return get("/appUser/loveList")["list"]; }
    std::string care(const char* type) {
        return refusal("/appUser/userPetInteraction", {{"interactionType", type}});
    }
    std::string collect(const Json& heart) {
        return refusal("/appUser/collectHearts", {{"interactionRecordId", heart["id"]}});
    }
    std::string wear(const char* skin) { return refusal("/appUser/changeSkin", {{"skinId", skin}}); }
};

TEST_F(PetParkRules, DailyCareAfterTrainingRaisesTheLevelAndUnlocksSkins) {
    for (int day = 0; day < 2; day++) {
        EXPECT_NE(wear("chicken_pirate"), "");
        EXPECT_NE(care("eat"), "") << "before the training";
        EXPECT_NE(refusal("/appUser/helloContentCallOnId"), "");
        local.train(phone);
        EXPECT_EQ(level()["todayFeedCount"], 1);
        for (const char* type : {"eat", "clean", "play"}) {
            EXPECT_EQ(care(type), "");
            EXPECT_NE(care(type), "") << "twice";
        }
        EXPECT_NE(care("visit"), "");
        EXPECT_EQ(level()["todayIntimacyCount"], 0);
        for (const Json& heart : hearts()) {
            EXPECT_EQ(collect(heart), "");
            EXPECT_NE(collect(heart), "") << "twice";
        }
        local.passDays(1);
        local.restart();
    }
    EXPECT_EQ(level()["currentLove"], 2 * (3 * 4 + 2));
    EXPECT_EQ(level()["rank"], 2);
    EXPECT_EQ(level()["superiorLove"], 50);
    EXPECT_NE(wear("nope"), "");
    EXPECT_EQ(wear("chicken_pirate"), "");
    EXPECT_EQ(get("/appUser/homeNew")["modelName3d"], "chicken_pirate");
    EXPECT_EQ(get("/appUser/typeDefaultSkin")["list"][0]["skinId"], "chicken_pirate");
}

TEST_F(PetParkRules, AGuestLeavesOneGreetingAndOneHeartOfEachKind) {
    const std::string guest = phone, host = "13900000000";
    const Json hostId = local.ask(host, "/appUser/homeNew")["result"]["uid"];
    const Json feed = {{"byCallOnUid", hostId}, {"interactionType", "eat"}};
    local.train(guest);
    EXPECT_NE(refusal("/appUser/goOtherUidInteract", feed), "") << "without a visit";

    const Json visit = get("/appUser/helloContentCallOnId");
    ASSERT_EQ(visit["byCallUid"], hostId);
    EXPECT_EQ(visit.dump().find(host), std::string::npos);
    EXPECT_NE(refusal("/appUser/helloContentCallOnId"), "");
    EXPECT_NE(refusal("/appUser/sayHello", {{"byCallUid", hostId}, {"sayHelloContentId", "-1"}}), "");
    for (int i = 0; i < 3; i++) {
        get("/appUser/goOtherUidInteract", feed);
        get("/appUser/sayHello", visit);
    }

    phone = host;
    EXPECT_EQ(hearts().size(), 1u);
    const Json greetings = get("/appUser/sayHelloList")["list"];
    ASSERT_EQ(greetings.size(), 1u);
    EXPECT_EQ(greetings[0]["helloContent"], visit["sayHelloContent"]);
}

TEST_F(PetParkRules, TheCourseRunsDownOnceADay) {
    local.train(phone);
    Json log = level()["course"];
    const std::size_t before = hearts().size();
    for (auto [sent, left] : {std::pair{100, 100}, {150, 100}, {0, 0}, {0, 0}}) {
        log["remainingTime"] = sent;
        get("/appUser/saveTrainingRecordLog", log);
        EXPECT_EQ(level()["course"]["trainTime"], left);
    }
    EXPECT_EQ(level()["course"]["lockFlagStatus"], 1);
    EXPECT_EQ(hearts().size(), before + 1);
    local.passDays(1);
    EXPECT_EQ(level()["course"]["lockFlagStatus"], 0);
}

}  // namespace server
