/*
 * Writes a part's skills into a column of text lines and fits its own height to them. A running
 * depth carries the lower edge of one line to the next, and whoever lays out the entries learns of
 * a new height through a flag.
 */
#include "captains/parts/PartSkillView.h"

#include "core/text/ORVUtility.h"
#include "engine/script/Hotfix.h"
#include "services/localisation/LocalizationManager.h"
#include "tables/ships/SkillSettings.h"

ENGINE_COMPONENT(PartSkillView);

void PartSkillView::RefreshView(const std::vector<const TableManager::SkillSetting*>& skills,
                                const Engine::Color& color) {
    HOTFIX(RefreshView, skills, color);
    constexpr float NameHeight = 33.99f, Gap = 5, Margin = 15;
    _skillName->SetStringKey(ORVUtility::RichTextEffect(skills.front()->Name, color));
    float depth = NameHeight;
    // The lines that exist set the limit: with three lines and two skills the third is hidden, and
    // a fourth skill would get no line.
    for (std::size_t i = 0; i < _skillInfo.Size(); ++i) {
        UITextHandler& line = *_skillInfo[i];
        line.GetObject().SetActive(i < skills.size());
        if (i >= skills.size()) continue;
        line.SetText(Localization::LocalizationManager::GetTextValue(skills[i]->Info));
        Engine::RectTransform& rect = *line.GetTransform().AsRect();
        depth += Gap;
        // Depth counts downwards but y upwards, hence the minus. The first line sits at -38.99,
        // which is 33.99 + 5.
        rect.SetAnchoredPosition({rect.AnchoredPosition().x, -depth});
        // The text has to be set before this, as the preferred height follows from it.
        rect.SetSize(Engine::Axis::Vertical, line.PreferredHeight());
        depth += rect.Height();
    }
    Engine::RectTransform& own = *GetTransform().AsRect();
    // The flag is only raised here, so a refresh that changes nothing cannot hide an earlier
    // change.
    if (own.Height() == depth + Margin) return;
    own.SetSize(Engine::Axis::Vertical, depth + Margin);
    IsHeightChanged = true;
}
