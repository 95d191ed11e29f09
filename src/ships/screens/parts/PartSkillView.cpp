/*
 * Fills one entry of skills: the heading is the first skill's name in the given colour, and the
 * text fields take the skills in order.
 */
#include "ships/screens/parts/PartSkillView.h"

#include "core/text/ORVUtility.h"
#include "engine/script/Hotfix.h"
#include "tables/ships/SkillSettings.h"

ENGINE_COMPONENT(PartSkillView);

void PartSkillView::RefreshView(const std::vector<const TableManager::SkillSetting*>& skills,
                                const Engine::Color& color) {
    HOTFIX(RefreshView, skills, color);
    // PartSkillGroup skips grades without skills, so front() has something to return.
    _skillName->SetStringKey(ORVUtility::RichTextEffect(skills.front()->Name, color));
    // The number of fields is fixed. With three fields and two skills the third is hidden; with
    // four skills the last is not shown.
    for (std::size_t i = 0; i < _skillInfo.Size(); ++i) {
        _skillInfo[i]->GetObject().SetActive(i < skills.size());
        if (i < skills.size()) _skillInfo[i]->SetStringKey(skills[i]->Info);
    }
}
