#pragma once

#include <memory>
#include <string>

#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"

class StoreInfo;
class StorePackageUI;

namespace Engine {
class RectTransform;
}

/// The month pass: what it brings, and today's reward once it is bought.
class MonthPanel : public BaseComponent {
public:
    void OnStart() override;

    void Refresh();
    void ShowItemHint(int itemId, Engine::RectTransform* target);
    /// How many rewards are left; empty while no pass runs.
    std::string GetMonthCountDown() const;

private:
    Engine::Field<StorePackageUI> MonthPackageUI{this, "MonthPackageUI"};
};
