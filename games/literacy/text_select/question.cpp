#include "games/literacy/text_select/question.h"

#include "engine/base/text.h"
#include "games/kit/quiz_draws.h"
#include "games/literacy/texts/texts.h"

namespace literacy::text_select {
namespace {
constexpr int fewestOptions = 2;  // and one more with each level
constexpr int twoBlanksLevel = 2;
constexpr int firstBlankWithin = 4;  // the second one lies behind these characters

using Signs = std::vector<std::string>;

std::vector<int> drawBlanks(int length, int level) {
    if (level != twoBlanksLevel) return {randomInt(0, length)};
    std::vector<int> blanks{randomInt(0, firstBlankWithin)};
    if (length > firstBlankWithin) blanks.push_back(randomInt(firstBlankWithin, length));
    return blanks;
}

std::string filledIn(Signs text, const std::vector<int>& blanks, const Signs& offered) {
    for (size_t i = 0; i < blanks.size(); i++) text[blanks[i]] = offered[i];
    std::string whole;
    for (const std::string& sign : text) whole += sign;
    return whole;
}

std::string offerOf(const Signs& signs) { return signs.size() == 1 ? signs[0] : signs[0] + "  " + signs[1]; }
}  // namespace

Question questionFor(const std::string& text, int level, const std::vector<std::string>& DiSanZhe) {
    const Signs signs = characters(text);
    Question question;
    question.blanks = drawBlanks(int(signs.size()), level);
    Signs hidden;
    for (int blank : question.blanks) hidden.push_back(signs[blank]);

    // One that would be right as well, as "-" is in 5+0=5, comes out as the right one and so is drawn again.
    auto drawOption = [&] {
        Signs offered{pick(DiSanZhe)};
        if (level == twoBlanksLevel) offered.push_back(pick(DiSanZhe));
        return offerOf(texts::isTrueEquation(filledIn(signs, question.blanks, offered)) ? hidden : offered);
    };
    question.options = drawDistinct(fewestOptions + level, drawOption, {offerOf(hidden)});
    question.right = randomInt(0, int(question.options.size()));
    std::swap(question.options[0], question.options[question.right]);
    return question;
}

}  // namespace literacy::text_select
