/*
 * Tells listeners that the running capital buffs were rebuilt (Initialize) or that one of their
 * jobs was added, changed or removed (Update); it carries only that kind, not the buff concerned.
 */
#pragma once

#include "core/types/EnumNames.h"
#include "events/bus/DeclareEvent.h"

NAMED_ENUM(CapitalBuffEventType, Initialize = 0, Update = 1);

/// The buffs of the capital were loaded, or have changed.
class CapitalBuffEvent : public CommonUtility::EventSystem::EventBase<CapitalBuffEvent> {
    using Made = CommonUtility::EventSystem::Counted<CapitalBuffEvent>;

public:
    EVENT_FIELDS(Allocate, CapitalBuffEvent, (CapitalBuffEventType)buffEvent)

    static Made OnInitialized() { return Allocate(CapitalBuffEventType::Initialize); }
    static Made OnUpdated() { return Allocate(CapitalBuffEventType::Update); }
};
