// Pictures, texts and shapes as they come out on a real graphics context.
#include <gtest/gtest.h>

#include "engine/draw/detail.h"
#include "engine/draw/mesh.h"
#include "engine/draw/miniature.h"
#include "engine/draw/model.h"
#include "engine/draw/paper.h"
#include "engine/draw/picture_data.h"
#include "engine/draw/picture_files.h"
#include "engine/draw/test_screen.h"
#include "engine/world/test_world.h"

namespace {
struct Drawing : testing::Test {
    TestScreen& screen = *shared;
    inline static TestScreen* shared = nullptr;  // one context for the whole run
    static void SetUpTestSuite() { shared = new TestScreen(1280, 720); }
    Painter painter;
    void begin() {
        screen.clear(Color::black);
        painter.begin(View::ofPixels({1280, 720}));
    }
    Picture dot() {
        Pixels pixels(64, 64);
        for (int y = 0; y < 64; y++)
            for (int x = 0; x < 64; x++) {
                float away = std::hypot(float(x) - 31.5f, float(y) - 31.5f);
                uint8_t* p = pixels.at(x, y);
                p[0] = 255, p[1] = 200, p[2] = 150;
                p[3] = uint8_t(std::clamp(31 - away, 0.0f, 1.0f) * 255);
            }
        return Picture::fromPixels(pixels);
    }
};
}  // namespace

TEST_F(Drawing, ABoardOfBothEyesTakesTwoCalls) {
    begin();
    painter.setEye(Eye::both);
    Picture round = dot();
    for (int i = 0; i < 20; i++)
        painter.picture(round, {{100, 100}, {180, 180}}, {i % 2 ? Color::blue : Color::red});
    painter.finish();
    EXPECT_EQ(painter.drawCalls(), 2);
    Color crossing = screen.colorAt(140, 140);
    EXPECT_GT(crossing.r, 0.9f);
    EXPECT_EQ(crossing.g, 0);
    EXPECT_EQ(crossing.b, crossing.r);  // though the picture has little blue in it
}

TEST_F(Drawing, ALowButtonHasNoNotches) {
    begin();
    painter.sliced(findPicture("shape/button"), {{100, 100}, {400, 226}});  // its middle is 6 high
    painter.finish();
    for (int y : {160, 163, 166}) EXPECT_GT(screen.colorAt(101, y).r, 0.9f) << y;
}

// More than a page holds, and a backdrop with odd sides; all are drawn so small that their coarser copies
// show.
TEST_F(Drawing, PicturesComeBackFromTheirFilesInEveryScene) {
    constexpr int count = 70, across = 14;
    std::vector<Picture> pictures;
    for (int i = 0; i < count; i++) {
        Pixels pixels(i ? 256 : 1001, i ? 256 : 777);
        for (size_t at = 0; at < pixels.bytes.size(); at += 4)
            pixels.bytes[at] = uint8_t(250 - 3 * i), pixels.bytes[at + 3] = 128;
        pictures.push_back(pictureFromFile(encodePng(pixels), "red"));
    }
    auto place = [](int i) { return Vec2(50 + 60 * (i % across), 50 + 60 * (i / across)); };
    for (int scene = 0; scene < 2; scene++) {
        openScene("  - Empty: {}\n");
        begin();
        for (int i = 0; i < count; i++) painter.picture(pictures[i], Bounds2D::around(place(i), {40, 40}));
        painter.finish();
        const Picture shown = Picture::fromPixels(screen.read());
        for (int i = 0; i < count; i++) {
            EXPECT_NEAR(shown.pixel(int(place(i).x), int(place(i).y)).r * 255, (250 - 3 * i) / 2.0, 1.1) << i;
            EXPECT_TRUE(pictures[i].data->pixels.bytes.empty()) << i;
        }
        EXPECT_EQ(picturePages().pageCount(), 1);
    }
    for (int reading = 0; reading < 2; reading++) {
        EXPECT_NEAR(pictures[0].pixel(1000, 776).r * 255, 250, 0.1);
        runSeconds(3);
        EXPECT_TRUE(pictures[0].data->pixels.bytes.empty()) << "nobody has read them for long";
    }
}

