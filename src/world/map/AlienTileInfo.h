#pragma once

#include <cstdint>
#include <memory>

namespace ProtocolDefine {
struct CombatUnit;
struct MSG_GS2CL_AREA_OBJECT_SYNC_ALIEN_NOTIFY;
}  // namespace ProtocolDefine
namespace TableManager {
class AliensSetting;
}
enum class EAlienState : std::int32_t;

/// An alien that stands on the world map until its time is up. Times are server times in Unix seconds.
struct AlienTileInfo {
    using Notice = ProtocolDefine::MSG_GS2CL_AREA_OBJECT_SYNC_ALIEN_NOTIFY;

    std::uint64_t AreaObjId = 0;
    std::int32_t AlienId = 0;
    std::int32_t RestHp = 0;
    std::int64_t FinishTime = 0;
    EAlienState State{};
    std::int64_t StateAnimTime = 0;  ///< until when the state's animation runs
    std::shared_ptr<const ProtocolDefine::CombatUnit> Units;
    const TableManager::AliensSetting* Setting = nullptr;  ///< table rows last as long as the process

    AlienTileInfo() = default;
    explicit AlienTileInfo(const Notice& info);
    /// For a designer's map.
    AlienTileInfo(std::uint64_t areaObjId, int alienId, int restHp, int finishTime);

    /// Takes the fields that are present, and the units even when they are not.
    void Update(const Notice& info);

    // In seconds.
    /// Below 0 once it has run out.
    std::int64_t TimeToEnd() const;
    std::int64_t RestTime() const;
    /// Of the state's animation.
    std::int64_t RemainDisplayTime() const;
};
