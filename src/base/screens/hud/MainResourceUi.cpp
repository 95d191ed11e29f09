/*
 * Shows the stock of one resource as a number and a filled bar. OnStart picks the matching pair of
 * player values by Type, draws them once and then listens to both, and each change goes through
 * Refresh. A click opens the window for using the cards of the same resource.
 */
#include "base/screens/hud/MainResourceUi.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/text/ORVUtility.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "items/ReousrceUseUiData.h"
#include "player/system/PlayerSystem.h"
#include "tables/items/ItemTypes.h"
#include "ui/text/UITextHandler.h"
#include "ui/windows/UIManager.h"

ENGINE_COMPONENT(MainResourceUi);

namespace {

// Member pointers let one component serve four resources: the type picks the getters, and OnStart
// calls them on the player.
struct HudResource {
    const PlayerSystem::Amount& (PlayerSystem::*stock)() const;
    const PlayerSystem::Amount& (PlayerSystem::*limit)() const;
    EItemType card;
};

HudResource HudResourceOf(MainResourceUi::ResourceType type) {
    using enum MainResourceUi::ResourceType;
    if (type == Food) return {&PlayerSystem::FoodRes, &PlayerSystem::FoodResMax, EItemType::eFOOD_CARD};
    if (type == Metal) return {&PlayerSystem::MetalRes, &PlayerSystem::MetalResMax, EItemType::eMETAL_CARD};
    if (type == Oil) return {&PlayerSystem::OilRes, &PlayerSystem::OilResMax, EItemType::eOIL_CARD};
    return {&PlayerSystem::UraniumRes, &PlayerSystem::UraniumResMax, EItemType::eURANIUM_CARD};
}

}  // namespace

void MainResourceUi::OnStart() {
    HOTFIX(OnStart);
    const auto* const player = GetSubsystem<PlayerSystem>();
    if (!player) return;
    const HudResource resource = HudResourceOf(Type);
    const auto& stock = (player->*resource.stock)();
    const auto& limit = (player->*resource.limit)();
    // Must come before a listener fires, since each listener passes on only its own new value and
    // takes the other from _value or _maxValue, which Refresh stores.
    Refresh(stock.Value(), limit.Value());
    using Change = CommonUtility::EventSystem::SubscribableFieldEvent<std::int64_t>;
    _valueListener = stock.AddValueChangeListener([this](const Change& now) { Refresh(now.Value(), _maxValue); }, this);
    _maxListener = limit.AddValueChangeListener([this](const Change& now) { Refresh(_value, now.Value()); }, this);
}

void MainResourceUi::OnDestroyFromBase() {
    HOTFIX(OnDestroyFromBase);
    for (auto* const listener : {&_valueListener, &_maxListener})
        if (*listener) std::exchange(*listener, nullptr)->Unregister();
}

void MainResourceUi::Refresh(std::int64_t stock, std::int64_t limit) {
    HOTFIX(Refresh, stock, limit);
    _value = stock;
    _maxValue = limit;
    // A stock of 500 with a limit of 2000 fills a quarter and keeps NormalColor; 2000 or more
    // gives at least 1 and FullColor. The test for 0 avoids the division.
    const float fill = limit == 0 ? 1 : float(stock) / float(limit);
    FillImage->SetFillAmount(fill);
    AmountText->SetText(ORVUtility::ConvertToKmb(stock));
    AmountText->SetColor(fill < 1 ? NormalColor : FullColor);
}

void MainResourceUi::OnClickResource() {
    HOTFIX(OnClickResource);
    const auto data = std::make_shared<ReousrceUseUiData>();
    data->targetRecourceId = int(HudResourceOf(Type).card);
    UIManager::Instance()->Show(UIName::ResourceUseUI, data);
}
