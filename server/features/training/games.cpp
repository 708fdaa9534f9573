#include "server/features/training/games.h"

#include <algorithm>
#include <map>
#include <set>

namespace server::training {
namespace {

constexpr const char* relaxationScene = "AudioVideo";

struct Row {
    std::string scene, name, package, type;
    bool headset() const { return scene.find("VR") != std::string::npos; }
};

Kind kindOf(const Json& entry) {
    return {entry.at("id"),
            entry.at("name"),
            entry.at("picture"),
            entry.value("gratings", false),
            entry.value("oneEye", false),
            entry.value("watched", false)};
}

// A scene that opens from another one is named after it: 五子棋对局 belongs to 五子棋.
bool opensFromAnother(const Row& row, const std::vector<Row>& rows) {
    return !row.headset() && std::any_of(rows.begin(), rows.end(), [&](const Row& other) {
        return other.package == row.package && other.name != row.name && row.name.starts_with(other.name);
    });
}

// The table lists family after family. This mixes them, the same way on every day and machine.
std::uint32_t lotOf(const Game& game) {
    std::uint32_t lot = 2166136261u;
    for (unsigned char sign : game.scene) lot = (lot ^ sign) * 16777619u;
    return lot;
}

// Headset games count as a kind of their own here, so that no day is full of them.
std::vector<Game> spreadEvenly(std::vector<Game> games) {
    std::stable_sort(games.begin(), games.end(),
                     [](const Game& a, const Game& b) { return lotOf(a) < lotOf(b); });
    std::map<std::string, std::vector<Game>> groups;
    for (const Game& game : games) groups[game.headset ? "headset" : game.kind->id].push_back(game);
    std::multimap<double, Game> places;
    for (const auto& [name, group] : groups)
        for (std::size_t i = 0; i < group.size(); ++i) places.emplace((i + 0.5) / group.size(), group[i]);
    std::vector<Game> spread;
    for (const auto& [place, game] : places) spread.push_back(game);
    return spread;
}

}  // namespace

Games::Games(Call& call) {
    const Json& settings = call.data("training");
    const auto noGames = settings.at("packagesWithoutGames").get<std::set<std::string>>();
    const auto inner = settings.at("innerScenes").get<std::set<std::string>>();
    relaxationKind_ = kindOf(settings.at("relaxation"));

    std::vector<Row> rows;
    for (const Json& scene : call.scenes()) {
        Row row{scene.at("SceneName"), scene.at("ChinaSceneName"), scene.value("PackageName", ""),
                scene.at("type").dump()};
        if (row.scene == relaxationScene) relaxation_ = {row.scene, row.name, row.package, &relaxationKind_};
        if (!noGames.contains(row.package) && !inner.contains(row.scene)) rows.push_back(std::move(row));
    }

    kinds_.reserve(settings.at("kinds").size());  // games point into it
    for (const Json& entry : settings.at("kinds")) {
        const Kind& kind = kinds_.emplace_back(kindOf(entry));
        std::size_t before = games_.size();
        for (const Row& row : rows)
            if (row.type == kind.id && !opensFromAnother(row, rows))
                games_.push_back({row.scene, row.name, row.package, &kind, row.headset()});
        if (games_.size() == before) kinds_.pop_back();
    }
    games_ = spreadEvenly(games_);
}

std::vector<const Game*> Games::of(const Kind& kind) const {
    std::vector<const Game*> found;
    for (const Game& game : games_)
        if (game.kind == &kind) found.push_back(&game);
    return found;
}

const Game* Games::find(const std::string& scene) const {
    if (scene == relaxationScene) return relaxation();
    auto found =
        std::find_if(games_.begin(), games_.end(), [&](const Game& game) { return game.scene == scene; });
    return found == games_.end() ? nullptr : &*found;
}

std::string addressOf(Call& call, const char* setting, const Game& game) {
    constexpr std::string_view marker = "{scene}";
    const Json& settings = call.data("training");
    std::string address = (game.scene == relaxationScene ? settings.at("relaxation") : settings).at(setting);
    if (std::size_t at = address.find(marker); at != std::string::npos)
        address.replace(at, marker.size(), game.scene);
    return address;
}

}  // namespace server::training
