#include "engine/base/files.h"
#include "engine/base/folders.h"

#include <gmock/gmock.h>

namespace {

// Every run of the test program keeps its data in a folder of its own, gone at the end.
class PrivateData : public testing::Environment {
    void SetUp() override { setDataFolder(folder = newFolder("test-data")); }
    void TearDown() override {
        deleteFile(folder);
        deleteFile(dataFolder());  // some tests choose another
    }
    std::string folder;
};
const auto* privateData = testing::AddGlobalTestEnvironment(new PrivateData);

}  // namespace

TEST(Files, WritesWholeFiles) {
    std::string path = dataFolder() + "/cache/词.txt";
    EXPECT_EQ(readText(path), "");
    writeFile(path, "\xEF\xBB\xBF一二");
    EXPECT_EQ(readText(path), "一二");
    for (int i = 0; i < 20; i++) writeFileLater(path, std::to_string(i));
    EXPECT_EQ(readText(path), "19");
    writeFile(dataFolder() + "/cache/a/b", Bytes{0, 255});
    EXPECT_EQ(readBytes(dataFolder() + "/cache/a/b"), (Bytes{0, 255}));
    EXPECT_EQ(folderSize(dataFolder() + "/cache"), 4u);
    EXPECT_THAT(listFiles(dataFolder() + "/cache"), testing::ElementsAre("词.txt"));
    deleteFile(dataFolder() + "/cache");
    EXPECT_FALSE(fileExists(dataFolder() + "/cache"));
}

TEST(Files, AFailedWriteSaysSo) {
    writeFile(dataFolder() + "/file", "old");
    EXPECT_THROW(writeFile(dataFolder() + "/file/below", "new"), std::exception);
    createFolder(dataFolder() + "/folder/full");
    EXPECT_THROW(writeFile(dataFolder() + "/folder", "new"), std::exception);
    EXPECT_EQ(fileExists(dataFolder() + "/folder.new"), false);
}
