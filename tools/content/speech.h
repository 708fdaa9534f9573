#pragma once

#include "tools/content/mandarin.h"

Sound speakEnglish(const std::string& text, Manner manner = {});

// How `say` is read, or what `pinyin` puts in its place.
Line readingOf(Fields& entry, const std::string& text);

// Trimmed, and as loud as all speech.
Sound levelled(Sound speech, float volume = 1);
