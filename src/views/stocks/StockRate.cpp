/*
 * Follows one resource of the player and passes it on as three events: the amount as text, the
 * fill as a fraction and a colour. OnCreated finds the resource by _valueKey, listens to both the
 * stock and its limit, and then reports the current values once. Both listeners stay until
 * OnDestroyFromBase.
 */
#include "views/stocks/StockRate.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/text/ORVUtility.h"
#include "engine/script/Hotfix.h"
#include "player/system/PlayerSystem.h"
#include "player/system/ResourceStock.h"

ENGINE_COMPONENT(StockRate);

void StockRate::OnCreated() {
    HOTFIX(OnCreated);
    const auto* const player = GetSubsystem<PlayerSystem>();
    const ResourceStock* const source = ResourceStock::Find(_valueKey);
    // For an unknown key _listeners stays empty, so there is nothing to unregister later.
    if (!player || !source) return;

    using Change = CommonUtility::EventSystem::SubscribableFieldEvent<std::int64_t>;
    const PlayerSystem::Amount& stock = (player->*source->stock)();
    const PlayerSystem::Amount& most = (player->*source->most)();
    _listeners = {stock.AddValueChangeListener(
                      [this](const Change& change) {
                          _value = change.Value();
                          OnStockChange();
                      },
                      this),
                  most.AddValueChangeListener(
                      [this](const Change& change) {
                          _maxValue = change.Value();
                          OnMaxChange();
                      },
                      this)};
    _value = stock.Value();
    _maxValue = most.Value();
    OnStockChange();
}

void StockRate::OnDestroyFromBase() {
    HOTFIX(OnDestroyFromBase);
    for (const auto& listener : _listeners) listener->Unregister();
}

void StockRate::OnStockChange() {
    HOTFIX(OnStockChange);
    _onValueChanged.Raise(ORVUtility::ConvertIntToStringWithCommas(_value));
    // The fill depends on the stock too, while a new limit alone leaves the text as it is.
    OnMaxChange();
}

void StockRate::OnMaxChange() {
    HOTFIX(OnMaxChange);
    // Without stores there is nothing to fill.
    _onFillAmountChanged.Raise(_maxValue > 0 ? float(_value) / float(_maxValue) : 0);
    // Reaching the limit already counts as full: 999 of 1000 is normal, 1000 of 1000 is full. With
    // a limit of 0 the colour is the full one, although the fill is 0.
    _onStockStateChanged.Raise(_value < _maxValue ? _normalColor : _fullColor);
}
