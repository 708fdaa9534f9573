#pragma once

#include "games/kit/pinyin.h"

// A syllable of a line, and the silence after it in seconds: more than none ends a phrase.
struct Spoken {
    Syllable syllable;
    float pause = 0;
};
using Line = std::vector<Spoken>;

// A line as a dictionary reads it. Numbers are read out, Latin letters are pinyin, and "长(zhǎng)大" tells a
// character's reading. Throws when something in it has none.
Line readLine(const std::string& text);

// As it is spoken: a third tone before another one rises.
Line withToneChanges(Line line);

// "长(zhǎng)大" as it is shown.
std::string withoutReadings(const std::string& text);

std::u32string signsOf(const std::string& text);
