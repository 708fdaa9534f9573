#pragma once
// How the tools start a game as the host would, and read its score at the end. The host fills these in.
#include <functional>
#include <string>

struct GameStart {
    std::function<void(int difficulty)> setDifficulty;
    std::function<void(bool onStartPage)> setMain;
    std::function<std::string()> score;
};
inline GameStart gameStart;
