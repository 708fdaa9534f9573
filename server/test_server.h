#pragma once
// For tests of the server's rules: no app and no network, on the morning of Monday, 2 June 2025.
#include <gtest/gtest.h>

#include "engine/base/files.h"
#include "engine/base/folders.h"
#include "server/api/feature.h"
#include "server/local_server.h"

namespace server {

class ServerTest : public ::testing::Test {
protected:
    ServerTest() { setScenes({{"StarTap", "点星星", 0}}); }
    ~ServerTest() override { deleteFile(folder); }

    // The result of a request that must succeed.
    Json get(const std::string& path, const Json& body = Json::object()) {
        Json answer = local.ask(phone, path, body);
        EXPECT_EQ(answer["code"], done) << path << " " << body << ": " << answer["message"];
        return answer["result"];
    }
    // The message of a refusal; empty if there was none.
    std::string refusal(const std::string& path, const Json& body = Json::object()) {
        Json answer = local.ask(phone, path, body);
        return answer["code"] == done ? "" : answer["message"];
    }

    struct Scene {
        std::string key, name;
        int type = 0;
        std::string package = key;
    };
    void setScenes(const std::vector<Scene>& scenes) {
        Json rows = Json::array();
        for (const Scene& one : scenes)
            rows.push_back({{"SceneName", one.key},
                            {"ChinaSceneName", one.name},
                            {"type", one.type},
                            {"PackageName", one.package}});
        writeFile(folder + "/scenes.json", Json{{"Configs", rows}}.dump());
    }

    std::string phone = "13800000000";
    std::string folder = newFolder("server_test");
    LocalServer local{{.identityFolder = folder + "/identity",
                       .dataFolder = folder + "/data",
                       .startDay = "2025-06-02",
                       .sceneTable = folder + "/scenes.json"}};
};

}  // namespace server
