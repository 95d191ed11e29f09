#pragma once

#include "tutorial/hooks/FocusPluginBase.h"

class HeadquarterUI;

/// A captain in the headquarters' list, whom a lesson brings into sight.
class FocusCaptainPlugin : public FocusPluginBase {
public:
    void SetCaptainId(int captainId);
    Engine::Routine Execute(const TableManager::PerformSetting& setting) override;

private:
    bool ScrollToCaptain();

    Engine::Field<HeadquarterUI> _headquarterUI{this, "_headquarterUI",
                                                Engine::Unset::StaysEmpty};  ///< else the one around it
    int _captainId = 0;
};
