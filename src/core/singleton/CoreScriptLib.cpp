/*
 * Keeps one table from core classes to the proxies that replace them, filled and emptied by the
 * proxies' own constructors and destructors.
 */
#include "core/singleton/CoreScriptLib.h"

#include <stdexcept>
#include <unordered_map>

namespace {

/// Describes code, like the table of component classes, and so belongs to the process.
std::unordered_map<std::type_index, const CoreScriptLib::CoreScriptProxy*>& Proxies() {
    // Built at first use, so static proxies in other .cpp files can register in any order. It is
    // complete before a proxy's constructor ends, and so outlives static proxies.
    static std::unordered_map<std::type_index, const CoreScriptLib::CoreScriptProxy*> proxies;
    return proxies;
}

}  // namespace

CoreScriptLib::CoreScriptProxy::CoreScriptProxy(std::type_index coreClass, const Engine::ComponentClass* proxyClass,
                                                MakeAsset makeAsset)
    : _coreClass(coreClass), _proxyClass(proxyClass), _makeAsset(makeAsset) {
    // A refused emplace keeps the first entry, and the throw prevents the destructor from erasing
    // it.
    if (!Proxies().emplace(coreClass, this).second)
        throw std::logic_error(std::string("Two classes replace ") + coreClass.name());
}

CoreScriptLib::CoreScriptProxy::~CoreScriptProxy() {
    Proxies().erase(_coreClass);
}

const CoreScriptLib::CoreScriptProxy* CoreScriptLib::Find(std::type_index coreClass) {
    const auto found = Proxies().find(coreClass);
    return found == Proxies().end() ? nullptr : found->second;
}

const Engine::ComponentClass& CoreScriptLib::Replacement(const Engine::ComponentClass& coreClass) {
    const CoreScriptProxy* const proxy = Find(*coreClass.type);
    return proxy ? *proxy->_proxyClass : coreClass;
}
