#pragma once
// The things on the farm's screen, and where their pictures and sounds come from.
#include "engine/base/json.h"
#include "engine/draw/animator.h"
#include "engine/media/sound.h"
#include "engine/ui/image.h"
#include "engine/world/tween.h"

namespace match::triple_merge {

constexpr float glideTime = 0.2f;

// An item, a tool or a cow.
class TF_Jew : public Component {
public:
    Ref<Image> sp;

    void SetZoom(bool isZoom);  // pulses
    void DelayShow();           // when what glides to its place has arrived
    void glideTo(Vec3 place, float size);
    void walkTo(Vec3 place);
    void open();
    void mergeInto(Vec3 place);
    void floatAway();
    FIELDS(sp)

private:
    Tween mySeq;
};

struct FarmLooks {
    struct NamedPicture {
        std::string name;
        Picture picture;
        RECORD(name, picture)
    };
    struct NamedSound {
        std::string name;
        Sound clip;
        RECORD(name, clip)
    };
    std::vector<NamedPicture> pieces;  // "j" and a code, "g" and the number of a piece of ground
    std::vector<NamedSound> SoundList;
    RECORD(pieces, SoundList)

    Picture picture(const std::string& name) const;
    Picture pictureOf(int code) const;
    Sound LoadClips(const std::string& name) const;
};

class TF_Resources : public Component {
public:
    Data<FarmLooks> looks;
    Ref<TF_Jew> piece;
    Ref<Object> Explodeanim;

    Ref<TF_Jew> makePiece(int code, Object& parent, Vec3 place, float size = 1) const;
    void explodeAt(Vec3 place) const;
    void PlaySfx(const std::string& name) const { playOnce(looks->LoadClips(name)); }
    FIELDS(looks, piece, Explodeanim)
};

}  // namespace match::triple_merge
