#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "core/memory/RefCountedObject.h"
#include "engine/template/Template.h"

namespace Utility::Resource {

using MemoryManagement::Counted;

/// Loads something ahead, into the care of the load manager; `co_await` it.
class IPreloadRequest : public MemoryManagement::IYieldable {
public:
    bool IsDone() const final { return _isDone; }
    bool IsCancel() const { return _isCancel; }
    /// Nobody is called back any more. A single preload then never gets done and is not kept; a list goes on.
    void Cancel() { _isCancel = true; }

protected:
    void Reset() { _isDone = _isCancel = false; }

private:
    friend class LoadManager;

    bool _isDone = false;
    bool _isCancel = false;
};

/// The preload of one asset or template.
template <class T>
class PreloadRequest final : public MemoryManagement::YieldableRefCountedObject<PreloadRequest<T>, IPreloadRequest> {
public:
    std::string Path;
    std::shared_ptr<T> LoadedAsset;  ///< null when there is none

    static Counted<PreloadRequest> Allocate(const std::string& path) {
        auto request = PreloadRequest::RefCountedObject::Allocate();
        request->Reset();
        request->Path = path;
        return request;
    }

private:
    void OnRelease() override {
        if (this->UseCount() == 0) LoadedAsset.reset();
        PreloadRequest::RefCountedObject::OnRelease();
    }
};
using PreloadResourceRequest = PreloadRequest<Engine::Asset>;
using PreloadTemplateRequest = PreloadRequest<Engine::Template>;

/// The preload of several templates, one after the other.
class PreloadTemplatesRequest final
    : public MemoryManagement::YieldableRefCountedObject<PreloadTemplatesRequest, IPreloadRequest> {
public:
    std::vector<std::string> Paths;
    std::map<std::string, std::shared_ptr<Engine::Template>> Templates;  ///< by path; those that were found

    static Counted<PreloadTemplatesRequest> Allocate(std::vector<std::string> paths) {
        auto request = RefCountedObject::Allocate();
        request->Reset();
        request->Paths = std::move(paths);
        return request;
    }

private:
    void OnRelease() override {
        if (UseCount() == 0) Templates.clear();
        RefCountedObject::OnRelease();
    }
};

}  // namespace Utility::Resource
