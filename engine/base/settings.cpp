/*
 * Keeps the settings in memory and writes them all together as one JSON object. Setters only mark
 * a change; update() saves once enough time has gathered, and saveNow() saves at once and waits
 * for the disk. Both use save(), which hands the text to writeFileLater() and clears the mark
 * before the outcome is known. That is why both also ask laterWriteFailed(), and a failed write is
 * repeated without a new change.
 */
#include "engine/base/settings.h"

#include <algorithm>
#include <cfloat>
#include <cmath>

#include "engine/base/files.h"
#include "engine/base/json.h"
#include "engine/base/text.h"

namespace {
constexpr float saveAfter = 0.9f, tryAgainAfter = 5;  // seconds

// One value that JSON can't hold would cost all the others at the next start.
std::string wholeCharacters(std::string_view text) { return fromCodes(toCodes(text)); }
// JSON has no NaN or infinity: NaN is kept as 0, and infinity as the largest float.
float storable(float value) { return std::isnan(value) ? 0 : std::clamp(value, -FLT_MAX, FLT_MAX); }

std::string ownFile() { return dataFolder() + "/settings.json"; }
}  // namespace

Settings::Settings(std::string file) : path(std::move(file)) {
    // Lists, objects and other kinds are skipped, so they are gone from the file after the next
    // save.
    for (const auto& [key, value] : readSave<OrderedMap<Json>>(path)) {
        Value to;
        if (value.kind() == Json::Kind::whole) to = {Kind::whole, static_cast<int>(value.asInt())};
        else if (value.kind() == Json::Kind::number)
            to = {Kind::number, 0, storable(static_cast<float>(value.asFloat()))};
        else if (value.kind() == Json::Kind::text) to = {Kind::text, 0, 0, value.asText()};
        else continue;
        values[key] = std::move(to);
    }
}

const Settings::Value* Settings::find(std::string_view key) const {
    auto found = values.find(key);
    return found == values.end() ? nullptr : &found->second;
}

int Settings::getInt(std::string_view key, int otherwise) const {
    const Value* value = find(key);
    return value && value->kind == Kind::whole ? value->whole : otherwise;
}

float Settings::getFloat(std::string_view key, float otherwise) const {
    const Value* value = find(key);
    if (!value || value->kind == Kind::text) return otherwise;
    return value->kind == Kind::whole ? static_cast<float>(value->whole) : value->number;
}

std::string Settings::getText(std::string_view key, std::string_view otherwise) const {
    const Value* value = find(key);
    return value && value->kind == Kind::text ? value->text : std::string(otherwise);
}

bool Settings::has(std::string_view key) const { return find(key); }

void Settings::set(std::string_view key, Value value) {
    // Setting an equal value again doesn't mark a change, so doing it every frame causes no
    // writes. The kind is compared too: whole 1 and float 1 differ.
    auto found = values.find(key);
    if (found == values.end()) values.emplace(key, std::move(value));
    else if (found->second == value) return;
    else found->second = std::move(value);
    changed = true;
}

void Settings::setInt(std::string_view key, int value) { set(key, {Kind::whole, value}); }
void Settings::setFloat(std::string_view key, float value) { set(key, {Kind::number, 0, storable(value)}); }
void Settings::setText(std::string_view key, std::string_view value) {
    set(key, {Kind::text, 0, 0, std::string(value)});
}

void Settings::remove(std::string_view key) {
    auto found = values.find(key);
    if (found == values.end()) return;
    values.erase(found);
    changed = true;
}

void Settings::update(float realSeconds) {
    if (!changed && !laterWriteFailed(path)) return;
    // Later changes don't restart the wait, so a value that changes every frame is still saved
    // after 0.9 seconds. Without a change, only a failed write gets here, and it waits 5 seconds.
    waited += realSeconds;
    if (waited >= (changed ? saveAfter : tryAgainAfter)) save();
}

void Settings::saveNow() {
    // Lets an earlier write end first, so that the next line can tell whether it failed.
    finishWriting(path);
    if (changed || laterWriteFailed(path)) save();
    finishWriting();
}

void Settings::save() {
    JsonText out;
    out.text = "{";
    for (const auto& [key, value] : values) {
        out.appendName(wholeCharacters(key));
        if (value.kind == Kind::whole) appendJson(out, value.whole);
        else if (value.kind == Kind::text) appendJson(out, wholeCharacters(value.text));
        else {
            // The search starts at this number, as the text before it may hold points and letters
            // of its own. A float written as 1 would be read back as a whole number, so it becomes
            // 1.0.
            size_t start = out.text.size();
            appendJson(out, value.number);
            if (out.text.find_first_of(".eE", start) == out.text.npos)
                out.text += ".0";  // it stays a float when read again
        }
    }
    writeFileLater(path, out.text + "}");
    changed = false;
    waited = 0;
}

Settings& settings() {
    static Settings store(ownFile());
    return store;
}

// Assigns to the same object, so references that callers got from settings() stay valid and see
// the new values.
void reopenSettings() { settings() = Settings(ownFile()); }
