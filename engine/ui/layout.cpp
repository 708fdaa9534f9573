#include "engine/ui/layout.h"

#include "engine/device/window.h"
#include "engine/ui/canvas.h"

FIELDS_HERE(Layout)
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
    for (size_t i = turns.size(); i-- > 0;) guarded(*turns[i].owner, "arrange", [&] { turns[i].arranger->arrange(); });
}

PhaseHook arrangeAll(Phase::layout, 0, [] { layOut(nullptr); });
PhaseHook arrangeScene(Phase::sceneLoaded, 0, [] { layOut(nullptr); });  // so that started() finds all in its place

Vec2 sizeOf(const Rectangle& child) { return child.size() * flat(child.object().localScale()); }

// Puts a child's lower left corner to a place in its parent.
void place(Rectangle& child, Vec2 corner) {
    Vec2 at = corner + sizeOf(child) * child.pivot();
    Vec3 old = child.object().localPosition();
    if (!same(flat(old), at)) child.object().setLocalPosition(deep(at, old.z));
}

// A line of children along one axis.
struct Line {
    int along;
    const Layout& layout;
    float spacing;
    bool even, stretch, backward;

    void spread(const std::vector<Rectangle*>& children, Vec2 room) const {
        if (children.empty() || (!even && !stretch)) return;
        float each = (room[along] - spacing * float(children.size() - 1)) / float(children.size());
        for (Rectangle* child : children) {
            Vec2 size = child->size();
            if (even) size[along] = std::max(each, 0.0f);
            if (stretch) size[1 - along] = room[1 - along];
            if (!same(size, child->size())) child->setSize(size);
        }
    }
    Vec2 needed(const std::vector<Rectangle*>& children) const {
        Vec2 all(0);
        for (Rectangle* child : children) {
            Vec2 size = sizeOf(*child);
            all[along] += size[along] + spacing;
            all[1 - along] = std::max(all[1 - along], size[1 - along]);
        }
        if (!children.empty()) all[along] -= spacing;
        return all;
    }
    void arrange(const std::vector<Rectangle*>& children, Area room, Vec2 needed) const {
        // Columns run downward.
        bool fromHigh = (along == 1) != backward;
        Vec2 left = room.size() - needed;
        float at = room.min[along] + left[along] * layout.align[along];
        if (fromHigh) at += needed[along];
        for (Rectangle* child : children) {
            Vec2 size = sizeOf(*child), corner;
            corner[1 - along] = room.min[1 - along] + (room.size() - size)[1 - along] * layout.align[1 - along];
            corner[along] = fromHigh ? at - size[along] : at;
            at += fromHigh ? -size[along] - spacing : size[along] + spacing;
            place(*child, corner);
        }
    }
};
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

Area Layout::inside() const {
    Area area = object().rectangle()->area();
    return {area.min + Vec2(padding.x, padding.y), area.max - Vec2(padding.z, padding.w)};
}

void Layout::grow(Vec2 needed) const {
    Rectangle& own = *object().rectangle();
    Vec2 size = own.size();
    if (growX) size.x = needed.x + padding.x + padding.z;
    if (growY) size.y = needed.y + padding.y + padding.w;
    if (!same(size, own.size())) own.setSize(size);
}

#define LINE(along) Line{along, *this, spacing, even, stretch, backward}

void Row::spread() { LINE(0).spread(shownChildren(), inside().size()); }
void Row::arrange() {
    std::vector<Rectangle*> children = shownChildren();
    Vec2 needed = LINE(0).needed(children);
    grow(needed);
    LINE(0).arrange(children, inside(), needed);
}

void Column::spread() { LINE(1).spread(shownChildren(), inside().size()); }
void Column::arrange() {
    std::vector<Rectangle*> children = shownChildren();
    Vec2 needed = LINE(1).needed(children);
    grow(needed);
    LINE(1).arrange(children, inside(), needed);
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
    Area area = inside();
    Vec2 corner = area.min + (area.size() - needed) * align;
    for (int i = 0; i < count; i++) {
        int x = downFirst ? i / down : i % across, y = downFirst ? i % down : i / across;
        if (fromRight) x = across - 1 - x;
        if (!fromBottom) y = down - 1 - y;
        if (!same(children[i]->size(), cell)) children[i]->setSize(cell);
        place(*children[i], corner + Vec2(x, y) * step);
    }
}

void SafeArea::spread() {
    Ref<Canvas> canvas = canvasOf(object());
    if (!canvas || canvas->kind == Canvas::Kind::world) return;
    Area safe = safeArea();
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
    Area sheet = canvas->object().rectangle()->area(), frame = above->rectangle()->area();
    Vec2 low = localPoint(*above, canvas->object(), sheet.min), high = localPoint(*above, canvas->object(), sheet.max);
    Rectangle& own = *object().rectangle();
    if (own.anchorMin() != Vec2(0) || own.anchorMax() != Vec2(1)) own.setAnchors({0, 0}, {1, 1});
    low -= frame.min;
    high -= frame.max;
    if (!same(own.offsetMin(), low) || !same(own.offsetMax(), high)) own.setOffsets(low, high);
}
