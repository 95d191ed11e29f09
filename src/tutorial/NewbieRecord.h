/*
 * Appends formatted lines to a history held by the NewbieRecord service and reads them back by
 * index.
 */
#pragma once

#include <string>
#include <vector>

#include "core/types/Format.h"
#include "engine/loop/Runtime.h"

/// What the tutorial did, line by line, for its developers.
class NewbieRecord {
public:
    template <class... Args>
    static void WriteLine(Core::FormatText<std::type_identity_t<Args>...> content, const Args&... parameters) {
        History().push_back(Core::Format(content, parameters...));
    }
    // Indices run from 0 to GetHistoryCount() - 1; for others, negative ones too, at() throws
    // std::out_of_range.
    static const std::string& GetHistory(int index) { return History().at(std::size_t(index)); }
    static int GetHistoryCount() { return int(History().size()); }

private:
    static std::vector<std::string>& History() { return Engine::Service<NewbieRecord>()._history; }

    std::vector<std::string> _history;
};
