#pragma once

#include "tutorial/hooks/ICursorLocator.h"
#include "tutorial/hooks/NewbieBehaviour.h"

/// A target of a lesson that says where the pointing hand lies, and what it says.
class FocusPluginBase : public NewbieBehaviour, public ICursorLocator {
public:
    eCursorDirection CursorDir() const override { return _cursorDir; }
    eCursorHintDirection CursorHintDir() const override { return _hintDir; }
    std::string Hint() const override { return _hintContent; }
    void SetHint(std::string key) { _hintContent = std::move(key); }

    /// Nothing has to happen first.
    Engine::Routine Execute(const TableManager::PerformSetting& setting) override;

private:
    Engine::Field<eCursorDirection> _cursorDir{this, "_cursorDir"};
    Engine::Field<eCursorHintDirection> _hintDir{this, "_hintDir"};
    Engine::Field<std::string> _hintContent{this, "_hintContent"};
};
