#pragma once

#include <filesystem>
#include <memory>
#include <string>

#include "engine/assets/Asset.h"

namespace Engine {
class Template;
}

namespace GridMap {

/// The models that a footprint may use. By itself it has none.
class GridObjectDatabase : public Engine::Asset {
public:
    virtual int Count() const { return 0; }
    virtual void Export([[maybe_unused]] const std::filesystem::path& path) const {}
    virtual void Import([[maybe_unused]] const std::filesystem::path& path) {}
    virtual std::string GetDataCaption([[maybe_unused]] int idx) const { return {}; }
    virtual std::shared_ptr<Engine::Template> GetDataTemplate([[maybe_unused]] int idx) const { return nullptr; }

protected:
    GridObjectDatabase() = default;
};

}  // namespace GridMap
