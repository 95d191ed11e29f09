/*
 * Shows one battle in the view that suits its type and closes when the battle is over. OnShow
 * looks the battle up in RallySystem by the id the window was opened with, and ShowView picks the
 * view. Later events either end the window or, when the whole list has been loaded again, look the
 * same id up once more. The listeners stay registered while the window is hidden, so the handlers
 * test _rallyInfo first.
 */
#include "alliance/screens/battles/GuildBattleDetailUI.h"

#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "engine/object/ComponentClass.h"
#include "engine/object/SceneObject.h"
#include "engine/script/Hotfix.h"
#include "events/catalogue/RallyEvents.h"
#include "protocol/messages/Alliance.h"
#include "ui/hints/HintManager.h"
#include "world/rallies/RallyChangeEvents.h"
#include "world/rallies/RallySystem.h"
#include "world/screens/rallies/BuzzerAttackView.h"
#include "world/screens/rallies/RallyAndBuzzerDefenseView.h"
#include "world/screens/rallies/RallyAttacklView.h"

ENGINE_COMPONENT(GuildBattleDetailUI);

void GuildBattleDetailUI::OnCreated() {
    HOTFIX(OnCreated);
    UIRootHandler::OnCreated();
    RegisterListener(&GuildBattleDetailUI::OnBattleEnded);
    RegisterListener<RallyInfoResponseEvent>(&GuildBattleDetailUI::OnBattlesLoaded);
    // The answer to a cancel request closes the window without the hint that TellOfEnd gives.
    RegisterListener<CancelRallyResponseEvent>([this] { DestroyUI(); });
}

void GuildBattleDetailUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    const auto* const rallies = GetSubsystem<RallySystem>();
    const auto* const guilds = GetSubsystem<GuildSystem>();
    // Without an alliance the window closes silently; a battle that can't be found closes it with
    // a hint instead.
    if (!rallies || !guilds || !guilds->IsJoinGuild()) return DestroyUI();
    const int* const id = Engine::DataAs<int>(InitData());
    const RallySet::Rally battle = id ? rallies->RallySet().GetRallyData(*id) : nullptr;
    if (!battle) return TellOfEnd();  // while another window lay above this one
    _rallyInfo.emplace(battle);
    ShowView();
}

void GuildBattleDetailUI::OnHide() {
    HOTFIX(OnHide);
    // With no battle held, OnBattleEnded and OnBattlesLoaded do nothing until the next OnShow.
    _rallyInfo.reset();
}

// Call it only after _rallyInfo has been filled, since it is dereferenced here untested.
void GuildBattleDetailUI::ShowView() {
    HOTFIX(ShowView);
    // All three are hidden first, or the view of a battle shown earlier could remain beside the
    // new one.
    for (BaseRallyView* const view :
         std::initializer_list<BaseRallyView*>{RallyAttacklView.Get(), BuzzerAttackView.Get(), DefenseView.Get()})
        view->GetObject().SetActive(false);
    switch (GuildBattleType(_rallyInfo->RallyInfo->type.Value())) {
        using enum GuildBattleType;
        case RallyAttack:
            return RallyAttacklView->Show(*_rallyInfo);
        case SingleAttack:
            return BuzzerAttackView->Show(*_rallyInfo);
        // Both kinds of defence share one view, while each kind of attack has its own.
        case SingleDefense:
        case RallyDefense:
            return DefenseView->Show(*_rallyInfo);
    }
}

void GuildBattleDetailUI::OnBattleEnded(const CancelRallyNotifyEvent& event) {
    HOTFIX(OnBattleEnded, event);
    // Notices come for other battles too, so the id must match the one shown.
    if (_rallyInfo && event.RallyId == _rallyInfo->RallyInfo->id) TellOfEnd();
}

void GuildBattleDetailUI::OnBattlesLoaded() {
    HOTFIX(OnBattlesLoaded);
    const auto* const rallies = GetSubsystem<RallySystem>();
    if (!_rallyInfo || !rallies) return;
    // The battle held here may be outdated after a reload, so it is fetched again by its id; if it
    // is gone, it ended in the meantime.
    const RallySet::Rally battle = rallies->RallySet().GetRallyData(_rallyInfo->RallyInfo->id);
    if (!battle) return TellOfEnd();
    _rallyInfo.emplace(battle);
    ShowView();
}

void GuildBattleDetailUI::TellOfEnd() {
    HOTFIX(TellOfEnd);
    HintManager::PushHintMessage("{Message_100064}");
    DestroyUI();
}
