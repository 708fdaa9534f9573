#pragma once
// For tests and level makers: proves that a level which moves can be won, and tells how hard it is. Several
// simulated hands play it in its real scene, without drawing; a minute takes a fifth of a second.
//
//     const LevelProof proof = prove({
//         .open = [&] { openLevel(7); },
//         .play = [&](PlayingHand& hand) {
//             for (const char* bottle : {"Red", "Blue"}) hand.tap(at(bottle)), hand.wait(1);
//         },
//         .stars = [&] { return game()->over ? std::optional(game()->stars) : std::nullopt; },
//     });
//     EXPECT_GE(proof.won(), 0.8f) << proof;
//
// A maker draws levels until enough of them are proved, and orders them by effort().
#include <numeric>
#include <optional>
#include <ostream>

#include "engine/base/format.h"
#include "games/kit/test_play.h"

struct HandKind {
    std::string name;
    float late = 0;     // seconds from seeing something to touching the screen
    float tremble = 0;  // pixels by which it misses at most
};
inline const std::vector<HandKind> severalHands{
    {"exact"}, {"late", 0.4f}, {"slow", 0.8f, 10}, {"trembling", 0.15f, 25}, {"clumsy", 0.5f, 40}};

// Its places are on the screen. Once the level is over, or its time is, it does nothing any more.
class PlayingHand {
public:
    static constexpr float frame = 0.02f;  // a step of physics

    const HandKind kind;

    PlayingHand(HandKind kind, std::function<bool()> plays, int seed = 1)
        : kind(std::move(kind)), playing(std::move(plays)), chance(seed) {}
    ~PlayingHand() { letGo(); }

    bool plays() const { return playing(); }
    void wait(float seconds) {
        for (; seconds > frame / 2 && plays(); seconds -= frame) runFrame(frame, false);
    }
    void waitFor(const std::function<bool()>& moment) {
        while (plays() && !moment()) runFrame(frame, false);
    }
    // For a game that is steered: while (hand.looks()) { … }. Answers whether it still plays.
    bool looks(float every = 0.1f) {
        wait(every + kind.late);
        return plays();
    }

    void tap(Vec2 place) { hold(place, frame); }
    void hold(Vec2 place, float seconds) {
        press(place);
        wait(seconds);
        letGo();
    }
    void stroke(const std::vector<Vec2>& way, float pixelsPerSecond = 1000) {
        press(way.front());
        for (Vec2 point : evenly(way, pixelsPerSecond * frame)) moveTo(point);
        letGo();
    }
    // A stroke through places of the world.
    void draw(std::vector<Vec2> way, float pixelsPerSecond = 800) {
        for (Vec2& place : way) place = pointOnScreen(place);
        stroke(way, pixelsPerSecond);
    }

    // One by one. The finger stays down in between.
    void press(Vec2 place) {
        wait(kind.late);
        if (!plays()) return;
        slip = randomInCircle(chance) * kind.tremble;
        input.feed(FingerDown{1, at = place + slip});
        down = true;
        runFrame(frame, false);
    }
    void moveTo(Vec2 place) {
        if (!down || !plays()) return;
        slip = mix(slip, randomInCircle(chance) * kind.tremble, 0.2f);
        input.feed(FingerMoved{1, at = place + slip});
        runFrame(frame, false);
    }
    void letGo() {
        if (!std::exchange(down, false)) return;
        input.feed(FingerUp{1, at});
        runFrame(frame, false);
    }

private:
    std::function<bool()> playing;
    Random chance;
    Vec2 at{0}, slip{0};
    bool down = false;
};

struct LevelProof {
    struct Game {
        std::string hand;
        int stars;  // 0: lost, or not won in time
        float seconds;
    };
    std::vector<Game> games;
    float atMost = 0;  // seconds

    float won() const {  // the share of the hands
        return float(std::ranges::count_if(games, [](const Game& game) { return game.stars > 0; })) /
               float(games.size());
    }
    float stars() const {
        return mean([](const Game& game) { return float(game.stars); });
    }
    // The mean time of all hands, in which a lost game counts as all the time there was.
    float effort() const {
        return mean([&](const Game& game) { return game.stars > 0 ? game.seconds : atMost; });
    }

    friend std::ostream& operator<<(std::ostream& out, const LevelProof& proof) {
        for (const Game& game : proof.games)
            out << formatText("  {0}: {1} stars after {2} s\n", game.hand, game.stars,
                              rounded(game.seconds, 1));
        return out;
    }

private:
    float mean(const std::function<float(const Game&)>& value) const {
        return std::transform_reduce(games.begin(), games.end(), 0.0f, std::plus(), value) /
               float(games.size());
    }
};

struct LevelToProve {
    std::function<void()> open;                 // loads its scene
    std::function<void(PlayingHand&)> play;     // the way to win it; what follows by itself is waited for
    std::function<std::optional<int>()> stars;  // none while it is open, 0 when it was lost
    float atMost = 60;                          // seconds
    std::vector<HandKind> hands = severalHands;
    int mayLose = 100;  // of the hands; when one more has lost, the others count as lost without playing
};

inline LevelProof prove(const LevelToProve& level) {
    LevelProof proof{.atMost = level.atMost};
    int lost = 0;
    for (const HandKind& kind : level.hands) {
        const int number = int(proof.games.size()) + 1;
        if (lost > level.mayLose) {
            proof.games.push_back({kind.name, 0, 0});
            continue;
        }
        seedRandom(number);
        level.open();
        const double start = realTime();
        auto seconds = [&] { return float(realTime() - start); };
        auto plays = [&] { return !level.stars() && seconds() < level.atMost; };
        {
            PlayingHand hand(kind, plays, number);
            level.play(hand);
            hand.waitFor([] { return false; });
        }
        const int stars = level.stars().value_or(0);
        proof.games.push_back({kind.name, stars, seconds()});
        if (stars == 0) lost++;
    }
    return proof;
}
