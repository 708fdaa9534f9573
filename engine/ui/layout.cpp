#include "engine/ui/layout.h"

#include "engine/device/window.h"
#include "engine/ui/canvas.h"

FIELDS_HERE(Layout)
FIELDS_HERE(LineLayout)
FIELDS_HERE(Row)
FIELDS_HERE(Column)
FIELDS_HERE(Grid)
FIELDS_HERE(SafeArea)
FIELDS_HERE(WholeCanvas)

namespace {
struct Member {
    Ref<Component> owner;
    Arranger* arranger;
};
std::vector<Member> members;

int depthOf(const Object& object) {
    int depth = 0;
    for (const Object* at = &object; at; at = at->parent().get()) depth++;
    return depth;
}

void layOut(const Object* top) {
    struct Turn {
        int depth;
        Ref<Component> owner;
        Arranger* arranger;
    };
    std::vector<Turn> turns;
    std::erase_if(members, [](auto& one) { return !one.owner || !one.owner->active(); });
    for (auto& [owner, arranger] : members)
        if (arranger->arranges() && (!top || owner->object().isBelow(*top)))
            turns.push_back({depthOf(owner->object()), owner, arranger});
    std::stable_sort(turns.begin(), turns.end(), [](auto& a, auto& b) { return a.depth < b.depth; });
    for (auto& turn : turns) guarded(*turn.owner, "spread", [&] { turn.arranger->spread(); });
    for (size_t i = turns.size(); i-- > 0;)
        guarded(*turns[i].owner, "arrange", [&] { turns[i].arranger->arrange(); });
}

PhaseHook arrangeAll(Phase::layout, 0, [] { layOut(nullptr); });
PhaseHook arrangeScene(Phase::sceneLoaded, 0,
                       [] { layOut(nullptr); });  // so that started() finds all in its place

Vec2 sizeOf(const Rectangle& child) { return child.size() * flat(child.object().localScale()); }

// Puts a child's lower left corner to a place in its parent.
void place(Rectangle& child, Vec2 corner) {
    Vec2 at = corner + sizeOf(child) * child.pivot();
    Vec3 old = child.object().localPosition();
    if (!same(flat(old), at)) child.object().setLocalPosition(deep(at, old.z));
}
}  // namespace

void layOutNow(Object& object) { layOut(&object); }

void Arranger::join(Component& self) {
    std::erase_if(members, [&](auto& one) { return one.arranger == this; });
    members.push_back({self, this});
}

std::vector<Rectangle*> Layout::shownChildren() const {
    std::vector<Rectangle*> children;
    for (Object* child : object().childList())
        if (child->on() && !child->doomed() && child->rectangle()) children.push_back(child->rectangle());
    return children;
}

Bounds2D Layout::inside() const {
    Bounds2D area = object().rectangle()->area();
    return {area.min + Vec2(padding.x, padding.y), area.max - Vec2(padding.z, padding.w)};
}

void Layout::grow(Vec2 needed) const {
    Rectangle& own = *object().rectangle();
    Vec2 size = own.size();
    if (growX) size.x = needed.x + padding.x + padding.z;
    if (growY) size.y = needed.y + padding.y + padding.w;
    if (!same(size, own.size())) own.setSize(size);
}

void LineLayout::spread() {
    std::vector<Rectangle*> children = shownChildren();
    if (children.empty() || (!even && !stretch)) return;
    const int x = along(), y = 1 - x;
    Vec2 room = inside().size();
    float each = (room[x] - spacing * float(children.size() - 1)) / float(children.size());
    for (Rectangle* child : children) {
        Vec2 size = child->size();
        if (even) size[x] = std::max(each, 0.0f);
        if (stretch) size[y] = room[y];
        if (!same(size, child->size())) child->setSize(size);
    }
}

void LineLayout::arrange() {
    std::vector<Rectangle*> children = shownChildren();
    const int x = along(), y = 1 - x;
    Vec2 needed(0);
    for (Rectangle* child : children) {
        Vec2 size = sizeOf(*child);
        needed[x] += size[x] + spacing;
        needed[y] = std::max(needed[y], size[y]);
    }
    if (!children.empty()) needed[x] -= spacing;
    grow(needed);

    Bounds2D room = inside();
    bool fromHigh = x == 1;  // columns run downward
    float at = room.min[x] + (room.size() - needed)[x] * align[x];
    if (fromHigh) at += needed[x];
    for (Rectangle* child : children) {
        Vec2 size = sizeOf(*child), corner;
        corner[y] = room.min[y] + (room.size() - size)[y] * align[y];
        corner[x] = fromHigh ? at - size[x] : at;
        at += fromHigh ? -size[x] - spacing : size[x] + spacing;
        place(*child, corner);
    }
}

void Grid::arrange() {
    std::vector<Rectangle*> children = shownChildren();
    int count = int(children.size());
    Vec2 step = glm::max(cell + spacing, Vec2(1e-3f)), room = inside().size() + spacing;
    auto fitting = [&](int axis) { return std::max(int((room[axis] + 0.001f) / step[axis]), 1); };
    auto lines = [&](int perLine) { return (count + perLine - 1) / perLine; };
    int across = columns > 0 ? columns : rows > 0 ? lines(rows) : downFirst ? lines(fitting(1)) : fitting(0);
    int down = columns > 0 ? lines(columns) : rows > 0 ? rows : downFirst ? fitting(1) : lines(fitting(0));
    across = std::max(columns > 0 ? across : std::min(across, count), 1);
    down = std::max(rows > 0 ? down : std::min(down, count), 1);

    Vec2 needed = count ? Vec2(across, down) * step - spacing : Vec2(0);
    grow(needed);
    Bounds2D area = inside();
    Vec2 corner = area.min + (area.size() - needed) * align;
    for (int i = 0; i < count; i++) {
        int x = downFirst ? i / down : i % across, y = downFirst ? i % down : i / across;
        if (!fromBottom) y = down - 1 - y;
        if (!same(children[i]->size(), cell)) children[i]->setSize(cell);
        place(*children[i], corner + Vec2(x, y) * step);
    }
}

void SafeArea::spread() {
    Ref<Canvas> canvas = canvasOf(object());
    if (!canvas || canvas->kind == Canvas::Kind::world) return;
    Bounds2D safe = safeArea();
    float scale = canvas->scale();
    Vec2 low = safe.min / scale, high = (safe.max - screenSize()) / scale;
    Rectangle& own = *object().rectangle();
    low = {left ? low.x : 0, bottom ? low.y : 0};
    high = {right ? high.x : 0, top ? high.y : 0};
    if (!same(own.offsetMin(), low) || !same(own.offsetMax(), high)) own.setOffsets(low, high);
}

void WholeCanvas::spread() {
    Ref<Canvas> canvas = canvasOf(object());
    Ref<Object> above = object().parent();
    if (!canvas || !above || !above->rectangle()) return;
    Bounds2D sheet = canvas->object().rectangle()->area(), frame = above->rectangle()->area();
    Vec2 low = localPoint(*above, canvas->object(), sheet.min),
         high = localPoint(*above, canvas->object(), sheet.max);
    Rectangle& own = *object().rectangle();
    if (own.anchorMin() != Vec2(0) || own.anchorMax() != Vec2(1)) own.setAnchors({0, 0}, {1, 1});
    low -= frame.min;
    high -= frame.max;
    if (!same(own.offsetMin(), low) || !same(own.offsetMax(), high)) own.setOffsets(low, high);
}
