#pragma once

#include <memory>

#include "engine/object/Tracked.h"
#include "events/bus/DeclareEvent.h"

namespace Engine {
struct PointerEvent;
class Transform;
}  // namespace Engine

/// The reward of a chapter was collected, which ends the chapter.
EVENT(OnNewbieChapterEnd, (int)ChapterId);

/// A tap missed the target that the tutorial highlights.
EVENT_MADE_BY(Alloc, OnNewbieTouchMiss);

/// A building was revealed; the camera may return.
EVENT(OnNewbieRevealBuildingEvent);

/// The tutorial's hotspot on the battlefield of a stage was tapped.
EVENT_MADE_BY(Alloc, OnNewbieStageSpawn, (std::shared_ptr<const Engine::PointerEvent>)pointer);

/// A lesson ended in the home port.
EVENT_MADE_BY(Alloc, OnNewbieTeachEnd);

/// Asks for the tutorial's pointer at a target.
EVENT(ShowNewbieCursorEvent, (Engine::Ref<Engine::Transform>)Target);
EVENT_MADE_BY(Alloc, HideNewbieCursorEvent);
