#include "games/literacy/texts/texts.h"

#include "engine/base/text.h"

namespace literacy::texts {
namespace {
constexpr int tableRows = 10, tableColumns = 12;  // factors stay below these

ShuXueClass task(const char* range, int left, const char* sign, int right, int result, const char* unknown) {
    const std::string asked = formatText("{0}{1}{2}=", left, sign, right);
    return {asked + std::to_string(result), range, "计算提示：" + asked + unknown};
}

ShuXueClass plusOrMinus(const char* range, bool minus, int below) {
    const int x = randomInt(0, below), y = randomInt(0, below - x);
    return minus ? task(range, x + y, "-", y, x, "?") : task(range, x, "+", y, x + y, "?");
}

std::string labelled(const char* label, const std::string& value) {
    return value.empty() ? "" : label + value;
}

std::optional<int> plainNumber(const std::string& text) {
    return text.find_first_not_of("0123456789") == text.npos ? parseInt(text) : std::nullopt;
}

// Of a number, or of two with a sign between them.
std::optional<double> valueOf(const std::string& term) {
    for (std::string_view sign : {"+", "-", "×", "÷"}) {
        const auto parts = split(term, sign);
        if (parts.size() != 2) continue;
        const auto left = plainNumber(parts[0]), right = plainNumber(parts[1]);
        if (!left || !right || (sign == "÷" && *right == 0)) return {};
        if (sign == "÷") return double(*left) / *right;
        return sign == "+" ? *left + *right : sign == "-" ? *left - *right : *left * *right;
    }
    return plainNumber(term);
}
}  // namespace

ShuXueClass ShuXueJieDuanOne() { return plusOrMinus("计算范围：十以内加减。", randomInt(0, 2) == 1, 10); }
ShuXueClass ShuXueJieDuanTwo() { return plusOrMinus("计算范围：百以内加减。", randomInt(0, 2) == 1, 100); }

ShuXueClass ShuXueJieDuanThree() {
    enum Operation { plus, minus, times, divided, count };
    const char* range = "计算范围：百以内加减乘除。";
    const int operation = randomInt(0, count);
    if (operation <= minus) return plusOrMinus(range, operation == minus, 100);
    const int x = randomInt(0, tableRows), y = randomInt(operation == divided ? 1 : 0, tableColumns);
    return operation == times ? task(range, x, "×", y, x * y, "？") : task(range, x * y, "÷", y, x, "？");
}

std::optional<ShuXueClass> GetShuXueJieDuan(int level) {
    switch (level) {
        case 0:
            return ShuXueJieDuanOne();
        case 1:
            return ShuXueJieDuanTwo();
        case 2:
            return ShuXueJieDuanThree();
        default:
            return {};
    }
}

bool isTrueEquation(std::string_view text) {
    const auto sides = split(text, "=");
    return sides.size() == 2 && valueOf(sides[0]) && valueOf(sides[0]) == valueOf(sides[1]);
}

std::string explanationLine(int kind, const TL_Item::Item& item) {
    return labelled(kind == idioms ? "解释：" : kind == english ? "翻译：" : "", item.connet);
}

std::string sourceLine(int kind, const TL_Item::Item& item) {
    if (kind == english) return labelled("原文：", item.name);
    return labelled(kind == idioms ? "出处：" : "", item.provenance);
}

}  // namespace literacy::texts
