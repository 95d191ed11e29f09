#pragma once

#include "battle/scene/views/units/BaseVisibleUnit.h"
#include "battle/units/Skirmish.h"
#include "resources/loading/LoadingWorld.h"

/// A skirmish in an engine, with views that are put on its units by hand. The engine ends first, and the skirmish
/// complains about every unit that a view still holds then.
struct ViewedSkirmish : testing::Test, GameLogic::Skirmish, Utility::Resource::LoadingWorld {
    ViewedSkirmish() {
        module.SetUnitFactory(&units);
        module.SetSettingFactory(&settings);
    }

    /// A unit as a device makes it, without a view.
    GameLogic::Handle<GameLogic::IUnit> Make(const GameLogic::Handle<GameLogic::IUnitInfo>& info) {
        GameLogic::Handle<GameLogic::IUnit> unit(units.CreateUnit(info, settings.CreateSetting(*info)));
        module.Add(unit.Get());
        return unit;
    }
    /// Gives the unit this view, or the view its next unit.
    static void Bind(GameLogic::IUnit& unit, BaseVisibleUnit& view) {
        unit.SetVisibleUnit(&view);
        view.SetUnit(&unit);
        unit.RefreshVisibleUnitProcess();
    }
    template <class View>
    static View& Show(GameLogic::IUnit& unit) {
        auto& view = Engine::SceneObject::Create("View").Add<View>();
        Bind(unit, view);
        return view;
    }

    void StepBattle(int frames = 1) { Skirmish::Step(frames); }
    /// What the battle has said is shown after one.
    void StepEngine(int frames = 1) {
        for (int frame = 0; frame < frames; ++frame) {
            TransformBinder::UpdateTransformBinders();
            LoadingWorld::Step();
        }
    }

    GameLogic::ClientSettingFactory settings;
    GameLogic::ClientUnitFactory units{module};
};
