#pragma once
// The rules, apart from the screen: rings of pieces fly towards the player, who circles around the tunnel's
// axis and looks for its like. Angles are degrees, counter-clockwise from the right; distances are units
// ahead.
#include <deque>
#include <vector>

namespace runners::color_tunnel {

enum class Shape { cube, prism, sphere, diamond };
constexpr int playerShapes = 3;

struct Piece {
    float angle;
    Shape shape;
    bool taken = false;
};

struct Ring {
    float distance;
    float angle = 0, turning = 0;  // turning: degrees a second
    std::vector<Piece> pieces;     // or a single diamond
};

class Flight {
public:
    enum class Met { nothing, like, diamond, other };

    explicit Flight(int speedChoice);
    void steer(float degrees) { angleNow += degrees; }
    Met step(float seconds);

    const std::deque<Ring>& rings() const { return ahead; }
    int ringsGone() const { return gone; }  // before the first of them

    Shape shape() const { return shapeNow; }
    float angle() const { return angleNow; }
    float speed() const { return movementSpeed; }
    int score() const { return points; }

private:
    void spawn(float distance);
    Piece* nearest(Ring& ring, float& apart) const;

    std::deque<Ring> ahead;
    int gone = 0;
    float movementSpeed, interval, untilSpawn, untilDiamond = 0;
    float angleNow, unhurt = 0;
    Shape shapeNow;
    int points = 0;
};

}  // namespace runners::color_tunnel
