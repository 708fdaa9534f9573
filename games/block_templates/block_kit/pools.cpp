#include "games/block_templates/block_kit/pools.h"

#include "games/block_templates/block_kit/ui_animation.h"

namespace block_templates {

Pool makePool(Ref<Object> source, int initialSize, Ref<Object> parent, PoolBehaviour behaviour) {
    Pool::Rules rules{.restore = false, .backToParent = true};
    if (behaviour == PoolBehaviour::groupOpacity) rules.show = &setVisible;
    Pool pool(source, parent, rules);
    pool.fill(initialSize);
    return pool;
}

Ref<Object> CreatePoolContainer(Object& containerParent, std::string name) {
    Ref<Object> container = makeRectangle(std::move(name), containerParent);
    container->setOn(false);
    return container;
}

void ReturnObjectToPool(Object& object) {
    if (!Pool::giveBackToItsPool(object)) logWarning("[ObjectPool] {0} belongs to no pool", object.name);
}

void ReturnChildObjectsToPool(Object& parent) {
    const std::vector<Ref<Object>> children = parent.children();
    for (auto child = children.rbegin(); child != children.rend(); ++child) ReturnObjectToPool(**child);
}

Ref<Object> makeRectangle(std::string name, Object& parent, Vec2 size) {
    Ref<Object> made = makeObject(std::move(name), parent);
    Rectangle& rectangle = made->rectangle() ? *made->rectangle() : made->add<Rectangle>();
    rectangle.setSize(size);
    rectangle.setAnchoredPosition({0, 0});
    return made;
}

void stretchOverParent(Object& object) {
    object.rectangle()->setAnchors({0, 0}, {1, 1});
    object.rectangle()->setOffsets({0, 0}, {0, 0});
}

}  // namespace block_templates
