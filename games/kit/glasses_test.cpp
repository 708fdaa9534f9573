#include "games/kit/glasses.h"

#include "engine/device/window.h"
#include "engine/draw/frame.h"
#include "engine/draw/sprite.h"
#include "engine/net/http.h"
#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace {
class EyeChannels : public GameTest {
protected:
    EyeChannels() { openWindow({.width = 640, .height = 360, .offscreen = true}); }
    ~EyeChannels() override { resizeWindow(1920, 1080); }

    void wear(const std::string& glasses, const std::string& objects) {
        openScene("  - Camera: {at: [0, 0, -10], Camera: {}, ThroughGlasses: {glasses: " + glasses + "}}\n" +
                  objects);
        runSeconds(0.5);
    }
    static std::vector<uint8_t> channel(int number) {
        runFrame(0, true);
        Pixels frame = readFrame();
        std::vector<uint8_t> values;
        for (size_t i = number; i < frame.bytes.size(); i += 4) values.push_back(frame.bytes[i]);
        return values;
    }
};

// Every kind of thing, with marks, outlines and shadows that are not in its colour.
std::string things(const std::string& color, const std::string& place) {
    std::string text = R"(
  - COLOR:
      at: PLACE
      children:
        - Sprite:
            Sprite: {picture: emoji/star, color: COLOR, size: [3, 3], flash: 0.5}
            children:
              - Mark: {Sprite: {picture: shape/ring, size: [4, 4]}}
              - Sign: {WorldText: {text: 车, size: 150, color: black}}
              - Sparks: {Particles: {loop: true, rate: 40, pictures: shape/circle}}
        - Words: {at: [0, 2], WorldText: {text: 你好, size: 150, color: COLOR, outline: 12}}
        - Line: {Line: {points: [[-4, -3], [4, 3]], width: 0.3, color: COLOR, endColor: clear}}
        - Sparks: {Particles: {loop: true, rate: 40, color: COLOR}}
        - Ball: {at: [-3, 0, -1], Model: {mesh: {sphere: 3}, material: {color: COLOR, outline: 4}}}
        - Group: {at: [3, 0], OneEye: {color: COLOR}, children: [Fox: {Sprite: {picture: emoji/fox}}]}
        - Page:
            Canvas: {}
            children:
              - Card:
                  rect: [400, 300]
                  Image: {picture: shape/panel, color: COLOR}
                  Text: {text: 七, size: 200, color: black, shadow: [0, -20], shadowColor: grey}
)";
    for (auto [word, value] : {std::pair{"COLOR", color}, {"PLACE", place}})
        for (size_t at; (at = text.find(word)) != text.npos;) text.replace(at, 5, value);
    return text;
}
}  // namespace

TEST_F(EyeChannels, SwitchingOffOneEyesThingsLeavesTheOtherEyeTheSame) {
    const std::string grey =
        "  - Wall: {at: [0, 0, 2], Model: {mesh: {box: [16, 4, 1]}, material: {color: \"505050\"}}}\n"
        "  - Bar: {Sprite: {picture: shape/square, color: \"606060\", size: [1, 9], order: -1}}";
    for (auto [glasses, other, number] : {std::tuple{"redBlue", "blue", 2}, {"redGreen", "green", 1}})
        for (bool red : {true, false}) {
            wear(glasses, grey + things("red", "[0, 0, 0]") + things(other, "[0.7, 0.4, 0.5]"));
            auto own = channel(red ? 0 : number), opposite = channel(red ? number : 0);
            findObject(red ? "red" : other)->setOn(false);
            EXPECT_TRUE(channel(red ? number : 0) == opposite) << glasses << red;
            EXPECT_FALSE(channel(red ? 0 : number) == own) << glasses << red;
        }
}

TEST_F(EyeChannels, TheCheckForGamesFindsWhatSpoilsTheTraining) {
    const std::string pair =
        "  - Red: {at: [-3, 0], Sprite: {picture: shape/circle, color: red, size: [2, 2]}}\n"
        "  - Blue: {at: [3, 0], Sprite: {picture: shape/circle, color: blue, size: [2, 2]}}\n";
    const struct {
        const char *glasses, *more, *fault;
    } cases[] = {
        {"none", "", "which glasses"},
        {"redGreen", "", "Blue has the colour of neither"},
        {"redBlue", "  - Odd: {Sprite: {picture: shape/circle, color: FF1010}}",
         "Odd has the colour of neither"},
        {"redBlue", "  - Ring: {at: [3, 0], Sprite: {picture: shape/ring, size: [2.4, 2.4]}}",
         "where Blue is"},
        {"redBlue", "  - Sheet: {Sprite: {picture: shape/square, size: [20, 9], order: -1}}",
         "lies on light"},
        {"redBlue", "  - Sheet: {Sprite: {picture: shape/square, color: 787878, size: [20, 9], order: -1}}",
         "a backdrop shows"},
        {"redBlue", "  - Ball: {Model: {mesh: {sphere: 2}}, Daylight: {fogEnd: 5, fog: FF8A1F}}",
         "near Ball"},
    };
    for (auto& one : cases) {
        wear(one.glasses, pair + one.more);
        EXPECT_NE(eyeFaults().find(one.fault), std::string::npos) << one.fault << ": " << eyeFaults();
    }
    wear("redBlue", pair + "  - Cell: {at: [3, 0], Sprite: {picture: shape/ring, size: [2.4, 2.4]}}");
    EXPECT_TRUE(eyesApart({"Cell"}));
}

