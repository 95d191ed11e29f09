#include "ships/screens/parts/PartSkillGroup.h"

#include "core/text/ORVUtility.h"
#include "engine/script/Hotfix.h"
#include "ships/parts/PartInfoBind.h"
#include "tables/ships/PartSettings.h"

ENGINE_COMPONENT(PartSkillGroup);

void PartSkillGroup::RefreshView(std::string_view titleKey, const std::vector<std::shared_ptr<PartInfoBind>>& parts) {
    HOTFIX(RefreshView, titleKey, parts);
    TitleText->SetStringKey(titleKey);
    struct Entry {
        const std::vector<const TableManager::SkillSetting*>* skills;
        int quality;
    };
    std::vector<Entry> entries;
    for (const auto& part : parts) {
        const auto* const setting = part ? part->GetItemSetting() : nullptr;
        const auto* const grade = setting ? setting->PartQualitySetting(part->Quality()) : nullptr;
        if (grade && !grade->GetSkillList().empty()) entries.push_back({&grade->GetSkillList(), part->Quality()});
    }
    const auto fill = [&entries](int index, PartSkillView& view) {
        const Entry& entry = entries[std::size_t(index)];
        view.RefreshView(*entry.skills, ORVUtility::CaptainQualityColor(entry.quality));
    };
    _skillUIList.Refresh(*SkillObj, int(entries.size()), fill, true);
}