TEST_F(Drawing, AMiniatureLooksTheSameAndTakesTheMemoryOfItsPlace) {
    const Picture farm = findPicture("shape/farm"), small = miniature(farm, {300, 180});
    auto shown = [&](const Picture& picture) {
        begin();
        painter.picture(picture, {{100, 100}, {300, 220}});
        painter.finish();
        return screen.read();
    };
    const Pixels usual = shown(farm), now = shown(small);
    int furthest = 0;
    for (size_t i = 0; i < usual.bytes.size(); i++)
        furthest = std::max(furthest, std::abs(usual.bytes[i] - now.bytes[i]));
    EXPECT_LE(furthest, 2);
    int width = 0;
    glBindTexture(GL_TEXTURE_2D, small.data->texture);
    glGetTexLevelParameteriv(GL_TEXTURE_2D, 0, GL_TEXTURE_WIDTH, &width);
    EXPECT_EQ(width, 250);
    EXPECT_EQ(miniature(findPicture("emoji/dog-face"), {60, 60}), findPicture("emoji/dog-face"));
}

TEST_F(Drawing, LetterSpacingPartsTheLettersOfAWordAroundItsMiddle) {
    TextLayout tight, wide;
    tight.set("+-", {.size = 100});
    wide.set("+-", {.size = 100, .letterSpacing = 20});
    EXPECT_NEAR(wide.letters()[0].place.x, tight.letters()[0].place.x - 10, 0.01f);
    EXPECT_NEAR(wide.letters()[1].place.x, tight.letters()[1].place.x + 10, 0.01f);
}

TEST_F(Drawing, LargeLayersGetALeanShaderAndSmallThingsShareACall) {
    Picture round = dot();
    TextLayout text;
    text.set("看", {.size = 30});
    auto smallThings = [&] {
        for (int i = 0; i < 20; i++) {
            Vec2 at(50 + 60 * i, 50);
            painter.picture(round, Bounds2D::around(at, {40, 40}));
            painter.text(text, at);
            painter.tiled(round, Bounds2D::around(at + Vec2(0, 50), {40, 40}), {}, 0.3f);
        }
    };
    begin();
    smallThings();
    drawCounts = {};
    painter.finish();
    EXPECT_EQ(drawCounts.calls, 1);
    Pixels alone = screen.read();

    begin();
    painter.tiled(round, {{0, 360}, {1280, 720}});
    painter.picture(round, {{0, 200}, {1280, 360}});
    smallThings();
    drawCounts = {};
    painter.finish();
    EXPECT_EQ(drawCounts.calls, 3);
    EXPECT_EQ(screen.colorAt(32, 392), Color::hex(0xFFC896));
    EXPECT_EQ(screen.colorAt(1, 361), Color::black);
    EXPECT_EQ(screen.colorAt(640, 280), Color::hex(0xFFC896));
    EXPECT_EQ(screen.colorAt(5, 205), Color::black);
    Pixels withLayers = screen.read();
    EXPECT_TRUE(std::equal(alone.at(0, 540), alone.at(0, 719), withLayers.at(0, 540)));
}

TEST_F(Drawing, ThingsLieWhereTheirSortSays) {
    begin();
    Bounds2D all{{0, 0}, {10, 10}};
    painter.setSort("Front", -5);
    painter.rectangle(all, Color::red);
    painter.setSort({}, 3, 5);
    painter.rectangle(all, Color::green);
    painter.setSort({}, 3, 2);
    painter.rectangle(all, Color::blue);
    painter.setSort({}, 100);
    painter.rectangle({{10, 0}, {20, 10}}, Color::white);
    painter.rectangle({{10, 0}, {20, 10}}, Color::green);
    painter.setSort({}, 3, 3);
    painter.rectangle({{0, 0}, {400, 10}}, Color::white);
    painter.finish();
    Pixels seen = screen.read();
    EXPECT_EQ(screen.colorAt(5, 5), Color::red);
    EXPECT_EQ(screen.colorAt(15, 5), Color::green);
    EXPECT_EQ(screen.colorAt(25, 5), Color::white);
}

