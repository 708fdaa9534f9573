#pragma once
#include "core/media/bg_skin_config.h"
#include "core/media/vector_anim.h"

namespace pet::pet_park {

// One layer of the flat park: a picture or a vector animation. Of several the last one counts, and one that
// can't be had leaves the layer as it was.
class ComBgSkinItem : public Component {
public:
    Ref<VectorAnimPlayer> PlayerV2;

    void SetBgSkinItem(const BgSkinConfig::AttributeList& atr);
    FIELDS(PlayerV2)

private:
    Routine GetAnimator(std::string name, std::string url);
    Routine GetTextureLoad(std::string name, std::string url);

    int latest = 0;
};

// The flat park's scenery and the food bowl.
class PetBgSkinState : public Component {
public:
    std::vector<Ref<ComBgSkinItem>> BgSkinTrans;  // their objects bear the server's names
    Ref<Object> Bowl, BowlNull;

    void InitBgSkinState();
    void InitOtherBgSkinState();
    void InitBgSkinPanel(const std::vector<BgSkinConfig::AttributeList>& bgSkinItemList);
    void InitBgBowlState(bool isNull);
    FIELDS(BgSkinTrans, Bowl, BowlNull)

private:
    Ref<ComBgSkinItem> FindObjImages(const std::string& name) const;
};

}  // namespace pet::pet_park
