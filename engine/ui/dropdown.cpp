#include "engine/ui/dropdown.h"

#include "engine/device/window.h"
#include "engine/ui/canvas.h"
#include "engine/ui/fill_list.h"
#include "engine/ui/image.h"

FIELDS_HERE(Dropdown)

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
    list->setOn(true);
    fillRows();

    // Above everything else on its canvas, with a sheet between that closes it.
    Object& catcher = *makeObject("Outside", Ref<Object>(canvas->object()));
    outside = catcher;
    catcher.add<Image>().color = Color::clear;
    catcher.rectangle()->setAnchors({0, 0}, {1, 1});
    catcher.rectangle()->setOffsets({0, 0}, {0, 0});
    catcher.add<Button>().onClick.add(*this, [this] { close(); });
    list->setParent(Ref<Object>(canvas->object()));

    Rectangle &box = *list->rectangle(), &inner = *rows->rectangle();
    float edges = box.height() - rows->parent()->rectangle()->height();
    box.setHeight(std::min(inner.height() + edges, highest));
    Area own = object().rectangle()->worldArea(), sheet = canvas->object().rectangle()->worldArea();
    float height = box.worldArea().size().y, gap = (own.max.y - own.min.y) * 0.2f;
    bool below = own.min.y - gap - height >= sheet.min.y || own.center().y > sheet.center().y;
    Vec3 place = list->position();
    float lower = below ? own.min.y - gap - height : own.max.y + gap;
    list->setPosition(Vec3(place.x, lower + height * box.pivot().y, place.z));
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