TEST_F(Drawing, ClipsCutTurnedThingsToo) {
    begin();
    Mat4 turned = glm::mat4_cast(turnAbout({0, 0, 1}, 90));
    turned[3] = Vec4(200, 150, 0, 1);
    painter.setPlace(turned);
    painter.pushClip({{-20, -100}, {20, 100}});  // lies across now
    painter.setPlace(Mat4(1));
    painter.rectangle({{0, 0}, {400, 300}}, Color::white);
    painter.popClip();
    painter.rectangle({{0, 0}, {4, 4}}, Color::red);
    painter.finish();
    EXPECT_EQ(screen.colorAt(105, 150), Color::white);
    EXPECT_EQ(screen.colorAt(95, 150), Color::black);
    EXPECT_EQ(screen.colorAt(200, 175), Color::black);
    EXPECT_EQ(screen.colorAt(2, 2), Color::red);
}

TEST_F(Drawing, GalleryOfAllShapes) {
    screen.clear(Color::hex(0xE6F8FF));
    painter.begin(View::ofPixels({1280, 720}));
    painter.sliced(findPicture("shape/panel"), {{40, 40}, {440, 340}});
    painter.picture(findPicture("emoji/dog-face"), {{60, 60}, {160, 160}});
    painter.filled(findPicture("emoji/watermelon"), {{180, 60}, {280, 160}},
                   {.kind = FillKind::circle, .amount = 0.7f});
    painter.filled(findPicture("emoji/watermelon"), {{300, 60}, {400, 160}}, {.amount = 0.5f});
    painter.tiled(findPicture("emoji/star"), {{60, 180}, {420, 300}}, {}, 0.2f);
    painter.sliced(findPicture("shape/button"), {{500, 60}, {800, 230}});
    TextLayout text;
    text.set("开始游戏", {.size = 80}, {300, 170});
    painter.text(text, {650, 145});
    text.set("点星星 Star!", {.size = 130,
                              .outline = 22,
                              .outlineColor = Color::hex(0xE0701A),
                              .shadow = {0, -18},
                              .shadowColor = Color::hex(0xE0701A)});
    painter.text(text, {860, 600});
    text.set(
        "拼音 pīnyīn ǎ ǖ ￥12 × 3 ÷ "
        "4，一段很长的中文文字会在这里自动换行，<color=red>红</color><size=60>大</size> and some Latin words",
        {.size = 36, .color = Color::hex(0x5B3A1E), .align = Align::left, .vertical = VerticalAlign::top},
        {380, 300});
    painter.text(text, {1050, 300});
    std::vector<Painter::LinePoint> points;
    for (int i = 0; i < 40; i++)
        points.push_back({{60 + i * 10, 420 + 40 * std::sin(i * 0.3f), 0},
                          6.0f + float(i) / 3,
                          fromHsv({float(i) / 40, 0.7f, 1})});
    painter.line(points);
    painter.line(std::vector<Painter::LinePoint>{{{100, 520, 0}, 30, Color::hex(0x3FC8BE)},
                                                 {{200, 660, 0}, 30, Color::hex(0x3FC8BE)},
                                                 {{260, 520, 0}, 30, Color::hex(0x3FC8BE)},
                                                 {{400, 640, 0}, 30, Color::hex(0x3FC8BE)}});
    painter.finish();
    if (const char* folder = std::getenv("PICTURES"))
        writeFile(std::string(folder) + "/shapes.png", encodePng(screen.read()));
    EXPECT_LE(painter.drawCalls(), 3);
    EXPECT_EQ(logCounts().errors, 0);
}

