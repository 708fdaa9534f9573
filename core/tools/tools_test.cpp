/*
 * Checks the helpers of UtilityTool and OtherTool, and the way ComponentSingleton keeps its
 * Instance, against fixed results. The fixture sets up a new data folder for each test and deletes
 * it afterwards, so files of one test don't reach the next. Tests of scenes build a small scene
 * from text, ask for a change and run frames before they look at the objects.
 */
#include <gtest/gtest.h>

#include <sstream>

#include "core/packages/native_scene_config.h"
#include "core/state/local_prefs.h"
#include "core/state/path_static.h"
#include "core/state/singletons.h"
#include "core/tools/other_tool.h"
#include "core/tools/utility_tool.h"
#include "engine/base/folders.h"
#include "engine/world/test_world.h"

using namespace UtilityTool;

class ToolsTest : public ::testing::Test {
protected:
    ToolsTest() { setDataFolder(newFolder("tools_test")); }
    ~ToolsTest() override { deleteFile(dataFolder()); }
};

TEST_F(ToolsTest, WritesNumbersAndTimesForPeople) {
    // The rows hold the edges of each format. ToKMB() picks the unit before it rounds, so 999999
    // stays with the thousands and reads "1000K". TimeOfMs1() drops the fraction of 65.9, and
    // TimeOfMs2() lets minutes run past 59: 3725 is 62 * 60 + 5. The smallest int is written as a
    // difference because 2147483648 doesn't fit an int.
    const std::pair<std::string, std::string> texts[] = {
        {StringUtility::ToKMB(999), "999"},
        {StringUtility::ToKMB(1000), "1K"},
        {StringUtility::ToKMB(1250), "1.3K"},
        {StringUtility::ToKMB(999999), "1000K"},
        {StringUtility::ToKMB(1234567), "1.23M"},
        {StringUtility::ToKMB(-1000), "-1K"},
        {StringUtility::ToKMB(2147483647), "2.147B"},
        {StringUtility::ToKMB(-2147483647 - 1), "-2.147B"},
        {TimeUtility::TimeOfMs1(65.9f), "01:05"},
        {TimeUtility::TimeOfMs2(3725), "62分05秒"},
        {TimeUtility::TimeOfHms1(90000), "25:00:00"},
        {TimeUtility::TimeOfHms2(3725), "01时:02分:05秒"},
        {TimeUtility::FromUnixTimeMilliseconds(1709510400000), "2024年3月4日"},
        {FileUtility::FormatFileSize(1023), "1023 B"},
        {FileUtility::FormatFileSize(1536), "1.50 KB"},
        {FileUtility::FormatFileSize(1 << 20), "1.00 MB"},
        {StringUtility::GetDisplaySize(1536), "1.50KB"},
        {StringUtility::GetLastSubstring("第十二关", 2), "二关"},
        {PathUtility::Combine("a", "b", std::string("c")), "a/b/c"},
        {PathUtility::RemoveExtension("a.b.c"), "a.b"},
        {PathUtility::RemoveExtension("abc"), "abc"},
    };
    for (auto& [written, expected] : texts) EXPECT_EQ(written, expected);
    EXPECT_TRUE(StringUtility::ContainsChinese("level 一"));
    // The full-width exclamation mark is U+FF01 and lies outside the range that counts.
    EXPECT_FALSE(StringUtility::ContainsChinese("level 1！"));
}

TEST_F(ToolsTest, KeepsTheBestScoreOfEachScene) {
    openScene("  - A: {}\n");
    // Neither 0 nor -3 beats the 0 of a missing key, so the key must still be missing afterwards.
    EXPECT_EQ(OtherTool::HistoryScore(0), "0");
    EXPECT_EQ(OtherTool::HistoryScore(-3), "0");
    EXPECT_FALSE(LocalPrefs::HasKey("TestHistory"));
    EXPECT_EQ(OtherTool::HistoryScore(12), "12");
    // A lower score gives the stored best one and leaves it as it is.
    EXPECT_EQ(OtherTool::HistoryScore(7), "12");
    EXPECT_EQ(LocalPrefs::GetInt("TestHistory"), 12);
}

TEST_F(ToolsTest, RestartsNoGameDuringTheRestBreak) {
    openScene("  - Piece: {}\n");
    Ref<Object> before = findObject("Piece");
    GameStatic::IsGameVRPause = true;
    EXPECT_FALSE(ScenesUtility::LoadLocalScene());
    // A frame runs here too, so that a change of scene asked for by mistake would show.
    runFrame(0.02, false);
    EXPECT_TRUE(before);
    GameStatic::IsGameVRPause = false;
    EXPECT_TRUE(ScenesUtility::LoadLocalScene());
    runFrame(0.02, false);
    // The scene was built anew: the old reference is empty, while an object of the same name
    // exists again.
    EXPECT_FALSE(before);
    EXPECT_TRUE(findObject("Piece"));
}

