/*
 * Shows a captain's icon together with the experience and level that added experience brings. Set
 * draws the icon from the record first, and CountExp then replaces its level with the calculated
 * one.
 */
#include "captains/screens/training/CaptainWithExpItem.h"

#include "app/CommonNames.h"
#include "captains/Captain.h"
#include "captains/screens/captain/CaptainIconUI.h"
#include "core/log/Debug.h"
#include "core/types/Format.h"
#include "engine/object/ComponentClass.h"
#include "engine/object/SceneObject.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Text.h"
#include "protocol/messages/Battles.h"
#include "tables/ships/CaptainRankSettings.h"

using TableManager::CaptainLevelSettings;

ENGINE_COMPONENT(CaptainWithExpItem);

void CaptainWithExpItem::Set(const Wire::CaptainInfo& captainInfo, int plusExp) {
    HOTFIX(Set, captainInfo, plusExp);
    CaptainUi->Refresh(captainInfo.id, captainInfo.level, captainInfo.quality, false, CaptainIconUI::IconType::Head);
    CountExp(captainInfo, plusExp);
}

void CaptainWithExpItem::CountExp(const Wire::CaptainInfo& captainInfo, int plusExp) {
    HOTFIX(CountExp, captainInfo, plusExp);
    const int level = captainInfo.level, exp = captainInfo.exp, rank = captainInfo.rank;
    // Both table rows are checked before the calculation. When one is missing, the text and
    // effects stay as they were, and after Set the icon keeps the record's level.
    if (!CaptainLevelSettings::Has(level)) return Debug::LogErrorFormat("CaptainLevelSetting not found lv:{0}", level);
    if (!TableManager::CaptainRankSettings::Has(rank))
        return Debug::LogErrorFormat("CaptainRankSetting not found rank:{0}", rank);
    const auto after = Captain::CalculateCaptainExp(level, exp, rank, plusExp);
    // The gain is taken from the calculated result, not from plusExp, so experience that the
    // calculation cuts off is not counted.
    const int gain = CaptainLevelSettings::StartOf(after.level) + after.curExp - exp;
    ExpText->SetText(Core::Format("+{0:#,0}", std::max(gain, 0)));
    ExpEffect->SetActive(gain > 0);
    LevelUpEffect->SetActive(after.level > level);
    // The icon does not fall below the level of the record.
    CaptainUi->SetLevel(std::max(after.level, level));
}
