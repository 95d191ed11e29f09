#pragma once

#include "tutorial/hooks/FocusGuiPlugin.h"

class PartListView;

/// A ship part in the factory's list, which a lesson brings into sight.
class FocusFactoryItemPlugin : public FocusGuiPlugin {
public:
    /// Names it after the part and the list's mode.
    void SetPartId(int partId);
    Engine::Routine Execute(const TableManager::PerformSetting& setting) override;

private:
    PartListView& List() const;

    int _partId = 0;
};
