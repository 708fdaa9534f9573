#pragma once
// The finger in the kitchen: it takes what it comes down on or slides onto, carries it and lets it go. Places
// are compared as the child sees them, however near or far things stand.
#include "engine/media/sound.h"

namespace action::restaurant {

class Touchable : public Component {
public:
    virtual void touched() = 0;  // with nothing in the hand
    FIELDS()
};

class Carried : public Touchable {
public:
    static inline Ref<Carried> inHand;

    void take();
    bool isOver(const Object& thing) const { return aim == thing; }  // which would take it

    void frame() override;
    FIELDS_OF(Touchable)

protected:
    virtual Ref<Object> goal() const = 0;  // what would take it where it is; it swells meanwhile
    virtual void letGo(const Ref<Object>& goal) = 0;

private:
    void aimAt(const Ref<Object>& goal);
    Ref<Object> aim;
};

// What the finger touches in this frame.
Ref<Touchable> touchedThing();

float distance(const Object& one, const Object& other);
float distance(const Object& one, Vec2 from, Vec2 to);  // to the line between these
void showChild(const Object& parent, int number);       // and no other
void showStage(const Object& thing, int number);        // the same for what looks otherwise once it is done
// On its own source, unless that is still playing.
void PlaySfx(const Component& on, const Sound& clip);

}  // namespace action::restaurant
