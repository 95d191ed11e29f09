#pragma once

#include "app/SubsystemType.h"
#include "core/collections/EnumCache.h"
#include "ui/UIName.h"

enum class EScheduleType : std::int32_t;

/// The names that several areas look up.
struct EnumCaches {
    static EnumCache<UIName>& UINames() { return EnumCache<UIName>::Instance(); }
    static EnumCache<SubsystemType>& SubsystemTypes() { return EnumCache<SubsystemType>::Instance(); }
    /// The caller includes the messages that declare the schedule types.
    template <class Type = EScheduleType>
    static EnumCache<Type>& ScheduleTypes() {
        return EnumCache<Type>::Instance();
    }
};
