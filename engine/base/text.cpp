#include "engine/base/text.h"

#include <algorithm>
#include <charconv>
#include <cmath>

namespace {

// Takes the first character off the text.
char32_t takeCode(std::string_view& text) {
    unsigned char first = text[0];
    size_t size = first < 0x80   ? 1
                  : first < 0xC2 ? 0
                  : first < 0xE0 ? 2
                  : first < 0xF0 ? 3
                  : first < 0xF5 ? 4
                                 : 0;
    char32_t code = size < 2 ? first : first & (0x7F >> size);
    for (size_t i = 1; i < size; i++) {
        if (i >= text.size() || (text[i] & 0xC0) != 0x80) {
            text.remove_prefix(i);
            return 0xFFFD;
        }
        code = code << 6 | (text[i] & 0x3F);
    }
    text.remove_prefix(std::max<size_t>(size, 1));
    bool good = size && !(size == 3 && (code < 0x800 || (code >= 0xD800 && code < 0xE000))) &&
                !(size == 4 && (code < 0x10000 || code > 0x10FFFF));
    return good ? code : 0xFFFD;
}

template <class Number>
std::optional<Number> parse(std::string_view text) {
    std::string digits = trimmed(text);
    const char *begin = digits.data(), *end = begin + digits.size();
    if (digits.starts_with('+') && !digits.starts_with("+-")) begin++;
    Number number{};
    auto [stop, error] = std::from_chars(begin, end, number);
    if (error != std::errc() || stop != end) return std::nullopt;
    return number;
}

}  // namespace

int textLength(std::string_view text) {
    int length = 0;
    for (; !text.empty(); length++) takeCode(text);
    return length;
}

std::string subText(std::string_view text, int from, int count) {
    for (; from > 0 && !text.empty(); from--) takeCode(text);
    std::string_view rest = text;
    for (; count > 0 && !rest.empty(); count--) takeCode(rest);
    return std::string(text.substr(0, text.size() - rest.size()));
}

std::vector<std::string> characters(std::string_view text) {
    std::vector<std::string> result;
    while (!text.empty()) {
        std::string_view rest = text;
        takeCode(rest);
        result.emplace_back(text.substr(0, text.size() - rest.size()));
        text = rest;
    }
    return result;
}

std::u32string toCodes(std::string_view text) {
    std::u32string codes;
    while (!text.empty()) codes += takeCode(text);
    return codes;
}

std::string fromCodes(std::u32string_view codes) {
    std::string text;
    for (char32_t code : codes) {
        if (code < 0x80) {
            text += static_cast<char>(code);
            continue;
        }
        int more = code < 0x800 ? 1 : code < 0x10000 ? 2 : 3;
        text += static_cast<char>((0xFF00 >> (more + 1) & 0xFF) | code >> (6 * more));
        while (more-- > 0) text += static_cast<char>(0x80 | (code >> (6 * more) & 0x3F));
    }
    return text;
}

std::vector<std::string> split(std::string_view text, std::string_view separator) {
    std::vector<std::string> pieces;
    size_t end;
    while (!separator.empty() && (end = text.find(separator)) != std::string_view::npos) {
        pieces.emplace_back(text.substr(0, end));
        text.remove_prefix(end + separator.size());
    }
    pieces.emplace_back(text);
    return pieces;
}

std::string replaced(std::string_view text, std::string_view what, std::string_view by) {
    std::string result;
    for (const std::string& piece : split(text, what)) result.append(piece).append(by);
    result.resize(result.size() - by.size());
    return result;
}

std::string trimmed(std::string_view text) {
    constexpr const char* blanks = " \t\r\n";
    size_t begin = text.find_first_not_of(blanks);
    if (begin == std::string_view::npos) return {};
    return std::string(text.substr(begin, text.find_last_not_of(blanks) - begin + 1));
}

std::optional<int> parseInt(std::string_view text) { return parse<int>(text); }

std::optional<float> parseFloat(std::string_view text) {
    auto number = parse<float>(text);
    return number && std::isfinite(*number) ? number : std::nullopt;
}

std::string minutesText(float seconds) {
    auto whole = static_cast<long long>(std::max(seconds, 0.0f));
    return formatText("{0:00}:{1:00}", whole / 60, whole % 60);
}

std::string hoursText(float seconds) {
    auto whole = static_cast<long long>(std::max(seconds, 0.0f));
    return formatText("{0:00}:{1:00}:{2:00}", whole / 3600, whole / 60 % 60, whole % 60);
}
