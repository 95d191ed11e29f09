#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "core/types/DateTime.h"
#include "core/types/EnumNames.h"
#include "engine/maths/Vector.h"
#include "engine/object/Callback.h"
#include "render/camera/LineConverttoRectangleClass.h"
#include "world/WorldTypes.h"

namespace ProtocolDefine {
struct AreaTroopInfo;
struct MSG_GS2CL_AREA_OBJECT_SYNC_TROOP_NOTIFY;
}  // namespace ProtocolDefine
enum class ETroopType : std::int32_t;

/// Troops on their straight way over the world map. It has no timer: place and times follow the clock. Map point
/// (x, y) lies at (x, 0, y).
class March {
public:
    using Notice = ProtocolDefine::MSG_GS2CL_AREA_OBJECT_SYNC_TROOP_NOTIFY;
    /// To the player.
    NESTED_NAMED_ENUM(MarchRelation, Unknown = 0, Self, Guild, Enemy, Other);

    // How it is shown, in tiles.
    static constexpr float s_xOffset = 0.525f;  ///< between ships side by side
    static constexpr float s_yOffset = 0.075f;  ///< of the route above the sea
    static constexpr float s_zOffset = 1.2f;    ///< between ships along the route

    March(const Notice& msg, MarchRelation relation, std::int64_t updateTime);
    /// One that the server knows nothing of, which starts now.
    March(std::uint64_t id, int startX, int startY, int endX, int endY, int seconds, MarchRelation relation);

    std::uint64_t ID = 0;
    ETroopType TroopType{};
    std::vector<std::shared_ptr<ProtocolDefine::AreaTroopInfo>> TroopList;  ///< one for each player's troop
    MarchRelation Relation{};
    std::shared_ptr<const Notice> LastNotice;  ///< by which that was judged
    AreaObjInfo StartPos, EndPos;
    std::int32_t Duration = 0;    ///< in seconds, as first planned
    std::int32_t Truncation = 0;  ///< seconds saved since
    std::int64_t UpdateTime = 0;  ///< the stamp of its last message
    bool SelfDestroy = true;      ///< its view removes it on arrival, and then calls OnMarchEnd
    Engine::Callback<void()> OnMarchEnd;
    std::vector<int> ShipTypeList;  ///< the icons to draw

    /// Takes what is present.
    void UpdateMarch(const Notice& msg);
    /// The same, and goes on from where it is now.
    void RefreshMarch(const Notice& msg);
    void SetRelation(MarchRelation relation) { Relation = relation; }
    void SetUpdateTime(std::int64_t updateTime) { UpdateTime = updateTime; }

    // On the server's clock.
    Core::DateTime StartTime() const;
    Core::DateTime EndTime() const;
    /// Seconds until it arrives.
    std::int64_t RemindTime() const;

    Engine::Vector3 Start3DPos() const;
    Engine::Vector3 End3DPos() const;
    /// The route as it was when this was first asked.
    const LineConverttoRectangleClass::Line& Line() const;
    /// The middle of ships of this length, which stay between the two ends.
    Engine::Vector3 NowPosition(float shipSize) const;
    /// In tiles a second; 0 for one that takes no time.
    float Speed() const;

    /// Of the player's first troop; 0 without one.
    int GetSelfTroopID(const std::string& selfName) const;
    /// Only the player's first troop counts.
    bool ContainsTroopID(const std::string& selfName, int troopID) const;
    bool IsInMarch(const std::string& name, int troopID) const;

    /// `scout` says whether scouting counts.
    static bool IsAttackType(ETroopType type, bool scout);
    /// The centre of a square of tiles with this lowest corner.
    static Engine::Vector3 Get3DPosition(int x, int y, float offsetX, float offsetY, int size);

private:
    std::int64_t ArrivalTime() const { return _startTime + Duration - Truncation; }
    const ProtocolDefine::AreaTroopInfo* FirstTroopOf(const std::string& name) const;
    void ChooseShipIcons();

    std::int64_t _startTime = 0;  ///< in Unix seconds
    mutable std::optional<LineConverttoRectangleClass::Line> _line;
    // From where and when it moves evenly to its end.
    Core::DateTime _preTime;
    Engine::Vector3 _prePos;
};
