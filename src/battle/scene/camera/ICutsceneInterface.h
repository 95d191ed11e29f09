#pragma once

#include <memory>
#include <string>

#include "battle/CampType.h"
#include "battle/Forward.h"
#include "engine/object/Callback.h"

namespace Engine {
class Template;
}

/// Hears that a cutscene is over, once.
using CutscenePlayerHandler = Engine::Callback<void()>;

/// Plays cutscenes by their names, with the battle's units in them. A CutscenePlayerEvent tells who does.
class ICutsceneInterface {
public:
    /// Replaces an earlier source of this name.
    virtual void AddCutsceneSource(const std::string& cutsceneName, std::shared_ptr<Engine::Template> source) = 0;
    /// Puts the unit's model in the place of a target. For the names of the two children among the
    /// CutsceneReplaceTypes that is the model of the unit's first or second child.
    virtual void SwitchBattleUnit(const std::string& cutsceneName, const std::string& targetName,
                                  GameLogic::IUnit& unit, GameLogic::CampType activeCamp) = 0;
    /// Sets it up without playing it. Its time runs from here; a cutscene that does not exist is over at once.
    virtual void Init(const std::string& cutsceneName, CutscenePlayerHandler onComplete) = 0;
    /// False for one that is not set up.
    virtual bool Play(const std::string& cutsceneName) = 0;
    virtual void Pause(const std::string& cutsceneName) = 0;
    /// Ends it without a call to its handler.
    virtual void Stop(const std::string& cutsceneName) = 0;

protected:
    ~ICutsceneInterface() = default;
};
