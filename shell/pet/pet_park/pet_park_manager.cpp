#include "shell/pet/pet_park/pet_park_manager.h"

namespace pet::pet_park {

namespace {
// The scenery and the poses come in two answers of one kind, each with the other's list empty.
template <class Value>
void takeUnlessEmpty(Value& kept, const Value& sent) {
    if (!sent.empty()) kept = sent;
}
}  // namespace

void PetParkManager::InitBgSkin(const std::string& json) {
    auto skin = fromJson<Answer<BgSkinConfig::BgSkinResult>>(json).result;
    takeUnlessEmpty(AttributeList, skin.attributeList);
    takeUnlessEmpty(PetAttributeList, skin.petAttributeList);
    takeUnlessEmpty(GameStatic::TimeType, skin.timeType);
}

void PetParkManager::InitSkinList(const std::string& json) {
    SkinList = fromJson<PetParkConfig::SkinListData>(json).result.list;
}

void PetParkManager::InitTypeDefaultSkin(const std::string& json) {
    TypeDefaultSkinList = fromJson<PetParkConfig::SkinListData>(json).result.list;
    auto first = std::ranges::find_if(TypeDefaultSkinList, &PetParkConfig::SkinList::whetherUnlocked);
    if (first != TypeDefaultSkinList.end()) GameStatic::SkinType = first->skinType;
}

void PetParkManager::InitSayHelloList(const std::string& json) {
    SayHelloList = fromJson<PetParkConfig::SayHelloListData>(json).result.list;
}

void PetParkManager::InitLoveList(const std::string& json) {
    LoveList = fromJson<PetParkConfig::LoveListData>(json).result.list;
}

void PetParkManager::InitParkLevelInformation(const std::string& json) {
    ParkLevelInformation = fromJson<PetParkConfig::ParkLevelInformationData>(json).result;
}

void PetParkManager::InitHelloContentCallOnId(const std::string& json) {
    HelloContentCallOnId = fromJson<PetParkConfig::HelloContentCallOnIdData>(json).result;
    takeUnlessEmpty(PetAttributeList, HelloContentCallOnId.petSkinItemList);
    takeUnlessEmpty(GameStatic::TimeType, HelloContentCallOnId.bgSkin.timeType);
}

void PetParkManager::Init3DModel(const std::string& json) {
    Model3DResult = fromJson<PetParkConfig::ThreeDConfiguration>(json).result;
}

std::string PetParkManager::GetTypeToUrl(BgSkinConfig::PetSkin skin) const {
    for (const auto& pose : PetAttributeList)
        if (pose.nameValue == enumNames<BgSkinConfig::PetSkin>[size_t(skin)]) return pose.img;
    return "";
}

}  // namespace pet::pet_park
