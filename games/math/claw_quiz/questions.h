#pragma once
// The claw's equations. They are so chosen that only one operator fits between their numbers.
#include <string>
#include <vector>

namespace math::claw_quiz {

enum Operator { plus, minus, times, divided };

struct Equation {
    int number1 = 0, operateur = plus, number2 = 0, result = 0;
    bool operator==(const Equation&) const = default;
};

std::string symbolOf(int operateur);
int valueOf(const std::string& card);  // a symbol gives its operator

int ChooseOperator(int level);
Equation CreateQuestion(int level, int operateur, const Equation& previous);
std::vector<int> numbersToOffer(int right);  // four, ascending

}  // namespace math::claw_quiz
