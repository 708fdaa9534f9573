#include "engine/ui/dropdown.h"

#include "engine/device/window.h"
#include "engine/ui/canvas.h"
#include "engine/ui/fill_list.h"
#include "engine/ui/parts/takes_input.h"
#include "engine/ui/scroll_view.h"

FIELDS_HERE(Dropdown)

namespace {
constexpr float gap = 26;  // between the field and its list
}

void Dropdown::set(int number) {
    int before = chosen;
    setSilently(number);
    if (chosen != before) onChange(chosen);
}

void Dropdown::setSilently(int number) {
    chosen = std::clamp(number, 0, std::max(int(options.size()) - 1, 0));
    showLabel();
}

void Dropdown::setOptions(std::vector<std::string> now) {
    options = std::move(now);
    setSilently(chosen);
    if (isOpen()) fillRows();
}

void Dropdown::showLabel() {
    if (label) label->text = size_t(chosen) < options.size() ? options[chosen] : "";
}

void Dropdown::pointerClick(const Pointer&) {
    if (!canUse()) return;
    if (isOpen()) close();
    else open();
}

void Dropdown::fillRows() {
    fillList(*rows, row, options, [this](Object& one, const std::string& option, int number) {
        one.getBelow<Text>(true)->text = option;
        if (Ref<Object> mark = one.find("Mark")) mark->setOn(number == chosen);
        Ref<Button> button = one.get<Button>();
        button->onClick.removeAllOf(*this);
        button->onClick.add(*this, [this, number] {
            close();
            set(number);
        });
    });
    layOutNow(*list);
}

void Dropdown::open() {
    Ref<Canvas> canvas = canvasOf(object());
    if (isOpen() || !canvas || !list || !rows || !row || options.empty()) return;
    // Above everything else on its canvas, with a sheet between that closes it.
    Object& catcher = *makeObject("Outside", Ref<Object>(canvas->object()));
    outside = catcher;
    catcher.add<TouchArea>();
    catcher.rectangle()->setAnchors({0, 0}, {1, 1});
    catcher.rectangle()->setOffsets({0, 0}, {0, 0});
    catcher.add<Button>().onClick.add(*this, [this] {
        close();
        ignoreSecondTap();  // it would press what lies behind
    });
    list->setParent(Ref<Object>(canvas->object()));

    Rectangle &box = *list->rectangle(), &inner = *rows->rectangle();
    box.setAnchors(Vec2(0.5f), Vec2(0.5f));
    box.setSize({object().rectangle()->width(), highest});
    list->setOn(true);
    ignoreSecondTap();  // it would close the list again
    fillRows();
    float edges = box.height() - rows->parent()->rectangle()->height();
    float scale = object().scale().y, distance = gap * scale;
    Bounds2D own = object().rectangle()->worldArea(), sheet = canvas->object().rectangle()->worldArea();
    float roomBelow = own.min.y - sheet.min.y - 2 * distance,
          roomAbove = sheet.max.y - own.max.y - 2 * distance;
    float wanted = std::min(inner.height() + edges, highest) * scale;
    bool below = wanted <= roomBelow || roomBelow >= roomAbove;
    float height = std::min(wanted, below ? roomBelow : roomAbove);
    box.setHeight(height / scale);
    if (Ref<ScrollView> view = list->get<ScrollView>()) view->reveal(rows->child(chosen));
    float lower = below ? own.min.y - distance - height : own.max.y + distance;
    list->setPosition(Vec3(own.center().x, lower + height * box.pivot().y, object().position().z));
}

void Dropdown::close() {
    if (!isOpen()) return;
    destroy(outside);
    outside = nullptr;
    if (!list) return;
    list->setParent(Ref<Object>(object()));
    list->setOn(false);
}

void Dropdown::disabled() {
    Control::disabled();
    close();
}
