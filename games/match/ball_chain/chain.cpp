#include "games/match/ball_chain/chain.h"

#include "engine/base/random.h"

namespace match::ball_chain {
namespace {
constexpr int ballsAtFirst = 50, moreEachLevel = 10;
constexpr int colours = 4, shortestMatch = 3;

// In balls a second.
constexpr float rushSpeed = 12, usualSpeed = 2, pullSpeed = 15, backSpeed = 16;
constexpr float rushSeconds = 1, backSeconds = 3;

constexpr float shotSpeed = 10, hitDistance = 0.3f;
constexpr float longestShotStep = 0.04f;  // seconds; in a slow frame it would jump over the chain

// Lines up all balls ahead of this one.
void UpdateBallProgress(Chain::Piece& piece, size_t from) {
    for (size_t i = from + 1; i < piece.size(); i++) piece[i].progress = piece[i - 1].progress + 1;
}

void mark(Chain::Piece& piece, int first, int last) {
    for (int i = std::max(first, 0); i <= last && i < std::ssize(piece); i++) piece[i].DeleteFlag = true;
}
}  // namespace

ZoomerBallType ZoomerGameStrategy::SpawnBallStrategy() {
    if (typeNumber < 1) {
        typeNumber = randomInt(1, 3);
        ballType = ZoomerBallType(randomInt(0, colours));
    }
    typeNumber--;
    return ballType;
}

void ZoomerShootBall::Move(float seconds) {
    position += direction * shotSpeed * std::min(seconds, longestShotStep);
}

Chain::Chain(ZoomerMapConfig path, int levelIndex)
    : mapConfig(std::move(path)), ballsOfLevel(levelIndex * moreEachLevel + ballsAtFirst) {}

float Chain::moveSpeed() const { return age < rushSeconds ? rushSpeed : usualSpeed; }

void Chain::StartBack() {
    if (gameState == ZoomerGameState::Succ) return;
    gameState = ZoomerGameState::Game;
    backLeft = backSeconds;
}

Chain::News Chain::step(float seconds, std::vector<ZoomerShootBall>& shots) {
    News news;
    if (gameState != ZoomerGameState::Game) return news;
    if (moveState() == ZoomerMoveState::Back) {
        rollBack(seconds);
    } else {
        advance(seconds);
        if (!ballSegmentList.empty() && ballSegmentList.back().back().progress >= mapConfig.EndPoint())
            gameState = ZoomerGameState::Fail;
    }
    insertShots(shots, news);
    markMatches(news);
    removeMarked(news);
    pullBack(seconds);
    joinPieces();
    age += seconds;
    return news;
}

std::optional<Chain::Place> Chain::placeOf(int id) const {
    for (int piece = 0; piece < std::ssize(ballSegmentList); piece++)
        for (int ball = 0; ball < std::ssize(ballSegmentList[piece]); ball++)
            if (ballSegmentList[piece][ball].id == id) return Place{piece, ball};
    return {};
}

// ---- Moving

void Chain::advance(float seconds) {
    const bool moreToCome = counter < ballsOfLevel;
    auto send = [this] {
        counter++;
        return newBall(ZoomerGameStrategy::SpawnBallStrategy(), 0);
    };
    if (ballSegmentList.empty()) {
        if (moreToCome) ballSegmentList.push_back({send()});
        else gameState = ZoomerGameState::Succ;
        return;
    }
    Piece& piece = ballSegmentList.front();
    if (moreToCome && piece.front().progress >= 1) piece.insert(piece.begin(), send());
    piece.front().progress += seconds * moveSpeed();
    for (size_t i = 1; i < piece.size(); i++)
        piece[i].progress = std::max(piece[i].progress, piece[i - 1].progress + 1);
}

void Chain::rollBack(float seconds) {
    backLeft -= seconds;
    if (ballSegmentList.empty()) return;
    Piece& piece = ballSegmentList.back();
    piece.back().progress -= seconds * backSpeed;
    for (size_t i = piece.size() - 1; i > 0; i--)
        piece[i - 1].progress = std::min(piece[i - 1].progress, piece[i].progress - 1);

    // What leaves the path is sent again. Shot balls are among it, which were never counted.
    const int gone = int(std::erase_if(piece, [](const ZoomerBall& ball) { return ball.progress < 0; }));
    counter = std::max(counter - gone, 0);
    if (piece.empty()) ballSegmentList.pop_back();
}

void Chain::pullBack(float seconds) {
    for (Piece& piece : ballSegmentList)
        for (size_t i = 0; i < piece.size(); i++) {
            ZoomerBall& ball = piece[i];
            if (!ball.FallbackTarget) continue;
            const std::optional<Place> target = placeOf(*ball.FallbackTarget);
            if (!target) {
                ball.FallbackTarget.reset();
                continue;
            }
            // A shot may have filled the gap meanwhile; then the piece has gone as far as it can.
            const bool joined = i > 0;
            if (!joined) {
                ball.progress -= seconds * pullSpeed;
                UpdateBallProgress(piece, i);
            }
            if (joined || ball.progress <= ballSegmentList[target->piece][target->ball].progress + 1) {
                searchDestroyList.push_back(ball.id);
                ball.FallbackTarget.reset();
            }
        }
}

void Chain::joinPieces() {
    for (int i = int(ballSegmentList.size()) - 1; i > 0; i--) {
        Piece &behind = ballSegmentList[i - 1], &ahead = ballSegmentList[i];
        if (behind.back().progress + 1 < ahead.front().progress) continue;
        const size_t tail = behind.size() - 1;
        behind.insert(behind.end(), ahead.begin(), ahead.end());
        UpdateBallProgress(behind, tail);
        ballSegmentList.erase(ballSegmentList.begin() + i);
    }
}

// ---- Shots and matches

std::optional<Chain::Place> Chain::hitBy(const ZoomerShootBall& shot) const {
    for (int piece = int(ballSegmentList.size()) - 1; piece >= 0; piece--)
        for (int ball = 0; ball < std::ssize(ballSegmentList[piece]); ball++)
            if (shot.IsCross(mapConfig.GetPosition(ballSegmentList[piece][ball].progress), hitDistance))
                return Place{piece, ball};
    return {};
}

void Chain::insertShots(std::vector<ZoomerShootBall>& shots, News& news) {
    for (int i = int(shots.size()) - 1; i >= 0; i--) {
        const std::optional<Place> hit = hitBy(shots[i]);
        if (!hit) continue;
        Piece& piece = ballSegmentList[hit->piece];
        if (shots[i].ballType == ZoomerBallType::Bomb) {
            constexpr int reach = ZoomerGameStrategy::BombDestroyCount / 2;
            mark(piece, hit->ball - reach, hit->ball + reach);
            news.sounds.push_back("Bomb");
        } else {
            const ZoomerBall ball = newBall(shots[i].ballType, piece[hit->ball].progress + 1);
            piece.insert(piece.begin() + hit->ball + 1, ball);
            searchDestroyList.push_back(ball.id);
            UpdateBallProgress(piece, 0);
        }
        shots.erase(shots.begin() + i);
    }
}

void Chain::markMatches(News& news) {
    for (int id : std::exchange(searchDestroyList, {})) {
        const std::optional<Place> place = placeOf(id);
        if (!place) continue;  // it was rolled off the path
        Piece& piece = ballSegmentList[place->piece];
        const ZoomerBallType type = piece[place->ball].ballType;
        int first = place->ball, last = first;
        while (first > 0 && piece[first - 1].ballType == type) first--;
        while (last + 1 < std::ssize(piece) && piece[last + 1].ballType == type) last++;

        const bool matches = last - first + 1 >= shortestMatch;
        if (matches) mark(piece, first, last);
        news.sounds.push_back(matches ? "Eliminate" : "BallEnter");
    }
}

void Chain::removeMarked(News& news) {
    for (const Piece& piece : ballSegmentList)
        std::ranges::copy_if(piece, std::back_inserter(news.removed), &ZoomerBall::DeleteFlag);
    if (news.removed.empty()) return;

    std::vector<Piece> left;
    bool afterGap = false;  // also across the end of a piece
    for (const Piece& piece : ballSegmentList)
        for (size_t i = 0; i < piece.size(); i++) {
            ZoomerBall ball = piece[i];
            if (!ball.DeleteFlag) {
                if (afterGap && !left.empty() && left.back().back().ballType == ball.ballType)
                    ball.FallbackTarget = left.back().back().id;
                if (afterGap || i == 0) left.emplace_back();
                left.back().push_back(ball);
            }
            afterGap = ball.DeleteFlag;
        }
    ballSegmentList = std::move(left);
}

}  // namespace match::ball_chain
