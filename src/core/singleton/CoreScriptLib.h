#pragma once

#include <concepts>
#include <memory>
#include <type_traits>
#include <typeindex>
#include <vector>

#include "engine/assets/Asset.h"
#include "engine/object/SceneObject.h"

/// Attaches, finds and makes core classes, so that a replacement class can stand in for one of them.
class CoreScriptLib {
public:
    /// Declares that a class replaces a core class that it derives from; in the replacement's .cpp file:
    ///
    ///     static const CoreScriptLib::CoreScriptProxy proxy = CoreScriptLib::CoreScriptProxy::Of<UIManager,
    ///     OwnUIManager>();
    ///
    /// It holds while the object lives. A second replacement for one class throws std::logic_error.
    class CoreScriptProxy {
    public:
        template <class Core, std::derived_from<Core> Proxy>
        static CoreScriptProxy Of() {
            if constexpr (std::is_base_of_v<Engine::Component, Core>) {
                static const Engine::ComponentClass& proxyClass = Engine::ComponentClass::Register<Proxy>();
                return {typeid(Core), &proxyClass, nullptr};
            } else {
                return {typeid(Core), nullptr,
                        [] { return std::shared_ptr<Engine::Asset>(std::make_shared<Proxy>()); }};
            }
        }
        ~CoreScriptProxy();
        CoreScriptProxy(const CoreScriptProxy&) = delete;
        CoreScriptProxy& operator=(const CoreScriptProxy&) = delete;

    private:
        friend class CoreScriptLib;
        using MakeAsset = std::shared_ptr<Engine::Asset> (*)();
        CoreScriptProxy(std::type_index coreClass, const Engine::ComponentClass* proxyClass, MakeAsset makeAsset);

        std::type_index _coreClass;
        const Engine::ComponentClass* _proxyClass;
        MakeAsset _makeAsset;
    };

    /// The class that stands for T.
    template <std::derived_from<Engine::Component> T>
    static const Engine::ComponentClass& GetCoreScriptType() {
        return Replacement(Engine::ComponentClass::Of<T>());
    }

    static Engine::Component& AddCoreScriptComponent(Engine::SceneObject& object,
                                                     const Engine::ComponentClass& coreClass) {
        return object.Add(Replacement(coreClass));
    }
    template <std::derived_from<Engine::Component> T>
    static T& AddCoreScriptComponent(Engine::SceneObject& object) {
        return static_cast<T&>(AddCoreScriptComponent(object, Engine::ComponentClass::Of<T>()));
    }

    // A replacement is found as the class that it replaces. On a scene object, or on that of a component.
    template <std::derived_from<Engine::Component> T>
    static T* GetCoreScriptComponent(const Engine::SceneObject& object) {
        return object.Get<T>();
    }
    template <std::derived_from<Engine::Component> T>
    static T* GetCoreScriptComponent(const Engine::Component& component) {
        return component.Get<T>();
    }
    template <std::derived_from<Engine::Component> T>
    static std::vector<T*> GetCoreScriptComponentsInChildren(const Engine::SceneObject& object) {
        return object.GetAllInChildren<T>();
    }
    template <std::derived_from<Engine::Component> T>
    static std::vector<T*> GetCoreScriptComponentsInChildren(const Engine::Component& component) {
        return component.GetObject().GetAllInChildren<T>();
    }

    /// A new data asset.
    template <std::derived_from<Engine::Asset> T>
    static std::shared_ptr<T> CreateInstance() {
        const CoreScriptProxy* const proxy = Find(typeid(T));
        return proxy ? std::static_pointer_cast<T>(proxy->_makeAsset()) : std::make_shared<T>();
    }

private:
    static const CoreScriptProxy* Find(std::type_index coreClass);
    static const Engine::ComponentClass& Replacement(const Engine::ComponentClass& coreClass);
};
