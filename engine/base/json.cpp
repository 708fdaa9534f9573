#include "engine/base/json.h"

#include <algorithm>
#include <cfloat>
#include <cmath>
#include <nlohmann/json.hpp>
#include <stdexcept>

#include "engine/base/format.h"

// Puts the parser's events together to a value.
class JsonBuilder : public nlohmann::json_sax<nlohmann::json> {
public:
    explicit JsonBuilder(std::string_view text) : text(text) {}
    Json root;

    bool null() override { return add(Json()); }
    bool boolean(bool value) override { return add(Json(value)); }
    bool number_integer(number_integer_t value) override { return add(Json(int64_t(value))); }
    bool number_unsigned(number_unsigned_t value) override {
        return add(value <= INT64_MAX ? Json(int64_t(value)) : Json(double(value)));
    }
    bool number_float(number_float_t value, const string_t&) override { return add(Json(value)); }
    bool string(string_t& value) override { return add(Json(std::move(value))); }
    bool binary(binary_t&) override { return false; }
    bool start_object(size_t) override { return open(Json::Kind::object); }
    bool start_array(size_t) override { return open(Json::Kind::list); }
    bool end_object() override { return close(); }
    bool end_array() override { return close(); }
    bool key(string_t& value) override {
        parents.back()->names.push_back(std::move(value));
        return true;
    }

    bool parse_error(size_t position, const std::string&, const nlohmann::detail::exception&) override {
        std::string_view before = text.substr(0, std::min(position ? position - 1 : 0, text.size()));
        auto line = std::count(before.begin(), before.end(), '\n') + 1;
        auto column = before.size() - (before.rfind('\n') + 1) + 1;
        throw std::runtime_error(formatText("not JSON: line {}, column {}", line, column));
    }

private:
    Json* place(Json value) {
        if (parents.empty()) return &(root = std::move(value));
        return &parents.back()->children.emplace_back(std::move(value));
    }
    bool add(Json value) { return place(std::move(value)); }
    bool open(Json::Kind kind) {
        // What nests deeper is an attack on the stack.
        if (parents.size() >= 500) throw std::runtime_error("not JSON: nested too deeply");
        Json value;
        value.is = kind;
        parents.push_back(place(std::move(value)));
        return true;
    }
    bool close() {
        parents.pop_back();
        return true;
    }

    std::string_view text;
    std::vector<Json*> parents;  // the innermost one last; only its children grow
};

Json Json::parse(std::string_view text) {
    JsonBuilder builder(text);
    nlohmann::json::sax_parse(text.begin(), text.end(), &builder);
    return std::move(builder.root);
}

int64_t Json::asInt(int64_t otherwise) const {
    if (is == Kind::whole) return integer;
    if (is != Kind::number || std::isnan(real)) return otherwise;
    if (real >= 9.2e18) return INT64_MAX;
    if (real <= -9.2e18) return INT64_MIN;
    return static_cast<int64_t>(real);
}

double Json::asFloat(double otherwise) const {
    return is == Kind::whole ? static_cast<double>(integer) : is == Kind::number ? real : otherwise;
}

static const Json nothing{};

const Json& Json::operator[](int place) const {
    return place >= 0 && place < size() ? children[place] : nothing;
}

const Json& Json::operator[](std::string_view key) const {
    for (size_t i = names.size(); i-- > 0;)  // the last of several equal keys counts
        if (names[i] == key) return children[i];
    return nothing;
}

void Json::add(Json item) {
    is = Kind::list;
    children.push_back(std::move(item));
}

void Json::set(std::string_view key, Json value) {
    is = Kind::object;
    auto found = std::find(names.begin(), names.end(), key);
    if (found != names.end()) {
        children[found - names.begin()] = std::move(value);
        return;
    }
    names.emplace_back(key);
    children.push_back(std::move(value));
}

void JsonPlace::fail(std::string_view problem) const {
    std::string path;
    for (const JsonPlace* place = this; place; place = place->above) {
        if (place->index >= 0) path = formatText("[{}]", place->index) + path;
        else if (!place->name.empty()) path = "." + std::string(place->name) + path;
    }
    if (path.starts_with('.')) path.erase(0, 1);
    throw std::runtime_error(path.empty() ? std::string(problem) : path + ": " + std::string(problem));
}

