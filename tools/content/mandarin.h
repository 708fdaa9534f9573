#pragma once
// Mandarin, put together from recorded syllables. Each gets the pitch curve of its tone as schools teach it,
// so that a line is of one piece and every syllable can be had in every tone.

#include "tools/content/reading.h"
#include "tools/content/sound.h"

struct Manner {
    float speed = 1;
    float pitch = 50;  // the speaker's own; 35 is a bear, 85 a mouse
};

Sound speakMandarin(const Line& line, Manner manner = {});

// Every initial, and every final and syllable in its four tones.
std::vector<Syllable> allSyllables();
