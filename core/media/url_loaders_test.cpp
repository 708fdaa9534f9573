#include "core/media/url_loaders.h"

#include "core/media/asset_bundle.h"
#include "core/media/media_caches.h"
#include "core/media/vector_anim.h"
#include "core/test_host.h"
#include "core/web/web_task_client.h"

class LoadersTest : public WebTest {
protected:
    LoadersTest() {
        openScene(R"(
  - Canvas:
      Canvas: {}
      children:
        - Row:
            rect: [200, 100]
            LoadTextureUrl: {SuccessObj: Cover, FailObj: Again, LoadObj: Wait}
            children:
              - Cover: {Image: {}}
              - Again: {off: true}
              - Wait: {off: true}
)");
        row = findOne<LoadTextureUrl>();
        for (auto [name, size] :
             {std::pair("square", glm::ivec2(50, 50)), {"wide", {400, 100}}, {"high", {100, 200}}}) {
            Bytes png = encodePng(Pixels(size.x, size.y));
            serve("/Texture/" + std::string(name) + ".png", std::string(png.begin(), png.end()));
        }
    }
    std::string address(const std::string& name) { return server.content() + "/Texture/" + name + ".png"; }
    // Which of cover, retry button and indicator shows.
    std::string seen() {
        std::string names;
        for (const Ref<Object>& child : row->object().children())
            if (child->on()) names += child->name;
        return names;
    }
    void settle() {
        waitFor([&] { return seen() != "Wait"; });
    }
    Ref<LoadTextureUrl> row;
};

TEST_F(LoadersTest, ShowsThePictureOrAWayToTryAgain) {
    server.setFaults({{"/VistaCoachPlus", ServerFault::error, 0, 404}});
    row->LoadImage("封面", address("square"));
    EXPECT_EQ(seen(), "Wait");
    settle();
    EXPECT_EQ(seen(), "Again");

    server.setFaults({});
    row->ResetLoadImage();
    settle();
    EXPECT_EQ(seen(), "Cover");
    EXPECT_TRUE(row->SuccessObj->picture);

    size_t requests = server.reports().size();
    row->LoadImage("封面", address("square"));
    EXPECT_EQ(seen(), "Cover") << "at once, from memory";
    TextureDataManager::GetInstance().ClearTexture();
    row->LoadImage("封面", address("square"));
    settle();
    EXPECT_EQ(seen(), "Cover");
    EXPECT_EQ(server.reports().size(), requests) << "from the device";

    host->heard();
    row->LoadImage("封面", "");
    EXPECT_EQ(host->heard(), "toast 图片检测\n封面下载地址为空！");
}

// A list reuses its rows while their old covers are still on the way.
TEST_F(LoadersTest, ShowsOnlyTheLatestPicture) {
    server.setFaults({{"/VistaCoachPlus/Texture/wide.png", ServerFault::slow, 0.3}});
    row->LoadImage("旧", address("wide"));
    row->LoadImage("新", address("square"));
    settle();
    EXPECT_EQ(row->SuccessObj->picture.size(), Vec2(50));
    waitFor([&] { return TextureDataManager::GetInstance().ContainsKey(address("wide")); });
    EXPECT_EQ(row->SuccessObj->picture.size(), Vec2(50));
}

TEST_F(LoadersTest, FitsPicturesIntoTheirRoom) {
    for (auto [name, size] :
         {std::pair("square", Vec2(100, 100)), {"wide", {200, 50}}, {"high", {50, 100}}}) {
        row->LoadImage("图", address(name), true);
        settle();
        EXPECT_EQ(row->SuccessObj->object().rectangle()->size(), size) << name;
    }
}

TEST_F(LoadersTest, KeepsTheLastTextThatCame) {
    serve("/TextAsset/poem.txt", "床前明月光");
    LoadTxtUrl& loader = row->object().add<LoadTxtUrl>();
    EXPECT_EQ(finish(loader.TxtLoading("诗", server.content() + "/TextAsset/poem.txt")), "床前明月光");
    EXPECT_EQ(finish(loader.TxtLoading("诗", server.content() + "/TextAsset/missing.txt")), "床前明月光");
    EXPECT_EQ(finish(loader.TxtLoading("诗", "")), "");
}

