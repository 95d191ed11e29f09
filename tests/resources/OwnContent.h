#pragma once

#include <filesystem>

#include "engine/TestWorld.h"

namespace Engine {

/// The world's built-in content is what the test writes to this folder of its own, and there are no bundles.
inline void UseOwnContent(TestWorld& world, const std::filesystem::path& folder = {}) {
    world.Service<Folders>().content = world.folder.path / folder;
    world.folder.Write((folder / "Config/LoadConfigSaveData.asset").string(),
                       R"({"_androidConfigList": [{"_categories": [2]}]})");
}

}  // namespace Engine