void JsonPlace::expect(bool good, std::string_view what) const {
    if (!good) fail("expected " + std::string(what));
}

void JsonText::appendName(std::string_view name) {
    if (text.back() != '{') text += ',';
    appendJson(*this, std::string(name));
    text += ':';
}

std::string_view nextFieldName(std::string_view& names) {
    size_t end = std::min(names.find(','), names.size());
    std::string_view name = names.substr(0, end);
    names.remove_prefix(std::min(names.find_first_not_of(" ,", end), names.size()));
    return name;
}

void readJson(const Json& from, bool& to, const JsonPlace& place) {
    if (from.isNull()) return;
    place.expect(from.kind() == Json::Kind::truth, "true or false");
    to = from.asBool();
}

void readJson(const Json& from, int64_t& to, const JsonPlace& place) {
    if (from.isNull()) return;
    bool isNumber = from.kind() == Json::Kind::whole || from.kind() == Json::Kind::number;
    place.expect(isNumber && from.asFloat() == std::floor(from.asFloat()),
                 isNumber ? "a whole number" : "a number");
    to = from.asInt();
}

void readJson(const Json& from, int& to, const JsonPlace& place) {
    int64_t value = to;
    readJson(from, value, place);
    to = static_cast<int>(std::clamp<int64_t>(value, INT32_MIN, INT32_MAX));
}

void readJson(const Json& from, double& to, const JsonPlace& place) {
    if (from.isNull()) return;
    place.expect(from.kind() == Json::Kind::whole || from.kind() == Json::Kind::number, "a number");
    to = from.asFloat();
}

void readJson(const Json& from, float& to, const JsonPlace& place) {
    double value = to;
    readJson(from, value, place);
    to = static_cast<float>(std::clamp(value, -double(FLT_MAX), double(FLT_MAX)));
}

void readJson(const Json& from, std::string& to, const JsonPlace& place) {
    if (from.isNull()) return;
    if (from.kind() == Json::Kind::whole) to = std::to_string(from.asInt());
    else if (from.kind() == Json::Kind::number) to = toText(from.asFloat());
    else place.expect(from.kind() == Json::Kind::text, "a text"), to = from.asText();
}

void readJson(const Json& from, Json& to, const JsonPlace&) { to = from; }

void appendJson(JsonText& out, bool value) { out.text += value ? "true" : "false"; }
void appendJson(JsonText& out, int value) { out.text += std::to_string(value); }
void appendJson(JsonText& out, int64_t value) { out.text += std::to_string(value); }
void appendJson(JsonText& out, float value) { out.text += std::isfinite(value) ? toText(value) : "null"; }
void appendJson(JsonText& out, double value) { out.text += std::isfinite(value) ? toText(value) : "null"; }

void appendJson(JsonText& out, const std::string& value) {
    out.text += '"';
    for (char c : value) {
        if (c == '"' || c == '\\') out.text += '\\', out.text += c;
        else if (c == '\n') out.text += "\\n";
        else if (c == '\t') out.text += "\\t";
        else if (c == '\r') out.text += "\\r";
        else if (static_cast<unsigned char>(c) < 32) {
            constexpr char digits[] = "0123456789abcdef";
            out.text.append("\\u00") += digits[c >> 4];
            out.text += digits[c & 15];
        } else out.text += c;
    }
    out.text += '"';
}

void appendJson(JsonText& out, const Json& value) {
    switch (value.kind()) {
        case Json::Kind::null:
            out.text += "null";
            break;
        case Json::Kind::truth:
            appendJson(out, value.asBool());
            break;
        case Json::Kind::whole:
            appendJson(out, value.asInt());
            break;
        case Json::Kind::number:
            appendJson(out, value.asFloat());
            break;
        case Json::Kind::text:
            appendJson(out, value.asText());
            break;
        case Json::Kind::list:
            appendJson(out, value.items());
            break;
        case Json::Kind::object:
            out.text += '{';
            for (int i = 0; i < value.size(); i++) {
                out.appendName(value.keys()[i]);
                appendJson(out, value[i]);
            }
            out.text += '}';
    }
}
