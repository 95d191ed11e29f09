/*
 * Turns a list of parts into a titled list of skill entries. Each part's quality picks its grade
 * from the tables, and a grade that has skills becomes a row, which PartSkillView fills. If no
 * part has skills, the whole group is hidden.
 */
#include "ships/screens/parts/PartSkillGroup.h"

#include "core/text/ORVUtility.h"
#include "engine/script/Hotfix.h"
#include "ships/parts/PartInfoBind.h"
#include "tables/ships/PartSettings.h"

ENGINE_COMPONENT(PartSkillGroup);

void PartSkillGroup::RefreshView(std::string_view titleKey, const std::vector<std::shared_ptr<PartInfoBind>>& parts) {
    HOTFIX(RefreshView, titleKey, parts);
    TitleText->SetStringKey(titleKey);
    bool hasSkills = false;
    for (const auto& part : parts) {
        const auto* const setting = part ? part->GetItemSetting() : nullptr;
        const auto* const grade = setting ? setting->PartQualitySetting(part->Quality()) : nullptr;
        if (!grade || grade->GetSkillList().empty()) continue;
        hasSkills = true;
        // Grade and quality are captured by value, so the row does not depend on the loop's
        // reference to the part.
        _skillUIList.Add(*SkillObj, [grade, quality = part->Quality()](PartSkillView& view) {
            view.RefreshView(grade->GetSkillList(), ORVUtility::CaptainQualityColor(quality));
        });
    }
    GetObject().SetActive(hasSkills);
    _skillUIList.Show();
}
