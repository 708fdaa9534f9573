#pragma once
// Names of classes and enum values, as written in the code.
#include <array>
#include <string_view>
#include <utility>

// With its namespaces: "board::chess::Table".
template <class T>
constexpr std::string_view fullTypeName() {
    std::string_view text = __PRETTY_FUNCTION__;
    size_t start = text.find("T = ") + 4;
    return text.substr(start, text.size() - start - 1);
}

constexpr std::string_view bareName(std::string_view fullName) {
    size_t inner = fullName.rfind("::");
    return inner == fullName.npos ? fullName : fullName.substr(inner + 2);
}

template <class T>
constexpr std::string_view typeName() {
    return bareName(fullTypeName<T>());
}

namespace names {
template <auto value>
constexpr std::string_view ofValue() {
    std::string_view text = __PRETTY_FUNCTION__;
    text = text.substr(text.find("value = ") + 8);
    text.remove_suffix(1);
    if (text[0] == '(') return {};  // a number without a name
    return text.substr(text.rfind(':') + 1);
}

template <class Enum, int... values>
constexpr auto table(std::integer_sequence<int, values...>) {
    return std::array<std::string_view, sizeof...(values)>{ofValue<static_cast<Enum>(values)>()...};
}
}  // namespace names

// By value; empty where the enum has a gap. Values from 0 to 31 have names.
template <class Enum>
inline constexpr auto enumNames = names::table<Enum>(std::make_integer_sequence<int, 32>());
