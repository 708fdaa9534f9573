#pragma once
// The stored settings: choices, best scores, levels and progress under plain keys. A key that was never
// stored reads as 0, as the empty text or as the given default.
#include "engine/base/settings.h"

struct LocalPrefs {
    static int GetInt(std::string_view key, int otherwise = 0) { return settings().getInt(key, otherwise); }
    static float GetFloat(std::string_view key, float otherwise = 0) {
        return settings().getFloat(key, otherwise);
    }
    static std::string GetString(std::string_view key, std::string_view otherwise = {}) {
        return settings().getText(key, otherwise);
    }
    static void SetInt(std::string_view key, int value) { settings().setInt(key, value); }
    static void SetFloat(std::string_view key, float value) { settings().setFloat(key, value); }
    static void SetString(std::string_view key, std::string_view value) { settings().setText(key, value); }
    static bool HasKey(std::string_view key) { return settings().has(key); }
    static void DeleteKey(std::string_view key) { settings().remove(key); }
};
