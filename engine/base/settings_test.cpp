/*
 * Checks what reaches the disk by opening the same path with another Settings object, since a
 * store reads its file only when it is constructed. The cases are a plain restart, damaged files,
 * values that JSON can't hold, and writes that fail.
 */
#include "engine/base/settings.h"

#include <gtest/gtest.h>

#include <cfloat>
#include <cmath>

#include "engine/base/files.h"

TEST(Settings, SurviveARestart) {
    std::string path = dataFolder() + "/kept.json";
    Settings store(path);
    store.setInt("Coin", 37);
    store.setFloat("Volume", 1);
    store.setText("model", "{\"Level\":3}\n词");
    store.setInt("gone", 1);
    store.remove("gone");
    // Two half seconds make 1, past the 0.9 that update() waits, so only the second call saves.
    store.update(0.5f);
    EXPECT_FALSE(fileExists(path));
    store.update(0.5f);
    store.setFloat("Size", 0.1f);
    // Set after that save, so only memory has it until saveNow().
    EXPECT_FALSE(Settings(path).has("Size"));
    store.saveNow();

    Settings again(path);
    EXPECT_EQ(again.getInt("Coin"), 37);
    EXPECT_EQ(again.getFloat("Coin"), 37);
    EXPECT_EQ(again.getFloat("Volume"), 1);
    // The float 1 comes back as a float, so asking for a whole number gives the default.
    EXPECT_EQ(again.getInt("Volume", 5), 5);
    EXPECT_EQ(again.getFloat("Size"), 0.1f);
    EXPECT_EQ(again.getText("model"), "{\"Level\":3}\n词");
    EXPECT_FALSE(again.has("gone"));
}

TEST(Settings, DamageNeverStopsTheStart) {
    std::string path = dataFolder() + "/damaged.json";
    // Valid JSON with values of the wrong kind: only the entries concerned fall back to their
    // defaults.
    writeFile(path, R"({"Coin":"many","Level":[1],"Best":7})");
    Settings partly(path);
    EXPECT_EQ(partly.getInt("Coin", 2), 2);
    EXPECT_EQ(partly.getInt("Level", 1), 1);
    EXPECT_EQ(partly.getInt("Best"), 7);

    writeFile(path, R"({"Coin":3)");
    Settings empty(path);
    EXPECT_EQ(empty.getInt("Coin"), 0);
    EXPECT_EQ(readText(path + ".damaged"), R"({"Coin":3)");

    writeFile(path, "{");
    deleteFile(path + ".damaged");
    createFolder(path + ".damaged/taken");  // it can't be put aside
    EXPECT_EQ(Settings(path).getInt("Coin"), 0);
}

TEST(Settings, AnOddValueCostsNoOthers) {
    std::string path = dataFolder() + "/odd.json";
    Settings store(path);
    store.setInt("Coin", 37);
    store.setFloat("endless", INFINITY);
    store.setFloat("none", NAN);
    store.setFloat("large", 1e30f);
    // Each character takes three bytes in UTF-8, so four bytes end inside the second one.
    store.setText("cut", std::string("名字").substr(0, 4));
    store.saveNow();

    Settings again(path);
    EXPECT_EQ(again.getInt("Coin"), 37);
    EXPECT_EQ(again.getFloat("endless"), FLT_MAX);
    // The default of 1 would show if the value were missing, but it was stored as 0.
    EXPECT_EQ(again.getFloat("none", 1), 0);
    EXPECT_EQ(again.getFloat("large"), 1e30f);
    EXPECT_TRUE(again.getText("cut").starts_with("名"));
}

TEST(Settings, AFailedWriteIsTriedAgain) {
    std::string path = dataFolder() + "/blocked.json";
    Settings store(path);
    // Tries both ways to recover: after coin 1, update() with 6 seconds, past its wait of 5; after
    // coin 2, another saveNow(). Nothing is set in between, so the failed write alone must cause
    // the new one.
    for (int coins : {1, 2}) {
        createFolder(path + ".new");  // in the way of the file that is written aside
        store.setInt("Coin", coins);
        store.saveNow();
        EXPECT_NE(Settings(path).getInt("Coin"), coins);
        deleteFile(path + ".new");
        if (coins == 1) store.update(6);
        else store.saveNow();
        EXPECT_EQ(Settings(path).getInt("Coin"), coins);
    }
}
