/*
 * Shows the help received for one job as a count, a bar and a mark for completion.
 */
#include "alliance/screens/help/HelpStateItem.h"

#include "core/types/Format.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "protocol/messages/Alliance.h"

ENGINE_COMPONENT(HelpStateItem);

void HelpStateItem::SetData(const Wire::GuildHelpSchedule& help) {
    HOTFIX(SetData, help);
    const int count = help.count, most = help.maxCount;
    HelpCountText->SetText(Core::Format("{0}/{1}", count, most));
    // 3 of 10 gives "3/10" and a bar at 0.3; a maximum of 0 gives an empty bar instead of a
    // division by zero.
    HelpCountSlider->SetFillAmount(most > 0 ? float(count) / float(most) : 0);
    CompleteIcon->SetActive(count == most);
}
