#pragma once
// Stored keys that several games share on purpose. `./test every_course` fails at any other that two packages
// write.
#include <set>
#include <string>

inline const std::set<std::string> sharedKeys = {
    // All games of simultaneous vision: whether things blink, and how fast.
    "NowChoice",
    "SliderValue",
    // Coins that are earned in one game and may be spent in the other: can_jump, colour_split.
    "Coin",
    // One gift in six hours for both: curvy_path, follow_mum.
    "PELLMAR_NEXT_DAILY_REWARD_TIME",
    // Level, coins, chosen vehicle and daily reward: coin_hoarder, zigzag_taxi.
    "KESTROVA_SAVED_LEVEL",
    "KESTROVA_TOTAL_COINS",
    "KESTROVA_CURRENT_CHARACTER_INDEX",
    "KESTROVA_SAVED_DAY_TIME_OF_LATEST_REWARD",
    "KESTROVA_SAVED_DAILY_REWARD_CONFIGURATION_INDEX",
    "KESTROVA_IS_CLAIMED_LAST_REWARD",
};
