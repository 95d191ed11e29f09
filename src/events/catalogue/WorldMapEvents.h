#pragma once

#include <memory>
#include <optional>

#include "engine/maths/Vector.h"
#include "engine/object/Tracked.h"
#include "events/bus/DeclareEvent.h"
#include "world/map/AlienTileInfo.h"

namespace ProtocolDefine {
struct MSG_GS2CL_AREA_SEARCH_RESPONSE;
struct MSG_GS2CL_LOAD_KINGDOM_LIST_RESPONSE;
}  // namespace ProtocolDefine
class WorldMapCameraController;

/// The alerts about troops that come at the player changed.
EVENT_MADE_BY(Generate, OnAlertNotifyEvent);

/// The list of kingdoms arrived.
EVENT(OnRecvKingdomListEvent, (std::shared_ptr<const ProtocolDefine::MSG_GS2CL_LOAD_KINGDOM_LIST_RESPONSE>)Info);

/// The time of an alien on the map has run out.
EVENT(WorldMapAlientTimeUpEvent, (::AlienTileInfo)AlientTileInfo);

/// The battles on the map may have changed.
EVENT(WorldMapBattleUpdateEvent);

/// The result of a search arrived.
EVENT(WorldMapSearchRecvEvent, (std::shared_ptr<const ProtocolDefine::MSG_GS2CL_AREA_SEARCH_RESPONSE>)Info);

/// Asks for the ripple of a tap on the ocean. In tiles.
EVENT(ShowOceanClickEffectEvent, (int)X, (int)Y, (int)Size);

/// The camera moved far enough to matter.
EVENT(WorldMapCameraMoveEvent, (Engine::Ref<WorldMapCameraController>)CameraController,
      (std::optional<Engine::Vector2>)FingerScreenPosition);

/// The camera shall no longer follow a troop.
EVENT(WorldMapCameraCancelFollowEvent);

/// Shakes the camera, for a number of seconds. The camera has defaults for what is missing.
EVENT(WorldMapCameraShakeEvent, (std::optional<float>)Duration, (std::optional<float>)Strength,
      (std::optional<int>)Vibrato);
