#include "engine/base/settings.h"

#include <gtest/gtest.h>

#include "engine/base/files.h"

TEST(Settings, SurviveARestart) {
    std::string path = dataFolder() + "/kept.json";
    Settings store(path);
    store.setInt("Coin", 37);
    store.setFloat("Volume", 1);
    store.setText("model", "{\"Level\":3}\n词");
    store.setInt("gone", 1);
    store.remove("gone");
    store.update(0.5f);
    EXPECT_FALSE(fileExists(path));
    store.update(0.5f);
    store.setFloat("Size", 0.1f);
    EXPECT_FALSE(Settings(path).has("Size"));
    store.saveNow();

    Settings again(path);
    EXPECT_EQ(again.getInt("Coin"), 37);
    EXPECT_EQ(again.getFloat("Coin"), 37);
    EXPECT_EQ(again.getFloat("Volume"), 1);
    EXPECT_EQ(again.getInt("Volume", 5), 5);
    EXPECT_EQ(again.getFloat("Size"), 0.1f);
    EXPECT_EQ(again.getText("model"), "{\"Level\":3}\n词");
    EXPECT_FALSE(again.has("gone"));
}

TEST(Settings, DamageNeverStopsTheStart) {
    std::string path = dataFolder() + "/damaged.json";
    writeFile(path, R"({"Coin":"many","Level":[1],"Best":7})");
    Settings partly(path);
    EXPECT_EQ(partly.getInt("Coin", 2), 2);
    EXPECT_EQ(partly.getInt("Level", 1), 1);
    EXPECT_EQ(partly.getInt("Best"), 7);

    writeFile(path, R"({"Coin":3)");
    Settings empty(path);
    EXPECT_EQ(empty.getInt("Coin"), 0);
    EXPECT_EQ(readText(path + ".damaged"), R"({"Coin":3)");
}
