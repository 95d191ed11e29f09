#pragma once

#include <functional>
#include <string>

#include "battle/driver/hosting/BattleRunner.h"
#include "engine/object/Component.h"
#include "engine/template/Field.h"

/// Shows whether this device computes a battle as the reference machine did. It fights the battle that
/// PVPBattleArmyCreater makes of seed 1, within one frame, and hands over the encoded result, which should equal the
/// built-in resource BattleOutput. Its scene object ends then; after a battle that did not load it stays, and nobody is
/// called.
class BattleComputeTester : public Engine::Component {
public:
    using OnFinish = std::function<void(const std::string& output)>;

    Engine::Field<bool> _isServer{this, "_isServer"};

    /// On a scene object of its own.
    static void DoCheckResult(OnFinish onFinish);
    void DoNext(OnFinish onFinish);

private:
    Engine::Routine DoStart();
    Engine::Routine LoadData();
    void RunBattle();
    void LogError(const std::string& text) const;

    std::vector<std::string> allBytes;
    std::string formationData, navMeshData;
    BattleOutcome _outcome;
    OnFinish _onFinish;
};
