#include "views/stocks/StockRate.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/text/ORVUtility.h"
#include "engine/script/Hotfix.h"
#include "player/PlayerSystem.h"

ENGINE_COMPONENT(StockRate);

namespace {

struct Source {
    using Getter = const PlayerSystem::Amount& (PlayerSystem::*)() const;
    PropertyKey key;
    Getter stock, most;
};
constexpr Source Sources[] = {
    {PropertyKey::PlayerHasFood, &PlayerSystem::FoodRes, &PlayerSystem::FoodResMax},
    {PropertyKey::PlayerHasMetal, &PlayerSystem::MetalRes, &PlayerSystem::MetalResMax},
    {PropertyKey::PlayerHasOil, &PlayerSystem::OilRes, &PlayerSystem::OilResMax},
    {PropertyKey::PlayerHasUranium, &PlayerSystem::UraniumRes, &PlayerSystem::UraniumResMax},
};

}  // namespace

void StockRate::OnCreated() {
    HOTFIX(OnCreated);
    const auto* const player = GetSubsystem<PlayerSystem>();
    const auto source = std::ranges::find(Sources, _valueKey.Get(), &Source::key);
    if (!player || source == std::end(Sources)) return;

    using Change = CommonUtility::EventSystem::SubscribableFieldEvent<std::int64_t>;
    const PlayerSystem::Amount& stock = (player->*source->stock)();
    const PlayerSystem::Amount& most = (player->*source->most)();
    stock.AddValueChangeListener(
        [this](const Change& change) {
            _value = change.Value();
            OnStockChange();
        },
        this);
    most.AddValueChangeListener(
        [this](const Change& change) {
            _maxValue = change.Value();
            OnMaxChange();
        },
        this);
    _value = stock.Value();
    _maxValue = most.Value();
    OnStockChange();
}

void StockRate::OnStockChange() {
    HOTFIX(OnStockChange);
    _onValueChanged.Raise(ORVUtility::ConvertIntToStringWithCommas(_value));
    OnMaxChange();
}

void StockRate::OnMaxChange() {
    HOTFIX(OnMaxChange);
    // Without stores there is nothing to fill.
    _onFillAmountChanged.Raise(_maxValue > 0 ? float(_value) / float(_maxValue) : 0);
    _onStockStateChanged.Raise(_value < _maxValue ? _normalColor : _fullColor);
}
