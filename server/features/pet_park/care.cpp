// Looking after the pet: each deed leaves a heart, and collected hearts raise the park's level.
#include <algorithm>

#include "server/features/pet_park/park.h"

namespace server::pet_park {

bool trainedToday(Call& call) { return call.account().countToday("round") > 0; }

std::string askedDeed(Call& call) {
    std::string type = call.text("interactionType");
    if (type != "eat" && type != "clean" && type != "play") refuse("宠物不会这个");
    return type;
}

void requireTraining(Call& call) {
    if (!trainedToday(call)) refuse("训练完再来找我吧");
}

// Each level takes `levelStep` more than the one before.
int loveFor(Call& call, int rank) {
    const int first = call.data("pet").at("firstLevel"), step = call.data("pet").at("levelStep");
    return (rank - 1) * first + (rank - 1) * (rank - 2) / 2 * step;
}

int rankOf(Call& call, const PetPark& park) {
    int rank = 1;
    while (park.love >= loveFor(call, rank + 1)) ++rank;
    return rank;
}

void leaveHeart(Call& call, PetPark& park, const std::string& type) {
    park.hearts.push_back(
        {std::to_string(++park.heartsMade), type, call.data("pet").at("love").at(type), call.now});
}

namespace {

Json parkLevelInformation(Call& call) {
    letNeighbourDropBy(call);
    const PetPark& park = parkOf(call);
    const int rank = rankOf(call, park);
    const auto left = [&](const char* deed) {
        return std::max(timesADay - call.account().countToday(deed), 0);
    };
    return {{"todayWhetherOneRoundTrain", trainedToday(call)},
            {"todayVisitCount", left("pet.visit")},
            {"todayFeedCount", left("pet.feed")},
            {"todayCleanCount", left("pet.clean")},
            {"todayIntimacyCount", left("pet.play")},
            {"rank", rank},
            {"currentLove", park.love},
            {"superiorLove", loveFor(call, rank + 1)},
            {"nickName", call.account().state<Profile>().nickName},
            {"course", courseOfTheDay(call)}};
}

Json userPetInteraction(Call& call) {
    const std::string type = askedDeed(call);
    requireTraining(call);
    call.account().daily(type == "eat" ? "pet.feed" : "pet." + type, timesADay, "今天已经做过啦，明天再来吧");
    leaveHeart(call, parkOf(call), type);
    return nullptr;
}

Json loveList(Call& call) {
    Json list = Json::array();
    for (const Heart& heart : parkOf(call).hearts)
        list.push_back({{"id", heart.id},
                        {"uid", call.account().uid},
                        {"createTime", timeText(heart.time)},
                        {"interactionType", heart.type},
                        {"loveNum", heart.love},
                        {"whetherCollect", false}});
    return {{"list", list}};
}

Json collectHearts(Call& call) {
    PetPark& park = parkOf(call);
    const auto heart = std::ranges::find(park.hearts, call.text("interactionRecordId"), &Heart::id);
    if (heart == park.hearts.end()) refuse("这颗爱心已经收集过啦");
    park.love += heart->love;
    park.hearts.erase(heart);
    call.account().note("pet.heart");
    return loveList(call);
}

const Path paths[] = {
    {"/appUser/parkLevelInformation", parkLevelInformation},
    {"/appUser/userPetInteraction", userPetInteraction},
    {"/appUser/loveList", loveList},
    {"/appUser/collectHearts", collectHearts},
};

}  // namespace
}  // namespace server::pet_park
