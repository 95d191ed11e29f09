/*
 * Keeps one tab's count and list up to date and passes the list to a content filler when the tab
 * is on. Init or Reload copies the records from GuildSystem into _list, while Add and Remove
 * change just that copy. Each change ends in UpdateView, which rewrites the count and redraws the
 * rows if this tab is the active one. Switching a tab on clears the filler first and then takes
 * the same path.
 */
#include "alliance/screens/relations/GuildRelationTabButton.h"

#include <algorithm>

#include "alliance/screens/relations/RelationListContentFiller.h"
#include "alliance/system/GuildSystem.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/types/Format.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Text.h"
#include "protocol/messages/Alliance.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"

ENGINE_COMPONENT(GuildRelationTabButton);

/// Those of the player's alliance; none outside one.
std::vector<std::shared_ptr<Wire::GuildRelation>> GuildRelationTabButton::StoredList() const {
    HOTFIX(StoredList);
    const auto* const guilds = GetSubsystem<GuildSystem>();
    if (!guilds || !guilds->GuildInfo()) return {};
    const GuilRelation& stored = guilds->GuildInfo()->GuildRelation();
    return _isApplication ? stored.GetApplicationAlliesList() : stored.GetGuildList(_type);
}

// _type has to be set before StoredList runs, because StoredList picks the records by it.
int GuildRelationTabButton::Init(EGuildRelation type) {
    HOTFIX(Init, type);
    _type = type;
    _list = StoredList();
    SetAmountText(type);
    Toggle->SetOn(false);
    return int(_list.size());
}

// Nothing sets _isApplication back, so a button set up this way goes on listing applications.
int GuildRelationTabButton::Init() {
    HOTFIX(Init);
    _isApplication = true;
    _list = StoredList();
    SetAmountText(_type);
    return int(_list.size());
}

void GuildRelationTabButton::Reload() {
    HOTFIX(Reload);
    _list = StoredList();
    UpdateView();
}

// With the toggle off, SetOn(true) runs OnToggle, then UpdateView, then this method again, which
// now finds it on and fills the list.
void GuildRelationTabButton::ShowListView() {
    HOTFIX(ShowListView);
    if (!Toggle->IsOn()) return Toggle->SetOn(true);  // which leads back here
    ContentFiller->SetData(_list, _isApplication);
}

// The alliance id is the key, so a repeated record replaces the old one in place and the count
// stays right.
void GuildRelationTabButton::Add(const std::shared_ptr<Wire::GuildRelation>& relation) {
    HOTFIX(Add, relation);
    const auto isSame = [&](const auto& listed) { return listed->packGuildId == relation->packGuildId; };
    if (const auto listed = std::ranges::find_if(_list, isSame); listed != _list.end())
        *listed = relation;
    else
        _list.push_back(relation);
    UpdateView();
}

void GuildRelationTabButton::Remove(int guildId) {
    HOTFIX(Remove, guildId);
    std::erase_if(_list, [guildId](const auto& listed) { return listed->packGuildId == guildId; });
    UpdateView();
}

void GuildRelationTabButton::UpdateView() {
    HOTFIX(UpdateView);
    SetAmountText(_type);
    // Who has lost the right to see the requests may have left their tab on.
    if (Toggle->IsOn() && GetObject().IsActiveSelf()) ShowListView();
}

void GuildRelationTabButton::SetAmountText(EGuildRelation type) {
    HOTFIX(SetAmountText, type);
    const auto show = [this](std::int64_t first, std::int64_t second) {
        Amount->SetText(Core::Format("{0}/{1}", first, second));
    };
    // Applications show sent ones against received ones: 2 sent and 3 received read 2/3.
    if (_isApplication)
        return show(std::ranges::count_if(_list, [](const auto& relation) { return relation->inviting.Value(); }),
                    std::ranges::count_if(_list, [](const auto& relation) { return relation->beInvited.Value(); }));
    const auto& constants = TableManager::ParameterSettings::SingleSetting();
    using enum EGuildRelation;
    // Friendly and hostile tabs use the same limit, but each counts its own list against it. Other
    // kinds have no limit here and show 0.
    const int most = type == eFriendly || type == eHostile ? int(constants.MaxGuildFriendlyAndHostility)
                     : type == eAlliance                   ? int(constants.MaxGuildLeague)
                                                           : 0;
    show(std::ssize(_list), most);
}

void GuildRelationTabButton::OnToggle(bool isOn) {
    HOTFIX(OnToggle, isOn);
    if (!isOn) return;
    ContentFiller->Clear();
    UpdateView();
}
