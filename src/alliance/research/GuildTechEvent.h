#pragma once

#include <memory>

#include "events/bus/DeclareEvent.h"

class GuildTechInfoBind;

enum class GuildTechEventType {
    OnUpdateTechInfo = 0,   ///< a level or an energy
    OnUpdateMajorTech,      ///< another research has priority
    OnResourceCountNotify,  ///< the counter of donations in resources was replaced
    OnGoldCountNotify,
    OnResetCount,  ///< at the player's request, after one of the two above
};

/// Something of the alliance's research has changed. A load sends none.
class GuildTechEvent : public CommonUtility::EventSystem::EventBase<GuildTechEvent> {
public:
    GuildTechEventType TechEvent{};
    std::shared_ptr<GuildTechInfoBind> TechInfo;  ///< only with OnUpdateTechInfo
    bool IsSender = false;                        ///< false for a priority that somebody else has set

    static CommonUtility::EventSystem::Counted<GuildTechEvent> Allocate(GuildTechEventType techEvent, bool isSender);
    static CommonUtility::EventSystem::Counted<GuildTechEvent> Allocate(std::shared_ptr<GuildTechInfoBind> techInfo);
};
