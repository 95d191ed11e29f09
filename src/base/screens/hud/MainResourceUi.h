#pragma once

#include <cstdint>

#include "core/types/EnumNames.h"
#include "engine/maths/Geometry.h"
#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"

namespace Engine {
class Image;
}
class UITextHandler;

/// One of the player's four resources on the main HUD: how much he has, and how full its store is.
class MainResourceUi : public BaseComponent {
public:
    NESTED_NAMED_ENUM(ResourceType, Food = 0, Metal = 1, Oil = 2, Uranium = 3);

    /// A limit of 0 counts as full.
    void Refresh(std::int64_t stock, std::int64_t limit);
    /// Offers the cards of this resource.
    void OnClickResource();

    void OnStart() override;

protected:
    void OnDestroyFromBase() override;

private:
    Engine::Field<ResourceType> Type{this, "Type"};
    Engine::Field<Engine::Image> FillImage{this, "FillImage"};
    Engine::Field<UITextHandler> AmountText{this, "AmountText"};
    Engine::Field<Engine::Color> NormalColor{this, "NormalColor"};
    Engine::Field<Engine::Color> FullColor{this, "FullColor"};

    Counted<EventListener> _valueListener, _maxListener;
    std::int64_t _value = 0, _maxValue = 0;
};
