#include "engine/ui/parts/score_text.h"

void ScoreText::draw(Painter& painter, Bounds2D area) {
    size_t colon = std::min(text.find("："), text.find(": "));
    if (colon == text.npos) return Text::draw(painter, area);
    std::string_view all = text, rest = all.substr(colon + (text[colon] == ':' ? 2 : 3));
    float width = area.size().x;
    TextStyle look{
        .font = font, .size = size, .tags = tags, .outline = outline, .outlineColor = outlineColor};
    number.set(rest, look, {0, 0});
    if (number.size().x > width) {
        look.size *= width / number.size().x;
        number.set(rest, look, {0, 0});
    }
    label.set(all.substr(0, colon), {.size = labelSize, .tags = tags}, {0, 0});
    float height = labelSize + gap + look.size, top = area.center().y + height / 2;
    painter.text(label, {area.center().x, top - labelSize / 2}, labelColor * Color::white.withAlpha(color.a));
    painter.text(number, {area.center().x, top - height + look.size / 2}, color);
}
