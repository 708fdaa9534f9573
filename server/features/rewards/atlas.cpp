// The magic atlas: pictures whose fragments are lit with stars, one after the other, and cards that are free.
#include "server/api/feature.h"

namespace server::rewards {
namespace {

constexpr std::string_view taskPrefix = "atlas:";

struct Atlas {
    std::map<std::string, int> lit;  // fragments of each picture
    STORED(Atlas, lit)
};

// Guests have nothing lit. The lookup goes through contains because indexing the map would add an
// entry for each picture that is merely shown.
int litOf(Call& call, const std::string& id) {
    if (!call.loggedIn()) return 0;
    const auto& lit = call.account().state<Atlas>().lit;
    return lit.contains(id) ? lit.at(id) : 0;
}

// The claim names the fragment, so one that is sent twice pays once.
Json card(Call& call, const Json& picture) {
    std::string id = picture.at("id"), file = call.content("/Texture/Atlas/Atlas" + id);
    // A picture without "fragments" counts as having 0; it is the free card, and its small image
    // is the full one.
    int lit = litOf(call, id), fragments = picture.value("fragments", 0);
    return {{"taskId", std::string(taskPrefix) + id},
            {"ruleId", std::to_string(lit + 1)},
            {"totalCount", fragments},
            {"lightedCount", lit},
            {"rewardCount", picture.value("stars", 0)},
            {"smallImg", file + (fragments > 0 ? "Small.jpg" : ".jpg")},
            {"bigImg", file + ".jpg"}};
}

Json collection(Call& call) {
    // The catalogue is copied, because each picture in it is replaced by its card below.
    Json result = call.data("atlas");
    for (Json& category : result.at("type"))
        for (Json& picture : category.at("trains")) picture = card(call, picture);
    result["points"] = call.loggedIn() ? call.account().stars() : 0;
    return result;
}

const Json& askedPicture(Call& call) {
    for (const Json& category : call.data("atlas").at("type"))
        for (const Json& picture : category.at("trains"))
            if (std::string(taskPrefix) + picture.at("id").get<std::string>() == call.text("taskId"))
                return picture;
    refuse("没有这张图片");
}

Json light(Call& call) {
    const Json& picture = askedPicture(call);
    Account& account = call.account();
    // Indexing creates the entry at 0 for a picture never lit before. It is a reference, so
    // raising it further down changes the account's state.
    int& lit = account.state<Atlas>().lit[picture.at("id")];
    int fragment = call.integer("ruleId"), fragments = picture.value("fragments", 0);
    // This also turns away the free cards, where 0 >= 0 holds from the start.
    if (lit >= fragments) refuse("这张图片已经全部点亮啦");
    if (fragment != lit + 1) refuse(fragment <= lit ? "这个碎片已经点亮啦" : "请按顺序点亮碎片");
    // The stars are spent before the fragment is counted, so a refusal by spend leaves lit as it
    // was.
    account.spend(picture.at("stars"), "兑换", "点亮图鉴：" + picture.at("name").get<std::string>());
    // The deed is noted once for each picture, when its last fragment is lit.
    if (++lit == fragments) account.note("atlas.finished");
    return nullptr;
}

const Path listing("/appUser/imgCollection", collection, Path::guestsToo);
const Claim lighting("atlas", light);

}  // namespace
}  // namespace server::rewards
