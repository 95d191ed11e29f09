/*
 * Maps rows to commands by number: row 0 is PmAddAttr, and TextOf and the click both cast the
 * index to PmCmdType.
 */
#pragma once

#include "tools/console/commands/PmButtonFiller.h"
#include "tools/console/commands/PmCmdType.h"

/// Lists the ready-made commands.
class PmCmdFiller : public PmButtonFiller {
public:
    static std::string GetCmdDesciption(PmCmdType type) { return std::string(DescriptionOf(type)); }

    void OnStart() override;
    // Max comes last, so its value is the count.
    int GetItemCount() override { return int(PmCmdType::Max); }
    void OnListBtnClick(int index) override;

protected:
    std::string TextOf(int index) const override { return GetCmdDesciption(PmCmdType(index)); }
};
