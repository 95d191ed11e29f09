/*
 * Writes eight resource amounts from a battle report into their labels, four for the reader and
 * four for his side. Init changes no sign and adds nothing up; it only groups the digits.
 */
#include "social/screens/reports/BattleReportResourcesUI.h"

#include "core/text/ORVUtility.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Text.h"
#include "social/mail/MailExtraData.h"

ENGINE_COMPONENT(BattleReportResourcesUI);

void BattleReportResourcesUI::Init(const MailExtraData::BattleReportData& data, bool plus) {
    // The hook is the only place that receives `plus`; the lines below do not depend on it.
    HOTFIX(Init, data, plus);
    using ORVUtility::ConvertIntToStringWithCommas;
    FoodReduceText->SetText(ConvertIntToStringWithCommas(data.FoodReduce));
    MetalReduceText->SetText(ConvertIntToStringWithCommas(data.MetalReduce));
    OilReduceText->SetText(ConvertIntToStringWithCommas(data.OilReduce));
    UraniumReduceText->SetText(ConvertIntToStringWithCommas(data.UraniumReduce));
    // The totals are fields of the report itself and not sums of the four amounts above.
    AllFoodReduceText->SetText(ConvertIntToStringWithCommas(data.AllFoodReduce));
    AllMetalReduceText->SetText(ConvertIntToStringWithCommas(data.AllMetalReduce));
    AllOilReduceText->SetText(ConvertIntToStringWithCommas(data.AllOilReduce));
    AllUraniumReduceText->SetText(ConvertIntToStringWithCommas(data.AllUraniumReduce));
}
