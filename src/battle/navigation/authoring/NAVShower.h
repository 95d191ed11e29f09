#pragma once

#include <cstdint>
#include <mutex>
#include <optional>

#include "battle/maths/PointValue.h"
#include "engine/object/Component.h"
#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "engine/template/Field.h"

/// Draws the water of a navigation mesh, and looks at it again every second. A mesh that anybody builds or takes is
/// shown from the next frame until then.
class NAVShower : public Engine::Component {
public:
    /// 1 unless it is a number.
    Engine::Field<std::string> usedSceneID{this, "usedSceneID"};

    /// The mesh has changed. Any thread may tell.
    void AfterBuildNAVFromMemoryData(std::int64_t sceneId);

    void OnCreated() override;
    void OnStart() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void OnDestroyed() override;

private:
    static constexpr float RebuildSeconds = 1;

    void Rebuild(std::int64_t sceneId);

    std::int64_t _sceneId = 1;
    float _timer = RebuildSeconds;
    std::vector<PointValue> _corners;
    std::shared_ptr<Engine::Mesh> _mesh;
    std::shared_ptr<Engine::Material> _material;

    std::mutex _announcedLock;  ///< battles build their meshes on other threads
    std::optional<std::int64_t> _announced;
};
