#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "battle/driver/core/BattlePace.h"
#include "battle/scene/IUpdateEntry.h"
#include "battle/scene/entry/BattleUnitViews.h"
#include "core/types/EnumNames.h"
#include "engine/template/Event.h"
#include "engine/template/Template.h"
#include "render/environment/EnvionmentSceneType.h"
#include "tools/workshop/BundledTables.h"

namespace BattleField {
class BattleCameraModule;
}

NAMED_ENUM(Tool_BattleState, init = 0, setting = 1, staticData = 2, update = 3, waitRestart = 4);

/// Base of the components that show a battle of their own, without login and server. It loads the tables, the
/// battlefield and the models, gives the units their views and steps the battle; a subclass says who fights.
///
/// Whatever stands in the way of a battle is logged. Without its tables the tester switches itself off; otherwise a
/// reset, if it has one, tries again.
class BattleTester : public Engine::Component, public BattleField::IUpdateEntry {
public:
    /// A scene may bring the module itself instead.
    Engine::Field<std::shared_ptr<Engine::Template>> cameraModuleTemplate{this, "cameraModuleTemplate"};
    Engine::Field<BattleField::BattleCameraModule> cameraModule{this, "cameraModule", Engine::Unset::StaysEmpty};
    Engine::Field<bool> pauseGame{this, "pauseGame"};
    Engine::Event<> doInitDone{this, "doInitDone"};   ///< the tables are there
    Engine::Event<float> onUpdate{this, "onUpdate"};  ///< the seconds of the battle in each frame that runs

    Tool_BattleState State() const { return state; }
    /// Null while there is no battle.
    GameLogic::BattleModuleClientDriver* Driver() const { return _battleModuleDriver.get(); }

    std::uint64_t AddUpdateFunc(UpdateFunc func) override { return onUpdate.Add(std::move(func)); }
    void RemoveUpdateFunc(std::uint64_t id) override { onUpdate.Remove(id); }

    void OnStart() override;
    void OnFrame() override;
    void OnDestroyed() override;

protected:
    struct Traits {
        bool showsUnits = true;
        bool needsClones = false;  ///< of the ships, for close-ups
    };
    explicit BattleTester(Traits traits);

    // Loading.
    /// The first thing once the tables are there.
    virtual void PrepareLoading() {}
    /// What the units may look like.
    virtual std::vector<std::string> TemplatePaths() const;
    /// More loads, each of which is announced with ExpectLoads and ends with CountLoad.
    virtual void LoadMore() {}
    /// A part of the battlefield's load.
    virtual Engine::Routine LoadTerrain();
    /// The camera module and the sea.
    virtual void DefaultSetting();
    void MakeCameraModule(Engine::SceneObject* parent = nullptr);
    void OpenSea(EnvionmentSceneType type, const std::string& stageName = {});
    void ExpectLoads(int count) { _totalCheckCount += count; }
    void CountLoad();
    /// Hears of each step of the start, with the engine's time at which it began.
    virtual void LogTime([[maybe_unused]] std::string_view step, [[maybe_unused]] double begin) {}
    void GiveUp(std::string_view reason);

    // The battle.
    virtual GameLogic::BattlePace Pace() const { return {30, 10}; }
    /// Builds the battle in the new driver.
    virtual void CreateFakeData() = 0;
    void FightBetween(const Wire::AllArmy& armies);
    void ShowUnitsToCamera();
    /// Ends the present one, if there is one.
    virtual void EndBattle();

    // The frame.
    /// Answers whether the developer has asked for another battle, and changes the state then.
    virtual bool TakeReset() { return false; }
    /// While there is a battle.
    virtual void UpdateBattle() = 0;
    /// The seconds of the battle in this frame. Its shots fly at the same pace.
    float TimeStep(float timeScale) const;
    void Advance(float step);
    virtual void OnBattleUpdate(float timeElapsed);
    /// Switches the tester off when the battle is decided, and answers whether it is.
    bool FinishIf(GameLogic::BattleUpdateResult result);

    Tool_BattleState state = Tool_BattleState::init;
    GameLogic::Lent<GameLogic::BattleModuleClientDriver> _battleModuleDriver;
    /// Of the battlefield; that of battles between players unless PrepareLoading names another.
    std::string _formationPath, _navMeshPath;
    std::string _formationData, _navMeshData;

private:
    /// Gives up when it throws.
    void Try(void (BattleTester::*step)());
    void OnTablesLoaded();
    Engine::Routine LoadAvatar();
    Engine::Routine DoLoadStaticBattleInfo();
    Engine::Routine DoLoadNaviMesh();
    Engine::Routine DoOpenSea(EnvionmentSceneType type, std::string stageName);
    void InitModuleDriver();

    const Traits _traits;
    const bool _neededClones;  ///< before this tester
    BundledTables _tables;
    int _totalCheckCount = 0, _checkIndex = 0;  ///< loads that were begun, and those that have ended
    BattleUnitViews _views;
};
