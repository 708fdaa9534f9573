/*
 * Follows one bundle from the device into memory and out again, in a data folder of its own.
 */
#include "core/media/asset_bundle.h"

#include <gtest/gtest.h>

#include "core/state/path_static.h"
#include "engine/base/files.h"
#include "engine/base/folders.h"

TEST(AssetBundleTest, KeepsItsAssetsInOrderUntilItIsUnloaded) {
    setDataFolder(newFolder("bundle_test"));
    Bytes png = encodePng(Pixels(4, 2));
    std::string file = PathStatic::PersistentDataPath::ASSETBUNDLE() + "/zoo";
    // Wolf stands before cat on purpose: a list sorted by name would fail the check below.
    writeFile(file, packBundle({{"wolf.png", png}, {"cat.png", png}, {"zoo.txt", {'h', 'i'}}}));

    auto& bundles = AssetBundleManager::GetInstance();
    EXPECT_EQ(bundles.GetAssetBundleAllFileNames("zoo"),
              (std::vector<std::string>{"wolf.png", "cat.png", "zoo.txt"}));
    EXPECT_EQ(bundles.LoadAllAssets<Picture>("zoo").at(1).name(), "cat");
    EXPECT_EQ(bundles.LoadAssets<Picture>("zoo", "cat.png"), bundles.LoadAssets<Picture>("zoo", "cat"));
    EXPECT_FALSE(bundles.LoadAssets<Picture>("zoo", "dog"));
    EXPECT_EQ(bundles.SingLoadAB<std::string>("zoo"), "hi");

    auto other = AssetBundle::read(packBundle({{"owl.png", png}}));
    bundles.AddAssetBundleFile("zoo", other);
    // Only the bundle from the device has a wolf, the one added later has just an owl.
    EXPECT_TRUE(bundles.LoadAssets<Picture>("zoo", "wolf")) << "the first one stays";
    bundles.UnloadAssetBundle();
    EXPECT_TRUE(bundles.IsAssetBundleFile("zoo")) << "again from the device";

    // Unloaded first, since a bundle in memory would answer true without a look at the file. The
    // text written next can't be unpacked, so the check deletes it.
    bundles.UnloadAssetBundle();
    writeFile(file, "<html>");
    EXPECT_FALSE(bundles.IsAssetBundleFile("zoo"));
    EXPECT_FALSE(fileExists(file)) << "it is fetched anew";
    deleteFile(dataFolder());
}
