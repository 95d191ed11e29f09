#pragma once

#include <concepts>
#include <memory>
#include <type_traits>

#include "engine/assets/AssetReaders.h"
#include "engine/template/Template.h"

namespace Utility::Resource {

/// The class of assets that holds a T: components come with templates.
template <class T>
using StoredAs = std::conditional_t<std::derived_from<T, Engine::Component>, Engine::Template, T>;

/// The asset as a T, or null when it is none. A component class means the component on the template's root.
template <class T>
std::shared_ptr<T> AssetAs(const std::shared_ptr<Engine::Asset>& asset) {
    if constexpr (std::derived_from<T, Engine::Component>) {
        const auto asTemplate = std::dynamic_pointer_cast<Engine::Template>(asset);
        T* const component = asTemplate ? asTemplate->Prototype().template Get<T>() : nullptr;
        return component ? std::shared_ptr<T>(asTemplate, component) : nullptr;
    } else {
        return std::dynamic_pointer_cast<T>(asset);
    }
}

/// The class that a load asks for, for code that is no template.
struct AssetClass {
    Engine::AssetKind stored;
    bool (*isIn)(const std::shared_ptr<Engine::Asset>& asset);

    template <class T>
    static AssetClass Of() {
        return {Engine::AssetKind::Of<StoredAs<T>>(),
                [](const std::shared_ptr<Engine::Asset>& asset) { return AssetAs<T>(asset) != nullptr; }};
    }
};

}  // namespace Utility::Resource
