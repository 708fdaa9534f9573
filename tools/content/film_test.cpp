#include "tools/content/film.h"

#include "engine/base/folders.h"
#include "tools/content/sound.h"

#include <gmock/gmock.h>

#include <cmath>
#include <filesystem>
#include <fstream>

namespace {

class Films : public testing::Test {
protected:
    // The made pictures lie beside this program.
    std::string content = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "content";
    std::string folder = newFolder("films");
    void TearDown() override { std::filesystem::remove_all(folder); }

    void make(const std::string& text) const {
        std::ofstream(folder + "/some.yaml") << text;
        Fields film = readContentFile(folder + "/some.yaml");
        makeFilm(film, content, folder + "/film.mp4");
    }
    std::string decoded(const std::string& how) const {
        const std::string command = "cd '" + folder + "' && ffmpeg -v error -y -i film.mp4 " + how + " out";
        EXPECT_EQ(std::system(command.c_str()), 0);
        std::ifstream file(folder + "/out", std::ios::binary);
        return {std::istreambuf_iterator<char>(file), {}};
    }
};

TEST_F(Films, ASpokenShotIsHeardWhileItIsSeenAndLastsAsLongAsItsWords) {
    make(R"(
canvas: [320, 180]
shots:
  - {background: shape/dark, seconds: 2}
  - {background: shape/snow, seconds: 0.5, say: 小鸭子出门了。, caption: none})");

    constexpr int steps = 10, rate = 8000;  // in a second
    const std::string light = decoded("-vf fps=10,scale=1:1:flags=area -pix_fmt gray -f rawvideo");
    const std::string sound = decoded("-ac 1 -ar 8000 -f s8");
    ASSERT_GT(light.size(), 4u * steps);
    EXPECT_NEAR(double(sound.size()) / rate, double(light.size()) / steps, 0.2);

    std::vector<double> loudAt;
    for (size_t i = 0; i < sound.size(); ++i)
        if (std::abs(int8_t(sound[i])) > 12) loudAt.push_back(double(i) / rate);
    ASSERT_FALSE(loudAt.empty());
    EXPECT_GT(loudAt.back() - loudAt.front(), 1);
    EXPECT_LT(loudAt.back(), double(light.size()) / steps - 0.5);
    EXPECT_LT(uint8_t(light[19]), 90);
    EXPECT_GT(uint8_t(light[size_t(loudAt.front() * steps)]), 160);
}

}  // namespace
