#pragma once
#include "core/state/singletons.h"
#include "shell/pet/pet_park/pet_park_config.h"

namespace pet::pet_park {

// The last answer of each kind, for both parks. One that can't be read throws, and changes nothing.
class PetParkManager : public Singleton<PetParkManager> {
public:
    std::vector<BgSkinConfig::AttributeList> AttributeList;     // the own park's layers
    std::vector<BgSkinConfig::AttributeList> PetAttributeList;  // the poses of the pet that shows
    std::vector<PetParkConfig::SayHelloList> SayHelloList;
    PetParkConfig::ParkLevelInformationResult ParkLevelInformation;
    PetParkConfig::HelloContentCallOnIdResult HelloContentCallOnId;
    std::vector<PetParkConfig::LoveList> LoveList;
    std::vector<PetParkConfig::SkinList> SkinList, TypeDefaultSkinList;
    PetParkConfig::Model3DResult Model3DResult;

    void InitBgSkin(const std::string& json);
    void InitSkinList(const std::string& json);
    void InitTypeDefaultSkin(const std::string& json);
    void InitSayHelloList(const std::string& json);
    void InitLoveList(const std::string& json);
    void InitParkLevelInformation(const std::string& json);
    void InitHelloContentCallOnId(const std::string& json);
    void Init3DModel(const std::string& json);

    std::string GetTypeToUrl(BgSkinConfig::PetSkin skin) const;  // empty for a pose that the pet lacks
};

}  // namespace pet::pet_park
