#pragma once
#include <memory>
#include <string>
#include <string_view>

// A scene that opens when it is ready, with a progress to show. `co_await until([&] { return load->over();
// })`.
class SceneLoad {
public:
    float progress() const { return part; }  // 0..1; 0.9 when all is read and only the opening is left
    bool over() const { return part >= 1; }
    bool allowed = true;  // while false it stays at 0.9

private:
    friend std::shared_ptr<SceneLoad> loadSceneGently(std::string_view name, bool added);
    friend void advanceLoads();
    std::string name;
    float part = 0;
    bool added = false;
};

std::shared_ptr<SceneLoad> loadSceneGently(std::string_view name,
                                           bool added = false);  // beside the open ones
