#pragma once
// For these games' tests: the way through their screens with a finger, and what they log.
#include "games/block_templates/block_kit/pack_game_manager.h"
#include "games/block_templates/block_kit/pack_screens.h"
#include "games/block_templates/block_kit/screens.h"
#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace block_templates {

class BlockGameTest : public GameTest {
protected:
    BlockGameTest() { useVirtualClock(0); }
    ~BlockGameTest() override {
        endWorld();
        setAppVolume(1);
        EXPECT_EQ(complaints, "");
    }

    static std::string screen() { return BlockPuzzleScreenManager::Instance()->CurrentScreenId(); }
    static bool popupOpen(const std::string& id) {
        return BlockPuzzlePopupManager::Instance()->GetPopupById(id)->object().shown();
    }
    // By its text or name, once what moves has come to rest.
    static void press(const std::string& button) {
        runSeconds(0.3);
        tapButton(button);
        runSeconds(0.6);
    }
    static void pressKey(Key key) { tapKey(key, 0.6); }
    static void tapLevel(int index) {
        for (auto& item : findAll<BlockPuzzleLevelListItem>())
            if (item->Index == index) tapOn(item->object());
        runSeconds(0.6);
    }
    static void start(int bundle, int packIndex, int index) {
        PackGameManager& manager = *PackGameManager::Instance();
        const BlockPuzzlePackInfo& pack = manager.bundleInfos[bundle].packInfos[packIndex];
        manager.StartLevel(pack, *pack.LevelDatas()[index]);
        runSeconds(0.6);
    }
    // Whether a warning or an error held this text. What no test asks for fails it.
    bool complained(const std::string& part) {
        return std::exchange(complaints, "").find(part) != std::string::npos;
    }

    std::string complaints;

private:
    LogHandle listening = logListen([this](LogLevel level, const std::string& text, const std::string&) {
        if (level >= LogLevel::warning) complaints += text + "\n";
    });
};

}  // namespace block_templates
