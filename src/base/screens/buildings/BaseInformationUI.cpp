/*
 * Fills the panel from several subsystems and keeps it current while it is shown. OnShow
 * subscribes to six player values and to the ship event, and each of them leads to RefreshText,
 * which rereads everything. OnHide takes all of these subscriptions back. Other figures, such as
 * the wall's health and ammunition, have no listener here and change on the panel only with the
 * next refresh.
 */
#include "base/screens/buildings/BaseInformationUI.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "captains/CaptainSystem.h"
#include "core/types/Format.h"
#include "defences/wall/CityWallSystem.h"
#include "defences/works/WorksBureauSystem.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Text.h"
#include "events/catalogue/ShipEvents.h"
#include "player/system/PlayerSystem.h"
#include "ships/ShipSystem.h"
#include "ui/numbers/AmountText.h"
#include "ui/windows/UIManager.h"
#include "world/fleets/FleetSystem.h"

ENGINE_COMPONENT(BaseInformationUI);

void BaseInformationUI::OnShow() {
    HOTFIX(OnShow);
    // Without the base's step: no lesson of the tutorial starts here.
    if (const auto* const player = GetSubsystem<PlayerSystem>()) {
        const auto watch = [this](const auto&... values) {
            // The pack expands to one listener for each value passed, so a further value needs
            // only another argument below. The assignment replaces the whole list, which OnHide
            // has emptied before the next showing.
            _valueListeners = {values.AddValueChangeListener(&BaseInformationUI::RefreshText, this)...};
        };
        watch(player->MaxFleetSize(), player->MaxFleetSizeBonus(), player->FoodResMax(), player->MetalResMax(),
              player->OilResMax(), player->UraniumResMax());
    }
    RegisterListener<NotifyShipRefreshEvent>([this] { RefreshText(); });
    // Listeners report changes only, so the first figures have to be written here.
    RefreshText();
}

void BaseInformationUI::OnHide() {
    HOTFIX(OnHide);
    UIRootHandler::OnHide();
    UnregisterAllEvent();
    // The exchange empties the member first and the loop runs over the list taken out, so no
    // handle is unregistered twice.
    for (const auto& listener : std::exchange(_valueListeners, {})) listener->Unregister();
}

void BaseInformationUI::RefreshText() {
    HOTFIX(RefreshText);
    RefreshForces();
    RefreshResources();
}

void BaseInformationUI::RefreshForces() {
    HOTFIX(RefreshForces);
    const auto* const player = GetSubsystem<PlayerSystem>();
    const auto* const fleets = GetSubsystem<FleetSystem>();
    if (const auto* const captains = GetSubsystem<CaptainSystem>())
        CaptainCountText->SetAmount(int(captains->CaptainGroupInst().CaptainDict.size()));
    // Ships in fleets, in the port, in the shelter and under upgrade are added up: 5 + 10 + 3 + 2
    // shows 20. Without the fleets the sum would be incomplete, so the old text stays. The first
    // count is widened so that the sum is made in 64 bits.
    if (const auto* const ships = GetSubsystem<ShipSystem>(); ships && fleets)
        ShipCountText->SetAmount(std::int64_t(fleets->TroopShipCount()) + ships->ShipSet().GetAllTypeShipCount() +
                                 ships->ShipInShelter().GetAllTypeShipCount() +
                                 ships->ShipInUpgradeSet().GetAllTypeShipCount());
    if (player) FleetSizeText->SetAmount(player->MaxFleetSize().Value());
    if (player && fleets)
        TroopCountText->SetText(
            Core::Format("{0} / {1}", fleets->TroopGroupInst().TroopDict.size(), player->TravelQueueCount().Value()));
    if (const auto* const wall = GetSubsystem<CityWallSystem>()) {
        // The format groups thousands, so 12500 of 20000 reads "12,500 / 20,000".
        GateHPText->SetText(Core::Format("{0:#,0} / {1:#,0}", wall->Gate()->Hp(), wall->Gate()->maxHp));
        GateAmmoText->SetText(Core::Format("{0:#,0} / {1:#,0}", wall->Ammo().Count(), wall->Ammo().maxCount));
    }
}

void BaseInformationUI::RefreshResources() {
    HOTFIX(RefreshResources);
    // The worker count does not depend on the player, so it is written before the return for a
    // missing player.
    if (auto* const works = GetSubsystem<WorksBureauSystem>()) WorkCountText->SetAmount(works->CalcuteMaxWorkers());
    const auto* const player = GetSubsystem<PlayerSystem>();
    if (!player) return;
    FoodAddText->SetAmount(player->FoodRevenueAddPerHour());
    FoodMaxText->SetAmount(player->FoodResMax().Value());
    MetalAddText->SetAmount(player->MetalRevenueAddPerHour());
    MetalMaxText->SetAmount(player->MetalResMax().Value());
    OilAddText->SetAmount(player->OilRevenueAddPerHour());
    OilMaxText->SetAmount(player->OilResMax().Value());
    UraniumAddText->SetAmount(player->UraniumRevenueAddPerHour());
    UraniumMaxText->SetAmount(player->UraniumResMax().Value());
}

void BaseInformationUI::OnClickDetail() {
    HOTFIX(OnClickDetail);
    UIManager::Instance()->Show(UIName::ShipDistributedUI, false);
}
