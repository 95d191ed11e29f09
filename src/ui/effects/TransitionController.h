#pragma once

#include "ui/binding/InvokeEvents.h"
#include "ui/effects/TransitionSplit.h"

/// Shows one of several pages and turns from one to another.
class TransitionController : public Engine::Component {
public:
    using OnPageChanged = IntInvokeEvent;

    int Page() const { return _page; }
    /// A number without a page is logged as an error, and the present page stays.
    void TurnPage(int next);

    void OnStart() override;
    void OnFieldSet(std::string_view name) override;

private:
    Engine::Field<int> _debugPage{this, "_debugPage"};  ///< turns to a page while somebody works on the window
    Engine::Field<int> _page{this, "_page"};
    Engine::FieldList<TransitionSplit> _items{this, "_items"};
    OnPageChanged _onPageChanged{this, "_onPageChanged"};
};
