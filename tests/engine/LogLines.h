#pragma once

#include <memory>
#include <mutex>
#include <string>

#include "engine/loop/Log.h"

namespace Engine {

/// All that is logged from now on, by any thread. A thread may still write when this is gone.
class LogLines {
public:
    explicit LogLines(Log& log) {
        log.AddListener([lines = _lines](LogLevel, std::string_view text) {
            const std::lock_guard guard(lines->lock);
            lines->text.append(text).push_back('\n');
        });
    }

    std::string Text() const {
        const std::lock_guard guard(_lines->lock);
        return _lines->text;
    }

private:
    struct Lines {
        std::mutex lock;
        std::string text;
    };
    const std::shared_ptr<Lines> _lines = std::make_shared<Lines>();
};

}  // namespace Engine
