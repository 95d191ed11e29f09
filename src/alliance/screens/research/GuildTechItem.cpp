/*
 * Fills one row of the research list from a shared record: name with level, icon, energy bar, look
 * and priority mark. Refresh keeps the record in _techInfo and must run first, because
 * RefreshEnergyProgress reads it unchecked. After that an update event with the same id leads back
 * into Refresh, and a click passes the record on to whoever listens to _onClicked.
 */
#include "alliance/screens/research/GuildTechItem.h"

#include "alliance/buildings/GuildBuildingSystem.h"
#include "alliance/research/GuildTechEvent.h"
#include "alliance/research/GuildTechSystem.h"
#include "alliance/screens/widgets/Proportion.h"
#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/types/Format.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "events/properties/PropertyKey.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/growth/GuildTechSettings.h"
#include "ui/images/ImageLoader.h"
#include "ui/switches/FiniteStateChanger.h"

ENGINE_COMPONENT(GuildTechItem);

void GuildTechItem::OnCreated() {
    HOTFIX(OnCreated);
    RegisterListener(&GuildTechItem::OnTechEvent);
}

void GuildTechItem::OnTechEvent(const GuildTechEvent& event) {
    HOTFIX(OnTechEvent, event);
    // Compared by id and not by pointer, since the event may carry a different object for the same
    // research.
    if (event.TechEvent == GuildTechEventType::OnUpdateTechInfo && _techInfo && event.TechInfo &&
        event.TechInfo->techId == _techInfo->techId)
        Refresh(event.TechInfo);  // which is another record after a lost connection
}

// Needs a record whose setting exists; neither is checked. The building and the priority are read
// only at this moment, so a change to them shows with the next call.
void GuildTechItem::Refresh(const std::shared_ptr<GuildTechInfoBind>& techInfo) {
    HOTFIX(Refresh, techInfo);
    _techInfo = techInfo;
    const auto& setting = *techInfo->setting();
    _techName->SetStringKey("{UI_GuildTech_Level}", {techInfo->level, setting.Name});
    ImageLoader::LoadByIconResourceId(setting.IconResources, _icon);
    RefreshEnergyProgress();
    // Subscribed once, as Refresh runs again for every update and would otherwise add a listener
    // each time.
    if (!_listener) _listener = SubscribeProperty<bool>(PropertyKey::DebugInfoSwitch, &GuildTechItem::RefreshDebugInfo);
    // With false for now the postfix becomes empty, so a row refilled with another research does
    // not keep the former id.
    RefreshDebugInfo(false, false);
    const auto* const research = GetSubsystem<GuildTechSystem>();
    _isMajorTech.Raise(research && research->MajorTechId() == techInfo->techId);
}

void GuildTechItem::RefreshEnergyProgress() {
    HOTFIX(RefreshEnergyProgress);
    const auto& setting = *_techInfo->setting();
    const auto* const group = TableManager::GuildTechGroupSettings::Get(setting.GuildtechGroup);
    const auto* const buildings = GetSubsystem<GuildBuildingSystem>();
    // An unknown group or a missing building subsystem counts as unpowered.
    const bool isPowered = group && buildings && buildings->IsActive(group->RelativeBuilding);
    const auto* const level = setting.GetLevelSetting(_techInfo->level);
    // The highest level is the one with no setting after it: if the table ends at 5, a research at
    // 5 finds nothing for 6, and the bar is hidden.
    const bool hasNext = level && setting.GetLevelSetting(_techInfo->level + 1);
    _progressBar->SetActive(hasNext);
    if (hasNext) {
        const Proportion energy{_techInfo->energy, level->RequirementEnergy};
        _energy->SetText(energy.Text());
        _fillAmount->SetFillAmount(energy.Share());
    }
    using enum GuildTechState;
    // The look is chosen by the enumerator's text, so renaming a GuildTechState value changes what
    // is passed here.
    _stateChanger->Change(Core::EnumText(hasNext ? (isPowered ? Normal : Half) : isPowered ? LevelMax : LevelMaxHalf));
}

void GuildTechItem::RefreshDebugInfo([[maybe_unused]] bool pre, bool now) {
    HOTFIX(RefreshDebugInfo, pre, now);
    const auto* const research = GetSubsystem<GuildTechSystem>();
    const bool isShown = now && _techInfo && research;
    _techName->SetPostfix(
        isShown ? Core::Format("{0}[{1:0.00%}]", _techInfo->techId, research->GuildTech()[_techInfo->techId]) : "");
}

void GuildTechItem::OnClick() {
    HOTFIX(OnClick);
    if (_techInfo) _onClicked.Raise(_techInfo);
}
