#include "games/runners/colour_gates/run.h"

#include <algorithm>
#include <cmath>

#include "engine/base/random.h"

namespace runners::colour_gates {

namespace {
constexpr int lineBlocks = 3;  // from corner to corner
constexpr float fastest = 10;  // units a second
constexpr float reach = 0.9f;  // from the middle of a gate to that of the drop that touches it

struct Preset {
    float speed, rampLength;
};
constexpr Preset presets[] = {{3, 20000}, {5, 15000}, {7, 10000}};
}  // namespace

Vec2 placeAt(float way) {
    const float line = blockSize * lineBlocks;
    const int corner = int(std::floor(way / line));
    const float rest = way - float(corner) * line;
    const Vec2 place(float(corner / 2) * line, float((corner + 1) / 2) * line);
    return place + (corner % 2 ? Vec2(rest, 0) : Vec2(0, rest));
}

bool runsAlongX(int block) { return block / lineBlocks % 2; }

GateRun::GateRun(int speedPreset, int colorChoice)
    : colors{{1, 0, 0, 1}, {0, 0, 0, 1}, {0, 0, 1, 1}, {0, 1, 0, 1}} {
    const Preset& preset = presets[std::clamp(speedPreset, 0, 2)];
    playerSpeed = preset.speed;
    rampLength = preset.rampLength;
    for (int without = 2 - std::clamp(colorChoice, 0, 2); without > 0; without--)
        colors.erase(colors.begin() + randomInt(0, int(colors.size())));
}

// Every line after the first has one, on either block between its corners.
const Gate& GateRun::gate(int number) {
    while (int(gates.size()) <= number)
        gates.push_back(
            {(int(gates.size()) + 1) * lineBlocks + randomInt(1, lineBlocks), randomInt(0, colorCount())});
    return gates[size_t(number)];
}

GateRun::Met GateRun::step(float seconds) {
    gone += playerSpeed * seconds;
    const Gate& next = gate(passed);
    const float touched = float(next.block) * blockSize - reach;
    Met met = Met::nothing;
    if (gone >= touched && opens(next)) {
        passed++;
        met = Met::openGate;
    } else if (gone >= touched) {
        gone = touched;
        met = Met::closedGate;
    }
    leaveBlocks();
    return met;
}

void GateRun::leaveBlocks() {
    while (gone > (float(blocksBehind) + 0.5f) * blockSize) {
        blocksBehind++;
        playerSpeed += (fastest - playerSpeed) * std::min(float(blocksBehind) / rampLength, 1.0f);
    }
}

}  // namespace runners::colour_gates
