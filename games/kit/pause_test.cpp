// In all games: whoever pauses finds everything as if no finger had been there.
#include "games/kit/each_game.h"
#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace {
std::function<void()> inControls;  // what a button does, at the time when buttons do it
PhaseHook pressing(Phase::uiEvents, 1, [] {
    if (auto now = std::exchange(inControls, {})) now();
});

struct Thing {
    std::string name;
    Vec3 place;
};

void note(const Object& object, std::vector<Thing>& things) {
    things.push_back({object.name, object.position()});
    for (int i = 0; i < object.childCount(); i++)
        if (object.child(i).on()) note(object.child(i), things);
}

class GamePauses : public GameTest {
protected:
    // Presses a button with a finger, or has it pressed by nobody.
    static bool press(const char* name, bool byFinger) {
        Ref<Control> control = findControl(name);
        Ref<Button> button = control ? control->get<Button>() : nullptr;
        if (!button) return false;
        const Vec2 place = fingerPlace(*control);
        if (byFinger) input.feed(FingerDown{1, place});
        runSeconds(0.1);
        if (byFinger) input.feed(FingerUp{1, place});
        else inControls = [button] { button->press(); };
        runSeconds(0.6);
        return true;
    }
    std::vector<Thing> afterPause(const std::string& scene, bool byFinger) {
        openScene("  - Nothing: {}");  // the game before leaves no trace
        reopenSettings();
        seedRandom(1);
        open(scene, 0);
        runSeconds(2);
        std::vector<Thing> things;
        if (!shell() || !shell()->running() || !press("BtnSetting", byFinger) || !press("继续", byFinger))
            return things;
        for (const Ref<Object>& root : rootObjects()) note(*root, things);
        return things;
    }
};
}  // namespace

TEST_F(GamePauses, NoFingerThatPausesSteers) {
    int games = 0;
    inEachGame([&](const std::string& scene) {
        const std::vector<Thing> expected = afterPause(scene, false), found = afterPause(scene, true);
        games += !found.empty();
        for (size_t i = 0; i < std::min(expected.size(), found.size()); i++) {
            const float way = glm::distance(expected[i].place, found[i].place);
            if (found[i].name == expected[i].name && way < 0.01f) continue;
            ADD_FAILURE() << found[i].name << " instead of " << expected[i].name << ", off by " << way;
            break;
        }
    });
    EXPECT_GT(games, 100);
}
