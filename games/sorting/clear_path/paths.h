#pragma once
// The paths, and the animals that stand at their ends. Paths find each other and their animals by touch.
#include "engine/draw/line.h"
#include "engine/world/round.h"
#include "games/kit/figure.h"
#include "games/sorting/clear_path/level.h"

namespace sorting::clear_path {

class CommandExpertItem;
class CommandExpertPathLine;
using Path = std::vector<Ref<CommandExpertPathLine>>;

class CommandExpertPathLine : public Component {
public:
    static constexpr float CHECK_RADIUS = 0.2f;

    Ref<Object> FirstPoint, EndPoint;  // the first one lies toward the exit
    Ref<Line> track, myLineRenderer;   // the way it takes, and what is drawn over that when it opens
    Path Parents, Childs;
    Ref<CommandExpertItem> MyItem;
    bool ConnectedToFirstPoint = false;  // open, and then for good

    void lay(Vec3 first, Vec3 end);
    bool PathIsClosed() const { return bool(MyItem); }
    void CheckConnectionStatus();  // opens it in a moment, if a neighbour lets through
    void PathCleared();            // its item leaves
    Path GetPath();                // from this line to the exit; empty while it is shut

    void created() override;
    void started() override;
    FIELDS(FirstPoint, EndPoint, track, myLineRenderer)

private:
    bool letsThrough() const { return ConnectedToFirstPoint && !PathIsClosed(); }
    void CheckEnd();
    void CheckParent();
    Routine CheckConnectionStatusEnum();
    void OpenThePath();
};

// It faces its own -z, so the viewer while it stands.
class CommandExpertItem : public Component {
public:
    CommandExpertItemColor Color = CommandExpertItemColor::Default;
    Ref<Figure> figure;
    Ref<Object> particle;  // shown when it sets off
    Path MyPaths;
    bool InBox = false, used = false;
    Round motion;  // ends whenever it is sent somewhere else

    Ref<CommandExpertPathLine> openLine() const;
    void wake();  // a line to it has opened
    void Click();

    void started() override;
    void pointerDown(const Pointer&) override { Click(); }
    FIELDS(Color, figure, particle)
};

}  // namespace sorting::clear_path
