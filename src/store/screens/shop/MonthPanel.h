#pragma once

#include <memory>
#include <string>

#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"

class StoreGroup;
class StorePackageUI;

namespace Engine {
class RectTransform;
}

/// The month pass: what it brings, and today's reward once it is bought.
class MonthPanel : public BaseComponent {
public:
    void OnStart() override;

    void Refresh();
    /// Once the pass, today's reward or an offer has run out.
    void RefreshIfChanged();
    void ShowItemHint(int itemId, Engine::RectTransform* target);
    /// How many rewards are left; empty while no pass runs.
    std::string GetMonthCountDown() const;

private:
    struct State {
        bool isBought = false, isGot = false, isContinued = false;
        bool operator==(const State&) const = default;
    };
    static State StateOf(const StoreGroup& content);

    Engine::Field<StorePackageUI> MonthPackageUI{this, "MonthPackageUI"};
    State _shown;
};
