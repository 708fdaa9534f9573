#include "engine/device/app.h"
#include "engine/world/component.h"

// The whole of a second copy of the app: it says that there is a first one, and ends.
class AlreadyOpen : public Component {
public:
    static constexpr float longest = 15;  // seconds

    void started() override { after(longest, quitApp); }
    void leave() { quitApp(); }
    FIELDS(leave)
};
