/*
 * Keeps the group's limit in step with the player's transport maximum and tax rate, and turns the
 * shares into a cargo list. OnCreated listens to both values and works out the first limit;
 * OnMaxTransportChanged does so again at each change. OnRationChanged reports the total that has
 * been shared out.
 */
#include "world/screens/troops/TransportRationGroup.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/types/ToInteger.h"
#include "engine/script/Hotfix.h"
#include "events/properties/PropertyKey.h"
#include "player/system/PlayerSystem.h"
#include "tables/items/ItemTypes.h"

ENGINE_COMPONENT(TransportRationGroup);

void TransportRationGroup::OnCreated() {
    HOTFIX(OnCreated);
    const auto* const player = GetSubsystem<PlayerSystem>();
    if (!player) return;
    // One handler serves both values, since the limit depends on the two together.
    _maxTransportListener =
        player->MaxTransport().AddValueChangeListener(&TransportRationGroup::OnMaxTransportChanged, this);
    _taxRateListener =
        player->TransportTaxRate().AddValueChangeListener(&TransportRationGroup::OnMaxTransportChanged, this);
    // The listeners are there for later changes, so the first limit is set by hand.
    OnMaxTransportChanged();
}

void TransportRationGroup::OnDestroyed() {
    HOTFIX(OnDestroyed);
    // The listeners call into this object and must not outlast it. Each field is emptied before
    // Unregister runs, and one that was never set is passed over.
    for (Listener* const listener : {&_maxTransportListener, &_taxRateListener})
        if (*listener) std::exchange(*listener, nullptr)->Unregister();
}

void TransportRationGroup::OnMaxTransportChanged() {
    HOTFIX(OnMaxTransportChanged);
    const auto* const player = GetSubsystem<PlayerSystem>();
    if (!player) return;
    const float arriving = 1 - player->TransportTaxRate().Value();
    // With a maximum of 750 and a tax of 0.25, 750 / 0.75 = 1000 may leave the port so that 750
    // arrive. A tax of 1 or more gives 0, which also avoids dividing by zero.
    SetMaxValue(arriving > 0 ? Core::RoundHalfToEven(float(player->MaxTransport().Value()) / arriving) : 0);
}

void TransportRationGroup::OnRationChanged() {
    HOTFIX(OnRationChanged);
    // With a limit of 1000 and 400 remaining, 600 is reported.
    _onTransportValueChanged.Raise(MaxValue() - RemainValue());
}

std::vector<std::pair<int, int>> TransportRationGroup::GetResouceBundle() const {
    HOTFIX(GetResouceBundle);
    static constexpr std::pair<PropertyKey, EItemType> Types[]{{PropertyKey::PlayerHasFood, EItemType::eFOOD},
                                                               {PropertyKey::PlayerHasMetal, EItemType::eMETAL},
                                                               {PropertyKey::PlayerHasOil, EItemType::eOIL},
                                                               {PropertyKey::PlayerHasUranium, EItemType::eURANIUM}};
    std::vector<std::pair<int, int>> load;
    // An item's Order is compared with the property keys, and the match gives the item type. Items
    // with another order are left out, so a new resource needs an entry in Types.
    for (const auto& item : Items())
        for (const auto& [key, type] : Types)
            if (item && item->Order() == int(key)) load.emplace_back(int(type), item->Amount());
    return load;
}