TEST_F(Drawing, SolidThingsHideAndShadeEachOther) {
    openScene(R"(
  - Camera: {at: [0, 0, -10], Camera: {size: 5, background: 8FD8FF}}
  - Inset: {at: [100, 0, -10], Camera: {size: 5, part: [0.75, 0, 1, 0.25], order: 1, background: 000000}}
  - Sun: {turn: [0, 60, 0], Daylight: {}}
  - Wall: {at: [0, 0, 5], Model: {mesh: {box: [12, 8, 1]}, material: {color: FFFFFF}}}
  - Pole: {at: [-4, 0, 3], Model: {mesh: {box: [1, 6, 1]}, material: {color: FF0000, shading: plain}}}
  - Thrower: {at: [-1, 0, 3], Model: {mesh: {box: [1, 6, 1]}, material: {color: 00FF00}}}
  - Behind: {at: [-4, 0, 4], Sprite: {picture: shape/square, size: [0.5, 0.5], color: 0000FF}}
  - Above: {at: [-4, 2, 1], Sprite: {picture: shape/square, size: [0.5, 0.5], color: 0000FF}}
)");
    runFrame(0.01);
    auto at = [&](float x, float y) { return screen.colorAt(int(640 + x * 72), int(360 + y * 72)); };
    EXPECT_EQ(at(-4, 0), Color::red);  // in front of the sprite
    EXPECT_EQ(at(-4, 2), Color::blue);
    EXPECT_LT(at(1.6f, 0).g, at(4, 1).g - 0.1f);  // the green one's shadow, thrown to the right
    EXPECT_EQ(screen.colorAt(1100, 100), Color::black);
    EXPECT_NEAR(at(-7, 4).b, 1, 0.01f);
    endWorld();
}

TEST_F(Drawing, EachSolidThingShowsItsOwnPicture) {
    openScene(R"(
  - Camera: {at: [0, 0, -10], Camera: {size: 5}}
  - Sun: {Daylight: {sky: FFFFFF, ground: FFFFFF, sun: 000000, shadow: 0}}
  - Far: {at: [-4, 0, 5], turn: [-90, 0, 0], Model: {mesh: {ground: [2, 2]}}}
  - Middle: {at: [0, 0, 4], turn: [-90, 0, 0], Model: {mesh: {ground: [2, 2]}, material: {shading: plain}}}
  - Near: {at: [4, 0, 3], turn: [-90, 0, 0], Model: {mesh: {ground: [2, 2]}}}
)");
    auto plain = [](Color color) {
        Pixels pixels(8, 8);
        for (int i = 0; i < 64; i++) {
            uint8_t* p = pixels.at(i % 8, i / 8);
            p[0] = uint8_t(color.r * 255), p[1] = uint8_t(color.g * 255), p[2] = uint8_t(color.b * 255),
            p[3] = 255;
        }
        return Picture::fromPixels(pixels);
    };
    Material& shared = findObject("Far")->get<Model>()->material;
    shared->picture = plain(Color::red);
    findObject("Near")->get<Model>()->material = shared;
    findObject("Middle")->get<Model>()->material->picture = plain(Color::blue);
    runFrame(0.01);
    EXPECT_EQ(screen.colorAt(640 - 288, 360), Color::red);
    EXPECT_EQ(screen.colorAt(640, 360), Color::blue);
    EXPECT_EQ(screen.colorAt(640 + 288, 360), Color::red);
    endWorld();
}

TEST_F(Drawing, LaterShapesLieOnTopAndMirroredThingsAreLitAlike) {
    openScene(R"(
  - Camera: {at: [0, 0, -10], Camera: {size: 5}}
  - Sun: {turn: [30, 0, 0], Daylight: {shadow: 0}}
  - Page: {at: [0, 0, 5], turn: [-90, 0, 0], Model: {mesh: [{ground: [2, 2]}, {ground: [1, 1], color: 0000FF}]}}
  - Toy: {at: [-4, 0, 5], Model: {mesh: {box: [2, 2, 2]}}}
  - Mirrored: {at: [4, 0, 5], scale: [-1, 1, 1], Model: {mesh: {box: [2, 2, 2]}}}
)");
    runFrame(0.01);
    EXPECT_EQ(screen.colorAt(640, 360).r, 0);
    EXPECT_GT(screen.colorAt(640 + 58, 360).r, 0.3f);
    EXPECT_EQ(screen.colorAt(640 - 288, 360), screen.colorAt(640 + 288, 360));
    endWorld();
}

TEST_F(Drawing, BoldOutlinesLeaveNoHolesBetweenLetters) {
    begin();
    TextLayout text;
    text.set("好了吗", {.size = 160, .outline = 22});
    painter.text(text, {640, 360});
    painter.finish();
    Picture seen = Picture::fromPixels(screen.read());
    int holes = 0;
    for (int y = 300; y < 420; y++)
        for (int x = 490; x < 790; x++) holes += seen.pixel(x, y).r < 0.9f;
    EXPECT_EQ(holes, 0);
}

