#include "games/sorting/goods_triple/injection.h"

namespace sorting::goods_triple {
void Injected::letGo() {
    for (auto& end : std::exchange(subscriptions, {})) end();
    _timerDelayer.end();
}

GoodsTripleContext::GoodsTripleContext(Component& host) : host(host) { InstallBorrowed(*this); }

GoodsTripleContext::GoodsTripleContext(const GoodsTripleContext& parent)
    : host(parent.host), _objectsMap(parent._objectsMap) {
    for (auto& [type, entry] : _objectsMap) entry.owned.reset();
    InstallBorrowed(*this);
}

void GoodsTripleContext::ApplyInstall() {
    auto injector = Get<GoodsTripleInjector>();
    for (auto& [type, entry] : _objectsMap)
        if (entry.injected && !entry.object.expired()) injector->Inject(*entry.injected);
}

std::shared_ptr<void> GoodsTripleContext::Get(std::type_index type) const {
    auto found = _objectsMap.find(type);
    if (found == _objectsMap.end()) throw std::out_of_range(std::string("not installed: ") + type.name());
    return found->second.object.lock();
}

void GoodsTripleContext::Dispose() {
    // One of them may uninstall others as it ends.
    for (auto& [type, entry] : std::map(_objectsMap))
        if (_objectsMap.contains(type) && entry.injected && !entry.object.expired())
            entry.injected->Dispose();
    _objectsMap.clear();
}

void GoodsTripleInjector::Inject(Injected& value) const {
    value.host = _context.host;
    for (auto& fill : value.marked) fill(_context);
}

void GoodsTripleObservable::SetChanged() {
    IsChanged = true;
    _observers();
}

void GoodsTripleObservable::SetChangedAndCommit() {
    SetChanged();
    Commit();
}

void GoodsTripleObservable::AddObserver(Component& observer, std::function<void()> changed) {
    RemoveObserver(observer);
    _observers.add(observer, std::move(changed));
}
}  // namespace sorting::goods_triple
