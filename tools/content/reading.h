#pragma once

#include "games/kit/pinyin.h"

struct Spoken {
    Syllable syllable;
    float pause = 0;      // the silence after it in seconds: more than none ends a phrase
    bool joined = false;  // goes on with the word before
    bool raises = false;  // light, and yet the third tone before it rises: 洗洗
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
