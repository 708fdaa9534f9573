#pragma once
// Texts with placeholders: formatText("历史最佳：{0}", best), formatText("{0:00}:{1:00}", minutes, seconds).
#include <initializer_list>
#include <string>
#include <string_view>
#include <type_traits>

// A value on its way into a text. Texts are only looked at: for arguments, never to be kept.
class TextValue {
public:
    TextValue(bool value) : kind(Kind::truth), whole(value) {}
    TextValue(char value) : kind(Kind::letter), whole(value) {}
    TextValue(float value) : kind(Kind::single), number(value) {}
    TextValue(double value) : kind(Kind::real), number(value) {}
    TextValue(std::string_view value) : kind(Kind::text), text(value) {}
    TextValue(const std::string& value) : kind(Kind::text), text(value) {}
    TextValue(const char* value) : kind(Kind::text), text(value ? value : "") {}
    template <class T, class = std::enable_if_t<std::is_integral_v<T> || std::is_enum_v<T>>>
    TextValue(T value)
        : kind(std::is_unsigned_v<T> ? Kind::natural : Kind::whole), whole(static_cast<long long>(value)) {}

    void appendTo(std::string& out, std::string_view numberPattern = {}) const;

private:
    enum class Kind : unsigned char { truth, letter, whole, natural, single, real, text };
    Kind kind;
    union {
        long long whole;
        double number;
        std::string_view text;
    };
};

// {} takes the next value, {2} the third one, {0:F1} writes it by a number pattern; {{ and }} stand for
// braces. Number patterns: F2 (two decimals), D2 or 00 (at least two digits), 0.0#, and with scaling 0,.#K
// for thousands. They round halves away from zero. A placeholder without a value stays as it stands.
std::string formatText(std::string_view pattern, std::initializer_list<TextValue> values);

template <class... Values>
std::string formatText(std::string_view pattern, const Values&... values) {
    return formatText(pattern, {TextValue(values)...});
}

// The shortest text that reads back as the same number: 19.9, 20, never "-0" and never with an exponent.
std::string toText(float value);
std::string toText(int value);
std::string toText(double value);
