#pragma once

#include "tutorial/perform/PerformBase.h"
#include "ui/windows/UIRootHandler.h"

class PanelNewbieGuide;

/// The window in which lessons speak. The interface is open from the moment a line is shown until the first tap.
class NewbieMaskUI : public Utility::UI::UIRootHandler, public Utility::Newbie::INewbieView {
public:
    bool HasClick() const override { return _hasClick; }
    bool IsSkip() const override { return _isSkip; }
    void Reset() override { _isSkip = false; }
    void ShowDialogue(const TableManager::PerformSetting& setting) override;
    void HideDialogue() override;
    void ShowHint(const TableManager::PerformSetting& setting) override;
    void HideHint() override;

    // The player's ways on.
    void MoveNext();
    void Skip();

    void OnShow() override;
    void OnHide() override;

protected:
    void OnDestroyFromBase() override;

private:
    void WaitForTap();
    void StopWaiting();

    Engine::Field<PanelNewbieGuide> _newbieGuide{this, "_newbieGuide"};
    bool _hasClick = false;
    bool _isSkip = false;
    bool _isWaiting = false;
};
