#pragma once

#include <string>
#include <unordered_map>

#include "ui/binding/InvokeEvents.h"

/// An item of a list that shows several texts, which data binds to its widgets.
class TextListItemView : public Engine::Component {
public:
    struct Slot : Engine::Record {
        StringInvokeEvent onText{this, "onText"};
    };
    Engine::FieldList<Slot> texts{this, "texts"};

    /// Does nothing for a text that the item does not have.
    void SetContent(int idx, const std::string& content);
    /// Empty for a text that was never set.
    std::string GetContent(int idx) const;
    void Show();
    void Hide();

private:
    std::unordered_map<int, std::string> cachedValue;
};
