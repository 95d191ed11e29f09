#pragma once

#include <span>

#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"

class CaptainIconUI;
class OnStageFleetChanged;

/// Shows the captains who were chosen for the stage, and hides the places that stay empty.
class StageFleetInfo : public BaseComponent {
public:
    void RefreshView(std::span<const int> captains);

    void OnCreated() override;

private:
    void OnFleetChanged(const OnStageFleetChanged& event);

    Engine::FieldList<CaptainIconUI> _captains{this, "_captains"};
};
