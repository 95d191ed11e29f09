#pragma once

#include <memory>
#include <vector>

#include "events/component/BaseComponent.h"
#include "ui/lists/ListScrollRect.h"
#include "ui/lists/RecordRows.h"

class GuildTechDetail;
class GuildTechEvent;
class GuildTechInfoBind;
class GuildTechItem;
class GuildTechToggle;
class LanguageSwitcher;
class Latch;

/// The researches of the player's alliance, one group at a time, and one of them in detail.
class GuildTechUI : public BaseComponent {
public:
    /// Shows the page, with this research in detail if there is one.
    void Init(const std::shared_ptr<GuildTechInfoBind>& techInfo);

    void OnItemClick(const std::shared_ptr<GuildTechInfoBind>& techInfo);
    void SwitchType(Latch* latch);
    /// To the alliance's buildings.
    void HyperLink();

private:
    using Tech = std::shared_ptr<GuildTechInfoBind>;

    void OnDisableFromBase() override;
    void OnTechEvent(const GuildTechEvent& event);

    /// Of the research to begin with; the last one without any.
    int FirstGroup(const Tech& techInfo) const;
    void ShowGroupView();
    void RefreshTotalTechLevel();
    void RefreshBuildingStatus();
    void RefreshMajorTech();
    void RefreshTabEffect();
    void SortTechList();
    void ScrollToTop();

    Engine::Field<LanguageSwitcher> _titleText{this, "_titleText"};
    Engine::Field<LanguageSwitcher> _techTotal{this, "_techTotal"};
    Engine::Field<LanguageSwitcher> _major{this, "_major"};
    Engine::Field<LanguageSwitcher> _tips{this, "_tips"};  ///< on the building that powers the group
    Engine::Field<Engine::SceneObject> _hyperLinkGo{this, "_hyperLinkGo"};
    Engine::Field<ListScrollRect> _listScrollRect{this, "_listScrollRect"};
    Engine::Field<GuildTechItem> _guildTechItemGo{this, "_guildTechItemGo"};
    Engine::Field<GuildTechDetail> _techDetail{this, "_techDetail"};
    Engine::Field<Engine::RectTransform> _tabEffectTrans{this,
                                                         "_tabEffectTrans"};  ///< marks the group with the priority
    Engine::FieldList<GuildTechToggle> _allTabs{this, "_allTabs"};            ///< by group, from 1

    RecordRows _rows{_listScrollRect};
    int _groupId = 1;
    std::vector<Tech> _listTech;
};
