#include "server/test_server.h"

namespace server {

using HyperopiaServer = ServerTest;

TEST_F(HyperopiaServer, KeepsGoodDrillsAndRefusesOthers) {
    const std::string path = "/appUser/addHyperopiaQuantitativeData";
    const Json level{{"planDropdown", "0.1（4.0）"}, {"textureCount", 2}, {"trueCount", 2}};
    EXPECT_EQ(get(path, {{"datas", Json::array({level, level})}}), 2);
    for (const char* bad : {"{}", R"({"datas":[]})", R"({"datas":7})", R"({"datas":[{}]})",
                            R"({"datas":[{"planDropdown":"1.0（5.0）","trueCount":-1}]})"})
        EXPECT_NE(refusal(path, Json::parse(bad)), "") << bad;
    local.restart();
    EXPECT_EQ(get(path, {{"datas", Json::array({level})}}), 3);
}

}  // namespace server