TEST_F(ToolsTest, LoadsAnotherSceneBesideTheOpenOne) {
    openScene("  - Piece: {tag: Piece}\n");
    Ref<Object> before = findObject("Piece");
    // Adding the open scene to itself doubles its objects, so counting the tagged pieces shows how
    // often it was loaded.
    ScenesUtility::LoadLocalScene(true);
    runFrame(0.02, false);
    EXPECT_EQ(findAllTagged("Piece").size(), 2u);
    ScenesUtility::LoadLocalSceneAsync(true);
    // The gentle load may spread over several frames, so it gets six instead of one.
    for (int i = 0; i < 6; i++) runFrame(0.02, false);
    EXPECT_EQ(findAllTagged("Piece").size(), 3u);
    EXPECT_TRUE(before);
    // Without the flag the new scene replaces all that is open: three pieces become one.
    ScenesUtility::LoadScene("Test");
    runFrame(0.02, false);
    EXPECT_EQ(findAllTagged("Piece").size(), 1u);

    // The two names differ on purpose: the file's name without its extension has to match, and
    // SceneName must not.
    NativeSceneManager::GetInstance().Configs = {{.SceneName = "Key", .SceneFilePath = "StarTap.scene"}};
    EXPECT_TRUE(ScenesUtility::IsGetFileNameWithoutExtension("StarTap"));
    EXPECT_FALSE(ScenesUtility::IsGetFileNameWithoutExtension("Key"));
}

TEST_F(ToolsTest, DigestsTextsBytesStreamsAndFiles) {
    // The well-known digests of the three letters "abc".
    const std::string sha1 = "a9993e364706816aba3e25717850c26c9cd0d89d",
                      md5 = "900150983cd24fb0d6963f7d28e17f72";
    const std::string file = dataFolder() + "/abc";
    writeFile(file, "abc");
    // The x is read away before the digest is made, which shows that a stream counts from its
    // current position and not from its start. Each digest reads its stream to the end, so there
    // are two.
    std::istringstream all("xabc"), rest("xabc");
    all.get(), rest.get();
    for (const std::string& digest : {HashUtility::StringSHA1("abc"), HashUtility::BytesSHA1({'a', 'b', 'c'}),
                                      HashUtility::StreamSHA1(all), HashUtility::FileSHA1(file)})
        EXPECT_EQ(digest, sha1);
    for (const std::string& digest : {HashUtility::StringMD5("abc"), HashUtility::BytesMD5({'a', 'b', 'c'}),
                                      HashUtility::StreamMD5(rest), HashUtility::FileMD5(file)})
        EXPECT_EQ(digest, md5);
}

// Downloads are kept under the end of their address, which may be anything.
TEST_F(ToolsTest, KeepsDownloadsOnlyUnderSafeNames) {
    // The name is the expected end of savePath with its slash; an empty one means that savePath
    // has to be empty.
    struct Case {
        std::string url, name;
    };
    // The first two rows share one file, as only the last part of an address counts. The last row
    // gives its length, 13, because the text holds a zero byte, at which it would otherwise end.
    for (const Case& one : std::vector<Case>{
             {"https://a/Texture/pic.png", "/pic.png"},
             {"https://b/pic.png", "/pic.png"},
             {"https://a/pic.png?v=2", "/pic.png?v=2"},
             {"pic.png", "/pic.png"},
             {"https://a/", ""},
             {"https://a/..", ""},
             {"https://a/.", ""},
             {"https://a/x\\y", ""},
             {std::string("https://a/x\0y", 13), ""},
         }) {
        std::string path;
        // False in all rows, since nothing was downloaded; the path is what matters here.
        EXPECT_FALSE(OtherTool::IsFileExists(one.url, DownloadFileType::TEXTUREFILE, path));
        EXPECT_EQ(path, one.name.empty() ? "" : PathStatic::PersistentDataPath::TEXTUREFILE() + one.name)
            << one.url;
    }
    std::string path;
    // One byte is enough, but an empty file would count as missing.
    writeFile(PathStatic::PersistentDataPath::AUDIOFILE() + "/a.mp3", "x");
    EXPECT_TRUE(OtherTool::IsFileExists("https://a/a.mp3", DownloadFileType::AUDIOFILE, path));
    // The same address under another kind leads to another folder, where nothing lies.
    EXPECT_FALSE(OtherTool::IsFileExists("https://a/a.mp3", DownloadFileType::VIDEOFILE, path));
}

class TestManager : public ComponentSingleton<TestManager> {
public:
    FIELDS()
};

TEST_F(ToolsTest, ReachesTheLastManagerWhileItLives) {
    EXPECT_FALSE(TestManager::Instance);
    openScene("  - A: {TestManager: {}}\n  - B: {TestManager: {}}\n");
    // B is created after A and so takes over Instance.
    EXPECT_EQ(TestManager::Instance->object().name, "B");
    destroyNow(findObject("B"));
    // Instance doesn't fall back to A, although A still lives, as the next line shows.
    EXPECT_FALSE(TestManager::Instance);
    EXPECT_TRUE(findOne<TestManager>());
}
