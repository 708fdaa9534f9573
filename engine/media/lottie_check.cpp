#include "engine/media/lottie_check.h"

#include <algorithm>
#include <cmath>

#include "engine/base/json.h"

namespace {
constexpr double longestSide = 4096, mostFrames = 1e6, highestRate = 1000;
constexpr double farthest = 1e6;  // pixels from the middle, with every scale at its largest
constexpr double mostCopies = 1000, mostShapes = 100'000;
constexpr int deepest = 32;  // compositions in compositions, and parents of parents

struct Unsound {};
void require(bool good) {
    if (!good) throw Unsound{};
}

// From this key to the next one nothing changes. Good files have any numbers for the ease between such two.
bool rests(const Json& keys, int number) {
    const Json &key = keys[number], &from = key["s"],
               &to = key["e"].isNull() ? keys[number + 1]["s"] : key["e"];
    return !from.isNull() && toJson(from) == toJson(to);
}

// Of everything in it but times and serial numbers.
double largest(const Json& value, bool withEase = true) {
    constexpr std::string_view noMeasures[] = {"t", "ix", "ind", "cix", "np"}, ease[] = {"i", "o"};
    double most = std::abs(value.asFloat());
    for (int i = 0; i < value.size(); i++)
        if (value.kind() == Json::Kind::list) most = std::max(most, largest(value[i], !rests(value, i)));
        else if (const std::string& name = value.keys()[i];
                 !std::ranges::count(noMeasures, name) && (withEase || !std::ranges::count(ease, name)))
            most = std::max(most, largest(value[i]));
    return most;
}

double scaleOf(const Json& transform) { return transform["s"].isNull() ? 1 : largest(transform["s"]) / 100; }

class Check {
public:
    explicit Check(const Json& file) : assets(file["assets"]) {
        for (const char* side : {"w", "h"})
            require(file[side].asFloat() >= 1 && file[side].asFloat() <= longestSide);
        require(file["fr"].asFloat() > 0 && file["fr"].asFloat() <= highestRate);
        require(largest(file["ip"]) <= mostFrames && largest(file["op"]) <= mostFrames);
        require(file["op"].asFloat() >= file["ip"].asFloat());
        layers(file["layers"], 1, 0);
    }

private:
    void layers(const Json& list, double outerScale, int depth) {
        require(depth < deepest && list.kind() == Json::Kind::list);
        for (const Json& layer : list.items()) {
            count(1);
            double scale = outerScale * scaleWithParents(layer, list);
            for (const char* measure : {"w", "h", "sw", "sh", "masksProperties"})
                require(largest(layer[measure]) * scale <= farthest);
            require(largest(layer["ks"]) * outerScale <= farthest);
            shapes(layer["shapes"], scale, 1);
            for (const Json& asset : assets.items())
                if (!asset["layers"].isNull() && asset["id"].asText() == layer["refId"].asText())
                    layers(asset["layers"], scale, depth + 1);
        }
    }

    static double scaleWithParents(const Json& layer, const Json& siblings) {
        double scale = 1;
        int steps = 0;
        for (const Json* at = &layer; at; require(++steps < deepest)) {
            scale *= scaleOf((*at)["ks"]);
            const Json& parent = (*at)["parent"];
            at = nullptr;
            for (const Json& other : siblings.items())
                if (!parent.isNull() && other["ind"].asInt(-1) == parent.asInt()) at = &other;
        }
        return scale;
    }

    void shapes(const Json& list, double outerScale, double copies) {
        double scale = outerScale;
        for (const Json& item : list.items()) {
            const std::string& type = item["ty"].asText();
            if (type == "tr") scale *= scaleOf(item);
            if (type == "sr") require(largest(item["pt"]) <= mostCopies);
            if (type != "rp") continue;
            double repeats = std::max(1.0, largest(item["c"]));
            require(repeats <= mostCopies && largest(item["tr"]["p"]) * repeats * scale <= farthest);
            copies *= repeats;
            scale *= std::pow(std::max(1.0, scaleOf(item["tr"])), repeats + largest(item["o"]));
        }
        for (const Json& item : list.items()) {
            count(copies);
            const std::string& type = item["ty"].asText();
            if (type == "gr") shapes(item["it"], scale, copies);
            else require(largest(item) * (type == "tr" ? outerScale : scale) <= farthest);
        }
    }

    void count(double more) { require((drawn += more) <= mostShapes); }

    const Json& assets;
    double drawn = 0;
};
}  // namespace

bool isSoundLottie(std::string_view json) {
    try {
        Json file = Json::parse(json);
        Check check(file);
        return true;
    } catch (const Unsound&) {
    } catch (const std::exception&) {  // no JSON
    }
    return false;
}
