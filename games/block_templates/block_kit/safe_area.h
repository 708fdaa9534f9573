#pragma once
#include "engine/ui/layout.h"

namespace block_templates {

// The engine's safe area, but for the one phone whose margins dot connect knows by itself.
class AdjustRectForSafeArea : public SafeArea {
public:
    void spread() override;
    FIELDS_OF(SafeArea)
};

}  // namespace block_templates
