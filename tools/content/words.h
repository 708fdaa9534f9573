#pragma once

#include <nlohmann/json.hpp>

#include <string>

// Both write their voices below `folder`, and answer what sounds.json is to tell of them.

// A word list as games/kit/words.h reads it. `content` is where the pictures that it names lie.
nlohmann::ordered_json makeWords(const std::string& source, const std::string& list,
                                 const std::string& content, const std::string& folder);

// pinyin/b, pinyin/ma3 and all the others.
nlohmann::ordered_json makeSyllables(const std::string& folder);
