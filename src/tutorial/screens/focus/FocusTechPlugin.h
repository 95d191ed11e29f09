#pragma once

#include "tutorial/hooks/FocusGuiPlugin.h"

class TechTreeUI;

/// A research in its tree, which a lesson brings into sight.
class FocusTechPlugin : public FocusGuiPlugin {
public:
    void SetTechId(int techId);
    Engine::Routine Execute(const TableManager::PerformSetting& setting) override;

private:
    bool ScrollToTech();

    Engine::Field<TechTreeUI> _techTreeUI{this, "_techTreeUI", Engine::Unset::StaysEmpty};  ///< else the one around it
    int _techId = 0;
};
