#include "engine/ui/text.h"

FIELDS_HERE(Text)

namespace {
constexpr float shrinkStep = 0.94f;
}

TextStyle Text::style() const {
    return {.font = font,
            .size = size,
            .align = align,
            .vertical = vertical,
            .lineSpacing = lineSpacing,
            .letterSpacing = letterSpacing,
            .wrap = wrap,
            .tags = tags,
            .outline = outline,
            .outlineColor = outlineColor,
            .shadow = shadow,
            .shadowBlur = shadowBlur,
            .shadowColor = shadowColor};
}

float Text::preferredWidth() const { return ::preferredWidth(text, style()); }
float Text::preferredHeight(float width) const { return ::preferredHeight(text, style(), width); }

const TextLayout& Text::laidOut(Vec2 box) {
    TextStyle look = style();
    if (smallest > 0 && smallest < size) {
        if (fittedText != text || fittedBox != box || fittedFrom != size) {
            fittedText = text;
            fittedBox = box;
            fittedFrom = fittedSize = size;
            for (;; fittedSize = std::max(fittedSize * shrinkStep, smallest)) {
                look.size = fittedSize;
                layout.set(text, look, box);
                Vec2 needed = layout.size();
                if (fittedSize <= smallest || (needed.x <= box.x + 0.5f && needed.y <= box.y + 0.5f)) break;
            }
        }
        look.size = fittedSize;
    }
    layout.set(text, look, box);
    return layout;
}

Bounds2D Text::inside() const {
    Bounds2D area = object().rectangle()->area();
    return {area.min + Vec2(padding.x, padding.y), area.max - Vec2(padding.z, padding.w)};
}

Vec2 Text::caret(int letter) {
    Bounds2D area = inside();
    return laidOut(area.size()).caret(letter) + area.center();
}

int Text::letterAt(Vec2 place) {
    Bounds2D area = inside();
    return laidOut(area.size()).letterAt(place - area.center());
}

int Text::letterCount() { return laidOut(inside().size()).letterCount(); }

void Text::arrange() {
    Rectangle& own = *object().rectangle();
    Vec2 now = own.size(), fit = now, free(padding.x + padding.z, padding.y + padding.w);
    if (growX) {
        fit.x = std::ceil(preferredWidth()) + free.x;
        if (widest > 0) fit.x = std::min(fit.x, widest);
    }
    if (growY) fit.y = std::ceil(preferredHeight(fit.x - free.x)) + free.y;
    if (!same(fit, now)) own.setSize(fit);
}

void Text::draw(Painter& painter, Bounds2D) {
    if (text.empty() || color.a <= 0) return;
    Bounds2D area = inside();
    painter.text(laidOut(area.size()), area.center(), color);
}
