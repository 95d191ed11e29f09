#include "tutorial/NewbieQuestGuidanceItem.h"

#include "app/CommonNames.h"
#include "core/log/Debug.h"
#include "engine/object/ComponentClass.h"

ENGINE_COMPONENT(NewbieQuestGuidanceItem);

void NewbieQuestGuidanceItem::Refresh() {
    Debug::LogWarning("The chapter's sign on the main HUD is not built");
}
