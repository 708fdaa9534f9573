#pragma once
// The rules, without a screen: a game is a few rounds, and each is won by two equations of the same value.
#include <functional>
#include <vector>

#include "engine/base/json.h"

namespace math::plane_arithmetic {

enum class AirMathOperations { ADDITION = 1, SUBTRACTION = 2, MULTIPLICATION = 4 };

struct AirEquation {
    int lhs = 0, rhs = 0;
    AirMathOperations operation = AirMathOperations::ADDITION;

    int Solve() const;
};

// One band of levels.
struct AirConfiguration {
    int AmountOfRounds = 3;
    std::vector<AirMathOperations> AllowedOperations{AirMathOperations::ADDITION};
    int MaxResultSize = 3;   // results lie below it; with multiplication it must be over 4
    int OptionsAmount = 10;  // boxes in the tray, 4 at least
    RECORD(AmountOfRounds, AllowedOperations, MaxResultSize, OptionsAmount)
};

bool IsPrime(int number);

namespace AirEquationFactory {
AirEquation GetEquation(AirMathOperations operation, int resultValue);
// Of any of these operations, with a result from `minValue` to below `maxValue`.
AirEquation GetEquation(const std::vector<AirMathOperations>& operations, int minValue, int maxValue);
}  // namespace AirEquationFactory

struct AirRoundResults {
    int roundIndex = 0;
    bool completed = false;
    float duration = 0;     // seconds
    int amountOfTries = 0;  // wrong ones
};

// One game. All its equations are drawn when it is made.
class AirGameFlowTracker {
public:
    std::function<void(int roundIndex)> EquationSolved;

    explicit AirGameFlowTracker(const AirConfiguration& configuration);

    // The numbers for the tray. Four of them always solve the round.
    std::vector<int> GetChoiceOptions(int roundIndex, int amount) const;
    // Any two equations of one value do, not only those that were drawn.
    bool SolveEquation(int roundIndex, AirEquation equationA, AirEquation equationB);

    const std::vector<AirEquation>& ActiveEquations() const { return _activeEquations; }
    const std::vector<AirRoundResults>& Results() const { return _results; }

private:
    void checkRound(int roundIndex) const;

    std::vector<AirEquation> _activeEquations;
    std::vector<AirRoundResults> _results;
    double _roundStartTime = 0;
    int _tryCounter = 0;
};

}  // namespace math::plane_arithmetic
