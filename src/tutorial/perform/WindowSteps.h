#pragma once

// The steps that talk to the player through windows. Where he has to use one, they open the interface meanwhile.

#include "engine/object/Tracked.h"
#include "tutorial/perform/PerformBase.h"

enum class UIName : int;

namespace Utility::Newbie {

/// A line that somebody says. After a skip the next lines of the same run stay away too.
class PerformDialogue : public PerformBase {
public:
    Engine::Routine Initialize() override { return ShowView(); }
    Engine::Routine Execute() override;
    Engine::Routine Release() override;
};

class PerformHint : public PerformBase {
public:
    Engine::Routine Initialize() override { return ShowView(); }
    Engine::Routine Execute() override;
    Engine::Routine Release() override;
};

/// Opens a window, which stays. See INewbieWindow.
class PerformOpenWindow : public PerformBase {
public:
    Engine::Routine Initialize() override;
    Engine::Routine Execute() override;

private:
    UIName _uiName{};
};

/// A picture story, which the player leafs through.
class PerformShowPictures : public PerformBase, public Engine::Tracked {
public:
    Engine::Routine Initialize() override;
    Engine::Routine Execute() override;

private:
    void End();

    bool _isEnd = true;
    bool _isOpen = false;  ///< and the interface with it
};

/// The player chooses a name, or closes the window.
class PerformRename : public PerformBase {
public:
    Engine::Routine Initialize() override;
    Engine::Routine Execute() override;

private:
    bool _hasOpened = false;
};

/// The player chooses who he is. If he closes the window without a choice, it comes again.
class PerformSelectRole : public PerformBase, public Engine::Tracked {
public:
    Engine::Routine Execute() override;

private:
    void OnSetPlayerRoleSuccess();

    bool _hasSelected = false;
};

class PerformCloseAllUI : public PerformBase {
public:
    Engine::Routine Execute() override;
};

/// Unfolds the player's jobs in the home port.
class PerformExpandSchedule : public PerformBase {
public:
    Engine::Routine Execute() override;
};

}  // namespace Utility::Newbie