// Each time something happens to Red, the same happens to one of the others.
TEST_F(EyeChannels, TheCheckFindsWhatGivesAwayTheOtherEyesThings) {
    const struct {
        const char* name;
        bool found;
        std::function<void(Sprite&)> happens;
    } cases[] = {
        {"Pole", false,
         [](Sprite&) {
             mainCamera()->object().move({0.1f, 0, 0});
         }},
        {"Pole", true,
         [](Sprite& one) {
             one.object().move({0.5f, 0, 0});
         }},
        {"Pole", true, [](Sprite& one) { one.object().setOn(!one.object().on()); }},
        {"Pole", true, [](Sprite& one) { one.color.a = 1.4f - one.color.a; }},
        {"Blue", true,
         [](Sprite& one) {
             if (one.object().name == "Blue")
                 one.color = one.color == Color::white ? Color::blue : Color::white;
         }},
        {"Far", false, [](Sprite& one) { one.object().setOn(!one.object().on()); }},
        {"Ground", false,
         [](Sprite& one) {
             one.object().move({0.5f, 0, 0});
         }},
    };
    for (auto& one : cases) {
        wear("redBlue", R"(
  - Red: {at: [-3, 0], Sprite: {picture: shape/circle, color: red, size: [2, 2]}}
  - Blue: {at: [5, 0], Sprite: {picture: shape/circle, color: blue, size: [2, 2]}}
  - Pole: {at: [-3, -2], Sprite: {picture: shape/square, color: "606060", size: [0.4, 3]}}
  - Far: {at: [1, 3], Sprite: {picture: shape/star, color: "606060", size: [1, 1]}}
  - Ground: {at: [0, -3], Sprite: {picture: shape/square, color: "404040", size: [16, 2], order: -1}}
)");
        const Ref<Sprite> red = findObject("Red")->get<Sprite>(), other = findObject(one.name)->get<Sprite>();
        for (int i = 0; i < 6; i++) {
            one.happens(*red);
            one.happens(*other);
            runSeconds(0.3);
        }
        const std::string found = eyeFaults();
        EXPECT_EQ(found.find(one.name + std::string(" ")) != found.npos, one.found) << found;
    }
}

TEST_F(EyeChannels, ColourTagsShareOneTextOutAmongTheEyes) {
    const std::string line =
        "  - Line: {WorldText: {text: '<color=#FF0000>7 +</color> <color=blue>5</color> = ?', size: 200}}";
    wear("redBlue", line);
    EXPECT_TRUE(eyesApart());
    wear("redGreen", line);
    EXPECT_NE(eyeFaults().find("<color=blue> of Line is the colour of neither"), std::string::npos);
    EXPECT_NE(eyeFaults().find("the other eye sees nothing"), std::string::npos);
}

// Where something solid shows, the edges of all pictures are smoother.
TEST_F(EyeChannels, ASolidFigureMayStandBesideFlatPictures) {
    wear("redBlue", R"(
  - Red: {at: [-4, 0], Model: {mesh: {sphere: 2}, material: {color: red}}}
  - Blue: {at: [4, 0], turn: 20, Sprite: {picture: shape/square, color: blue, size: [2, 2]}}
)");
    EXPECT_TRUE(eyesApart());
}

TEST_F(EyeChannels, AnOrangeModelIsSeenThroughTheBlueGlass) {
    wear("redBlue", R"(
  - Red: {at: [-4, 0], Sprite: {picture: shape/circle, color: red, size: [2, 2]}}
  - Blue: {at: [4, 0], OneEye: {color: blue}, Model: {mesh: {sphere: 2}, material: {color: FF8A1F}}}
  - Both: {Model: {mesh: {sphere: 2}, material: {color: FF8A1F}}}
)");
    EXPECT_TRUE(eyesApart());
}

// A grating is laid over the finished picture, the same wherever the eyes' things are.
TEST_F(EyeChannels, AGratingTellsNeitherEyeOfTheOthersThings) {
    ServedSkins served;
    for (const char* name : {"粗斜条红蓝光栅向右运动慢", "中竖条黑白光栅向左运动快"}) {
        GameStatic::RasterCNName = name;
        wear("redBlue", things("red", "[0, 0, 0]") + things("blue", "[0.7, 0.4, 0.5]") +
                            "  - Grating: {use: host/grating}");
        while (http().busy()) runFrame(0, false);
        auto blue = channel(2);
        findObject("red")->setOn(false);
        EXPECT_TRUE(channel(2) == blue) << name;
        findObject("Grating")->setOn(false);
        EXPECT_FALSE(channel(2) == blue) << name;
    }
}

TEST_F(EyeChannels, TheEndPageStandsOutThroughEitherGlass) {
    open("FoodPop", 0);
    shell()->end(888, true);
    runSeconds(1);
    for (int eye : {0, 2}) {
        std::vector<uint8_t> seen = channel(eye);
        auto darkestIn = [&](int row, int from, int to) {
            return *std::min_element(&seen[row * 640 + from], &seen[row * 640 + to]);
        };
        EXPECT_LT(darkestIn(178, 270, 370), 100) << "the score on its panel, channel " << eye;
        EXPECT_LT(darkestIn(311, 340, 400), 100) << "the text on the white button, channel " << eye;
    }
    EXPECT_TRUE(channel(0) == channel(2)) << "both eyes get the same reward";
}
