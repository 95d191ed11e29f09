#pragma once

#include <vector>

#include "battle/CampType.h"
#include "engine/object/Component.h"

class BaseVisibleUnit;

/// Steps the views of a battle once a frame, the newest first, in the time of the engine and not of the battle.
///
/// Views may come and go while it does; what comes then joins in the next frame. A view that throws is logged and
/// stepped again in the next frame.
class VisibleUnitUpdateRoot : public Engine::Component {
public:
    /// The side of the player who watches the battle, for the colours of the units.
    GameLogic::CampType playersCamp = GameLogic::CampType::Attacker;

    void RegisterUpdate(BaseVisibleUnit& view);
    /// One that is not registered is passed over.
    void UnRegisterUpdate(BaseVisibleUnit& view);

    void OnFrame() override;
    void OnLateFrame() override;

private:
    template <class Step>
    void ForEach(Step step);

    std::vector<BaseVisibleUnit*> _registedDatas;  ///< the newest last; null where one left
    float _dt = 0;
};
