#pragma once

#include <optional>
#include <utility>
#include <vector>

#include "battle/BattleTypes.h"
#include "battle/units/base/BaseUnit.h"

namespace TableManager {
class EffectResourcesSetting;
}

/// What a view heard inside a step of the battle and shows in its next OnUpdate:
///
///     void OnLogicEvent(LogicEventType evt, const LogicEventParameter& param) {
///         if (evt == LogicEventType::IsDead) _waiting.Add(evt);
///     }
///     void OnUnitDestroy(bool isDispose) { _waiting.RequestDestroy(isDispose); }
///     void OnUpdate(float dt) {
///         _waiting.ShowAll([this](const auto& event) { OnEngineLogicEvent(event); });
///         if (const auto isDispose = _waiting.TakeDestruction()) return DoRealUnitDestroy(*isDispose);
///     }
class WaitingLogicEvents {
public:
    struct Entry {
        GameLogic::LogicEventType type;
        GameLogic::Handle<GameLogic::BaseUnit> unit;                   ///< the other one of an attack
        const TableManager::EffectResourcesSetting* effect = nullptr;  ///< to play for a skill
    };

    void Add(GameLogic::LogicEventType type, GameLogic::BaseUnit* unit = nullptr) {
        _waitLogicEvents.push_back({type, GameLogic::Handle<GameLogic::BaseUnit>(unit)});
    }
    void Add(GameLogic::LogicEventType type, const TableManager::EffectResourcesSetting& effect) {
        _waitLogicEvents.push_back({type, {}, &effect});
    }
    /// Shows them in their order. What is added meanwhile waits for the next call; so does the rest when one throws.
    template <class Show>
    void ShowAll(Show show) {
        for (auto left = _waitLogicEvents.size(); left > 0; --left) {
            const Entry next = std::move(_waitLogicEvents.front());
            _waitLogicEvents.erase(_waitLogicEvents.begin());
            show(next);
        }
    }

    /// The unit was destroyed; with `isDispose` because the battle is torn down.
    void RequestDestroy(bool isDispose) { _destroyDispose = isDispose; }
    /// Answers `isDispose` once for a request.
    std::optional<bool> TakeDestruction() { return std::exchange(_destroyDispose, std::nullopt); }

    /// For a view that gets its next unit.
    void Clear() {
        _waitLogicEvents.clear();
        _destroyDispose.reset();
    }

private:
    std::vector<Entry> _waitLogicEvents;
    std::optional<bool> _destroyDispose;
};