TEST_F(LoadersTest, PlaysANamedPartOfAVectorAnimation) {
    // At 10 frames a second: red for a second, then green.
    serve("/cat.json", R"({"v": "5.5.7", "fr": 10, "ip": 0, "op": 20, "w": 4, "h": 4, "assets": [],
        "markers": [{"tm": 0, "cm": "rest", "dr": 10}, {"tm": 10, "cm": "jump", "dr": 10}], "layers": [
        {"ty": 1, "ind": 1, "sw": 4, "sh": 4, "sc": "#ff0000", "ip": 0, "op": 10, "st": 0, "ks": {}},
        {"ty": 1, "ind": 2, "sw": 4, "sh": 4, "sc": "#00ff00", "ip": 10, "op": 20, "st": 0, "ks": {}}]})");
    serve("/broken.json", "<html>");
    LoadVectorAnim& loader = row->object().add<LoadVectorAnim>();
    loader.LoadObj = row->LoadObj, loader.FailObj = row->FailObj,
    loader.SuccessObj = row->SuccessObj->object();
    loader.PlayerV2 = loader.SuccessObj->add<VectorAnimPlayer>();
    finish(loader.VectorAnimLoad("jump", server.content() + "/broken.json"));
    EXPECT_EQ(seen(), "Again");

    loader.VectorAnimLoad("jump", server.content() + "/cat.json");
    waitFor([&] { return seen() == "Cover"; });
    ASSERT_TRUE(row->SuccessObj->picture) << "a white square";
    EXPECT_EQ(loader.PlayerV2->GetStateName(), "jump");
    EXPECT_EQ(row->SuccessObj->picture.pixel(1, 1), Color::green);
    loader.PlayerV2->SetState("rest");
    runSeconds(1.5);
    EXPECT_EQ(row->SuccessObj->picture.pixel(1, 1), Color::red);
}

TEST_F(LoadersTest, KeepsNoFileThatDoesNotDecode) {
    Bytes bundle = packBundle({{"cat.png", {'n', 'o'}}});
    serve("/Texture/bad.png", "GIF89a, and no more");
    serve("/skin", std::string(bundle.begin(), bundle.end()));
    auto kept = [] { return folderSize(dataFolder()); };

    row->LoadImage("图", address("bad"));
    settle();
    EXPECT_EQ(seen(), "Again");
    EXPECT_EQ(kept(), 0u);

    LoadGifUrl& gif = row->object().add<LoadGifUrl>();
    gif.SuccessObj = row->SuccessObj, gif.FailObj = row->FailObj;
    finish(gif.LoadGif("动图", address("bad")));
    EXPECT_EQ(seen(), "Again");
    EXPECT_EQ(kept(), 0u);

    EXPECT_EQ(finish(WebTaskClient::GetAnimationText({.Url = address("bad")})).TextContent, "");
    EXPECT_EQ(kept(), 0u);

    auto skin = finish(WebTaskClient::GetAssetBundle({.Url = server.content() + "/skin"})).AssetBundle;
    ASSERT_TRUE(skin);
    EXPECT_FALSE(skin->find<Picture>("cat"));
    EXPECT_EQ(kept(), 0u);
}

TEST_F(LoadersTest, FetchesAnewWhatTheAppDidNotSurvive) {
    std::string file = PathStatic::PersistentDataPath::TEXTUREFILE() + "/square.png";
    writeFile(file, encodePng(Pixels(7, 7)));
    writeFile(file + ".trial", "");
    TextureDataManager::GetInstance().ClearTexture();
    row->LoadImage("图", address("square"));
    settle();
    EXPECT_EQ(row->SuccessObj->picture.size(), Vec2(50));
    EXPECT_EQ(listFiles(PathStatic::PersistentDataPath::TEXTUREFILE()),
              std::vector<std::string>{"square.png"});
}

TEST_F(LoadersTest, ShowsPicturesThatCannotBeStored) {
    writeFile(PathStatic::PersistentDataPath::TEXTUREFILE(), "in the way of the folder");
    TextureDataManager::GetInstance().ClearTexture();
    row->LoadImage("图", address("square"));
    settle();
    EXPECT_EQ(seen(), "Cover");
}