TEST_F(Drawing, TheWidestOutlinesDrawNoBoxesRoundTheirLetters) {
    for (float size : {30.0f, 60.0f, 90.0f}) {
        begin();
        TextLayout text;
        text.set("十", {.size = size, .outline = 22});
        painter.text(text, {640, 360});
        painter.finish();
        Picture seen = Picture::fromPixels(screen.read());
        const int corner = int(size * 0.55f);
        EXPECT_GT(seen.pixel(640 + corner, 360).r, 0.9f) << size;
        EXPECT_EQ(seen.pixel(640 + corner, 360 + corner), seen.pixel(100, 100)) << size;
    }
}

TEST(Meshes, EachCurveKeepsAsManyCornersAsItsOwnSizeNeeds) {
    const auto volumeOf = [](const MeshShape& shape, const std::vector<uint32_t>& numbers, Vec3 from) {
        float sum = 0;
        for (size_t i = 0; i < numbers.size(); i += 3) {
            auto at = [&](size_t k) { return shape.corners[numbers[i + k]] - from; };
            sum += glm::dot(at(0), glm::cross(at(1), at(2))) / 6;
        }
        return std::abs(sum);
    };
    // Only a closed shape has the same volume from wherever it is measured.
    for (const MeshShape& shape : {sphereShape({1, 2, 1}), boxShape({1, 2, 1}, 0.3f), capsuleShape(1, 3),
                                   cylinderShape(1, 2, 0.1f), cylinderShape(1, 2, 0.1f, 0)})
        for (float tolerance : {0.0f, 0.01f, 0.04f, 0.1f, 5.0f}) {
            const std::vector<uint32_t> kept = trianglesWithin(shape, tolerance);
            EXPECT_GT(volumeOf(shape, kept, Vec3(0)), volumeOf(shape, shape.triangles, Vec3(0)) / 4);
            EXPECT_NEAR(volumeOf(shape, kept, Vec3(0)), volumeOf(shape, kept, {3, 4, 5}), 0.001f)
                << tolerance;
        }
    const MeshShape head = sphereShape(Vec3(1));
    MeshShape face = head;
    face.add(sphereShape(Vec3(0.01f)), Mat4(1));
    EXPECT_EQ(trianglesWithin(face, 0.005f).size(), head.triangles.size() + 8 * 3)
        << "a fine head, a tiny eye";
}

TEST(Meshes, AStreetOfEqualHousesHasOne) {
    openScene(R"(
  - A: {Model: {mesh: [{box: [1, 2, 1]}, {cone: [1, 1], at: [0, 1.5], color: FF0000}]}}
  - B: {Model: {mesh: [{box: [1, 2, 1]}, {cone: [1, 1], at: [0, 1.5], color: FF0000}]}}
  - C: {Model: {mesh: [{box: [1, 2, 1]}, {cone: [1, 1], at: [0, 1.5], color: FF0001}]}}
)");
    auto mesh = [](const char* name) { return findObject(name)->get<Model>()->mesh; };
    EXPECT_EQ(mesh("A"), mesh("B"));
    EXPECT_NE(mesh("A"), mesh("C"));
}

