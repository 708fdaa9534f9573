#pragma once
// The rules of the chain, without a screen.
#include <optional>

#include "games/match/ball_chain/path.h"

namespace match::ball_chain {

enum class ZoomerBallType { Red, Blue, Yellow, Green, Bomb };  // a bomb is only ever shot
enum class ZoomerGameState { Game, Fail, Succ };
enum class ZoomerMoveState { Forword, Back };

// The chain comes in runs of one or two balls of a colour. A run goes on into the next game.
struct ZoomerGameStrategy {
    static constexpr int BombDestroyCount = 5;
    static inline int typeNumber = 0;  // balls left in the run
    static inline ZoomerBallType ballType = ZoomerBallType::Red;

    static ZoomerBallType SpawnBallStrategy();
};

struct ZoomerBall {
    int id = 0;
    ZoomerBallType ballType{};
    float progress = 0;  // along the path, in balls
    bool DeleteFlag = false;
    std::optional<int> FallbackTarget;  // the ball that it rolls back to
};

struct ZoomerShootBall {
    static constexpr Vec2 field{3, 5};  // half its size

    int id = 0;
    ZoomerBallType ballType{};
    Vec2 position{0}, direction{0, 1};

    void Move(float seconds);
    bool IsOutOfBounds() const { return std::abs(position.x) > field.x || std::abs(position.y) > field.y; }
    bool IsCross(Vec2 targetPos, float dis) const { return glm::distance(position, targetPos) <= dis; }
};

class Chain {
public:
    using Piece = std::vector<ZoomerBall>;  // from its head, the rearmost ball, to its tail
    struct News {
        std::vector<std::string> sounds;
        std::vector<ZoomerBall> removed;
    };

    Chain() = default;
    Chain(ZoomerMapConfig path, int levelIndex);

    ZoomerMapConfig mapConfig;
    std::vector<Piece> ballSegmentList;  // the one nearest the start comes first, and only that one advances
    int ballsOfLevel = 0;
    int counter = 0;  // balls sent so far
    ZoomerGameState gameState = ZoomerGameState::Game;

    News step(float seconds, std::vector<ZoomerShootBall>& shots);  // those that hit are taken out
    void StartBack();  // rolls back for a while, also after a loss
    ZoomerMoveState moveState() const {
        return backLeft > 0 ? ZoomerMoveState::Back : ZoomerMoveState::Forword;
    }
    float moveSpeed() const;
    ZoomerBall newBall(ZoomerBallType type, float progress) { return {++lastId, type, progress}; }

private:
    struct Place {
        int piece, ball;
    };
    std::optional<Place> placeOf(int id) const;
    std::optional<Place> hitBy(const ZoomerShootBall& shot) const;

    void advance(float seconds);
    void rollBack(float seconds);
    void insertShots(std::vector<ZoomerShootBall>& shots, News& news);
    void markMatches(News& news);
    void removeMarked(News& news);
    void pullBack(float seconds);
    void joinPieces();

    std::vector<int> searchDestroyList;  // balls that may have completed a run
    float age = 0, backLeft = 0;
    int lastId = 0;
};

}  // namespace match::ball_chain
