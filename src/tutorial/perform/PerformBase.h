#pragma once

#include "engine/loop/Routine.h"
#include "engine/object/Tracked.h"

namespace TableManager {
class PerformSetting;
}

namespace Utility::Newbie {

/// The tutorial's mask window, in which figures speak and hints stand.
class INewbieView {
public:
    /// Since the present line or hint was shown.
    virtual bool HasClick() const = 0;
    virtual bool IsSkip() const = 0;
    /// Forgets the choice to skip.
    virtual void Reset() = 0;
    virtual void ShowDialogue(const TableManager::PerformSetting& setting) = 0;
    virtual void HideDialogue() = 0;
    virtual void ShowHint(const TableManager::PerformSetting& setting) = 0;
    virtual void HideHint() = 0;

protected:
    virtual ~INewbieView() = default;
};

/// One step of a lesson. Neighbours of one type share their set-up: the first initialises, the last releases.
class PerformBase {
public:
    virtual ~PerformBase() = default;

    const TableManager::PerformSetting& setting() const { return *_setting; }
    void BindSetting(const TableManager::PerformSetting& setting) { _setting = &setting; }

    /// Waits a frame.
    virtual Engine::Routine Initialize();
    virtual Engine::Routine Execute() = 0;
    virtual Engine::Routine Release();

    /// Forgets and closes the mask window, and closes the pictures.
    static void Dispose();

protected:
    /// Ends when the mask window is open, or could not be loaded.
    static Engine::Routine ShowView();
    static void HideView();
    /// Null unless ShowView has opened it, and when it has gone since.
    static INewbieView* View();

private:
    const TableManager::PerformSetting* _setting = nullptr;
};

}  // namespace Utility::Newbie
