#include "engine/base/format.h"

#include <charconv>
#include <cmath>

namespace {

// A number as its decimal digits: 0.digits × 10^point.
struct Decimal {
    bool negative = false;
    std::string digits;
    int point = 0;

    template <class Float>
    static Decimal ofFloat(Float value) {
        Decimal result;
        if (value == 0) return result;
        char buffer[40];
        auto end = std::to_chars(buffer, buffer + sizeof buffer, value, std::chars_format::scientific).ptr;
        const char* at = buffer;
        if (*at == '-') result.negative = true, at++;
        for (; *at != 'e'; at++)
            if (*at != '.') result.digits += *at;
        at++;
        if (*at == '+') at++;
        std::from_chars(at, end, result.point);
        result.point++;
        return result;
    }

    static Decimal ofWhole(long long value, bool isUnsigned) {
        Decimal result;
        result.negative = !isUnsigned && value < 0;
        auto size = static_cast<unsigned long long>(value);
        if (size) result.digits = std::to_string(result.negative ? 0 - size : size);
        result.point = static_cast<int>(result.digits.size());
        return result;
    }

    void round(int decimals) {
        int keep = point + decimals;
        if (keep >= static_cast<int>(digits.size())) return;
        bool up = keep >= 0 && digits[keep] >= '5';
        digits.resize(std::max(keep, 0));
        if (!up) return;
        while (!digits.empty() && digits.back() == '9') digits.pop_back();
        if (digits.empty()) digits = "1", point = keep == 0 ? 1 - decimals : point + 1;
        else digits.back()++;
    }

    void appendTo(std::string& out, int wholeDigits, int minDecimals) const {
        size_t last = digits.find_last_not_of('0');
        int size = last == std::string::npos ? 0 : static_cast<int>(last) + 1;
        if (negative && size) out += '-';
        auto digit = [&](int i) { return i >= 0 && i < size ? digits[i] : '0'; };
        int whole = size ? std::max(point, 0) : 0;
        for (int i = whole; i < wholeDigits; i++) out += '0';
        for (int i = point - whole; i < point; i++) out += digit(i);
        int decimals = std::max(minDecimals, size ? size - point : 0);
        if (decimals > 0) out += '.';
        for (int i = 0; i < decimals; i++) out += size ? digit(point + i) : '0';
    }
};

void appendByPattern(std::string& out, Decimal number, std::string_view pattern) {
    // F2 and D2
    if (pattern.size() <= 3 && std::string_view("FfDd").find(pattern[0]) != std::string_view::npos) {
        int count = pattern[0] == 'F' || pattern[0] == 'f' ? 2 : 1;
        std::from_chars(pattern.data() + 1, pattern.data() + pattern.size(), count);
        if (pattern[0] == 'D' || pattern[0] == 'd') return number.appendTo(out, count, 0);
        number.round(count);
        return number.appendTo(out, 1, count);
    }
    size_t begin = std::min(pattern.find_first_of("0#"), pattern.size());
    size_t end = pattern.find_last_of("0#,.") + 1;
    out += pattern.substr(0, begin);
    if (begin == pattern.size()) return;
    int wholeDigits = 0, decimals = 0, minDecimals = 0;
    bool afterPoint = false;
    for (char c : pattern.substr(begin, end - begin)) {
        if (c == '.') afterPoint = true;
        else if (c == ',') number.point -= 3;
        else if (!afterPoint) wholeDigits += c == '0';
        else if (decimals++; c == '0') minDecimals = decimals;
    }
    number.round(decimals);
    number.appendTo(out, wholeDigits, minDecimals);
    out += pattern.substr(end);
}

template <class Float>
void appendFloat(std::string& out, Float value, std::string_view pattern) {
    if (std::isnan(value)) out += "NaN";
    else if (std::isinf(value)) out += value < 0 ? "-Infinity" : "Infinity";
    else if (pattern.empty()) Decimal::ofFloat(value).appendTo(out, 1, 0);
    else appendByPattern(out, Decimal::ofFloat(value), pattern);
}

}  // namespace

void TextValue::appendTo(std::string& out, std::string_view pattern) const {
    switch (kind) {
        case Kind::truth:
            out += whole ? "True" : "False";
            break;
        case Kind::letter:
            out += static_cast<char>(whole);
            break;
        case Kind::text:
            out += text;
            break;
        case Kind::single:
            appendFloat(out, static_cast<float>(number), pattern);
            break;
        case Kind::real:
            appendFloat(out, number, pattern);
            break;
        case Kind::whole:
        case Kind::natural: {
            Decimal decimal = Decimal::ofWhole(whole, kind == Kind::natural);
            if (pattern.empty()) decimal.appendTo(out, 1, 0);
            else appendByPattern(out, decimal, pattern);
        }
    }
}

std::string formatText(std::string_view pattern, std::initializer_list<TextValue> values) {
    std::string out;
    size_t next = 0;
    for (size_t at = 0; at < pattern.size(); at++) {
        char c = pattern[at];
        if ((c == '{' || c == '}') && at + 1 < pattern.size() && pattern[at + 1] == c) {
            out += c, at++;
            continue;
        }
        size_t end = c == '{' ? pattern.find('}', at) : std::string_view::npos;
        if (end == std::string_view::npos) {
            out += c;
            continue;
        }
        std::string_view inside = pattern.substr(at + 1, end - at - 1);
        std::string_view name = inside.substr(0, inside.find(':'));
        size_t index = next;
        bool good = name.empty() || std::from_chars(name.data(), name.data() + name.size(), index).ptr ==
                                        name.data() + name.size();
        if (!good || index >= values.size()) {
            out += c;
            continue;
        }
        if (name.empty()) next++;
        values.begin()[index].appendTo(
            out, name.size() == inside.size() ? std::string_view() : inside.substr(name.size() + 1));
        at = end;
    }
    return out;
}

std::string toText(int value) { return std::to_string(value); }

std::string toText(float value) {
    std::string out;
    appendFloat(out, value, {});
    return out;
}

std::string toText(double value) {
    std::string out;
    appendFloat(out, value, {});
    return out;
}
