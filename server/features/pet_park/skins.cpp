// How the pet and its park look, and the skins that the park's level unlocks.
#include <algorithm>

#include "server/features/pet_park/park.h"

namespace server::pet_park {
namespace {

struct Skin {
    std::string model, name;
    int level = 1;
    std::string type, place;
    int id = 0;
};

// Type by type, each with its plain skin first.
std::vector<Skin> allSkins(Call& call) {
    std::vector<Skin> all;
    for (const Json& type : call.data("pet").at("types"))
        for (const Json& skin : type.at("skins"))
            all.push_back({skin.at("model"), skin.at("name"), skin.at("level"), type.at("id"),
                           type.at("place"), int(all.size()) + 1});
    return all;
}

Skin skinOf(Call& call, const std::string& model) {
    const auto all = allSkins(call);
    const auto found = std::ranges::find(all, model, &Skin::model);
    return found == all.end() ? all.at(0) : *found;
}

Skin wornSkin(Call& call) { return skinOf(call, call.loggedIn() ? parkOf(call).skin : ""); }

std::string animation(Call& call, const Skin& skin, const std::string& pose) {
    return call.content("/Animation/Pet/" + skin.model + "_" + pose + ".json");
}

Json bgSkin(Call& call) {
    const std::string scene = call.text("sceneType");
    if (scene != "pet" && scene != "pet_paradise") refuse("没有这个场景");
    const Skin skin = wornSkin(call);
    return {{"skinType", scene == "pet" ? skin.type : "bg"},
            {"skinId", skin.id},
            {"timeType", timeOfDay(call)},
            {"attributeList", scene == "pet" ? Json::array() : scenery(call, skin.model)},
            {"petAttributeList", scene == "pet" ? poses(call, skin.model) : Json::array()}};
}

Json bgSkin3d(Call& call) { return {{"modelName3d", wornSkin(call).model}}; }

// The app chooses the first card by itself, so that is what the pet wears.
Json cards(Call& call, std::vector<Skin> skins) {
    const std::string worn = wornSkin(call).model;
    std::ranges::stable_partition(skins, [&](const Skin& skin) { return skin.model == worn; });
    const int rank = rankOf(call, parkOf(call));
    Json list = Json::array();
    for (const Skin& skin : skins)
        list.push_back({{"nameValue", skin.model},
                        {"img", animation(call, skin, "beckon")},
                        {"skinType", skin.type},
                        {"whetherUnlocked", rank >= skin.level},
                        {"sceneType", "pet"},
                        {"level", "Lv." + std::to_string(skin.level)},
                        {"skinName", skin.name},
                        {"skinPreviewImage", call.content("/Texture/Pet/" + skin.model + ".png")},
                        {"skinId", skin.model}});
    return {{"list", list}};
}

Json typeDefaultSkin(Call& call) {
    const Skin worn = wornSkin(call);
    std::vector<Skin> skins;
    for (const Skin& skin : allSkins(call))
        if (skins.empty() || skins.back().type != skin.type)
            skins.push_back(skin.type == worn.type ? worn : skin);
    return cards(call, skins);
}

Json skinList(Call& call) {
    auto skins = allSkins(call);
    const std::string type = call.text("skinType").empty() ? wornSkin(call).type : call.text("skinType");
    std::erase_if(skins, [&](const Skin& skin) { return skin.type != type; });
    return cards(call, skins);
}

Json changeSkin(Call& call) {
    const Skin skin = skinOf(call, call.text("skinId"));
    if (skin.model != call.text("skinId")) refuse("没有这个皮肤");
    if (rankOf(call, parkOf(call)) < skin.level) refuse("等级还不够，再收集一些爱心吧");
    parkOf(call).skin = skin.model;
    return nullptr;
}

void addFlatPet(Call& call, Json& result) { result["beckonImg"] = animation(call, wornSkin(call), "beckon"); }

void addBothPets(Call& call, Json& result) {
    addFlatPet(call, result);
    result["modelName3d"] = wornSkin(call).model;
}

const Path paths[] = {
    {"/appUser/bgSkin", bgSkin},
    {"/appUser/bgSkin3d", bgSkin3d},
    {"/appUser/typeDefaultSkin", typeDefaultSkin},
    {"/appUser/skinList", skinList},
    {"/appUser/changeSkin", changeSkin},
};
const Addition atHome("/appUser/homeNew", addBothPets), atTasks("/appUser/petMarketHome", addFlatPet);

}  // namespace

std::string timeOfDay(Call& call) {
    const Json& night = call.data("pet").at("night");
    const int hour = hourOf(call.now);
    return hour >= night.at("from").get<int>() || hour < night.at("until").get<int>() ? "night" : "default";
}

Json poses(Call& call, const std::string& model) {
    const Skin skin = skinOf(call, model);
    Json list = Json::array();
    for (const char* pose : {"beckon", "eat", "play", "bathe"})
        list.push_back({{"nameValue", pose}, {"img", animation(call, skin, pose)}});
    return list;
}

Json scenery(Call& call, const std::string& model) {
    const std::string time = timeOfDay(call), visitor = time == "night" ? "fireflies" : "butterfly";
    const auto layer = [&](const char* name, const char* field, const std::string& path) {
        return Json{{"nameValue", name}, {field, call.content(path)}, {"timeType", time}};
    };
    return {layer("scenery", "img", "/Texture/PetPark/" + skinOf(call, model).place + "_" + time + ".jpg"),
            layer("house", "img", "/Texture/PetPark/coop_" + time + ".png"),
            layer("visitor", "animation", "/Animation/PetPark/" + visitor + ".json")};
}

}  // namespace server::pet_park
