#pragma once
// Texts are UTF-8. Places and lengths count characters, not bytes.
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/format.h"

int textLength(std::string_view text);
// From the character at `from`, at most `count` of them; what lies outside is left out.
std::string subText(std::string_view text, int from, int count = 0x7FFFFFFF);
std::vector<std::string> characters(std::string_view text);

// Damaged bytes become U+FFFD.
std::u32string toCodes(std::string_view text);
std::string fromCodes(std::u32string_view codes);

std::vector<std::string> split(std::string_view text, std::string_view separator);  // "" has one empty piece
std::string replaced(std::string_view text, std::string_view what, std::string_view by);
std::string trimmed(std::string_view text);  // without blanks and line ends around it

// The whole text must be a number, blanks around it aside.
std::optional<int> parseInt(std::string_view text);
std::optional<float> parseFloat(std::string_view text);

// Whole seconds as "62:05" and "01:02:05"; the first part has no limit.
std::string minutesText(float seconds);
std::string hoursText(float seconds);
