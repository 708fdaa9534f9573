#include "core/session/preschool_class_manager.h"
#include "engine/world/world.h"

// Takes the grating that it sits on away, unless the server wants one in the preschool class.
class PreschoolRasterCtr : public Component {
public:
    void created() override {
        if (PreschoolClassManager::GetInstance().PreschoolClassroomResult.whetherShowGrating) return;
        object().setOn(false);  // or it would still begin to fetch its pictures
        destroy(object());
    }
    FIELDS()
};
