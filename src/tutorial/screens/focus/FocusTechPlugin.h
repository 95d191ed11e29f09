#pragma once

#include "tutorial/hooks/FocusGuiPlugin.h"

/// A research in its tree, which a lesson brings into sight.
class FocusTechPlugin : public FocusGuiPlugin {
public:
    void SetTechId(int techId);
    Engine::Routine Execute(const TableManager::PerformSetting& setting) override;

private:
    int _techId = 0;
};
