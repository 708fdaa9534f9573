#include "games/literacy/tone_adventure/tone_adventure.h"

#include <set>

#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace literacy::tone_adventure {
namespace {

class ToneAdventureTest : public GameTest {
protected:
    ToneAdventureManager& game() { return *ToneAdventureManager::Instance; }
    // By what the child sees and hears.
    ToneAdventureItem& option(bool fitting) {
        const auto shown = std::ranges::find(*game().Tones, game().ShowImage->picture.name(),
                                             &ToneAdventureManager::Tone::ToneSprites);
        int place = 0;
        while ((game().option(place).ToneClip.name() == shown->ToneClips) != fitting) place++;
        return game().option(place);
    }
    void listen(bool fitting) { tapOn(*option(fitting).object().find("Listen")); }
    void choose(bool fitting) { tapOn(*option(fitting).object().find("Choose")); }
};

TEST_F(ToneAdventureTest, EveryToneHasASoundAndAPictureOfItsOwn) {
    open("ToneAdventure");
    std::set<std::string> names;
    for (const auto& tone : *game().Tones) {
        EXPECT_TRUE(pictureExists(tone.ToneSprites) && names.insert(tone.ToneSprites).second) << tone.Name;
        EXPECT_TRUE(findSound(tone.ToneClips).length() > 0.4f && names.insert(tone.ToneClips).second)
            << tone.Name;
    }
}

TEST_F(ToneAdventureTest, ListeningIsFreeAndThePraiseLocksEverything) {
    open("ToneAdventure", 3, true);
    tapButton("开始");
    listen(false);
    EXPECT_TRUE(option(false).Source->playing());
    listen(true);
    EXPECT_TRUE(option(true).Source->playing() && !option(false).Source->playing());

    choose(true);
    const float left = game().clock.left;
    shell()->openSettings();
    shell()->settings->setOn(false);
    choose(true);
    listen(true);
    EXPECT_FALSE(option(true).Source->playing());
    EXPECT_EQ(game().score(), 5);
    EXPECT_EQ(game().clock.left, left);

    runSeconds(201 + 2);
    EXPECT_EQ(shell()->overScore->text, "5");
    EXPECT_EQ(shell()->overBest->text, "历史最佳：5");
    EXPECT_EQ(LocalPrefs::GetInt("ToneAdventureScore"), 5);
    EXPECT_EQ(GameStatic::GameTrainScore, "0");
}

TEST_F(ToneAdventureTest, AWrongPickKeepsTheQuestionAndEndsTheGameAtNoPoints) {
    open("ToneAdventure");
    for (int right = 0; right < 2; right++) {
        choose(true);
        runSeconds(2.5);
    }
    const Picture asked = game().ShowImage->picture;
    for (int points : {7, 4, 1, 0}) {
        EXPECT_TRUE(game().asking());
        choose(false);
        EXPECT_EQ(game().score(), points);
    }
    EXPECT_EQ(game().ShowImage->picture, asked);
    runSeconds(1.1);
    EXPECT_TRUE(shell()->overPage->shown());

    tapButton("再玩一次");
    choose(false);
    EXPECT_FALSE(shell()->overPage->shown()) << "the cross is seen first";
    runSeconds(1.1);
    EXPECT_TRUE(shell()->overPage->shown());
}

}  // namespace
}  // namespace literacy::tone_adventure
