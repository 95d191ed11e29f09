#pragma once

#include <memory>
#include <string>
#include <utility>

#include "core/memory/RefCountedObject.h"
#include "engine/template/Field.h"
#include "resources/loading/LoadManager.h"

namespace Utility {

/// What references to assets of all classes share.
class ObjectFieldSaveAsStringBase {
public:
    const std::string& Path() const { return _load->path; }
    /// The reference forgets what it had loaded from another path.
    void SetPath(std::string path);
    /// Without folder and extension.
    std::string Filename() const;

    bool IsLoaded() const { return _load->isLoaded; }
    bool IsLoading() const { return _load->isLoading; }
    /// Does nothing while a load is under way or when the asset is there. An empty path is loaded at once, with
    /// nothing.
    void Load() { _load->Start(); }
    /// Forgets the asset.
    void Unload();

    /// For a routine (`co_await dock->UntilLoaded()`) or a WaitForMultipleObjectAction. Waiting starts the load.
    MemoryManagement::Counted<MemoryManagement::IYieldable> UntilLoaded() const { return _load; }

protected:
    struct Loading : MemoryManagement::CountedBase<MemoryManagement::IYieldable> {
        using Request = void (*)(MemoryManagement::Counted<Loading> loading);

        Loading(std::string path_, Request request_) : path(std::move(path_)), request(request_) {}
        bool IsDone() const override;
        void Start();
        void Finish(std::shared_ptr<Engine::Asset> loaded);

        const std::string path;
        const Request request;
        std::shared_ptr<Engine::Asset> asset;
        bool isLoaded = false;
        bool isLoading = false;
    };

    ObjectFieldSaveAsStringBase(std::string path, Loading::Request request)
        : _load(new Loading(std::move(path), request)) {}
    /// A copy refers to the same asset and loads it by itself.
    ObjectFieldSaveAsStringBase(const ObjectFieldSaveAsStringBase& other)
        : ObjectFieldSaveAsStringBase(other.Path(), other._load->request) {}
    ObjectFieldSaveAsStringBase& operator=(const ObjectFieldSaveAsStringBase& other) {
        if (this != &other) SetPath(other.Path());
        return *this;
    }
    ~ObjectFieldSaveAsStringBase() = default;

    /// Warns when nothing was loaded yet.
    std::shared_ptr<Engine::Asset> LoadedObject(const std::type_info& type) const;

private:
    MemoryManagement::Counted<Loading> _load;
};

/// Refers to an asset, or a component of a template, by its path: what holds the reference is loaded without the asset.
/// Components declare it as a field:
///
///     Engine::Field<ObjectFieldSaveAsString<DockView>> dock{this, "dock"};
///     ...
///     co_await dock->UntilLoaded();
///     const auto view = dock->GetData();
template <class T>
class ObjectFieldSaveAsString : public ObjectFieldSaveAsStringBase {
public:
    ObjectFieldSaveAsString() : ObjectFieldSaveAsString(std::string()) {}
    explicit ObjectFieldSaveAsString(std::string path)
        : ObjectFieldSaveAsStringBase(std::move(path), &ObjectFieldSaveAsString::Request) {}

    /// Null, with a warning, before it is loaded, and null when there is no such asset.
    std::shared_ptr<T> GetData() const { return Resource::AssetAs<T>(LoadedObject(typeid(T))); }

private:
    static void Request(MemoryManagement::Counted<Loading> loading) {
        using Stored = Resource::StoredAs<T>;
        const std::string& path = loading->path;
        Resource::LoadManager::Instance()->LoadResourceWithCallback<Stored>(
            path,
            Resource::AssetRequestBase<Stored>::FinishEventHandler::Unowned(
                [loading](Resource::AssetRequestBase<Stored>& request) { loading->Finish(request.AssetObject()); }));
    }
};

using TemplateObjectField = ObjectFieldSaveAsString<Engine::Template>;

}  // namespace Utility

namespace Engine {

template <class T>
constexpr bool HoldsValue<Utility::ObjectFieldSaveAsString<T>> = true;

/// Data holds the path.
template <class T>
struct Convert<Utility::ObjectFieldSaveAsString<T>> {
    static Value To(const Utility::ObjectFieldSaveAsString<T>& reference) { return Value(reference.Path()); }
    static Utility::ObjectFieldSaveAsString<T> From(const Value& value) {
        return Utility::ObjectFieldSaveAsString<T>(value.IsNothing() ? std::string() : FromValue<std::string>(value));
    }
};

}  // namespace Engine
