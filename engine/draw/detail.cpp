#include "engine/draw/detail.h"

#include <algorithm>
#include <optional>
#include <utility>

#include "engine/device/window.h"

namespace {
constexpr double judgedSpan = 0.4;  // seconds
constexpr size_t fewestFrames = 5;
constexpr double tooSlow = 1.0 / 36, fullSpeed = 1.0 / 56;
constexpr double slowestScreen = 1.0 / 29;  // some show no more than 30 frames, whatever is drawn
constexpr double noGain = 0.97;
constexpr double firstTryAfter = 4;  // seconds at full speed; each try that fails makes it four times as many
constexpr int mostFailedTries = 4;

DetailChooser chooser;
std::optional<int> fixed;
}  // namespace

// The middle one counts: a frame that loads a scene or makes a shader says nothing about the machine.
void DetailChooser::frameTook(double seconds) {
    lengths.push_back(seconds);
    gathered += seconds;
    if (gathered < judgedSpan || lengths.size() < fewestFrames) return;
    auto middle = lengths.begin() + long(lengths.size() / 2);
    std::nth_element(lengths.begin(), middle, lengths.end());
    judge(*middle, std::exchange(gathered, 0));
    lengths.clear();
}

void DetailChooser::judge(double usual, double span) {
    double before = std::exchange(lengthBefore, 0);
    bool tried = std::exchange(trying, false);
    calm = usual < std::max(fullSpeed, screensPace) ? calm + span : 0;

    if (now == finest + 1 && before > 0 && before < slowestScreen && usual > before * noGain) {
        // The first step saves much work, and still nothing was gained.
        screensPace = slowestScreen;
        now = finest;
    } else if (usual > std::max(tooSlow, screensPace) && now < coarsestDetail) {
        if (tried) failedTries = std::min(failedTries + 1, mostFailedTries);
        lengthBefore = usual;
        now++;
    } else if (now > finest && calm > firstTryAfter * (1 << 2 * failedTries)) {
        trying = true;
        calm = 0;
        now--;
    }
}

int detailLevel() { return fixed.value_or(chooser.level()); }
const Detail& detail() { return details[detailLevel()]; }
void fixDetail(int level) { fixed = std::clamp(level, 0, coarsestDetail); }

void suitDetailToMachine() {
    drawnByProcessor = !hasGraphicsCard();
    if (drawnByProcessor) chooser = DetailChooser(1);
}

void noteFrameLength(double seconds) {
    if (std::exchange(drawCounts, {}).solids) chooser.frameTook(seconds);
}
