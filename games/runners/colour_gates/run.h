#pragma once
// The rules, apart from the screen: a path that turns at every third block, gates across it, and how fast the
// drop runs. Places are seen from above, x and z; `way` is how far something stands along the path.
#include <vector>

#include "engine/base/color.h"
#include "engine/base/math.h"

namespace runners::colour_gates {

constexpr float blockSize = 3;

Vec2 placeAt(float way);
bool runsAlongX(int block);  // to the next one

struct Gate {
    int block, color;
};

class GateRun {
public:
    enum class Met { nothing, openGate, closedGate };

    GateRun(int speedPreset, int colorChoice);
    void nextColor() { colorNow = (colorNow + 1) % int(colors.size()); }
    Met step(float seconds);

    const Gate& gate(int number);  // in their order along the path
    bool opens(const Gate& gate) const { return gate.color == colorNow; }
    Color colorOf(const Gate& gate) const { return colors[size_t(gate.color)]; }
    Color color() const { return colors[size_t(colorNow)]; }
    int colorCount() const { return int(colors.size()); }
    float speed() const { return playerSpeed; }
    float way() const { return gone; }
    int score() const { return blocksBehind; }
    int gatesBehind() const { return passed; }

private:
    void leaveBlocks();

    std::vector<Color> colors;
    std::vector<Gate> gates;
    float playerSpeed, rampLength;
    float gone = 0;
    int colorNow = 0, blocksBehind = 0, passed = 0;
};

}  // namespace runners::colour_gates
