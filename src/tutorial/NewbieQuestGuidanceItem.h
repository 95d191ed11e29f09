#pragma once

#include "events/component/BaseComponent.h"

/// Tells on the main HUD whether the tutorial's chapter is open. It is not built yet: no template has one, and the log
/// says so if one is asked.
class NewbieQuestGuidanceItem : public BaseComponent {
public:
    void Refresh();
};