TEST_F(Drawing, AtEveryDetailThePictureIsTheSameAndTextsStaySharp) {
    openScene(R"(
  - Camera: {at: [0, 0, -10], Camera: {size: 5}}
  - Sun: {Daylight: {shadow: 0}}
  - Board: {at: [-4, 0, 2], turn: [50, 0, 0], Model: {mesh: {box: [6, 8, 1]}, material: {color: 000000}}, children: [Sign: {at: [0, 0, -0.51], WorldText: {text: 赛, size: 300}}]}
  - Hidden: {at: [4, 0, 9], WorldText: {text: 赛, size: 100, color: FF0000}}
  - Toy: {at: [4, 0, 2], Model: {mesh: [{sphere: 3}, {cylinder: [1, 2], at: [0, 3]}, {capsule: [1, 2], at: [0, -3]}], material: {color: 2FB5A0, outline: 4}}}
  - Bead: {at: [0, 4, 2], Model: {mesh: {sphere: 0.2}}}
)");
    Picture finest;
    int mostTriangles = 0;
    for (int level = 0; level <= coarsestDetail; level++) {
        SCOPED_TRACE(level);
        fixDetail(level);
        drawCounts = {};
        runFrame(0.01);
        Picture seen = Picture::fromPixels(screen.read());
        if (level == 0) finest = seen, mostTriangles = drawCounts.triangles;
        int inText = 0, anywhere = 0;
        for (int y = 0; y < 720; y += 2)
            for (int x = 0; x < 1280; x += 2) {
                bool differs = std::abs(seen.pixel(x, y).r - finest.pixel(x, y).r) > 0.2f;
                anywhere += differs;
                inText += differs && std::abs(x - 352) < 130 && std::abs(y - 385) < 90;
            }
        EXPECT_EQ(inText, 0);
        EXPECT_LT(anywhere, 1500) << "only along edges";
    }
    EXPECT_LT(drawCounts.triangles, mostTriangles / 3);
    EXPECT_EQ(logCounts().errors, 0);
    fixDetail(0);
    endWorld();
}

TEST_F(Drawing, OnPaperStrokesLookTheSameAndCostNothing) {
    openScene(R"(
  - Camera: {at: [1, 0, -10], Camera: {size: 5, without: [8]}}
  - Page: {Paper: {}}
  - Strokes:
      children:
        - Red: {Line: {width: 1, color: FF000080, points: [[-3, -2, 0], [3, 2, 0], [3, -2, 0]]}}
        - Blue: {Line: {width: 1.5, color: 0000FF, order: 1, points: [[-9, 3, 0], [2, -2, 0]]}}
)");
    const auto paper = findOne<Paper>();
    paper->put(*findObject("Strokes"));
    Pixels shown[4];
    int triangles[4];
    for (int i = 0; i < 4; i++) {
        if (i == 3) {
            findObject("Blue")->setOn(false);
            paper->changed();
        }
        drawCounts = {};
        runFrame(0.01);
        shown[i] = screen.read();
        triangles[i] = drawCounts.triangles;
    }
    int most = 0;
    for (size_t i = 0; i < shown[0].bytes.size(); i++)
        most = std::max(most, std::abs(shown[0].bytes[i] - shown[2].bytes[i]));
    EXPECT_LE(most, 3) << "drawn one by one, and from the paper";
    EXPECT_GT(triangles[0], 30);
    EXPECT_LE(triangles[2], 4);
    EXPECT_NE(shown[2].bytes, shown[3].bytes);
    endWorld();
}

TEST_F(Drawing, ASheetIsKeptWholeAndTakesWhatComesLater) {
    openScene(R"(
  - Camera: {at: [0, 0, -10], Camera: {size: 2, without: [8]}}
  - Page: {Paper: {size: [8, 6]}}
  - Red: {Line: {width: 1, color: FF0000, points: [[-3, 0, 0], [3, 0, 0]]}}
  - Blue: {Line: {width: 1, color: 0000FF, points: [[0, -2, 0], [0, 2, 0]]}}
)");
    const auto paper = findOne<Paper>();
    const auto colourAt = [this](Vec2 place) {
        const Vec2 at = flat(mainCamera()->toPart(deep(place)));
        const Pixels shown = screen.read();
        const uint8_t* pixel =
            shown.at(int(at.x * float(shown.width)), int((1 - at.y) * float(shown.height)));
        return Color::hex(unsigned(pixel[0] << 16 | pixel[1] << 8 | pixel[2]));
    };
    for (const char* stroke : {"Red", "Blue"}) {
        paper->put(*findObject(stroke));
        runFrame(0.01);
    }
    for (float x : {0.0f, 1.0f, 1.5f}) {
        mainCamera()->object().setPosition(Vec2(x, 0));
        drawCounts = {};
        runFrame(0.01);
        EXPECT_EQ(colourAt({0, 0}), Color::blue);
        EXPECT_EQ(colourAt({1.5f, 0}), Color::red);
        EXPECT_LE(drawCounts.triangles, 4);
    }
    endWorld();
}
