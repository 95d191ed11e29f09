#pragma once

#include <memory>

#include "engine/template/Field.h"
#include "events_and_quests/OnCofferViewClicked.h"

class FiniteStateChanger;

/// The chest of one level of an activity.
class CofferView : public Engine::Component {
public:
    OnCofferViewClicked onCofferViewClicked;

    void Set(std::shared_ptr<CofferInfo> info);
    const std::shared_ptr<CofferInfo>& Info() const { return _info; }
    void RefreshView(const CofferInfo& info);
    void OnClick();

private:
    Engine::Field<FiniteStateChanger> _stateChanger{this, "_stateChanger"};  ///< has a look for each CofferState

    std::shared_ptr<CofferInfo> _info;
};
