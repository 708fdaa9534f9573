#include "games/math/plane_arithmetic/equations.h"

#include <algorithm>
#include <stdexcept>

#include "engine/base/random.h"
#include "engine/world/time.h"

namespace math::plane_arithmetic {
namespace {
constexpr int mostRedraws = 100;  // of a product that has no factors
constexpr int slotsOfAPlane = 4;
constexpr int decoyReach = 5;  // how far the other numbers lie beyond those that fit

// For the results 1 and 2 it is 1, which gives 0 + 1 and 1 + 1.
int partOf(int resultValue) { return resultValue > 2 ? randomInt(1, resultValue - 1) : 1; }

AirEquation GetAdditionEquation(int resultValue) {
    const int part = partOf(resultValue);
    return {resultValue - part, part, AirMathOperations::ADDITION};
}

AirEquation GetSubtractionEquation(int resultValue) {
    const int part = partOf(resultValue);
    return {2 * resultValue - part, resultValue - part, AirMathOperations::SUBTRACTION};
}

AirEquation GetMultiplicationEquation(int resultValue) {
    std::vector<int> divisors;
    for (int number = resultValue - 1; number >= 2; number--)
        if (resultValue % number == 0) divisors.push_back(number);
    if (divisors.empty()) throw std::domain_error("Not able to generate a multiplication number!");
    const int divisor = pick(divisors);
    return {divisor, resultValue / divisor, AirMathOperations::MULTIPLICATION};
}
}  // namespace

int AirEquation::Solve() const {
    switch (operation) {
        case AirMathOperations::ADDITION:
            return lhs + rhs;
        case AirMathOperations::SUBTRACTION:
            return lhs - rhs;
        case AirMathOperations::MULTIPLICATION:
            return lhs * rhs;
    }
    throw std::domain_error("Math operation is not supported.");
}

bool IsPrime(int number) {
    if (number < 2 || number % 2 == 0) return number == 2;
    for (int divisor = 3; divisor <= number / divisor; divisor += 2)
        if (number % divisor == 0) return false;
    return true;
}

// ---- Drawing equations

AirEquation AirEquationFactory::GetEquation(AirMathOperations operation, int resultValue) {
    switch (operation) {
        case AirMathOperations::ADDITION:
            return GetAdditionEquation(resultValue);
        case AirMathOperations::SUBTRACTION:
            return GetSubtractionEquation(resultValue);
        case AirMathOperations::MULTIPLICATION:
            return GetMultiplicationEquation(resultValue);
    }
    throw std::out_of_range("operation");
}

AirEquation AirEquationFactory::GetEquation(const std::vector<AirMathOperations>& operations, int minValue,
                                            int maxValue) {
    if (operations.empty()) throw std::out_of_range("operations");
    const AirMathOperations operation = pick(operations);
    int result = randomInt(minValue, maxValue);
    if (operation == AirMathOperations::MULTIPLICATION)
        for (int i = 0; i < mostRedraws && (result == 1 || IsPrime(result)); i++)
            result = randomInt(minValue, maxValue);
    return GetEquation(operation, result);
}

// ---- A game

AirGameFlowTracker::AirGameFlowTracker(const AirConfiguration& configuration)
    : _results(configuration.AmountOfRounds), _roundStartTime(gameTime()) {
    while (_activeEquations.size() < _results.size())
        _activeEquations.push_back(
            AirEquationFactory::GetEquation(configuration.AllowedOperations, 1, configuration.MaxResultSize));
}

void AirGameFlowTracker::checkRound(int roundIndex) const {
    if (roundIndex < 0 || roundIndex >= int(_results.size()))
        throw std::out_of_range("The given round index is not valid!");
}

std::vector<int> AirGameFlowTracker::GetChoiceOptions(int roundIndex, int amount) const {
    checkRound(roundIndex);
    if (amount < slotsOfAPlane) throw std::invalid_argument("Choice amount can't be lower than 4!");
    const AirEquation& first = _activeEquations[roundIndex];
    const AirEquation second = AirEquationFactory::GetEquation(first.operation, first.Solve());
    std::vector<int> options{first.lhs, first.rhs, second.lhs, second.rhs};
    const auto [lowest, highest] = std::ranges::minmax(options);
    while (int(options.size()) < amount)
        options.push_back(randomInt(std::max(lowest - decoyReach, 0), highest + decoyReach));
    return shuffled(options);
}

bool AirGameFlowTracker::SolveEquation(int roundIndex, AirEquation equationA, AirEquation equationB) {
    checkRound(roundIndex);
    if (equationA.Solve() != equationB.Solve()) {
        _tryCounter++;
        return false;
    }
    _results[roundIndex] = {roundIndex, true, float(gameTime() - _roundStartTime), _tryCounter};
    if (EquationSolved) EquationSolved(roundIndex);
    _roundStartTime = gameTime();
    _tryCounter = 0;
    return true;
}

}  // namespace math::plane_arithmetic
