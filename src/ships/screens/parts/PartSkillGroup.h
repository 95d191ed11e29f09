#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "ships/screens/parts/PartSkillView.h"
#include "ui/lists/RecordRows.h"

class PartInfoBind;

/// Lists the skills of ship parts under a title: an entry for each part that has any.
class PartSkillGroup : public Engine::Component {
public:
    void RefreshView(std::string_view titleKey, const std::vector<std::shared_ptr<PartInfoBind>>& parts);

private:
    Engine::Field<LanguageSwitcher> TitleText{this, "TitleText"};
    /// The first entry, from which the others are copied.
    Engine::Field<PartSkillView> SkillObj{this, "SkillObj"};

    RecordRows _skillUIList;
};
