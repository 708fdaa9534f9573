#pragma once
#include "engine/world/component.h"

namespace shooting::missile_dodge {

enum class E_M_ItemType { Coin, Shield };

// Lies in the air until the plane takes it or has left it behind. A coin then flies to where coins are
// counted.
class E_M_ItemController : public Component {
public:
    E_M_ItemType itemType = E_M_ItemType::Coin;

    void enabled() override { taken = false; }
    void frame() override;
    void overlapEnter(const Overlap& hit) override;
    FIELDS(itemType)

private:
    Routine fly();

    bool taken = false;
};

class E_M_CloudController : public Component {
public:
    void frame() override;
    FIELDS()
};

}  // namespace shooting::missile_dodge
