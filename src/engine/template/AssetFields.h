#pragma once

#include <string>

#include "engine/assets/AssetReaders.h"
#include "engine/template/FieldOwner.h"

namespace Engine {

/// Sets the declared fields that the JSON text names; the others stay as they are. A text in place of another asset is
/// its path. Throws when the text is broken or a field is unknown or does not fit.
void ReadFields(FieldOwner& asset, std::string_view json);
/// The text from which ReadFields makes the same fields, for assets that hold only texts, numbers and the like. Throws
/// WrongValue for others.
std::string WriteFields(const FieldOwner& asset);

/// In a .cpp file: lets an asset class with declared fields be loaded by path, from files that end in ".asset":
///
///     {"length": 2, "events": [{"operation": "OnSunk"}]}
///
/// An entry "from" names another such file, whose fields hold where this one is silent.
/// The files do not tell their class: ask for exactly the one that they hold.
#define ENGINE_ASSET(Class)                                             \
    [[maybe_unused]] static const bool ENGINE_REGISTERED(__COUNTER__) = \
        ::Engine::AssetReaders::Add<Class>({".asset"}, &::Engine::ReadFieldsAs<Class>)

template <class T>
std::shared_ptr<Asset> ReadFieldsAs(const AssetFile& file) {
    auto asset = std::make_shared<T>();
    ReadFields(*asset, file.content);
    return asset;
}

}  // namespace Engine
