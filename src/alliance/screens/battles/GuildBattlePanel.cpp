/*
 * Lists the alliance's battles under two tabs, attack and defence. The chosen tab is kept in
 * _battleMode, and RefreshList reads the matching battles afresh from RallySystem. Toggles change
 * the tab through Choose, while rally events just refresh the list under the current tab. Enabling
 * the panel may switch tabs by itself.
 */
#include "alliance/screens/battles/GuildBattlePanel.h"

#include "app/subsystems/SystemManagerExtension.h"
#include "engine/object/ComponentClass.h"
#include "engine/object/SceneObject.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Toggle.h"
#include "events/catalogue/RallyEvents.h"
#include "protocol/messages/Alliance.h"
#include "services/localisation/LanguageSwitcher.h"
#include "world/rallies/RallyChangeEvents.h"
#include "world/rallies/RallySystem.h"
#include "world/screens/rallies/RallyListContentFiller.h"

ENGINE_COMPONENT(GuildBattlePanel);

namespace {

// Each tab joins the rally and the single battles of its side. Without a RallySystem the result is
// an empty list, which the callers treat like having no battles.
std::vector<RallySet::Rally> BattlesOf(GuildBattleMode mode) {
    using enum GuildBattleType;
    const auto* const rallies = GetSubsystem<RallySystem>();
    if (!rallies) return {};
    return mode == GuildBattleMode::Attack ? rallies->RallySet().GetRallyList(RallyAttack, SingleAttack)
                                           : rallies->RallySet().GetRallyList(RallyDefense, SingleDefense);
}

}  // namespace

void GuildBattlePanel::OnCreated() {
    HOTFIX(OnCreated);
    for (const auto& [toggle, mode] :
         {std::pair(AttackToggle.Get(), GuildBattleMode::Attack), {DefenseToggle.Get(), GuildBattleMode::Defense}})
        toggle->onValueChanged.Add(this, [this, mode = mode](bool isOn) {
            // A toggle that goes off is ignored: the one that goes on makes the choice, so one
            // change of tab isn't handled as two.
            if (isOn) Choose(mode);
        });
    // What an event carries isn't used. Any of these five leads to the whole list being read
    // again, so no single change has to be merged.
    RegisterListener<RallyInfoResponseEvent>(&GuildBattlePanel::RefreshList);
    RegisterListener<CreateRallyNotifyEvent>(&GuildBattlePanel::RefreshList);
    RegisterListener<CancelRallyNotifyEvent>(&GuildBattlePanel::RefreshList);
    RegisterListener<UpdateRallyStateNotifyEvent>(&GuildBattlePanel::RefreshList);
    RegisterListener<UpdateRallyMemberNotifyEvent>(&GuildBattlePanel::RefreshList);
}

void GuildBattlePanel::OnEnabled() {
    HOTFIX(OnEnabled);
    if (TitleText) TitleText->SetStringKey("UI_Guild_MainUI6");
    const GuildBattleMode other =
        _battleMode == GuildBattleMode::Attack ? GuildBattleMode::Defense : GuildBattleMode::Attack;
    // With Attack chosen, no attacks and two defences, the panel goes to Defense. With both empty,
    // or with one attack and two defences, it stays on Attack.
    const bool switches = BattlesOf(_battleMode).empty() && !BattlesOf(other).empty();
    Choose(switches ? other : _battleMode);
    // Read after Choose, which may just have changed _battleMode; the toggles must match the new
    // tab.
    const bool isAttack = _battleMode == GuildBattleMode::Attack;
    (isAttack ? AttackToggle : DefenseToggle)->SetOn(true);
    (isAttack ? DefenseToggle : AttackToggle)->SetOn(false);
}

void GuildBattlePanel::Choose(GuildBattleMode mode) {
    HOTFIX(Choose, mode);
    _battleMode = mode;
    RefreshList();
}

void GuildBattlePanel::RefreshList() {
    HOTFIX(RefreshList);
    ContentFiller->SetData(BattlesOf(_battleMode));
}
