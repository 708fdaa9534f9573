#pragma once
// What the app remembers between starts: numbers and texts under plain keys. Reading and writing are cheap
// enough for every frame; changes reach the disk within a second, and are tried again while it is full.
//     settings().setInt("Coin", settings().getInt("Coin") + 1);
#include <cstdint>
#include <string>
#include <string_view>
#include <unordered_map>

class Settings {
public:
    // A damaged file is put aside, and the settings start empty.
    explicit Settings(std::string path);

    // A value that isn't there, or is of another kind, reads as the default. A whole number is a float too.
    int getInt(std::string_view key, int otherwise = 0) const;
    float getFloat(std::string_view key, float otherwise = 0) const;
    std::string getText(std::string_view key, std::string_view otherwise = {}) const;
    bool has(std::string_view key) const;

    void setInt(std::string_view key, int value);
    void setFloat(std::string_view key, float value);
    void setText(std::string_view key, std::string_view value);
    void remove(std::string_view key);

    void update(float realSeconds);  // called once a frame
    void saveNow();                  // on pause and at the end of the app; returns when the file is written

private:
    enum class Kind : uint8_t { whole, number, text };
    struct Value {
        Kind kind = Kind::whole;
        int whole = 0;
        float number = 0;
        std::string text;
        bool operator==(const Value&) const = default;
    };
    struct KeyHash : std::hash<std::string_view> {
        using is_transparent = void;
    };

    const Value* find(std::string_view key) const;
    void set(std::string_view key, Value value);
    void save();

    std::string path;
    std::unordered_map<std::string, Value, KeyHash, std::equal_to<>> values;
    bool changed = false;
    float waited = 0;
};

Settings& settings();   // the app's own, in its data folder
void reopenSettings();  // after the data folder was changed; what wasn't saved is lost
