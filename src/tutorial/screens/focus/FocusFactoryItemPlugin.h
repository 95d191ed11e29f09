#pragma once

#include "tutorial/hooks/FocusPluginBase.h"

class PartListView;

/// A ship part in the factory's list, which a lesson brings into sight.
class FocusFactoryItemPlugin : public FocusPluginBase {
public:
    /// Names it after the part and the list's mode.
    void SetPartId(int partId);
    Engine::Routine Execute(const TableManager::PerformSetting& setting) override;

private:
    /// Null outside a list.
    PartListView* List();

    Engine::Field<PartListView> _partListView{this, "_partListView",
                                              Engine::Unset::StaysEmpty};  ///< else the one around it
    int _partId = 0;
};
