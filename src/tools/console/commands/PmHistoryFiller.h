#pragma once

#include <deque>

#include "tools/console/commands/PmButtonFiller.h"

/// Lists the commands that were sent last, the newest on top, as they were typed.
class PmHistoryFiller : public PmButtonFiller {
public:
    static constexpr std::size_t MaxHistoryCount = 20;

    void AddCommand(const std::string& content);

    void OnStart() override;
    int GetItemCount() override { return int(_historyList.size()); }
    void OnListBtnClick(int index) override;

protected:
    std::string TextOf(int index) const override { return _historyList[_historyList.size() - 1 - std::size_t(index)]; }

private:
    std::deque<std::string> _historyList;  ///< oldest first
};
